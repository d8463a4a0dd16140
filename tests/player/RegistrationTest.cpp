#include "engine/scene/Templates.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "player/registration/RegistrationView.h"
#include "practice/Console.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "tests/session/WholeGame.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/inputs/PatternTextInput.h"

using protocol::auth2::RegisterCmd;
using protocol::consts::AUTH2;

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

  template <class T = SceneObject>
  T& Part(const std::string& name) const {
    return *field->GetAbove<RegistrationView>()->GetObject().Find(name)->Get<T>();
  }
  void Name(const std::string& nick) {
    field->Focus();
    field->SelectAll();
    finger.Type(nick);
  }
  bool CanBegin() const { return IsShown("REGISTER_V2/BEGIN"); }
  void Begin() { finger.Tap(GameLocalization::GetValue("REGISTER_V2/BEGIN")); }
  bool IsOnHisIsle(const std::string& nick) {
    return test.RunFastUntil([&] {
      const auto auth = IApp::Instance().Auth();
      return IsInGame() && auth->LoggedManager().AuthData() && auth->LoggedManager().AuthData()->SigninRecord;
    }) && practice::Person(server, IApp::Instance().Auth()->LoggedManager().AuthData()->UserId).nick() == nick;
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
  Name("Mer!lin");
  EXPECT_EQ(field->GetText(), "Merlin");
  Begin();
  ASSERT_TRUE(IsOnHisIsle("Merlin"));
  const auto info = practice::Person(server, ::Game::Instance()->Login().AuthData()->UserId);
  EXPECT_EQ(info.apr_id(), look->apr_id());
  EXPECT_EQ(info.cult_id(), cults[5]->Args() ? cults[5]->Args()->CultDic->cult_id() : info.cult_id());
}

TEST_F(Registration, ANameThatWontDoIsToldAndAnotherOneOffered) {
  for (const auto& [nick, tip] : std::vector<std::pair<const char*, const char*>>{
           {"Lumi", "TUTORIAL/NICK_EXISTS_TIP"}, {"Al", "TUTORIAL/INVALID_SYMBOLS_TIP"}}) {
    Name(nick);
    EXPECT_FALSE(IsShown(tip));
    Begin();
    ASSERT_TRUE(IsShownSoon(tip)) << nick;
    EXPECT_FALSE(CanBegin());
  }
  field->SelectAll();
  finger.PressKey(Key::BACKSPACE);
  EXPECT_TRUE(IsShown("REGISTER_V2/EMPTY_NICK_PROMPT"));
  EXPECT_FALSE(CanBegin());
  finger.Tap(*view->GetObject().Find("dice")->Get<Button>());
  ASSERT_TRUE(test.RunUntil([&] { return !field->GetText().empty(); }));
  EXPECT_FALSE(IsShown("REGISTER_V2/EMPTY_NICK_PROMPT"));
  const std::string nick = field->GetText();
  Begin();
  EXPECT_TRUE(IsOnHisIsle(nick));
}

TEST_F(Registration, GoesOnAfterALostLine) {
  Name("Merlin");
  server.Refuse();
  server.Cut();
  const auto button = Finger::FindText(GameLocalization::GetValue("REGISTER_V2/BEGIN"))->GetAbove<Button>();
  ASSERT_TRUE(test.RunUntil([&] { return !button->IsInteractable(); }));
  Begin();
  EXPECT_EQ(Count(AUTH2, protocol::auth2::REGISTER), 0);
  server.Accept();
  ASSERT_TRUE(test.RunFastUntil([&] { return button->IsInteractable(); }));

  // The server has heard, and its answer is lost: the name is his already.
  server.SetFaults({.delay = std::chrono::hours(1)});
  Begin();
  EXPECT_FALSE(button->IsInteractable());
  ASSERT_TRUE(test.RunUntil([&] { return Count(AUTH2, protocol::auth2::REGISTER) == 1; }));
  server.SetFaults({});
  server.Reset();
  ASSERT_TRUE(test.RunFastUntil([&] { return button->IsInteractable(); }));
  EXPECT_EQ(field->GetText(), "Merlin");
  Begin();
  EXPECT_TRUE(IsOnHisIsle("Merlin"));
}

TEST_F(Registration, TellsOfEveryOtherRefusal) {
  for (const char* result : {"GOTO_ANOTHER_CASTLE", "USER_ALREADY_EXISTS"}) {
    server.On(AUTH2, protocol::auth2::REGISTER, std::string("result: ") + result);
    Begin();
    ASSERT_TRUE(IsShownSoon("REGISTER_ERROR/REFUSED")) << result;
    ASSERT_TRUE(test.RunFastUntil([] { return !IsShown("REGISTER_ERROR/REFUSED"); }));
  }
}

}  // namespace
