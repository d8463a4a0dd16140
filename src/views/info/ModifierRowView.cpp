/*
 * Shows what a modifier changes as lines of text, with a spell or an artikul pictured where the
 * layout has a view for it. Each change of data sets all parts anew, so nothing of the previous
 * row remains visible.
 */
#include "views/info/ModifierRowView.h"

#include "data/info/InformationRows.h"
#include "data/items/ArtikulData.h"
#include "data/rows/DicItemsExt.h"
#include "data/skills/Skills.h"
#include "engine/EnumNames.h"
#include "framework/text/StringExt.h"
#include "protocol/DicItems.pb.h"
#include "views/info/SpellItem.h"
#include "views/items/ArtikulView.h"

COMPONENT(ModifierRowView);

namespace {

/// "Damage|$(DAMAGE_SKILL)$#Luck|$(LUCK_SKILL)$" becomes two lines.
std::string DescriptionOf(const ModifierData& modifier) {
  std::string text = modifier.ModifierDic ? ModifierDicExt::GetDescription(*modifier.ModifierDic) : "";
  if (text.empty()) {
    return "Modifier Description is Empty";
  }
  // The tag is the enum name of the skill's id. Values go in before the separators are translated,
  // so a `#` or `|` in a value would be translated too.
  for (const auto& [id, skill] : modifier.UserSkills) {
    text = StringExt::ReplaceTag(std::move(text), EnumName(static_cast<UserSkillsIndexes>(id)),
                                 Skill::FormatUserSkillValue(skill.Value, false));
  }
  std::string lines;
  // In the example above, each `|` turns into a colon and a space, and the `#` into the line
  // break. Going byte by byte does not split UTF-8 letters, whose bytes never equal these two
  // signs.
  for (const char letter : text) {
    lines += letter == '#' ? "\n" : letter == '|' ? ": " : std::string(1, letter);
  }
  return lines;
}

}  // namespace

void ModifierRowView::HandleDataChanged() {
  TitleRowView::HandleDataChanged();
  const auto row = As<ModifierRow>(Data());
  _skillsTitleValueField->SetText(row ? DescriptionOf(row->Modifier) : "");
  const auto spell = row ? row->SpellDic : nullptr;
  // The field may be missing from a layout, hence the check. `Init` dereferences the spell, so it
  // runs only when there is one.
  if (_spellView) {
    _spellView->GetObject().SetActive(static_cast<bool>(spell));
    if (spell) {
      _spellView->Init(Make<SpellItemArgs>(*spell, 0));
    }
  }
  const auto artikul = row ? row->Artikul : nullptr;
  if (_artikulView) {
    _artikulView->GetObject().SetActive(static_cast<bool>(artikul));
    _artikulView->SetData(artikul);
  }
}
