/*
 * Keeps the model current: new static data has the coefficients read again at once and the
 * discounts requested again, and each answer fills the model before the events go out.
 */
#include "session/discounts/DiscountsController.h"

#include "framework/OpToken.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/ModServices.pb.h"

void DiscountsController::HandleRun() {
  // The listener below hears only of later changes, so the first reading happens here.
  Model()->RepopulateServerParams();
  Listen(Model()->DictManager(), &IDictProvider::ChangedEvent,
         {this, &DiscountsController::HandleDictChanged});
}

void DiscountsController::HandleDictChanged() {
  Model()->RepopulateServerParams();
  GetDiscounts();
}

void DiscountsController::GetDiscounts() {
  AddRequestToken(ServiceFactory::GetService<ServicesService>()->GetDiscounts())
      ->AddResultHandler({this, &DiscountsController::HandleDiscounts});
}

void DiscountsController::HandleDiscounts(AnswerToken<protocol::services::ProtoGetDiscountsAns>& token) {
  Model()->PopulateDiscounts(*token.Result());
  SetIsInit(true);
  Events()->InitEvent();
  Events()->DiscountsRequestedEvent();
}
