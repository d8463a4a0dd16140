/*
 * Compares two players skill by skill and in sum. SkillsComparer makes a row for each skill of the
 * left player, adds up both weighted totals on the way and hands them to the power bars. Rows and
 * bars share MarkOf, whose result picks sprites, colours, looks and verdicts by position, so the
 * authored lists have to follow the order of ComparedMark.
 */
#include "competition/duels/SkillsComparer.h"

#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "engine/motion/Tween.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(SkillCompareRow);
COMPONENT(SkillsComparer);
COMPONENT(SkillsComparerPowerBars);

namespace {

// The result is an index: 3 against 5 gives 0, 5 against 5 gives 1, and 5 against 3 gives 2.
template <class T>
size_t MarkOf(T value, T other) {
  return static_cast<size_t>(value < other   ? ComparedMark::LESS
                             : other < value ? ComparedMark::GREATER
                                             : ComparedMark::EQUAL);
}

}  // namespace

void SkillsComparer::Init(const SkillCollection& leftSkills, const SkillCollection& rightSkills,
                          const Dicts& dicts) {
  for (const auto& row : _content->Children()) {
    row->Destroy();
  }
  float left = 0;
  float right = 0;
  int32_t index = 0;
  // The left player's skills lead: one that only the right player has gets no row and adds nothing
  // to his total, while one he lacks counts as 0 for him.
  for (const auto& [id, skill] : leftSkills) {
    const auto other = rightSkills.Find(id);
    const int64_t otherValue = other ? other->AbsoluteValue : 0;
    const auto dic = DictExt::GetUserSkillDic(dicts, id);
    left += dic->item_cmp_coeff() * static_cast<float>(skill.AbsoluteValue);
    right += dic->item_cmp_coeff() * static_cast<float>(otherValue);
    const auto row = _rowTemplate.Make(_content.Get());
    row->Init(UserSkillDicExt::GetIconAssetId(*dic), UserSkillDicExt::GetTitle(*dic), skill.AbsoluteValue,
              otherValue);
    row->SetIndex(index++);
  }
  _powerBars->Init(left, right);
}

void SkillCompareRow::Init(const std::string& iconAssetId, const std::string& title, int64_t leftValue,
                           int64_t rightValue) {
  _icon->SetAssetId(iconAssetId);
  _title->SetText(title);
  ShowSide(*_leftStatus, *_leftValue, leftValue, rightValue);
  ShowSide(*_rightStatus, *_rightValue, rightValue, leftValue);
}

void SkillCompareRow::ShowSide(Image& status, Text& text, int64_t value, int64_t other) {
  const size_t mark = MarkOf(value, other);
  status.SetSprite((*_marks)[mark]);
  text.SetText(StringUtils::GetNumberStringWithSpaces(static_cast<double>(value)));
  text.SetColor((*_colors)[mark]);
}

void SkillCompareRow::SetIndex(int32_t index) { GetRect().SetLook(index % 2 ? "" : *_lighBg); }

void SkillsComparerPowerBars::Init(float leftValue, float rightValue) {
  ShowSide(*_leftBar, *_leftIcon, leftValue, rightValue);
  ShowSide(*_rightBar, *_rightIcon, rightValue, leftValue);
  _verdict->SetText(GameLocalization::GetValue((*_verdicts)[MarkOf(leftValue, rightValue)]));
}

void SkillsComparerPowerBars::ShowSide(SceneObject& bar, Image& icon, float value, float other) {
  const size_t mark = MarkOf(value, other);
  icon.SetSprite((*_marks)[mark]);
  bar.GetRect().SetLook((*_looks)[mark]);
  const float all = value + other;
  // With both at 0 the bars split evenly instead of dividing by zero. Sizes from 100 to 300 and
  // strengths of 30 and 10 give shares of 0.75 and 0.25, so widths of 250 and 150.
  const float share = all > 0 ? value / all : 0.5f;
  // Drops a running animation, so that two don't pull at the same width after another Init.
  Tween::KillAll(bar);
  Tween::Width(bar, *_minBarSize + (*_maxBarSize - *_minBarSize) * share, 0.5f);
}
