/*
 * Draws an item's card and answers the pointer. Changes of the item or the arguments only collect
 * bits in `_changedMarks`; `CommitProperties` later redraws just those marks, and new data sets
 * all bits. Marks test for a missing item, so an emptied card hides them. Presses go to a
 * listener, to `PassOn` or to the item's menu, depending on the mode.
 */
#include "views/items/ArtifactView.h"

#include "data/items/InventorySlots.h"
#include "framework/app/IApp.h"
#include "ui/canvas/ContextMenu.h"
#include "ui/IGuideTarget.h"
#include "views/items/ArtifactStatusDisplay.h"
#include "views/tooltips/ItemToolTipView.h"

namespace {

// Bits to be combined with `|`. `ALL` is their sum, 1+2+4+8+16+32 = 63, so a new mark needs the
// next power of two and a larger `ALL`.
enum Marks { BEST = 1, FRESH = 2, FAVORITE = 4, EQUIPPED = 8, STATUS = 16, STACK = 32, ALL = 63 };

void Show(const Authored<SceneObject>& mark, bool isShown) {
  if (mark) {
    mark->SetActive(isShown);
  }
}

}  // namespace

void ArtifactView::Awake() {
  AbstractDataRenderer::Awake();
  _artikulView->Interactable = false;
}

Ref<IGuideTarget> ArtifactView::GuideTarget() const { return Get<IGuideTarget>(); }

void ArtifactView::SetArgs(const ArtifactViewArgs& args) {
  _args = args;
  // Of the marks, only the equipped one depends on the arguments.
  Invalidate(EQUIPPED);
}

void ArtifactView::Invalidate(int marks) {
  _changedMarks |= marks;
  InvalidateProperties();
}

void ArtifactView::OnDataInvalidated() { _changedMarks = ALL; }

void ArtifactView::StartListenEvents(const Ref<ArtifactData>& artifact) {
  // Ties each event to the marks that read what it changes. `FRESH` stands twice because its icon
  // needs both fresh and not yet watched; a changed `ArtifactInfo` touches stack and status, 32 |
  // 16 = 48.
  const std::pair<Event<> ArtifactData::*, int> events[] = {
      {&ArtifactData::IsFavoriteChangedEvent, FAVORITE},
      {&ArtifactData::IsFreshChangedEvent, FRESH},
      {&ArtifactData::IsFreshWatchedChangedEvent, FRESH},
      {&ArtifactData::ArtifactInfoChangedEvent, STACK | STATUS},
      {&ArtifactData::IsMostPowerfulChangedEvent, BEST},
      {&ArtifactData::SlotIdChangedEvent, EQUIPPED},
  };
  for (const auto& [event, marks] : events) {
    ListenToData(artifact, event, {this, &ArtifactView::Invalidate, marks});
  }
}

void ArtifactView::HandleDataChanged() {
  const auto& artifact = Data();
  _artikulView->SetData(artifact);
  // A template may have no guide target, and without an item there is nothing to match it with.
  if (const auto target = GuideTarget(); target && artifact) {
    target->GetComponent().SetEnabled(artifact->IsGuideTarget(*target));
  }
}

void ArtifactView::CommitProperties() {
  AbstractDataRenderer::CommitProperties();
  const auto& artifact = Data();
  // Taken and reset in one step, so that several changes before a commit are drawn once and marks
  // invalidated from here on are kept for the next.
  const int marks = std::exchange(_changedMarks, 0);
  if (marks & BEST) {
    Show(_bestIcon, artifact && artifact->IsMostPowerful());
  }
  if (marks & FRESH) {
    Show(_freshIcon, artifact && artifact->IsFresh() && !artifact->IsFreshWatched());
  }
  if (marks & FAVORITE) {
    Show(_favIcon, artifact && artifact->IsFavorite());
  }
  if (marks & EQUIPPED) {
    Show(_isEquippedIcon, artifact && _args.ViewOptions == ArtifactViewOptions::EnableIsEquippedIcon &&
                              ArtifactDataUtils::IsInEquip(*artifact));
  }
  if (marks & STATUS) {
    UpdateStatusView();
  }
  if (marks & STACK) {
    // A stack keeps its size in its durability.
    _artikulView->SetStackSizeExternal(artifact && artifact->IsStackable() ? artifact->CurrentDurability()
                                                                           : 0);
  }
}

void ArtifactView::UpdateStatusView() {
  if (_statusDisplay) {
    _statusDisplay->DisplayStatusIfNeeded(Data());
  }
}

void ArtifactView::OnPointerClick(PointerData& data) {
  if (_mode == InteractiveBehavior::ClickMode) {
    // Raised even for an empty card, so listeners must allow for no item; the menu below opens
    // only with one.
    ClickEvent(*this);
  } else if (_mode == InteractiveBehavior::NonInteractable) {
    PassOn(*this, data);
  } else if (Data()) {
    ShowContextMenu();
  }
}

void ArtifactView::OnPointerEnter(PointerData&) {
  if (Data() && Data()->IsFresh()) {
    // The item stays fresh and is only noted as seen; the card listens for that change and then
    // hides its fresh icon.
    Data()->SetIsFreshWatched(true);
  }
}

void ArtifactView::ShowContextMenu() {
  const Vector3 position = GetObject().Position();
  // The menu gets the card itself, not just its item, and is placed at the card's position rather
  // than the pointer's.
  IApp::Instance().ContextMenuController().Show<IContextMenu<ItemContextMenuOptions>>(
      ContextMenuId::Items, {.ItemView = this}, {position.x, position.y});
}

Ref<BaseToolTipData> ArtifactView::GetData() {
  return Make<ToolTipData<Ref<ArtifactInfoProvider>>>(
      ItemToolTipView::TOOL_TIP_ID,
      Make<ToolTipArtifactInfoProvider>(Data()->OwnerUser, Data()->LoggedUser, Data()));
}

COMPONENT(ArtifactView);
