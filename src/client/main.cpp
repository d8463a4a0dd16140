#include <malloc.h>

#include <cstdio>

#include "app/AppParts.h"
#include "app/CommandLine.h"
#include "app/platform/OutsideServices.h"
#include "clans/chat/ChatWindow.h"
#include "clans/office/ClanOfficeWindow.h"
#include "client/Hand.h"
#include "client/HastyClock.h"
#include "client/StartTimes.h"
#include "combat/battles/BattlesWindow.h"
#include "engine/device/SystemDevice.h"
#include "engine/Engine.h"
#include "engine/GameWindow.h"
#include "engine/io/Assets.h"
#include "engine/io/CurlHttp.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/World.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "items/bank/BankWindow.h"
#include "items/chest/InventoryChestWindow.h"
#include "items/market/MarketWindow.h"
#include "items/school/SchoolWindow2.h"
#include "items/shop/TradeAndCraftWindows.h"
#include "liveops/events/GdEventListWindow.h"
#include "liveops/events/GdEventWindow.h"
#include "liveops/inbox/GameEventsListWindow.h"
#include "liveops/quests/DailyQuestsWindow.h"
#include "liveops/smallgames/DailyRewardsWindow.h"
#include "liveops/smallgames/SmallGamesWindow.h"
#include "player/linking/PracticeSignIn.h"
#include "player/menu/MenuSections.h"
#include "player/menu/MenuWindow.h"
#include "player/profile/UserInfoWindow.h"
#include "player/screen/UserInterfaceView.h"
#include "ui/windows/WindowRehearsal.h"

namespace {

constexpr const char* TITLE = "Isles";

/// What the main screen opens is ready soon after that is seen.
Task<> PrepareWindows() {
  while (!World::Get().Root().GetBelow<UserInterfaceView>()) {
    co_await Seconds(0.5f);
  }
  co_await RehearseWindows(MenuSections::Prefabs());
  co_await RehearseWindows(
      {MenuWindow::WINDOW_ID, UserInfoWindow::WINDOW_ID, UserInventoryChestWindow::WINDOW_ID,
       BattlesWindow::WINDOW_ID, TradeOptionsWindow::WINDOW_ID, MarketWindow::WINDOW_ID,
       CraftOptionsWindow::WINDOW_ID, BankWindow::WINDOW_ID, SchoolWindow2::WINDOW_ID,
       ClanOfficeWindow::WINDOW_ID, GameEventsListWindow::WINDOW_ID, chat::ChatWindow::WINDOW_ID,
       DailyQuestsWindow::WINDOW_ID, SmallGamesWindow::WINDOW_ID, DailyRewardsWindow::WINDOW_ID,
       liveevents::GdEventListWindow::WINDOW_ID, liveevents::GdEventWindow::WINDOW_ID});
}

int Run(const CommandLine& line) {
  const Ref<StartTimes> times = line.isTimed ? Make<StartTimes>() : nullptr;
  const std::filesystem::path folder = SystemDevice::DataFolder(TITLE);
  const bool isPlayed = line.hand >= 0;
  // Whoever watches wants to see it as it is.
  Engine engine({.clock = isPlayed && line.isOffscreen ? std::make_unique<HastyClock>() : nullptr,
                 .device = std::make_unique<SystemDevice>(SystemDevice::Build{.launchLink = line.link}),
                 .http = std::make_unique<CurlHttp>(line.trusted),
                 .dataFolder = folder,
                 .preferencesFile = folder / "preferences.json"});
  if (!line.configuration.empty()) {
    Assets::Get().Replace(std::string(ResourcesConfigPaths::Configuration) + ".json", line.configuration);
  }
  AppParts::Get().TrustedCertificates = line.trusted;
  OutsideServices::Get().GoogleSignIn = Make<PracticeSignIn>();
  GameWindow window(engine, line.isOffscreen ? Surface::Kind::OFFSCREEN : Surface::Kind::WINDOW, line.width,
                    line.height, TITLE);
  if (times) {
    times->Watch(engine, window);
  }
  if (isPlayed) {
    Make<Hand>(engine, line.hand);
  }
  if (line.seconds) {
    Routine::Start([](Engine* ending, double seconds) -> Task<> {
      co_await RealSeconds(seconds);
      ending->Quit();
    }(&engine, *line.seconds));
  }
  SceneLoader::Get().Load("Preloader");
  Routine::Start(PrepareWindows());
  engine.Run();
  if (!line.screenshot.empty() && !window.GetSurface().Screenshot().SavePng(line.screenshot)) {
    std::fprintf(stderr, "error: Can't write %s\n", line.screenshot.c_str());
    return 1;
  }
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  // Pictures get memory of their own, which goes back when they do: among small objects they would leave
  // holes.
  mallopt(M_MMAP_THRESHOLD, 256 << 10);
  try {
    const auto line = CommandLine::Parse({arguments + 1, arguments + count});
    if (line.isHelpWanted) {
      std::fputs(CommandLine::USAGE, stdout);
      return 0;
    }
    return Run(line);
  } catch (const UsageError& error) {
    std::fprintf(stderr, "%s.\n%s", error.what(), CommandLine::USAGE);
    return 2;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "error: %s\n", error.what());
    return 1;
  }
}
