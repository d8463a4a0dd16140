/*
 * Writes an effect's title, description, level and remaining time into the tooltip's text fields.
 * Setting the effect that is already shown does nothing.
 */
#include "combat/panels/CombatLongEffectToolTipView.h"

#include "data/rows/DicItemsExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "protocol/DicItems.pb.h"

COMPONENT(CombatLongEffectToolTipItemView);
COMPONENT(CombatLongEffectToolTipView);

void CombatLongEffectToolTipItemView::SetData(const Ref<EffectData>& value) {
  if (value == _data) {
    return;
  }
  _data = value;
  // With no effect the old texts stay, but since the empty value is remembered, the same effect is
  // written anew when it comes back.
  if (!_data) {
    return;
  }
  const auto fill = [](const char* key, const std::string& text) {
    return StringExt::Replacer(GameLocalization::GetValue(key), {{"value", text}});
  };
  // A stack of 3 adds "(x3)" to the title, a single effect adds nothing.
  const std::string stack =
      _data->CurrentStackSize > 1 ? "(x" + std::to_string(_data->CurrentStackSize) + ")" : "";
  _title->SetText(EffectDictExt::GetTitle(*_data->EffectDic) + stack);
  _description->SetText(_data->Description());
  _level->SetText(fill("LEVEL_WHIT_VALUE", std::to_string(_data->EffectLevelDic->level())));
  // Time in seconds takes precedence; the turns left are shown only when it is 0.
  const uint32_t seconds = _data->CurrentDuration();
  _turns->SetText(
      seconds > 0
          ? fill("TOOL_TIP/LONG_EFFECT/TIME_DURATION_WHIT_VALUE", TimeUtils::Format(seconds))
          : fill("TOOL_TIP/LONG_EFFECT/TURN_STEPS_DURATION_WHIT_VALUE", std::to_string(_data->LeftTurns)));
}
