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
  ServiceFactory::GetService<MainService>()->InitComplete()->AddResultHandler(
      {this, &InitCompleteManager::HandleInitComplete});
}

void InitCompleteManager::HandleInitComplete(AnswerToken<protocol::main::ProtoInitCompleteAns>& token) {
  _settings = UserSettings::Parse(token.Result()->settings());
  EventBus::Instance().SettingsScope->SettingsInitializedEvent.Publish(
      [&](auto& args) { args.UserSettings = _settings; });
  ReportReady();
}

void InitCompleteManager::CommitSettings() {
  ServiceFactory::GetService<MainService>()->UserSettingsSave(_settings->ToString());
  EventBus::Instance().SettingsScope->SettingsChangedEvent.Publish(
      [&](auto& args) { args.UserSettings = _settings; });
}
