#include "items/school/SpellUpgradeInfoDialogWindow.h"

#include "data/cost/Payer.h"
#include "data/rows/DicItemsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace {

/// The row of the skill that spells are paid with.
constexpr int32_t CURRENT_MANA = 5;

std::string TitleOf(const char* key, uint32_t level) {
  return StringExt::Replacer(GameLocalization::GetValue(key), {{"value", std::to_string(level)}});
}

}  // namespace

void SpellDescriptionGroup::Init(const std::string& title, const std::string& description,
                                 const protocol::ResourceSet& cost, int64_t manaPrice) {
  const auto game = Game::Instance();
  _title->SetText(title);
  _description->SetText(description);
  const auto price = Money::FromResourceSet(cost);
  _price->GetObject().SetActive(!price.IsEmpty());
  _price->Init(game->Get<UserManager>()->Payer(), price);
  _manaPrice->GetObject().SetActive(manaPrice > 0);
  const auto mana = DictExt::GetUserSkillDic(game->Get<IDictProvider>()->D(), CURRENT_MANA);
  _manaPrice->SetIconAssetId(mana ? UserSkillDicExt::GetIconAssetId(*mana) : "");
  _manaPrice->SetValue(static_cast<double>(manaPrice));
}

Ref<SpellUpgradeInfoDialogWindow> SpellUpgradeInfoDialogWindow::Show(const Ref<SchoolSpellData>& spell) {
  const auto args = Make<SpellUpgradeInfoDialogWindowArgs>();
  args->Title = SpellDicExt::GetTitle(*spell->SpellDic);
  args->Description = "";
  args->SpellData = spell;
  return IApp::Instance().PopupController().Show<SpellUpgradeInfoDialogWindow>(args);
}

void SpellUpgradeInfoDialogWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  const auto& spell = *WindowArgs()->SpellData;
  const auto& next = spell.SpellNextLevelDic;
  const bool isLearnt = spell.Level() != 0;
  _spacer->SetActive(isLearnt && next);
  _currentDescription->GetObject().SetActive(isLearnt);
  _nextDescription->GetObject().SetActive(static_cast<bool>(next));
  if (isLearnt) {
    _currentDescription->Init(TitleOf("SCHOOL/SPELL/LEVEL", spell.Level()), spell.Description(),
                              spell.PriceOfUse(), spell.ManaPriceOfUse());
  }
  if (next) {
    const auto dicts = Game::Instance()->Get<IDictProvider>()->D();
    _nextDescription->Init(TitleOf("SCHOOL/SPELL/UPGRADE_TO_LEVEL", next->level()),
                           SpellData(dicts, next->spell_id(), next->level()).Description(),
                           spell.PriceOfUseNext(), spell.ManaPriceOfUseNext());
  }
}

COMPONENT(SpellDescriptionGroup);
COMPONENT(SpellUpgradeInfoDialogWindow);
