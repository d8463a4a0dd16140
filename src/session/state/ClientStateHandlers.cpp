/*
 * Maps what the server says the player was doing to the code that takes it up again. Handlers are
 * registered through Add and AddFight in two tables, one by client state and one by kind of fight;
 * the second is reached through the first, when the state COMBAT leads to ResumeFight. Handle
 * first leaves a fight that the new state has ended, then looks up the state and runs its handler
 * if enough parameters came.
 */
#include "session/state/ClientStateHandlers.h"

#include <map>

#include "app/SceneAppManager.h"
#include "framework/Debug.h"
#include "framework/time/BackTime.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/Names.h"
#include "session/combat/CombatManager.h"
#include "session/managers/BlitzTournamentManager.h"
#include "session/managers/BossManager.h"
#include "session/managers/TournamentsManager.h"

using namespace protocol::main;
using protocol::combat::CombatTypes;

namespace {

struct Row {
  size_t paramCount = 0;
  ClientStateHandlers::Handler handle;
};

// A static inside a function is built on first use. Features register from static initialisers in
// their own sources, and the order between sources isn't defined, so a plain global map might not
// exist yet.
std::map<ClientStates, Row>& Rows() {
  static std::map<ClientStates, Row> rows;
  return rows;
}
std::map<CombatTypes, ClientStateHandlers::Handler>& Fights() {
  static std::map<CombatTypes, ClientStateHandlers::Handler> fights;
  return fights;
}

/// The fight that has come to its end with this state; none if there is none.
Ref<ICombat> FightEndedBy(ClientStates state, const CombatManager& combats) {
  const auto shown = combats.ShownCombat();
  // An idle state ends the shown combat whatever its stage. Other states, such as a tournament,
  // end it just while it is on screen and not complete; a combat that is complete or still unseen
  // is left alone.
  switch (state) {
    case COMBAT:
    case PARTY_COMBAT:
    case COLOSSUS_COMBAT:
    case THEMEDUEL_COMBAT:
    case PORTAL_COMBAT:
      // Perhaps the very one that has waited unseen, and was called while the line was lost.
      return combats.CurrentCombat();
    case UNKNOWN_CLIENT_STATE:
    case IDLE:
      return shown;
    default:
      // What still waits may belong to this state.
      return shown && shown->IsOnScreen() && shown->GetState() != CombatStates::Complete ? shown
                                                                                         : Ref<ICombat>();
  }
}

void LoadWorld(const Ref<IGame>&, const ClientStateHandlers::Params&) {
  auto& scenes = SceneAppManager::Instance();
  // The world may already be loaded when the state changes during play, and then it isn't loaded
  // again.
  if (std::ranges::find(scenes.CurrentScenes(), Scenes::WorldScene) == scenes.CurrentScenes().end()) {
    scenes.LoadScene(Scenes::WorldScene);
  }
}

void ResumeFight(const Ref<IGame>& game, const ClientStateHandlers::Params& params) {
  // COMBAT is registered with two parameters, so params[1] exists here. The whole list goes on to
  // the fight's handler, which can still read the countdown in params[0].
  const auto kind = static_cast<CombatTypes>(params[1]);
  if (const auto fight = Fights().find(kind); fight != Fights().end()) {
    fight->second(game, params);
  } else {
    Debug::Log("No fight is resumed: {0} isn't built yet", protocol::ProgramName(kind));
  }
}

void ShowTournament(const Ref<IGame>& game, const ClientStateHandlers::Params&) {
  game->Get<TournamentsManager>()->ShowTournamentWindow();
}

void ShowBlitzTournament(const Ref<IGame>& game, const ClientStateHandlers::Params&) {
  game->Get<BlitzTournamentManager>()->ShowBlitzTournamentWindow(
      BlitzTournamentManager::WindowState::Default);
}

void ResumeBossCombat(const Ref<IGame>& game, const ClientStateHandlers::Params&) {
  game->Get<BossManager>()->TryRunBossCombat({}, Make<BackTime>(0.0f));
}

void ResumeMinionCombat(const Ref<IGame>& game, const ClientStateHandlers::Params&) {
  game->Get<BossManager>()->TryRunBossMinionCombat(Make<BackTime>(0.0f));
}

// What counts is the calls, not the stored values: initialising the array fills both tables.
const bool ARE_KNOWN[] = {
    ClientStateHandlers::Add(UNKNOWN_CLIENT_STATE, 0, LoadWorld),
    ClientStateHandlers::Add(IDLE, 0, LoadWorld),
    ClientStateHandlers::Add(COMBAT, 2, ResumeFight),
    ClientStateHandlers::Add(GLADIATORS_TOURNAMENT, 0, ShowTournament),
    ClientStateHandlers::Add(GLADIATORS_TOURNAMENT_VIEWER, 0, ShowTournament),
    ClientStateHandlers::Add(ADEPTS_TOURNAMENT, 0, ShowBlitzTournament),
    ClientStateHandlers::AddFight(protocol::combat::BOSS_COMBAT, ResumeBossCombat),
    ClientStateHandlers::AddFight(protocol::combat::MINION_COMBAT, ResumeMinionCombat),
};

}  // namespace

bool ClientStateHandlers::Add(ClientStates state, size_t paramCount, Handler handler) {
  // A second registration for the same state replaces the first.
  Rows()[state] = {paramCount, std::move(handler)};
  return true;
}

bool ClientStateHandlers::AddFight(CombatTypes kind, Handler handler) {
  Fights()[kind] = std::move(handler);
  return true;
}

void ClientStateHandlers::Handle(const Ref<IGame>& game, const ProtoGetClientStateAns& state) {
  // This comes before the lookup, so the ended fight is left even if the new state has no handler
  // or too few parameters.
  if (const auto combat = FightEndedBy(state.state(), *game->Get<CombatManager>())) {
    combat->Leave();
  }
  const auto row = Rows().find(state.state());
  if (row == Rows().end()) {
    // COMBAT, for example, needs two parameters: with one its handler isn't run, with three it
    // gets them all.
    Debug::Log("What the player was doing isn't built yet: {0}", protocol::ProgramName(state.state()));
  } else if (state.params_size() >= static_cast<int>(row->second.paramCount)) {
    row->second.handle(game, {state.params().begin(), state.params().end()});
  }
}
