/*
 * Shows the clan's spells as rows, with details of the chosen one beside them, and turns presses
 * into calls on the controller. Showing the window makes a fresh model, events, controller and
 * mediator, and only then runs the controller, so that the mediator already hears what it raises.
 * A pressed row tells the window, which keeps at most one row selected and passes the spell's id
 * to the mediator. The mediator remembers that id, not the row, since rows are destroyed and made
 * anew with each full answer. The details are likewise rebuilt from the model whenever the choice,
 * the spell or the isle changes.
 */
#include "clans/buildings/MagicTowerWindow.h"

#include <algorithm>

#include "data/clans/ClanData.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "session/clans/ClansModel.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/discounts/DiscountsController.h"
#include "session/managers/ClansManager.h"
#include "session/managers/DiscountsManager.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"
#include "views/requirements/RequirementsView.h"
#include "views/spells/CancelSpellDialog.h"
#include "views/underway/ConfirmAccelerateWindow.h"
#include "world/clan/ClanIsleOpeners.h"

using GameLocalization::GetValue;
using protocol::consts::BUILDING_MAGIC_TOWER;

COMPONENT(ClanSpellListElement);
COMPONENT(ClanSpellUpgradeRequirementsTitledListElement);
COMPONENT(MagicTowerWindow);

namespace {

// Initialised with the program's statics, so the tower's opener is registered without anyone
// calling into here. The constant exists for that side effect.
const bool IS_KNOWN = ClanIsleOpeners::Add(BUILDING_MAGIC_TOWER, [](const Ref<world::ClanIsle>& isle) {
  IApp::Instance().PopupController().Show<MagicTowerWindow>(
      Make<MagicTowerWindowArgs>(isle, BUILDING_MAGIC_TOWER));
});

Ref<ClansManager> Clans() { return Game::Instance()->Get<ClansManager>(); }

}  // namespace

// A row

void ClanSpellListElement::Awake() {
  ComponentWithStates::Awake();
  Listen(_selectButton, &Button::ClickedEvent, {this, &ClanSpellListElement::ToggleSelect});
  Listen(_costButton, &Button::ClickedEvent, {this, &ClanSpellListElement::HandleUse});
}

// Serves both a new row and one whose spell has changed, so it sets everything that depends on the
// spell but leaves the selection alone. A spell without its dictionary row gets an empty title.
void ClanSpellListElement::Init(const Ref<ClanSchoolSpellData>& spell, const Ref<Payer>& payer) {
  _spell = spell;
  _title->SetText(spell->SpellDic ? SpellDicExt::GetTitle(*spell->SpellDic) : "");
  _spellGameRawImageLoader->SetAssetId(spell->IconAssetId());
  _levelCounter->SetLevel(spell->Level());
  _learningEffect->SetActive(spell->IsLearning());
  const uint32_t left = spell->ActionBacktime();
  // Level 0 is tested first and wins over any time left. At level 2, a remaining time of 0 gives
  // IDLE and any other gives ACTIVE.
  SetCurrentState(spell->Level() == 0 ? ClanSpellState::NOT_LEARNED
                  : left              ? ClanSpellState::ACTIVE
                                      : ClanSpellState::IDLE);
  if (CurrentState() == ClanSpellState::ACTIVE) {
    // The whole length is the spell's cooldown skill, and `left` is what remains of it. In the
    // other states the bar isn't touched.
    _progressBar->Init(static_cast<uint64_t>(spell->SpellSkills.ValueOf(protocol::consts::SKILL_COOLDOWN)),
                       uint64_t{left});
  }
  _costButton->Price().Init(payer, Money::FromResourceSet(spell->PriceOfUse()));
}

// Raises no event, so the window can clear or restore a row's selection without coming back into
// its own HandleSelect.
void ClanSpellListElement::SelectSilent(bool isSelected) {
  _selected = isSelected;
  _selectedImage->SetActive(isSelected);
}

// The flag flips before the event goes out, because the window reads Selected() to tell a choice
// from its withdrawal. Pressing the selected row again therefore deselects it.
void ClanSpellListElement::ToggleSelect() {
  SelectSilent(!_selected);
  SelectEvent(this);
}

const std::vector<protocol::consts::DiscountTargets>& ClanSpellListElement::DiscountTargets() const {
  // Static because a reference to it is returned and has to outlive the call.
  static const std::vector<protocol::consts::DiscountTargets> TARGETS{protocol::consts::CLAN_SPELLS};
  return TARGETS;
}

// An empty list hides the badge again, so the same call both sets and clears it.
void ClanSpellListElement::Setup(const std::vector<Ref<IDiscountArgs>>& discounts) {
  _discountWidget->SetActive(!discounts.empty());
}

// What the next level takes

ClanSpellUpgradeRequirementsTitledListElementArgs::ClanSpellUpgradeRequirementsTitledListElementArgs(
    Ref<SchoolSpellData> spellData, Ref<UserData> player, Ref<IBalanceSource> treasury)
    : SpellData(std::move(spellData)), Player(std::move(player)), Treasury(std::move(treasury)) {}
ClanSpellUpgradeRequirementsTitledListElementArgs::~ClanSpellUpgradeRequirementsTitledListElementArgs() =
    default;

// At the highest level there is no next one to pay for, so the requirements are hidden and
// LearnPrice isn't asked. Otherwise the price is set against the treasury's balance, with the
// player passed along beside it.
void ClanSpellUpgradeRequirementsTitledListElement::OnInit(
    const Ref<ClanSpellUpgradeRequirementsTitledListElementArgs>& args) {
  const auto& spell = *args->SpellData;
  _requirements->GetObject().SetActive(!spell.IsMaxLevel());
  if (!spell.IsMaxLevel()) {
    _requirements->SetData(
        Make<CostRequirementsInfoProvider>(args->Treasury, args->Player, spell.LearnPrice()));
  }
}

// The window

void MagicTowerWindow::OnShow(MagicTowerWindowArgs& args) {
  BaseBuildingWindow::OnShow(args);
  CloseWithOwnClan(*this);
  const auto game = Game::Instance();
  const auto model = Make<MagicTowerModel>(game->Get<UserManager>()->User(), args.Isle);
  // Has to be set before the mediator is made: SetupView reads this field to decide whether to
  // listen for discounts.
  model->DiscountHandler = game->Get<DiscountsManager>();
  const auto events = Make<MagicTowerEvents>();
  const auto controller = Own(Make<MagicTowerController>(model, events));
  Own(Make<MagicTowerViewMediator>(this, model, events, controller));
  Listen(Clans()->Events(), &ClansEvents::ClanTreasuryChangedEvent, {this, &MagicTowerWindow::ShowTreasury});
  // The event tells only of later changes, so the first amounts are filled in by hand.
  ShowTreasury();
  // Comes last, once the mediator listens. An event raised before that would be lost, and the rows
  // would stay unmade.
  controller->Run();
}

void MagicTowerWindow::ShowTreasury() {
  const auto payer = Clans()->Payer();
  _crystals->SetText(StringUtils::GetNumberStringWithSpaces(payer->Balance(MoneyType::CRYSTALS)));
  _diamonds->SetText(StringUtils::GetNumberStringWithSpaces(payer->Balance(MoneyType::DIAMONDS)));
}

void MagicTowerWindow::ShowList(bool isShown) {
  _details->SetActive(isShown);
  _nothingChosen->SetActive(!isShown);
}

void MagicTowerWindow::Init(const std::vector<Ref<ClanSchoolSpellData>>& spells, const Ref<Payer>& payer,
                            uint32_t selectedId) {
  // The exchange empties `_spells` before the first row is destroyed, so the member doesn't list
  // dead rows. The old vector lives until the loop ends.
  for (const auto& row : std::exchange(_spells, {})) {
    row->GetObject().Destroy();
  }
  // It pointed at one of the rows just destroyed, and HandleSelect would otherwise try to clear
  // that one's selection.
  _selectedElement = nullptr;
  for (const auto& spell : spells) {
    const auto row = _rowTemplate.Make(_content.Get());
    row->SelectEvent += {this, &MagicTowerWindow::HandleSelect};
    row->UseButtonClickedEvent += {this, &MagicTowerWindow::HandleUse};
    // Restores the choice by id without an event. If no spell has that id, no row is selected and
    // `_selectedElement` stays empty.
    row->SelectSilent(spell->Id() == selectedId);
    row->Init(spell, payer);
    if (row->Selected()) {
      _selectedElement = row;
    }
    _spells.push_back(row);
  }
}

// The pressed row has already flipped itself. With A selected, a press on B clears A silently,
// keeps B and raises SelectSpellEvent with B's id. A second press on B finds it unselected, so
// nothing is kept and DeselectSpellEvent is raised.
void MagicTowerWindow::HandleSelect(const Ref<ClanSpellListElement>& row) {
  if (_selectedElement && _selectedElement != row) {
    _selectedElement->SelectSilent(false);
  }
  _selectedElement = row->Selected() ? row : Ref<ClanSpellListElement>();
  if (_selectedElement) {
    SelectSpellEvent(row->Spell()->Id());
  } else {
    DeselectSpellEvent();
  }
}

// What it shows and does

void MagicTowerViewMediator::SetupView(const Ref<MagicTowerWindow>& view) {
  using Mediator = MagicTowerViewMediator;
  Listen(view, &MagicTowerWindow::SelectSpellEvent, {this, &Mediator::HandleSelected});
  Listen(view, &MagicTowerWindow::DeselectSpellEvent, {this, &Mediator::HandleDeselected});
  Listen(view, &MagicTowerWindow::UseSpellButtonClickedEvent, {this, &Mediator::HandleUse});
  Listen(Events(), &MagicTowerEvents::TowerInfoRequestedEvent, {this, &Mediator::HandleTowerInfo});
  Listen(Events(), &MagicTowerEvents::SpellUpdated, {this, &Mediator::UpdateSpell});
  // Another head learns and gives up, and a new treasury pays.
  Listen(Model()->ClanIsle()->Events(), &world::ClanIsleEvents::IsleInformationChangedEvent,
         {this, &Mediator::ShowSpell});
  // New discounts make the controller ask for the tower's info again, instead of just redrawing
  // what the model holds.
  if (const auto& discounts = Model()->DiscountHandler; discounts && discounts->Controller()) {
    Listen(discounts->Controller()->Events(), &DiscountsEvents::DiscountsRequestedEvent,
           {Controller(), &MagicTowerController::GetMagicTowerInfo});
  }
  view->List().Init();
  view->ShowList(false);
}

// Making the rows anew loses what was set on the old ones, so the selection is passed in by id and
// each new row goes through the discount handler again. The details follow, as their spell may
// have changed or gone.
void MagicTowerViewMediator::HandleTowerInfo() {
  View()->Init(Model()->Spells, Clans()->Payer(), _selectedSpell);
  for (const auto& row : View()->Spells()) {
    Model()->DiscountHandler->Handle(row);
  }
  ShowSpell();
}

void MagicTowerViewMediator::HandleSelected(uint32_t spellId) {
  _selectedSpell = spellId;
  ShowSpell();
}

void MagicTowerViewMediator::HandleDeselected() {
  _selectedSpell = 0;
  ShowSpell();
}

// Refreshes the one row in place, which keeps its position and selection. An id without a row is
// passed over, and the details are rebuilt only if they show this very spell.
void MagicTowerViewMediator::UpdateSpell(uint32_t spellId) {
  const auto& rows = View()->Spells();
  const auto row = std::ranges::find(rows, spellId, [](const auto& each) { return each->Spell()->Id(); });
  if (row != rows.end()) {
    (*row)->Init(Model()->Spell(spellId), Clans()->Payer());
  }
  if (spellId == _selectedSpell) {
    ShowSpell();
  }
}

// Builds the details from nothing each time, so it can be called after any change. With no spell
// chosen, or one the model doesn't have, the list is left empty and hidden.
void MagicTowerViewMediator::ShowSpell() {
  const auto spell = Model()->Spell(_selectedSpell);
  auto& list = View()->List();
  View()->ShowList(bool(spell));
  list.Clear();
  if (!spell) {
    return;
  }
  list.Title().SetLevel(static_cast<int32_t>(spell->Level()));
  list.Title().SetImageUrl(spell->IconAssetId());
  list.Title().SetTitle(SpellDicExt::GetTitle(*spell->SpellDic));
  const auto clans = Clans();
  const auto payer = clans->Payer();
  // A spell at level 0 has no current effect to describe, so only the next level is shown.
  if (spell->Level()) {
    list.AddElement(Make<SpellCurrentDescriptionTitledListElementArgs>(spell, payer));
  }
  const auto upgrade =
      list.AddElement<SpellUpgradeTitledListElement>(Make<SpellUpgradeTitledListElementArgs>(spell, payer));
  Model()->DiscountHandler->Handle(Ref<TitledListWithSpellTitle>(&list));
  const auto price = list.AddElement(
      Make<ClanSpellUpgradeRequirementsTitledListElementArgs>(spell, Model()->User(), clans->Treasury()));
  if (!spell->IsLearning()) {
    // Else the price of casting stands above the button that pays for learning.
    const SceneObject& buttons = *upgrade->StartLearnButton().GetObject().Parent();
    // A sibling index counts within one parent, so the price first joins the parent of the
    // buttons' group. It then takes the group's index: with the group at 3, the price goes to 3
    // and the group follows it.
    price->GetObject().SetParent(buttons.Parent(), SceneObject::Keep::LOCAL);
    price->GetObject().SetSiblingIndex(buttons.SiblingIndex());
  }
  // The element was made just above, so these handlers are added once to each, however often the
  // details are rebuilt.
  upgrade->StartLearnFirstButton().ClickedEvent += {this, &MagicTowerViewMediator::HandleLearn};
  upgrade->StartLearnButton().ClickedEvent += {this, &MagicTowerViewMediator::HandleLearn};
  upgrade->BoostButton().ClickedEvent += {this, &MagicTowerViewMediator::HandleBoost};
  upgrade->CancelButton().ClickedEvent += {this, &MagicTowerViewMediator::HandleCancel};
  // Only the head may start or give up learning. The boost button isn't in this list, so it stays
  // as it is for other members.
  if (!Model()->ClanIsle()->Model()->IsHead()) {
    for (Button* button :
         {&upgrade->StartLearnFirstButton(), &upgrade->StartLearnButton(), &upgrade->CancelButton()}) {
      button->GetObject().SetActive(false);
    }
  }
  Model()->DiscountHandler->Handle(upgrade);
}

void MagicTowerViewMediator::HandleBoost() {
  const auto spell = Model()->Spell(_selectedSpell);
  // Learning may have ended since the button was drawn, and then there is nothing left to speed
  // up.
  if (!spell || !spell->IsLearning()) {
    return;
  }
  const auto treasury = Clans()->Treasury();
  ConfirmAccelerateWindow::ShowForClan(
      spell->Level() ? ConfirmAccelerateWindow::ACCELERATE_IMPROVING
                     : ConfirmAccelerateWindow::ACCELERATE_STUDIES,
      spell->BackTime(), DictExt::GetDoubleParameter(Model()->Dict(), "money_real_to_time_rate"),
      treasury && treasury->Money() ? *treasury->Money() : protocol::ResourceSet(),
      {Controller(), &MagicTowerController::AccelerateLearnSpell, spell->Id()});
}

// Passes on what would come back to the treasury, along with the call that gives the spell up. As
// with the boost, that call keeps the id of the spell chosen now.
void MagicTowerViewMediator::HandleCancel() {
  if (const auto spell = Model()->Spell(_selectedSpell)) {
    AskToCancelSpell(*spell, Model()->GetCancelImproveMoneyBack(*spell),
                     {Controller(), &MagicTowerController::CancelLearnSpell, spell->Id()});
  }
}
