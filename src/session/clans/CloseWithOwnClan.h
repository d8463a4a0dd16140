#pragma once

#include "ui/windows/BaseWindow.h"

/// For windows about the player's own clan, called when they are shown: the window closes as soon as he
/// belongs to another clan or to none.
///
/// That may be in the middle of a push that the window's own controller hears, too: such handlers ask
/// `IsDisposed()` first.
void CloseWithOwnClan(BaseWindow<>& window);
