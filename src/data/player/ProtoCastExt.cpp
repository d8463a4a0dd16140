/*
 * Builds new messages by copying fields, so the results don't depend on the answer's lifetime.
 */
#include "data/player/ProtoCastExt.h"

#include "protocol/ModMain.pb.h"

using protocol::main::ProtoSkillsChangedEvt;

protocol::UserInfo ProtoCastExt::ToUserInfo(const protocol::main::ProtoGetUserInfoAns& answer) {
  protocol::UserInfo user;
  user.set_user_id(answer.user_id());
  user.set_nick(answer.nick());
  user.set_apr_id(answer.apr_id());
  user.set_level(answer.level());
  user.set_cult_id(answer.cult_id());
  user.set_rank_id(answer.rank_id());
  user.set_gender(answer.gender());
  // Makes an empty clan record present, so `has_clan_info` is true although there is no clan.
  user.mutable_clan_info();
  return user;
}

ProtoSkillsChangedEvt ProtoGetUserSkillsAnsExt::ToSkillChangedEvt(
    const protocol::main::ProtoGetUserSkillsAns& answer) {
  ProtoSkillsChangedEvt skills;
  // Checked first because `mutable_character` alone would mark a missing part as present, and
  // `UserSkillsData` would then replace known skills with empty ones.
  if (answer.has_character()) {
    *skills.mutable_character() = answer.character();
  }
  if (answer.has_items()) {
    *skills.mutable_items() = answer.items();
  }
  if (answer.has_medals()) {
    *skills.mutable_medals() = answer.medals();
  }
  return skills;
}
