/*
 * Runs the static data of a game and offers it to other managers and to views. `Start` makes the
 * wrappers, builds the feature, listens for its changes and runs the controller; each change comes
 * back through `NotifyDictChanged`, which configures the app the first time and then raises
 * `ChangedEvent`. Views reach the manager through functions set in global tables, which look up
 * `running`, a weak reference that doesn't keep an ended game alive.
 */
#include "data/tables/DictManager.h"

#include "app/managers/ConfigurationManager.h"
#include "app/managers/FilesAppManager.h"
#include "data/notifications/INotificationManager.h"
#include "data/tables/DictExt.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "net/latency/LowResponseAbilityMonitor.h"
#include "net/manager/ConnectionManager.h"
#include "protocol/Dic.pb.h"
#include "resources/files/FileDownloadLogger.h"
#include "ui/assets/AssetTable.h"
#include "ui/GameTable.h"

namespace {

// One object serves both interfaces, so assets are looked up in the same tables that `D` returns.
Ref<GameManager> MakeDictManager(const std::string& name, const Ref<IGame>& game, TypeTable& managers) {
  const auto manager = GameManagers::MakeManager<IDictProvider, DictManager>(name, game, managers);
  managers.Set<IGameAssetProvider>(As<DictManager>(manager));
  return manager;
}

// The address is never null; the constant exists so that its initialiser enters the maker under
// this name at program start.
const bool IS_KNOWN = (GameManagers::Bodies()["DictManager"] = &MakeDictManager) != nullptr;

/// Of the game that has started last, for views, which are given none.
Weak<DictManager> running;

Dicts RunningDicts() {
  const Ref<DictManager> manager = running;
  return manager ? manager->D() : Dicts();
}

const protocol::dic::AssetDic* GetAsset(const std::string& assetId) {
  const Ref<DictManager> manager = running;
  // The row is let go on return, so the bare pointer is good only while the model or another row
  // keeps that file.
  return manager ? manager->GetAsset(assetId).get() : nullptr;
}
std::string GetUIResourceAssetId(const std::string& resourceId) {
  return DictExt::GetUIResourceAssetId(RunningDicts(), resourceId);
}
// No value means that there are no tables yet. A parameter missing from loaded tables gives false
// instead.
std::optional<bool> GetBoolParameter(const std::string& name) {
  const Dicts dicts = RunningDicts();
  return dicts ? std::optional(DictExt::GetBoolParameter(dicts, name)) : std::nullopt;
}
std::optional<std::string> GetStringParameter(const std::string& name) {
  const Dicts dicts = RunningDicts();
  return dicts ? std::optional(DictExt::GetStringParameter(dicts, name)) : std::nullopt;
}
std::vector<ItemFilter> GetItemFilters(uint32_t types) {
  const Dicts dicts = RunningDicts();
  if (!dicts) {
    return {};
  }
  const auto rows = DictExt::GetArtikulTypeFiltersByFilterType(dicts, types);
  return {rows.begin(), rows.end()};
}
std::vector<MetaFilter> GetMetaFilters(uint32_t types) {
  const Dicts dicts = RunningDicts();
  if (!dicts) {
    return {};
  }
  const auto rows = DictExt::GetAllArtikulTypeMetaFilterByType(dicts, types);
  return {rows.begin(), rows.end()};
}

const bool ARE_DONE = [] {
  AssetTable::Get().GetAsset = GetAsset;
  AssetTable::Get().GetUIResourceAssetId = GetUIResourceAssetId;
  GameTable::Get().GetBoolParameter = GetBoolParameter;
  GameTable::Get().GetStringParameter = GetStringParameter;
  GameTable::Get().GetItemFilters = GetItemFilters;
  GameTable::Get().GetMetaFilters = GetMetaFilters;
  return true;
}();

}  // namespace

const Dicts& DictManager::D() const {
  // Callers get a reference, so an empty value that outlives the call is needed while there is no
  // model.
  static const Dicts none;
  return _feature.Model ? _feature.Model->RawData() : none;
}

Row<protocol::dic::AssetDic> DictManager::GetAsset(const std::string& assetId) const {
  if (assetId.empty() || !_feature.Model) {
    return {};
  }
  auto asset = _feature.Model->FindAsset(assetId);
  // A model without its first file finds nothing either, so the warning comes then too.
  if (!asset) {
    Debug::LogWarning("AssetId {0} Not Found in protocol.dic.Dictionaries.Assets", assetId);
  }
  return asset;
}

std::string DictManager::GetAssetPath(const std::string& assetId) const {
  const auto asset = GetAsset(assetId);
  return asset ? asset->path() : std::string();
}

bool DictManager::CheckSupportedService(int32_t moduleId) {
  if (!_supportedServices) {
    // Commas at both ends let the first and last numbers match like those between. "1,12" becomes
    // ",1,12,", in which ",12," is found but ",2," is not. The list is read on the first call and
    // kept.
    _supportedServices = "," + DictExt::GetStringParameter(D(), "supported_modules") + ",";
  }
  return _supportedServices->find("," + std::to_string(moduleId) + ",") != std::string::npos;
}

void DictManager::Start() {
  running = this;
  // The first to follow a newer file.
  _wrappersStorage = Make<DictWrappersStorage>(*this);
  IApp& app = Game()->Application();
  _feature.Build(
      Make<DictModel>(app.Get<FilesAppManager>(), Ref<IAuthDataProvider>(&Game()->Login()),
                      Ref<IPlatformConfigurationProvider>(&app.Get<ConfigurationManager>()->Provider()),
                      Ref<FileDownloadLogger>(&app.FileDownloadLogger())));
  // Comes before `Run`, or a change raised during that call would be missed.
  Listen(_feature.Events, &DictEvents::DictChangedEvent, {this, &DictManager::NotifyDictChanged});
  _feature.Controller->Run();
}

void DictManager::End() {
  _feature.End();
  if (_wrappersStorage) {
    // Takes the storages off this manager's `ChangedEvent` while the manager still exists.
    _wrappersStorage->Dispose();
  }
}

void DictManager::NotifyDictChanged() {
  // Only the first file configures the app. The flag is set before the calls, so a change raised
  // within them doesn't configure it again.
  if (!std::exchange(_isConfigured, true)) {
    ConfigureApp();
    ReportReady();
  }
  // Unless the game has ended with it.
  if (D()) {
    ChangedEvent();
  }
}

void DictManager::ConfigureApp() {
  IApp& app = Game()->Application();
  const auto number = [this](const char* name) {
    return DictExt::GetIntParameter(D(), std::string("low_response_ability_monitor_") + name);
  };
  latency::Configuration read{.Capacity = number("capacity"),
                              .StartTestThreshold = number("start_test"),
                              .TestMin = number("test_min"),
                              .TestMax = number("test_max"),
                              .AwaitResponseThreshold = number("await_response")};
  // `GetIntParameter` gives 0 for a missing or unreadable number, so a single 0 among the five
  // drops them all for the defaults. A half-filled configuration is never used.
  if (!read.Capacity || !read.StartTestThreshold || !read.TestMin || !read.TestMax ||
      !read.AwaitResponseThreshold) {
    read = {};
  }
  // Set after the reset above, so the switch works even when the numbers are dropped.
  read.EnableDbg = DictExt::GetBoolParameter(D(), "low_response_ability_monitor_dbg");
  if (const auto connection = app.Get<ConnectionManager>()) {
    connection->LatencyMonitor().Config() = read;
  }
  if (const auto notifications = app.Get<INotificationManager>()) {
    notifications->InitChannels(*this);
  }
}
