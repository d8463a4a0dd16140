/*
 * Connects the world feature to the rest of the game. `Start` makes the styles, builds model,
 * events and controller around them and runs the controller; `End` takes this down in reverse. The
 * travel and monster calls are handed to the controller, while the cloud calls work on the styles
 * directly. Static initialisers register the manager and the calls that dialogs and the developer
 * menu use.
 */
#include "world/travel/World.h"

#include <algorithm>

#include "data/tables/DictExt.h"
#include "engine/Time.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "framework/Debug.h"
#include "net/errors/FeatureCalls.h"
#include "session/user/UserManager.h"
#include "ui/dev/DevMenuCalls.h"
#include "world/travel/AssetsProvider.h"

namespace world {

namespace {

// The cast is for callers that need more than `WorldManager` offers, such as `Controller` or the
// clouds.
Ref<World> PresentWorld() { return As<World>(::Game::Find<WorldManager>()); }

// The array exists for its initialisers: each registers something during static initialisation,
// and `bool` turns an assignment into an element.
const bool ARE_KNOWN[] = {
    GameManagers::Add<WorldManager, World>("WorldManager"),
    bool(FeatureCalls::Get().GoHome =
             [] {
               if (const auto world = ::Game::Find<WorldManager>()) {
                 world->GoHome();
               }
             }),
    // From a dialog about an isle that could not be reached: it is loaded anew.
    bool(FeatureCalls::Get().GoToUserIsle =
             [](uint64_t userId) {
               if (const auto world = PresentWorld(); world && world->Controller()) {
                 world->Controller()->GoToUserIsle(userId, true);
               }
             }),
    bool(DevMenuCalls::Get().SetCustomClouds =
             [] {
               if (const auto world = PresentWorld()) {
                 world->ShowEveningClouds();
               }
             }),
    bool(DevMenuCalls::Get().SetDefaultClouds =
             [] {
               if (const auto world = PresentWorld()) {
                 world->ShowUsualClouds();
               }
             }),
};

}  // namespace

World::World(Ref<IGame> game) : WorldManager(std::move(game)) {}

World::~World() = default;

void World::Start() {
  // The clouds' style must stay first, as `ShowEveningClouds` takes the front one.
  _styles = {Make<AssetsProvider>("WORLD_CLOUDS_EVENING_STYLE"),
             Make<AssetsProvider>("WORLD_MISC_EVENING_STYLE")};
  _feature.Build(Make<WorldModel>(Game(), Game()->Get<UserManager>()->User()), _styles);
  // Set up before `Run`, so that an `InitEvent` raised inside it isn't missed.
  ReadyAt(_feature.Events, &WorldControllerEvents::InitEvent);
  _feature.Controller->Run();
}

void World::End() {
  // The feature was built with the styles, so it ends before they are disposed of.
  _feature.End();
  for (const auto& style : std::exchange(_styles, {})) {
    style->Dispose();
  }
}

// An unknown name throws, and so does a known one before `Start` or after `End`, when the list is
// empty.
Ref<IAssetsProvider> World::GetAssetsProvider(const std::string& name) const {
  const auto found = std::ranges::find(_styles, name, [](const auto& style) { return style->Name(); });
  if (found == _styles.end()) {
    throw std::out_of_range("The world has no style " + name);
  }
  return *found;
}

void World::ShowEveningClouds() {
  if (_styles.empty()) {
    return;
  }
  Debug::Log("#ATLAS START");
  const auto& clouds = _styles.front();
  const std::string id = DictExt::GetUIResourceAssetId(Game()->Get<IDictProvider>()->D(), clouds->Name());
  clouds->SetAsset(Game()->Get<IGameAssetProvider>()->GetAsset(id));
  // Not loading can mean that the answer came inside the call or that this asset was already set;
  // then there is nothing to wait for.
  if (clouds->IsLoading()) {
    Routine::Start(LogClouds(clouds));
  } else {
    Debug::Log("#ATLAS COMPLETE");
  }
}

// The reference is taken by value, so the style outlives the wait even if `End` drops it. A reset
// or `Dispose` ends the wait too, since both clear the loading flag.
Task<> World::LogClouds(Ref<AssetsProvider> clouds) {
  co_await Until([&] { return !clouds->IsLoading(); });
  if (!clouds->HasAsset()) {
    Debug::Log("#ATLAS CANCEL");
  }
  Debug::Log("#ATLAS COMPLETE");
}

// Resets all styles, whereas the evening look is loaded for the clouds alone. A load under way is
// given up.
void World::ShowUsualClouds() {
  for (const auto& style : _styles) {
    style->ResetToDefault();
  }
}

// Without a controller the request is dropped silently, as in the calls below.
void World::GoHome() {
  if (_feature.Controller) {
    _feature.Controller->GoHome();
  }
}

void World::GoToUserIsleById(uint64_t ownerId) {
  if (_feature.Controller) {
    // False here, while the dialog's call passes true to have the isle loaded anew.
    _feature.Controller->GoToUserIsle(ownerId, false);
  }
}

void World::GoToClanIsleById(uint64_t clanId) {
  if (_feature.Controller) {
    _feature.Controller->GoToClanIsle(clanId);
  }
}

void World::GoToAxisIsle() {
  if (_feature.Controller) {
    _feature.Controller->GoToAxisIsle();
  }
}

void World::KickFromIsle(uint64_t userId) {
  if (_feature.Controller) {
    _feature.Controller->KickFromIsle(userId);
  }
}

void World::RequestMonster(uint64_t ownerId) {
  if (_feature.Controller) {
    _feature.Controller->RequestMonster(ownerId);
  }
}

// False also when there is no controller, so the caller can't tell that from a refusal.
bool World::TryAttackMonsterFromCurrentIsle() {
  return _feature.Controller && _feature.Controller->TryAttackMonsterFromCurrentIsle();
}

void World::KickMonsterFromCurrentIsle() {
  if (_feature.Controller) {
    _feature.Controller->KickMonsterFromCurrentIsle();
  }
}

}  // namespace world
