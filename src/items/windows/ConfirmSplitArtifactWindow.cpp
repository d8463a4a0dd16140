/*
 * Lets the player split a stack by a slider or by typing a number. The slider holds the size of
 * the left part and is the one source of the result: a typed number is first turned into a slider
 * value, and the button reads the slider. SplitArtifactView keeps which part the typed number is
 * meant for. The window closes when the item leaves.
 */
#include "items/windows/ConfirmSplitArtifactWindow.h"

#include "framework/app/IApp.h"
#include "framework/bus/InventoryScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "items/windows/NumpadView.h"
#include "ui/controls/SliderWithButtons.h"
#include "ui/windows/PopupController.h"
#include "views/items/ItemLeaving.h"

using GameLocalization::GetValue;

void SplitArtifactView::Awake() {
  const std::pair<ArtifactView*, ArtifactSelection> parts[] = {
      {_leftArtifactView.Get(), ArtifactSelection::Left},
      {_rightArtifactView.Get(), ArtifactSelection::Right}};
  for (const auto& [view, selection] : parts) {
    view->SetMode(InteractiveBehavior::ClickMode);
    Listen(*view, &ArtifactView::ClickEvent, {this, &SplitArtifactView::Select, selection});
  }
  // Brings the two selectors in line with the default, the right part, before anything is pressed.
  Select(_currentSelection);
}

void SplitArtifactView::SetData(const Ref<ArtifactData>& artifact) {
  _leftArtifactView->SetData(artifact);
  _rightArtifactView->SetData(artifact);
}

void SplitArtifactView::Select(ArtifactSelection selection) {
  _currentSelection = selection;
  _leftArtifactViewSelector->SetActive(selection == ArtifactSelection::Left);
  _rightArtifactViewSelector->SetActive(selection == ArtifactSelection::Right);
}

Ref<ConfirmSplitArtifactWindow> ConfirmSplitArtifactWindow::Show(const Ref<::ArtifactData>& artifact,
                                                                 Callback<void(uint32_t)> split) {
  const auto args = Make<ConfirmSplitArtifactWindowArgs>();
  args->Title = GetValue("INVENTORY/SPLIT_IN_TWO");
  args->Description = "";
  args->ArtifactData = artifact;
  // The button hands over a plain BaseWindow; it is the window opened below with these args, so
  // the cast holds. The slider is read at the press, so the last position counts.
  args->Buttons = {{.Label = GetValue("INVENTORY/SPLIT"), .ButtonCallback = [split](BaseWindow<>& window) {
                      const auto& dialog = static_cast<ConfirmSplitArtifactWindow&>(window);
                      split(static_cast<uint32_t>(dialog._slider->Value()));
                    }}};
  return IApp::Instance().PopupController().Show<ConfirmSplitArtifactWindow>(args);
}

void ConfirmSplitArtifactWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  const auto& artifact = WindowArgs()->ArtifactData;
  const int count = artifact->CurrentDurability();
  _artifactView->SetData(artifact);
  _slider->Init(count);
  // The other part must keep at least one thing: of a stack of 10, at most 9 can be typed.
  _numpad->SetMax(count - 1);
  Listen(_slider, &SliderWithButtons::OnValueChanged,
         {this, &ConfirmSplitArtifactWindow::HandleSliderChanged});
  Listen(_numpad, &NumpadView::OnOk, {this, &ConfirmSplitArtifactWindow::HandleTyped});
  GetObject().Add<ItemLeaving>()->Watch({artifact}, {this, &ConfirmSplitArtifactWindow::CloseGone});
}

// Moving the slider switches the pad off, so that one way of input is in use at a time.
void ConfirmSplitArtifactWindow::HandleSliderChanged(int) { _numpad->SetActive(false); }

void ConfirmSplitArtifactWindow::HandleTyped(int value) {
  const auto artifact = WindowArgs()->ArtifactData;
  const bool isLeft = _artifactView->CurrentSelection() == SplitArtifactView::ArtifactSelection::Left;
  // A number for the right part is turned into the left size: with a MaxValue of 10, a typed 3
  // gives 7 for the right part and 3 for the left.
  _slider->SetValue(isLeft ? value : _slider->MaxValue() - value);
  EventBus::Instance().InventoryScope->UsingNumpadEvent.Publish([&](auto& args) {
    args.ArticleTitle = artifact->Title();
    args.ArticleId = artifact->ArtikulId();
    args.Amount = _slider->MaxValue();
    // This is the number as typed, which for the right part differs from the slider's value.
    args.Value = value;
  });
}

COMPONENT(SplitArtifactView);
COMPONENT(ConfirmSplitArtifactWindow);
