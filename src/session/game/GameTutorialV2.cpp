/*
 * Lists the tutorial's managers in the order of their start and lets the default game recognize
 * their names, so that it doesn't warn of bodies it has no row for.
 */
#include "session/game/GameTutorialV2.h"

#include <algorithm>

#include "session/managers/GuideManager.h"
#include "session/managers/ITutorialManager.h"

const std::vector<AbstractGame::Row> GameTutorialV2::ROWS = {
    {"CombatManager"},
    {"TutorialManagerV2"},
    {"DictManager"},
    {"CacheManager"},
    {"TutorialUserManager"},
    {"TutorialAssetsPrefetchManager"},
    {"TutorialAudioManager"},
    // Hints are for players, here the script points.
    StandIn<GuideManager>("TutorialGuideManger"),
    {"GameTutorialScenesManager"},
};

bool GameTutorialV2::HasManager(const std::string& name) {
  return std::ranges::find(ROWS, name, &Row::Name) != ROWS.end();
}

// Without a tutorial manager a lost connection ends the session; otherwise that manager decides.
bool GameTutorialV2::IsLostWithLine() const {
  const auto tutorial = Get<ITutorialManager>();
  return !tutorial || tutorial->NeedsServer();
}
