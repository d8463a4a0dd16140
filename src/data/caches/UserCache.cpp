/*
 * Completes players for the profile: it takes their objects from the basic cache and then fills in
 * clan, skills, counters and medals by further requests. One routine runs for each player, and
 * within it the requests follow one another. A shared counter tells at the end whether all players
 * were completed; if not, the whole batch is answered with an empty list. Because every wait may
 * outlast the cache, disposal is checked before results are stored.
 */
#include "data/caches/UserCache.h"

#include "data/caches/UserCacheBasicInfo.h"
#include "data/clans/ClanData.h"
#include "data/player/ProtoCastExt.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "framework/Completed.h"
#include "framework/TriggersAccumulator.h"
#include "net/services/ClanIsleService.h"
#include "net/services/MainService.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModMain.pb.h"

UserCache::UserCache(float ttl, Ref<UserCacheBasicInfo> userCache, Ref<IDictProvider> dictProvider,
                     Ref<MainService> service, Ref<ClanIsleService> clanIsleService)
    : AbstractCache(ttl),
      _userCache(std::move(userCache)),
      _dictProvider(std::move(dictProvider)),
      _service(std::move(service)),
      _clanIsleService(std::move(clanIsleService)) {}

UserCache::~UserCache() = default;

Task<std::vector<Ref<UserData>>> UserCache::Fetch(std::vector<uint64_t> ids) {
  const auto basic = Make<CompletionSource<std::vector<Ref<UserData>>>>();
  // Turns the callback into something to await. It may be called at once, if all are fresh, which
  // the completion source allows for.
  _userCache->GetData([basic](int64_t, const std::vector<Ref<UserData>>& users) { basic->Complete(users); },
                      ids);
  const std::vector<Ref<UserData>> known = co_await basic->Result();
  if (IsDisposed()) {
    co_return {};
  }
  // The answer has an order of its own.
  std::vector<Ref<UserData>> users;
  for (const uint64_t id : ids) {
    // The result of the search is dereferenced unchecked, so the basic cache must answer with a
    // user for every id, also for those the server doesn't know.
    users.push_back(*std::ranges::find(known, id, [](const auto& user) { return user->UserId(); }));
  }
  // Shared with the routines, each of which adds one when it gets to its end. With three players,
  // one of whose medals requests fails, it stays at 2 and the batch is dropped, though the objects
  // keep what had arrived.
  const auto complete = std::make_shared<size_t>(0);
  std::vector<Ref<Routine>> collections;
  for (const auto& user : users) {
    collections.push_back(Routine::Start(Collect(user, complete)));
  }
  for (const auto& collection : collections) {
    co_await collection;
  }
  if (*complete != users.size()) {
    co_return {};
  }
  co_return users;
}

// `user` is taken by value so that the coroutine holds a reference of its own across the waits.
// Any early return leaves the player uncounted.
Task<> UserCache::Collect(Ref<UserData> user, std::shared_ptr<size_t> complete) {
  if (user->UserInfo()->has_clan_info() && !co_await CollectClan(user)) {
    co_return;
  }
  const auto skills = _service->GetUserSkills(user->UserId());
  if (!co_await Completed(skills) || IsDisposed()) {
    co_return;
  }
  user->SetRawUserSkills(ProtoGetUserSkillsAnsExt::ToSkillChangedEvt(*skills->Result()));

  const auto stats = _service->GetUserStats(user->UserId());
  if (!co_await Completed(stats) || IsDisposed()) {
    co_return;
  }
  user->Triggers()->Update(ShareRecords(stats->Result(), *stats->Result()->mutable_triggers()));

  const auto medals = _service->GetUserMedals(user->UserId());
  if (!co_await Completed(medals) || IsDisposed()) {
    co_return;
  }
  user->Medals = ShareRecords(medals->Result(), *medals->Result()->mutable_medals());
  user->HideMedals = medals->Result()->hide_medals();
  user->HideAprs = medals->Result()->hide_aprs();
  ++*complete;
}

// False means that the request failed or the cache was disposed of, which makes `Collect` give up
// on this player. An answer without a clan counts as success.
Task<bool> UserCache::CollectClan(Ref<UserData> user) {
  const auto token =
      _clanIsleService->GetClanIsleInfo(user->UserInfo()->clan_info().clan_id(),
                                        protocol::clanIsle::ProtoGetIsleInfoCmd::NEED_CLAN_HEAD_USER_INFO);
  if (!co_await Completed(token) || IsDisposed()) {
    co_return false;
  }
  const auto& answer = token->Result();
  // Without a clan of this id the player is still worth showing.
  if (answer->error_code() != 0 || !answer->has_clan_isle_info()) {
    co_return true;
  }
  auto& isle = *answer->mutable_clan_isle_info();
  // Points into the answer and shares its ownership, so the whole answer lives as long as the
  // clan's record is held.
  const Shared<protocol::ClanInfo> clan(answer, isle.mutable_clan_info());
  // An existing object is updated in place, so whoever holds it sees the new record.
  if (user->ClanData) {
    user->ClanData->SetClanInfo(clan, _dictProvider->D());
  } else {
    user->ClanData = world::ClanData::Create(clan, _dictProvider->D());
  }
  if (isle.has_clan_owner_info()) {
    user->ClanData->HeadUser =
        _userCache->GetData(Shared<protocol::UserInfo>(answer, isle.mutable_clan_owner_info()));
  }
  if (isle.has_golem_info()) {
    user->ClanData->Golem =
        _userCache->GetData(Shared<protocol::UserInfo>(answer, isle.mutable_golem_info()));
  }
  co_return true;
}

void UserCache::Dispose() {
  AbstractCache::Dispose();
  _userCache = nullptr;
  _dictProvider = nullptr;
  _service = nullptr;
  _clanIsleService = nullptr;
}
