/*
 * Checks how a player ties his device's account to a platform's account, a code or an e-mail
 * address, and that a failed attempt leaves him where he was. The game runs against the practice
 * server, with a Google sign-in that answers at once. The tests start requests through the
 * AccountLinker or the saver's controller, make the server lose, refuse or hold answers, and then
 * compare the kept sign-in, the player's id and the session number with those before. Several also
 * make sure that secrets don't get into the log.
 */
#include "app/platform/OutsideServices.h"
#include "app/signin/PlatformSigninManager.h"
#include "data/player/UserData.h"
#include "engine/io/Compression.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Button.h"
#include "net/SrvCommand.h"
#include "player/linking/AccountLinkerView.h"
#include "player/linking/SavedProgress.h"
#include "player/linking/SelectUserWindow.h"
#include "player/menu/MenuWindow.h"
#include "player/nick/ExistNickResolverWindow.h"
#include "practice/server/Console.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

using protocol::consts::AUTH2;

namespace {

/// Signs in whoever asks.
class ReadyGoogle final : public Object, public IGoogleSignIn {
 public:
  // The token has the three parts of a JWT, with header and payload in Base64. Its exp is in
  // seconds and lies thousands of years ahead, so it doesn't expire during a test, and sub repeats
  // the user's id. The last part is plain text, so that the log can be searched for it.
  Task<GoogleUser> SignIn(std::string) override {
    co_return GoogleUser{
        "google-me", "Nick",
        ToBase64("{}") + "." + ToBase64(R"({"exp":99999999999,"sub":"google-me"})") + ".secret-signature"};
  }
  void SignOut() override {}
};

class Linking : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    OutsideServices::Get().GoogleSignIn = Make<ReadyGoogle>();
  }

  static PopupController& Windows() { return IApp::Instance().PopupController(); }
  static PlatformSigninManager& Signin() { return *IApp::Instance().Get<PlatformSigninManager>(); }
  static Ref<ProgressSaverController> Saver() { return ::Game::Find<SavedProgress>()->Controller(); }
  static Ref<AccountLinker> Linker() { return Saver()->AccountLinker(); }
  // The device's own way in. It is there after a usual start and empty once the platform's account
  // has taken over.
  static std::string Kept() { return Preferences::Get().GetText("QuickAuth"); }
  static uint64_t PlayerId() { return ::Game::Find<UserManager>()->User()->UserId(); }

  Finger finger{test};
};

TEST_F(Linking, ALostOrRefusedSigninLeavesTheDevicesAccount) {
  const std::string kept = Kept();
  ASSERT_FALSE(kept.empty());
  // The line is lost while the platform's account is being made.
  server.SetFaults({.isHolding = true});
  Linker()->RequestSigninToTargetProvider();
  // The first login was the one in SetUp, the second is the platform's. A third, below, shows the
  // device's account coming back after the failure.
  ASSERT_TRUE(test.RunUntil([&] { return Count(AUTH2, protocol::auth2::LOGIN) == 2; }));
  server.SetFaults({});
  server.Release();
  // The held login goes through this time; it is the answer to the registration after it that is
  // lost.
  server.LoseAnswer(AUTH2, protocol::auth2::REGISTER);
  ASSERT_TRUE(IsShownSoon("ACCOUNT_LINKER/SIGN_IN_FAILED"));
  EXPECT_FALSE(Signin().IsTargetSignin());
  EXPECT_EQ(Kept(), kept);
  ASSERT_TRUE(test.RunFastUntil([&] { return Count(AUTH2, protocol::auth2::LOGIN) == 3; }));

  server.OnForNow(AUTH2, protocol::auth2::LOGIN, "result: GOTO_ANOTHER_CASTLE");
  Linker()->RequestSigninToTargetProvider();
  ASSERT_TRUE(test.RunUntil([&] { return !Linker()->Model()->SignToTargetProviderInProgress; }));
  EXPECT_FALSE(Signin().IsTargetSignin());
  EXPECT_EQ(Kept(), kept);
  EXPECT_FALSE(HasLogged("secret-signature"));
}

TEST_F(Linking, AnAccountThatWantsAnotherNickGetsOneOrIsLeft) {
  server.OnForNow(AUTH2, protocol::auth2::REGISTER, "result: NICK_ALREADY_EXISTS");
  // The first round closes the window and gives up, the second takes a proposed nick. The order
  // matters, because the second ends with the account linked.
  for (const bool isTaken : {false, true}) {
    Linker()->RequestSigninToTargetProvider();
    ASSERT_TRUE(test.RunUntil([] { return Windows().HasOpenWindow<ExistNickResolverWindow>(); }));
    test.Advance(1);
    const auto window = Windows().GetLastWindow<ExistNickResolverWindow>();
    if (isTaken) {
      // Has to come before the click, or the registration with the new nick would be refused as
      // taken too.
      server.Heal();
      window->GetBelow<NickVariantItemRow>()->GetBelow<Button>()->Click();
    } else {
      window->Close(WindowCloseReason::close);
      EXPECT_FALSE(Linker()->Model()->SignToTargetProviderInProgress);
      EXPECT_FALSE(Signin().IsTargetSignin());
    }
  }
  const int32_t session = SessionNumber();
  ASSERT_TRUE(test.RunFastUntil([&] { return SessionNumber() != session && IsInGame(); }));
  EXPECT_TRUE(Signin().IsTargetSignin());
  // The game has begun a new session, yet with the same player: his account was linked, not
  // exchanged for another.
  EXPECT_EQ(PlayerId(), 1u);
  EXPECT_EQ(Kept(), "") << "from now on the platform's account is his way in";
}

TEST_F(Linking, NobodyGoesOnAsSomebodyElseAgainstTheServersWill) {
  practice::Obey(server, "code K7F2QX");
  Linker()->RequestGetCode();
  ASSERT_TRUE(test.RunUntil([] { return !Linker()->Model()->CurrentCode.empty(); }));
  // The code is shown in groups of three, K7F2QX as K7F 2QX, and is typed back in that form below.
  EXPECT_EQ(Linker()->Model()->CurrentCode, "K7F 2QX");
  server.LoseAnswer(AUTH2, protocol::auth2::OTP_TOKEN_GEN);
  Linker()->RequestSetCode("K7F 2QX");
  // The lost answer costs the session. Its end is awaited first, since the old id would otherwise
  // pass for the new session in the next line.
  ASSERT_TRUE(test.RunUntil([&] { return SrvCommand::SessionId.empty(); }));
  ASSERT_TRUE(test.RunFastUntil([&] { return !SrvCommand::SessionId.empty(); }));
  // With his own code there is nobody else to choose. The lost answer hasn't used it up.
  Linker()->RequestSetCode("K7F 2QX");
  ASSERT_TRUE(IsShownSoon("ACCOUNT_LINKER/NO_USER_TO_SELECT"));

  const auto stranger = std::make_shared<protocol::UserInfo>();
  stranger->set_user_id(28);
  const int32_t session = SessionNumber();
  int over = 0;
  Linker()->Events()->StopRequestEvent += [&] { ++over; };
  // The server hasn't offered user 28 to this player. The request must end exactly once and leave
  // both session and player as they were, even a second later.
  Linker()->RequestSetResolvedUserId(Make<UserData>(stranger));
  ASSERT_TRUE(test.RunUntil([&] { return over == 1; }));
  test.Advance(1);
  EXPECT_EQ(SessionNumber(), session);
  EXPECT_EQ(PlayerId(), 1u);
  EXPECT_FALSE(HasLogged("K7F"));
}

TEST_F(Linking, AnAddressThatTheSiteDoesNotTakeCanBeTypedAnew) {
  const auto menu = Windows().Show<MenuWindow>(Make<MenuWindowArgs>(SelectedTab::save_progress));
  test.Advance(1);
  const auto view = menu->GetBelow<AccountLinkerView>();
  view->SetCurrentState(AccountLinkerView::States::SIGNIN);
  auto& variants = view->SignInVariants();
  variants.SetCurrentState(SignInVariants::States::EMAIL_AND_OAUTH);
  Saver()->Model()->SetEmail("");
  // Neither pair may get as far as the site: the first has no address, the second no password.
  // Both leave the model's e-mail as it was, and the log has no word from the site.
  for (const auto& [email, password] : {std::pair("merlin", "secret"), {"merlin@isles.org", ""}}) {
    Saver()->SetEmailAndPassword(email, password);
    EXPECT_EQ(Saver()->Model()->Email(), "");
    EXPECT_FALSE(HasLogged("The site doesn't take"));
  }
  // There is no such site on this platform.
  Saver()->SetEmailAndPassword("merlin@isles.org", "secret");
  EXPECT_TRUE(HasLogged("The site doesn't take"));
  EXPECT_EQ(Saver()->Model()->Email(), "");
  // After the refusal the field must take input again, so that the player can correct the address.
  EXPECT_TRUE(variants.EmailTextField().IsInteractable());
  EXPECT_FALSE(HasLogged("merlin@isles.org"));
}

}  // namespace
