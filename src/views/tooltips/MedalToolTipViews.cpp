/*
 * Fills the tooltips for medals, aprs, markers and collections. Their HandleDataChanged methods
 * read Data() and push it into the views, sharing helpers for the duration, the requirements and
 * the rewards. MedalToolTipView and CollectionToolTipView change nothing without their main
 * object, while AprToolTipView needs its AprData and a current medal.
 */
#include "views/tooltips/MedalToolTipViews.h"

#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicCollectionsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/requirements/RequirementsInfoProvider.h"

COMPONENT(MedalViewWhitTitle);
COMPONENT(MedalToolTipView);
COMPONENT(AprViewWhitTitle);
COMPONENT(AprToolTipView);
COMPONENT(MarkerTooltipView);
COMPONENT(CollectionToolTipView);

using GameLocalization::GetValue;

namespace {

/// What is left of it, or how long the medal lasts; hidden if it stays for good.
void ShowDuration(Text& label, const Ref<BackTime>& left, const protocol::dic::MedalDic& medal) {
  label.GetObject().SetActive(left || medal.duration() != 0);
  // The time left comes first and is in seconds already; otherwise the medal's duration is
  // converted, so 3600000 milliseconds become 3600 seconds.
  label.SetText(GetValue("APRS/DURATION") + " " +
                TimeUtils::Format(left ? left->Backtime() : TimeUtils::MsToSec(medal.duration())));
}

void ShowRequirements(RequirementsView& view, const Ref<RequirementsInfoProvider>& provider) {
  // Written into the caller's own provider, not a copy, and before SetData, so the view receives
  // it with the title in place. The provider must not be null.
  provider->RestrictionsTitle = GetValue("REQUIREMENTS_FOR_OBTAINING");
  view.SetData(provider);
}

void ShowRewards(RewardsRender& view, const Row<protocol::dic::MedalDic>& medal) {
  // A missing medal gives an empty list, which replaces the rewards of the one shown before.
  view.SetRewards(medal ? RewardInfoExt::ToRewardDataArray(medal->rewards()) : std::vector<RewardData>())
      .Render();
}

}  // namespace

void MedalViewWhitTitle::SetData(const Ref<MedalDicWrapper>& medal) {
  _medalView->SetMode(InteractiveBehavior::NonInteractable);
  _medalView->SetData(medal);
  // Null is allowed here and clears the title.
  SetTitle(medal ? MedalDicExt::GetTitle(*medal->Data()) : "");
}

void MedalViewWhitTitle::SetMedalRankDic(const Row<protocol::dic::MedalRanks>& rank) {
  // Without a rank the banner's asset id is empty.
  _background->SetAssetId(rank ? MedalRankDicExt::GetBannerAssetId(*rank) : "");
}

void MedalToolTipView::HandleDataChanged() {
  if (!Data().MedalDic) {
    return;
  }
  const auto medal = Data().MedalDic->Data();
  _medalView->SetData(Data().MedalDic);
  _medalView->SetMedalRankDic(Data().MedalRankDic);
  // The rank goes into the text as a Roman number, so 4 reads as IV.
  _medalView->SetSubTitle(StringExt::Replacer(GetValue("MEDAL_RANG"),
                                              {{"value", StringUtils::GetRomanNumber(medal->rank_id())}}));
  ShowRequirements(*_requirementsView, Data().RequirementsInfoProvider);
  ShowDuration(*_durationLabel, Data().Lifetime, *medal);
  ShowRewards(*_rewardsRender, medal);
}

// The subtitle doesn't depend on the data, so it is set once here and not with each change.
void AprViewWhitTitle::Awake() { _subTitle->SetText(GetValue("IMAGE")); }

void AprToolTipView::HandleDataChanged() {
  const auto& look = Data().AprData;
  ShowRequirements(*_requirementsView, Data().RequirementsInfoProvider);
  _aprView->SetData(look->CurrentApr());
  _aprView->SetTitle(look->Title());
  const auto medal = look->CurrentMedal()->Data();
  // Special and individual aprs hide the rewards; without a current apr they stay visible.
  const bool hidesRewards =
      look->CurrentApr() && AprDicExt::IsSpecialOrIndividual(*look->CurrentApr()->Data());
  // Set both ways, since earlier data may have left the rewards hidden.
  _rewardsRender->GetObject().SetActive(!hidesRewards);
  if (!hidesRewards) {
    ShowRewards(*_rewardsRender, medal);
  }
  // Dereferences the medal's row, so a current medal is needed even when the rewards are hidden.
  ShowDuration(*_durationLabel, look->Backtime(), *medal);
}

void MarkerTooltipView::HandleDataChanged() {
  _title->SetText(Data().Title);
  ShowRewards(*_rewardsRender, Data().Medal);
}

void CollectionToolTipView::HandleDataChanged() {
  if (const auto& collection = Data().Collection) {
    _collectionView->SetInfo(collection, Data().User, Data().Rank);
    // The medal is looked up by rank; if there is none for it, ShowRewards empties the list.
    ShowRewards(*_rewardsRender, collection->CollectionDicGroup()->GetMedal(Data().Rank));
  }
}
