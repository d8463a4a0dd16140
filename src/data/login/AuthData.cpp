/*
 * Hooks the user id and the tester mark of a login into EventSources and writes the login result
 * as text for the log. The tester mark is read from UserFlags on each call.
 */
#include "data/login/AuthData.h"

#include <fmt/format.h>

#include "app/signin/SigninRecord.h"
#include "framework/bus/EventSources.h"
#include "protocol/ModAuth2.pb.h"

namespace {

// The assignments run while this array is initialized, so no function has to be called to make
// them.
const bool ARE_DONE[] = {
    bool(
        EventSources::Get().UserId = [](const IAuthDataProvider& login) { return login.AuthData()->UserId; }),
    bool(EventSources::Get().IsTester =
             [](const IAuthDataProvider& login) { return login.AuthData()->IsTester(); }),
};

// An empty secret stays empty, so the log still shows whether there was one.
const char* Masked(const std::string& secret) { return secret.empty() ? "" : "***"; }
const char* TextOf(bool value) { return value ? "True" : "False"; }

}  // namespace

bool AuthData::IsTester() const { return UserFlags & protocol::auth2::IS_TESTER; }

std::string AuthData::ToString() const {
  // There is no such data but after a good answer.
  return fmt::format(
      "UserId: {}, DictName: {}, Email: {}, SessionId: {}, DictPath: {}, CdnPath: {}, UserFlags: {}, "
      "Update: {}, LoginResult: Ok, RegisterResult: Ok, IsTester: {}, IsPayvoraAvail: {}",
      UserId, DictNameSource ? DictNameSource->GetValue() : "", Masked(Email), Masked(SessionId), DictPath,
      CdnPath, UserFlags, TextOf(Update), TextOf(IsTester()), TextOf(IsPayvoraAvail));
}
