#pragma once

#include <string>

/// What the latest search for a component came to, if it found none and its asker then used that: "; there is
/// no CanvasGroup at BankWindow/Row". Else nothing. `user` is an address in the function that used it.
std::string TellVainSearch(const void* user);
