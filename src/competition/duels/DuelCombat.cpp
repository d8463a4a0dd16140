/*
 * Builds the fight of a duel and decides how the time before it is spent. DuelCombat passes the
 * player's role and the rival on to its controller, which either takes the usual way of waiting or
 * waits without that window. The mediator reads the rival back from the controller to show him in
 * the waiting window.
 */
#include "competition/duels/DuelCombat.h"

#include "combat/core/MakeParts.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "net/services/CombatService.h"
#include "net/services/DuelService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/DicProfile.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/state/ClientStateHandlers.h"

// The base is initialised before the members, so `await` is copied there first and moved into
// `_countdown` afterwards. Moving it in the base's call would leave `_countdown` empty and
// IsWaiting false.
DuelCombat::DuelCombat(Ref<IGame> game, Ref<UserData> loggedUser, Ref<UserData> user, Ref<BackTime> await,
                       bool isDefender, Ref<UserData> rival)
    : AbstractCombat(std::move(game), std::move(loggedUser), std::move(user), await),
      _countdown(std::move(await)),
      _isDefender(isDefender),
      _rival(std::move(rival)) {}
DuelCombat::~DuelCombat() = default;

bool DuelCombat::IsWaiting() const { return _countdown && _countdown->Backtime() > 0; }

void DuelCombat::InitMVC() {
  // The negated role arrives as `showCombatWait`: a defender gets false. `Ref(_rival)` makes a
  // copy to hand over, as the member is const.
  MakeParts<CombatModel, ::CombatEvents, DuelCombatController, DuelCombatViewMediator>(
      {{Scenes::DuelCombatScene}}, MakeDependencies(), ServiceFactory::GetService<CombatService>(),
      ServiceFactory::GetService<DuelService>(), !_isDefender, Ref(_rival));
}

DuelCombatController::DuelCombatController(Ref<CombatModel> model, Ref<::CombatEvents> events,
                                           Ref<ICombatService> service, Ref<DuelService> duelService,
                                           bool showCombatWait, Ref<UserData> rival)
    : CombatController(std::move(model), std::move(events), std::move(service)),
      _duelService(std::move(duelService)),
      _showCombatWait(showCombatWait),
      _rival(std::move(rival)) {}
DuelCombatController::~DuelCombatController() = default;

void DuelCombatController::HandleRun() {
  // Listening starts before the base runs, so that a payoff told from then on makes the player
  // leave the fight.
  Listen(_duelService, &DuelService::PaidOffEvent, {this, &DuelCombatController::Leave});
  CombatController::HandleRun();
}

void DuelCombatController::HandleAwait(const Ref<BackTime>& timeout) {
  const float seconds = timeout->Backtime();
  // An attacker takes the base's way, and so does anyone whose time is up. A defender with 12
  // seconds left only has the server expected within 12 seconds and the jump to combat awaited.
  if (_showCombatWait || seconds <= 0) {
    CombatController::HandleAwait(timeout);
  } else {
    ExpectServer(seconds);
    StartAwaitJumpToCombatEvent();
  }
}

void DuelCombatController::HandleJoinToCombatInfoChanged() {
  const auto type = Model()->JoinToCombatInfo()->type();
  if (type == protocol::combat::DUEL_COMBAT) {
    CombatController::HandleJoinToCombatInfoChanged();
    return;
  }
  // Called was a cup's round, which has waited as well, and only its own windows would hear how it ends.
  const auto game = Model()->Dependencies()->Game;
  // The answer to a client state request is built by hand, so that the usual handler takes over as
  // if the server had reported a running combat. The type must stay the second parameter, after
  // the 0.
  protocol::main::ProtoGetClientStateAns running;
  running.set_state(protocol::main::COMBAT);
  running.add_params(0);
  running.add_params(static_cast<uint64_t>(type));
  ClientStateHandlers::Handle(game, running);
}

Ref<CombatWaitingWindowComponent> DuelCombatViewMediator::ShowAwaitCombatWindow(
    const Ref<BackTime>& backTime) {
  const auto window = OneOnOneCombatViewMediator::ShowAwaitCombatWindow(backTime);
  window->SetTitle(GameLocalization::GetValue("DUEL/BEFORE_BATTLE_START"));
  window->SetDescription("");
  // The cast relies on InitMVC, which pairs this mediator with a DuelCombatController. A rival who
  // is unknown, or has no look, leaves the window without his picture.
  const auto& rival = As<DuelCombatController>(Controller())->Rival();
  if (const auto apr = rival && rival->Apr() ? rival->Apr()->Data() : nullptr) {
    window->SetRival(AprDicExt::Get1024AssetId(*apr));
  }
  return window;
}
