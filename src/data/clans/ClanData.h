#pragma once

#include "data/tables/Row.h"

class UserData;
namespace protocol {
class ClanInfo;
}

namespace world {

/// A clan as all features show it.
class ClanData final : public Object {
 public:
  /// The record is held, not copied.
  static Ref<ClanData> Create(Shared<protocol::ClanInfo> clanInfo, const Dicts& dicts);

  uint64_t ClanId() const;
  const Shared<protocol::ClanInfo>& ClanInfo() const { return _clanInfo; }
  /// A newer record of this clan.
  void SetClanInfo(Shared<protocol::ClanInfo> clanInfo, const Dicts& dicts);

  /// Set by whoever learns them. The users cache keeps them: the head's own record leads here.
  Weak<UserData> HeadUser;
  Weak<UserData> Golem;

 private:
  Shared<protocol::ClanInfo> _clanInfo;
};

}  // namespace world
