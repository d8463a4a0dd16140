/*
 * Reports that loading is complete, reads the settings from the answer, and announces them before
 * the manager is ready. Later commits send the settings as text; the newest unconfirmed save is
 * remembered and sent again after a renewed login.
 */
#include "session/user/InitCompleteManager.h"

#include "framework/app/GameManagers.h"
#include "framework/bus/SettingsScope.h"
#include "framework/EventBus.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModMain.pb.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<IUserSettings, InitCompleteManager>("InitCompleteManager");

}  // namespace

void InitCompleteManager::Start() {
  _request = ServiceFactory::GetService<MainService>()->InitComplete();
  _request->AddResultHandler({this, &InitCompleteManager::HandleInitComplete});
}

void InitCompleteManager::End() {
  if (const auto request = std::exchange(_request, {})) {
    request->Dispose();
  }
  _save = nullptr;
}

void InitCompleteManager::HandleInitComplete(AnswerToken<protocol::main::ProtoInitCompleteAns>& token) {
  // The same object is refilled, so references that Settings has handed out see the new values.
  _settings->Read(token.Result()->settings());
  EventBus::Instance().SettingsScope->SettingsInitializedEvent.Publish(
      [&](auto& args) { args.UserSettings = _settings; });
  ReportReady();
}

void InitCompleteManager::Save() {
  _save = ServiceFactory::GetService<MainService>()->UserSettingsSave(_settings->ToString());
  _save->AddResultHandler({this, &InitCompleteManager::HandleSaved});
}

void InitCompleteManager::HandleSaved(AnswerToken<protocol::main::ProtoStackableChangesAns>& token) {
  // With saves A and B sent in turn, the answer to A must not clear B, or B would not be repeated
  // after a lost line.
  if (&token == _save.Get()) {
    _save = nullptr;
  }
}

void InitCompleteManager::LoggedInAgain() {
  if (_save) {
    Save();
  }
}

void InitCompleteManager::CommitSettings() {
  Save();
  EventBus::Instance().SettingsScope->SettingsChangedEvent.Publish(
      [&](auto& args) { args.UserSettings = _settings; });
}
