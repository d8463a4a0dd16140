/*
 * Checks which scheduled window opens, when, and how often, in a running game on a simulated
 * clock. Schedule hands the manager an entry whose OpenAction writes its name into `opened`, so
 * the tests read the order of openings from that list. A pick is triggered directly through
 * OpenNextAvaliableWindow, or by raising flight and window events and letting time pass. Sky and
 * Guide replace two managers so that a test can raise world events and feign a busy player.
 */
#include <gmock/gmock.h>

#include "app/SceneAppManager.h"
#include "engine/scene/Templates.h"
#include "framework/EventBus.h"
#include "session/combat/CombatManager.h"
#include "session/game/GameDefault.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/managers/GuideManager.h"
#include "session/managers/WorldManager.h"
#include "session/popups/PopupScheduleManager.h"
#include "tests/session/OwnManagers.h"
#include "tests/ui/TestApp.h"
#include "ui/windows/PopupController.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum world::WorldMovementTypes;

namespace {

class Sky final : public WorldManager {
 public:
  using WorldManager::WorldManager;
  Ref<world::WorldEngineEvents> WorldEngineEvents() const override { return _events; }

 private:
  // Kept for the manager's whole life, so that subscribers and Fly meet on the same object.
  Ref<world::WorldEngineEvents> _events = Make<world::WorldEngineEvents>();
};

class Guide final : public GuideManager {
 public:
  using GuideManager::GuideManager;
  bool HasTarget() const override { return hasTarget; }

  bool hasTarget = false;
};

class PopupSchedule : public testing::Test {
 protected:
  PopupSchedule() {
    GameManagers::Add<WorldManager, Sky>("WorldManager");
    GameManagers::Add<GuideManager, Guide>("GuideManager");
    GameManagers::Add<CombatManager>("CombatManager");
    GameManagers::Add<PopupScheduleManager>("PopupScheduleManager");
    game->Init(app);
    Files::Get().Write("style.xml", "<styles/>");
    Files::Get().Write("Scenes/WorldScene.xml", "<Object/>");
    templates.emplace(app.test.folder.path);
    SceneAppManager::Instance().LoadScene(Scenes::WorldScene);
    app.test.Advance(0.5);
  }
  ~PopupSchedule() override { game->Deinit(); }

  Ref<PopupScheduleManager::Args> Schedule(const std::string& name, uint32_t rights, int32_t times = 1,
                                           float delay = 0) {
    const auto args = Make<PopupScheduleManager::Args>(rights);
    args->RepeatTimes = times;
    args->DelaySeconds = delay;
    args->OpenAction = [this, name] { opened.push_back(name); };
    // The check reads `refused` when it is called, so a test can block or free a name after
    // scheduling it.
    Popups().ScheduleOpenWindow(args, {[this, name] { return name != refused; }});
    return args;
  }
  PopupScheduleManager& Popups() const { return *game->Get<PopupScheduleManager>(); }
  void Fly(world::WorldMovementTypes type) {
    game->Get<WorldManager>()->WorldEngineEvents()->MoveCompleteEvent(type);
  }
  void CloseWindow() { app.PopupController().OnWindowClosedEvent("window", WindowCloseReason()); }

  static constexpr uint32_t FORCE = PopupScheduleManager::FORCE_RUN;
  static constexpr uint32_t FLIGHT = PopupScheduleManager::WORLD_MOVEMENT;
  static constexpr uint32_t CLOSED = PopupScheduleManager::POPUP_COUNT_CHANGED;

  OwnManagers managers;
  TestApp app;
  Ref<EventBus> bus = Make<EventBus>();
  std::optional<Templates> templates;
  Ref<GameDefault> game = Make<GameDefault>(Ref<IAuthDataProvider>());
  std::vector<std::string> opened;
  std::string refused;
};

// With "news" refused, the first flight opens "rating", because "offer" has to rest for a second
// first. After 1 s "offer" opens, then rests again, and "rating" steps in. Once freed, "news" goes
// first as the earliest scheduled and uses up its one run. A second later "offer" takes its second
// and last run, so the sixth flight falls to "rating", which has no limit.
TEST_F(PopupSchedule, OpensTheFirstThatMay) {
  Schedule("never", FORCE, 0);
  Schedule("news", FORCE | FLIGHT);
  Schedule("offer", FLIGHT, 2, 1);
  Schedule("rating", FLIGHT, PopupScheduleManager::ALWAYS);
  refused = "news";
  const auto fly = [&] { Popups().OpenNextAvaliableWindow(FLIGHT); };
  fly();
  app.test.Advance(1);
  fly();
  // The offer rests again.
  fly();
  refused.clear();
  fly();
  app.test.Advance(1);
  fly();
  app.test.Advance(1);
  fly();
  EXPECT_THAT(opened, ElementsAre("rating", "offer", "rating", "news", "offer", "rating"));
  Popups().OpenNextAvaliableWindow(FORCE);
  EXPECT_EQ(opened.size(), 6);
}

TEST_F(PopupSchedule, TakesWhatComesTogetherAsOne) {
  Schedule("closed", CLOSED);
  // Two runs, so that one is left for the check after Deinit; without it that check would prove
  // nothing.
  Schedule("flight", FLIGHT, 2);
  CloseWindow();
  Fly(TO_ISLE_AFTER_LEVEL_CHANGES);
  Fly(TO_ISLE_HOME);
  // The three events are pooled: nothing is open after 0.2 s, and one window, not three, after 0.7
  // s. "closed" was scheduled first, yet it gives way to the flight and keeps its run for the next
  // closing.
  app.test.Advance(0.2f);
  EXPECT_THAT(opened, IsEmpty());
  app.test.Advance(0.5f);
  EXPECT_THAT(opened, ElementsAre("flight"));
  CloseWindow();
  app.test.Advance(0.5f);
  EXPECT_THAT(opened, ElementsAre("flight", "closed"));

  // Nothing opens when the game is over.
  Fly(TO_ISLE_AFTER_LEVEL_CHANGES);
  game->Deinit();
  app.test.Advance(1);
  EXPECT_EQ(opened.size(), 2);
}

TEST_F(PopupSchedule, LeavesABusyPlayerAlone) {
  Schedule("news", FORCE);
  game->Get<Guide>()->hasTarget = true;
  Popups().OpenNextAvaliableWindow(FORCE);
  game->Get<Guide>()->hasTarget = false;
  SceneAppManager::Instance().UnloadScene(Scenes::WorldScene);
  app.test.Advance(0.5);
  Popups().OpenNextAvaliableWindow(FORCE);
  EXPECT_THAT(opened, IsEmpty());
}

TEST_F(PopupSchedule, BearsChecksThatEndSchedules) {
  Ref<PopupScheduleManager::Args> own;
  const auto other = Schedule("other", FORCE);
  own = Make<PopupScheduleManager::Args>(FORCE);
  own->RepeatTimes = 1;
  own->OpenAction = [&] { opened.push_back("own"); };
  Popups().UnScheduleOpenWindow(other);
  // The check removes its own entry and the following one during the manager's search, then
  // agrees. "own" must still not open, and the search has to go on to "last".
  Popups().ScheduleOpenWindow(own, {[&] {
                                Popups().UnScheduleOpenWindow(own);
                                Popups().UnScheduleOpenWindow(other);
                                return true;
                              }});
  Popups().ScheduleOpenWindow(other, {});
  Schedule("last", FORCE);
  Popups().OpenNextAvaliableWindow(FORCE);
  EXPECT_THAT(opened, ElementsAre("last"));
}

}  // namespace
