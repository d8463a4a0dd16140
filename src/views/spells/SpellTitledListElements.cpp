/*
 * Fills the rows about a school spell: its current level, the next level with the learning
 * controls, and the requirements for that level. The UpdateSpell methods work from the spell's
 * present state, so calling one again brings its row up to date. Discounts arrive separately
 * through Setup, which shows a mark on the upgrade row and adds rows of their own to the list.
 */
#include "views/spells/SpellTitledListElements.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/discounts/DiscountArgs.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "session/requirements/RequirementsManager.h"
#include "views/discounts/DiscountInfoTitledListElement.h"
#include "views/requirements/RequirementsView.h"
#include "views/underway/ConfirmAccelerateWindow.h"

using GameLocalization::GetValue;

void SpellCurrentDescriptionTitledListElement::UpdateSpell(const SchoolSpellData& spellData,
                                                           const Ref<Payer>& payer) {
  _level->Init(spellData, "SCHOOL/SPELL/UPGRADE_TO_LEVEL", payer);
}

// The next level

void SpellUpgradeTitledListElement::UpdateSpell(const SchoolSpellData& spellData, const Ref<Payer>& payer) {
  // At the maximum level the other view takes over and the rest is skipped, because the code below
  // reads the next level's row.
  _normalView->SetActive(!spellData.IsMaxLevel());
  _maxLevelView->SetActive(spellData.IsMaxLevel());
  if (spellData.IsMaxLevel()) {
    return;
  }
  _level->InitNext(spellData, payer);
  const uint64_t duration = spellData.SpellNextLevelDic->learn_time();
  const uint32_t secondsLeft = spellData.BackTime();
  // The remaining time alone tells whether learning is under way. With 0 seconds left, the
  // duration and one start button show; with 40 left, the progress bar, the boost and the cancel
  // button do.
  const bool isLearning = secondsLeft != 0;
  const bool isLearnt = static_cast<bool>(spellData.SpellLevelDic);
  _progressBar->GetObject().SetActive(isLearning);
  _durationUpgrade->GetObject().SetActive(!isLearning);
  // Having a row for the current level decides which start button shows, so the two are never
  // switched on together.
  _startLearnFirstButton->GetObject().SetActive(!isLearning && !isLearnt);
  _startLearnButton->GetObject().SetActive(!isLearning && isLearnt);
  _boostButton->GetObject().SetActive(isLearning);
  _cancelButton->GetObject().SetActive(isLearning);
  if (isLearning) {
    _progressBar->Init(duration, uint64_t{secondsLeft});
    ConfirmAccelerateWindow::ShowSpellPrice(*_boostButton, secondsLeft, payer);
  } else {
    // The learning time is in milliseconds: 90000 is turned into 90 seconds before it is
    // formatted.
    _durationUpgrade->SetText(GetValue("SCHOOL/SPELL/UPGRADE_TIME") + " " +
                              TimeUtils::Format(TimeUtils::MsToSec(duration)));
  }
}

const std::vector<protocol::consts::DiscountTargets>& SpellUpgradeTitledListElement::DiscountTargets() const {
  // Static, because the method returns a reference that has to outlive the call.
  static const std::vector<protocol::consts::DiscountTargets> TARGETS{
      protocol::consts::NEUTRAL_AND_CULT_SPELLS};
  return TARGETS;
}

void SpellUpgradeTitledListElement::Setup(const std::vector<Ref<IDiscountArgs>>& discounts) {
  _discountGroup->SetActive(!discounts.empty());
}

// What it asks for

SpellUpgradeRequirementsTitledListElementArgs::SpellUpgradeRequirementsTitledListElementArgs(
    Ref<SchoolSpellData> spellData, Ref<UserData> player, Ref<UserData> owner)
    : SpellData(std::move(spellData)), Player(std::move(player)), Owner(std::move(owner)) {}
SpellUpgradeRequirementsTitledListElementArgs::~SpellUpgradeRequirementsTitledListElementArgs() = default;

void SpellUpgradeRequirementsTitledListElement::UpdateSpell(const SchoolSpellData& spellData,
                                                            const Ref<UserData>& player,
                                                            const Ref<UserData>& owner) {
  const auto& next = spellData.SpellNextLevelDic;
  // Without a next level there is nothing to ask for, so the view is hidden and gets no new data.
  _requirements->GetObject().SetActive(static_cast<bool>(next));
  if (!next) {
    return;
  }
  const auto row = Game::Instance()->Get<RequirementsManager>()->GetRequirementDic(next->requirement_id());
  // A missing requirement row gives empty restrictions and materials, while the price of learning
  // is still passed on. The cost part gets the player in both places, the outer provider gets the
  // owner and then the player.
  _requirements->SetData(Make<RequirementsInfoProvider>(
      owner, player, row ? row->restrictions() : RequirementsInfoProvider::Restrictions(),
      row ? row->materials() : RequirementsInfoProvider::Materials(),
      Make<CostRequirementsInfoProvider>(player, player, spellData.LearnPrice())));
}

// The title

void SpellTitle::SetLevel(int32_t level) {
  _level->SetText(StringExt::Replacer(GetValue("SCHOOL/SPELL/LEVEL"), {{"value", std::to_string(level)}}));
}

void TitledListWithSpellTitle::Setup(const std::vector<Ref<IDiscountArgs>>& discounts) {
  for (const auto& discount : discounts) {
    // Adds as many rows as the discount's target occurs in the authored list: none if it is
    // absent, two if it is listed twice.
    for (int64_t i = std::ranges::count(*_discountTargets, discount->DiscountTarget()); i > 0; --i) {
      AddElement(Make<DiscountInfoTitledListElementArgs>(discount));
    }
  }
}

COMPONENT(SpellCurrentDescriptionTitledListElement);
COMPONENT(SpellUpgradeTitledListElement);
COMPONENT(SpellUpgradeRequirementsTitledListElement);
COMPONENT(SpellTitle);
COMPONENT(TitledListWithSpellTitle);
