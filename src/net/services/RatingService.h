/*
 * Declares the rating tables, the votes and the events that tell when ratings change. Tables are
 * fetched by request and read from the returned token; the events announce later changes to the
 * total rating and the great rating. The table methods share a pattern, but each has its own
 * answer type, so their results can't be mixed up by accident.
 */
#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoEmptyAns;
}  // namespace protocol
namespace protocol::rating {
// Callers need `ModRating.pb.h` to name a period; the declaration here only lets the methods take
// one.
enum RatingPeriods : int;
class ProtoGetAllUsersPortalRatingAns;
class ProtoGetAllUsersTDRatingAns;
class ProtoGetClansRatingAns;
class ProtoGetCultsRatingAns;
class ProtoGetGreatTopAns;
class ProtoGetUserPortalRatingAns;
class ProtoGetUserTDRatingAns;
class ProtoGetUsersRatingAns;
class ProtoGetVoteRTRatingAns;
class ProtoGreatRatingSetChangedEvt;
class ProtoGreatRatingTopChangedEvt;
class ProtoTotalRatingChangedEvt;
class ProtoVoteGreatRatingAns;
}  // namespace protocol::rating

/// Ratings of players, cults and clans, and the votes of the vortex.
class RatingService final : public AbstractService {
 public:
  RatingService();

  /// The rating type is a `UserRatingTypes`, `CultRatingTypes` or `ClanRatingTypes`.
  Ref<AnswerToken<protocol::rating::ProtoGetUsersRatingAns>> RequestUsersRating(
      uint32_t ratingType, protocol::rating::RatingPeriods periods);
  // Takes the same parameter types as the user and clan versions, so the compiler can't tell when
  // a type meant for one is given to another.
  Ref<AnswerToken<protocol::rating::ProtoGetCultsRatingAns>> RequestCultRating(
      uint32_t ratingType, protocol::rating::RatingPeriods periods);
  Ref<AnswerToken<protocol::rating::ProtoGetClansRatingAns>> RequestClansRating(
      uint32_t ratingType, protocol::rating::RatingPeriods periods);

  /// Of theme duels: the player's own, and everybody's.
  Ref<AnswerToken<protocol::rating::ProtoGetUserTDRatingAns>> GetUserTdRating(
      protocol::rating::RatingPeriods periods);
  Ref<AnswerToken<protocol::rating::ProtoGetAllUsersTDRatingAns>> GetAllUsersTdRating(
      protocol::rating::RatingPeriods periods);
  // Neither portal rating takes a period, unlike the theme duel pair above.
  Ref<AnswerToken<protocol::rating::ProtoGetUserPortalRatingAns>> GetUserPortalRating();
  Ref<AnswerToken<protocol::rating::ProtoGetAllUsersPortalRatingAns>> GetAllUsersPortalRating();

  Ref<AnswerToken<protocol::rating::ProtoGetGreatTopAns>> GetGreatTop();
  Ref<AnswerToken<protocol::ProtoEmptyAns>> SetGreatSetId(uint32_t greatSetId);
  // Has an answer type of its own, whereas `SetGreatSetId`, `ExitGreatRating` and `VoteRTRating`
  // are answered with an empty message.
  Ref<AnswerToken<protocol::rating::ProtoVoteGreatRatingAns>> VoteGreatRating(uint64_t userId);
  Ref<AnswerToken<protocol::ProtoEmptyAns>> ExitGreatRating();

  Ref<AnswerToken<protocol::ProtoEmptyAns>> VoteRTRating(uint64_t userId, bool isLike);
  Ref<AnswerToken<protocol::rating::ProtoGetVoteRTRatingAns>> GetVoteRTRating(
      protocol::rating::RatingPeriods period, bool ownerOnly);

  Event<Shared<protocol::rating::ProtoTotalRatingChangedEvt>> TotalRatingChangedEvent;
  // Concerns the same rating as `GetGreatTop`, but its message is a different type from that
  // answer, so the two need separate handling.
  Event<Shared<protocol::rating::ProtoGreatRatingTopChangedEvt>> GreatRatingTopChangedEvent;
  Event<Shared<protocol::rating::ProtoGreatRatingSetChangedEvt>> GreatRatingSetChangedEvent;
};
