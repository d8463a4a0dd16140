/*
 * Fills each authored spell list with a spell at another stage of learning, from records made up
 * by row number. Awake first prepares what the rows draw on, a requirements manager in the game
 * and a payer with some money, and then builds the lists one by one. OnDestroy undoes both, the
 * manager because it and the game refer to each other.
 */
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "session/discounts/DiscountArgs.h"
#include "session/requirements/RequirementsManager.h"
#include "tests/gallery/PracticeGame.h"
#include "views/spells/SpellTitledListElements.h"

namespace samples {

/// Spells of the practice world, with all rows that tell of them.
class SpellRowsSample final : public Component {
 public:
  void Awake() override {
    _practice.game->Add<RequirementsManager>(Make<RequirementsManager>(_practice.game));
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(1);
    info->set_apr_id(1);
    const auto user = UserData::Create(info, *_practice.dicts);
    protocol::ResourceSet money;
    money.set_money_game(250);
    money.set_money_real(1);
    user->SetMoney(money);
    _payer = Make<BalancePayer>(user);
    // Row i shows spell 3 - i, so three rows give spells 3, 2 and 1. The count is unsigned and a
    // fourth row would ask for spell 0, so the scene should author three at most.
    for (uint32_t i = 0; i < _spells.Count(); ++i) {
      const auto record = std::make_shared<protocol::ShortSpellInfo>();
      record->set_i_spell_id(3 - i);
      // Gives levels 0, 1 and 3 for the first three rows: 2 * 2 - 2 / 2 is 3.
      record->set_i_level(i * i - i / 2);
      // The middle row alone is being learned, with a timer running.
      record->set_i_learn_backtimer(i == 1 ? 42000 : 0);
      const auto spell = Make<SchoolSpellData>(record, _practice.dicts->D(), user);
      TitledListWithSpellTitle& list = *_spells[i];
      list.Init();
      list.Title().SetImageUrl(spell->IconAssetId());
      list.Title().SetTitle(SpellDicExt::GetTitle(*spell->SpellDic));
      list.Title().SetLevel(static_cast<int32_t>(spell->Level()));
      // At level 0 nothing is learned yet, so there is no current effect to describe.
      if (spell->Level()) {
        list.AddElement(Make<SpellCurrentDescriptionTitledListElementArgs>(spell, _payer));
      }
      list.Setup({Make<DiscountArgs>(protocol::consts::NEUTRAL_AND_CULT_SPELLS, 0.8)});
      const auto next = list.AddElement<SpellUpgradeTitledListElement>(
          Make<SpellUpgradeTitledListElementArgs>(spell, _payer));
      // Just the first row, the one at level 0, goes on to show a discount on the upgrade itself
      // and the requirements.
      if (i == 0) {
        next->Setup({Make<DiscountArgs>(protocol::consts::NEUTRAL_AND_CULT_SPELLS, 0.8)});
        list.AddElement(Make<SpellUpgradeRequirementsTitledListElementArgs>(spell, user, user));
      }
    }
  }
  void OnDestroy() override {
    _payer->Dispose();
    // It holds the game.
    _practice.game->Add<RequirementsManager>({});
  }

 private:
  PracticeGame _practice;
  Ref<BalancePayer> _payer;
  AuthoredList<TitledListWithSpellTitle> _spells{"_spells"};
};

}  // namespace samples

COMPONENT(samples::SpellRowsSample);
