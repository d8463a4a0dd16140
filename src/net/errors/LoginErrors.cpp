/*
 * Tells the player why a login, a registration or a change of e-mail and password failed. Login
 * and registration results are enums with functions of their own, whose return value says whether
 * the attempt failed; the e-mail codes go through a table like other refusals. Dialogs are built
 * as a DialogNotice, adjusted and then handed to PlayerNotices.
 */
#include "net/errors/LoginErrors.h"

#include "engine/Task.h"
#include "framework/Debug.h"
#include "framework/text/StringExt.h"
#include "net/errors/FeatureCalls.h"
#include "net/errors/Show.h"
#include "net/PlayerNotices.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/Names.h"

using GameLocalization::GetValue;
using protocol::auth2::LoginCmd;
using protocol::auth2::RegisterCmd;

namespace {

constexpr double LOGIN_REQUEST_DELAY = 3;
constexpr int32_t FEEDBACK_THEME_APPEAL = 13;

// A template, because login and registration have separate result enums; the text names the result
// it was given.
template <class Result>
DialogNotice CantVerify(Result result) {
  return DialogNotice::Alert(StringExt::Replacer(GetValue("AUTH/FAILED/CANT_VERIFY"),
                                                 {{"error_code", protocol::ProgramName(result)}}));
}

/// No button: the player can only start the game anew.
void ShowCantVerifyLogin(LoginCmd::Result result) {
  DialogNotice notice = CantVerify(result);
  notice.Buttons.clear();
  PlayerNotices::Get().ShowDialog(notice);
}

// The wait starts when the test mode dialog is closed, so the login is asked for three seconds
// after that.
Task<> RequestLoginLater() {
  co_await Seconds(LOGIN_REQUEST_DELAY);
  FeatureCalls::Get().RequestLogin();
}

void ShowTestMode() {
  DialogNotice notice = DialogNotice::Alert(GetValue("TEST_MODE_WND/TEXT"));
  notice.Title = GetValue("TEST_MODE_WND/TITLE");
  notice.Closed = [] { Routine::Start(RequestLoginLater()); };
  PlayerNotices::Get().ShowDialog(notice);
}

void ShowBanned() {
  DialogNotice notice;
  notice.Title = GetValue("AUTH/USER_BANNED_TITLE");
  notice.Description = GetValue("AUTH/USER_BANNED_DESCRIPTION");
  notice.Buttons = {
      {GetValue("AUTH/APPEAL"), [] { FeatureCalls::Get().ShowLoginFeedbackForm(FEEDBACK_THEME_APPEAL); }}};
  PlayerNotices::Get().ShowDialog(notice);
}

// These codes are written as numbers, and all of them are negative, which Handle below relies on
// for its result.
constexpr ExpectedError SET_EMAIL[] = {
    {-201, "EMAIL_INVALID", show::Toast}, {-202, "PASS_TO_LONG", show::Toast},
    {-203, "EMAIL_EXIST", show::Toast},   {-2001, "PASS_LEN_INVALID", show::Toast},
    {-2100, "EMAIL_ERROR", show::Toast},
};

}  // namespace

// USER_BANNED, for example, shows its dialog and gives true with isContinued false.
bool ExpectedLoginErrors::TryHandle(protocol::auth2::LoginCmd_Result result, bool& isContinued) {
  isContinued = false;
  switch (result) {
    case LoginCmd::OK:
      return false;
    case LoginCmd::CANT_VERIFY:
    case LoginCmd::TOKEN_EXPIRED:
      ShowCantVerifyLogin(result);
      break;
    case LoginCmd::OLD_CLIENT:
      FeatureCalls::Get().RequireAppUpdate();
      break;
    case LoginCmd::TEST_MODE:
      ShowTestMode();
      break;
    case LoginCmd::GOTO_ANOTHER_CASTLE:
      Debug::LogWarning("ExpectedLoginErrors ErrorCode: {}", protocol::ProgramName(result));
      break;
    case LoginCmd::USER_BANNED:
      ShowBanned();
      break;
    default:
      // Results without a case show nothing: the login has failed, but the start may go on.
      isContinued = true;
  }
  return true;
}

bool ExpectedRegistrationErrors::TryHandle(protocol::auth2::RegisterCmd_Result result) {
  if (result == RegisterCmd::CANT_VERIFY) {
    PlayerNotices::Get().ShowDialog(CantVerify(result));
  } else if (result == RegisterCmd::GOTO_ANOTHER_CASTLE) {
    Debug::LogWarning("ExpectedRegistrationErrors ErrorCode: {}", protocol::ProgramName(result));
  }
  // Results other than the two above also count as failed, though nothing is shown or logged for
  // them.
  return result != RegisterCmd::OK;
}

ExpectedSetEmailErrors::ExpectedSetEmailErrors() : TabledErrors(SET_EMAIL) {}

bool ExpectedSetEmailErrors::Handle(int32_t errorCode) const {
  // The table must pass on what it lacks: with IS_LOGGED it would claim every negative code, and
  // this toast would never appear. So -201 shows its row's text, -999 shows the number, and 0
  // shows nothing.
  if (!TabledErrors::Handle(errorCode) && errorCode < 0) {
    show::ToastText("SetEmail Unhandled errorCode: " + std::to_string(errorCode));
  }
  // Every negative code counts as dealt with, so a catalogue after this one in a chain is never
  // tried.
  return errorCode < 0;
}
