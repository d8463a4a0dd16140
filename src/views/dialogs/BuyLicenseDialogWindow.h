#pragma once

#include "engine/Object.h"

class DialogWindow;

/// Sells the player a licence for what grows on an isle.
namespace BuyLicenseDialogWindow {
Ref<DialogWindow> Show();
}
