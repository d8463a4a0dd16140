/*
 * Checks the screen on which a newcomer picks cult, look and name, from the first tap until he
 * stands on his isle. SetUp forgets the stored login, starts the game and waits for a screen that
 * can be pressed; the tests then type and tap as a player would. The server is made to refuse,
 * fall silent, lose the line or give prepared answers, and the screen must let the player try
 * again each time. Success is read from the game's user data, not from the screen itself.
 */
#include "app/start/Preloader.h"
#include "data/player/UserData.h"
#include "data/tables/DictWrappers.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "player/registration/RegistrationView.h"
#include "practice/server/Console.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModTutorial.pb.h"
#include "session/login/GameRestart.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/preloader/PreloaderView.h"

using protocol::auth2::RegisterCmd;
using protocol::consts::AUTH2;
using protocol::consts::TUTORIAL;

namespace {

/// Somebody without an account is asked who he wants to be.
class Registration : public WholeGame {
 protected:
  void SetUp() override {
    // The login must be gone and the tutorial switched off before Start(), which would otherwise
    // not lead to this screen.
    Preferences::Get().Delete("QuickAuth");
    practice::Obey(server, "tutorial off");
    Start();
    ASSERT_TRUE(test.RunFastUntil([&] {
      // The view is kept from within the condition, so when the wait succeeds it is the one that
      // was found active.
      view = World::Get().Root().GetBelow<RegistrationView>();
      // The loading screen takes all presses.
      return view && view->GetObject().IsActive() &&
             !World::Get().Find<Preloader>()->PreloaderView().GetObject().IsActive();
    }));
    field = view->GetBelow<TextField>();
  }

  // Replaces whatever name stands in the field. The keys are typed one by one, so the field's own
  // filter takes part, which setting the text would not show.
  void Name(const std::string& nick) {
    field->Focus();
    field->SelectAll();
    finger.Type(nick);
  }
  // Tells whether the button's label is on the screen. A button that is shown but takes no presses
  // still counts, so the test of the lost line asks IsInteractable instead.
  bool CanBegin() const { return IsShown("REGISTER_V2/BEGIN"); }
  void Begin() { finger.Tap(GameLocalization::GetValue("REGISTER_V2/BEGIN")); }
  // Asks the current game anew each time and returns null as long as it has no user manager, so it
  // can be called in the middle of a login.
  static Ref<UserData> Player() {
    const auto users = ::Game::Instance()->Get<UserManager>();
    return users ? users->User() : Ref<UserData>();
  }
  bool IsOnHisIsle(const std::string& nick) {
    return test.RunFastUntil([&] { return IsInGame() && Player() && Player()->Nick() == nick; });
  }

  Finger finger{test};
  // This and the field belong to the screen found in SetUp. Tests that restart the game look for
  // texts on the screen instead of using them again.
  Ref<RegistrationView> view;
  Ref<TextField> field;
};

TEST_F(Registration, AStrangerGetsTheCultTheLookAndTheNameThatHeHasChosen) {
  const auto cults = view->GetObject().AllBelow<CultListElement>();
  ASSERT_EQ(cults.size(), 6u);
  finger.Tap(*cults[3]);
  // The second tap falls on the cult already chosen and must not take the choice away.
  finger.Tap(*cults[3]);
  EXPECT_TRUE(cults[3]->Selected()) << "one is always chosen";
  const auto genders = view->GetObject().AllBelow<GenderListElement>();
  finger.Tap(*genders[1]);
  // The place stays, whatever the cult.
  finger.Tap(*cults[5]);
  EXPECT_TRUE(genders[1]->Data()->Selected());
  // Read after the last change of cult, because the same place in the list now holds another look.
  // Taken earlier, it would be that of cults[3].
  const auto look = genders[1]->Data()->AprDic;
  const uint32_t cult = cults[5]->Args()->CultDic->cult_id();
  EXPECT_EQ(look->cult_id(), cult);
  // The field drops the exclamation mark while typing, so the name sent and expected later is
  // "Merlin".
  Name("Mer!lin");
  EXPECT_EQ(field->GetText(), "Merlin");
  Begin();
  ASSERT_TRUE(IsOnHisIsle("Merlin"));
  EXPECT_EQ(Player()->Apr()->Id(), look->apr_id());
  EXPECT_EQ(Player()->CultId(), cult);
}

TEST_F(Registration, ANameThatWontDoIsToldAndAnotherOneOffered) {
  for (const auto& [nick, tip] : std::vector<std::pair<const char*, const char*>>{
           {"Lumi", "TUTORIAL/NICK_EXISTS_TIP"}, {"Al", "TUTORIAL/INVALID_SYMBOLS_TIP"}}) {
    Name(nick);
    // Typing alone brings no tip; it comes with the answer to the attempt. The button then
    // vanishes and must be back after the next name is typed, or Begin() would find nothing to
    // tap.
    EXPECT_FALSE(IsShown(tip));
    Begin();
    ASSERT_TRUE(IsShownSoon(tip)) << nick;
    EXPECT_FALSE(CanBegin());
  }
  field->Focus();
  field->SelectAll();
  finger.PressKey(Key::BACKSPACE);
  EXPECT_TRUE(IsShown("REGISTER_V2/EMPTY_NICK_PROMPT"));
  EXPECT_FALSE(CanBegin());
  const auto buttons = view->GetObject().AllBelow<Button>();
  finger.Tap(**std::ranges::find_if(buttons,
                                    [](const auto& button) { return button->GetObject().Name() == "dice"; }));
  ASSERT_TRUE(test.RunUntil([&] { return !field->GetText().empty(); }));
  EXPECT_FALSE(IsShown("REGISTER_V2/EMPTY_NICK_PROMPT"));
  // The suggested name isn't known beforehand, so it is read from the field and then expected on
  // the isle.
  const std::string nick = field->GetText();
  Begin();
  EXPECT_TRUE(IsOnHisIsle(nick));
}

TEST_F(Registration, GoesOnAfterALostLine) {
  Name("Merlin");
  // New connections are refused before the line is cut, so the client can't be back before the
  // button has been looked at.
  server.Refuse();
  server.Cut();
  const auto button = Finger::FindText(GameLocalization::GetValue("REGISTER_V2/BEGIN"))->GetAbove<Button>();
  ASSERT_TRUE(test.RunUntil([&] { return !button->IsInteractable(); }));
  // A tap on the switched-off button must do nothing: no registration reaches the server.
  Begin();
  EXPECT_EQ(Count(AUTH2, protocol::auth2::REGISTER), 0);
  server.Accept();
  ASSERT_TRUE(test.RunFastUntil([&] { return button->IsInteractable(); }));

  // It is lost once more while he is being registered.
  server.SetFaults({.isHolding = true});
  Begin();
  EXPECT_FALSE(button->IsInteractable());
  // The server has the command but holds its answer back, so the line breaks while the outcome is
  // open.
  ASSERT_TRUE(test.RunUntil([&] { return Count(AUTH2, protocol::auth2::REGISTER) == 1; }));
  server.SetFaults({});
  server.Reset();
  ASSERT_TRUE(test.RunFastUntil([&] { return button->IsInteractable(); }));
  // The name has outlived the broken line, and the same name must go through on a second attempt
  // although it was already sent once.
  EXPECT_EQ(field->GetText(), "Merlin");
  Begin();
  EXPECT_TRUE(IsOnHisIsle("Merlin"));
}

TEST_F(Registration, TellsOfEveryOtherRefusal) {
  Name("Merlin");
  for (const char* result : {"GOTO_ANOTHER_CASTLE", "USER_ALREADY_EXISTS"}) {
    // Replaces the server's answer with the given result. Neither of the two has a tip of its own,
    // so both must end in the general message.
    server.On(AUTH2, protocol::auth2::REGISTER, std::string("result: ") + result);
    Begin();
    ASSERT_TRUE(IsShownSoon("REGISTER_ERROR/REFUSED")) << result;
    // The message has to be gone before the next round, which would otherwise take the old one for
    // its own.
    ASSERT_TRUE(test.RunFastUntil([] { return !IsShown("REGISTER_ERROR/REFUSED"); }));
  }
}

/// A stranger without the data's name can't be shown anything.
TEST_F(Registration, AFirstSessionThatLacksWhatItNeedsBeginsAnew) {
  // This answer names a user but neither a session nor the data, so the game can't go on and tells
  // of a silent server.
  server.On(TUTORIAL, protocol::tutorial::START_TUTORIAL, "user_id: 5");
  const auto before = ::Game::Instance();
  IApp::Instance().GameRestart()->Restart(before);
  ASSERT_TRUE(IsShownSoon("START/SILENT_SERVER"));
  // Takes the place of the answer above. Nothing is pressed from here on, so the game must ask
  // again by itself to get it.
  server.On(TUTORIAL, protocol::tutorial::START_TUTORIAL,
            [this](protocol::tutorial::ProtoStartTutorialAns& answer) {
              answer.set_error_code(protocol::tutorial::ProtoStartTutorialAns::TUTORIAL_DISABLED);
              answer.set_user_id(5);
              // The session is made for the same user 5 that the answer names.
              answer.set_session_id(server.LogIn(5));
              answer.set_dic_path(practice::ContentServer::DATA_PATH);
              answer.set_dic_name("whole");
            });
  // On a busy machine the server's names come too late for this fast clock, and he is asked for his own.
  EXPECT_TRUE(test.RunFastUntil(
      [] { return IsShown("REGISTER_V2/BEGIN") || IsShown("REGISTER_V2/EMPTY_NICK_PROMPT"); }));
  EXPECT_TRUE(test.RunFastUntil([] { return !IsShown("START/SILENT_SERVER"); }));
}

TEST_F(Registration, AsksForANameItselfIfTheServerSuggestsNone) {
  // SetUp has already been through this screen with the usual answer, so the new one is set first
  // and the game is then restarted to ask again.
  server.On(AUTH2, protocol::auth2::GET_POSSIBLE_NICKS, "");
  IApp::Instance().GameRestart()->Restart(::Game::Instance());
  ASSERT_TRUE(IsShownSoon("REGISTER_V2/EMPTY_NICK_PROMPT"));
  EXPECT_FALSE(CanBegin());
}

}  // namespace
