#include "app/App.h"

// What the application canvas holds. This build has none yet, so each use is that of an empty reference.

::ContextMenuController& App::ContextMenuController() const { ThrowNullReference(); }
::PopupController& App::PopupController() const { ThrowNullReference(); }
::ToastController& App::ToastController() const { ThrowNullReference(); }
::ConfirmationMessageController& App::ConfirmationMessageController() const { ThrowNullReference(); }
IToolTipController& App::ToolTipController() const { ThrowNullReference(); }
SceneObject& App::TopLayer() const { ThrowNullReference(); }

void App::BridgeInterfaceEvents() {}
