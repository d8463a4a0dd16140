#include "items/craft/CraftViewMediator.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/items/ArtikulData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/CultureInfo.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCraft.pb.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"
#include "ui/filters/FiltersView.h"
#include "ui/tabs/TabBar.h"
#include "ui/windows/DialogWindow.h"
#include "views/work/ConfirmAccelerateWindow.h"
#include "views/work/WorkView.h"

using GameLocalization::GetValue;

namespace {

enum class CraftTab { RECIPES, MANUFACTURE };

bool Passes(const FilterInfo& filter, const CraftSchemeData& scheme) {
  if (filter.Type == FilterInfo::FilterType::Title) {
    const auto wanted = CultureInfo::Current().ToLower(std::get<std::string>(filter.Data));
    return scheme.TitleToLower().find(wanted) != std::string::npos;
  }
  if (filter.Type == FilterInfo::FilterType::Craft) {
    const auto& kinds = *std::get<FilterInfo::Shared<ItemFilter>>(filter.Data);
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
  Listen(Game::Instance()->Get<UserManager>()->Payer(), &Payer::ChangedEvent, {this, &Mediator::ShowRecipe});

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

  _nextChange = Make<BackTime::DelayedCall>(this, &Mediator::Refresh);
  view->TabBar().Init<CraftTab>({{GetValue("CRAFT/RECIPES"), CraftTab::RECIPES},
                                 {GetValue("CRAFT/PRODUCTION"), CraftTab::MANUFACTURE}});
  view->TabBar().SelectByIndex(0, true);
  view->TabBar().ChangeEvent += {this, &Mediator::ShowTab};
}

void CraftViewMediator::Dispose() {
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

void CraftViewMediator::ShowTab() {
  auto& states = View()->WindowStates();
  if (View()->TabBar().SelectedValue<CraftTab>() == CraftTab::MANUFACTURE) {
    states.SetCurrentState(CraftWindowState::MANUFACTURE);
    ShowSlot();
  } else if (Model()->CraftSchemes().empty()) {
    _selectedArgs = nullptr;
    states.SetCurrentState(CraftWindowState::NO_RECIPES);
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

// Recipes

bool CraftViewMediator::IsAffordable(const CraftSchemeData& scheme) const {
  const auto requirements = Game::Instance()->Get<RequirementsManager>();
  const uint32_t id = scheme.Info->Dic->requirement_id();
  return requirements->CheckMaterials(id, Model()->User()) && requirements->CheckPrice(id, Model()->User());
}

bool CraftViewMediator::IsWanted(const CraftSchemeData& scheme) const {
  return std::ranges::all_of(View()->FiltersView().FiltersInfo(), [&](const auto& filter) {
    return !filter->Enabled ||
           (filter->Type == FilterInfo::FilterType::Achieved ? IsAffordable(scheme) : Passes(*filter, scheme));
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
  View()->FiltersView().SetCounter(static_cast<int>(recipes.size()),
                                   static_cast<int>(Model()->CraftSchemes().size()));
  const auto find = [&](uint32_t id) {
    return std::ranges::find(recipes, id, [](const auto& args) { return args->CraftData->SchemeId(); });
  };
  auto chosen = find(_selectedSchemeId);
  if (chosen == recipes.end()) {
    chosen = find(View()->WindowArgs()->SchemeId);
  }
  if (chosen != recipes.end()) {
    View()->Recipes().ScrollTo(static_cast<int>(chosen - recipes.begin()));
    SelectRecipe(*chosen);
  } else if (!recipes.empty()) {
    SelectRecipe(recipes.front());
  } else {
    // The details stay, whatever the filters leave.
    ShowRecipe();
  }
}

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
  if (_selectedArgs && ShowsRecipes()) {
    const CraftSchemeData& scheme = *_selectedArgs->CraftData;
    View()->InfoBox().UpdateInfo(Model()->User(), scheme, IsAffordable(scheme));
  }
}

void CraftViewMediator::Craft() {
  const uint32_t schemeId = _selectedSchemeId;
  const auto& infos = Model()->SlotInfos();
  const bool hasRoom = std::ranges::any_of(infos, [&](const auto& slot) {
    return !CraftSlotExt::IsFilled(*slot) && !Model()->IsExpired(slot->slot_id());
  });
  if (hasRoom) {
    ConfirmStart(schemeId);
    return;
  }
  const auto& rows = Model()->AllCraftSlots();
  const auto closed = std::find_if(rows.begin() + (rows.empty() ? 0 : 1), rows.end(),
                                   [&](const auto& row) { return !Model()->FindSlotInfo(row->slot_id()); });
  if (closed != rows.end()) {
    OfferSlot((*closed)->slot_id(), schemeId);
  } else {
    DialogWindow::Show(GetValue("NOT_AVAILABLE_SLOTS_WND_TITLE"), GetValue("CRAFT/NOT_ENOUGH_SLOTS"),
                       GetValue("BLITZ/CONTINUE"));
  }
}

void CraftViewMediator::ConfirmStart(uint32_t schemeId) {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CRAFT/PRODUCTION");
  args->Description = GetValue("CRAFT/START_PRODUCTION");
  args->Buttons = {{.Label = GetValue("CRAFT/CRAFT"),
                    .ColorOfButton = DialogButtonsConfig::GREEN,
                    .ButtonCallback = [controller = Controller(), schemeId](
                                          BaseWindow<>&) { controller->StartCraft(schemeId, 1); }},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

void CraftViewMediator::DeleteScheme() {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("DELETE_CRAFT_SCHEME_WINDOW/TITLE");
  args->Description = GetValue("DELETE_CRAFT_SCHEME_WINDOW/DESCRIPTION");
  args->Buttons = {{.Label = GetValue("DELETE"),
                    .ColorOfButton = DialogButtonsConfig::RED,
                    .ButtonCallback = [controller = Controller(), schemeId = _selectedSchemeId](
                                          BaseWindow<>&) { controller->RemoveUserScheme(schemeId); }},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

// Places

void CraftViewMediator::HandleSlots() {
  const auto& rows = Model()->AllCraftSlots();
  while (_slots.size() < rows.size()) {
    _slots.push_back(View()->MakeSlot());
    _slots.back()->SelectedEvent += {this, &CraftViewMediator::SelectSlot};
  }
  for (size_t i = 0; i < rows.size(); ++i) {
    _slots[i]->Show(*Model(), rows[i]);
  }
  const auto& infos = Model()->SlotInfos();
  View()->TabBar().GetItem(1)->SetCount(static_cast<int>(
      std::ranges::count_if(infos, [](const auto& slot) { return CraftSlotExt::IsCompleted(*slot); })));
  ShowSlot();
  AwaitNextChange();
}

void CraftViewMediator::SelectSlot(CraftSlotListElement& slot) {
  _selectedSlotIndex = static_cast<size_t>(std::ranges::find(_slots, Ref<CraftSlotListElement>(&slot)) - _slots.begin());
  if (Model()->IsExpired(slot.Dic()->slot_id())) {
    DialogWindow::Show(GetValue("CRAFT/SLOT_EXPIRED"), GetValue("CRAFT/SLOT_EXPIRED_ANNOTATION"),
                       GetValue("BLITZ/CONTINUE"));
    Controller()->GetUserCraftSlotsInfo();
  }
  ShowSlot();
}

void CraftViewMediator::ShowSlot() {
  if (View()->WindowStates().CurrentState() != CraftWindowState::MANUFACTURE || _slots.empty()) {
    return;
  }
  for (size_t i = 0; i < _slots.size(); ++i) {
    _slots[i]->Select(i == _selectedSlotIndex);
  }
  View()->InfoBox().UpdateInfo(*Model(), *_slots[_selectedSlotIndex]);
}

void CraftViewMediator::OfferSlot(uint32_t slotId, uint32_t schemeId) {
  const auto& rows = Model()->AllCraftSlots();
  const auto row = std::ranges::find(rows, slotId, [](const auto& slot) { return slot->slot_id(); });
  const auto game = Game::Instance();
  const auto requirement = game->Get<RequirementsManager>()->GetRequirementDic((*row)->requirement_id());
  const Money price = requirement ? Money::FromResourceSet(requirement->price()) : Money();
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CRAFT/BUYING_SLOT");
  args->Description = StringExt::Replacer(GetValue("CRAFT/BUYING_SLOT_ANNOTATION"),
                                          {{"price", ResourceSetExt::ToLocaleString(price)}});
  const Callback<void()> opened =
      schemeId ? Callback<void()>(this, &CraftViewMediator::ConfirmStart, schemeId) : Callback<void()>();
  args->Buttons = {{.Label = GetValue("BUY"),
                    .ColorOfButton = DialogButtonsConfig::GREEN,
                    .Price = PriceHolder{std::make_shared<Money>(price), game->Get<UserManager>()->Payer()},
                    .ButtonCallback = [controller = Controller(), slotId, opened](
                                          BaseWindow<>&) { controller->OpenCraftSlot(slotId, opened); }},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

void CraftViewMediator::RentSlot() { OfferSlot(_slots[_selectedSlotIndex]->Dic()->slot_id(), 0); }

void CraftViewMediator::SpeedUp() {
  const auto& slot = *_slots[_selectedSlotIndex];
  const double rate = DictExt::GetDoubleParameter(Game::Instance()->Get<IDictProvider>()->D(), "speedup_rate");
  const double left = static_cast<double>(Model()->TimeLeft(slot.SlotInfo()->craft_time_remain())) / 1000;
  ConfirmAccelerateWindow::Show(ConfirmAccelerateWindow::ACCELERATE_PRODUCTION, left, rate,
                                Model()->User()->Money()->money_real(),
                                {Controller(), &CraftController::SpeedupCraft, slot.Dic()->slot_id()});
}

void CraftViewMediator::CancelWork() {
  const auto& slot = *_slots[_selectedSlotIndex];
  const double share = DictExt::GetDoubleParameter(Game::Instance()->Get<IDictProvider>()->D(), "undo_factor");
  const auto& requirement = slot.SchemeInfo()->Requirements;
  const Money back = requirement ? Money::FromResourceSet(requirement->price()) * share : Money();
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CONFIRM_CANCEL_CRAFT_WINDOW/TITLE");
  args->Description = GetValue("CONFIRM_CANCEL_CRAFT_WINDOW/DESCRIPTION") + " " +
                      ResourceSetExt::ToLocaleString(back) + "\n" +
                      GetValue("CONFIRM_CANCEL_CRAFT_WINDOW/CONFIRMATION_TEXT");
  args->Buttons = {{.Label = DialogWindow::YES_LABEL(),
                    .ColorOfButton = DialogButtonsConfig::RED,
                    .ButtonCallback = [controller = Controller(), slotId = slot.Dic()->slot_id()](
                                          BaseWindow<>&) { controller->CancelCraft(slotId); }},
                   {.Label = DialogWindow::NO_LABEL()}};
  DialogWindow::Show(args);
}

void CraftViewMediator::Take() { Controller()->TakeArtifacts(*_slots[_selectedSlotIndex]->SlotInfo()); }
void CraftViewMediator::SellAll() { Controller()->SellArtifacts(*_slots[_selectedSlotIndex]->SlotInfo()); }

void CraftViewMediator::AwaitNextChange() {
  uint64_t next = 0;
  for (const auto& slot : Model()->SlotInfos()) {
    for (const uint64_t time : {slot->craft_time_remain(), slot->expiration_time()}) {
      next = time && (!next || time < next) ? time : next;
    }
  }
  _nextChange->Cancel();
  if (next) {
    _nextChange->SetDelay(static_cast<float>(next) / 1000);
  }
}

void CraftViewMediator::Refresh() {
  Controller()->GetUserCraftSlotsInfo();
  Controller()->GetUserProfessions();
}
