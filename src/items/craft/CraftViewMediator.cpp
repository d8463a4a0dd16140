/*
 * Binds the craft window, with its tabs for recipes and slots, to the model and the controller.
 * Clicks go to the controller or open a dialog first, answers change the model, and the events
 * that follow redraw the lists and the info box. The chosen recipe is remembered by id and the
 * chosen slot by index, so that a redraw finds them again. Both tabs share one info box, so
 * ShowRecipe and ShowSlot check the window state before they write to it. A timer requests the
 * slots again when the next of their times runs out.
 */
#include "items/craft/CraftViewMediator.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/CultureInfo.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "items/craft/CraftConfirmations.h"
#include "items/craft/CraftSpinPickerDialogWindow.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCraft.pb.h"
#include "session/managers/InventoryManager.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"
#include "ui/elements/Buttons.h"
#include "ui/filters/FiltersView.h"
#include "ui/tabs/TabBar.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/DialogWindow.h"
#include "views/underway/WorkView.h"

using GameLocalization::GetValue;

namespace {

enum class CraftTab { RECIPES, MANUFACTURE };

// Tests one filter against one scheme. Types not handled here let the scheme through; Achieved is
// decided in IsWanted, because it needs the player's means.
bool Passes(const FilterInfo& filter, const CraftSchemeData& scheme) {
  if (filter.Type == FilterInfo::FilterType::Title) {
    // Both sides are in lower case and a part of the title is enough: "Swo" becomes "swo" and
    // finds "iron sword".
    const auto wanted = CultureInfo::Current().ToLower(std::get<std::string>(filter.Data));
    return scheme.TitleToLower().find(wanted) != std::string::npos;
  }
  if (filter.Type == FilterInfo::FilterType::Craft) {
    const auto& kinds = *std::get<FilterInfo::Shared<ItemFilter>>(filter.Data);
    // One fitting kind is enough. An empty list of kinds lets nothing through.
    return std::ranges::any_of(kinds, [&](const ItemFilter& kind) {
      return std::ranges::count(kind->artikul_types(), scheme.Info->Artikul->TypeId()) > 0;
    });
  }
  return true;
}

}  // namespace

void CraftViewMediator::SetupView(const Ref<CraftWindow>& view) {
  using Mediator = CraftViewMediator;
  Listen(Events(), &CraftEvents::ProfessionRequestedEvent, {this, &Mediator::ShowMastery});
  Listen(Events(), &CraftEvents::SchemesRequestedEvent, {this, &Mediator::ShowTab});
  Listen(Events(), &CraftEvents::SchemeChangedEvent, {this, &Mediator::ShowTab});
  Listen(Events(), &CraftEvents::CraftSlotsRequestedEvent, {this, &Mediator::HandleSlots});
  // Money and inventory decide whether a recipe can be afforded, so the details are redrawn when
  // either changes.
  Listen(Game::Instance()->Get<UserManager>()->Payer(), &Payer::ChangedEvent, {this, &Mediator::ShowRecipe});
  Listen(Game::Instance()->Get<InventoryManager>()->Events(), &InventoryEvents::InventoryChangedEvent,
         {this, &Mediator::ShowRecipe});

  view->FiltersView().ChangedEvent += {this, &Mediator::ShowTab};
  view->Recipes().onClick += {this, &Mediator::HandleRecipeClicked};
  const CraftInfoBox& box = view->InfoBox();
  box.CraftButton().ClickedEvent += {this, &Mediator::Craft};
  box.DeleteButton().ClickedEvent += {this, &Mediator::DeleteScheme};
  box.Work().AccelerateButton().ClickedEvent += {this, &Mediator::SpeedUp};
  box.Work().CancelButton().ClickedEvent += {this, &Mediator::CancelWork};
  box.TakeButton().ClickedEvent += {this, &Mediator::Take};
  box.SellAllButton().ClickedEvent += {this, &Mediator::SellAll};
  box.RentButton().ClickedEvent += {this, &Mediator::RentSlot};

  view->CompletedToggle().ChangedEvent += {this, &Mediator::FilterSlots};
  view->InChestButton().ClickedEvent += {this, &Mediator::ShowSchemeChest};
  view->MaxLevelButton().ClickedEvent += {this, &Mediator::TellMaxLevel};

  // Has to exist before the first slots arrive, as AwaitNextChange uses it without a test.
  _nextChange = Make<BackTime::DelayedCall>(this, &Mediator::Refresh);
  // The order matters: index 0 below opens the recipes, and HandleSlots reaches the production tab
  // as item 1.
  view->TabBar().Init<CraftTab>({{GetValue("CRAFT/RECIPES"), CraftTab::RECIPES},
                                 {GetValue("CRAFT/PRODUCTION"), CraftTab::MANUFACTURE}});
  view->TabBar().SelectByIndex(0, true);
  // Added after the first selection, so that selection does not call ShowTab. The first drawing
  // comes with the answer that brings the schemes.
  view->TabBar().ChangeEvent += {this, &Mediator::ShowTab};
}

void CraftViewMediator::Dispose() {
  // SetupView makes the timer, so it can still be missing here.
  if (_nextChange) {
    _nextChange->Dispose();
  }
  _selectedArgs = nullptr;
  _slots.clear();
  AbstractCozyViewMediator::Dispose();
}

bool CraftViewMediator::ShowsRecipes() const {
  return View()->WindowStates().CurrentState() == CraftWindowState::RECIPES;
}

// Sets the window state before it calls the drawing methods, because FilterSlots, ShowSlot and
// ShowRecipe read that state to decide what they may draw.
void CraftViewMediator::ShowTab() {
  auto& states = View()->WindowStates();
  if (View()->TabBar().SelectedValue<CraftTab>() == CraftTab::MANUFACTURE) {
    states.SetCurrentState(CraftWindowState::MANUFACTURE);
    FilterSlots();
    ShowSlot();
  } else if (Model()->CraftSchemes().empty()) {
    _selectedArgs = nullptr;
    states.SetCurrentState(CraftWindowState::NO_RECIPES);
    // The notice is meant for filters that leave nothing. Having no recipes at all has a window
    // state of its own.
    View()->ShowNothing(false);
    View()->InfoBox().SetCurrentState(CraftInfoBoxState::UNKNOWN_STATE);
  } else {
    states.SetCurrentState(CraftWindowState::RECIPES);
    ShowRecipes();
  }
}

void CraftViewMediator::ShowMastery() {
  if (Model()->ProfessionDic()) {
    View()->ShowMastery(*Model()->Profession(), *Model()->ProfessionDic());
  }
}

void CraftViewMediator::TellMaxLevel() {
  const auto& levels = Model()->ProfessionDic()->levels();
  // Looks for a table row one level above the present one. At level 5, a row for level 6 means
  // that there is more to reach, and without it the text says that the last level has been
  // achieved.
  const bool hasNext = std::ranges::count(levels, Model()->Profession()->level() + 1,
                                          [](const auto& level) { return level.level(); }) > 0;
  IApp::Instance().ToastController().Show(
      ToastTheme::Craft, GetValue(hasNext ? "CRAFT/MAX_LEVEL_ANNOTATION" : "CRAFT/MAX_SKILL_LEVEL_ACHIEVED"));
}

// Recipes

bool CraftViewMediator::IsAffordable(const CraftSchemeData& scheme) const {
  const auto requirements = Game::Instance()->Get<RequirementsManager>();
  const uint32_t id = scheme.Info->Dic->requirement_id();
  // Materials and price hang on the same requirement id, and both have to be covered.
  return requirements->CheckMaterials(id, Model()->User()) && requirements->CheckPrice(id, Model()->User());
}

// Every enabled filter has to agree, and a disabled one counts as passed. With a title filter on
// and Achieved off, the title alone decides.
bool CraftViewMediator::IsWanted(const CraftSchemeData& scheme) const {
  return std::ranges::all_of(View()->FiltersView().FiltersInfo(), [&](const auto& filter) {
    return !filter->Enabled || (filter->Type == FilterInfo::FilterType::Achieved ? IsAffordable(scheme)
                                                                                 : Passes(*filter, scheme));
  });
}

void CraftViewMediator::ShowRecipes() {
  std::vector<Ref<CraftRecipeListElementArgs>> recipes;
  for (const auto& scheme : Model()->CraftSchemes()) {
    if (IsWanted(*scheme)) {
      const auto args = Make<CraftRecipeListElementArgs>();
      args->CraftData = scheme;
      recipes.push_back(args);
    }
  }
  View()->Recipes().SetItems(recipes);
  View()->ShowNothing(recipes.empty());
  View()->FiltersView().SetCounter(static_cast<int>(recipes.size()),
                                   static_cast<int>(Model()->CraftSchemes().size()));
  // Searches the filtered list, so a recipe that the filters have removed is not found.
  const auto find = [&](uint32_t id) {
    return std::ranges::find(recipes, id, [](const auto& args) { return args->CraftData->SchemeId(); });
  };
  // The earlier choice comes first, then the recipe the window was opened with, then the top of
  // the list. If 8 was chosen and the list is now 3, 12, 20, a window opened for 12 goes to 12,
  // and one opened for 9 goes to 3.
  auto chosen = find(_selectedSchemeId);
  if (chosen == recipes.end()) {
    chosen = find(View()->WindowArgs()->SchemeId);
  }
  if (chosen != recipes.end()) {
    View()->Recipes().ScrollTo(static_cast<int>(chosen - recipes.begin()));
    // Needed even when the same recipe stays chosen: the args are made anew on each call, so the
    // mark has to move to the new object.
    SelectRecipe(*chosen);
  } else if (!recipes.empty()) {
    SelectRecipe(recipes.front());
  } else {
    // The details stay, whatever the filters leave.
    ShowRecipe();
  }
}

// Keeps both the args and the id. The args serve the highlight and the details; the id finds the
// recipe again after ShowRecipes has made new args.
void CraftViewMediator::SelectRecipe(const Ref<CraftRecipeListElementArgs>& recipe) {
  if (_selectedArgs) {
    _selectedArgs->SetSelected(false);
  }
  _selectedArgs = recipe;
  _selectedSchemeId = recipe->CraftData->SchemeId();
  recipe->SetSelected(true);
  ShowRecipe();
}

void CraftViewMediator::ShowRecipe() {
  // Money and inventory events can call this while the other tab is open, where it would overwrite
  // the slot's details in the shared info box.
  if (_selectedArgs && ShowsRecipes()) {
    const CraftSchemeData& scheme = *_selectedArgs->CraftData;
    const bool hasMaterials = Game::Instance()->Get<RequirementsManager>()->CheckMaterials(
        scheme.Info->Dic->requirement_id(), Model()->User());
    View()->InfoBox().UpdateInfo(Model()->User(), scheme, hasMaterials, IsAffordable(scheme));
  }
}

// Tries three ways in turn: start in an open free slot, offer a slot that is still closed, or tell
// the player that there are no more slots.
void CraftViewMediator::Craft() {
  const uint32_t schemeId = _selectedSchemeId;
  // The server takes the first free one.
  uint32_t free = 0;
  for (const auto& slot : Model()->SlotInfos()) {
    // Finds the lowest free id, with 0 for none so far. If 4 is filled and 3 and 2 are free, the
    // result is 2.
    if (!CraftSlotExt::IsFilled(*slot) && (free == 0 || slot->slot_id() < free)) {
      free = slot->slot_id();
    }
  }
  if (free != 0) {
    // The slot may have expired since the last answer. Then the player is told and the slots are
    // requested again, and no craft starts.
    Model()->IsExpired(free) ? TellExpired() : ChooseQuantity(schemeId);
    return;
  }
  const auto& rows = Model()->AllCraftSlots();
  // The search begins at the second row, and the offset of 0 keeps the start inside an empty list.
  // Closed means that the model has no info for the row: with rows 1, 2, 3 and infos for 1 and 2,
  // slot 3 is offered.
  const auto closed = std::find_if(rows.begin() + (rows.empty() ? 0 : 1), rows.end(),
                                   [&](const auto& row) { return !Model()->FindSlotInfo(row->slot_id()); });
  if (closed != rows.end()) {
    // The recipe goes along, so that the craft can continue once the slot has been bought.
    OfferSlot((*closed)->slot_id(), schemeId);
  } else {
    DialogWindow::Show(GetValue("NOT_AVAILABLE_SLOTS_WND_TITLE"), GetValue("CRAFT/NOT_ENOUGH_SLOTS"),
                       GetValue("BLITZ/CONTINUE"));
  }
}

void CraftViewMediator::ChooseQuantity(uint32_t schemeId) {
  const auto& schemes = Model()->CraftSchemes();
  // Looked up again by id, because this also runs after a slot purchase, when the list may have
  // changed since the click.
  const auto scheme = std::ranges::find(schemes, schemeId, [](const auto& data) { return data->SchemeId(); });
  // A missing scheme counts as 0 copies and so takes the way without the picker. The code under
  // the condition below may therefore use the iterator.
  const uint32_t quantity = scheme == schemes.end() ? 0 : (*scheme)->Scheme->quantity();
  const auto user = Model()->User();
  // The picker needs more than one copy and the manufacture account; otherwise the quantity is 1.
  // With 5 copies and ingredients for 3, it offers 1 to 5 and marks 4 and 5 as short.
  if (quantity > 1 && user->Accounts()->TryGetAccount(protocol::dic::AccountDic::MANUFACTURE_ACCOUNT)) {
    const uint32_t enough = Game::Instance()->Get<RequirementsManager>()->GetMaxQuotient(
        (*scheme)->Info->Dic->requirement_id(), user);
    // The picked quantity comes first and the bound scheme id after it, which is why ConfirmStart
    // takes them in this order.
    CraftSpinPickerDialogWindow::Show(quantity, enough, {this, &CraftViewMediator::ConfirmStart, schemeId});
  } else {
    ConfirmStart(1, schemeId);
  }
}

void CraftViewMediator::ConfirmStart(uint32_t quantity, uint32_t schemeId) {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CRAFT/PRODUCTION");
  args->Description = GetValue("CRAFT/START_PRODUCTION");
  // The button holds the controller and plain numbers, so the press does not depend on this
  // mediator or on the recipe selected by then.
  args->Buttons = {{.Label = GetValue("CRAFT/CRAFT"),
                    .ColorOfButton = DialogButtonsConfig::GREEN,
                    .ButtonCallback = [controller = Controller(), schemeId, quantity](
                                          BaseWindow<>&) { controller->StartCraft(schemeId, quantity); }},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

void CraftViewMediator::DeleteScheme() {
  // Needs a chosen recipe. SelectRecipe sets the args and the id together, so the window shows the
  // same scheme that the request names.
  ConfirmDeleteCraftSchemeWindow::Show(_selectedArgs->CraftData,
                                       {Controller(), &CraftController::RemoveUserScheme, _selectedSchemeId});
}

void CraftViewMediator::ShowSchemeChest() {
  using protocol::dic::ArtikulMenuActionDic;
  ChestWindowOptions options;
  options.CustomActions = {ArtikulMenuActionDic::DISMANTLE_ACTION, ArtikulMenuActionDic::INFO_ACTION};
  // Narrows the chest to artifacts of the craft scheme type.
  options.CustomFilter = [](const ArtifactData& artifact) {
    return artifact.TypeId() == protocol::consts::ARTIKUL_CRAFT_SCHEME;
  };
  Game::Instance()->Get<InventoryManager>()->ShowChestWindow(std::move(options));
}

// Places

void CraftViewMediator::HandleSlots() {
  const auto& rows = Model()->AllCraftSlots();
  // Makes just the missing elements and reuses the others: 3 elements and 5 rows lead to 2 new
  // ones. The handler is thus added once per element, and the chosen index outlasts a new answer.
  while (_slots.size() < rows.size()) {
    _slots.push_back(View()->MakeSlot());
    _slots.back()->SelectedEvent += {this, &CraftViewMediator::SelectSlot};
  }
  for (size_t i = 0; i < rows.size(); ++i) {
    _slots[i]->Show(*Model(), rows[i]);
  }
  const auto& infos = Model()->SlotInfos();
  // Counts over the model's slots and not over the elements shown, so the number does not depend
  // on the ready-only toggle.
  View()->TabBar().GetItem(1)->SetCount(static_cast<int>(
      std::ranges::count_if(infos, [](const auto& slot) { return CraftSlotExt::IsCompleted(*slot); })));
  ShowSlot();
  FilterSlots();
  // Each new answer sets the timer afresh from the times it has brought.
  AwaitNextChange();
}

void CraftViewMediator::FilterSlots() {
  const bool isReadyOnly = View()->CompletedToggle().IsEnabled();
  size_t shown = 0;
  for (const auto& slot : _slots) {
    // A row without slot info has nothing completed, so the ready-only toggle hides it.
    const bool isShown = !isReadyOnly || (slot->SlotInfo() && CraftSlotExt::IsCompleted(*slot->SlotInfo()));
    slot->GetObject().SetActive(isShown);
    shown += isShown;
  }
  View()->SetCounter(shown, _slots.size());
  // This also runs after a slots answer while the recipes are open, and there the notice belongs
  // to ShowRecipes.
  if (View()->WindowStates().CurrentState() == CraftWindowState::MANUFACTURE) {
    View()->ShowNothing(shown == 0 && !_slots.empty());
  }
}

void CraftViewMediator::SelectSlot(CraftSlotListElement& slot) {
  // The index counts hidden elements too, so it does not shift when the toggle filters the list.
  // The slot is among _slots, as HandleSlots adds this handler to those elements.
  _selectedSlotIndex =
      static_cast<size_t>(std::ranges::find(_slots, Ref<CraftSlotListElement>(&slot)) - _slots.begin());
  if (Model()->IsExpired(slot.Dic()->slot_id())) {
    TellExpired();
  }
  ShowSlot();
}

void CraftViewMediator::TellExpired() {
  DialogWindow::Show(GetValue("CRAFT/SLOT_EXPIRED"), GetValue("CRAFT/SLOT_EXPIRED_ANNOTATION"),
                     GetValue("BLITZ/CONTINUE"));
  // The answer redraws the slots through HandleSlots, so the expired one does not have to be
  // changed here.
  Controller()->GetUserCraftSlotsInfo();
}

void CraftViewMediator::ShowSlot() {
  // HandleSlots calls this whichever tab is open, so the state is checked to keep the recipe's
  // details in the info box. The second test guards the index below, which has nothing to point to
  // in an empty list.
  if (View()->WindowStates().CurrentState() != CraftWindowState::MANUFACTURE || _slots.empty()) {
    return;
  }
  for (size_t i = 0; i < _slots.size(); ++i) {
    _slots[i]->Select(i == _selectedSlotIndex);
  }
  const auto& slot = *_slots[_selectedSlotIndex];
  // A slot without info has no goods to look up, so the info box gets an empty list for it.
  View()->InfoBox().UpdateInfo(
      *Model(), slot,
      slot.SlotInfo() ? Controller()->GoodsOf(*slot.SlotInfo()) : std::vector<Ref<ArtifactData>>());
}

void CraftViewMediator::OfferSlot(uint32_t slotId, uint32_t schemeId) {
  const auto& rows = Model()->AllCraftSlots();
  // The id has to belong to one of the model's rows. Craft takes it from there, and RentSlot from
  // the row behind an element.
  const auto row = std::ranges::find(rows, slotId, [](const auto& slot) { return slot->slot_id(); });
  const auto game = Game::Instance();
  const auto requirement = game->Get<RequirementsManager>()->GetRequirementDic((*row)->requirement_id());
  // Without a requirement the price is an empty Money.
  const Money price = requirement ? Money::FromResourceSet(requirement->price()) : Money();
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CRAFT/BUYING_SLOT");
  args->Description = StringExt::Replacer(GetValue("CRAFT/BUYING_SLOT_ANNOTATION"),
                                          {{"price", ResourceSetExt::ToLocaleString(price)}});
  // Scheme id 0, as RentSlot passes it, means that no craft follows. Otherwise a successful
  // purchase leads on to ChooseQuantity for the recipe that Craft was called with.
  const Callback<void()> opened =
      schemeId ? Callback<void()>(this, &CraftViewMediator::ChooseQuantity, schemeId) : Callback<void()>();
  args->Buttons = {{.Label = GetValue("BUY"),
                    .ColorOfButton = DialogButtonsConfig::GREEN,
                    .Price = PriceHolder{std::make_shared<Money>(price), game->Get<UserManager>()->Payer()},
                    .ButtonCallback = [controller = Controller(), slotId,
                                       opened](BaseWindow<>&) { controller->OpenCraftSlot(slotId, opened); }},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

// Takes the id from the table row, because a slot that is still closed has no slot info.
void CraftViewMediator::RentSlot() { OfferSlot(_slots[_selectedSlotIndex]->Dic()->slot_id(), 0); }

void CraftViewMediator::SpeedUp() {
  const auto& slot = *_slots[_selectedSlotIndex];
  const Money price = Money::FromResource(MoneyType::DIAMONDS, Model()->SpeedupPrice(*slot.SlotInfo()));
  const auto payer = Game::Instance()->Get<UserManager>()->Payer();
  if (payer->Balance(MoneyType::DIAMONDS) < 1) {
    payer->Refuse(price);
    return;
  }
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CRAFT/CRAFT_ACCELERATION");
  args->Description = StringExt::Replacer(GetValue("CRAFT/CRAFT_ACCELERATION_ANNOTATION"),
                                          {{"price", ResourceSetExt::ToLocaleString(price)}});
  // The slot id is copied into the button, since another slot may be selected by the time it is
  // pressed.
  args->Buttons = {{.Label = GetValue("BUILDINGS/ACCELERATE_BUTTON"),
                    .ColorOfButton = DialogButtonsConfig::GREEN,
                    .Price = PriceHolder{std::make_shared<Money>(price), payer},
                    .ButtonCallback = [controller = Controller(), slotId = slot.Dic()->slot_id()](
                                          BaseWindow<>&) { controller->SpeedupCraft(slotId); }}};
  DialogWindow::Show(args);
}

void CraftViewMediator::CancelWork() {
  const auto& slot = *_slots[_selectedSlotIndex];
  // The share of the price that the window promises back: a factor of 0.5 on 100 paid shows 50.
  // The figure is for display, as CancelCraft sends just the slot id.
  const double share =
      DictExt::GetDoubleParameter(Game::Instance()->Get<IDictProvider>()->D(), "undo_factor");
  const auto& requirement = slot.SchemeInfo()->Requirements;
  // A scheme without a requirement has cost nothing, so the amount shown is empty.
  const Money paid = requirement ? Money::FromResourceSet(requirement->price()) : Money();
  ConfirmCancelCraftWindow::Show(paid * share,
                                 {Controller(), &CraftController::CancelCraft, slot.Dic()->slot_id()});
}

// Works on the chosen slot and needs its info, as do SellAll, SpeedUp and CancelWork. The new
// state comes back through the controller's next slots answer.
void CraftViewMediator::Take() { Controller()->TakeArtifacts(*_slots[_selectedSlotIndex]->SlotInfo()); }
void CraftViewMediator::SellAll() { Controller()->SellArtifacts(*_slots[_selectedSlotIndex]->SlotInfo()); }

// Sets one timer for the nearest time at which any slot is finished or expires. Both values are
// taken as milliseconds still to go, and 0 as no such time.
void CraftViewMediator::AwaitNextChange() {
  uint64_t next = 0;
  for (const auto& slot : Model()->SlotInfos()) {
    for (const uint64_t time : {slot->craft_time_remain(), slot->expiration_time()}) {
      // Keeps the smallest value that is not 0: from 0, 9000 and 4000 it goes to 9000 and then to
      // 4000.
      next = time && (!next || time < next) ? time : next;
    }
  }
  // The old delay belongs to the earlier slots. It is cancelled even when no new time follows, or
  // it would cause a needless request.
  _nextChange->Cancel();
  if (next) {
    // Milliseconds to seconds: 4000 becomes 4.
    _nextChange->SetDelay(static_cast<float>(next) / 1000);
  }
}

void CraftViewMediator::Refresh() {
  // The answer reaches HandleSlots, which sets the timer again, so the requests go on while a slot
  // has a time ahead.
  Controller()->GetUserCraftSlotsInfo();
  // The slots answer does not update the profession, so it needs a request of its own.
  Controller()->GetUserProfessions();
}
