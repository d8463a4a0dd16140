// Plays many fights by the practice server's own rules, and prints how many of them each kind of player wins.

#include <algorithm>
#include <cstdio>
#include <functional>
#include <memory>
#include <string>

#include "practice/combat/Fighters.h"
#include "practice/content/ContentServer.h"
#include "practice/Player.h"
#include "practice/server/GameServer.h"
#include "practice/server/Identity.h"
#include "practice/World.h"
#include "protocol/Dic.pb.h"

namespace {

using practice::Chance;
using practice::Referee;
using practice::StoneField;
using protocol::combat::CROSS;
using protocol::combat::SKULL;

// For each kind of player in each printed line. There are 15 lines and 2 kinds of player, so a run
// plays 30000 fights.
constexpr uint32_t FIGHTS = 1000;

/// How somebody chooses among his swaps.
using Player = std::function<StoneField::Swap(const StoneField& field, bool isHurt, Chance& chance)>;

// There has to be at least one move, because the index is drawn from their number.
StoneField::Swap TakeAny(const StoneField& field, bool, Chance& chance) {
  const auto moves = field.Moves();
  return moves[chance(moves.size())];
}

/// Skulls first, then health if he needs some. He overlooks a third of them.
StoneField::Swap TakeSkulls(const StoneField& field, bool isHurt, Chance& chance) {
  // This random move stands if no move that he notices brings a skull or a cross that he needs.
  StoneField::Swap choice = TakeAny(field, isHurt, chance);
  int best = 0;
  for (const auto move : field.Moves()) {
    // Each move is tried on a copy. Only the lines that the swap itself makes are counted, not
    // what falls into place afterwards.
    StoneField trial = field;
    trial.TrySwap(move);
    const auto line = trial.Lines();
    const auto count = [&](auto stone) {
      return static_cast<int>(std::ranges::count(line, stone, [&](auto cell) { return trial.At(cell); }));
    };
    // Three skulls are worth 30 and three crosses 3, so crosses decide only between moves with
    // equally many skulls, as long as fewer than ten are in line. Unhurt, he gives crosses no
    // worth.
    const int worth = 10 * count(SKULL) + (isHurt ? count(CROSS) : 0);
    // The draw comes first, so each move uses up one number whatever it is worth. Among equals the
    // first one noticed wins.
    if (chance(3) != 0 && worth > best) {
      best = worth;
      choice = move;
    }
  }
  return choice;
}

// Sums over many fights. Only the player's own swaps count as turns, not the rival's and not
// spells.
struct Result {
  uint32_t wins = 0;
  uint32_t fights = 0;
  uint32_t turns = 0;
};

int Number(const Referee& referee, uint64_t id, Referee::Numbers which) {
  return static_cast<int>(referee.Find(id)->info.user_skills(which).absolute_value());
}

void Fight(uint32_t seed, Referee::Fighter own, Referee::Fighter rival, int looks, const Player& player,
           Result& result) {
  // Read now, because own is moved away in the next line.
  const uint64_t id = own.Id();
  Referee referee(seed, std::move(own), std::move(rival));
  // The player draws from a generator of his own, so his choices take no numbers from the
  // referee's. The same seed plays the same fight again.
  Chance chance(seed);
  while (!referee.IsOver()) {
    // The referee chooses for both sides. If it wants something other than a swap for the player,
    // such as a spell, that stands; only his swaps are replaced by the player's way of choosing.
    Referee::Action action = referee.Choose(looks);
    if (referee.Turn() == id && action.id() == protocol::combat::SWAP_STONES) {
      ++result.turns;
      const bool isHurt = Number(referee, id, Referee::HEALTH) < Number(referee, id, Referee::MAX_HEALTH);
      const auto swap = player(referee.Field(), isHurt, chance);
      action.set_id(protocol::combat::SWAP_STONES);
      action.mutable_src()->set_x(static_cast<uint32_t>(swap.from.x));
      action.mutable_src()->set_y(static_cast<uint32_t>(swap.from.y));
      action.mutable_dst()->set_x(static_cast<uint32_t>(swap.to.x));
      action.mutable_dst()->set_y(static_cast<uint32_t>(swap.to.y));
    }
    referee.Act(action);
    // Nobody watches this fight, so the news is taken out and dropped.
    referee.TakeNews();
    // Whoever has not yet moved stays on turn, and the loop asks for his next action.
    if (referee.HasMoved() && !referee.IsOver()) {
      referee.Pass({});
    }
  }
  ++result.fights;
  result.wins += referee.IsWon();
}

/// Somebody of this level in what he can usually wear by then. Like everybody he soon learns the fire bolt.
Referee::Fighter PlayerOf(practice::GameServer& server, uint32_t level) {
  constexpr uint32_t SPELL_LEVEL = 5;
  constexpr uint32_t FIRE_BOLT = 1;
  Referee::Fighter fighter;
  if (level >= SPELL_LEVEL) {
    fighter.spells = {practice::SpellOf(server, FIRE_BOLT, 1)};
  }
  fighter.info.mutable_user_info()->set_user_id(practice::Hero::LUMI);
  auto numbers = practice::OwnNumbers(level);
  // Three tenths of the level, rounded, stand for what he wears: 0 at level 1, 1 at level 5 and 4
  // at level 14.
  numbers[Referee::DAMAGE] += (3 * level + 4) / 10;
  // The order must stay, as Number later finds a skill by the same index that is used for DAMAGE
  // here.
  for (const uint32_t number : numbers) {
    fighter.info.add_user_skills()->set_absolute_value(static_cast<int32_t>(number));
  }
  return fighter;
}

struct Rival {
  uint32_t level;
  Referee::Fighter fighter;
};

std::vector<Rival> Rivals(practice::GameServer& server) {
  std::vector<Rival> rivals;
  for (const auto& row : practice::Content(server).Tables().monsters()) {
    // Monsters are taken by their table rows and people by the ids 11 to 59, and each keeps its
    // level beside it for the pairing in Play.
    if (row.monster_id() < 200) {
      rivals.push_back({row.level(), practice::FighterOfMonster(server, row.monster_id())});
    }
  }
  for (uint64_t id = 11; id < 60; ++id) {
    rivals.push_back({practice::Person(server, id).level(), practice::FighterOf(server, id)});
  }
  return rivals;
}

/// Against all rivals whose levels are so far from a player's, from the 2nd to the 14th.
Result Play(practice::GameServer& server, const std::vector<Rival>& rivals, int64_t victories, int leastAbove,
            int mostAbove, const Player& player) {
  struct Pair {
    uint32_t level;
    const Rival* rival;
  };
  std::vector<Pair> pairs;
  // Levels 1 and 2 with fewer than 3 victories, 2 to 5 with up to 10, and 2 to 14 beyond that.
  const uint32_t lastLevel = victories < 3 ? 2 : victories <= 10 ? 5 : 14;
  for (uint32_t level = victories < 3 ? 1 : 2; level <= lastLevel; ++level) {
    for (const Rival& rival : rivals) {
      // Both are made signed first, since a rival of level 1 against level 3 has to give -2 and
      // not wrap around.
      const int above = static_cast<int>(rival.level) - static_cast<int>(level);
      if (above >= leastAbove && above <= mostAbove) {
        pairs.push_back({level, &rival});
      }
    }
  }
  Result result;
  for (uint32_t seed = 0; seed < FIGHTS; ++seed) {
    // The pairs take turns: of 300 pairs, the first 100 fight four times and the others three
    // times. At least one pair is needed, or this would divide by zero. Both kinds of player meet
    // the same pairs with the same seeds, so their columns compare.
    const auto [level, rival] = pairs[seed % pairs.size()];
    const auto toughness = practice::ToughnessOf(
        victories, static_cast<int>(rival->level) - static_cast<int>(level), rival->level);
    // A copy, because Toughen changes it and the same rival comes again in later fights.
    Referee::Fighter fighter = rival->fighter;
    practice::Toughen(fighter, toughness);
    Fight(seed, PlayerOf(server, level), std::move(fighter), toughness.looks, player, result);
  }
  return result;
}

void Print(practice::GameServer& server) {
  // Wider than any gap between levels here, so it leaves that side open. EXPERIENCED only has to
  // be above 10, for Play to use all levels up to 14.
  constexpr int FAR = 100;
  constexpr int64_t EXPERIENCED = 100;
  const std::pair<const char*, Player> players[] = {{"Skulls first", TakeSkulls}, {"Any match", TakeAny}};
  const auto rivals = Rivals(server);
  const auto print = [&](const std::string& name, int64_t victories, int leastAbove, int mostAbove) {
    std::printf("%-22s", name.c_str());
    for (const auto& [who, player] : players) {
      const Result result = Play(server, rivals, victories, leastAbove, mostAbove, player);
      std::printf("%10.0f %% in %4.1f turns", 100.0 * result.wins / result.fights,
                  1.0 * result.turns / result.fights);
    }
    std::puts("");
  };
  // The columns fit the lines below: 10 for the share, 6 for the text between, 4 for the turns and
  // 6 for the last word make 26.
  std::printf("%-22s%26s%26s\n", "Fights won", players[0].first, players[1].first);
  for (int64_t victories = 0; victories <= 10; ++victories) {
    print("Even, after " + std::to_string(victories), victories, -1, 1);
  }
  print("Easy", EXPERIENCED, -FAR, -2);
  print("Even", EXPERIENCED, -1, 1);
  print("Hard", EXPERIENCED, 2, 2);
  print("Deadly", EXPERIENCED, 3, FAR);
}

}  // namespace

int main() {
  const auto identity = std::make_shared<practice::Identity>();
  // Held by a pointer so that it can end before content does. Left to the end of main, content
  // would go first, being declared later.
  auto game = std::make_unique<practice::GameServer>(0, identity);
  practice::ContentServer content(".", game->Uri(), 0, identity);
  practice::ScriptPlayer(*game, content);
  game->Do([&] { Print(*game); });
  // Its thread reads the tables until it ends.
  game.reset();
}
