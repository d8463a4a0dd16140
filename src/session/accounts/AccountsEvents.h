#pragma once

#include "framework/AbstractMVCEvents.h"

class AccountDataDecorator;

class AccountsEvents final : public AbstractMVCEvents {
 public:
  /// What the player has of it. Its options are up to date too while its window is open.
  Event<const Ref<AccountDataDecorator>&> AccountChangedEvent;
  /// On the accounts' button.
  Event<int32_t> NotificationsCountChangedEvent;
};
