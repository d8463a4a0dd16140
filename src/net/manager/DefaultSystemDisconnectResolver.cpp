/*
 * Sorts the reasons for a closed line into those that let the client connect again and those that
 * end the session. Both public methods ask the same predicate, so for one stored code either a
 * dialog is shown or the manager is set to work, not both. A session timeout restarts the game
 * before it asks for the line.
 */
#include "net/manager/DefaultSystemDisconnectResolver.h"

#include "engine/Log.h"
#include "engine/text/Format.h"
#include "framework/locale/GameLocalization.h"
#include "net/manager/ConnectionManager.h"
#include "net/manager/SessionCalls.h"
#include "net/PlayerNotices.h"
#include "protocol/ModSystem.pb.h"
#include "protocol/Names.h"

using namespace protocol::system;

namespace {

// A missing code counts as allowed, so past this check `_code` holds a value and may be
// dereferenced.
bool IsReConnectAllowed(std::optional<DisconnectCode> code) {
  return !code || code == SESSION_TIMEOUT || code == MODULE_EXECUTION_ERROR ||
         code == REQUEST_RATE_TOO_HIGH || code == WRONG_REQUEST_ORDER;
}

/// No button: the player can only start the client anew.
void ShowEnd(const char* key) {
  DialogNotice notice = DialogNotice::Alert(GameLocalization::GetValue(key));
  notice.Buttons.clear();
  notice.IsSystem = true;
  PlayerNotices::Get().ShowDialog(notice);
}

Task<> RestartAndConnect(Ref<ConnectionManager> manager) {
  // Whatever becomes of the game, the player must not stay without a line.
  try {
    const Ref<Routine> restart = SessionCalls::Get().RestartGame();
    co_await restart;
  } catch (...) {
    Log::Exception(std::current_exception());
  }
  manager->RunConnect();
  // Raised after `RunConnect`, so it lengthens the wait of later attempts, not of this one.
  manager->ConnectionDelay().IncreaseServer();
}

}  // namespace

bool DefaultSystemDisconnectResolver::TryNotify() const {
  if (IsReConnectAllowed(_code)) {
    return false;
  }
  switch (*_code) {
    case SESSION_ABORT:
      ShowEnd("SERVER_DISCONNECT/CODE/SESSION_ABORT/DESCRIPTION");
      break;
    case REPLACE_SOCKET:
      ShowEnd("SERVER_DISCONNECT/CODE/REPLACE_SOCKET/DESCRIPTION");
      break;
    default:
      PlayerNotices::Get().ShowDialog(DialogNotice::Alert(
          GameLocalization::GetValue("Disconnect Code: " + protocol::ProgramName(*_code))));
  }
  return true;
}

void DefaultSystemDisconnectResolver::Resolve(ConnectionManager& manager) {
  if (!IsReConnectAllowed(_code)) {
    return;
  }
  if (_code == SESSION_TIMEOUT) {
    // The coroutine's frame holds the manager as a `Ref` while the restart runs on after this
    // call.
    Routine::Start(RestartAndConnect(&manager));
    return;
  }
  manager.RunConnect();
  if (_code) {
    manager.ConnectionDelay().IncreaseServer();
  }
}
