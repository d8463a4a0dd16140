#pragma once

#include <string>
#include <vector>

#include "data/tables/DictWrappers.h"

class TriggersAccumulator;
namespace protocol {
class RefAccountInfo;
class UserInfo;
namespace main {
class MedalInfo;
class ProtoSkillsChangedEvt;
}  // namespace main
}  // namespace protocol
namespace world {
class ClanData;
}

/// A player: whoever plays on this device, and everybody whom the client shows. The users cache keeps one
/// object for each, so "the same player" is the same object.
class UserData final : public Object {
 public:
  /// The record is held, not copied.
  static Ref<UserData> Create(Shared<protocol::UserInfo> userInfo, const IDictProvider& provider);
  explicit UserData(Shared<protocol::UserInfo> userInfo) : _userInfo(std::move(userInfo)) {}
  ~UserData() override;

  uint64_t UserId() const;
  const std::string& Nick() const;
  uint32_t Level() const;
  const Ref<AprDicWrapper>& Apr() const { return _apr; }

  const Shared<protocol::UserInfo>& UserInfo() const { return _userInfo; }
  /// For the users cache: a newer record of this player.
  void SetUserInfo(Shared<protocol::UserInfo> value);

  /// What a message lacks stays as it was.
  void SetRawUserSkills(const protocol::main::ProtoSkillsChangedEvt& value);
  /// None before the first message.
  const Shared<protocol::main::ProtoSkillsChangedEvt>& RawUserSkills() const { return _rawUserSkills; }
  /// The player's counters.
  const Ref<TriggersAccumulator>& Triggers();

  // The users cache fills these in.

  std::vector<Shared<protocol::main::MedalInfo>> Medals;
  bool HideMedals = false;
  bool HideAprs = false;
  /// The accounts by which the player logs in.
  std::vector<Shared<protocol::RefAccountInfo>> RefAccounts;
  Ref<world::ClanData> ClanData;

  Event<> OnUserLevelChangedEvent;
  Event<> UserSkillsChangedEvent;

 private:
  Shared<protocol::UserInfo> _userInfo;
  Ref<AprDicWrapper> _apr;
  Shared<protocol::main::ProtoSkillsChangedEvt> _rawUserSkills;
  Ref<TriggersAccumulator> _triggers;
};
