/*
 * Hands out one token provider per scope and resets them when the user id changes or the manager
 * ends. Init has to come first, as it reads the client id that new providers are given.
 */
#include "session/tokens/TokensManager.h"

#include "app/AppParts.h"
#include "app/managers/ConfigurationManager.h"
#include "data/login/AuthData.h"
#include "framework/app/IApp.h"
#include "framework/bus/AuthScope.h"
#include "framework/EventBus.h"

namespace {
const bool IS_KNOWN =
    AppParts::AddManager<TokensManager>("TokensManager", [](IApp& app) { return Make<TokensManager>(app); });
}

void TokensManager::Init() {
  _clientId = _application.Get<ConfigurationManager>()->Provider().LaunchAppVars().client_id;
  EventBus::Instance().AuthScope->UserIdChangedEvent += {this, &TokensManager::HandleUserIdChanged};
  InitCompleteEvent(*this);
}

Ref<TokenProvider> TokensManager::GetTokenProvider(const std::string& scope) {
  Ref<TokenProvider>& provider = _providers[scope];
  if (!provider) {
    provider = Make<TokenProvider>(_clientId, scope);
  }
  return provider;
}

void TokensManager::HandleUserIdChanged(const AuthScope::BaseAuthEventArgs& args) {
  const uint64_t userId = args.Provider->AuthData()->UserId;
  // Going from user 5 to 5 keeps the tokens; going from 5 to 6 resets them, as does the first
  // change from 0.
  const uint64_t before = std::exchange(_userId, userId);
  if (userId != before) {
    // With an old token another player's money would be spent.
    for (const auto& [scope, provider] : _providers) {
      provider->Reset();
    }
  }
}

void TokensManager::Deinit() {
  EventBus::Instance().AuthScope->UserIdChangedEvent -= {this, &TokensManager::HandleUserIdChanged};
  // The map is emptied first, so a scope asked for during the resets gets a new provider.
  for (const auto& [scope, provider] : std::exchange(_providers, {})) {
    provider->Reset();
  }
  DeinitCompleteEvent(*this);
}
