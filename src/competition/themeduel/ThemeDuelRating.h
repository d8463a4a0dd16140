#pragma once

#include "competition/ratings/RatingViewMediators.h"

namespace protocol::dic {
class ThemeDuelDic;
}
namespace protocol::rating {
class ProtoGetAllUsersTDRatingAns;
class ProtoGetUserTDRatingAns;
}  // namespace protocol::rating

/// Who has won most points in the event of theme duels.
class ThemeDuelRatingModel final : public RatingModel {
 public:
  /// Of the event that runs as the window opens; it may be none.
  ThemeDuelRatingModel(Ref<UserData> user, Row<protocol::dic::ThemeDuelDic> event);
  ~ThemeDuelRatingModel() override;

  /// The number of its only ranking.
  uint32_t ThemeRatingType() const;
  std::string GetTitle() const;
  std::string GetDescription() const;

  Filters UserPeriodFilterDatas() const override;
  Prizes GetPrizes(const RatingRequestDto& request) const override;

  /// The player always has a row, without a place if he has no points.
  void PopulateThemeUsers(const protocol::rating::ProtoGetUserTDRatingAns& own,
                          const Shared<protocol::rating::ProtoGetAllUsersTDRatingAns>& all,
                          const RatingRequestDto& request);

 private:
  const Row<protocol::dic::ThemeDuelDic> _event;
};

/// Asks first for the player's points, then for everybody's.
class ThemeDuelRatingController final : public RatingController {
 public:
  ThemeDuelRatingController(Ref<ThemeDuelRatingModel> rating, Ref<RatingEvents> events);

  const Ref<ThemeDuelRatingModel>& Rating() const { return _rating; }

 private:
  void Send(const RatingRequestDto& request) override;
  void HandleUserRating(AnswerToken<protocol::rating::ProtoGetUserTDRatingAns>& token,
                        const RatingRequestDto& request);
  void HandleAllUsersRating(AnswerToken<protocol::rating::ProtoGetAllUsersTDRatingAns>& token,
                            const RatingRequestDto& request,
                            const Shared<protocol::rating::ProtoGetUserTDRatingAns>& own);

  const Ref<ThemeDuelRatingModel> _rating;
};

class ThemeDuelRatingMediator final : public UsersRatingViewMediator {
 public:
  ThemeDuelRatingMediator(Ref<RatingModel> model, Ref<RatingEvents> events,
                          const Ref<ThemeDuelRatingController>& controller);

 private:
  void SetupSubRatings() override;

  const Ref<ThemeDuelRatingModel> _rating;
};
