/*
 * Reads the rewards of a colossus fight from the static data anew at each call.
 */
#include "competition/season/ColossusCombatRewards.h"

#include "data/cost/ResourceSetExt.h"
#include "data/tables/DictExt.h"
#include "framework/Collections.h"
#include "protocol/Common.pb.h"

int32_t ColossusCombatRewards::ColossusScore() const {
  return ValueAt(DictExt::GetArrayParameter(_dicts, "colossus_scores"), 0);
}

protocol::ResourceSet ColossusCombatRewards::CombatWinTakeOff() const {
  return DictExt::GetResourceSetParameter(_dicts, "combat_win_takeoff");
}

protocol::ResourceSet ColossusCombatRewards::GetResources() const {
  protocol::ResourceSet takenOff = CombatWinTakeOff();
  // With a take-off of 100, a tax of 0.1 and a reward of 50, the winner gets 50 + 90 = 140, while
  // the loser pays the full 100.
  ResourceSetExt::Multiply(takenOff, 1 - DictExt::GetDoubleParameter(_dicts, "combat_win_takeoff_tax"));
  protocol::ResourceSet all = DictExt::GetResourceSetParameter(_dicts, "combat_win_reward");
  return ResourceSetExt::Round(ResourceSetExt::Add(all, takenOff));
}
