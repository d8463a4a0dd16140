/*
 * Sends the player's moves and purchases to ColossusService, writes the answers into SquadModel
 * and only then raises SquadEvents, so that listeners read the new state. A full list replaces the
 * model's squads through HandleParties. Answers to moves and purchases, like the news that the
 * service sends on its own, end in HandleSlotsChanged, which merges single places. Purchases pass
 * CanPay first and are awaited through the clan's payer.
 */
#include "clans/squads/SquadController.h"

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ClanErrors.h"
#include "net/services/ColossusService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModColossus.pb.h"

using namespace protocol::colossus;
using ExpectedErrorsHandler::HandleErrorChain;

SquadController::SquadController(Ref<SquadModel> model, Ref<SquadEvents> events,
                                 Ref<::ClanInfoController> clanInfoController)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<ColossusService>()),
      _clanInfoController(std::move(clanInfoController)) {}
SquadController::~SquadController() = default;

void SquadController::HandleRun() {
  Listen(_service, &ColossusService::SlotsChangedEvent, {this, &SquadController::HandleSlotsChanged});
}

void SquadController::HandleLoggedInAgain() {
  // What was told meanwhile is lost, and so is where the player was going.
  if (Model()->WorldAxisModel()->SeasonActive) {
    GetPartyInfo();
  }
}

void SquadController::GetPartyInfo() {
  AddRequestToken(_service->GetPartyInfo())->AddResultHandler({this, &SquadController::HandleParties});
}

void SquadController::HandleParties(AnswerToken<ProtoGetPartyInfoAns>& token) {
  Model()->PopulateParties(token.Result()->parties());
  Events()->PartyInfoRequestedEvent();
}

void SquadController::SwapPartySlot(uint32_t partyId, uint32_t slotId) {
  // The exchange sets the flag and tests its old value in one step, so a second press before the
  // answer sends nothing. HandleMoved and HandleRequestsDropped clear it again; without the
  // latter, a dropped request would block moves for good.
  if (!std::exchange(_isMoving, true)) {
    AddRequestToken(_service->SwapPartySlot(partyId, slotId, Model()->User()->UserId()))
        ->AddResultHandler({this, &SquadController::HandleMoved});
  }
}

void SquadController::HandleMoved(ChangeToken& token) {
  // Cleared before the result is examined, so that a refused move also leaves the player free to
  // try again.
  _isMoving = false;
  HandleChanged(token);
}

bool SquadController::CanPay(const Money& price) const {
  const auto& payer = Model()->ClanInfoModel()->ClansModel()->Payer();
  // While another payment is under way the purchase is dropped without a word; Refuse is called
  // only when the price can't be paid.
  if (payer->IsPaying()) {
    return false;
  }
  if (!payer->CanPay(price)) {
    payer->Refuse(price);
    return false;
  }
  return true;
}

void SquadController::Pay(Ref<ChangeToken> token) {
  AddRequestToken(Model()->ClanInfoModel()->ClansModel()->Payer()->Await(std::move(token)))
      ->AddResultHandler({this, &SquadController::HandleChanged});
}

void SquadController::BuyPartySlot(uint32_t partyId, const Money& price) {
  if (CanPay(price)) {
    Pay(_service->BuyPartySlot(partyId));
  }
}
void SquadController::BuyParty(const Money& price) {
  if (CanPay(price)) {
    Pay(_service->BuyParty());
  }
}

void SquadController::HandleChanged(ChangeToken& token) {
  // Slots are applied only if neither list of expected errors, nor the chain itself, has claimed
  // the result.
  if (!HandleErrorChain(token.Result()->result(), ExpectedSlotsChangedErrors(),
                        ExpectedClanBillingErrors())) {
    HandleSlotsChanged(token.Result());
  }
}

void SquadController::HandleSlotsChanged(const Shared<ProtoSlotsChanged>& news) {
  Model()->ParsePartyChanges(news->parties_changed());
  Events()->SlotsChangedEvent();
  // Listeners of the event just raised may have disposed of this controller, so that is checked
  // before the second event goes out.
  if (!IsDisposed()) {
    Events()->WorldAxisEvents->PartyChangedEvent();
  }
}
