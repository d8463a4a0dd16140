/*
 * Shows the tab where the player chooses a class, with the doll's picture, texts, equipment,
 * spells and skills. The mediator turns clicks into controller calls and redraws from the model
 * when an event comes. Spells and skills may arrive for a doll that has been left meanwhile, so
 * their handlers first compare its id with the shown one. Both the first choice and a click on the
 * filter go through SelectFilter.
 */
#include "clans/squads/ClassView.h"

#include <algorithm>

#include "clans/info/ClanInfoTabs.h"
#include "data/caches/CacheManager.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/rows/DicColossusExt.h"
#include "data/rows/DicItemsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/rows/DicProfileExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicColossus.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicProfile.pb.h"
#include "session/managers/GolemInventoryManager.h"
#include "session/managers/WorldAxisManager.h"
#include "session/season/WorldAxisController.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"

COMPONENT(ClassView);

using GameLocalization::GetValue;
using protocol::dic::ArtikulMenuActionDic;

namespace {

// Exists for its initialiser, which adds this tab's mediator and view to the clan window during
// static initialisation.
const bool IS_KNOWN = ClanInfoTabs::Add<ClassViewMediator, ClassView>(ClansManager::Tab::CLASS);

/// What the doll's stone feeds, by the skills' ids.
const std::set<int32_t> CUSTOM_SKILL_IDS{3, 5};

}  // namespace

void ClassView::UpdateDollInfo(const ClassModel::DollData& doll) {
  const auto& apr = doll.UserData->Apr();
  _avatar->SetAssetId(apr ? AprDicExt::Get1024AssetId(*apr->Data()) : "");
  _title->SetText(DollInfoDicExt::GetTitle(*doll.Dic));
  _description->SetText(DollInfoDicExt::GetDescription(*doll.Dic));
  _traitsColumn->SetText(DollInfoDicExt::GetTraitsColumn(*doll.Dic));
}

void ClassView::ShowSpell(const Ref<SchoolSpellData>& spell) {
  // The two boxes are opposites, so exactly one of them is set active by each call.
  _infoBox->SetActive(!spell);
  _spellBox->SetActive(static_cast<bool>(spell));
  _titledList->Init();
  if (spell) {
    auto& title = _titledList->Title();
    title.SetTitle(SpellDicExt::GetTitle(*spell->SpellDic));
    title.SetImageUrl(spell->IconAssetId());
    title.SetLevel(static_cast<int32_t>(spell->Level()));
    _titledList->AddElement(Make<SpellCurrentDescriptionTitledListElementArgs>(
        spell, Game::Instance()->Get<UserManager>()->Payer()));
  }
}

Ref<ClassViewMediator> ClassViewMediator::Create(const Ref<ClanInfoController>& window) {
  const auto game = Game::Instance();
  const auto season = game->Get<WorldAxisManager>();
  const auto caches = game->Get<CacheManager>();
  // The model wraps the season's own one, so the dressed doll and the selected slot written here
  // are seen by whoever else uses that season model.
  const auto model = Make<ClassModel>(window->Model()->User(), season->Model(), caches->UsersBasic(),
                                      caches->Artifacts(), window->Model()->ClansModel()->GolemUserData());
  const auto events = Make<ClassEvents>(season->Events());
  // The controller must get the same model and events as the mediator, or its answers would not
  // reach the view.
  return Make<ClassViewMediator>(model, events, Make<ClassController>(model, events, season->Controller()));
}

void ClassViewMediator::SetupView(const Ref<ClassView>& view) {
  using Mediator = ClassViewMediator;
  // Listening starts before the first selection, because SelectFilter can raise the spells event
  // before it returns, if that doll's spells are already kept.
  Listen(Events(), &ClassEvents::SlotsChangedEvent, {this, &Mediator::ShowEquipment});
  Listen(Events(), &ClassEvents::DollSpellsRequestedEvent, {this, &Mediator::ShowSpells});
  Listen(Events(), &ClassEvents::DollSkillsRequestedEvent, {this, &Mediator::ShowSkills});
  Listen(view->ClassFilter(), &GenericSubFilterView::ClickedEvent, {this, &Mediator::HandleClass});
  Listen(view->TabBar(), &TabBar::ChangeEvent, {this, &Mediator::HandleTab});
  Listen(view->Equipment(), &EquipmentView::SlotClickedEvent, {this, &Mediator::HandleSlot});
  Listen(view->Spells(), &SpellList::onClick, {this, &Mediator::HandleSpell});
  Listen(view->Spells(), &SpellList::onDeselect, {this, &Mediator::HandleSpellClosed});
  Listen(view->CloseSpellDescButton(), &Button::ClickedEvent, {this, &Mediator::HandleSpellClosed});
  Listen(view->InfoButton(), &Button::ClickedEvent, {this, &Mediator::HandleInfo});

  const auto& dolls = Model()->Dolls();
  // Without dolls there is nothing to select and no front() to fall back on, so the setup ends
  // here.
  if (dolls.empty()) {
    view->SetCurrentState(ClassViewState::UNKNOWN_TAB);
    return;
  }
  // A tab can only be marked where it is seen.
  view->SetCurrentState(ClassViewState::DESCRIPTION);
  view->Spells().SetTitle(GetValue("WORLD_AXIS/CLASS/SPELLS"));
  // The filter's elements follow the order of Dolls(), which SelectFilter relies on when it takes
  // them by index.
  view->ClassFilter().Init(Model()->SubFilterData());
  view->TabBar().Init<ClassViewState>({{GetValue("ARTIFACT/SPELL/DESCRIPTION"), ClassViewState::DESCRIPTION},
                                       {GetValue("WORLD_AXIS/CLASS/EQUIPMENT"), ClassViewState::EQUIPMENT}});
  const auto& chosen = Model()->WorldAxisModel()->SelectedDoll;
  // The season's choice is taken if it is among the dolls, else the first doll. With dolls 11 and
  // 12, a choice of 12 gives 12; a choice of 30, or none, which counts as 0, isn't found and gives
  // 11.
  const uint64_t chosenId = chosen ? chosen->user_info().user_id() : 0;
  SelectFilter(Model()->FindDoll(chosenId) ? chosenId : dolls.front().UserData->UserId());
  view->TabBar().SelectByIndex(0);

  // Things that are worn offer to be taken off; the chest opened by HandleSlot offers to put them
  // on.
  view->Equipment().SetArtifactViewArgs(
      {.CustomActions = {{ArtikulMenuActionDic::UNEQUIP_FROM_DOLL, ArtikulMenuActionDic::COMPARE,
                          ArtikulMenuActionDic::INFO_ACTION}}});
  for (const auto& slot : view->Equipment().GetSlots()) {
    const auto row = DictExt::GetUserSlotsDic(Model()->Dict(), static_cast<uint32_t>(slot->SlotId()));
    slot->ToolTip()->SetText(row ? UserSlotsDicExt::GetUserTitle(*row) : "");
  }
}

void ClassViewMediator::SelectFilter(uint64_t dollId) {
  const auto& dolls = Model()->Dolls();
  // Runs through to the end, since the others must lose their mark. With dolls 11, 12 and 13 and
  // the id 12, only index 1 is selected.
  for (size_t i = 0; i < dolls.size(); ++i) {
    const bool isChosen = dolls[i].UserData->UserId() == dollId;
    View()->ClassFilter().GetElementByIndex(static_cast<int>(i)).SetSelected(isChosen);
    if (isChosen) {
      View()->UpdateDollInfo(dolls[i]);
    }
  }
  // The former doll's things would stay in sight until the answer comes, so the places are emptied
  // at once. This has to stand before SelectDoll, which overwrites ShownDollId and would make the
  // two ids equal.
  if (dollId != Model()->ShownDollId) {
    Model()->ClearArtifacts();
    View()->Equipment().SetArtifacts(Model()->ArtifactsBySlotId());
  }
  // An open spell belongs to the doll chosen before.
  View()->ShowSpell({});
  Controller()->SelectDoll(dollId);
  // An open skills box follows the doll; for a closed one nothing is asked.
  if (View()->SkillsInfoBox().Visible()) {
    Controller()->GetDollSkills(dollId);
  }
}

void ClassViewMediator::HandleClass(SubFilterListElement& element) {
  // The id was put there by SubFilterData; any_cast throws if the type differs.
  SelectFilter(std::any_cast<uint64_t>(element.Data()));
}

void ClassViewMediator::HandleTab() {
  View()->SetCurrentState(View()->TabBar().SelectedValue<ClassViewState>());
}

// What it wears

void ClassViewMediator::ShowEquipment() {
  // The event bears no id because the controller raises it for the shown doll only.
  View()->Equipment().SetArtifacts(Model()->ArtifactsBySlotId());
  if (View()->SkillsInfoBox().Visible()) {
    // The change has marked the doll dirty before the event, so this asks the server and doesn't
    // show the kept skills again.
    Controller()->GetDollSkills(Model()->ShownDollId);
  }
}

void ClassViewMediator::HandleSlot(EquipmentSlotView& slot) {
  const auto golem = Game::Instance()->Get<GolemInventoryManager>();
  // Asked at each click. Without the golem's inventory the click ends in a message, and the
  // selected slot stays as it was.
  if (!golem->InventoryController()) {
    DialogWindow::Show(GetValue("INFORMATION"), GetValue("WORLD_AXIS/INFO/NO_GOLEM"));
    return;
  }
  const auto slotId = static_cast<uint32_t>(slot.SlotId());
  // Noted before the chest opens, as the equip action hands on only the item's id and no slot.
  Model()->WorldAxisModel()->SelectedSlotId = slotId;
  ChestWindowOptions options;
  options.CustomActions = {{ArtikulMenuActionDic::EQUIP_TO_DOLL, ArtikulMenuActionDic::COMPARE,
                            ArtikulMenuActionDic::INFO_ACTION}};
  options.CloseWindowActions = {ArtikulMenuActionDic::EQUIP_TO_DOLL};
  // The slot is captured by value, since the filter may run after this method has returned.
  options.CustomFilter = [slotId](const ArtifactData& artifact) {
    const auto& type = artifact.ArtikulTypeDic();
    // The item's type must list the slot, and the item must be one for dolls. For slot 5, a type
    // with the slots 4 and 5 counts 1 and may pass, while one with only 4 counts 0 and fails. An
    // item without a type fails too.
    return type && std::ranges::count(type->possible_slots(), slotId) > 0 && artifact.IsDollItem();
  };
  golem->ShowChestWindow(std::move(options));
}

// What it can do

void ClassViewMediator::ShowSpells(uint64_t dollId) {
  const auto* spells = Model()->SpellsOf(dollId);
  // Spells that come too late are not shown, but stay in the model for when their doll is chosen
  // again.
  if (dollId != Model()->ShownDollId || !spells) {
    return;
  }
  std::vector<Ref<SpellItemArgs>> rows;
  for (const auto& spell : *spells) {
    // Spells without a dictionary row are left out, so the rows may be fewer than the model's
    // spells.
    if (spell->SpellDic) {
      rows.push_back(Make<SpellItemArgs>(*spell->SpellDic, spell->Level()));
    }
  }
  View()->Spells().SetData(SpellListArgs(std::move(rows)));
}

void ClassViewMediator::HandleSpell(Ref<SpellItemArgs> item) {
  const auto* spells = Model()->SpellsOf(Model()->ShownDollId);
  if (!spells) {
    return;
  }
  // Looked up by id, since a row's index need not match the index in the model.
  const auto found = std::ranges::find_if(*spells, [&](const auto& spell) {
    return spell->SpellDic && spell->SpellDic->spell_id() == item->SpellId;
  });
  if (found != spells->end()) {
    View()->ShowSpell(*found);
  }
}

void ClassViewMediator::HandleSpellClosed() {
  // Needed for the close button, which leaves the list's row selected otherwise.
  View()->Spells().Deselect();
  View()->ShowSpell({});
}

void ClassViewMediator::HandleInfo() {
  if (View()->SkillsInfoBox().Visible()) {
    View()->SkillsInfoBox().SetVisible(false);
  } else {
    // The box isn't opened here but in ShowSkills, once the skills are there to fill it.
    Controller()->GetDollSkills(Model()->ShownDollId);
  }
}

void ClassViewMediator::ShowSkills(uint64_t dollId) {
  const auto* doll = Model()->FindDoll(dollId);
  // The player may have chosen another doll while the request was under way.
  if (doll && dollId == Model()->ShownDollId) {
    View()->SkillsInfoBox().Init(doll->Skills, DictExt::GetStoneDic(Model()->Dict(), doll->Dic->stone_id()),
                                 CUSTOM_SKILL_IDS);
    View()->SkillsInfoBox().SetVisible(true);
  }
}
