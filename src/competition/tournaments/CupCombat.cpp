/*
 * Tells whether a cup round still awaits its call, and finds the first player whose id isn't the
 * user's own.
 */
#include "competition/tournaments/CupCombat.h"

#include <algorithm>

#include "data/player/UserData.h"

bool CupCombat::IsWaiting() const { return Model() && Model()->IsAwaitingJump; }

uint64_t CupCombatModel::OpponentId() const {
  const uint64_t ownId = User()->UserId();
  const auto opponent =
      std::ranges::find_if(Players(), [&](const auto& player) { return player->UserId() != ownId; });
  return opponent == Players().end() ? 0 : (*opponent)->UserId();
}
