/*
 * Keeps the canvas across scenes and, once the developer menu is unlocked, lets clicks on the
 * unlocker open it.
 */
#include "ui/canvas/AppCanvas.h"

#include "framework/locale/GameLocalization.h"
#include "ui/dev/DevMenuUnlocker.h"
#include "ui/toasts/ToastController.h"

COMPONENT(AppCanvas);

void AppCanvas::Awake() {
  GetObject().KeepAcrossScenes();
  _devMenuUnlocker->DevMenuUnlockedEvent += {this, &AppCanvas::HandleDevMenuUnlocked};
}

void AppCanvas::HandleDevMenuUnlocked() {
  _toastController->Show(ToastTheme::Info, GameLocalization::GetTranslation("MISC/DEV_MENU_UNLOCKED"));
  // Without this, a second unlocking would subscribe `Show` twice.
  _devMenuUnlocker->DevMenuUnlockedEvent -= {this, &AppCanvas::HandleDevMenuUnlocked};
  _devMenuUnlocker->ClickedEvent += {_devMenuUnlocker.Get(), &::DevMenuUnlocker::Show};
}
