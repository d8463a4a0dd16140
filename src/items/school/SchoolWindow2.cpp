/*
 * Shows an isle's school in two spell lists with a panel for the chosen spell. The window picks
 * the controller, turns clicks in either list into one selection event and leaves the rest to its
 * mediator. The mediator keeps the chosen id, redraws lists and panel on the school's events, and
 * passes the buttons' clicks to the controller. Nothing is redrawn on a click to learn or cancel:
 * the change comes back as an event once the server has sent its news.
 */
#include "items/school/SchoolWindow2.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "items/school/School.h"
#include "items/school/SpellUpgradeInfoDialogWindow.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "session/discounts/DiscountsController.h"
#include "session/isles/IsleOpeners.h"
#include "session/isles/UserIsle.h"
#include "session/managers/DiscountsManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"
#include "views/spells/CancelSpellDialog.h"
#include "views/underway/ConfirmAccelerateWindow.h"

using GameLocalization::GetValue;
using protocol::consts::BUILDING_SCHOOL;

namespace {

// Registers the window as what opens for a school building; the initialiser runs at program start,
// before anyone asks for an opener.
const bool IS_KNOWN = IsleOpeners::Add(BUILDING_SCHOOL, [](const Ref<world::UserIsle>& isle) {
  IApp::Instance().PopupController().Show<SchoolWindow2>(
      Make<SchoolWindowArgs>(isle, BUILDING_SCHOOL, Game::Instance()->Get<UserManager>()->User()));
});

}  // namespace

void SchoolWindow2::OnShow(SchoolWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  _neutralSpellList->onClick += {this, &SchoolWindow2::OnNeutralSpellClick};
  _specialSpellList->onClick += {this, &SchoolWindow2::OnSpecialSpellClick};
  _neutralSpellList->onDeselect += {this, &SchoolWindow2::OnDeselectSpellClick};
  _specialSpellList->onDeselect += {this, &SchoolWindow2::OnDeselectSpellClick};

  const auto owner = args.Isle->Model()->User();
  Ref<SchoolController> controller = Game::Instance()->Get<School>()->Controller();
  // The player's own school uses the controller that runs all the time. For another owner a
  // separate one is made, and this window owns it.
  if (owner != args.LoggedUser) {
    controller = Own(Make<SchoolController>(Make<SchoolModel>(owner, args.LoggedUser), Make<SchoolEvents>()));
  }
  // The mediator comes first, so its listeners are in place before the controller runs.
  Own(Make<SchoolViewMediator2>(this, controller->Model(), controller->Events(), controller));
  controller->Run();
}

void SchoolWindow2::OnNeutralSpellClick(const Ref<SpellItemArgs>& spell) {
  // The other list is cleared before the choice is announced. In the opposite order, a deselect
  // event raised by that list would reach HandleDeselected and wipe the new choice.
  _specialSpellList->Deselect();
  OnSelectSpell(spell->SpellId);
}

void SchoolWindow2::OnSpecialSpellClick(const Ref<SpellItemArgs>& spell) {
  _neutralSpellList->Deselect();
  OnSelectSpell(spell->SpellId);
}

void SchoolViewMediator2::SetupView(const Ref<SchoolWindow2>& view) {
  using Self = SchoolViewMediator2;
  Listen(Events(), &SchoolEvents::SchoolLoadedEvent, {this, &Self::InitSpells});
  Listen(Events(), &SchoolEvents::SpellUpdated, {this, &Self::UpdateSpell});
  Listen(Events(), &SchoolEvents::SpellStateChanged, {this, &Self::UpdateState});
  Listen(view, &SchoolWindow2::OnSelectSpell, {this, &Self::HandleSelected});
  Listen(view, &SchoolWindow2::OnDeselectSpell, {this, &Self::HandleDeselected});
  Listen(view->SpellInfoButton(), &Button::ClickedEvent, {this, &Self::HandleInfo});
  Listen(view->SpellUpgradeInfo(), &SpellUpgradeInfo::Learn, {this, &Self::HandleLearn});
  Listen(view->SpellUpgradeInfo(), &SpellUpgradeInfo::Accelerate, {this, &Self::HandleAccelerate});
  Listen(view->SpellUpgradeInfo().CancelButton(), &Button::ClickedEvent, {this, &Self::HandleCancel});

  // With a sale the prices change.
  if (const auto discounts = Game::Instance()->Get<DiscountsManager>()->Controller()) {
    // Bound to the controller itself, since prices come with the spells and the answer redraws the
    // lists through SchoolLoadedEvent.
    Listen(discounts->Events(), &DiscountsEvents::DiscountsRequestedEvent,
           {Controller(), &SchoolController::GetSchoolInfo});
  }

  view->NeutralSpellsList().SetTitle(GetValue("SCHOOL/NEUTRAL_SPELLS"));
  view->SpecialSpellsList().SetTitle(GetValue("SCHOOL/SPECIAL_SPELLS"));
  ShowEmptyInfo();
  // A school loaded earlier is shown at once and then refreshed. One that isn't loaded yet shows
  // its lists when SchoolLoadedEvent arrives.
  if (Controller()->IsInit()) {
    InitSpells();
    Controller()->GetSchoolInfo();
  }
}

Ref<SchoolSpellData> SchoolViewMediator2::Spell(uint32_t spellId) const {
  const auto& spells = Model()->Spells;
  const auto found = spells.find(spellId);
  return found == spells.end() ? Ref<SchoolSpellData>() : found->second;
}

Ref<SpellItemArgs> SchoolViewMediator2::CardOf(const SchoolSpellData& spell) const {
  const auto card = Make<SpellItemArgs>(spell.Id(), spell.Level(), spell.IconAssetId(), spell.IsLearning());
  card->DiscountHandler = Model()->DiscountHandler;
  return card;
}

void SchoolViewMediator2::ShowEmptyInfo() {
  View()->SpellInfoButton().GetObject().SetActive(false);
  View()->BasicSpellInfo().SetCurrentState(BasicSpellInfoState::EMPTY);
  View()->SpellUpgradeInfo().SetCurrentState(SpellUpgradeInfoState::EMPTY);
}

void SchoolViewMediator2::InitSpells() {
  std::vector<Ref<SchoolSpellData>> spells;
  // Goes through Order and not Spells, where a learnt spell can stand under its old and its new id
  // and would appear twice. Every id in Order has an entry in Spells, so the result isn't checked
  // for null.
  for (const uint32_t id : Model()->Order) {
    if (const auto spell = Spell(id); spell->SpellDic) {
      spells.push_back(spell);
    }
  }
  // Stable, so spells with an equal sort order keep the order the server sent.
  std::ranges::stable_sort(spells, {}, [](const auto& spell) { return spell->SpellDic->sort_order(); });
  std::vector<Ref<SpellItemArgs>> neutral;
  std::vector<Ref<SpellItemArgs>> special;
  int selectedNeutral = -1;
  int selectedSpecial = -1;
  for (const auto& spell : spells) {
    auto& list = spell->IsCultSpell() ? special : neutral;
    // The size before the card is added is the card's index: with two neutral spells already
    // listed, the chosen one gets 2. The other list keeps -1, no selection.
    if (spell->Id() == _selectedSpell) {
      (spell->IsCultSpell() ? selectedSpecial : selectedNeutral) = static_cast<int>(list.size());
    }
    list.push_back(CardOf(*spell));
  }
  // What the player has chosen stays chosen when the school is loaded again.
  View()->NeutralSpellsList().SetData(SpellListArgs(std::move(neutral), selectedNeutral));
  View()->SpecialSpellsList().SetData(SpellListArgs(std::move(special), selectedSpecial));
}

// After a level is learnt, the id given is the old one. Spells still finds the new data under it,
// and the list uses it to find the card to replace.
void SchoolViewMediator2::UpdateSpell(uint32_t spellId) {
  const auto spell = Spell(spellId);
  if (!spell) {
    return;
  }
  (spell->IsCultSpell() ? View()->SpecialSpellsList() : View()->NeutralSpellsList())
      .UpdateSpell(CardOf(*spell), spellId);
  // If 101 was chosen and has become 102, the choice moves to 102. Without this the buttons would
  // go on sending the old id.
  if (spellId == _selectedSpell) {
    // Its next level may be another spell.
    _selectedSpell = spell->Id();
    UpdateState(_selectedSpell);
  }
}

void SchoolViewMediator2::UpdateState(uint32_t spellId) {
  const auto spell = Spell(spellId);
  // News about a spell that isn't chosen leaves the panel alone.
  if (!spell || spellId != _selectedSpell) {
    return;
  }
  View()->SpellInfoButton().GetObject().SetActive(true);
  View()->BasicSpellInfo().Init(*spell);
  // At the last level there is no next one to describe, so only the basic info is filled.
  if (spell->IsMaxLevel()) {
    View()->SpellUpgradeInfo().SetCurrentState(SpellUpgradeInfoState::EMPTY);
  } else {
    View()->SpellUpgradeInfo().Init(*spell, Model()->User(), Model()->LoggedUser());
  }
}

void SchoolViewMediator2::HandleSelected(uint32_t spellId) {
  _selectedSpell = spellId;
  UpdateState(spellId);
}

void SchoolViewMediator2::HandleDeselected() {
  // Cleared along with the panel, so later news and button clicks find no spell to act on.
  _selectedSpell = 0;
  ShowEmptyInfo();
}

void SchoolViewMediator2::HandleInfo() {
  if (const auto spell = Spell(_selectedSpell)) {
    SpellUpgradeInfoDialogWindow::Show(spell);
  }
}

void SchoolViewMediator2::HandleLearn() {
  if (_selectedSpell) {
    Controller()->LearnSpell(_selectedSpell);
  }
}

void SchoolViewMediator2::HandleAccelerate() {
  if (const auto spell = Spell(_selectedSpell)) {
    // Level 0 means the spell is being learnt for the first time, any higher level that it is
    // being improved. The callback keeps the controller and the id by value, so it accelerates the
    // spell the dialog was opened for, even if the choice changes meanwhile. TryAccelerateSpell
    // checks again that it is still being learnt.
    ConfirmAccelerateWindow::Show(
        spell->Level() ? ConfirmAccelerateWindow::ACCELERATE_IMPROVING
                       : ConfirmAccelerateWindow::ACCELERATE_STUDIES,
        spell->BackTime(), DictExt::GetDoubleParameter(Model()->Dict(), "money_real_to_time_rate"),
        Model()->LoggedUser()->Money()->money_real(),
        [controller = Controller(), id = spell->Id()] { controller->TryAccelerateSpell(id); });
  }
}

void SchoolViewMediator2::HandleCancel() {
  if (const auto spell = Spell(_selectedSpell)) {
    // The id is bound now, so the answer applies to this spell whatever is chosen later. The
    // refund shown is worked out when the dialog opens.
    AskToCancelSpell(*spell, Controller()->GetCancelImproveMonetBack(*spell),
                     {Controller(), &SchoolController::CancelSpell, spell->Id()});
  }
}

COMPONENT(SchoolWindow2);
