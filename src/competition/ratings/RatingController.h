#pragma once

#include "competition/ratings/RatingModel.h"
#include "framework/AbstractController.h"

class RatingService;

/// Brings the lists of the ratings, each once.
class RatingController : public AbstractController<RatingModel, RatingEvents> {
 public:
  RatingController(Ref<RatingModel> model, Ref<RatingEvents> events);
  ~RatingController() override;

  /// `RatingsDataReceivingCompleteEvent` tells when the list is there, at once if it is known already.
  void Request(const RatingRequestDto& request);

 protected:
  virtual bool Has(const RatingRequestDto& request) const;
  /// Asks the server, and calls `Complete` when the list is in the model.
  virtual void Send(const RatingRequestDto& request);
  void Complete(const RatingRequestDto& request);

  const Ref<RatingService>& Service() const { return _ratingService; }

 private:
  void HandleLoggedInAgain() override;

  /// Stores an answer in the model.
  template <class TAnswer>
  using Populate = void (RatingModel::*)(const Shared<TAnswer>&, uint32_t type, RatingModel::Period period);
  template <class TAnswer>
  void Await(Ref<AnswerToken<TAnswer>> token, const RatingRequestDto& request, Populate<TAnswer> populate);
  template <class TAnswer>
  void HandleAnswer(AnswerToken<TAnswer>& token, const RatingRequestDto& request, Populate<TAnswer> populate);

  Ref<RatingService> _ratingService;
  /// The list that is to be shown, until it has arrived.
  std::optional<RatingRequestDto> _awaited;
};
