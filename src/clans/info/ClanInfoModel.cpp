/*
 * Holds what the tabs show of one clan and derives tabs, filters and prices from it. The player's
 * standing towards the clan is worked out once, in the constructor, and decides which tabs there
 * are. The clan's record arrives through SetIsleInfo and the members through PopulateMembers; the
 * record should come first, because the head's mark in the member list and the prices are read
 * from it. Static data is reached through the model of the player's own clan, which is kept for
 * that even when another clan is shown.
 */
#include "clans/info/ClanInfoModel.h"

#include <algorithm>
#include <cmath>

#include "clans/info/ClanMemberListElement.h"
#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/users/ClanInfoExt.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/managers/ClansManager.h"

using protocol::consts::BUILDING_ZIGGURAT;
using protocol::dic::UserRatingKindDic;

namespace {

// Compares clan ids first, so a player who heads some other clan still gets FOREIGN_CLAN here.
ClanInfoState StateOf(const Ref<UserData>& user, const ClansModel& clans, uint64_t clanId) {
  if (clans.OwnClanId() != clanId) {
    return ClanInfoState::FOREIGN_CLAN;
  }
  return user->IsClanHead() ? ClanInfoState::LEADER : ClanInfoState::MY_CLAN;
}

std::vector<SubFilterListElement::SubFilterData> UserRatings(const Dicts& dicts) {
  std::vector<Row<UserRatingKindDic>> kinds;
  for (const auto& kind : dicts->user_rating_kinds()) {
    kinds.push_back(PartOf(dicts, kind));
  }
  // Orders the filters by kind id instead of by their place in the table; kinds with equal ids
  // would keep their table order.
  std::ranges::stable_sort(kinds, {}, [](const auto& kind) { return kind->kind_id(); });
  std::vector<SubFilterListElement::SubFilterData> filters;
  for (const auto& kind : kinds) {
    filters.push_back({.IconAssetId = UserRatingKindDicExt::GetButton128AssetId(*kind),
                       .Label = UserRatingKindDicExt::GetTitle(*kind),
                       .Data = kind});
  }
  return filters;
}

}  // namespace

// Members are initialized in the order of their declaration, and `_clansModel` comes after all
// those that read the parameter `clansModel`. Moving it earlier in the class would leave the
// others with a moved-from reference.
ClanInfoModel::ClanInfoModel(Ref<UserData> user, Ref<::ClansModel> clansModel, uint64_t clanId)
    : AbstractModel(user),
      SubRatingsArgs(SubRatingsListArgs::OfUsers(clansModel->Dict())),
      UserRatingSubFilters(UserRatings(clansModel->Dict())),
      _clanId(clanId),
      _state(StateOf(user, *clansModel, clanId)),
      _clansModel(std::move(clansModel)) {}
// Defined here because ClanMemberListElementArgs, held in ClanMembers, is just forward-declared in
// the header.
ClanInfoModel::~ClanInfoModel() = default;

void ClanInfoModel::Dispose() {
  _clanOfficeData = nullptr;
  ClanMembers.clear();
  AbstractModel::Dispose();
}

const Dicts& ClanInfoModel::Dict() const { return _clansModel->Dict(); }

// Built on first use and then kept, so the rows stay those of the first call. As long as no row is
// found the list remains empty and the next call tries again.
const std::vector<FilterListElement::FilterData>& ClanInfoModel::FilterDatas() {
  if (_filterDatas.empty()) {
    for (const auto period :
         {protocol::rating::TODAY, protocol::rating::YESTERDAY, protocol::rating::ALL_TIME}) {
      // A period without a row in the static data is left out, so the list can have fewer than
      // three entries.
      if (const auto row = DictExt::GetRatingTypeDic(Dict(), period)) {
        _filterDatas.push_back({.Title = TextOf(*row, row->TITLE), .Data = row});
      }
    }
  }
  return _filterDatas;
}

TabBar::Records ClanInfoModel::GetTabBarItemData() const {
  using enum ClansManager::Tab;
  struct Tab {
    ClansManager::Tab Id;
    const char* Title;
    /// Who sees it.
    ClanInfoState From;
  };
  static constexpr Tab TABS[] = {{INFO, "CLANS/OFFICE/INFO", ClanInfoState::FOREIGN_CLAN},
                                 {MEMBERS, "CLANS/OFFICE/MEMBERS", ClanInfoState::FOREIGN_CLAN},
                                 {WARS, "CLANS/OFFICE/WARS", ClanInfoState::MY_CLAN},
                                 {RESUMES, "CLANS/OFFICE/RESUMES", ClanInfoState::LEADER},
                                 {TREASURY, "CLANS/OFFICE/TREASURY", ClanInfoState::MY_CLAN},
                                 {SQUAD, "CLANS/OFFICE/SQUAD", ClanInfoState::MY_CLAN},
                                 {CLASS, "WORLD_AXIS/OFFICE/CLASS", ClanInfoState::MY_CLAN}};
  TabBar::Records records;
  for (const Tab& tab : TABS) {
    // Relies on the numeric order of ClanInfoState, where each higher state sees what the lower
    // ones see. A foreign clan (1) gets INFO and MEMBERS; MY_CLAN (2) gets everything but RESUMES,
    // which needs 3; LEADER gets all seven. A new state must fit into this order.
    if (_state >= tab.From) {
      records.push_back(
          Make<TabBarItemData<>>(GameLocalization::GetValue(tab.Title), static_cast<uint32_t>(tab.Id)));
    }
  }
  return records;
}

// Without a record of the own clan, level 0 is looked up, and the row is whatever the static data
// has for that level.
Row<protocol::dic::ZigguratLevelDic> ClanInfoModel::ZigguratLevelDic() const {
  const auto isle = _clansModel->TryGetOwnClanIsleInfo();
  return DictExt::GetZigguratLevelDic(Dict(),
                                      isle ? ClanInfoExt::GetBuildingLevel(*isle, BUILDING_ZIGGURAT) : 0);
}

// Needs a non-null record, since it is dereferenced below. The cache manager may be absent; the
// office data is then created without a user cache.
void ClanInfoModel::SetIsleInfo(Shared<IsleInformation> isle) {
  const auto caches = Game::Find<CacheManager>();
  _clanOfficeData = ClanOfficeData::Create(isle, Dict(), caches ? caches->UsersBasic().Get() : nullptr);
  const uint64_t head = isle->clan_owner_info().user_id();
  // For the leader, his own current user record replaces the head's if the answer names no head
  // (id 0) or names him. If it names somebody else, that record stays, although `_state` remains
  // LEADER until the window is opened anew.
  if (_state == ClanInfoState::LEADER && (!head || head == User()->UserId())) {
    *isle->mutable_clan_owner_info() = *User()->UserInfo();
  }
}

// Replaces the whole list, so a repeated answer adds no duplicates. If SetIsleInfo has not run
// yet, `head` is 0 and nobody is marked as head; a later SetIsleInfo doesn't mark the members
// afterwards.
void ClanInfoModel::PopulateMembers(const Shared<protocol::clans::ProtoGetMembersListAns>& answer) {
  const auto users = Game::Instance()->Get<CacheManager>()->UsersBasic();
  const uint64_t head =
      _clanOfficeData ? _clanOfficeData->ClanIsleInformation->clan_owner_info().user_id() : 0;
  ClanMembers.clear();
  for (const auto& record : ShareRecords(answer, *answer->mutable_members())) {
    const auto member = Make<ClanMemberListElementArgs>();
    member->UserData = users->GetData(Shared<protocol::UserInfo>(record, record->mutable_i_user_info()));
    member->TodayRating.assign(record->i_today_rating().begin(), record->i_today_rating().end());
    member->YesterdayRating.assign(record->i_yesterday_rating().begin(), record->i_yesterday_rating().end());
    const uint64_t userId = member->UserData->UserId();
    // The test for a non-zero head keeps a member with user id 0 from being marked while the head
    // is unknown.
    member->IsHead = head && userId == head;
    member->IsMy = userId == User()->UserId();
    ClanMembers.push_back(member);
  }
  // The count follows the list just received, replacing what the office data held before.
  if (_clanOfficeData) {
    _clanOfficeData->MembersCount = static_cast<int32_t>(ClanMembers.size());
  }
}

// Depends on the ziggurat level of the shown clan, not of the own one. Gives an empty Money before
// the record has come or if the static data has no price for that level.
Money ClanInfoModel::GetJoinPrice() const {
  if (!_clanOfficeData) {
    return {};
  }
  const auto price = world::ClanData::GetJoinPrice(
      ClanInfoExt::GetBuildingLevel(*_clanOfficeData->ClanIsleInformation, BUILDING_ZIGGURAT), Dict());
  return price ? Money::FromResourceSet(*price) : Money();
}

// The price grows by a constant factor with each place beyond the initial count: place_price *
// multiplier ^ (capacity - initial). With 10 initial places, a multiplier of 2 and a capacity of
// 13, that is 2 ^ 3, eight times the base price; at a capacity of 10 it is the base price itself.
Money ClanInfoModel::GetAddVacancyPrice() const {
  if (!_clanOfficeData) {
    return {};
  }
  const int64_t places = _clanOfficeData->ClanIsleInformation->capacity();
  const int64_t more = places - DictExt::GetIntParameter(Dict(), "initial_place_count");
  return Money::FromResourceSet(DictExt::GetResourceSetParameter(Dict(), "place_price")) *
         std::pow(DictExt::GetIntParameter(Dict(), "place_price_multiplier"), static_cast<double>(more));
}
