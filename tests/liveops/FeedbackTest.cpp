/*
 * Follows a letter to support from the form to the answer that ends it. The service is tested
 * first, on a bare engine with HTTP answers given by hand, then the controller in a running game,
 * where it checks the fields and tells the outcome through events. The last test presses the help
 * button before the application exists and expects the form to open later.
 */
#include <fstream>

#include "engine/io/Compression.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Button.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "liveops/feedback/FeedbackFormController.h"
#include "liveops/feedback/FeedbackFormWindow.h"
#include "session/tokens/TokenProvider.h"
#include "tests/session/WholeGame.h"

namespace {

Ref<FeedbackFormService> MakeService() {
  return Make<FeedbackFormService>("https://support/feedback", Make<FixedTokenSource>("key"), 120);
}

TEST(FeedbackFormServiceTest, EachAnswerEndsTheLetterOnce) {
  const HttpAnswer late = ScriptedHttp::Ended(HttpState::TIMED_OUT);
  struct Case {
    std::vector<HttpAnswer> answers;
    /// None if the letter fails.
    std::optional<int32_t> code;
  };
  // The whole body must be one number: space around it and a sign are accepted, but not words
  // after it, nor 99999999999, which is beyond the int32_t limit of 2147483647. A status of 500
  // fails even with a good body. Timeouts are tried again and the third one is final, while a
  // failed connection ends the letter at once.
  const Case cases[] = {
      {{ScriptedHttp::Ok("0")}, 0},
      {{ScriptedHttp::Ok(" -3\r\n")}, -3},
      {{ScriptedHttp::Ok("+7")}, 7},
      {{ScriptedHttp::Ok("")}, {}},
      {{ScriptedHttp::Ok("0 thanks")}, {}},
      {{ScriptedHttp::Ok("99999999999")}, {}},
      {{ScriptedHttp::Ok("0", 500)}, {}},
      {{ScriptedHttp::Ended(HttpState::FAILED)}, {}},
      {{late, late, ScriptedHttp::Ok("0")}, 0},
      {{late, late, late}, {}},
  };
  for (const auto& [answers, code] : cases) {
    TestEngine test;
    const auto token = MakeService()->SubmitForm({.Theme = FEEDBACK_THEME_BUG, .Message = "It sways."});
    for (const auto& answer : answers) {
      EXPECT_TRUE(token->IsPending());
      const size_t sent = test.http.sent.size();
      // Waits only for the first message, when `sent` is 0. For a later answer the repeated
      // message has already gone out during the two frames after the previous one.
      ASSERT_TRUE(test.RunUntil([&] { return test.http.sent.size() > sent || sent > 0; }));
      test.http.Answer(answer);
      test.StepFrame();
      test.StepFrame();
    }
    // One message for each answer: none is sent after the answer that ends the letter.
    EXPECT_EQ(test.http.sent.size(), answers.size());
    ASSERT_EQ(token->Status(), code ? OpTokenStatus::COMPLETE : OpTokenStatus::FAILED) << answers.back().body;
    EXPECT_EQ(token->Result(), code.value_or(0));
  }
}

TEST(FeedbackFormServiceTest, ALetterBringsItsLogAndNoEmptyFields) {
  TestEngine test;
  // From here on the form is too long for an address.
  const std::string story(257, 'o');
  // Gives four fields only. The others in the list below are added by the service, and what stays
  // empty is left out rather than sent without a value.
  const auto token = MakeService()->SubmitForm(
      {.Theme = FEEDBACK_THEME_BUG, .Language = "en-US", .Email = "lumi@isles.org", .Message = story});
  ASSERT_TRUE(test.RunUntil([&] { return !test.http.sent.empty(); }));
  const HttpMessage& letter = test.http.sent.front();
  EXPECT_TRUE(letter.isMultipart);
  std::string names;
  std::string logs;
  for (const auto& [name, value] : letter.form) {
    names += name + " ";
    logs = name == "zip" ? value : logs;
  }
  EXPECT_EQ(names, "theme client_platform ptype zip l client_version email description ");
  // The log travels as Base64 text around a zip archive, so both layers have to open. `value`
  // throws if the text is not Base64.
  const auto files = Unzip(FromBase64(logs).value());
  ASSERT_TRUE(files && !files->empty());
  // The form is closed: what comes now is for nobody.
  token->Cancel();
  // The request is still waiting although the letter was cancelled, so the answer does arrive. It
  // must not turn the status into a completed one.
  test.http.Answer(ScriptedHttp::Ok("0"));
  test.StepFrame();
  EXPECT_EQ(token->Status(), OpTokenStatus::CANCELLED);
}

class Feedback : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    // Copied before the script is replaced, or the new one would end up calling itself.
    const auto answer = test.http.script;
    test.http.script = [answer](const HttpMessage& message) {
      // No answer leaves the letter waiting until a test gives one by hand; all else is answered
      // as before.
      return message.url.ends_with("/feedback") ? std::nullopt : answer(message);
    };
    // Errors and successes go into the same list, so a test that compares it also notices a
    // message too many. Both are subscribed before the controller runs.
    events->FormErrorEvent += [this](const std::string& words) { told.push_back(words); };
    events->SubmitCompleteEvent += [this](const std::string& words) { told.push_back(words); };
    controller =
        Make<FeedbackFormController>(Make<FeedbackFormModel>(FeedbackFormSource::Default(*::Game::Instance()),
                                                             Ref<UserData>(), UNKNOWN_THEME),
                                     events);
    controller->Run();
  }
  void TearDown() override { controller->End(); }

  const Ref<FeedbackFormEvents> events = Make<FeedbackFormEvents>();
  Ref<FeedbackFormController> controller;
  std::vector<std::string> told;
};

TEST_F(Feedback, AnIncompleteLetterIsNotSent) {
  struct Case {
    const char* name;
    const char* email;
    const char* message;
    const char* error;
  };
  // Each case spoils one field. "isles" has no ending and "cloud" is an ending that is not
  // accepted. "Черепаха.." has 10 characters and is too short, though it takes 18 bytes in UTF-8,
  // more than the 17 of "The turtle sways.", which passes elsewhere.
  for (const auto& [name, email, message, error] :
       {Case{"", "lumi@isles.org", "The turtle sways.", "FEEDBACK_FORM/NAME_ERROR"},
        Case{"Lumi", "", "The turtle sways.", "EMAIL_ERROR"},
        Case{"Lumi", "lumi@isles", "The turtle sways.", "EMAIL_ERROR"},
        Case{"Lumi", "lumi@isles.cloud", "The turtle sways.", "EMAIL_ERROR"},
        Case{"Lumi", "lumi@isles.org", "Черепаха..", "FEEDBACK_FORM/MSG_ERROR"}}) {
    told.clear();
    EXPECT_FALSE(controller->TrySubmit(name, email, message));
    ASSERT_EQ(told.size(), 1u) << email;
    const std::string words = GameLocalization::GetValue(error);
    // Compares the first 20 bytes at most, so the texts may differ further on.
    EXPECT_EQ(told[0].substr(0, 20), words.substr(0, 20));
  }
  // A turtle counts as two.
  EXPECT_TRUE(controller->TrySubmit("Lumi", "lu-mi.1@sky-isles.co.uk", "Черепаха 🐢"));
}

TEST_F(Feedback, ALostLineDoesNotStopALetter) {
  int ended = 0;
  events->StopRequestEvent += [&] { ++ended; };
  ASSERT_TRUE(controller->TrySubmit("Lumi", "lumi@isles.org", "The turtle sways."));
  EXPECT_FALSE(controller->TrySubmit("Lumi", "lumi@isles.org", "The turtle sways.")) << "one at a time";
  const auto isOnItsWay = [&] {
    return std::ranges::any_of(test.http.sent,
                               [](const auto& message) { return message.url.ends_with("/feedback"); });
  };
  ASSERT_TRUE(test.RunUntil(isOnItsWay));
  // Counted before the cut, so that a higher number means the game has connected anew.
  const int lines = server.ConnectionCount();
  server.Cut();
  ASSERT_TRUE(test.RunFastUntil([&] { return server.ConnectionCount() > lines; }));
  // The letter goes by HTTP, not over the game's line, so it is still waiting after the
  // reconnection and ends only with its own answer.
  EXPECT_EQ(ended, 0);
  test.http.Answer(ScriptedHttp::Ok("0"));
  ASSERT_TRUE(test.RunUntil([&] { return ended == 1; }));
  EXPECT_EQ(told, std::vector{GameLocalization::GetValue("FEEDBACK_FORM/SUBMIT_SUCCESS")});
  // The player's address must not get into the log.
  EXPECT_FALSE(HasLogged("lumi@isles.org"));
}

class FeedbackAtTheStart : public WholeGame {};

TEST_F(FeedbackAtTheStart, WhoPressesBeforeTheApplicationIsThereGetsTheForm) {
  Files::Get().Delete("cfg.txt");
  const auto configuration = test.folder.path / "configuration.json";
  // Written and put in place before `Start`, because the form's address has to be known before
  // there is an application.
  std::ofstream(configuration)
      << R"({"Record":{"EndpointUri":")" + server.Uri() +
             R"("},"LaunchAppVars":{"feedback_form_uri":"https://support/feedback"}})";
  Assets::Get().Replace(std::string(ResourcesConfigPaths::Configuration) + ".json", configuration);
  Start();
  ASSERT_TRUE(test.RunUntil([] { return bool(Finger::FindText("?")); }));
  ASSERT_FALSE(IApp::IsThere());
  const auto button = Finger::FindText("?")->GetAbove<Button>();
  // Two presses in a row, neither of which can be served yet. They must be remembered as one wish
  // and open one form.
  button->ClickedEvent();
  button->ClickedEvent();
  const auto forms = [] {
    return IApp::Instance().PopupController().GetWindows<FeedbackFormWindow>().size();
  };
  // `IsThere` is asked first because `forms` needs the application's instance.
  ASSERT_TRUE(test.RunUntil([&] { return IApp::IsThere() && forms() > 0; }));
  // One more frame, in which a second form would have the chance to appear.
  test.StepFrame();
  EXPECT_EQ(forms(), 1u);
  EXPECT_TRUE(std::ranges::all_of(test.log, [](const auto& entry) { return entry.kind == Log::Kind::INFO; }));
}

}  // namespace
