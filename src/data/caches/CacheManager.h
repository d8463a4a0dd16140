#pragma once

#include "data/caches/ArtifactCache.h"
#include "data/caches/AudioClipCache.h"
#include "data/caches/ClanCache.h"
#include "data/caches/EndOfFrameAccumulativeCacheDataRequest.h"
#include "data/caches/UserCache.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "framework/app/GameManager.h"

/// What all features know of players, clans, sounds and items, for as long as a game runs.
class CacheManager final : public GameManager {
 public:
  using GameManager::GameManager;
  using UserRequests = EndOfFrameAccumulativeCacheDataRequest<uint64_t, Ref<UserData>>;

  const Ref<UserCacheBasicInfo>& UsersBasic() const { return _usersBasic; }
  const Ref<UserCache>& Users() const { return _users; }
  const Ref<ClanCache>& Clans() const { return _clans; }
  const Ref<::AudioClipCache>& AudioClipCache() const { return _audioClipCache; }
  /// From the player's first record on.
  const Ref<ArtifactCache>& Artifacts();

  /// For lists whose rows ask one by one: one request for all that is asked within this frame.
  Ref<UserRequests> GetEndOfFrameCacheRequestAccumulator(const Ref<ICache<uint64_t, Ref<UserData>>>& cache);

 private:
  void Start() override;
  void End() override;

  Ref<UserCacheBasicInfo> _usersBasic;
  Ref<UserCache> _users;
  Ref<ClanCache> _clans;
  Ref<::AudioClipCache> _audioClipCache;
  Ref<ArtifactCache> _artifacts;
  std::unordered_map<Ref<ICache<uint64_t, Ref<UserData>>>, Ref<UserRequests>> _requests;
};
