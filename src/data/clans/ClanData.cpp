/*
 * Wraps the record of a clan and resolves its ids to rows of the static data whenever a record is
 * set, so the getters need no tables. Flags are read from the record at each call, while
 * restrictions become countdowns of their own. For a fraction, cults are compared by hand and not
 * by id.
 */
#include "data/clans/ClanData.h"

#include "data/rows/DicIslesExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "framework/bus/EventSources.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"

namespace {

constexpr uint32_t CREDIT_DEBT = 2;

// Assigned during static initialisation, so that the event sources can get from a clan to its
// record.
const bool IS_DONE(EventSources::Get().ClanInfo = [](const world::ClanData& clan) {
  return clan.ClanInfo();
});

// The id under which the clan's cult row is looked up: a fraction with cult 5 gets the constant of
// the left hand, an ordinary clan with cult 5 keeps 5.
uint32_t ClanCultOf(const protocol::ClanInfo& clan) {
  if (!world::ClanData::GetIsFraction(clan.flags())) {
    return clan.cult_id();
  }
  return world::ClanData::IsPartOfLeftHandClan(clan.cult_id()) ? protocol::consts::CLAN_LEFT_HAND
                                                               : protocol::consts::CLAN_RIGHT_HAND;
}

}  // namespace

namespace world {

Ref<ClanData> ClanData::Create(Shared<protocol::ClanInfo> clanInfo, const Dicts& dicts) {
  auto clan = Make<ClanData>();
  clan->SetClanInfo(std::move(clanInfo), dicts);
  return clan;
}

ClanData::~ClanData() = default;

uint64_t ClanData::ClanId() const { return _clanInfo->clan_id(); }

// Rows and restrictions are rebuilt from the new record; `HeadUser` and `Golem` stay as they were.
void ClanData::SetClanInfo(Shared<protocol::ClanInfo> clanInfo, const Dicts& dicts) {
  _clanInfo = std::move(clanInfo);
  _clanCultDic = DictExt::GetClanCult(dicts, ClanCultOf(*_clanInfo));
  _cultDic = DictExt::GetCult(dicts, _clanInfo->cult_id());
  _clanLeagueDic = DictExt::GetClanLeagueDic(dicts, _clanInfo->league_info().league_id());
  _restrictions.clear();
  for (const auto& restriction : _clanInfo->restrictions()) {
    // The record has milliseconds left, the countdown takes seconds.
    _restrictions.push_back({DictExt::GetClanRestriction(dicts, restriction.restriction_id()),
                             Make<BackTime>(TimeUtils::MsToSec(restriction.backtimer()))});
  }
}

bool ClanData::IsFraction() const { return GetIsFraction(_clanInfo->flags()); }

bool ClanData::IsLeftHandClan() const { return GetIsLeftHandClan(_clanInfo->flags(), _clanInfo->cult_id()); }

bool ClanData::IsRightHandClan() const {
  return GetIsRightHandClan(_clanInfo->flags(), _clanInfo->cult_id());
}

// A fraction with cult 2 accepts 3, of the same hand, but not 5. An ordinary clan with cult 2
// accepts only 2.
bool ClanData::ContainsCult(uint32_t cultId) const {
  return cultId == _clanInfo->cult_id() ||
         (IsFraction() && IsPartOfLeftHandClan(cultId) == IsPartOfLeftHandClan(_clanInfo->cult_id()));
}

bool ClanData::HasCreditDebt() const { return _clanInfo->treasury_flags() & CREDIT_DEBT; }

// Changes the held record itself, so others who share it see the change: flags 6 without flag 2
// leave 4.
uint32_t ClanData::ClearTreasuryFlag(uint32_t flag) {
  _clanInfo->set_treasury_flags(_clanInfo->treasury_flags() & ~flag);
  return _clanInfo->treasury_flags();
}

Row<protocol::dic::ClanCultDic> ClanData::TryGetFractionCultDic() const {
  return IsFraction() ? _clanCultDic : Row<protocol::dic::ClanCultDic>();
}

std::string ClanData::GetClanCultIconAssetId() const {
  if (IsFraction()) {
    return _clanCultDic ? ClanCultDicExt::GetIcon64AssetId(*_clanCultDic) : "";
  }
  return _cultDic ? CultDicExt::GetIcon64AssetId(*_cultDic) : "";
}

// Expired entries are dropped on reading, so the returned list may shrink at a later call.
const std::vector<ClanCurseData>& ClanData::Restrictions() {
  std::erase_if(_restrictions, [](const ClanCurseData& curse) { return curse.BackTime->Backtime() <= 0; });
  return _restrictions;
}

Shared<const protocol::ResourceSet> ClanData::GetJoinPrice(uint32_t zigguratLevel, const Dicts& dicts) {
  const auto level = DictExt::GetZigguratLevelDic(dicts, zigguratLevel);
  return level ? PartOf(level, level->clan_join_price()) : Row<protocol::ResourceSet>();
}

}  // namespace world
