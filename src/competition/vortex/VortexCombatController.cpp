/*
 * Takes the player into a squad fight and translates what its service reports. Entry has two
 * steps: a paid request to join, then, once the view is ready, the joining itself. During the
 * fight the squad messages are repacked into the types that the shared base handles, and the final
 * message becomes the game over data. Answers with an error go through chains of expected errors,
 * which are given the callback for leaving.
 */
#include "competition/vortex/VortexCombatController.h"

#include "combat/core/FieldChange.h"
#include "data/cost/Payer.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CombatErrors.h"
#include "net/services/PartyCombatService.h"
#include "protocol/ModPartyCombat.pb.h"
#include "session/user/UserManager.h"

using namespace protocol::combat;
using ExpectedErrorsHandler::HandleErrorChain;
namespace party = protocol::partycombat;

VortexCombatController::VortexCombatController(Ref<VortexCombatModel> model, Ref<VortexCombatEvents> events,
                                               Ref<PartyCombatService> service)
    : ModeController(std::move(model), std::move(events), service), _partyService(std::move(service)) {}

VortexCombatController::~VortexCombatController() = default;

uint32_t VortexCombatController::MinLevel() const {
  // Read from the dictionary each time, for the text of the level error.
  const auto levels = VortexCombatModel::LevelRangeForAvail(Model()->Dependencies()->DictProvider->D());
  return static_cast<uint32_t>(levels.Lowest);
}

// How it begins

void VortexCombatController::RequestFight() {
  const auto payer = Model()->Dependencies()->Game->Get<UserManager>()->Payer();
  // The payer wraps the request, and the answer comes later to HandlePutJoinRequest. The token is
  // a busy one, unlike that of the later join.
  AddBusyRequestToken(
      payer->Await(_partyService->PutJoinRequest(Model()->CombatType(), Model()->CombatParams())))
      ->AddResultHandler({this, &VortexCombatController::HandlePutJoinRequest});
}

void VortexCombatController::HandlePutJoinRequest(AnswerToken<party::ProtoRequestCombatAns>& token) {
  const auto& answer = *token.Result();
  // The controller may be gone by the time the answer arrives, so that is tested first. The fight
  // counts as requested only if neither group of expected errors has taken the code.
  if (!IsDisposed() && !HandleErrorChain(answer.error_code(), ExpectedCombatBillingErrors(LeaveCallback()),
                                         ExpectedVortexCombatErrors(LeaveCallback(), MinLevel()))) {
    HandleFightRequested(answer.time_out());
  }
}

void VortexCombatController::NotifyShowViewProcessComplete() {
  if (!IsDisposed()) {
    // Set before the request goes out, so that the waiting already holds when the answer comes.
    ExpectServer();
    AddRequestToken(_partyService->JoinToCombat())
        ->AddResultHandler({this, &VortexCombatController::HandleJoinToCombat});
  }
}

void VortexCombatController::HandleJoinToCombat(OpToken<>& token) {
  const auto answer = dynamic_cast<AnswerToken<party::ProtoJoinToCombatAns>&>(token).Result();
  // The info lives inside the answer, so the pointer to it shares ownership of the whole answer.
  // With no info a null goes on, and the error code has to tell why.
  HandleJoined(answer->error_code(), answer->has_answer()
                                         ? Shared<JoinToCombatInfo>(answer, answer->mutable_answer())
                                         : Shared<JoinToCombatInfo>());
}

bool VortexCombatController::TryHandleJoinError(int32_t errorCode) {
  return HandleErrorChain(errorCode, ExpectedVortexCombatErrors(LeaveCallback(), MinLevel()));
}

void VortexCombatController::HandleJoinToCombatInfoChanged() {
  ModeController::HandleJoinToCombatInfoChanged();
  // The base goes first, so the switch is copied to the players after the new info has been dealt
  // with.
  for (const auto& player : Model()->Players()) {
    player->SkillsNumbersEnabled = Model()->SkillNumbersOnBarsEnabled;
  }
}

void VortexCombatController::AddCombatServiceEventsHandlers() {
  using Self = VortexCombatController;
  Hear(_partyService, &PartyCombatService::SkillsChangedEvent, {this, &Self::HandleSquadsSkillsChanged});
  Hear(_partyService, &PartyCombatService::FieldChangedEvent, {this, &Self::HandleSharedFieldChanged});
  Hear(_partyService, &PartyCombatService::CombatCompleteEvent, {this, &Self::HandleComplete});
  ModeController::AddCombatServiceEventsHandlers();
}

// What the server tells

void VortexCombatController::HandleSwitchTurn(const Shared<ProtoSwitchTurnEvt>& message) {
  for (const auto& player : Model()->Players()) {
    // Set for every player, so whoever had the turn loses the flag. This happens before the base
    // runs, so that what it sets off sees the new turn.
    As<VortexCombatPlayer>(player)->IsTurn = player->UserId() == message->user_id();
  }
  ModeController::HandleSwitchTurn(message);
}

void VortexCombatController::HandleSquadsSkillsChanged(const Shared<party::ProtoSkillsChangedEvt>& message) {
  // One squad message holds the changes of several players. Each becomes a message of the shared
  // kind with its user id, skills and changed spells, and all are handed over together as one
  // batch.
  SkillsChanges changes;
  for (const auto& told : message->player_skills()) {
    const auto change = std::make_shared<ProtoSkillsChangedEvt>();
    change->set_user_id(told.user_id());
    *change->mutable_skills() = told.skills();
    for (const auto& spell : told.spells_changed()) {
      auto& changed = *change->add_spells_changed();
      *changed.mutable_spell_key() = spell.spell_key();
      *changed.mutable_effects() = spell.effects();
    }
    changes.emplace_back(change);
  }
  SetSkillsChanges(changes);
}

void VortexCombatController::HandleSharedFieldChanged(const Shared<party::ProtoFieldChangedEvt>& message) {
  std::vector<Ref<IFieldChange>> changes;
  for (const auto& told : message->info()) {
    const auto change = std::make_shared<ProtoFieldChangedEvt>();
    change->set_type(told.type());
    *change->mutable_points() = told.points();
    // Type and points are copied into a message of their own, so the change doesn't depend on the
    // squad message. The order of the changes is kept.
    changes.emplace_back(Make<FieldChange>(Shared<ProtoFieldChangedEvt>(change)));
  }
  AddFieldChange(changes);
}

std::vector<Ref<CombatSpellData>> VortexCombatController::HandleCoolDowns(
    const ProtoSpellCoolDownChangedEvt& cooldowns) {
  std::vector<Ref<CombatSpellData>> changed;
  for (const auto& item : cooldowns.items()) {
    // Looks among the player's own spells only. Keys that he doesn't have are skipped and are
    // missing from the result too.
    if (const auto spell = Model()->MyPlayer()->TryGetSpell(item.spell_key())) {
      spell->SetCooldown(item.value());
      changed.push_back(spell);
    }
  }
  return changed;
}

// How it ends

void VortexCombatController::HandleComplete(const Shared<party::ProtoCombatCompleteEvt>& message) {
  const auto gameOver = Make<GameOverData>();
  gameOver->IsWin = message->is_win();
  gameOver->OpponentId = message->opponent_id();
  gameOver->LoosePlayer = Model()->MyPlayer();
  gameOver->CombatType = Model()->JoinToCombatInfo()->type();
  // The profit is a part of the message, so this pointer keeps the whole message alive for as long
  // as the game over data is in use.
  gameOver->PlayerProfit.Data = Shared<const PlayerProfit>(message, &message->player_profit());
  SetGameOver(gameOver);
}
