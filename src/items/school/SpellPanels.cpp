/*
 * Fills the spell list and the two panels of a chosen spell: the level it has, and what the next
 * one takes. Both Init methods set the panel's state before the title, so the general title that
 * HandleCurrentStateChanged writes for EMPTY gives way to that of the spell. The upgrade panel has
 * one button for several purposes: ShowButton puts it into a state, and a click is later sorted by
 * that state into Learn or Accelerate.
 */
#include "items/school/SpellPanels.h"

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"
#include "views/underway/ConfirmAccelerateWindow.h"

using GameLocalization::GetValue;

// Matches the old id or the new one, so it works whether or not the id changed with the level. The
// new args take over the index of the row they replace, and the search ends at the first match.
void SpellList::UpdateSpell(const Ref<SpellItemArgs>& spell, uint32_t oldId) {
  for (const auto& element : Elements()) {
    if (element->Args()->SpellId == oldId || element->Args()->SpellId == spell->SpellId) {
      spell->index = element->Args()->index;
      element->Init(spell);
      return;
    }
  }
}

void BasicSpellInfo::Init(const SchoolSpellData& spell) {
  _icon->SetAssetId(spell.IconAssetId());
  SetCurrentState(spell.IsMaxLevel() ? BasicSpellInfoState::MAX_LEVEL : BasicSpellInfoState::DEFAULT);
  _title->SetText(SpellDicExt::GetTitle(*spell.SpellDic));
  // Without a row for its level the next one is counted, so level 0 shows 0 and 1. At the highest
  // level both labels show the same number.
  const uint32_t next = spell.SpellLevelDic ? spell.SpellLevelDic->next_level() : spell.Level() + 1;
  _currentLevel->SetText(std::to_string(spell.Level()));
  _nextLevel->SetText(std::to_string(spell.IsMaxLevel() ? spell.Level() : next));
}

void BasicSpellInfo::HandleCurrentStateChanged(BasicSpellInfoState from, BasicSpellInfoState to) {
  ComponentWithStates::HandleCurrentStateChanged(from, to);
  if (to == BasicSpellInfoState::EMPTY) {
    _title->SetText(GetValue("SCHOOL/SPELL"));
  }
}

void SpellUpgradeInfo::Awake() {
  ComponentWithStates::Awake();
  // Subscribed here and not in Init, which can run again for another spell and would then add the
  // handler once more.
  _spellButton->ButtonWithCost().ClickedEvent += {this, &SpellUpgradeInfo::HandleClicked};
}

void SpellUpgradeInfo::Init(const SchoolSpellData& spell, const Ref<UserData>& user,
                            const Ref<UserData>& loggedUser) {
  const auto& next = *spell.SpellNextLevelDic;
  const bool isLearning = spell.IsLearning();
  const bool isOwn = loggedUser == user;
  SetCurrentState(isLearning ? SpellUpgradeInfoState::LEARNING : SpellUpgradeInfoState::DEFAULT);
  _title->SetText(StringExt::Replacer(GetValue("SCHOOL/NEXT_SPELL_REQUIREMENTS"),
                                      {{"level", std::to_string(next.level())}}));
  // A visitor sees the button while a spell is being learnt, but can't cancel; with nothing being
  // learnt he sees neither button.
  _spellButton->GetObject().SetActive(isLearning || isOwn);
  _cancelButton->GetObject().SetActive(isLearning && isOwn);

  _upgradeTime->SetData(
      Make<ValueRow>(GetValue("MISC/TIME"), TimeUtils::Format(TimeUtils::MsToSec(next.learn_time()))));
  // Kept in a variable because IsValid has to be settled before SetData shows the row. For a
  // visitor, while nothing is being learnt, neither branch below runs and the row keeps the value
  // it was made with.
  const auto level = Make<ValueRow>(
      GetValue("SCHOOL/TITLE"), std::to_string(next.min_school_level()) + " " + GetValue("BUILDINGS/LEVEL"));
  if (isLearning) {
    level->IsValid = ResourceSetExt::GreaterOrEqual(*loggedUser->Money(), spell.LearnPrice());
    _backtimeView->Init(next.learn_time(), uint64_t{spell.BackTime()});
  } else if (isOwn) {
    level->IsValid =
        Game::Instance()->Get<RequirementsManager>()->CheckRestrictions(next.requirement_id(), user);
  }
  _schoolLevel->SetData(level);
  ShowButton(spell);
}

void SpellUpgradeInfo::ShowButton(const SchoolSpellData& spell) {
  const auto& payer = Game::Instance()->Get<UserManager>()->Payer();
  ButtonWithCost& button = _spellButton->ButtonWithCost();
  if (spell.IsLearning()) {
    _spellButton->SetCurrentState(SpellButtonState::Accelerate);
    ConfirmAccelerateWindow::ShowSpellPrice(button, spell.BackTime(), payer);
  } else {
    _spellButton->SetCurrentState(spell.Level() ? SpellButtonState::Upgrade : SpellButtonState::Learn);
    // The same button may have shown an acceleration before, so it is made pressable again
    // whatever that left behind.
    button.SetInteractable(true);
    button.Price().TakesPart = false;
    button.Price().Init(payer, Money::FromResourceSet(spell.LearnPrice()));
  }
}

void SpellUpgradeInfo::HandleCurrentStateChanged(SpellUpgradeInfoState from, SpellUpgradeInfoState to) {
  ComponentWithStates::HandleCurrentStateChanged(from, to);
  if (to == SpellUpgradeInfoState::EMPTY) {
    _title->SetText(GetValue("SCHOOL/SPELL_UPGRADE_REQUIREMENTS"));
  }
}

void SpellUpgradeInfo::HandleClicked() {
  // Upgrade and Learn both raise Learn; the two states differ in what the button shows, not in
  // what it asks for.
  _spellButton->CurrentState() == SpellButtonState::Accelerate ? Accelerate() : Learn();
}

COMPONENT(SpellList);
COMPONENT(BasicSpellInfo);
COMPONENT(SpellUpgradeInfo);
