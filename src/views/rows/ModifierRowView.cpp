/*
 * Fills a row with an icon, a title and the text of a modifier. SetData picks the icon and hands
 * the modifier to DescriptionOf, which puts the skill values into the text's tags and then turns
 * its markers into line breaks and colons.
 */
#include "views/rows/ModifierRowView.h"

#include "data/info/InformationRows.h"
#include "data/items/ArtikulData.h"
#include "data/rows/DicItemsExt.h"
#include "data/skills/Skills.h"
#include "engine/EnumNames.h"
#include "framework/text/StringExt.h"
#include "protocol/DicItems.pb.h"

COMPONENT(ModifierRowView);

namespace {

/// "Damage|$(DAMAGE_SKILL)$#Luck|$(LUCK_SKILL)$" becomes two lines.
std::string DescriptionOf(const ModifierData& modifier) {
  std::string text = modifier.ModifierDic ? ModifierDicExt::GetDescription(*modifier.ModifierDic) : "";
  if (text.empty()) {
    return "Modifier Description is Empty";
  }
  for (const auto& [id, skill] : modifier.UserSkills) {
    text = StringExt::ReplaceTag(std::move(text), EnumName(static_cast<UserSkillsIndexes>(id)),
                                 Skill::FormatUserSkillValue(skill.Value, false));
  }
  std::string lines;
  // Runs after the values are in, so "Damage|5#Luck|3" comes out as "Damage: 5" and "Luck: 3" on
  // two lines.
  for (const char letter : text) {
    lines += letter == '#' ? "\n" : letter == '|' ? ": " : std::string(1, letter);
  }
  return lines;
}

}  // namespace

void ModifierRowView::SetData(const ModifierRow& row) {
  const auto artikul = row.Artikul ? row.Artikul->ArtikulDic() : nullptr;
  // The item's icon wins over the spell's; with neither, the asset id is empty.
  _icon->SetAssetId(artikul        ? ArtikulDicExt::GetIconAssetId(*artikul)
                    : row.SpellDic ? SpellDicExt::GetIconAssetId(*row.SpellDic)
                                   : "");
  _title->SetText(row.Title);
  _skillsTitleValueField->SetText(DescriptionOf(row.Modifier));
}
