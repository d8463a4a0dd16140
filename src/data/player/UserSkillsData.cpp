/*
 * Merges each message into the last known skills and works out all sums anew. A source that the
 * message contains replaces the old one as a whole. The sums need character, items and medals
 * together; until then only the raw data is kept.
 */
#include "data/player/UserSkillsData.h"

#include <algorithm>

#include "framework/Debug.h"
#include "protocol/ModMain.pb.h"

using protocol::main::ProtoSkillsChangedEvt;

void UserSkillsData::SetRawData(const ProtoSkillsChangedEvt& value) {
  // Works on a copy, so that holders of the earlier `RawData` don't see it change.
  auto data = std::make_shared<ProtoSkillsChangedEvt>(_rawData ? *_rawData : ProtoSkillsChangedEvt());
  if (value.has_character()) {
    *data->mutable_character() = value.character();
  }
  if (value.has_items()) {
    *data->mutable_items() = value.items();
  }
  if (value.has_medals()) {
    *data->mutable_medals() = value.medals();
  }
  // Stored before the check, so that later messages can add the missing sources.
  _rawData = data;
  if (!data->has_medals() || !data->has_character() || !data->has_items()) {
    Debug::LogError("UserSkillsData error, {0} skills is null", !data->has_medals()      ? "Medals"
                                                                : !data->has_character() ? "Character"
                                                                                         : "Items");
    return;
  }

  const auto collect = [](const protocol::main::UserSkillsModifier& source) {
    return SkillCollection(source.absolute()) + SkillCollection(source.relative());
  };
  _characterSkills = collect(data->character());
  _itemsSkills = collect(data->items());
  _medalSkills = collect(data->medals());
  const SkillCollection all = _characterSkills + _itemsSkills + _medalSkills;
  _bonusRelativeSkills = all.GetRelative();
  _bonusAbsoluteSkills = all.GetAbsolute();
  // The relative values are percentages: an absolute 200 with a relative 15 gives 200 * 15 * 0.01
  // = 30 here, and 230 in the total.
  _bonusAbsoluteSkills.MultiplyThisAbsoluteByRelative(_bonusRelativeSkills).MultiplyByFloat(0.01f);
  _totalAbsoluteSkills = all.GetAbsolute() + _bonusAbsoluteSkills;
  // Only the total is raised to 0; the sources and the bonus may stay negative.
  for (auto& [id, skill] : _totalAbsoluteSkills) {
    skill.AbsoluteValue = std::max<int64_t>(skill.AbsoluteValue, 0);
  }
}
