#include "data/clans/ClanData.h"

#include "framework/bus/EventSources.h"
#include "protocol/Common.pb.h"

namespace {

const bool IS_DONE(EventSources::Get().ClanInfo = [](const world::ClanData& clan) {
  return clan.ClanInfo();
});

}  // namespace

namespace world {

Ref<ClanData> ClanData::Create(Shared<protocol::ClanInfo> clanInfo, const Dicts& dicts) {
  auto clan = Make<ClanData>();
  clan->SetClanInfo(std::move(clanInfo), dicts);
  return clan;
}

uint64_t ClanData::ClanId() const { return _clanInfo->clan_id(); }

void ClanData::SetClanInfo(Shared<protocol::ClanInfo> clanInfo, const Dicts&) {
  _clanInfo = std::move(clanInfo);
}

}  // namespace world
