/*
 * Draws the prizes of a cup: the rewards, and the banks of gladiators and viewers in one shared
 * currency. RenderRewards sets that currency, so it has to come before ChangeGladiatorsBank, which
 * reads the new sum in it and lets the shown one run there.
 */
#include "competition/tournaments/TournamentBank.h"

#include <cmath>

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "ui/assets/GameImage.h"
#include "views/price/Price.h"
#include "views/rewards/RewardsRender.h"

COMPONENT(TournamentBank);

namespace {

constexpr float COUNTING_SECONDS = 0.8f;

}  // namespace

void TournamentBank::Show(Price& view, double amount) const {
  view.Init({}, Money::FromResource(_currency, std::floor(amount)));
}

void TournamentBank::RenderRewards(const std::vector<RewardData>& rewards,
                                   const protocol::ResourceSet& gladiatorsBank,
                                   const protocol::ResourceSet& viewersBank,
                                   protocol::consts::Resources betResource) {
  _currency =
      betResource == protocol::consts::UNKNOWN_RESOURCE ? MoneyType::CRYSTALS : ToMoneyType(betResource);
  // A count still running would write its old figures over the new bank.
  _counting.StopAllTweens();
  _gladiatorsRewards->SetRewards(rewards).Render();
  _betResource->SetAssetId(Payer::UsualIcon(_currency));
  Show(*_gladiatorsBank, ResourceSetExt::GetValue(gladiatorsBank, betResource));
  const double ofViewers = ResourceSetExt::GetValue(viewersBank, betResource);
  Show(*_viewersBank, ofViewers);
  _viewersLine->SetActive(ofViewers > 0);
}

void TournamentBank::ChangeGladiatorsBank(const protocol::ResourceSet& bank) {
  // Starts from the sum in the view, so a change in the middle of a count goes on from there.
  _countsFrom = _gladiatorsBank->PriceValue().Value();
  _countsTo = ResourceSetExt::GetValue(bank, ToResource(_currency));
  _counting.StopAllTweens();
  _counting.AddTween(Tween::Number(this, 0, 1, COUNTING_SECONDS, &TournamentBank::CountGladiators));
}

void TournamentBank::CountGladiators(float progress) {
  // From 100 to 151, half way gives 125.5, which Show floors to 125.
  Show(*_gladiatorsBank, _countsFrom + (_countsTo - _countsFrom) * progress);
}
