/*
 * Registers the duel manager and two client state handlers, and opens the duel window for either
 * side. An attacker comes through ShowDuelWindow with his opponent at hand. A defender comes
 * through AttackedEvent, which brings only the attacker's id, so his user data is fetched before
 * the window can open. Both paths end in OpenWindow.
 */
#include "competition/duels/Duels.h"

#include <algorithm>

#include "competition/duels/DuelWindow.h"
#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModDuel.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/state/ClientStateHandlers.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace {

const Ref<DuelController>& ControllerOf(const IGame& game) {
  return As<Duels>(game.Get<DuelManager>())->Controller();
}

// The array is there for its initializers: they register the manager and the handlers while
// statics are set up.
const bool ARE_KNOWN[] = {
    GameManagers::Add<DuelManager, Duels>("DuelManager"),
    ClientStateHandlers::Add(protocol::main::DUEL, 0,
                             [](const auto& game, const auto&) { ControllerOf(*game)->GetDuelStateInfo(); }),
    ClientStateHandlers::AddFight(protocol::combat::DUEL_COMBAT, [](const auto& game, const auto&) {
      ControllerOf(*game)->StartCombatImmediately();
    })};

}  // namespace

void Duels::Start() {
  _feature.Build(Make<DuelModel>(Game()->Get<UserManager>()->User(), Game()->Get<IDictProvider>()->D()),
                 Game());
  // Listening comes before Run, so an attack announced while the controller starts is not missed.
  Listen(_feature.Events, &DuelEvents::AttackedEvent, {this, &Duels::HandleAttacked});
  _feature.Controller->Run();
  ReportReady();
}

void Duels::ShowDuelWindow(Ref<UserData> opponent) { OpenWindow(opponent, DuelState::ATTACKER); }

void Duels::OpenWindow(const Ref<UserData>& opponent, DuelState state) {
  // The window's arguments carry only the controller and the state, so the opponent has to be in
  // the model before the window is shown.
  _feature.Model->SetOpponent(opponent);
  IApp::Instance().PopupController().Show<DuelWindow>(Make<DuelWindowArgs>(_feature.Controller, state));
}

void Duels::HandleAttacked(const Shared<protocol::duel::DuelStateInfo>& state) {
  Game()->Get<CacheManager>()->Users()->GetData({this, &Duels::ShowAttacker, state}, {state->attacker()});
}

void Duels::ShowAttacker(int64_t, const std::vector<Ref<UserData>>& users,
                         const Shared<protocol::duel::DuelStateInfo>& state) {
  // It may have been paid off by now, or called before its time is up.
  if (_feature.Model && _feature.Model->Announced == state && _feature.Controller->IsCombatAwaited() &&
      !users.empty()) {
    OpenWindow(users.front(), DuelState::DEFENDER);
  }
}
