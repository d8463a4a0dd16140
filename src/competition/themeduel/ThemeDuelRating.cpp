/*
 * Fills the ranking of one event from two answers fetched one after the other. `Send` asks for the
 * player's own points, and the handler of that answer asks for the list. Only with both does the
 * model build the rows, and after that the request is completed. The event is fixed when the model
 * is made; its id picks the texts and is the ranking's number for the mediator.
 */
#include "competition/themeduel/ThemeDuelRating.h"

#include <algorithm>

#include "data/caches/UserCacheBasicInfo.h"
#include "data/player/UserData.h"
#include "data/rows/DicLiveEventsExt.h"
#include "data/SharedRecords.h"
#include "engine/Log.h"
#include "net/services/RatingService.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModRating.pb.h"

using namespace protocol::rating;
using protocol::dic::ThemeDuelDic;
using protocol::dic::ThemeRatingKindDic;

namespace {

/// The ranking's own words; none if the static data lacks them.
const ThemeRatingKindDic* FindKind(const Dicts& dicts, uint32_t type) {
  // A linear search by `kind_id`; the pointer leads into the static data and owns nothing.
  const auto& kinds = dicts->theme_rating_kinds();
  const auto found = std::ranges::find(kinds, type, &ThemeRatingKindDic::kind_id);
  return found == kinds.end() ? nullptr : &*found;
}

}  // namespace

// Model

ThemeDuelRatingModel::ThemeDuelRatingModel(Ref<UserData> user, Row<ThemeDuelDic> event)
    : RatingModel(std::move(user)), _event(std::move(event)) {}
ThemeDuelRatingModel::~ThemeDuelRatingModel() = default;

uint32_t ThemeDuelRatingModel::ThemeRatingType() const {
  return _event ? static_cast<uint32_t>(_event->id()) : 0;
}

std::string ThemeDuelRatingModel::GetTitle() const {
  const auto* kind = FindKind(Dict(), ThemeRatingType());
  // The ranking's own title goes first, then the event's; without either the title is empty.
  return kind ? ThemeRatingKindDicExt::GetTitle(*kind) : _event ? ThemeDuelDicExt::GetTitle(*_event) : "";
}
std::string ThemeDuelRatingModel::GetDescription() const {
  if (const auto* kind = FindKind(Dict(), ThemeRatingType())) {
    return ThemeRatingKindDicExt::GetDescription(*kind);
  }
  if (!_event) {
    return {};
  }
  // Only an event that lacks its words is an error; having no event at all has already returned
  // above.
  Log::Error("There is no ThemeRatingKindDic with KindId " + std::to_string(_event->id()) + ".");
  return ThemeDuelDicExt::GetDescription(*_event);
}

RatingModel::Filters ThemeDuelRatingModel::UserPeriodFilterDatas() const {
  return CreatePeriodFilterDatas(
      {RatingPeriods::TODAY, RatingPeriods::YESTERDAY, RatingPeriods::LAST_SEASON});
}

RatingModel::Prizes ThemeDuelRatingModel::GetPrizes(const RatingRequestDto& request) const {
  return PrizesOf(Dict()->theme_rating_prizes(), request);
}

void ThemeDuelRatingModel::PopulateThemeUsers(const ProtoGetUserTDRatingAns& own,
                                              const Shared<ProtoGetAllUsersTDRatingAns>& all,
                                              const RatingRequestDto& request) {
  const uint64_t points = own.rating().rating_value();
  int32_t better = 0;
  std::vector<Ref<UserInRatingListElementArgs>> rows;
  for (const auto& record : ShareRecords(all, *all->mutable_ratings())) {
    // Counts strictly higher points only, so equals don't push the player down: with 50 points
    // against 90, 70, 50 and 0 it ends at 2, which gives place 3.
    better += record->rating_value() > points;
    // Records without points get no row and use up no place.
    if (record->rating_value()) {
      const auto row = Make<UserInRatingListElementArgs>();
      // Points at the user info inside the record but shares ownership of the record, so the
      // record lives as long as this pointer does.
      row->UserData = UserCache().GetData(Shared<protocol::UserInfo>(record, record->mutable_user_info()));
      row->Rating = record->rating_value();
      // Places follow the order of the answer, as nothing is sorted here.
      row->Place = static_cast<int32_t>(rows.size()) + 1;
      row->MyPlayer = record->user_info().user_id() == User()->UserId();
      rows.push_back(row);
    }
  }
  // Place 0 is passed for a player without points, whatever the others have.
  DoPopulateUsers(std::move(rows), request.Type, request.Period, static_cast<double>(points),
                  points ? better + 1 : 0);
}

// Controller

ThemeDuelRatingController::ThemeDuelRatingController(Ref<ThemeDuelRatingModel> rating,
                                                     Ref<::RatingEvents> events)
    : RatingController(rating, std::move(events)), _rating(std::move(rating)) {}

void ThemeDuelRatingController::Send(const RatingRequestDto& request) {
  AddRequestToken(Service()->GetUserTdRating(request.Period))
      ->AddResultHandler({this, &ThemeDuelRatingController::HandleUserRating, request});
}

void ThemeDuelRatingController::HandleUserRating(AnswerToken<ProtoGetUserTDRatingAns>& token,
                                                 const RatingRequestDto& request) {
  // The first answer travels in the handler's bound arguments, so the controller stores nothing
  // between the two requests.
  AddRequestToken(Service()->GetAllUsersTdRating(request.Period))
      ->AddResultHandler({this, &ThemeDuelRatingController::HandleAllUsersRating, request, token.Result()});
}

void ThemeDuelRatingController::HandleAllUsersRating(AnswerToken<ProtoGetAllUsersTDRatingAns>& token,
                                                     const RatingRequestDto& request,
                                                     const Shared<ProtoGetUserTDRatingAns>& own) {
  _rating->PopulateThemeUsers(*own, token.Result(), request);
  Complete(request);
}

// Mediator

ThemeDuelRatingMediator::ThemeDuelRatingMediator(Ref<RatingModel> model, Ref<::RatingEvents> events,
                                                 const Ref<ThemeDuelRatingController>& controller)
    : UsersRatingViewMediator(std::move(model), std::move(events), controller,
                              controller->Rating()->ThemeRatingType()),
      _rating(controller->Rating()) {}

void ThemeDuelRatingMediator::SetupSubRatings() {
  View()->Description().SetTitle(_rating->GetTitle());
  View()->Description().SetDescription(_rating->GetDescription());
  RequestRatings();
}
