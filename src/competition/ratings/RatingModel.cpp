/*
 * Turns the server's rating answers into rows and keeps them by rating type and period, one store
 * each for players, clans and cults. Where the answer has a place for whoever plays, a separate
 * own row is stored beside the list. The rest is derived from the static data: tabs, period and
 * cult filters, and the prizes that belong to a list. Populating the same type and period again
 * replaces the whole earlier list, own row included.
 */
#include "competition/ratings/RatingModel.h"

#include <algorithm>

#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "data/rows/DicIslesExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModRating.pb.h"

using namespace protocol::rating;
using protocol::dic::RatingKindTypeDic;
using protocol::dic::RatingPrizeDic;

namespace {

/// Of the player in an answer: he isn't in this ranking.
constexpr double NO_RATING = -1;

int64_t Points(double rating) {
  // Beyond these a cast means nothing.
  constexpr double MOST = 9e18;
  // The bound lies just below the int64_t maximum of about 9.22e18, so a rating of 1e20 becomes
  // 9e18 instead of overflowing. Fractions are cut off: 12.9 gives 12.
  return static_cast<int64_t>(std::clamp(rating, -MOST, MOST));
}

}  // namespace

RatingModel::RatingModel(Ref<UserData> user)
    : AbstractModel(std::move(user)),
      _dicts(Game::Instance()->Get<IDictProvider>()->D()),
      _userCache(Game::Instance()->Get<CacheManager>()->UsersBasic()) {}
RatingModel::~RatingModel() = default;

std::vector<Ref<TabBarItemData<>>> RatingModel::GetTabBarData() const {
  std::vector<Ref<TabBarItemData<>>> tabs;
  for (const auto& kind : _dicts->rating_kind_types()) {
    tabs.push_back(
        Make<TabBarItemData<>>(TextOf(kind, kind.TITLE), static_cast<uint32_t>(kind.kind_type_id())));
  }
  // The tabs go by id whatever the order of the table; tabs with equal ids would keep the table's
  // order.
  std::ranges::stable_sort(tabs, {}, [](const auto& tab) { return tab->Id; });
  return tabs;
}

// Filters

RatingModel::Filters RatingModel::UserPeriodFilterDatas() const {
  return CreatePeriodFilterDatas({TODAY, YESTERDAY, THIS_WEEK, LAST_WEEK, ALL_TIME});
}
RatingModel::Filters RatingModel::ClansPeriodFilterDatas() const {
  return CreatePeriodFilterDatas({TODAY, YESTERDAY, ALL_TIME});
}
RatingModel::Filters RatingModel::CultsPeriodFilterDatas() const {
  return CreatePeriodFilterDatas({THIS_WEEK, LAST_WEEK});
}

RatingModel::Filters RatingModel::CreatePeriodFilterDatas(std::initializer_list<Period> periods) const {
  Filters filters;
  for (const Period period : periods) {
    // A period that the static data lacks is left out, so there may be fewer filters than periods
    // asked for. The order is that of the caller's list.
    if (const auto row = DictExt::GetRatingTypeDic(_dicts, period)) {
      filters.push_back({.Title = TextOf(*row, row->TITLE), .Data = row});
    }
  }
  return filters;
}

RatingModel::Filters RatingModel::CultExtraFilterDatas() const {
  Filters filters;
  for (const auto& cult : _dicts->cults()) {
    filters.push_back({.Title = CultDicExt::GetTitle(cult),
                       .Data = cult.cult_id(),
                       .AssetId = CultDicExt::GetIcon64AssetId(cult)});
  }
  return filters;
}

RatingModel::Filters RatingModel::ClanCultExtraFilterDatas() const {
  Filters filters;
  for (const auto& clanCult : _dicts->clan_cults()) {
    const uint32_t id = clanCult.clan_cult_id();
    // A cult with the same id lends its title and icon; a clan cult without such a counterpart
    // uses its own. The filter's data is the same id either way.
    const auto cult = DictExt::GetCult(_dicts, id);
    filters.push_back(
        {.Title = cult ? CultDicExt::GetTitle(*cult) : ClanCultDicExt::GetTitle(clanCult),
         .Data = id,
         .AssetId = cult ? CultDicExt::GetIcon64AssetId(*cult) : ClanCultDicExt::GetIcon64AssetId(clanCult)});
  }
  return filters;
}

// Lists

void RatingModel::PopulateUsers(const Shared<ProtoGetUsersRatingAns>& answer, uint32_t type, Period period) {
  std::vector<Ref<UserInRatingListElementArgs>> rows;
  for (const auto& record : ShareRecords(answer, *answer->mutable_users())) {
    // Players without points are skipped and don't use up a place, as places are counted from the
    // rows kept: ratings of 50, 0 and 30 give places 1 and 2. The answer's order is taken as the
    // ranking; nothing is sorted here.
    if (record->rating_value() > 0) {
      const auto row = Make<UserInRatingListElementArgs>();
      // The user info sits inside the record, so the pointer shares the record's ownership and
      // keeps it alive for as long as the info is held.
      row->UserData = _userCache->GetData(Shared<protocol::UserInfo>(record, record->mutable_user_info()));
      row->Rating = static_cast<uint64_t>(Points(record->rating_value()));
      row->Place = static_cast<int32_t>(rows.size()) + 1;
      row->MyPlayer = record->user_info().user_id() == User()->UserId();
      rows.push_back(row);
    }
  }
  DoPopulateUsers(std::move(rows), type, period, answer->owner_rating(), answer->owner_place());
}

void RatingModel::DoPopulateUsers(std::vector<Ref<UserInRatingListElementArgs>> rows, uint32_t type,
                                  Period period, double userRating, int32_t userPlace) {
  Ref<UserInRatingListElementArgs> own;
  // Only exactly -1 means no own row. A rating of 0 still makes one, although `PopulateUsers`
  // leaves players with 0 out of the list. The place is the one from the answer, not one counted
  // from the rows.
  if (userRating != NO_RATING) {
    own = Make<UserInRatingListElementArgs>();
    own->UserData = User();
    own->Rating = static_cast<uint64_t>(Points(userRating));
    own->Place = userPlace;
  }
  _users.Set(type, period, {std::move(rows), own});
}

void RatingModel::PopulateClans(const Shared<ProtoGetClansRatingAns>& answer, uint32_t type, Period period) {
  const auto ownClan = User()->ClanData;
  std::vector<Ref<ClanInRatingListElementArgs>> rows;
  for (const auto& record : ShareRecords(answer, *answer->mutable_clans())) {
    // A position of 0 counts as not given and is filled in from the order, so the third clan gets
    // 3. This has to happen before the row is made from the record.
    if (!record->position()) {
      record->set_position(static_cast<uint32_t>(rows.size()) + 1);
    }
    rows.push_back(Make<ClanInRatingListElementArgs>(record, _dicts));
    rows.back()->MyClan = ownClan && rows.back()->ClanId() == ownClan->ClanId();
  }
  Ref<ClanInRatingListElementArgs> own;
  // Two things are needed for an own row: the player is in a clan, and that clan is rated in this
  // answer.
  if (ownClan && answer->owner_rating() != NO_RATING) {
    own = Make<ClanInRatingListElementArgs>();
    own->ClanData = ownClan;
    own->ExtraClanInfo = std::make_shared<ClanInRating>();
    // A negative place would wrap to a huge number in the unsigned cast. As 0 it counts as no
    // place, which the own row shows as "100+".
    own->ExtraClanInfo->set_position(static_cast<uint32_t>(std::max(answer->owner_place(), 0)));
    own->ExtraClanInfo->set_rating_value(answer->owner_rating());
  }
  _clans.Set(type, period, {std::move(rows), own});
}

void RatingModel::PopulateCults(const Shared<ProtoGetCultsRatingAns>& answer, uint32_t type, Period period) {
  std::vector<Ref<CultInRatingListElementArgs>> rows;
  for (const CultInRating& record : answer->cults()) {
    const auto row = Make<CultInRatingListElementArgs>();
    row->CultDic = DictExt::GetCult(_dicts, record.cult_id());
    row->Rating = Points(record.rating_value());
    // No cult is skipped, not even one that the static data lacks, so places follow the answer's
    // order without gaps.
    row->Place = static_cast<int32_t>(rows.size()) + 1;
    row->MyCult = record.cult_id() == User()->CultId();
    rows.push_back(row);
  }
  // Cults have no own row; the player's cult is only marked within the list, by `MyCult`.
  _cults.Set(type, period, {std::move(rows), {}});
}

RatingModel::Prizes RatingModel::GetPrizes(const RatingRequestDto& request) const {
  switch (request.KindType) {
    case RatingKindTypeDic::USER:
      return PrizesOf(_dicts->user_rating_prizes(), request);
    case RatingKindTypeDic::CLAN:
      return PrizesOf(_dicts->clan_rating_prizes(), request);
    default:
      return PrizesOf(_dicts->cult_rating_prizes(), request);
  }
}

RatingModel::Prizes RatingModel::PrizesOf(const google::protobuf::RepeatedPtrField<RatingPrizeDic>& table,
                                          const RatingRequestDto& request) const {
  Prizes prizes;
  for (const RatingPrizeDic& prize : table) {
    // The names cross over: the table's `kind_id` is compared with the request's `Type`, and its
    // `type_id` with the period. The request's `KindType` has already chosen the table in
    // `GetPrizes`.
    if (prize.kind_id() == request.Type && prize.type_id() == static_cast<uint32_t>(request.Period)) {
      prizes.push_back(PartOf(_dicts, prize));
    }
  }
  return prizes;
}

std::string RatingModel::GetPlaces(uint32_t lowerBound, uint32_t upperBound) {
  const std::string first = std::to_string(lowerBound);
  // Equal bounds are tested first, so 1 and 1 give "1", and even 0 and 0 give "0" rather than an
  // open end. 4 and 0 give "4+", 4 and 10 give "4-10".
  return upperBound == lowerBound ? first
         : upperBound == 0        ? first + "+"
                                  : first + "-" + std::to_string(upperBound);
}

std::string RatingModel::GetPlacesText(uint32_t lowerBound, uint32_t upperBound) {
  return StringExt::Replacer(GameLocalization::GetValue("RATINGS/PLACE_REWARD"),
                             {{"place", GetPlaces(lowerBound, upperBound)}});
}
