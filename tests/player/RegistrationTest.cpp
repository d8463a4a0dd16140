#include "data/player/UserData.h"
#include "data/tables/DictWrappers.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "player/registration/RegistrationView.h"
#include "practice/Console.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModTutorial.pb.h"
#include "session/login/GameRestart.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

using protocol::auth2::RegisterCmd;
using protocol::consts::AUTH2;
using protocol::consts::TUTORIAL;

namespace {

/// Somebody without an account is asked who he wants to be.
class Registration : public WholeGame {
 protected:
  void SetUp() override {
    Preferences::Get().Delete("QuickAuth");
    practice::Obey(server, "tutorial off");
    Start();
    ASSERT_TRUE(test.RunFastUntil([&] {
      view = World::Get().Root().GetBelow<RegistrationView>();
      return view && view->GetObject().IsActive();
    }));
    field = view->GetBelow<TextField>();
  }

  void Name(const std::string& nick) {
    field->Focus();
    field->SelectAll();
    finger.Type(nick);
  }
  bool CanBegin() const { return IsShown("REGISTER_V2/BEGIN"); }
  void Begin() { finger.Tap(GameLocalization::GetValue("REGISTER_V2/BEGIN")); }
  static Ref<UserData> Player() {
    const auto users = ::Game::Instance()->Get<UserManager>();
    return users ? users->User() : Ref<UserData>();
  }
  bool IsOnHisIsle(const std::string& nick) {
    return test.RunFastUntil([&] { return IsInGame() && Player() && Player()->Nick() == nick; });
  }

  Finger finger{test};
  Ref<RegistrationView> view;
  Ref<TextField> field;
};

TEST_F(Registration, AStrangerGetsTheCultTheLookAndTheNameThatHeHasChosen) {
  const auto cults = view->GetObject().AllBelow<CultListElement>();
  ASSERT_EQ(cults.size(), 6u);
  finger.Tap(*cults[3]);
  finger.Tap(*cults[3]);
  EXPECT_TRUE(cults[3]->Selected()) << "one is always chosen";
  const auto genders = view->GetObject().AllBelow<GenderListElement>();
  finger.Tap(*genders[1]);
  // The place stays, whatever the cult.
  finger.Tap(*cults[5]);
  EXPECT_TRUE(genders[1]->Data()->Selected());
  const auto look = genders[1]->Data()->AprDic;
  const uint32_t cult = cults[5]->Args()->CultDic->cult_id();
  EXPECT_EQ(look->cult_id(), cult);
  Name("Mer!lin");
  EXPECT_EQ(field->GetText(), "Merlin");
  Begin();
  ASSERT_TRUE(IsOnHisIsle("Merlin"));
  EXPECT_EQ(Player()->Apr()->Id(), look->apr_id());
  EXPECT_EQ(Player()->CultId(), cult);
}

/// A stranger without the data's name can't be shown anything.
TEST_F(Registration, AFirstSessionThatLacksWhatItNeedsBeginsAnew) {
  server.On(TUTORIAL, protocol::tutorial::START_TUTORIAL, "user_id: 5");
  const auto before = ::Game::Instance();
  IApp::Instance().GameRestart()->Restart(before);
  ASSERT_TRUE(IsShownSoon("START/SILENT_SERVER"));
  server.On(TUTORIAL, protocol::tutorial::START_TUTORIAL,
            [this](protocol::tutorial::ProtoStartTutorialAns& answer) {
              answer.set_error_code(protocol::tutorial::ProtoStartTutorialAns::TUTORIAL_DISABLED);
              answer.set_user_id(5);
              answer.set_session_id(server.LogIn(5));
              answer.set_dic_path(practice::ContentServer::DATA_PATH);
              answer.set_dic_name("whole");
            });
  EXPECT_TRUE(IsShownSoon("REGISTER_V2/BEGIN"));
  EXPECT_TRUE(test.RunFastUntil([] { return !IsShown("START/SILENT_SERVER"); }));
}

}  // namespace
