/*
 * Fills a box with an item's rows and, beneath them, two requirement blocks taken from its
 * artikul. A new provider given to the properties view passes through the box's `SetData` to
 * `HandleDataChanged`, which appends one view per row and then has `ShowRequirements` move the
 * authored blocks to the end. Nothing on that path removes earlier rows, so `ResetInfo` has to run
 * before another provider is set.
 */
#include "views/info/ArtifactInformationBox.h"

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "views/requirements/RequirementsView.h"

COMPONENT(ArtifactInformationBox);
COMPONENT(ArtifactInfoPropertiesView);

namespace {

/// At the end of the box, with its line below.
void ShowLast(RequirementsView& view, SceneObject& separator, bool isShown) {
  view.GetObject().SetActive(isShown);
  separator.SetActive(isShown);
  // `AddRow` puts new rows last, so the authored pair has to be moved behind them after each
  // filling, view first and line second.
  view.GetObject().SetAsLastSibling();
  separator.SetAsLastSibling();
}

}  // namespace

// The provider already held is ignored, so after `ResetInfo` only a different one fills the box
// again.
void ArtifactInformationBox::SetData(const Ref<ArtifactInfoProvider>& data) {
  if (data != _data) {
    _data = data;
    HandleDataChanged();
  }
}

// Spares both requirement views and their separators, which the fields still refer to; the
// inherited `RemoveAll` would destroy them too.
void ArtifactInformationBox::ResetInfo() {
  for (const auto& child : GetObject().Children()) {
    const bool isPart = child->Get<RequirementsView>() || child == _requirementsViewSeparator.Get() ||
                        child == _targetRequirementsViewSeparator.Get();
    if (!isPart) {
      child->Destroy();
    }
  }
}

void ArtifactInformationBox::HandleDataChanged() {
  if (!_data) {
    return;
  }
  // Only rows with a value are counted, so that these alternate across titles.
  int32_t index = 0;
  for (const auto& row : _data->GetRows()) {
    const auto view = AddRow(row);
    // An empty row makes a separator and gives no view, so this check also keeps `row->Type` below
    // from being read on null.
    if (!view) {
      continue;
    }
    // Title, value, value, title, value gives the value rows 0, 1 and 2.
    if (row->Type == InformationRowTypes::VALUE_ROW || row->Type == InformationRowTypes::BACKTIME_ROW) {
      view->SetIndex(index++);
    }
    view->SetData(row);
  }
  ShowRequirements();
}

void ArtifactInformationBox::ShowRequirements() {
  const auto& user = _data->LoggedUser();
  const auto& own = _data->Artikul()->Requirements();
  // The player's block goes last first and the target's after it, which leaves the target's at the
  // very bottom.
  ShowLast(*_requirementsView, *_requirementsViewSeparator, static_cast<bool>(own));
  if (own) {
    const auto cost = Make<CostRequirementsInfoProvider>(user, user, own->price());
    cost->HasSeparators = false;
    const auto provider = Make<RequirementsInfoProviderWhitCommonTitle>(user, user, own->restrictions(),
                                                                        own->materials(), cost);
    provider->Title = ArtikulTypeDicExt::GetDismantleRestrictionsTitle(*_data->Artikul()->ArtikulTypeDic());
    provider->HasSeparators = false;
    _requirementsView->SetData(provider);
  }
  const auto& target = _data->Artikul()->TargetRequirements();
  ShowLast(*_targetRequirementsView, *_targetRequirementsViewSeparator, static_cast<bool>(target));
  if (target) {
    // Whoever it will be used on.
    const auto somebody = Make<UserData>(std::make_shared<protocol::UserInfo>());
    // Restrictions and materials get the blank user, while the price still gets the logged user.
    const auto provider =
        Make<RequirementsInfoProvider>(somebody, user, target->restrictions(), target->materials(),
                                       Make<CostRequirementsInfoProvider>(user, user, target->price()));
    provider->RestrictionsTitle = GameLocalization::GetValue(RequirementsInfoProvider::TARGET_RESTRICTIONS);
    _targetRequirementsView->SetData(provider);
  }
}

void ArtifactInfoPropertiesView::SetInfoProvider(const Ref<ArtifactInfoProvider>& value) {
  if (value != _infoProvider) {
    _infoProvider = value;
    _artifactinfoBox->SetData(value);
  }
}

void ArtifactInfoPropertiesView::ResetInfo() { _artifactinfoBox->ResetInfo(); }
