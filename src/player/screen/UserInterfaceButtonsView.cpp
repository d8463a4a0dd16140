/*
 * Makes the button for saving progress on first demand and hands out that same button from then
 * on.
 */
#include "player/screen/UserInterfaceButtonsView.h"

#include "framework/Debug.h"

COMPONENT(UserInterfaceButtonsView);
COMPONENT(WorldIndexButtonsView);

Ref<Button> UserInterfaceButtonsView::TryGetSaveProgressButton() const {
  if (!_saveProgressButton) {
    Debug::LogError("SaveProgressButton NotCreate, call CreateSaveProgressButton first");
  }
  return _saveProgressButton;
}

Ref<Button> UserInterfaceButtonsView::GetOrCreateSaveProgressButton(const SceneObject& content) {
  if (!_saveProgressButton) {
    _saveProgressButton = _saveProgressButtonTemplate.Make(_saveProgressButtonOwner.Get());
    // The button must be made first, since its own object is what `Copy` is given.
    content.Copy(&_saveProgressButton->GetObject());
  }
  return _saveProgressButton;
}
