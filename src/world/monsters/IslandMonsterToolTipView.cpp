/*
 * Fills a monster tooltip's texts when its data changes; level and difficulty take the place of
 * `value` in localized templates.
 */
#include "world/monsters/IslandMonsterToolTipView.h"

#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"

using GameLocalization::GetValue;
using StringExt::Replacer;

COMPONENT(world::IslandMonsterToolTipView);

namespace world {

void IslandMonsterToolTipView::HandleDataChanged() {
  // Without data the texts keep what they last held.
  if (const auto& monster = Data()) {
    _title->SetText(monster->GetTitle());
    _subTitle->SetText(
        Replacer(GetValue("LEVEL_WHIT_VALUE"), {{"value", std::to_string(monster->GetLevel())}}));
    _description->SetText(monster->GetDescription());
    _subDescription->SetText(Replacer(GetValue("TOOL_TIP/ISLE_MONSTER/COMPLEXITY"),
                                      {{"value", GetValue(monster->GetDifficultyLocaleKey())}}));
  }
}

}  // namespace world
