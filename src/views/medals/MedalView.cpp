/*
 * Draws one medal: icon, background, frame and rank number, along with its tooltip and what a
 * press does. A change of data or of `SetAchieved` ends in `ValidateRankAndAchievement`, because
 * the background and the frame depend on both the row and the flag. Whether ranks are shown at all
 * is decided by the medal's group, which is looked up through `MedalsManager`.
 */
#include "views/medals/MedalView.h"

#include "data/rows/DicCollectionsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/managers/MedalsManager.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "session/user/UserManager.h"
#include "ui/IGuideTarget.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/items/ArtikulView.h"
#include "views/medals/RankLooks.h"
#include "views/tooltips/ToolTipValues.h"

namespace {

// Gives an empty group if the manager or its storage is not there, which the caller treats as a
// medal without ranks.
Ref<MedalDicGroup> GroupOf(uint32_t medalId) {
  const auto manager = Game::Instance()->Get<MedalsManager>();
  const auto groups = manager ? manager->MedalDicGroupStorage() : Ref<MedalDicGroupStorage>();
  return groups ? groups->GetGroup(medalId) : Ref<MedalDicGroup>();
}

}  // namespace

Ref<IGuideTarget> MedalView::GuideTarget() const { return Get<IGuideTarget>(); }

void MedalView::SetAchieved(bool achieved) {
  _achieved = achieved;
  _icon->SetGrayscale(achieved ? 0 : 1);
  // The picture's own colour is its loader's: it turns opaque when it arrives.
  _icon->GetRect().SetEffect({.alpha = achieved || !*_framed ? 1 : 0.55f});
  if (_bg) {
    _bg->SetGrayscale(achieved ? 0 : 1);
  }
  ValidateRankAndAchievement();
}

void MedalView::StartListenEvents(const Ref<MedalDicWrapper>& medal) {
  // The full handler is used here, since a changed row may bring another icon, rank or guide
  // match.
  ListenToData(medal, &MedalDicWrapper::DataChangedEvent, {this, &MedalView::HandleDataChanged});
}

void MedalView::HandleDataChanged() {
  const auto row = MedalDic();
  _icon->SetAssetId(row ? MedalDicExt::GetIconAssetId(*row) : "");
  if (_toolTip) {
    _toolTip->SetEnabled(static_cast<bool>(row));
  }
  ValidateRankAndAchievement();
  // A view that cannot be pressed is left out, so its guide target is not switched here.
  if (const auto target = GuideTarget(); target && row && _mode != InteractiveBehavior::NonInteractable) {
    target->GetComponent().SetEnabled(target->CheckParams({row->medal_id()}));
  }
}

void MedalView::ValidateRankAndAchievement() {
  const auto row = MedalDic();
  // `SetAchieved` may come before the data; the flag is kept and used once a row arrives.
  if (!row) {
    return;
  }
  const auto group = GroupOf(row->medal_id());
  const bool hasRanks = group && group->HasRanks();
  if (_bg) {
    const Dicts dicts = Game::Instance()->Get<IDictProvider>()->D();
    const auto rank = hasRanks ? DictExt::GetMedalRank(dicts, row->rank_id()) : nullptr;
    // Not achieved comes first: a medal of rank 3 that is not achieved gets the zero background,
    // not the frame of rank 3. An achieved one gets its rank's frame, or the plain background if
    // it has no ranks or the rank is not found.
    _bg->SetAssetId(!_achieved ? DictExt::GetUIResourceAssetId(dicts, "ZERO_RANG_BG")
                    : rank     ? MedalRankDicExt::GetFrameAssetId(*rank)
                               : DictExt::GetUIResourceAssetId(dicts, "NO_RANG_BG"));
  }
  if (*_framed) {
    // A medal without ranks is framed as rank 1.
    GetRect().SetLook(LookOfRank(hasRanks ? row->rank_id() : 1, _achieved));
  }
  // The highest rank goes without the number's background: if `MaxRank` is 5, ranks 1 to 4 have it
  // and 5 does not. `hasRanks` is tested first because the group may be empty.
  _rankBg->SetActive(hasRanks && row->rank_id() != group->MaxRank());
  _rankLabel->SetText(StringUtils::GetRomanNumber(row->rank_id()));
}

void MedalView::OnPointerClick(PointerData& data) {
  if (_mode == InteractiveBehavior::ClickMode) {
    ClickEvent(*this);
  } else if (_mode == InteractiveBehavior::NonInteractable) {
    // Hands the press on, so that this view does not swallow it.
    PassOn(*this, data);
  } else if (const auto medals = Game::Instance()->Get<MedalsManager>(); medals && Data()) {
    medals->ShowOwnMedalInfoWindow(Data()->Id());
  }
}

Ref<BaseToolTipData> MedalView::GetData() {
  const auto row = MedalDic();
  const auto game = Game::Instance();
  const auto player = game->Get<UserManager>()->User();
  // Needs a row, since its rank and restrictions are read here; `HandleDataChanged` disables the
  // tooltip while there is none. The logged-in player is passed twice, so the requirements are
  // told for him, whoever owns the medal.
  return Make<ToolTipData<MedalToolTipVO>>(
      "Prefabs/UI/ToolTip/MedalToolTipView",
      MedalToolTipVO{Data(), DictExt::GetMedalRank(game->Get<IDictProvider>()->D(), row->rank_id()),
                     Make<RequirementsInfoProvider>(player, player, row->restrictions()),
                     _medalData ? _medalData->Backtime() : Ref<BackTime>()});
}

COMPONENT(MedalView);
