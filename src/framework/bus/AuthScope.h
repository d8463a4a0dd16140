#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Login, registration and the link between devices.
class AuthScope final : public AbstractEventBusScope {
 public:
  /// The provider holds the account's data when these are raised.
  struct BaseAuthEventArgs : BaseEventBusEventArgs {
    Ref<IAuthDataProvider> Provider;
    EventProperties GetEventProperties() const override;
  };

  struct LoginErrorEventArgs : BaseEventBusEventArgs {
    protocol::auth2::LoginCmd_Result ErrorCode{};
    Ref<::SigninRecord> SigninRecord;
  };

  struct RegisterErrorEventArgs : BaseEventBusEventArgs {
    protocol::auth2::RegisterCmd_Result ErrorCode{};
    Ref<::SigninRecord> SigninRecord;
  };

  struct RegistrationRequestEventArgs : BaseEventBusEventArgs {
    std::string Nick;
    uint32_t AprId = 0;
  };

  /// The start carries the sign-in record, the end the linked account.
  struct SyncAccountEventArgs : BaseEventBusEventArgs {
    uint64_t UserId = 0;
    uint64_t UserLevel = 0;
    Ref<::SigninRecord> SigninRecord;
  };

  BusEvent<BaseAuthEventArgs> LoginEvent{this};
  BusEvent<LoginErrorEventArgs> LoginErrorEvent{this};
  BusEvent<RegistrationRequestEventArgs> RegistrationRequestEvent{this};
  BusEvent<BaseAuthEventArgs> RegistrationEvent{this};
  BusEvent<RegisterErrorEventArgs> RegistrationErrorEvent{this};
  BusEvent<BaseAuthEventArgs> UserIdChangedEvent{this};
  BusEvent<SyncAccountEventArgs> SyncAccountProcessStartEvent{this};
  BusEvent<SyncAccountEventArgs> SyncAccountProcessCompleteEvent{this};
};
