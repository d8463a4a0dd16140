/*
 * Writes the build's version into the log when the manager starts and gives it out as text. The
 * manager keeps nothing itself: each call goes to the settings asset.
 */
#include "app/managers/AppBuildInfoManager.h"

#include "engine/io/Assets.h"
#include "framework/config/AppBuildInfo.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "framework/Debug.h"

namespace {

const AppBuildInfo& GetInfo() {
  return Assets::Get().Settings<AppBuildInfo>(ResourcesConfigPaths::AppBuildInfo);
}

}  // namespace

void AppBuildInfoManager::Init() {
  const std::string line(25, '=');
  Debug::Log(line);
  Debug::Log("WELCOME TO: {0}", GetText());
  Debug::Log(line);
  InitCompleteEvent(*this);
}

std::string AppBuildInfoManager::GetVersion() const { return GetInfo().Version.ToString(); }

std::string AppBuildInfoManager::GetText() const {
  // An empty version means the default text, not the formatted one.
  return GetVersion().empty() ? AppBuildInfo::GetDefaultText() : GetInfo().ToString();
}
