#pragma once

#include "data/clans/ClanData.h"

class IUserInfoWrapper;
namespace protocol::clanIsle {
class ProtoGetIsleInfoAns_ClanIsleInformation;
}

/// A clan as its window shows it.
class ClanOfficeData final : public Object {
 public:
  using IsleInformation = protocol::clanIsle::ProtoGetIsleInfoAns_ClanIsleInformation;

  /// The record is held, not copied. `users` learns the head, if it tells of one.
  static Ref<ClanOfficeData> Create(Shared<IsleInformation> isle, const Dicts& dicts,
                                    IUserInfoWrapper* users);

  /// How many more it could take in; below 0 if it has too many.
  int64_t FreePlaces() const;

  Shared<IsleInformation> ClanIsleInformation;
  Ref<world::ClanData> ClanData;
  int32_t MembersCount = 0;
};
