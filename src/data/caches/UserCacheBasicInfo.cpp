/*
 * Keeps a single object for each player: records from any source are merged into it by id, so all
 * holders see the newest one. Fetched records take the same way through `GetData` as those handed
 * in by callers.
 */
#include "data/caches/UserCacheBasicInfo.h"

#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "framework/Completed.h"
#include "net/services/MainService.h"
#include "protocol/ModMain.pb.h"

UserCacheBasicInfo::UserCacheBasicInfo(float ttl, Ref<IDictProvider> dictProvider, Ref<MainService> service)
    : AbstractCache(ttl), _dictProvider(std::move(dictProvider)), _service(std::move(service)) {}

UserCacheBasicInfo::~UserCacheBasicInfo() = default;

Ref<UserData> UserCacheBasicInfo::GetData(const Shared<protocol::UserInfo>& userInfo) {
  Ref<UserData> user = Find(userInfo->user_id());
  if (user) {
    user->SetUserInfo(userInfo);
  } else {
    user = UserData::Create(userInfo, *_dictProvider);
  }
  // Stored in both cases, also when the object was known and only its record changed.
  SetData(userInfo->user_id(), user);
  return user;
}

std::vector<Ref<UserData>> UserCacheBasicInfo::GetData(
    const std::vector<Shared<protocol::UserInfo>>& userInfos) {
  std::vector<Ref<UserData>> users;
  for (const auto& userInfo : userInfos) {
    users.push_back(GetData(userInfo));
  }
  return users;
}

// Writes into the record that was passed in, replacing any ratings it has. This must come before
// `GetData`, which exchanges the old record for the new one.
Ref<UserData> UserCacheBasicInfo::GetDataKeepRatings(const Shared<protocol::UserInfo>& userInfo) {
  if (const Ref<UserData> user = Find(userInfo->user_id())) {
    *userInfo->mutable_rating_places() = user->UserInfo()->rating_places();
    *userInfo->mutable_common_ratings() = user->UserInfo()->common_ratings();
  }
  return GetData(userInfo);
}

Task<std::vector<Ref<UserData>>> UserCacheBasicInfo::Fetch(std::vector<uint64_t> ids) {
  const auto token = _service->GetShortUserInfo(ids);
  // After `Dispose` there is no `_dictProvider` left, which `GetData` needs to create a user.
  if (!co_await Completed(token) || IsDisposed()) {
    co_return {};
  }
  const Shared<protocol::main::ProtoGetExtUsersInfoAns> answer = token->Result();
  for (auto& record : *answer->mutable_users()) {
    const auto user = GetData(Shared<protocol::UserInfo>(answer, record.mutable_user_info()));
    user->RefAccounts = ShareRecords(answer, *record.mutable_ref_accounts());
  }
  std::vector<Ref<UserData>> users;
  // Looked up by id, so the answer follows `ids`. A player missing from the server's answer but
  // known from before keeps his old record; only one who was never seen gets an empty one.
  for (const uint64_t id : ids) {
    Ref<UserData> user = Find(id);
    if (!user) {
      const auto unknown = std::make_shared<protocol::UserInfo>();
      unknown->set_user_id(id);
      user = GetData(Shared<protocol::UserInfo>(unknown));
    }
    users.push_back(std::move(user));
  }
  co_return users;
}

void UserCacheBasicInfo::Dispose() {
  AbstractCache::Dispose();
  _dictProvider = nullptr;
  _service = nullptr;
}
