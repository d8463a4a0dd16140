#include "competition/tournaments/TournamentBank.h"

#include <cmath>

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "protocol/Common.pb.h"
#include "ui/assets/GameImage.h"
#include "views/price/Price.h"
#include "views/rewards/RewardsRender.h"

COMPONENT(TournamentBank);

namespace {

constexpr float COUNTING_SECONDS = 0.8f;

}  // namespace

void TournamentBank::Show(Price& view, float amount) const {
  view.Init({}, Money::FromResource(_currency, std::floor(amount)));
}

void TournamentBank::RenderRewards(const std::vector<RewardData>& rewards,
                                   const protocol::ResourceSet& gladiatorsBank,
                                   const protocol::ResourceSet& viewersBank,
                                   protocol::consts::Resources betResource) {
  _currency =
      betResource == protocol::consts::UNKNOWN_RESOURCE ? MoneyType::CRYSTALS : ToMoneyType(betResource);
  _counting.StopAllTweens();
  _gladiatorsRewards->SetRewards(rewards).Render();
  _betResource->SetAssetId(Payer::UsualIcon(_currency));
  ShowGladiators(static_cast<float>(ResourceSetExt::GetValue(gladiatorsBank, betResource)));
  const auto ofViewers = static_cast<float>(ResourceSetExt::GetValue(viewersBank, betResource));
  Show(*_viewersBank, ofViewers);
  _viewersLine->SetActive(ofViewers > 0);
}

void TournamentBank::ChangeGladiatorsBank(const protocol::ResourceSet& bank) {
  const auto before = static_cast<float>(_gladiatorsBank->PriceValue().Value());
  const auto now = static_cast<float>(ResourceSetExt::GetValue(bank, ToResource(_currency)));
  _counting.StopAllTweens();
  _counting.AddTween(Tween::Number(this, before, now, COUNTING_SECONDS, &TournamentBank::ShowGladiators));
}
