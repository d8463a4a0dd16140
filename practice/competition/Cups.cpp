/*
 * Works out the battles of a cup from the order of its fighters and the round each has lost in.
 * Losers are never removed: OfRound leaves them out of later rounds, and the winners close up to
 * new pairs.
 */
#include "practice/competition/Cups.h"

#include <algorithm>

namespace practice {

std::vector<Cup::Fighter*> Cup::OfRound(uint32_t round) {
  std::vector<Fighter*> found;
  for (Fighter& fighter : fighters) {
    // Rounds count down, so in round 2 a loser of round 3 is out, while one of round 2 still
    // stands beside his opponent.
    if (fighter.loseRound <= round) {
      found.push_back(&fighter);
    }
  }
  return found;
}

Cup::Fighter* Cup::OpponentOf(uint64_t id, uint32_t round) {
  const auto all = OfRound(round);
  const auto found = std::ranges::find(all, id, &Fighter::id);
  const auto place = static_cast<size_t>(found - all.begin());
  // Flipping the lowest bit gives the neighbour: 4 meets 5, and 5 meets 4. The number of fighters
  // has to be even.
  return found == all.end() ? nullptr : all.at(place ^ 1U);
}

Cup::Fighter* Cup::Strike(uint32_t round, uint64_t notThis) {
  std::vector<Fighter*> fighting;
  for (Fighter* fighter : OfRound(round)) {
    const Fighter* opponent = OpponentOf(fighter->id, round);
    if (fighter->loseRound == 0 && opponent->loseRound == 0 && fighter->id != notThis &&
        opponent->id != notThis) {
      fighting.push_back(fighter);
    }
  }
  if (fighting.empty()) {
    return nullptr;
  }
  Fighter& hit = *fighting[chance() % fighting.size()];
  // A blow takes 8 to 21, so 60 health lasts for three to eight blows.
  hit.health = std::max(hit.health - 8 - static_cast<int>(chance() % 14), 0);
  if (hit.health == 0) {
    hit.loseRound = round;
  }
  return &hit;
}

void Cup::Lose(uint64_t id, uint32_t round) {
  const auto found = std::ranges::find(fighters, id, &Fighter::id);
  if (found != fighters.end()) {
    found->health = 0;
    found->loseRound = round;
  }
}

void Cup::Heal() {
  for (Fighter& fighter : fighters) {
    if (fighter.loseRound == 0) {
      fighter.health = HEALTH;
    }
  }
}

}  // namespace practice
