#include "data/player/UserData.h"

#include "data/clans/ClanData.h"
#include "framework/TriggersAccumulator.h"
#include "protocol/ModMain.pb.h"

namespace {

/// Seconds over which changes are gathered.
constexpr float TRIGGER_DELAY = 0.1f;

}  // namespace

UserData::~UserData() = default;

Ref<UserData> UserData::Create(Shared<protocol::UserInfo> userInfo, const IDictProvider& provider) {
  auto user = Make<UserData>(std::move(userInfo));
  user->_apr = provider.WrappersStorage()->AprDicStorage->GetWrapper(user->_userInfo->apr_id());
  return user;
}

uint64_t UserData::UserId() const { return _userInfo->user_id(); }
const std::string& UserData::Nick() const { return _userInfo->nick(); }
uint32_t UserData::Level() const { return _userInfo->level(); }

void UserData::SetUserInfo(Shared<protocol::UserInfo> value) {
  const auto before = std::exchange(_userInfo, std::move(value));
  if (before && _userInfo && before->level() != _userInfo->level()) {
    OnUserLevelChangedEvent();
  }
}

void UserData::SetRawUserSkills(const protocol::main::ProtoSkillsChangedEvt& value) {
  if (!_rawUserSkills) {
    _rawUserSkills = std::make_shared<protocol::main::ProtoSkillsChangedEvt>();
  }
  if (value.has_character()) {
    *_rawUserSkills->mutable_character() = value.character();
  }
  if (value.has_items()) {
    *_rawUserSkills->mutable_items() = value.items();
  }
  if (value.has_medals()) {
    *_rawUserSkills->mutable_medals() = value.medals();
  }
  UserSkillsChangedEvent();
}

const Ref<TriggersAccumulator>& UserData::Triggers() {
  if (!_triggers) {
    _triggers = Make<TriggersAccumulator>(TRIGGER_DELAY);
  }
  return _triggers;
}
