#pragma once

#include <string>

/// What may have led to the use of an empty reference: "; the latest search there found no CanvasGroup at
/// BankWindow/Row". It is nothing unless the function of the address `user` has searched in vain itself. That
/// may have been harmless, so it is told and not accused.
std::string TellVainSearch(const void* user);
