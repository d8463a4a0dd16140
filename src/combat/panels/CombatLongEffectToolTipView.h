/*
 * Declares a tooltip for a lasting effect in two layers: the outer view receives the data from the
 * tooltip base and passes it on to the item view, which writes the texts.
 */
#pragma once

#include "data/spells/SpellData.h"
#include "engine/ui/Text.h"
#include "ui/tooltips/ToolTipData.h"

/// What an effect does to a fighter, and for how long.
class CombatLongEffectToolTipItemView final : public Component {
 public:
  const Ref<EffectData>& Data() const { return _data; }
  void SetData(const Ref<EffectData>& value);

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _level{"_level"};
  Authored<Text> _turns{"_turns"};
  // What was set last, possibly none; SetData compares with it to skip needless writing.
  Ref<EffectData> _data;
};

class CombatLongEffectToolTipView final : public BaseToolTip<Ref<EffectData>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/CombatLongEffectToolTipView";

 private:
  void HandleDataChanged() override { _combatLongEffectItemView->SetData(Data()); }

  Authored<CombatLongEffectToolTipItemView> _combatLongEffectItemView{"_combatLongEffectItemView"};
};
