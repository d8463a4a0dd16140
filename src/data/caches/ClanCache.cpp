/*
 * Fetches short clan records by id and answers with one for each id, in the order asked, whatever
 * the order of the server's answer. A failed request gives an empty list instead, so no stub is
 * made when the server was not heard.
 */
#include "data/caches/ClanCache.h"

#include "data/SharedRecords.h"
#include "framework/Completed.h"
#include "net/services/ClansService.h"
#include "protocol/ModClans.pb.h"

using protocol::ClanShortInfo;

ClanCache::ClanCache(float ttl, Ref<ClansService> clansService)
    : AbstractCache(ttl), _clansService(std::move(clansService)) {}

ClanCache::~ClanCache() = default;

Task<std::vector<Shared<ClanShortInfo>>> ClanCache::Fetch(std::vector<uint64_t> ids) {
  const auto token = _clansService->GetShortClansInfo(ids);
  if (!co_await Completed(token)) {
    co_return {};
  }
  const auto records = ShareRecords(token->Result(), *token->Result()->mutable_clans_info());
  std::vector<Shared<ClanShortInfo>> clans;
  for (const uint64_t id : ids) {
    // A dissolved clan is missing, wherever it stood.
    const auto found = std::ranges::find(records, id, [](const auto& record) { return record->clan_id(); });
    if (found != records.end()) {
      clans.push_back(*found);
      continue;
    }
    const auto unknown = std::make_shared<ClanShortInfo>();
    unknown->set_clan_id(id);
    unknown->set_clan_name("ClanNameStub_" + std::to_string(id));
    clans.emplace_back(unknown);
  }
  co_return clans;
}

void ClanCache::Dispose() {
  AbstractCache::Dispose();
  _clansService = nullptr;
}
