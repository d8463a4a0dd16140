#pragma once

namespace protocol {
class UserInfo;
namespace main {
class ProtoGetUserInfoAns;
class ProtoGetUserSkillsAns;
class ProtoSkillsChangedEvt;
}  // namespace main
}  // namespace protocol

// Records of players out of others that say the same.

namespace ProtoCastExt {

/// Without an isle, a clan and ratings.
protocol::UserInfo ToUserInfo(const protocol::main::ProtoGetUserInfoAns& answer);

}  // namespace ProtoCastExt

namespace ProtoGetUserSkillsAnsExt {

/// What the answer lacks the event lacks, too.
protocol::main::ProtoSkillsChangedEvt ToSkillChangedEvt(const protocol::main::ProtoGetUserSkillsAns& answer);

}  // namespace ProtoGetUserSkillsAnsExt
