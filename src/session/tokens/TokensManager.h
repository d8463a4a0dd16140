#pragma once

#include <map>
#include <string>

#include "framework/app/IBaseManager.h"
#include "framework/bus/AuthScope.h"
#include "session/tokens/TokenProvider.h"

/// What a token is good for.
struct TokenScopeConstants {
  static constexpr const char* ANALYTICS = "zenthrania:/analytics";
  static constexpr const char* BANK = "zenthrania:/bank/payvora";
};

/// Proves to services beside the game server who the player is:
/// `IApp::Instance().Get<TokensManager>()->GetTokenProvider(TokenScopeConstants::BANK)`.
class TokensManager final : public Object, public IBaseManager {
 public:
  explicit TokensManager(IApp& application) : _application(application) {}

  void Init() override;
  void Deinit() override;
  std::string Name() const override { return "TokensManager"; }

  /// The same at each call.
  Ref<TokenProvider> GetTokenProvider(const std::string& scope);

 private:
  void HandleUserIdChanged(const AuthScope::BaseAuthEventArgs& args);

  IApp& _application;
  std::string _clientId;
  std::map<std::string, Ref<TokenProvider>> _providers;
  uint64_t _userId = 0;
};
