/*
 * Asks for the ratings of users, cults and clans, and casts votes in them. Most table requests
 * take a rating type and a period; the theme duel ones keep that shape but fill in the type
 * themselves, and the portal ones need neither. The constructor routes three pushes to events, so
 * a changed total, top or set is heard of without asking again. No rating is stored here: each
 * call makes a new request.
 */
#include "net/services/RatingService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModRating.pb.h"

using namespace protocol;
using namespace protocol::rating;

namespace {

// For ratings of which there is only one.
constexpr uint32_t NO_TYPE = 0;

}  // namespace

RatingService::RatingService() : AbstractService(consts::RATING) {
  // Members are built before this body runs, so the events are ready to be connected here.
  RaiseOn(TOTAL_RATING_CHANGED, TotalRatingChangedEvent);
  RaiseOn(GREAT_RATING_TOP_CHANGED, GreatRatingTopChangedEvent);
  RaiseOn(GREAT_RATING_SET_CHANGED, GreatRatingSetChangedEvent);
}

Ref<AnswerToken<ProtoGetUsersRatingAns>> RatingService::RequestUsersRating(uint32_t ratingType,
                                                                           RatingPeriods periods) {
  // The three table requests differ in command and answer type alone. The type is a bare number
  // that isn't checked against the table asked for, so a clan type passed here would be sent as a
  // user type.
  return Request<ProtoGetUsersRatingAns>(GET_USERS_RATING, ratingType, periods);
}

Ref<AnswerToken<ProtoGetCultsRatingAns>> RatingService::RequestCultRating(uint32_t ratingType,
                                                                          RatingPeriods periods) {
  return Request<ProtoGetCultsRatingAns>(GET_CULTS_RATING, ratingType, periods);
}

Ref<AnswerToken<ProtoGetClansRatingAns>> RatingService::RequestClansRating(uint32_t ratingType,
                                                                           RatingPeriods periods) {
  return Request<ProtoGetClansRatingAns>(GET_CLANS_RATING, ratingType, periods);
}

Ref<AnswerToken<ProtoGetUserTDRatingAns>> RatingService::GetUserTdRating(RatingPeriods periods) {
  // The command takes a rating type ahead of the period, as in `RequestUsersRating`, so `NO_TYPE`
  // holds that place: the arguments are 0, then the period. Leaving it out would put the period
  // where the type belongs.
  return Request<ProtoGetUserTDRatingAns>(GET_USER_TD_RATING, NO_TYPE, periods);
}

Ref<AnswerToken<ProtoGetAllUsersTDRatingAns>> RatingService::GetAllUsersTdRating(RatingPeriods periods) {
  return Request<ProtoGetAllUsersTDRatingAns>(GET_ALL_USERS_TD_RATING, NO_TYPE, periods);
}

Ref<AnswerToken<ProtoGetUserPortalRatingAns>> RatingService::GetUserPortalRating() {
  return Request<ProtoGetUserPortalRatingAns>(GET_USER_PORTAL_RATING);
}

Ref<AnswerToken<ProtoGetAllUsersPortalRatingAns>> RatingService::GetAllUsersPortalRating() {
  return Request<ProtoGetAllUsersPortalRatingAns>(GET_ALL_USERS_PORTAL_RATING);
}

Ref<AnswerToken<ProtoGetGreatTopAns>> RatingService::GetGreatTop() {
  return Request<ProtoGetGreatTopAns>(GET_GREAT_TOP);
}

Ref<AnswerToken<ProtoEmptyAns>> RatingService::SetGreatSetId(uint32_t greatSetId) {
  return Request<ProtoEmptyAns>(SET_GREAT_SET_ID, greatSetId);
}

Ref<AnswerToken<ProtoVoteGreatRatingAns>> RatingService::VoteGreatRating(uint64_t userId) {
  return Request<ProtoVoteGreatRatingAns>(VOTE_GREAT_RATING, userId);
}

Ref<AnswerToken<ProtoEmptyAns>> RatingService::ExitGreatRating() {
  return Request<ProtoEmptyAns>(EXIT_GREAT_RATING);
}

Ref<AnswerToken<ProtoEmptyAns>> RatingService::VoteRTRating(uint64_t userId, bool isLike) {
  // Likes and dislikes share one command and differ only in the flag, so false is a vote too, not
  // the withdrawal of one.
  return Request<ProtoEmptyAns>(VOTE_RT_RATING, userId, isLike);
}

Ref<AnswerToken<ProtoGetVoteRTRatingAns>> RatingService::GetVoteRTRating(RatingPeriods period,
                                                                         bool ownerOnly) {
  // Starts with the period and has no `NO_TYPE` before it, unlike the theme duel requests.
  return Request<ProtoGetVoteRTRatingAns>(GET_VOTE_RT_RATING, period, ownerOnly);
}
