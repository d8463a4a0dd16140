/*
 * Turns the table of operations into buttons and keeps them in line with what the game can do.
 * Awake makes the items once; OnEnable runs at each showing and asks again for ids, toggles and
 * checks. A press runs the operation of its item with the text that stands in the field at that
 * moment.
 */
#include "ui/dev/DevMenuWindow.h"

#include <fmt/format.h>

#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/FeatureCalls.h"
#include "ui/dev/DevMenuCalls.h"
#include "ui/dev/DevMenuOperations.h"
#include "ui/toasts/ToastController.h"

COMPONENT(DevMenuItem);
COMPONENT(DevMenuWindow);

// Keeps a pointer to the operation, not a copy, so the operation must outlive the item. Refresh
// and a click need this call first.
void DevMenuItem::Show(const DevMenuOperation& operation) {
  _operation = &operation;
  _name->SetText(operation.name);
  // The text is never null here: Awake picks the template for input only for operations that have
  // one.
  if (_input) {
    _input->SetText(operation.input);
  }
  _button->ClickedEvent += {this, &DevMenuItem::HandleClicked};
}

void DevMenuItem::Refresh() { _button->SetInteractable(_operation->isPossible()); }

// Without a field the operation gets an empty text.
void DevMenuItem::HandleClicked() { _operation->run(_input ? _input->GetText() : std::string()); }

void DevMenuWindow::Awake() {
  _closeButton->ClickedEvent += {this, &DevMenuWindow::HandleClose};
  _copyButton->ClickedEvent += {this, &DevMenuWindow::OnCopyDeviceId};
  _stepEditorToggle->ChangedEvent += {this, &DevMenuWindow::HandleStepEditor};
  _comparerToggle->ChangedEvent += {this, &DevMenuWindow::HandleComparerDebugMode};
  _deviceIdText->SetText("Id:" + Device::Get().Id());
  for (const DevMenuOperation& operation : DevMenuOperations()) {
    const auto item = operation.input ? _itemWithInput.Make(_itemsWithInput.Get()) : _item.Make(_items.Get());
    item->Show(operation);
    _shown.push_back(item);
  }
}

void DevMenuWindow::OnEnable() {
  if (const auto& userId = FeatureCalls::Get().UserId) {
    _infoText->SetText(fmt::format("user id: {}", userId()));
  }
  const DevMenuCalls& game = DevMenuCalls::Get();
  // Comes after the general id and replaces it while there is a first session's player. The call
  // is tested before it is made, so an unfilled one counts as no id.
  if (const auto tutorialUserId = game.TutorialUserId ? game.TutorialUserId() : std::nullopt) {
    _infoText->SetText("user id: " + *tutorialUserId);
  }
  // A toggle whose call is missing can't be pressed; HandleStepEditor and HandleComparerDebugMode
  // rely on that and call without a test.
  _stepEditorToggle->SetInteractable(static_cast<bool>(game.DevEditorToolEnable));
  // Set silently, as a change event would send the state just read back to the game as a command.
  _stepEditorToggle->SetIsOnSilently(game.IsStepEditorOn && game.IsStepEditorOn());
  _comparerToggle->SetInteractable(static_cast<bool>(game.SetArtifactComparerDebugMode));
  for (const auto& item : _shown) {
    item->Refresh();
  }
}

void DevMenuWindow::OnCopyDeviceId() {
  Device::Get().SetClipboard(Device::Get().Id());
  IApp::Instance().ToastController().Show(ToastTheme::Info,
                                          GameLocalization::GetTranslation("COPY_TO_CLIPBOARD_SUCCESS"));
}

void DevMenuWindow::HandleClose() { GetObject().SetActive(false); }
void DevMenuWindow::HandleStepEditor(bool isOn) { DevMenuCalls::Get().DevEditorToolEnable(isOn); }
void DevMenuWindow::HandleComparerDebugMode(bool isOn) {
  DevMenuCalls::Get().SetArtifactComparerDebugMode(isOn);
}
