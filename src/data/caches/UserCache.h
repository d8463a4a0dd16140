#pragma once

#include <memory>

#include "data/caches/AbstractCache.h"

class ClanIsleService;
class IDictProvider;
class MainService;
class UserCacheBasicInfo;
class UserData;

/// Players with all that a profile shows: also their clan, skills, counters and medals. The objects are those
/// of the basic cache.
class UserCache final : public AbstractCache<uint64_t, Ref<UserData>> {
 public:
  UserCache(float ttl, Ref<UserCacheBasicInfo> userCache, Ref<IDictProvider> dictProvider,
            Ref<MainService> service, Ref<ClanIsleService> clanIsleService);
  ~UserCache() override;
  void Dispose() override;

 private:
  Task<std::vector<Ref<UserData>>> Fetch(std::vector<uint64_t> ids) override;
  /// One request after the other. Counts itself in `complete` if all were answered.
  Task<> Collect(Ref<UserData> user, std::shared_ptr<size_t> complete);
  Task<bool> CollectClan(Ref<UserData> user);

  Ref<UserCacheBasicInfo> _userCache;
  Ref<IDictProvider> _dictProvider;
  Ref<MainService> _service;
  Ref<ClanIsleService> _clanIsleService;
};
