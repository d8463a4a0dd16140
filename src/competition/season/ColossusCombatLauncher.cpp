/*
 * Starts colossus fights from three sides: the player's request, the state that the server reports
 * for a fight already going on, and the server's call to jump into one. All end in RunOrLeave with
 * a new ColossusCombat that holds a reference to this launcher. A call that can't be followed at
 * once waits in _jump until that combat's Dispose comes back through NotifyAboutStop.
 */
#include "competition/season/ColossusCombatLauncher.h"

#include "competition/season/ColossusCombat.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/Collections.h"
#include "framework/time/BackTime.h"
#include "net/services/PartyCombatService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/combat/CombatManager.h"
#include "session/managers/WorldAxisManager.h"
#include "session/state/ClientStateHandlers.h"
#include "session/user/UserManager.h"

namespace {

// Registered while the statics are initialised, so the launcher can be made through SeasonCalls
// without including its class.
const bool IS_MADE(SeasonCalls::Get().MakeCombatLauncher = [](const Ref<IGame>& game) {
  return Ref<IColossusCombatLauncher>(Make<ColossusCombatLauncher>(game));
});

/// Behind the countdown come the kind of fight and the colossus.
void Resume(const Ref<IGame>& game, const ClientStateHandlers::Params& params) {
  const auto launcher = As<ColossusCombatLauncher>(game->Get<WorldAxisManager>()->Model()->CombatLauncher());
  // Parameters of 5000, anything and 7 give a countdown of 5 and the colossus with id 7. The first
  // one is read unchecked, so it has to be there.
  launcher->Resume(
      Make<BackTime>(static_cast<float>(params[0]) / 1000),
      DictExt::GetColossusDic(game->Get<IDictProvider>()->D(), static_cast<uint32_t>(ValueAt(params, 2))));
}
const bool IS_KNOWN = ClientStateHandlers::Add(protocol::main::COLOSSUS_COMBAT, 1, Resume);

}  // namespace

ColossusCombatLauncher::ColossusCombatLauncher(Ref<IGame> game)
    : _game(std::move(game)), _service(ServiceFactory::GetService<PartyCombatService>()) {}
ColossusCombatLauncher::~ColossusCombatLauncher() = default;

void ColossusCombatLauncher::OnMade() {
  _subscriptions.Listen(_service, &PartyCombatService::JumpToCombatEvent,
                        {this, &ColossusCombatLauncher::HandleJumpToCombat});
  // The end of a fight drops a call kept before it; one that arrives afterwards is kept until the
  // fight is left.
  _subscriptions.Listen(_service, &PartyCombatService::CombatCompleteEvent,
                        {this, &ColossusCombatLauncher::ForgetJump});
}

void ColossusCombatLauncher::Dispose() {
  _subscriptions.Clear();
  ForgetJump();
  // A combat may still hold this launcher. Without the game, TryRun and Resume return false and
  // jumps are ignored.
  _game = nullptr;
}

bool ColossusCombatLauncher::TryRun(const Colossus& colossus) {
  // One that is still being opened is enough.
  return _game && !_game->Get<CombatManager>()->ShownCombat() && RunNew(colossus);
}

bool ColossusCombatLauncher::RunNew(const Colossus& colossus) {
  const auto user = _game->Get<UserManager>()->User();
  const auto level = DictExt::GetUserLevelDic(_game->Get<IDictProvider>()->D(), user->Level());
  // The price comes from the row of the player's level; without such a row no price is passed.
  // Resume passes none either.
  return RunOrLeave(
      Make<ColossusCombat>(_game, user, Ref<BackTime>(), colossus, Ref<ColossusCombatLauncher>(this)),
      level ? &level->party_combat_cost() : nullptr);
}

bool ColossusCombatLauncher::Resume(Ref<BackTime> await, const Colossus& colossus) {
  return _game && RunOrLeave(Make<ColossusCombat>(_game, _game->Get<UserManager>()->User(), std::move(await),
                                                  colossus, Ref<ColossusCombatLauncher>(this)));
}

void ColossusCombatLauncher::HandleJumpToCombat(const Shared<Jump>& jump) {
  if (jump->combat_type() != protocol::combat::COLOSSUS_COMBAT || !_game) {
    return;
  }
  const auto shown = _game->Get<CombatManager>()->ShownCombat();
  const bool isColossus = static_cast<bool>(As<ColossusCombat>(shown));
  // A colossus fight that no longer runs doesn't stand in the way, which lets a call be followed
  // while the old one is being left.
  if (!shown || (isColossus && !shown->IsRun())) {
    // Forgotten before it is followed: if that fails, it isn't tried for ever.
    ForgetJump();
    // The jump is not asked for its colossus, so the fight starts without one.
    RunNew({});
  } else if (!isColossus || shown->GetState() != CombatStates::Await) {
    // Whoever waits for a colossus is called to that very fight.
    _jump = jump;
  }
}

void ColossusCombatLauncher::NotifyAboutStop() {
  // Emptied first, because HandleJumpToCombat may store the same call again if another fight is
  // shown.
  if (const auto jump = std::exchange(_jump, {})) {
    HandleJumpToCombat(jump);
  }
}
