/*
 * Lists a fighter's skills with their values, shows his money, and covers the skills of a
 * legendary opponent with a stub. Everything is refreshed whenever the panel is enabled, so
 * `Player` and `Dictionaries` have to be set before that. Without a player the list and the
 * balance stay as they are and the stub is hidden.
 */
#include "combat/panels/SkillsInfo.h"

#include <algorithm>
#include <cmath>

#include "combat/core/CombatPlayer.h"
#include "data/player/LegendaryUsers.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/Format.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(CombatSkillItemRenderer);
COMPONENT(SkillsInfo);

void CombatSkillItemRenderer::SetValues(int64_t absoluteValue, double relativeValue) {
  SetValue(absoluteValue);
  if (!std::isnan(relativeValue)) {
    SetRelativeValue(relativeValue);
  }
}

void CombatSkillItemRenderer::SetRelativeValue(double relativeValue) {
  // Reads the absolute value back, so `SetValue` has to come first or the text would carry the
  // former number.
  SetTextValue(std::to_string(Value()) + "(" + ToText(relativeValue) + "%)");
}

void SkillsInfo::OnEnable() {
  UpdateInfo();
  UpdateBalance();
  TryShowLegendStub();
}

void SkillsInfo::UpdateInfo() {
  if (!IsLive() || !Player) {
    return;
  }
  const auto skills = Player->FiltredAbsoluteSkillsIndexes();
  // Renderers are kept for reuse: if 6 skills are followed by 4, the last two are only hidden.
  while (_currentItems.size() < skills.size()) {
    _currentItems.push_back(_skillTemplate.Make(_content.Get()));
  }
  for (size_t i = 0; i < _currentItems.size(); ++i) {
    _currentItems[i]->SetVisible(i < skills.size());
  }
  for (size_t i = 0; i < skills.size(); ++i) {
    CombatSkillItemRenderer& item = *_currentItems[i];
    item.SetIndex(static_cast<int32_t>(i));
    // The dictionary counts from one above the index, so index 0 asks for 1. If no row is found,
    // the renderer keeps its former title and icon.
    if (const auto row = DictExt::GetUserSkillDic(Dictionaries, skills[i] + 1)) {
      item.SetTitle(UserSkillDicExt::GetTitle(*row));
      item.SetIconAssetId(UserSkillDicExt::GetIconAssetId(*row));
    }
    item.SetValue(Player->AbsoluteSkills().ValueOf(skills[i]));
    static constexpr UserSkillsIndexes RELATIVE_SKILL_INDEXES[] = {
        UserSkillsIndexes::LUCK_SKILL, UserSkillsIndexes::RAGE_SKILL, UserSkillsIndexes::BLOCK_SKILL};
    const Skill* relative = Player->ReleativeSkills().Find(skills[i]);
    // A percentage needs both a relative value and a place in the list above; other skills show
    // the absolute number alone.
    if (relative &&
        std::ranges::count(RELATIVE_SKILL_INDEXES, static_cast<UserSkillsIndexes>(skills[i])) > 0) {
      item.SetRelativeValue(static_cast<double>(relative->Value));
    }
  }
}

void SkillsInfo::UpdateBalance() {
  if (!_balance || !Player) {
    return;
  }
  const auto& money = Player->User()->Money();
  // A player without money data gets no balance, rather than a former one.
  _balance->GetObject().SetActive(money != nullptr);
  if (money) {
    _balance->SetBalance(*money);
  }
}

bool SkillsInfo::TryShowLegendStub() {
  const bool isHidden = Player && Player->LoggedUserSide != Player->Side() &&
                        LegendaryUsers::Has(*Player->User(), Dictionaries);
  _legendaryUserStub->SetActive(isHidden);
  _content->SetActive(!isHidden);
  return isHidden;
}

void SkillsInfo::OnDestroy() {
  Dictionaries = {};
  Player = {};
}
