/*
 * Picks the appearance that a medal's reward of the kind `VIEWS_REWARD` brings to a player, and
 * tells whether the medal counts as discounted.
 */
#include "data/rows/MedalAprs.h"

#include "data/rewards/RewardInfoExt.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicPlayer.pb.h"

using protocol::dic::MedalDic;

Ref<AprDicWrapper> MedalDicExt::TryGetApr(const MedalDic& medal, const IDictProvider& provider, uint32_t cult,
                                          uint32_t gender) {
  const auto* reward = RewardInfoExt::GetRewardInfoByType(medal.rewards(), protocol::consts::VIEWS_REWARD);
  Ref<AprDicWrapper> apr;
  // Without such a reward the loop does not run and the result stays empty.
  for (int i = 0; reward && i < reward->params_size(); ++i) {
    apr = provider.WrappersStorage()->AprDicStorage->GetWrapper(reward->params(i));
    const protocol::dic::AprDic& row = *apr->Data();
    const auto ownGender = static_cast<uint32_t>(row.gender());
    // A cult or gender of 0 in the row suits everyone.
    if ((!row.cult_id() || row.cult_id() == cult) && (!ownGender || ownGender == gender)) {
      break;
    }
  }
  return apr;
}

bool MedalDicExt::IsSetDiscount(const MedalDic& medal) {
  // A coefficient of 0.8 counts, 1 does not.
  return medal.price_coeff() < 1 && !(medal.flags() & MedalDic::DONT_SELL);
}
