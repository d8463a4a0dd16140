/*
 * Declares the tooltip that CombatSpellButton opens for its spell. The base class holds the data
 * and HandleDataChanged spreads it over four virtual steps, so a subclass can replace one part and
 * keep the others.
 */
#pragma once

#include "combat/core/CombatSpellData.h"
#include "combat/panels/CombatSpellPrice.h"
#include "engine/ui/Text.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/info/ModifierRowView.h"

/// Explains a spell of a fight: what it does, what it costs, and which items make it stronger.
class CombatSpellToolTipView : public BaseToolTip<Ref<CombatSpellData>> {
 public:
  // Both the id of the tooltip and the path of its prefab, so the two must move together.
  // CombatSpellButton falls back to it when a spell names no tooltip of its own.
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/CombatSpellToolTipViewV2";

 protected:
  void HandleDataChanged() override;
  virtual void HandleTitle(const CombatSpellData& spell);
  virtual void HandleDescription(const CombatSpellData& spell);
  virtual void HandlePriceOfUse(const CombatSpellData& spell);
  virtual void HandleModifiers(const CombatSpellData& spell);

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _subTitle{"_subTitle"};
  Authored<Text> _descriptionField{"_descriptionField"};
  Authored<SceneObject> _modifiersRoot{"_modifiersRoot"};
  Authored<SceneObject> _modifiersContainer{"_modifiersContainer"};
  Authored<SceneObject> _priceOfUsageContainer{"_priceOfUsageContainer"};
  Authored<CombatSpellPrice> _priceOfUsage{"_priceOfUsage"};
  Template<ModifierRowView> _modifierRowTemplate{"_modifierRowTemplate"};
};
