#pragma once

#include <map>

#include "competition/ratings/RatingRows.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "ui/filters/FilterListElement.h"
#include "ui/tabs/TabBarItemData.h"

class UserCacheBasicInfo;
namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
namespace protocol::dic {
class RatingPrizeDic;
enum RatingKindTypeDic_RatingKindType : int;
}  // namespace protocol::dic
namespace protocol::rating {
class ProtoGetClansRatingAns;
class ProtoGetCultsRatingAns;
class ProtoGetUsersRatingAns;
enum RatingPeriods : int;
}  // namespace protocol::rating

/// Names one list of the ratings.
struct RatingRequestDto {
  protocol::dic::RatingKindTypeDic_RatingKindType KindType{};
  /// One of the `UserRatingTypes`, `ClanRatingTypes` or `CultRatingTypes`.
  uint32_t Type = 0;
  protocol::rating::RatingPeriods Period{};

  bool operator==(const RatingRequestDto&) const = default;
};

/// The lists that have arrived, by rating and period.
template <class TArgs>
class RatingLists {
 public:
  struct List {
    std::vector<Ref<TArgs>> Rows;
    /// Of whoever plays, to be shown apart; none if he has no place in this ranking.
    Ref<TArgs> Own;
  };

  /// None before the answer has come.
  const List* Find(uint32_t type, protocol::rating::RatingPeriods period) const {
    const auto found = _lists.find({type, period});
    return found == _lists.end() ? nullptr : &found->second;
  }
  void Set(uint32_t type, protocol::rating::RatingPeriods period, List list) {
    _lists[{type, period}] = std::move(list);
  }

 private:
  std::map<std::pair<uint32_t, protocol::rating::RatingPeriods>, List> _lists;
};

/// What the ratings show. A list that has arrived once stays as long as the model, that is as long as its
/// window is open.
class RatingModel : public AbstractModel {
 public:
  using Period = protocol::rating::RatingPeriods;
  using Filters = std::vector<FilterListElement::FilterData>;
  using Prizes = std::vector<Row<protocol::dic::RatingPrizeDic>>;

  explicit RatingModel(Ref<UserData> user);
  ~RatingModel() override;

  const Dicts& Dict() const { return _dicts; }
  /// The kinds of ratings, by their ids.
  std::vector<Ref<TabBarItemData<>>> GetTabBarData() const;

  // Periods, with a `Row<RatingTypesDic>` as their data.

  virtual Filters UserPeriodFilterDatas() const;
  Filters ClansPeriodFilterDatas() const;
  Filters CultsPeriodFilterDatas() const;

  // Cults, with their ids as data: a `uint32_t`.

  Filters CultExtraFilterDatas() const;
  Filters ClanCultExtraFilterDatas() const;

  const RatingLists<UserInRatingListElementArgs>& Users() const { return _users; }
  const RatingLists<ClanInRatingListElementArgs>& Clans() const { return _clans; }
  const RatingLists<CultInRatingListElementArgs>& Cults() const { return _cults; }

  void PopulateUsers(const Shared<protocol::rating::ProtoGetUsersRatingAns>& answer, uint32_t type,
                     Period period);
  void PopulateClans(const Shared<protocol::rating::ProtoGetClansRatingAns>& answer, uint32_t type,
                     Period period);
  void PopulateCults(const Shared<protocol::rating::ProtoGetCultsRatingAns>& answer, uint32_t type,
                     Period period);

  /// Of this list's places.
  virtual Prizes GetPrizes(const RatingRequestDto& request) const;
  /// "4-10"; an upper bound of 0 is an open end.
  static std::string GetPlaces(uint32_t lowerBound, uint32_t upperBound);
  /// "For place 4-10".
  static std::string GetPlacesText(uint32_t lowerBound, uint32_t upperBound);

 protected:
  /// Stores a list of players, with the row of whoever plays; a rating of -1 means that he has none.
  void DoPopulateUsers(std::vector<Ref<UserInRatingListElementArgs>> rows, uint32_t type, Period period,
                       double userRating, int32_t userPlace);
  /// The rows of a table that belong to this list.
  Prizes PrizesOf(const google::protobuf::RepeatedPtrField<protocol::dic::RatingPrizeDic>& table,
                  const RatingRequestDto& request) const;
  Filters CreatePeriodFilterDatas(std::initializer_list<Period> periods) const;
  /// Turns records of players into those that the client shows.
  UserCacheBasicInfo& UserCache() const { return *_userCache; }

 private:
  Dicts _dicts;
  Ref<UserCacheBasicInfo> _userCache;
  RatingLists<UserInRatingListElementArgs> _users;
  RatingLists<ClanInRatingListElementArgs> _clans;
  RatingLists<CultInRatingListElementArgs> _cults;
};

class RatingEvents : public AbstractMVCEvents {
 public:
  /// This list is in the model now.
  Event<const RatingRequestDto&> RatingsDataReceivingCompleteEvent;
};
