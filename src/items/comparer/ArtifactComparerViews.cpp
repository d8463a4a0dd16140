/*
 * Shows one item large, and the powers of both as bars. SetData on the bars compares the two
 * totals once from each side: a side's share gives its bar a width, and the result gives it a look
 * and an icon. Without a candidate both bars shrink to the minimum, and the icons and the right
 * title are hidden.
 */
#include "items/comparer/ArtifactComparerViews.h"

#include <algorithm>
#include <cmath>

#include "data/items/InventorySlots.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "session/user/UserManager.h"

using GameLocalization::GetValue;

// One item

void ArtifactComparerItemView::Awake() {
  AbstractDataRenderer::Awake();
  _artifactView->SetArgs({.ViewOptions = ArtifactViewOptions::EnableIsEquippedIcon});
}

void ArtifactComparerItemView::HandleDataChanged() {
  const auto& artifact = Data();
  _artifactView->SetData(artifact);
  _artifactView->GetObject().SetActive(static_cast<bool>(artifact));
  if (_bgImageLoader) {
    _bgImageLoader->SetAssetId(artifact ? artifact->MiddleBgSubstrateAssetId() : "");
  }
  _title->SetText(artifact ? artifact->Title() : GetValue("ARTIFACT_COMPARER/SELECT_LABEL"));
}

// Both powers

namespace {

constexpr float BAR_SECONDS = 0.5f;

// Names the place only for items of the current user in USER slots; the chest is what remains
// after equipment and bag. Debug mode adds the power in brackets.
std::string TitleOf(const ArtifactData& artifact, bool showDebugInfo) {
  const bool isOwn = artifact.SlotType == InventorySlotType::USER &&
                     artifact.OwnerUser == Game::Instance()->Get<UserManager>()->User();
  const char* place = !isOwn                                   ? "ARTIFACT_COMPARER/ANY_OTHER_PLACE"
                      : ArtifactDataUtils::IsInEquip(artifact) ? "ARTIFACT_COMPARER/EQUIPPED"
                      : ArtifactDataUtils::IsInBag(artifact)   ? "ARTIFACT_COMPARER/IN_BAG"
                                                               : "ARTIFACT_COMPARER/IN_CHEST";
  return GetValue(place) + (showDebugInfo ? " (" + std::to_string(artifact.PowerNormalizedTotal) + ")" : "");
}

}  // namespace

void ArtifactComparerPowerBars::SetData(const Ref<ArtifactData>& target, const Ref<ArtifactData>& candidate,
                                        bool showDebugInfo) {
  if (target) {
    _leftTitle->SetText(TitleOf(*target, showDebugInfo));
  }
  for (SceneObject* object : {&_leftIcon->GetObject(), &_rightIcon->GetObject(), &_rightTitle->GetObject()}) {
    object->SetActive(static_cast<bool>(candidate));
  }
  // A share of 0 gives the minimum width, and EQUAL the green look. The candidate may be null up
  // to here, but not below.
  if (!target || !candidate) {
    ShowBar(*_barLeft, 0, Result::EQUAL);
    ShowBar(*_barRight, 0, Result::EQUAL);
    return;
  }
  _rightTitle->SetText(TitleOf(*candidate, showDebugInfo));

  const int64_t left = target->PowerNormalizedTotal;
  const int64_t right = candidate->PowerNormalizedTotal;
  const auto compare = [](int64_t a, int64_t b) {
    return a > b ? Result::GREATER : a < b ? Result::LESS : Result::EQUAL;
  };
  // Powers of 300 and 100 give 0.75 and 0.25; -50 against 100 gives 0 and 1.
  const auto share = [&](int64_t power, int64_t other) {
    if ((power < 0) != (other < 0)) {
      // An item that weakens has nothing to show against one that doesn't.
      return power < 0 ? 0.0f : 1.0f;
    }
    // At least 1, so two powers of 0 give 0 each and not a division by zero.
    const int64_t sum = std::max<int64_t>(1, std::abs(power) + std::abs(other));
    return static_cast<float>(std::abs(power)) / static_cast<float>(sum);
  };
  ShowBar(*_barLeft, share(left, right), compare(left, right));
  ShowBar(*_barRight, share(right, left), compare(right, left));
  ShowIcon(*_leftIcon, compare(left, right));
  ShowIcon(*_rightIcon, compare(right, left));
}

void ArtifactComparerPowerBars::ShowBar(SceneObject& bar, float share, Result result) {
  bar.GetRect().SetLook(result == Result::LESS ? *_barRed : *_barGreen);
  // An earlier animation of the width has to stop first, or both would drive the same bar.
  Tween::KillAll(bar);
  // A share of 0.75 between sizes 20 and 220 ends at 20 + 200 * 0.75 = 170.
  Tween::Width(bar, _minBarSize + (_maxBarSize - _minBarSize) * share, BAR_SECONDS).Ease(Ease::OUT_QUAD);
}

void ArtifactComparerPowerBars::ShowIcon(Picture& icon, Result result) {
  icon.SetName(result == Result::GREATER ? *_greaterIcon
               : result == Result::LESS  ? *_lessIcon
                                         : *_equalsIcon);
}

COMPONENT(ArtifactComparerItemView);
COMPONENT(ArtifactComparerPowerBars);
