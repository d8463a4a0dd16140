/*
 * Runs the application's start with the sign-in manager as its one manager and scripted outside
 * services, and follows which account ends up in use: the one kept on the device, a newly
 * registered device, or the platform's. The scripted Google service leaves its answer to the test,
 * so a test can look at the state between request and answer or let the answer come too late. Kept
 * accounts live in preferences and tokens expire by the engine's clock, so both must be set before
 * the step that reads them.
 */
#include <gmock/gmock.h>

#include "app/App.h"
#include "app/platform/AppHolder.h"
#include "app/platform/OutsideServices.h"
#include "app/signin/PlatformSigninManager.h"
#include "engine/io/Compression.h"
#include "engine/io/Preferences.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Button.h"
#include "protocol/ModAuth2.pb.h"
#include "tests/app/OwnParts.h"

using testing::HasSubstr;
using testing::Not;
using State = IPlatformSigninProvider::SigninState;

namespace {

// Tests compare the stored text with this one character by character, so the order of the fields
// matters. 111 is the provider of the device's own account.
constexpr const char* KEPT = R"({"Title":"","ProviderId":111,"UserId":"me","Token":"secret"})";

// Builds a token in the three-part form of a JWT: header, payload and signature, divided by dots.
// Times are in seconds, so one issued at 100 with a lifetime of 60 expires at 160.
std::string Token(int64_t issuedAt, int64_t lifetime) {
  return ToBase64("{}") + "." +
         ToBase64("{\"iat\":" + std::to_string(issuedAt) + ",\"exp\":" + std::to_string(issuedAt + lifetime) +
                  ",\"sub\":\"google-me\"}") +
         ".signature";
}

/// Leaves each sign-in under way until the test answers it.
class SlowGoogle final : public Object, public IGoogleSignIn {
 public:
  Task<GoogleUser> SignIn(std::string) override {
    ++asked;
    // A new source for each call replaces the former one, so a test can answer only the latest
    // request.
    answer = Make<CompletionSource<GoogleUser>>();
    return answer->Result();
  }
  void SignOut() override { ++signedOut; }

  // Null until the first sign-in. AnswerGoogle and RefuseGoogle use it unchecked, so they may be
  // called only after that.
  Ref<CompletionSource<GoogleUser>> answer;
  int asked = 0;
  int signedOut = 0;
};

class SigninTest : public testing::Test {
 protected:
  // The parts start out empty, so these registrations decide what the application consists of.
  // They and the service must be in place before Start, which a test calls after its own
  // preparations.
  SigninTest() {
    ConfigureWithoutBootService();
    AppParts::Get().AppHolder = [](IApp&) { return Make<AppHolder>(); };
    AppParts::AddManager<PlatformSigninManager>("PlatformSigninManager",
                                                [](IApp& app) { return Make<PlatformSigninManager>(app); });
    OutsideServices::Get().GoogleSignIn = google;
    app.InitCompleteEvent += [this](IApp&) { ++completed; };
  }

  void Start() { app.Init({}, {}); }
  PlatformSigninManager& Manager() { return *app.Get<PlatformSigninManager>(); }
  void AnswerGoogle() {
    // The token is issued at the engine's present time, cut to seconds, and lasts for 60 of them.
    google->answer->Complete({"google-me", "Nick", Token(engine.clock.UtcMillis() / 1000, 60)});
  }
  void RefuseGoogle() {
    // Ends the waiting sign-in with an exception, which is rethrown where the task is awaited.
    google->answer->Fail(std::make_exception_ptr(std::runtime_error("the player said no")));
  }
  static std::string Kept() { return Preferences::Get().GetText("QuickAuth"); }

  OwnParts parts;
  TestEngine engine;
  Ref<SlowGoogle> google = Make<SlowGoogle>();
  App& app = App::Instance();
  int completed = 0;
};

TEST_F(SigninTest, AKeptAccountIsUsedAtOnce) {
  Preferences::Get().SetText("QuickAuth", KEPT);
  Start();
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(google->asked, 0);
  EXPECT_FALSE(Manager().IsTargetSignin());
  EXPECT_EQ(Manager().CurrentProvider().SigninRecord()->Token, "secret");
  // The text names the provider and the user but shows asterisks for the token, so it may go into
  // a log.
  EXPECT_EQ(Manager().CurrentProvider().ToString(),
            "Platform: Android, Nick: , CurrentState: SIGNIN_SUCCESS, "
            "SigninRecord: SigninRecord[ Provider: ZenthraQuick, UserId: me, Token: *** ]");
}

TEST_F(SigninTest, ANewPlayerRegistersTheDevice) {
  Start();
  EXPECT_EQ(completed, 0);
  RefuseGoogle();
  EXPECT_EQ(completed, 1);
  auto& provider = Manager().CurrentProvider();
  // A failed sign-in doesn't leave the provider without a record: it offers a new device user with
  // an empty token, and the start goes on with that.
  EXPECT_EQ(provider.CurrentState(), State::SIGNIN_FAILED);
  EXPECT_EQ(provider.SigninRecord()->ProviderId, protocol::auth2::ZENTHRA_QUICK);
  EXPECT_EQ(provider.SigninRecord()->UserId, "test-device_1767323045");
  EXPECT_EQ(provider.SigninRecord()->Token, "");

  // Commit writes the device's account to preferences. The reset below clears the record in memory
  // and leaves the stored one.
  Manager().Commit(Make<SigninRecord>(SigninFields{.ProviderId = 111, .UserId = "me", .Token = "secret"}));
  EXPECT_EQ(Kept(), KEPT);
  Manager().ResetToDefaultProvider();
  EXPECT_FALSE(provider.SigninRecord());
  EXPECT_EQ(Kept(), KEPT);
}

TEST_F(SigninTest, ASilentSigninCanBeLeft) {
  Start();
  // The way out is offered between 14 and 16 seconds, so a quick sign-in never shows the button.
  engine.Advance(14);
  EXPECT_FALSE(World::Get().Find<Button>());
  engine.Advance(2);
  World::Get().Find<Button>()->Click();
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(Manager().IsTargetSignin());
  // The answer comes after the player has left the sign-in, and must neither complete the start
  // again nor bring the button back.
  AnswerGoogle();
  engine.StepFrame();
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(World::Get().Find<Button>());
}

TEST_F(SigninTest, ADeviceWithoutGoogleSignsInQuietly) {
  // A null service stands for a device without it. The attempt fails inside Start, and signing out
  // must do no harm either. Since this is a normal case, nothing above INFO may be logged.
  OutsideServices::Get().GoogleSignIn = nullptr;
  Start();
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Manager().TargetProvider().CurrentState(), State::SIGNIN_FAILED);
  Manager().TargetProvider().SignOut();
  EXPECT_TRUE(std::ranges::all_of(engine.log, [](const auto& e) { return e.kind == Log::Kind::INFO; }));
}

TEST_F(SigninTest, ThePlatformsAccountTakesThePlaceOfTheDevices) {
  Start();
  AnswerGoogle();
  EXPECT_EQ(completed, 1);
  EXPECT_TRUE(Manager().IsTargetSignin());
  auto& provider = Manager().CurrentProvider();
  EXPECT_EQ(provider.Nick(), "Nick");
  EXPECT_EQ(provider.SigninRecord()->ProviderId, protocol::auth2::GOOGLE);
  // Puts a device account back into the store, to show that committing the platform's record
  // removes it.
  Preferences::Get().SetText("QuickAuth", KEPT);
  Manager().Commit(provider.SigninRecord());
  EXPECT_FALSE(Preferences::Get().Has("QuickAuth"));

  // Asked again only when the token has run out.
  Routine::Start(provider.UpdateSigninRecord());
  EXPECT_EQ(google->asked, 1);
  // Moves the clock far enough for the token's 60 seconds to run out. Before that, the update was
  // content with the token it had and sent no request.
  engine.clock.now += 60'000'000;
  Routine::Start(provider.UpdateSigninRecord());
  EXPECT_EQ(google->asked, 2);
  for (const auto& entry : engine.log) {
    // "signature" is the last part of the test token, so finding it in an entry would mean that
    // the token had been logged.
    EXPECT_THAT(entry.text, Not(HasSubstr("signature")));
  }
}

TEST_F(SigninTest, EveryRequestToLinkAnAccountEnds) {
  Preferences::Get().SetText("QuickAuth", KEPT);
  Start();
  std::string heard;
  // Appends the request's name with "+" if the target provider was reached and "-" if not. The
  // name is captured by value, because the callback runs after this lambda has returned.
  const auto link = [&](std::string name) {
    Manager().SigninToTargetProvider([&, name](IPlatformSigninProvider& provider) {
      heard += name + (&provider == &Manager().TargetProvider() ? "+" : "-");
    });
  };
  link("a");
  RefuseGoogle();
  EXPECT_EQ(heard, "a-");
  EXPECT_FALSE(Manager().IsTargetSignin());

  // The second takes the place of the first.
  link("b");
  link("c");
  // One request came from "a" and one from "b": "c" joins the sign-in already under way and takes
  // over its callback, so "b" is never heard.
  EXPECT_EQ(google->asked, 2);
  AnswerGoogle();
  EXPECT_EQ(heard, "a-c+");
  EXPECT_TRUE(Manager().IsTargetSignin());

  // Lets the token run out, so that "d" needs a new answer and is still waiting when the reset
  // comes. The reset ends it with "-", and the late answer changes nothing.
  engine.clock.now += 60'000'000;
  link("d");
  Manager().ResetToDefaultProvider();
  EXPECT_EQ(heard, "a-c+d-");
  AnswerGoogle();
  EXPECT_FALSE(Manager().IsTargetSignin());
  EXPECT_EQ(Manager().TargetProvider().CurrentState(), State::DEFAULT);

  link("e");
  // Unlike the reset, this drops the waiting callback without calling it, so "e" adds nothing to
  // what was heard.
  Manager().Deinit();
  AnswerGoogle();
  EXPECT_EQ(heard, "a-c+d-");
}

TEST_F(SigninTest, AnUnreadableAccountIsSetAside) {
  // JSON cut off in the middle. The start treats the player as new, and the text moves to another
  // key instead of being lost.
  Preferences::Get().SetText("QuickAuth", "{\"UserId");
  Start();
  RefuseGoogle();
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(Preferences::Get().Has("QuickAuth"));
  EXPECT_EQ(Preferences::Get().GetText("QuickAuthDamaged"), "{\"UserId");
}

/// Answers each attempt with the next status.
class ScriptedPlayGames final : public Object, public IPlayGames {
 public:
  bool IsSupported() const override { return true; }
  bool IsAuthenticated() const override { return isAuthenticated; }
  // Calls back before it returns. The n-th attempt gets the n-th answer, and at() throws if a test
  // provided too few.
  void Authenticate(SignInInteractivity interactivity, Callback<void(SignInStatus)> callback) override {
    asked.push_back(interactivity);
    const SignInStatus status = answers.at(asked.size() - 1);
    isAuthenticated = status == SignInStatus::Success;
    callback(status);
  }
  // The issue time is fixed, so this token stays expired once a test has moved the clock past it.
  std::string IdToken() const override { return Token(1767323045, 60); }
  std::string UserDisplayName() const override { return "Nick"; }
  void SignOut() override { isAuthenticated = false; }

  std::vector<SignInStatus> answers;
  std::vector<SignInInteractivity> asked;
  bool isAuthenticated = false;
};

TEST_F(SigninTest, OnAPcThePlayerIsAskedOnlyIfNeeded) {
  const auto games = Make<ScriptedPlayGames>();
  // The start uses up the first two: the attempt that may prompt once needs the player, and the
  // one that may always prompt succeeds. The third is left for the update below.
  games->answers = {SignInStatus::UiSignInRequired, SignInStatus::Success, SignInStatus::Canceled};
  OutsideServices::Get().PlayGames = games;
  Start();
  EXPECT_TRUE(Manager().IsTargetSignin());
  EXPECT_EQ(Manager().CurrentProvider().SigninRecord()->UserId, "google-me");
  EXPECT_EQ(games->asked,
            (std::vector{SignInInteractivity::CanPromptOnce, SignInInteractivity::CanPromptAlways}));

  engine.clock.now += 60'000'000;
  Routine::Start(Manager().TargetProvider().UpdateSigninRecord());
  EXPECT_EQ(Manager().TargetProvider().CurrentState(), State::SIGNIN_FAILED);
}

}  // namespace
