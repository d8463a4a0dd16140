/*
 * Fetches the season's ratings of clans and of heroes and turns them into rows for the lists. A
 * controller request brings an answer, the handler passes it to the model, and only then does an
 * event tell the views. Both ratings go through the same Read, which gives out places and scores
 * and picks the player's own row, while a small function for each kind adds the clan or the user.
 */
#include "competition/season/SeasonRatings.h"

#include <algorithm>

#include "data/caches/CacheManager.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/Collections.h"
#include "net/services/ColossusService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModColossus.pb.h"

using namespace protocol::colossus;

namespace {

// Keeps the order of the table, which becomes the order of the columns and of each row's scores.
RatingsModel::Categories Visible(const Dicts& dicts, const auto& table) {
  RatingsModel::Categories rows;
  for (const auto& row : table) {
    if (row.visible()) {
      rows.push_back(PartOf(dicts, row));
    }
  }
  return rows;
}

}  // namespace

// The categories and the limit are read from _dicts, which works because the class declares _dicts
// before them: members are initialised in the order of declaration, whatever the order of this
// list.
RatingsModel::RatingsModel(Ref<UserData> user)
    : AbstractModel(std::move(user)),
      _dicts(Game::Instance()->Get<IDictProvider>()->D()),
      _clanCategories(Visible(_dicts, _dicts->colossus_season_rating())),
      _userCategories(Visible(_dicts, _dicts->colossus_heroes_rating())),
      _maxRatingEntries(DictExt::GetIntParameter(_dicts, "rating_limit")) {}
RatingsModel::~RatingsModel() = default;

template <class Args, class Records, class Make>
RatingsModel::Rating<Args> RatingsModel::Read(const Records& records, const Categories& categories,
                                              const Make& make) const {
  Rating<Args> rating;
  for (const auto& record : records) {
    const Ref<Args> row = make(record);
    // Places come from the order of the records alone, so the answer has to be sorted already. The
    // size is taken before the row is added, which gives the first record place 1.
    row->Place = static_cast<int32_t>(rating.Rows.size()) + 1;
    row->PlaceText = std::to_string(row->Place);
    for (const auto& category : categories) {
      // Scores[i] belongs to categories[i], while type ids count from 1: with visible types 1 and
      // 3 a row takes the record's scores at 0 and 2.
      row->Scores.push_back(ValueAt(record->scores(), static_cast<int64_t>(category->type_id()) - 1));
    }
    rating.Rows.push_back(row);
  }
  const auto own = std::ranges::find_if(rating.Rows, [](const auto& row) { return row->IsMine; });
  if (own != rating.Rows.end()) {
    // Has to come before the erase, which makes the iterator invalid; this reference keeps the row
    // alive.
    rating.Own = *own;
    // With a limit of 100, place 100 stays in the list, while place 101 gets the text "100+" and
    // leaves Rows, remaining only as Own. Its number Place is still 101.
    if (rating.Own->Place > _maxRatingEntries) {
      rating.Own->PlaceText = std::to_string(_maxRatingEntries) + "+";
      rating.Rows.erase(own);
    }
  }
  return rating;
}

void RatingsModel::PopulateClanRatings(const Shared<ProtoGetSeasonRatingAns>& answer) {
  const uint64_t own = User()->ClanId();
  _clans = Read<ClanSeasonRatingsListElementArgs>(
      ShareRecords(answer, *answer->mutable_rating()), _clanCategories,
      [&](const Shared<protocol::colossus::ColossusRating>& record) {
        const auto row = ::Make<ClanSeasonRatingsListElementArgs>();
        row->ClanData = world::ClanData::Create({record, record->mutable_clan_info()}, _dicts);
        // An id of 0 means that the player has no clan; without the first test a record with clan
        // id 0 would then count as his.
        row->IsMine = own && row->ClanData->ClanId() == own;
        return row;
      });
}

void RatingsModel::PopulateUserRatings(const Shared<ProtoGetHeroesRatingAns>& answer) {
  const auto users = Game::Instance()->Get<CacheManager>()->UsersBasic();
  _users = Read<UserSeasonRatingsListElementArgs>(
      ShareRecords(answer, *answer->mutable_rating()), _userCategories,
      [&](const Shared<HeroesRating>& record) {
        const auto row = ::Make<UserSeasonRatingsListElementArgs>();
        // Protobuf's mutable accessor creates an empty message if the record has none, so the
        // pointer is never null.
        row->UserData = users->GetData(Shared<protocol::UserInfo>(record, record->mutable_user_info()));
        row->IsMine = row->UserData->UserId() == User()->UserId();
        return row;
      });
}

RatingsController::RatingsController(Ref<RatingsModel> model, Ref<RatingsEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<ColossusService>()) {}
RatingsController::~RatingsController() = default;

void RatingsController::GetClansRatings() {
  AddRequestToken(_service->GetSeasonRating(), {this, &RatingsController::GetClansRatings})
      ->AddResultHandler({this, &RatingsController::HandleClans});
}
void RatingsController::HandleClans(AnswerToken<ProtoGetSeasonRatingAns>& token) {
  // The model is filled before the event, because the listeners read their rows from it.
  Model()->PopulateClanRatings(token.Result());
  Events()->ClanRatingsRequestedEvent();
}

void RatingsController::GetUsersRatings() {
  AddRequestToken(_service->GetHeroesRating(), {this, &RatingsController::GetUsersRatings})
      ->AddResultHandler({this, &RatingsController::HandleUsers});
}
void RatingsController::HandleUsers(AnswerToken<ProtoGetHeroesRatingAns>& token) {
  Model()->PopulateUserRatings(token.Result());
  Events()->UserRatingsRequestedEvent();
}
