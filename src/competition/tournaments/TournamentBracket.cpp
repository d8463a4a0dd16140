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
  half.Parent()->SetActive(count > 0);
}

}  // namespace

Battles TournamentBracket::Show(size_t count) {
  const size_t left = (count + 1) / 2;
  ShowSome(_leftBattles, left, _leftBattle, *_left);
  ShowSome(_rightBattles, count - left, _rightBattle, *_right);
  Battles shown(_leftBattles.begin(), _leftBattles.begin() + static_cast<std::ptrdiff_t>(left));
  shown.insert(shown.end(), _rightBattles.begin(),
               _rightBattles.begin() + static_cast<std::ptrdiff_t>(count - left));
  return shown;
}

COMPONENT(TournamentBracket);
