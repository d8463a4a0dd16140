#pragma once

#include <set>

#include "competition/vortex/VortexRatingModel.h"
#include "framework/AbstractController.h"

class RatingService;
namespace protocol {
class ProtoEmptyAns;
}
namespace protocol::rating {
class ProtoGreatRatingSetChangedEvt;
class ProtoGreatRatingTopChangedEvt;
class ProtoVoteGreatRatingAns;
}  // namespace protocol::rating

/// Asks for the great ones of the vortex, votes for them, and chooses the player's own gift.
class VortexRatingController final : public AbstractController<VortexRatingModel, VortexRatingEvents> {
 public:
  VortexRatingController(Ref<VortexRatingModel> model, Ref<VortexRatingEvents> events);
  ~VortexRatingController() override;

  /// Whoever is too young for it is told so.
  void VoteGreatRating(uint64_t userId);
  void SetGreatSetId(uint32_t greatSetId);

 private:
  void HandleRun() override;
  void HandleStop() override;
  void HandleRequestsDropped() override { _votes.clear(); }
  void HandleLoggedInAgain() override { GetGreatTop(); }

  void GetGreatTop();
  void HandleGreatTop(AnswerToken<protocol::rating::ProtoGetGreatTopAns>& token);
  void HandleVoted(AnswerToken<protocol::rating::ProtoVoteGreatRatingAns>& token, uint64_t userId);
  void HandleSetAssigned(AnswerToken<protocol::ProtoEmptyAns>& token, uint32_t greatSetId);
  void HandleTopChanged(const Shared<protocol::rating::ProtoGreatRatingTopChangedEvt>& news);
  void HandleSetChanged(const Shared<protocol::rating::ProtoGreatRatingSetChangedEvt>& news);

  Ref<RatingService> _ratingService;
  /// Not answered yet.
  std::set<uint64_t> _votes;
};
