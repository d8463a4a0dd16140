/*
 * Wraps a clan's isle record for display, building the clan's data and counting its members once,
 * at creation.
 */
#include "clans/office/ClanOfficeData.h"

#include "data/caches/UserCacheBasicInfo.h"
#include "framework/users/ClanInfoExt.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClanIsle.pb.h"

Ref<ClanOfficeData> ClanOfficeData::Create(Shared<IsleInformation> isle, const Dicts& dicts,
                                           IUserInfoWrapper* users) {
  const auto data = Make<ClanOfficeData>();
  data->ClanIsleInformation = std::move(isle);
  // Read through the member, since the parameter has been moved from. The inner records taken
  // below share ownership with this one.
  const auto& info = data->ClanIsleInformation;
  data->ClanData =
      world::ClanData::Create(Shared<protocol::ClanInfo>(info, info->mutable_clan_info()), dicts);
  data->MembersCount = ClanInfoExt::GetTotalMembersNum(info->clan_info());
  if (users && info->has_clan_owner_info()) {
    data->ClanData->HeadUser =
        users->GetData(Shared<protocol::UserInfo>(info, info->mutable_clan_owner_info()));
  }
  return data;
}

// Widened before subtracting, so that the result can't wrap: a capacity of 30 with 32 members
// gives -2.
int64_t ClanOfficeData::FreePlaces() const { return int64_t{ClanIsleInformation->capacity()} - MembersCount; }
