/*
 * Builds the main screen when its scene object awakes and takes it apart when that object is
 * destroyed. `Awake` creates the model, events and controller, connects them to the view through
 * two mediators, and then gives the view or single buttons to the feature managers. `OnDestroy`
 * undoes this and tells the same managers to let go. `_game` marks whether there is anything to
 * undo.
 */
#include "player/screen/UserInterfaceView.h"

#include "engine/scene/Templates.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "player/owner/LocationOwnerIndexView.h"
#include "player/purse/ResourceBarView.h"
#include "player/screen/UserInterfaceViewMediator.h"
#include "session/managers/BankManager.h"
#include "session/managers/BattlesManager.h"
#include "session/managers/DailyQuestsManager.h"
#include "session/managers/GameEventsManager.h"
#include "session/managers/ProgressSaverManager.h"
#include "session/managers/SmallGamesManager.h"
#include "ui/canvas/AppCanvas.h"
#include "world/sky/WorldView.h"

namespace {

void MakeMainScreen(const world::WorldView& sky) {
  CopyOf(Templates::Get().Find<SceneObject>("Prefabs/UI/MainScreen"), &sky.GetObject());
}

// The constant exists for its initialiser, which registers `MakeMainScreen` at start-up; the sky's
// code can then make this screen through `WorldViewCalls`.
const bool IS_DONE(world::WorldViewCalls::Get().MakeMainScreen = MakeMainScreen);

template <class Manager, class View>
void SetViewOf(const IGame& game, const Ref<View>& view) {
  // An ending game has no managers any more.
  if (const auto manager = game.Get<Manager>()) {
    manager->SetView(view);
  }
}

/// Features take their buttons from the view, or let them go.
void TellFeatures(const IGame& game, const Ref<UserInterfaceView>& view) {
  // Without a view there are no buttons either, so the managers below receive empty references and
  // not ones into a destroyed view.
  const auto* buttons = view ? &view->UserInterfaceButtonsView() : nullptr;
  SetViewOf<GameEventsManager>(game, view);
  SetViewOf<DailyQuestsManager>(game, view);
  SetViewOf<SmallGamesManager>(game, view);
  SetViewOf<BattlesManager>(game, Ref<IndexButtonBasic>(buttons ? &buttons->CombatButton() : nullptr));
  SetViewOf<ProgressSaverManager>(game, view);
  SetViewOf<BankManager>(game, Ref<IndexButtonBasic>(buttons ? &buttons->BankButton() : nullptr));
}

}  // namespace

COMPONENT(UserInterfaceView);

void UserInterfaceView::Awake() {
  _game = Game::Instance();
  if (!_game) {
    // Nothing has been made at this point, and the empty `_game` makes `OnDestroy` skip the
    // teardown too.
    return;
  }
  _bar = _resourceBar.Make(&IApp::Instance().AppCanvas().ResourceBarPlace());
  const auto model = Make<UserInterfaceModel>(_game);
  const auto events = Make<UserInterfaceEvents>();
  _controller = Make<UserInterfaceController>(model, events);
  _controller->Run();
  _mediator = Make<UserInterfaceViewMediator>(Ref<UserInterfaceView>(this), model, events, _controller);
  _ownerMediator = Make<LocationOwnerIndexViewMediator>(_locationOwnerIndexView, model, events, _controller);
  // Comes last, so the managers receive the view when its controller and mediators are in place.
  TellFeatures(*_game, Ref<UserInterfaceView>(this));
}

void UserInterfaceView::ValidateElements(const IGame& game) {
  for (const auto& element : GetObject().AllBelow<ShowHideUIElementByRestrictions>(true)) {
    element->Validate(game);
  }
}

void UserInterfaceView::OnDestroy() {
  // Empties the member but keeps the game alive in a local reference until the teardown is done. A
  // second call would find nothing to do.
  if (const auto game = std::exchange(_game, {})) {
    // The bar stands on the application's canvas and not below this object, so it has to be
    // destroyed separately.
    _bar->GetObject().Destroy();
    _ownerMediator->Dispose();
    _mediator->Dispose();
    _controller->End();
    TellFeatures(*game, {});
  }
}
