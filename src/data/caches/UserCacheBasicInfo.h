#pragma once

#include "data/caches/AbstractCache.h"
#include "engine/Shared.h"

class IDictProvider;
class MainService;
class UserData;
namespace protocol {
class UserInfo;
}

class IUserInfoWrapper {
 public:
  /// The one object of this player, with the newer record.
  virtual Ref<UserData> GetData(const Shared<protocol::UserInfo>& userInfo) = 0;
  virtual std::vector<Ref<UserData>> GetData(const std::vector<Shared<protocol::UserInfo>>& userInfos) = 0;

 protected:
  ~IUserInfoWrapper() = default;
};

class IUserCache : public IUserInfoWrapper {
 public:
  /// For records that come without ratings: those that are known move over into the new record.
  virtual Ref<UserData> GetDataKeepRatings(const Shared<protocol::UserInfo>& userInfo) = 0;

 protected:
  ~IUserCache() = default;
};

/// All players that the client knows, one object for each: hand every record of a player through it. It also
/// fetches records by their ids.
class UserCacheBasicInfo final : public AbstractCache<uint64_t, Ref<UserData>>, public IUserCache {
 public:
  UserCacheBasicInfo(float ttl, Ref<IDictProvider> dictProvider, Ref<MainService> service);
  ~UserCacheBasicInfo() override;

  using AbstractCache::Find;
  using AbstractCache::GetData;
  Ref<UserData> GetData(const Shared<protocol::UserInfo>& userInfo) override;
  std::vector<Ref<UserData>> GetData(const std::vector<Shared<protocol::UserInfo>>& userInfos) override;
  Ref<UserData> GetDataKeepRatings(const Shared<protocol::UserInfo>& userInfo) override;
  void Dispose() override;

 private:
  /// Whom the server doesn't know stands in with nothing but the id.
  Task<std::vector<Ref<UserData>>> Fetch(std::vector<uint64_t> ids) override;

  Ref<IDictProvider> _dictProvider;
  Ref<MainService> _service;
};
