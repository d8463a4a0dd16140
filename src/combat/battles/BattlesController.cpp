/*
 * Opens the fights and events offered in the battles window and keeps its notification count.
 * HandleRun listens to the player's level and to the boss notifications; both lead to
 * SetNotificationCount, which changes the model and tells the view. The Show and TryRun methods
 * pass the wish on to the manager in charge, and the two tournaments first ask for an arena.
 */
#include "combat/battles/BattlesController.h"

#include <algorithm>

#include "combat/arena/ArenaCombat.h"
#include "data/player/UserData.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/BlitzTournamentManager.h"
#include "session/managers/BossManager.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/ThemeDuelStateManager.h"
#include "session/managers/TournamentsManager.h"
#include "session/managers/WorldAxisManager.h"
#include "session/managers/WorldManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/BaseWindowArgs.h"

using protocol::combat::ProtoRequestCombatCmd;

void BattlesController::HandleRun() {
  Listen(Model()->User(), &UserData::OnUserLevelChangedEvent,
         {this, &BattlesController::HandleUserLevelChangedEvent});
  Listen(Model()->Game()->Get<BossManager>(), &BossManager::NotificationCountChangedEvent,
         {this, &BattlesController::HandleBossTotalNotificationNumChangedEvent});
  // Those that have come while the player was away.
  HandleBossTotalNotificationNumChangedEvent();
}

void BattlesController::HandleUserLevelChangedEvent() {
  // With the levels 2 to 5 from Battles.cpp, reaching 3 sets the mark and reaching 6 does nothing.
  if (std::ranges::count(Model()->UserLevelsForNotification, Model()->User()->Level())) {
    SetNotificationCount(1);
  }
}

void BattlesController::HandleBossTotalNotificationNumChangedEvent() {
  // Only sets the mark. When the bosses' count falls to 0 it stays, since a new level may have set
  // it as well.
  if (Model()->Game()->Get<BossManager>()->NotificationCount() > 0) {
    SetNotificationCount(1);
  }
}

void BattlesController::SetNotificationCount(int32_t value) {
  // Negative values count as 0.
  const int32_t count = std::max(value, 0);
  // The model has the new count before anyone is told, and an unchanged one is not announced: a
  // level and a boss that both set 1 raise a single event.
  if (std::exchange(Model()->NotificationCount, count) != count) {
    Events()->NotificationNumChangedEvent();
  }
}

bool BattlesController::TryRunArenaEqualLevel() {
  // `true` marks the battles hub as the origin, by which the fight later leads back to the arena
  // building. The result is false if the fight could not be started.
  return ArenaCombat::TryRun(Model()->Game(), ProtoRequestCombatCmd::ARENA_LEVEL_COMBAT, true);
}

bool BattlesController::TryRunArenaEqualPower() {
  return ArenaCombat::TryRun(Model()->Game(), ProtoRequestCombatCmd::ARENA_EQUAL_COMBAT, true);
}

bool BattlesController::ArenaBuilt() const {
  const auto world = Model()->Game()->Get<WorldManager>()->Model();
  // Looks at the player's own isle, not at the one he is visiting. While the world or that isle
  // isn't loaded the answer is false, and the tournaments show the toast.
  return world && world->OwnUserIsle &&
         world->OwnUserIsle->Model()->Buildings.contains(protocol::consts::BUILDING_ARENA);
}

void BattlesController::ShowBuildArenaToast() {
  IApp::Instance().ToastController().Show(ToastTheme::Info,
                                          GameLocalization::GetValue("ARENA/BUILD_ARENA_FIRST"));
}

void BattlesController::ShowArenaTournamentAdepts() {
  // The same condition guards both tournament windows: without the building the player is told to
  // build it and no window opens.
  if (ArenaBuilt()) {
    Model()->Game()->Get<BlitzTournamentManager>()->ShowBlitzTournamentWindow(
        BlitzTournamentManager::WindowState::Default);
  } else {
    ShowBuildArenaToast();
  }
}

void BattlesController::ShowArenaTournamentGladiators() {
  if (ArenaBuilt()) {
    Model()->Game()->Get<TournamentsManager>()->ShowTournamentWindow();
  } else {
    ShowBuildArenaToast();
  }
}

// From here on no arena is asked for; the calls go straight to their managers.
void BattlesController::ShowBosses() { Model()->Game()->Get<BossManager>()->ShowBossListWindow(); }
void BattlesController::ShowVortex() { Model()->Game()->Get<GameFeatureRouterManager>()->ShowVortexWindow(); }
void BattlesController::ShowThemeDuel() {
  Model()->Game()->Get<ThemeDuelStateManager>()->ShowThemeDuelWindow(WindowOpenReasonSource::Window);
}
void BattlesController::ShowWorldAxis() { Model()->Game()->Get<WorldAxisManager>()->ShowWorldAxisWindow(); }
void BattlesController::ShowMarshals() {
  Model()->Game()->Get<GameFeatureRouterManager>()->ShowUserRating(protocol::rating::MARSHAL);
}
