/*
 * Makes three users from the practice game's dictionaries and hands them to the account windows
 * and user views found below its object.
 */
#include "data/player/UserData.h"
#include "player/linking/SelectUserWindow.h"
#include "protocol/Common.pb.h"
#include "protocol/ModMain.pb.h"
#include "tests/gallery/PracticeGame.h"

namespace samples {

/// Three mages, one of whom shall play here.
class AccountSample final : public Component {
 public:
  void Start() override {
    std::vector<Ref<UserData>> users;
    for (const auto& [nick, level, cult, look] :
         {std::tuple("Aurelian", 24, 1, 1), {"Elowen", 35, 3, 6}, {"Nightcap", 7, 5, 9}}) {
      const auto info = std::make_shared<protocol::UserInfo>();
      // The size before the push gives the ids 1, 2 and 3.
      info->set_user_id(users.size() + 1);
      info->set_nick(nick);
      info->set_level(level);
      info->set_cult_id(cult);
      info->set_apr_id(look);
      users.push_back(UserData::Create(info, *_practice.dicts));
    }
    for (const auto& window : GetObject().AllBelow<SelectUserWindow>()) {
      window->ShowUsers(users);
    }
    for (const auto& view : GetObject().AllBelow<AccountLinkerUserView>()) {
      // Runs after the windows are filled, so a view that has its user by now keeps it; the others
      // show Elowen.
      if (!view->User()) {
        view->SetUser(users[1]);
      }
    }
  }

 private:
  PracticeGame _practice;
};

}  // namespace samples

COMPONENT(samples::AccountSample);
