#pragma once

#include "data/caches/AbstractCache.h"
#include "engine/Shared.h"

class ClansService;
namespace protocol {
class ClanShortInfo;
}

/// Short records of clans, for their names. One that the server doesn't know is called "ClanNameStub_7".
class ClanCache final : public AbstractCache<uint64_t, Shared<protocol::ClanShortInfo>> {
 public:
  ClanCache(float ttl, Ref<ClansService> clansService);
  ~ClanCache() override;
  void Dispose() override;

 private:
  Task<std::vector<Shared<protocol::ClanShortInfo>>> Fetch(std::vector<uint64_t> ids) override;

  Ref<ClansService> _clansService;
};
