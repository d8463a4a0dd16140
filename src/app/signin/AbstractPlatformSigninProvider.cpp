/*
 * Clears and describes the state that the sign-in providers share.
 */
#include "app/signin/AbstractPlatformSigninProvider.h"

#include <fmt/format.h>

#include "engine/EnumNames.h"
#include "protocol/Consts.pb.h"
#include "protocol/Names.h"

// `_nick` stays, so `Nick` still gives the last name after signing out.
void AbstractPlatformSigninProvider::SignOut() {
  _signinRecord = nullptr;
  _currentState = SigninState::DEFAULT;
}

// Without a record its part of the text is empty.
std::string AbstractPlatformSigninProvider::ToString() const {
  return fmt::format("Platform: {}, Nick: {}, CurrentState: {}, SigninRecord: {}",
                     protocol::ProgramName(_platform), _nick, EnumName(_currentState),
                     _signinRecord ? _signinRecord->ToString() : std::string());
}
