/*
 * Carries a fight from its start to its end. TryRun asks the mode's condition, lets InitMVC build
 * the parts and runs the controller; Leave stops the controller, disposes of the parts and brings
 * back the scenes that the fight replaced. CombatManager learns of the fight through OnMade and is
 * told to drop it in Dispose. Since these calls may lead back here, the methods hold references to
 * the fight and its parts while they call out, and _isRun and _isDisposed turn repeated calls away
 * early.
 */
#include "combat/core/AbstractCombat.h"

#include <stdexcept>

#include "app/SceneAppManager.h"
#include "combat/core/AbstractCombatViewMediator.h"
#include "combat/scene/FightCover.h"
#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "data/player/UserSettings.h"
#include "data/tables/IDictProvider.h"
#include "engine/Log.h"
#include "framework/app/IApp.h"
#include "framework/time/BackTime.h"
#include "net/errors/BillingErrors.h"
#include "protocol/Common.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/combat/CombatManager.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/AudioManager.h"
#include "session/managers/ICombatGemsAssetsPrefetch.h"
#include "ui/windows/PopupController.h"

std::vector<Scenes> CombatMode::World() { return {Scenes::WorldScene}; }

AbstractCombat::AbstractCombat(Ref<IGame> game, Ref<UserData> loggedUser, Ref<UserData> user,
                               Ref<BackTime> await)
    : _game(std::move(game)),
      _loggedUser(std::move(loggedUser)),
      _user(std::move(user)),
      _await(std::move(await)) {
  if (!_game) {
    throw std::invalid_argument("A fight needs a game");
  }
}

AbstractCombat::~AbstractCombat() = default;

void AbstractCombat::OnMade() { _game->Get<CombatManager>()->Add(Ref<ICombat>(this)); }

// There is a model only between InitMVC and Dispose; outside of that the state is None.
CombatStates AbstractCombat::GetState() const { return _model ? _model->GetState() : CombatStates::None; }

bool AbstractCombat::IsCurrent() const {
  // The manager deals in ICombat and this class has several bases, so the pointer is converted
  // before the comparison.
  return _game && _game->Get<CombatManager>()->CurrentCombat() == static_cast<const ICombat*>(this);
}

bool AbstractCombat::IsOnScreen() const { return _model && _model->AreScenesUnloaded; }

// Starts the fight only if the player's money passes the check against the price. A user without
// money data is treated as owning nothing, and a running fight is refused before the money is
// looked at.
bool AbstractCombat::TryRun(const protocol::ResourceSet& price) {
  if (_isRun) {
    return false;
  }
  const auto money = _user->Money();
  return ExpectedBillingErrors::Check(money ? *money : protocol::ResourceSet(), price) && TryRun();
}

bool AbstractCombat::TryRun() {
  if (_isRun || _isDisposed) {
    return false;
  }
  // Run may end in Leave, which empties _controller and can drop the last outside reference. This
  // Ref and the one to the controller keep both whole until _isRun is read for the return.
  const Ref<AbstractCombat> alive(this);
  // Set before Run, so a Stop from inside it takes effect: the flag is cleared again and TryRun
  // returns false.
  _isRun = CheckRunRestrictions();
  if (_isRun) {
    InitMVC();
    const Ref<CombatController> controller = _controller;
    controller->Run();
  }
  return _isRun;
}

void AbstractCombat::Stop() {
  // The flag is cleared before the controller is called, so a Stop from within its own Stop does
  // nothing.
  if (std::exchange(_isRun, false) && _controller) {
    const Ref<CombatController> controller = _controller;
    controller->Stop();
  }
}

void AbstractCombat::Dispose() {
  if (std::exchange(_isDisposed, true)) {
    return;
  }
  const Ref<AbstractCombat> alive(this);
  // _game is emptied before the manager hears of it, so IsCurrent already answers false during the
  // removal.
  if (const auto game = std::exchange(_game, {})) {
    if (const auto manager = game->Get<CombatManager>()) {
      manager->TryRemove(*this);
    }
  }
  // The model leads back here by its dependencies, so nothing may stay.
  const auto controller = std::exchange(_controller, {});
  const auto mediator = std::exchange(_mediator, {});
  const auto model = std::exchange(_model, {});
  if (controller) {
    Guarded([&] { controller->Dispose(); });
  }
  // The mediator goes before the model, because its Dispose still reads AreScenesUnloaded and
  // TargetScenes.
  if (mediator) {
    Guarded([&] { mediator->Dispose(); });
  }
  if (model) {
    Guarded([&] { model->Dispose(); });
  }
  _loggedUser = nullptr;
  _user = nullptr;
  _await = nullptr;
}

void AbstractCombat::Leave() {
  const Ref<AbstractCombat> alive(this);
  // Only what this fight has taken the place of: another one may be on the screen.
  std::vector<Scenes> scenes;
  // Dispose empties _model, so this reference is what gives access to the scenes afterwards.
  const Ref<CombatModel> model = _model;
  if (model && model->AreScenesUnloaded) {
    FightCover::Close(alive);
  }
  Guarded([&] { Stop(); });
  Dispose();
  // Asked only after Dispose, since the mediator unloads the fight's scenes only while the flag is
  // set. A Leave nested in Stop works on the same model, so clearing the flag here keeps the
  // scenes from being loaded twice.
  if (model && std::exchange(model->AreScenesUnloaded, false)) {
    SceneAppManager::Instance().LoadScene(model->ScenesForUnload);
  }
}

void AbstractCombat::SetView(Ref<AbstractCombatView> view) {
  // A view that arrives before the start or after the end finds no mediator and is ignored.
  if (const Ref<AbstractCombatViewMediator> mediator = _mediator) {
    mediator->SetView(std::move(view));
  }
}

Ref<CombatDependencies> AbstractCombat::MakeDependencies(Ref<ICombatPlayerFactory> players,
                                                         Ref<ICombatSpellDataFactory> spells) {
  const auto dependencies = Make<CombatDependencies>();
  dependencies->Game = _game;
  dependencies->LoggedUser = _loggedUser;
  dependencies->CombatPlayerFactory =
      players ? players : Ref<ICombatPlayerFactory>(Make<CombatPlayerFactoryOf<>>());
  dependencies->CombatSpellFactory =
      spells ? spells : Ref<ICombatSpellDataFactory>(Make<CombatSpellDataFactoryOf<>>());
  if (const auto caches = _game->Get<CacheManager>()) {
    dependencies->UserCache = caches->UsersBasic();
  }
  dependencies->CombatWrapper = Ref<ICombat>(this);
  dependencies->DictProvider = _game->Get<IDictProvider>();
  // The assets come from the dictionary provider, seen through its other interface.
  dependencies->AssetProvider = As<IGameAssetProvider>(dependencies->DictProvider);
  if (const auto audio = _game->Get<AudioManager>()) {
    dependencies->Audio = audio->GameAudio();
  }
  dependencies->Settings = _game->Get<IUserSettings>();
  dependencies->AssetsPrefetch = _game->Get<ICombatGemsAssetsPrefetch>();
  // Without an app, PopupController stays empty in the dependencies.
  if (IApp::IsThere()) {
    dependencies->PopupController = Ref<PopupController>(&IApp::Instance().PopupController());
  }
  if (const auto drops = _game->Get<ArtifactDropManager>()) {
    dependencies->ArtifactDrop = drops->Controller();
  }
  return dependencies;
}

void AbstractCombat::SetParts(const CombatMode& mode, Ref<CombatModel> model,
                              Ref<CombatController> controller, Ref<AbstractCombatViewMediator> mediator) {
  // The mode's scenes go into the model, where the mediator reads them for the change of scenes
  // and Leave for the way back.
  model->TargetScenes = mode.TargetScenes;
  model->ScenesForUnload = mode.ScenesForUnload;
  _model = std::move(model);
  _controller = std::move(controller);
  _mediator = std::move(mediator);
}
