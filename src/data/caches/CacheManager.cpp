/*
 * Builds the shared caches at the start, the basic user cache before the full one, which is made
 * on top of it. The item cache waits for its first use, because it needs the record of the
 * logged-in player. User requests of one frame for the same cache meet in one accumulator.
 */
#include "data/caches/CacheManager.h"

#include <limits>

#include "data/items/ArtifactData.h"
#include "data/login/AuthData.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/GameManagers.h"
#include "net/services/ClanIsleService.h"
#include "net/services/ClansService.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"

namespace {

// In seconds.
constexpr float USERS_TTL = 120;
constexpr float CLANS_TTL = 500;

// The call runs during static initialisation; the flag only gives it a place to stand.
const bool IS_KNOWN = GameManagers::Add<CacheManager>("CacheManager");

}  // namespace

void CacheManager::Start() {
  const auto dicts = Game()->Get<IDictProvider>();
  const auto service = ServiceFactory::GetService<MainService>();
  _usersBasic = Make<UserCacheBasicInfo>(USERS_TTL, dicts, service);
  _users =
      Make<UserCache>(USERS_TTL, _usersBasic, dicts, service, ServiceFactory::GetService<ClanIsleService>());
  _clans = Make<ClanCache>(CLANS_TTL, ServiceFactory::GetService<ClansService>());
  // Sounds stay.
  _audioClipCache = Make<::AudioClipCache>(std::numeric_limits<float>::max());
  ReportReady();
}

// The user found at the first call stays in the cache until `End`, so his record must already be
// in `_usersBasic` by then.
const Ref<ArtifactCache>& CacheManager::Artifacts() {
  if (!_artifacts) {
    _artifacts = Make<ArtifactCache>(_usersBasic->Find(Game()->Login().AuthData()->UserId),
                                     Game()->Get<IDictProvider>());
  }
  return _artifacts;
}

Ref<CacheManager::UserRequests> CacheManager::GetEndOfFrameCacheRequestAccumulator(
    const Ref<ICache<uint64_t, Ref<UserData>>>& cache) {
  // An accumulator made in frame 10 serves all calls of frame 10; a call in frame 11 replaces it.
  Ref<UserRequests>& requests = _requests[cache];
  if (!requests || requests->FrameIndex() != Time::Frame()) {
    requests = Make<UserRequests>(cache);
  }
  return requests;
}

void CacheManager::End() {
  for (const Ref<Object>& cache :
       std::initializer_list<Ref<Object>>{_users, _usersBasic, _clans, _artifacts}) {
    if (cache) {
      cache->Dispose();
    }
  }
  _users = nullptr;
  _clans = nullptr;
  _artifacts = nullptr;
  _requests.clear();
}
