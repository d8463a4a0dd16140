/*
 * Gets rating lists on request and announces them with one event. A list that the model has is
 * completed at once; otherwise `Send` picks the service call by kind, `Await` pairs it with the
 * model's fitting populate method, and `HandleAnswer` stores the result and completes. Both ways
 * end in `Complete`, so listeners needn't care whether the server was asked.
 */
#include "competition/ratings/RatingController.h"

#include "net/services/RatingService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModRating.pb.h"

using protocol::dic::RatingKindTypeDic;

RatingController::RatingController(Ref<RatingModel> model, Ref<RatingEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _ratingService(ServiceFactory::GetService<RatingService>()) {}
RatingController::~RatingController() = default;

void RatingController::Request(const RatingRequestDto& request) {
  // The latest request replaces an older one here, but the older one isn't cancelled: its answer
  // is still stored and announced.
  _awaited = request;
  if (Has(request)) {
    Complete(request);
  } else {
    Send(request);
  }
}

void RatingController::Complete(const RatingRequestDto& request) {
  // A late answer to an earlier request mustn't clear a newer one: if today's list is asked for
  // and then yesterday's, the arrival of today's leaves yesterday's awaited.
  if (_awaited == request) {
    _awaited.reset();
  }
  Events()->RatingsDataReceivingCompleteEvent(request);
}

void RatingController::HandleLoggedInAgain() {
  if (_awaited) {
    Request(*_awaited);
  }
}

bool RatingController::Has(const RatingRequestDto& request) const {
  switch (request.KindType) {
    case RatingKindTypeDic::USER:
      return Model()->Users().Find(request.Type, request.Period);
    case RatingKindTypeDic::CLAN:
      return Model()->Clans().Find(request.Type, request.Period);
    default:
      return Model()->Cults().Find(request.Type, request.Period);
  }
}

void RatingController::Send(const RatingRequestDto& request) {
  const auto& [kind, type, period] = request;
  switch (kind) {
    case RatingKindTypeDic::USER:
      return Await(_ratingService->RequestUsersRating(type, period), request, &RatingModel::PopulateUsers);
    case RatingKindTypeDic::CLAN:
      return Await(_ratingService->RequestClansRating(type, period), request, &RatingModel::PopulateClans);
    default:
      return Await(_ratingService->RequestCultRating(type, period), request, &RatingModel::PopulateCults);
  }
}

template <class TAnswer>
void RatingController::Await(Ref<AnswerToken<TAnswer>> token, const RatingRequestDto& request,
                             Populate<TAnswer> populate) {
  AddRequestToken(token)->AddResultHandler(
      {this, &RatingController::HandleAnswer<TAnswer>, request, populate});
}

template <class TAnswer>
void RatingController::HandleAnswer(AnswerToken<TAnswer>& token, const RatingRequestDto& request,
                                    Populate<TAnswer> populate) {
  (*Model().*populate)(token.Result(), request.Type, request.Period);
  // Comes after the populate call, because the event promises that the list is in the model.
  Complete(request);
}
