/*
 * Hands out the scene objects for the battles of a round, making them from templates as needed and
 * hiding the surplus for later use. A single battle gets the object of the final, and those at the
 * sides are hidden.
 */
#include "competition/tournaments/TournamentBracket.h"

namespace {

using Battles = std::vector<Ref<SceneObject>>;

void ShowSome(Battles& battles, size_t count, const Template<SceneObject>& battle, SceneObject& half) {
  while (battles.size() < count) {
    battles.push_back(battle.Make(&half));
  }
  for (size_t i = 0; i < battles.size(); ++i) {
    battles[i]->SetActive(i < count);
  }
}

}  // namespace

Battles TournamentBracket::Show(size_t count) {
  const bool isFinal = count == 1;
  _left->Parent()->SetActive(count > 0);
  _right->Parent()->SetActive(count > 0);
  if (isFinal && !_final) {
    _final = _finalBattle.Make(&GetObject());
  }
  if (_final) {
    _final->SetActive(isFinal);
  }
  // An odd battle goes to the left: 5 give 3 and 2.
  const size_t left = isFinal ? 0 : (count + 1) / 2;
  ShowSome(_leftBattles, left, _leftBattle, *_left);
  const size_t right = isFinal ? 0 : count - left;
  ShowSome(_rightBattles, right, _rightBattle, *_right);
  if (isFinal) {
    return {_final};
  }
  // Hidden spares lie at the end of each list, so the first ones are returned.
  Battles shown(_leftBattles.begin(), _leftBattles.begin() + static_cast<std::ptrdiff_t>(left));
  shown.insert(shown.end(), _rightBattles.begin(),
               _rightBattles.begin() + static_cast<std::ptrdiff_t>(right));
  return shown;
}

COMPONENT(TournamentBracket);
