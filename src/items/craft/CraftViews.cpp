/*
 * Fills the recipe rows, the place rows and the details box from the craft model. A place row
 * keeps what it looked up in the model when shown, and the details box reads it back through the
 * row's getters, so a row has to be shown before it is handed to the box. Both sides go by the
 * row's state, which is worked out from those kept references and not stored. Clicks on a place
 * are passed on as an event carrying the row itself.
 */
#include "items/craft/CraftViews.h"

#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/items/ArtikulData.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCraft.pb.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"
#include "ui/progress/BacktimeView.h"
#include "views/items/ArtikulView.h"
#include "views/items/RewardStorageScrollView.h"
#include "views/requirements/RequirementsView.h"
#include "views/underway/ConfirmAccelerateWindow.h"
#include "views/underway/WorkView.h"

using GameLocalization::GetValue;

COMPONENT(CraftRecipeListElement);
COMPONENT(CraftRecipesScrollView);
COMPONENT(CraftSlotListElement);
COMPONENT(CraftInfoBox);

namespace {

Ref<BackTime> Countdown(uint64_t milliseconds) { return Make<BackTime>(TimeUtils::MsToSec(milliseconds)); }

// The account place has one title whether open or closed; only for the others does being closed
// change it.
std::string PlaceTitle(bool isForAccount, bool isClosed) {
  return GetValue(isForAccount ? "CRAFT/MANUFACTURE_SLOT"
                  : isClosed   ? "CRAFT/INACTIVE_SLOT"
                               : "CRAFT/ACTIVE_SLOT");
}

}  // namespace

// The stack size is what one run of the recipe yields. The row expects its args to hold a recipe
// with its info set, as none of these references is checked.
void CraftRecipeListElement::ApplyArgs() {
  const CraftSchemeData& data = *Args()->CraftData;
  _title->SetText(CraftSchemeDicExt::GetTitle(*data.Info->Dic));
  _artikulView->Interactable = false;
  _artikulView->SetStackSizeExternal(static_cast<int32_t>(data.Scheme->quantity()));
  _artikulView->SetData(data.Info->Artikul);
}

// A place

void CraftSlotListElement::Awake() { _button->ClickedEvent += {this, &CraftSlotListElement::HandleClicked}; }

// A missing slot info wins over everything else, so a closed place is INACTIVE whatever the scheme
// reference holds. FILLED therefore guarantees that both references are set, which callers rely on
// before dereferencing them.
CraftSlotListElement::State CraftSlotListElement::CurrentState() const {
  return !_slotInfo ? State::INACTIVE : _schemeInfo ? State::FILLED : State::EMPTY;
}

void CraftSlotListElement::Show(const CraftModel& model, const CraftModel::SlotRow& row) {
  _dic = row;
  // The account place is recognised by its position as the first of all the model's places, not by
  // a mark in the row. Reordering that list would move the account texts and banner to another
  // place.
  _manufactureSlot = row == model.AllCraftSlots().front();
  _slotInfo = model.FindSlotInfo(row->slot_id());
  // The null check comes first because a closed place has no slot info to ask.
  _schemeInfo = _slotInfo && CraftSlotExt::IsFilled(*_slotInfo) ? model.GetSchemeInfo(_slotInfo->scheme_id())
                                                                : Ref<CraftModel::CraftSchemeInfo>();
  // A recipe whose item can't be found is dropped, so the place counts as EMPTY. Otherwise it
  // would be FILLED and the details box would dereference the missing item for its title.
  if (_schemeInfo && !_schemeInfo->Artikul) {
    _schemeInfo = nullptr;
  }
  // Must follow the assignments above, since the state is derived from them.
  const State state = CurrentState();
  _closed->SetActive(state == State::INACTIVE);
  _free->SetActive(state == State::EMPTY);
  _artikulView->GetObject().SetActive(state == State::FILLED);
  // The state is tested first, which keeps the slot info from being dereferenced for a closed
  // place.
  const bool isAtWork = state == State::FILLED && !CraftSlotExt::IsCompleted(*_slotInfo);
  _timer->GetObject().SetActive(isAtWork);
  if (state == State::FILLED) {
    _title->SetText(CraftSchemeDicExt::GetTitle(*_schemeInfo->Dic));
    _description->SetText(GetValue(isAtWork ? "CRAFT/MANUFACTURING" : "CRAFT/MANUFACTURING_COMPLETE"));
    _artikulView->Interactable = false;
    // The amount comes from the slot, which knows how much was ordered, and not from the recipe as
    // in the recipe rows.
    _artikulView->SetStackSizeExternal(static_cast<int32_t>(_slotInfo->quantity()));
    _artikulView->SetData(_schemeInfo->Artikul);
    // Finished work gets an empty countdown, which replaces one left by an earlier call on the
    // same row.
    _timer->SetBackTime(isAtWork ? Countdown(model.TimeLeft(_slotInfo->craft_time_remain()))
                                 : Ref<BackTime>());
    return;
  }
  const bool isClosed = state == State::INACTIVE;
  _title->SetText(PlaceTitle(_manufactureSlot, isClosed));
  _description->SetText(GetValue(_manufactureSlot ? isClosed ? "CRAFT/ACTIVATE_MANUFACTURE_ANNOTATION"
                                                             : "CRAFT/STACK_PRODUCTION_AVALIABLE"
                                 : isClosed       ? "CRAFT/OPEN_EXTRA_SLOT"
                                                  : "CRAFT/CHOOSE_RECIPE"));
}

// The details

void CraftInfoBox::ShowItem(const CraftModel::CraftSchemeInfo& scheme, uint32_t quantity, uint64_t duration,
                            uint64_t experience) {
  _artikulView->Interactable = false;
  // A single item is passed as 0 and larger amounts as they are: 1 becomes 0, 5 stays 5.
  _artikulView->SetStackSizeExternal(quantity > 1 ? static_cast<int32_t>(quantity) : 0);
  _artikulView->SetData(scheme.Artikul);
  _title->SetText(scheme.Artikul->Title());
  _description->SetText(scheme.Artikul->Description());
  _duration->SetText(StringExt::Replacer(GetValue("CRAFT/DURATION"),
                                         {{"duration", TimeUtils::Format(TimeUtils::MsToSec(duration))}}));
  _experience->SetText(
      StringExt::Replacer(GetValue("CRAFT/EXPERIENCE"), {{"experience", std::to_string(experience)}}));
}

// Shows a recipe before it is started, with the amount, time and experience of a single run.
// Affordability only picks which of the two price notes is visible; the button depends on
// materials alone.
void CraftInfoBox::UpdateInfo(const Ref<UserData>& user, const CraftSchemeData& scheme, bool hasMaterials,
                              bool isAffordable) {
  SetCurrentState(CraftInfoBoxState::RECIPE_INFO);
  // Clears the countdown that a rented place shown earlier may have left in the same box.
  ShowRentLeft(0);
  const CraftModel::CraftSchemeInfo& info = *scheme.Info;
  ShowItem(info, info.Quantity, info.Dic->duration(), info.Dic->experience());
  if (info.Requirements) {
    // The price rows are built first because they are nested into the provider that also lists
    // restrictions and materials.
    const auto cost = Make<CostRequirementsInfoProvider>(user, user, info.Requirements->price());
    cost->CostTitle.reset();
    const auto rows = Make<RequirementsInfoProvider>(user, user, info.Requirements->restrictions(),
                                                     info.Requirements->materials(), cost);
    // They share one heading.
    rows->RestrictionsTitle.reset();
    rows->MaterialsTitle.reset();
    _requirements->SetData(rows);
  }
  _enough->GetObject().SetActive(isAffordable);
  _short->GetObject().SetActive(!isAffordable);
  // Money can be had in the bank, and is asked for there.
  _craftButton->SetInteractable(hasMaterials);
}

// Covers places in every state. The goods are used only when the work is complete, and are moved
// into the list then.
void CraftInfoBox::UpdateInfo(const CraftModel& model, const CraftSlotListElement& slot,
                              std::vector<Ref<ArtifactData>> goods) {
  const auto& info = slot.SlotInfo();
  // A closed place has no slot info, so it passes 0, which hides the countdown.
  ShowRentLeft(info ? TimeUtils::MsToSec(model.TimeLeft(info->expiration_time())) : 0);
  // Past this branch the place is FILLED, so the slot info and the scheme can be dereferenced
  // without further checks.
  if (slot.CurrentState() != CraftSlotListElement::State::FILLED) {
    SetCurrentState(info ? CraftInfoBoxState::EMPTY_SLOT_INFO : CraftInfoBoxState::INACTIVE_SLOT_INFO);
    ShowPlace(slot);
    return;
  }
  const bool isCompleted = CraftSlotExt::IsCompleted(*info);
  SetCurrentState(isCompleted ? CraftInfoBoxState::CRAFT_COMPLETED : CraftInfoBoxState::CRAFT_SLOT_INFO);
  const auto& scheme = *slot.SchemeInfo();
  // Runs ordered at once, found from the total time. With a recipe of 60000 ms and a craft time of
  // 180000 ms this is 3, so 20 experience per run is shown as 60. A recipe without a duration
  // counts as one run, which also avoids dividing by zero.
  const uint64_t times = scheme.Dic->duration() ? info->craft_time() / scheme.Dic->duration() : 1;
  ShowItem(scheme, info->quantity(), info->craft_time(), scheme.Dic->experience() * times);
  if (isCompleted) {
    _goods->SetItems(std::move(goods));
    return;
  }
  // Takes the whole craft time along with what is left of it.
  _work->Show(info->craft_time(), *Countdown(model.TimeLeft(info->craft_time_remain())));
  const double price = model.SpeedupPrice(*info);
  // Without a positive price there is nothing to pay for, so the button is hidden.
  _work->AccelerateButton().GetObject().SetActive(price > 0);
  _work->AccelerateButton().Price().Init(Game::Instance()->Get<UserManager>()->Payer(),
                                         Money::FromResource(MoneyType::DIAMONDS, price));
}

// Zero or less both hides the timer and drops its countdown, so no old one keeps running behind
// it.
void CraftInfoBox::ShowRentLeft(float seconds) {
  _rentLeft->GetObject().SetActive(seconds > 0);
  _rentLeft->SetBackTime(seconds > 0 ? Make<BackTime>(seconds) : Ref<BackTime>());
}

void CraftInfoBox::ShowPlace(const CraftSlotListElement& slot) {
  const bool isClosed = !slot.SlotInfo();
  // Rent is offered only for a closed place that isn't the account one and that names a
  // requirement, since the price is read from that requirement.
  const bool isForRent = isClosed && !slot.ManufactureSlot() && slot.Dic()->requirement_id() != 0;
  _placeTitle->SetText(PlaceTitle(slot.ManufactureSlot(), isClosed));
  // These texts are for ordinary places without a requirement. The account check below goes before
  // the requirement check, so an account place keeps its own texts even if it names one.
  const char* description = isClosed ? "CRAFT/OPEN_EXTRA_SLOT" : "CRAFT/CHOOSE_RECIPE";
  if (slot.ManufactureSlot()) {
    description = isClosed ? "CRAFT/ACTIVATE_MANUFACTURE_ANNOTATION" : "CRAFT/STACK_PRODUCTION_AVALIABLE";
  } else if (slot.Dic()->requirement_id() != 0) {
    description = isClosed ? "CRAFT/RENT_SLOT_ANNOTATION" : "CRAFT/CRAFT_START_CONDITION";
  }
  // The lifetime is in milliseconds and is shown as a timer below one day, in the longer format
  // from a day up. So 7200000 ms, or 7200 s, goes through TimerFormat, while 172800000 ms, or two
  // days, goes through Format.
  const float duration = TimeUtils::MsToSec(slot.Dic()->ttl());
  _placeDescription->SetText(StringExt::Replacer(
      GetValue(description), {{"duration", duration < TimeUtils::SEC_IN_DAY ? TimeUtils::TimerFormat(duration)
                                                                            : TimeUtils::Format(duration)}}));
  _accountBanner->SetActive(isClosed && slot.ManufactureSlot());
  _rentButton->GetObject().SetActive(isForRent);
  if (isForRent) {
    const auto game = Game::Instance();
    const auto requirement =
        game->Get<RequirementsManager>()->GetRequirementDic(slot.Dic()->requirement_id());
    // A requirement id without a row gives an empty price instead of a null dereference.
    _rentButton->Price().Init(game->Get<UserManager>()->Payer(),
                              requirement ? Money::FromResourceSet(requirement->price()) : Money());
  }
}
