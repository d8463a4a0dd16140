/*
 * Keeps the player's membership as a clan id, an isle record, a treasury and the golem's data. The
 * id decides: while it is 0, `TryGetOwnClanIsleInfo()` gives nothing, and `IsHead()`,
 * `TryGetBuilding()` and `SetHead()` build on that. The setters raise none of the `ClansEvents`,
 * so telling listeners is left to the caller.
 */
#include "session/clans/ClansModel.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <string_view>

#include "data/caches/UserCacheBasicInfo.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/Debug.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModClanIsle.pb.h"

ClansModel::ClansModel(Ref<UserData> user, Ref<IDictProvider> dictionaries, Ref<IUserInfoWrapper> users)
    : AbstractModel(std::move(user)),
      _dictionaries(std::move(dictionaries)),
      _users(std::move(users)),
      _payer(Make<TreasuryPayer>()) {}
ClansModel::~ClansModel() = default;

void ClansModel::Dispose() {
  _payer->Dispose();
  AbstractModel::Dispose();
}

void ClansModel::SetTreasury(Ref<TreasuryData> treasury) {
  _treasury = std::move(treasury);
  // The payer is made once and only its source changes, so whoever holds it goes on with the next
  // clan's treasury.
  _payer->SetSource(_treasury);
}

bool ClansModel::IsHead() const {
  const auto isle = TryGetOwnClanIsleInfo();
  return isle && User() && isle->clan_owner_info().user_id() == User()->UserId();
}

Shared<ClansModel::IsleInformation> ClansModel::TryGetOwnClanIsleInfo() const {
  return _ownClanId ? _clanIsleInfo : Shared<IsleInformation>();
}

Shared<protocol::BuildingInfo> ClansModel::TryGetBuilding(protocol::consts::ClanBuildingTypes type) const {
  const auto isle = TryGetOwnClanIsleInfo();
  if (!isle) {
    return {};
  }
  auto& buildings = *isle->mutable_buildings();
  const auto found = std::ranges::find(buildings, static_cast<uint32_t>(type), &protocol::BuildingInfo::type);
  // The pointer shares ownership of the whole isle record, so the building stays valid when
  // `_clanIsleInfo` is replaced, but then it belongs to the older record.
  return found == buildings.end() ? Shared<protocol::BuildingInfo>()
                                  : Shared<protocol::BuildingInfo>(isle, &*found);
}

namespace {

/// The number with which the text begins.
template <class T>
std::optional<T> ReadNumber(std::string_view text) {
  T number{};
  // Reading stops at the first character that isn't part of the number, so "15,..." gives 15.
  // Empty text, another character in front or a number too large for `T` gives none.
  return std::from_chars(text.data(), text.data() + text.size(), number).ec == std::errc()
             ? std::optional(number)
             : std::nullopt;
}

/// `(900,15,...`: a counter, and what it has to reach.
std::optional<protocol::RestrictionInfo> ReadCondition(std::string_view text) {
  // Drops the bracket, so the text must not be empty; the caller has checked that.
  text.remove_prefix(1);
  const size_t comma = text.find(',');
  const auto trigger = ReadNumber<int32_t>(text.substr(0, comma));
  const auto bound = comma == text.npos ? std::nullopt : ReadNumber<int32_t>(text.substr(comma + 1));
  if (!trigger || !bound) {
    return {};
  }
  protocol::RestrictionInfo condition;
  condition.set_trigger_id(*trigger);
  condition.set_lower_bound(*bound);
  return condition;
}

}  // namespace

std::vector<protocol::RestrictionInfo> ClansModel::GetClanCreationRestrictions() const {
  constexpr std::string_view BETWEEN = "\",\"";
  const std::string text = DictExt::GetStringParameter(Dict(), "clan_create_conditions");
  std::string_view rest = text;
  // Drops the two opening characters; the loop then cuts at `BETWEEN`. From `["(900,15)","(7,3)"]`
  // come the pieces `(900,15)` and `(7,3)"]`, and the tail of the last is ignored because only its
  // leading numbers are read.
  rest.remove_prefix(std::min<size_t>(rest.size(), 2));
  std::vector<protocol::RestrictionInfo> conditions;
  while (!rest.empty()) {
    const size_t end = rest.find(BETWEEN);
    if (const std::string_view piece = rest.substr(0, end); !piece.empty()) {
      if (auto condition = ReadCondition(piece)) {
        conditions.push_back(std::move(*condition));
      } else {
        Debug::LogWarning("A condition for founding a clan can't be read: {0}", piece);
      }
    }
    rest.remove_prefix(end == rest.npos ? rest.size() : end + BETWEEN.size());
  }
  return conditions;
}

void ClansModel::SetOwnClanIsleInfo(Shared<IsleInformation> info) {
  _clanIsleInfo = std::move(info);
  // The id comes from the record, which must not be none, so both change together.
  _ownClanId = _clanIsleInfo->clan_info().clan_id();
  if (_users && _clanIsleInfo->has_golem_info()) {
    _golemUserData =
        _users->GetData(Shared<protocol::UserInfo>(_clanIsleInfo, _clanIsleInfo->mutable_golem_info()));
  }
}

void ClansModel::SetHead(const protocol::UserInfo& head) {
  if (const auto isle = TryGetOwnClanIsleInfo()) {
    // The old head's own record is part of the one that stands there: it must stay his.
    _clanIsleInfo = std::make_shared<IsleInformation>(*isle);
    *_clanIsleInfo->mutable_clan_owner_info() = head;
  }
}

void ClansModel::DissociateClanFromUser() {
  SetTreasury({});
  _clanIsleInfo = nullptr;
  _golemUserData = nullptr;
  _ownClanId = 0;
  // The user's own data name the clan too and have to be cleared with the rest.
  if (const auto user = User()) {
    user->ClanData = nullptr;
    user->UserInfo()->clear_clan_info();
  }
}
