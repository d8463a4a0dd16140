/*
 * Fills a tooltip that breaks a skill's value down by source. HandleDataChanged takes the amounts
 * from GetValues, which reads either a user's skill collections or a lone SkillData, then writes
 * the total and the bonus and calls AddRow for each source. AddRow makes the rows and keeps count
 * of them between calls, so the order of the calls decides which look a row gets.
 */
#include "views/tooltips/SkillToolTipInUserInfoView.h"

#include <fmt/format.h>

#include <stdexcept>

#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(SkillToolTipInUserInfoView);

using GameLocalization::GetValue;

namespace {

std::string Write(int64_t value) {
  return StringUtils::GetNumberStringWithSpaces(static_cast<double>(value));
}

// A skill that isn't in the collection yields a default-built SkillData, so GetValues needn't test
// each lookup for null.
SkillData Of(const SkillCollection& skills, int32_t id) {
  const SkillData* skill = skills.Find(id);
  return skill ? *skill : SkillData();
}

}  // namespace

SkillToolTipInUserInfoView::Values SkillToolTipInUserInfoView::GetValues() const {
  // A user takes precedence when a SkillData is set as well.
  if (const auto& user = Data().User) {
    const int32_t id = Data().SkillDic->skill_id();
    const UserSkillsData& skills = user->SkillsData();
    return {.total = Of(skills.TotalAbsoluteSkills(), id).AbsoluteValue,
            .bonus = Of(skills.BonusAbsoluteSkills(), id).AbsoluteValue,
            .bonusPercent = Of(skills.BonusRelativeSkills(), id).RelativeValue,
            .items = Of(skills.ItemsSkills(), id).AbsoluteValue,
            .medals = Of(skills.MedalSkills(), id).AbsoluteValue,
            .character = Of(skills.CharacterSkills(), id).AbsoluteValue};
  }
  // With no user there is nothing to split, so the whole amount is put down to the character and
  // the remaining amounts stay 0.
  if (const auto& skill = Data().SkillData) {
    return {.total = skill->AbsoluteValue, .character = skill->AbsoluteValue};
  }
  throw std::invalid_argument("No data for tooltip.");
}

void SkillToolTipInUserInfoView::HandleDataChanged() {
  const auto& dic = *Data().SkillDic;
  _title->SetText(UserSkillDicExt::GetTitle(dic));
  _description->SetText(UserSkillDicExt::GetDescription(dic));
  const Values values = GetValues();
  _total->GetObject().SetActive(values.total > 0);
  _total->SetText(
      StringExt::Replacer(GetValue("TOOL_TIP/SKILLS/TOTAL_ROW"), {{"value", Write(values.total)}}));
  _bonus->GetObject().SetActive(values.bonus > 0 || values.bonusPercent > 0);
  _bonus->SetText(StringExt::Replacer(
      GetValue("TOOL_TIP/SKILLS/BONUS_ROW"),
      {{"relative_value", fmt::format("+{}%", values.bonusPercent)}, {"value", Write(values.bonus)}}));
  _content->SetActive(values.items > 0 || values.medals > 0 || values.character > 0);
  AddRow("TOOL_TIP/SKILLS/CHARACTER_ROW", values.character);
  AddRow("TOOL_TIP/SKILLS/ARTIFACTS_ROW", values.items);
  AddRow("TOOL_TIP/SKILLS/MEDALS_AND_IMAGES_ROW", values.medals);
}

void SkillToolTipInUserInfoView::AddRow(const char* textKey, int64_t value) {
  if (value == 0) {
    return;
  }
  const auto row = _rowTemplate.Make(_content.Get());
  row->SetText(StringExt::Replacer(GetValue(textKey), {{"value", Write(value)}}));
  // The count is read before it grows: the first row sees 0 and takes _evenSprite, the second
  // _notEvenSprite. Sources of 0 return earlier and don't count, so the looks alternate without a
  // gap.
  row->GetRect().SetLook(_rowCount++ % 2 == 0 ? *_evenSprite : *_notEvenSprite);
}
