#pragma once

#include "analytics/AnalyticsParts.h"
#include "practice/server/ReadText.h"
#include "session/accounts/AccountsModel.h"
#include "session/managers/AccountsManager.h"
#include "session/user/UserManager.h"
#include "tests/analytics/ListenerTable.h"
#include "tests/items/GivenInventory.h"

/// The listener that analytics start by this name, to be played by `PlayTable`.
inline Ref<AbstractAnalyticsListener> KnownListener(const std::string& name) {
  struct Provider final : IAnalyticsListenerProvider {
    Ref<IAnalyticsListener> GetListener(std::type_index,
                                        const std::function<Ref<IAnalyticsListener>()>& make) override {
      return make();
    }
  };
  Provider provider;
  return AnalyticsParts::Get().Listeners.at(name)(provider);
}

/// A message in text form: `Read<protocol::ClanInfo>("clan_id: 5")`.
template <class Message>
Shared<Message> Read(const std::string& text) {
  const auto message = std::make_shared<Message>();
  practice::ReadText(text, "the test's message", *message);
  return message;
}

/// A running game with the static data, the items and the premium accounts of which listeners tell. Player 7
/// plays.
class ListenedGame : public GivenInventory {
 public:
  explicit ListenedGame(const std::string& rows) : GivenInventory(rows) {
    user->UserInfo()->set_user_id(7);
    const auto users = Make<Users>(game);
    users->user = user;
    game->Add<UserManager>(users);
    const auto accounts = Make<Accounts>(game);
    accounts->model = Make<AccountsModel>(tables, user);
    game->Add<AccountsManager>(accounts);
  }

 private:
  struct Users final : UserManager {
    using UserManager::UserManager;
    Ref<UserData> User() const override { return user; }
    Ref<UserData> user;
  };
  struct Accounts final : AccountsManager {
    using AccountsManager::AccountsManager;
    Ref<AccountsModel> Model() const override { return model; }
    Ref<AccountsModel> model;
  };
};
