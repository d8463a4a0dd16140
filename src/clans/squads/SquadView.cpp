/*
 * Draws the squads tab and answers its presses. SquadViewMediator listens to the model's events
 * and has SquadView rebuild its squads, each of which makes its own place views; presses come back
 * up the same way and end in controller calls or a purchase dialog. The season decides what is
 * shown: squads are requested only while it is active. SquadView also remembers the state that
 * belongs under the rules, so that updates don't close them.
 */
#include "clans/squads/SquadView.h"

#include <algorithm>

#include "clans/info/ClanInfoTabs.h"
#include "data/caches/CacheManager.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicColossusExt.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/managers/WorldAxisManager.h"
#include "ui/windows/DialogWindow.h"

COMPONENT(MemberSlotView);
COMPONENT(SquadListElement);
COMPONENT(SquadView);

using GameLocalization::GetValue;
using protocol::ResourceSet;
using StringExt::Replacer;

namespace {

// The call is made for its effect: initializing this constant ties the mediator and its view to
// the SQUAD tab, without anything else in this code having to call it.
const bool IS_KNOWN = ClanInfoTabs::Add<SquadViewMediator, SquadView>(ClansManager::Tab::SQUAD);

std::string WithCount(const char* key, size_t count) {
  return Replacer(GetValue(key), {{"count", std::to_string(count)}});
}

// Counts by DollUser, the same sign by which MemberSlotView::UpdateData tells a filled place from
// a free one.
size_t CountFilled(const SquadModel::PartyData& party) {
  return static_cast<size_t>(
      std::ranges::count_if(party.Slots, [](const auto& slot) { return static_cast<bool>(slot.DollUser); }));
}

}  // namespace

// A place

void MemberSlotView::Awake() {
  _joinButton->ClickedEvent += {this, &MemberSlotView::HandleJoin};
  _crossButton->ClickedEvent += {this, &MemberSlotView::HandleCross};
}

// Sets the state from the cost row alone, as if the squad didn't have the place: no row gives
// INACTIVE, a price of zero EMPTY, and another price LOCKED with that price shown. UpdateData
// overrides this for places that the squad has.
void MemberSlotView::Init(const Row<protocol::dic::ColossusSlotsInfoDic>& row,
                          const Ref<BalancePayer>& payer) {
  // An empty _partySlot is how the mediator later tells a place to be bought from one to be moved
  // into.
  _partySlot.reset();
  SetOwn(false);
  const bool isFree = row && ResourceSetExt::IsZero(row->price());
  SetCurrentState(!row     ? MemberSlotState::INACTIVE
                  : isFree ? MemberSlotState::EMPTY
                           : MemberSlotState::LOCKED);
  if (row && !isFree) {
    _price->Init(payer, Money::FromResourceSet(row->price()));
  }
}

void MemberSlotView::SetOwn(bool isOwn) {
  _selector->SetActive(isOwn);
  _crossButton->GetObject().SetActive(isOwn);
}

void MemberSlotView::UpdateData(const SquadModel::ColossusPartySlot& slot) {
  _partySlot = slot;
  SetOwn(slot.MyDoll);
  if (slot.DollUser) {
    const auto& apr = slot.DollUser->Apr();
    // A doll without a look gets an empty picture id, so no look is dereferenced that isn't there.
    _dollImage->SetAssetId(apr ? AprDicExt::Get128AssetId(*apr->Data()) : "");
    _nick->SetText(slot.Nick);
  }
  // The squad has this place, so LOCKED and INACTIVE no longer apply, whatever its price row says.
  SetCurrentState(slot.DollUser ? MemberSlotState::FILLED : MemberSlotState::EMPTY);
}

// A squad

void SquadListElement::Awake() { _rentButton->ClickedEvent += {this, &SquadListElement::HandleRent}; }

// Leaves the squad closed, with its title and rent price, until UpdateParty opens it. Place views
// are appended and never cleared here, so a second call on the same element would double them;
// SquadView::Init makes new elements instead.
void SquadListElement::Init(const WorldAxisModel::Party& row, const SquadModel::SlotRows& slots,
                            const Ref<BalancePayer>& payer) {
  SetCurrentState(SquadListElementState::CLOSED);
  _title->SetText(PartyInfoDicExt::GetTitle(*row));
  _rentButton->Price().Init(payer, Money::FromResourceSet(row->price()));
  // Empty rows get a view as well, so views and rows share their indexes.
  for (const auto& slotRow : slots) {
    const auto slot = _slotTemplate.Make(&*_content);
    slot->Init(slotRow, payer);
    slot->JoinButtonClickedEvent += {this, &SquadListElement::HandleJoin};
    slot->CrossButtonClickedEvent += {this, &SquadListElement::HandleCross};
    _slots.push_back(slot);
  }
}

void SquadListElement::UpdateParty(const SquadModel::PartyData& party) {
  _partyData = party;
  SetCurrentState(SquadListElementState::OPENED);
  // The count is above zero only if one of the places holds the player's doll.
  _ground->SetActive(std::ranges::count(party.Slots, true, &SquadModel::ColossusPartySlot::MyDoll) > 0);
  // A squad with 5 places, 3 of them taken, shows "3/5". Places that could still be bought aren't
  // counted.
  _count->SetText(std::to_string(CountFilled(party)) + "/" + std::to_string(party.Slots.size()));
  // Places and views are paired by position, not by SlotId. With 4 places and 7 views, views 0 to
  // 3 are updated and 4 to 6 keep what Init gave them. The smaller size keeps both indexes in
  // range.
  for (size_t i = 0; i < std::min(party.Slots.size(), _slots.size()); ++i) {
    _slots[i]->UpdateData(party.Slots[i]);
  }
}

// All of them

void SquadView::Awake() { _rulesToggle->ChangedEvent += {this, &SquadView::HandleRules}; }

void SquadView::Init(const SquadModel& model, const Ref<BalancePayer>& payer) {
  // The exchange empties the member first, so it doesn't hold on to the old elements while they
  // are destroyed. Rebuilding also means that references to squads or places from before this call
  // must not be kept.
  for (const auto& squad : std::exchange(_squads, {})) {
    squad->GetObject().Destroy();
  }
  const auto& parties = model.Parties();
  const auto& rows = model.Dict()->colossus_parties_info();
  // One element for each squad in the table, rented or not. Squads are paired with rows by index:
  // with 5 rows and 2 rented squads, elements 0 and 1 are opened and 2 to 4 stay closed with their
  // rent price.
  for (int i = 0; i < rows.size(); ++i) {
    const auto squad = _squadTemplate.Make(&*_content);
    squad->Init({model.Dict(), &rows[i]}, model.Slots(), payer);
    if (static_cast<size_t>(i) < parties.size()) {
      squad->UpdateParty(parties[static_cast<size_t>(i)]);
    }
    squad->JoinButtonClickedEvent += {this, &SquadView::HandleJoin};
    squad->CrossButtonClickedEvent += {this, &SquadView::HandleCross};
    squad->RentButtonClickedEvent += {this, &SquadView::HandleRent};
    _squads.push_back(squad);
  }
}

void SquadView::HandleRules(bool areShown) {
  if (areShown) {
    // Kept so that closing the rules returns to it; SetContentState may replace it meanwhile.
    _savedState = CurrentState();
    SetCurrentState(SquadViewState::UNKNOWN_STATE);
  } else {
    SetCurrentState(_savedState);
  }
}

void SquadView::SetContentState(SquadViewState state) {
  // While the rules are open the new state is only noted, and HandleRules applies it once they are
  // closed. Setting it at once would push the rules off the screen with any update.
  if (_rulesToggle->IsOn()) {
    _savedState = state;
  } else {
    SetCurrentState(state);
  }
}

void SquadView::HideRules() { _rulesToggle->SetIsOnSilently(false); }

void SquadView::SetSeason(const std::string& status, const Ref<BackTime>& left) {
  _seasonStatus->SetText(status);
  _seasonBacktime->SetBackTime(left);
  // The countdown is hidden both when there is none and when it has run out.
  _seasonBacktime->GetObject().SetActive(left && left->Backtime() > 0);
}

void SquadView::SetClass(const std::string& text, const std::string& pictureId) {
  _class->SetText(text);
  _classPicture->SetAssetId(pictureId);
}

void SquadView::SetPlaces(const std::string& filled, const std::string& free) {
  _membersInSquads->SetText(filled);
  _placesAvaliable->SetText(free);
}

// Binding

Ref<SquadViewMediator> SquadViewMediator::Create(const Ref<ClanInfoController>& window) {
  const auto game = Game::Instance();
  const auto season = game->Get<WorldAxisManager>();
  // The tab works on the clan window's user and model and on the season manager's model, so it
  // sees their changes without copies of its own. Only the squads themselves are held anew.
  const auto model = Make<SquadModel>(window->Model()->User(), window->Model(), season->Model(),
                                      game->Get<CacheManager>()->UsersBasic());
  const auto events = Make<SquadEvents>(window->Events(), season->Events());
  // Mediator and controller get the same model and events; otherwise the controller's answers
  // would never reach the view.
  return Make<SquadViewMediator>(model, events, Make<SquadController>(model, events, window));
}

void SquadViewMediator::SetupView(const Ref<SquadView>& view) {
  using Mediator = SquadViewMediator;
  const auto events = Events();
  // All listeners are set before ShowSeason below, because that may request the squads, and the
  // answer is shown only through PartyInfoRequestedEvent.
  Listen(events, &SquadEvents::PartyInfoRequestedEvent, {this, &Mediator::ShowParties});
  Listen(events, &SquadEvents::SlotsChangedEvent, {this, &Mediator::ShowSlots});
  Listen(events->ClanInfoEvents, &ClanInfoEvents::InitEvent, {this, &Mediator::ShowMembers});
  Listen(events->WorldAxisEvents, &WorldAxisEvents::ScheduleChangedEvent,
         {this, &Mediator::HandleScheduleChanged});
  Listen(ServiceFactory::GetService<ClansService>(), &ClansService::UserLeftClanEvent,
         {this, &Mediator::HandleUserLeft});
  Listen(view, &SquadView::JoinButtonClickedEvent, {this, &Mediator::HandleJoin});
  Listen(view, &SquadView::CrossButtonClickedEvent, {this, &Mediator::HandleCross});
  Listen(view, &SquadView::RentButtonClickedEvent, {this, &Mediator::HandleRent});

  // Comes before ShowSeason: with the toggle off, SetContentState there applies the state at once
  // instead of only saving it.
  view->HideRules();
  ShowSeason();
  // The clan's data may have been there before this tab was opened, in which case waiting for
  // InitEvent alone could leave the member count unset.
  if (Controller()->ClanInfoController()->IsInit()) {
    ShowMembers();
  }
}

void SquadViewMediator::ShowSeason() {
  const auto& season = *Model()->WorldAxisModel();
  const auto& doll = season.SelectedDoll;
  View()->SetSeason(season.SeasonStatusText(), season.SeasonBacktime);
  // Remembered so that HandleScheduleChanged can tell a season that starts or ends from a mere
  // change of its times.
  _isSeasonShown = season.SeasonActive;
  // Without an active season neither the class nor the squads are needed, so no request is sent.
  if (!_isSeasonShown) {
    View()->SetContentState(SquadViewState::EMPTY);
    return;
  }
  // Shown before the squads are known; ShowParties sets the state again once the answer is in.
  View()->SetContentState(SquadViewState::DEFAULT);
  const auto look = Model()->LookOfClass();
  View()->SetClass(Replacer(GetValue("WORLD_AXIS/INFO/YOUR_CLASS"),
                            {{"class", doll ? DollInfoDicExt::GetTitle(*doll) : ""}}),
                   look ? AprDicExt::Get1024AssetId(*look->Data()) : "");
  Controller()->GetPartyInfo();
}

void SquadViewMediator::HandleScheduleChanged() {
  const auto& season = *Model()->WorldAxisModel();
  // Only a switch between active and inactive redraws the tab and may request the squads.
  // Otherwise the status and countdown suffice, which spares a request for each change of the
  // schedule.
  if (season.SeasonActive != _isSeasonShown) {
    ShowSeason();
  } else {
    View()->SetSeason(season.SeasonStatusText(), season.SeasonBacktime);
  }
}

void SquadViewMediator::ShowMembers() {
  // The count is signed. Without the lower bound of 0, a value of -1 would become a huge number in
  // the cast to size_t.
  View()->SetMembersInClan(
      WithCount("WORLD_AXIS/SQUAD/TOTAL_CLAN_MEMBERS",
                static_cast<size_t>(std::max(0, Model()->ClanInfoModel()->ClanOfficeData()->MembersCount))));
}

void SquadViewMediator::ShowParties() {
  // The season may be over by now.
  const bool hasSquads = Model()->WorldAxisModel()->SeasonActive && !Model()->Parties().empty();
  // An active season without a single squad is shown as empty too.
  View()->SetContentState(hasSquads ? SquadViewState::DEFAULT : SquadViewState::EMPTY);
  ShowSlots();
}

void SquadViewMediator::ShowSlots() {
  const auto& model = *Model();
  // Rebuilds every squad element, even if a single place has changed, so the drawn squads can't
  // drift from the model.
  View()->Init(model, model.ClanInfoModel()->ClansModel()->Payer());
  size_t filled = 0;
  size_t all = 0;
  // Only rented squads are summed. Two squads with 5 and 4 places, of which 3 and 4 are taken,
  // give 7 filled and 2 free. The subtraction below can't go under zero, as the filled places are
  // a part of all.
  for (const auto& party : model.Parties()) {
    filled += CountFilled(party);
    all += party.Slots.size();
  }
  const auto* own = model.OwnParty();
  // Both the squad and its table row are needed for a title; if either is missing, the red text
  // for no chosen squad stands in.
  View()->SetSquad(Replacer(
      GetValue("WORLD_AXIS/INFO/YOUR_SQUAD"),
      {{"squad", own && own->PartyInfoDic
                     ? PartyInfoDicExt::GetTitle(*own->PartyInfoDic)
                     : "<color=#FF7A7A>" + GetValue("WORLD_AXIS/SQUAD/SQUAD_NOT_SELECTED") + "</color>"}}));
  View()->SetPlaces(WithCount("WORLD_AXIS/SQUAD/MEMBERS_IN_SQUADS", filled),
                    WithCount("WORLD_AXIS/SQUAD/PLACES_AVALIABLE", all - filled));
}

void SquadViewMediator::HandleUserLeft(const Shared<protocol::clans::ProtoUserLeftClanEvt>& news) {
  if (!View()) {
    // It was the player: his clan's window is closed by now.
    return;
  }
  const bool isInSquad = std::ranges::any_of(Model()->Parties(), [&](const auto& party) {
    return std::ranges::count(party.Slots, news->user_id(), &SquadModel::ColossusPartySlot::UserId) > 0;
  });
  // The squads are asked for again only if he stood in one of them; for others no place changes.
  if (isInSquad) {
    Controller()->GetPartyInfo();
  }
}

// Presses

void SquadViewMediator::HandleJoin(MemberSlotView& slot, SquadListElement& squad) {
  // A squad that isn't rented has no places yet.
  const auto& party = squad.PartyData();
  // What remains is EMPTY, a place to enter or get, and LOCKED, a place to pay for.
  if (!party || slot.CurrentState() == MemberSlotState::INACTIVE ||
      slot.CurrentState() == MemberSlotState::FILLED) {
    return;
  }
  if (!Model()->WorldAxisModel()->SeasonActive) {
    DialogWindow::Show(GetValue("INFORMATION"), GetValue("WORLD_AXIS/SQUAD/SEASON_NOT_STARTED"));
    return;
  }
  // The squad already has this place, so the press is a move and costs nothing.
  if (slot.PartySlot()) {
    Controller()->SwapPartySlot(party->PartyId, slot.PartySlot()->SlotId);
    return;
  }
  // Places are bought in order, whichever missing one was pressed. A squad with 4 places is
  // offered Slots()[4], its fifth, at that row's price; one with 7 gets an empty row, as the index
  // would be past the end.
  const size_t next = party->Slots.size();
  const auto row =
      next < SquadModel::MAX_SLOTS ? Model()->Slots()[next] : Row<protocol::dic::ColossusSlotsInfoDic>();
  // An empty row means that the tables have no such place, so nothing is offered.
  if (row) {
    Offer(
        "WORLD_AXIS/SQUAD/UNLOCK_SLOT_TITLE", "WORLD_AXIS/SQUAD/UNLOCK_SLOT_DESCRIPTION",
        "WORLD_AXIS/SQUAD/UNBLOCK", row->price(),
        {Controller(), &SquadController::BuyPartySlot, party->PartyId, Money::FromResourceSet(row->price())});
  }
}

// The cross is shown only on the player's own place, so neither the squad nor the place has to be
// passed on.
void SquadViewMediator::HandleCross() { Controller()->SwapPartySlot(0, 0); }

void SquadViewMediator::HandleRent() {
  const auto& rows = Model()->Dict()->colossus_parties_info();
  // Squads too are rented in order, whichever closed one was pressed. With 2 rented, rows[2] gives
  // the price; once all rows are used up, the press does nothing.
  const size_t next = Model()->Parties().size();
  if (next < static_cast<size_t>(rows.size())) {
    const ResourceSet& price = rows[static_cast<int>(next)].price();
    Offer("WORLD_AXIS/SQUAD/SQUAD_RENT_TITLE", "WORLD_AXIS/SQUAD/SQUAD_RENT_DESCRIPTION",
          "WORLD_AXIS/SQUAD/RENT", price,
          {Controller(), &SquadController::BuyParty, Money::FromResourceSet(price)});
  }
}

// Nothing is bought here: buy runs only when the first button is pressed. The caller has bound the
// squad and price into it, and the price reference itself is used only during this call.
void SquadViewMediator::Offer(const char* titleKey, const char* descriptionKey, const char* buttonKey,
                              const ResourceSet& price, Callback<void()> buy) {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue(titleKey);
  args->Description =
      Replacer(GetValue(descriptionKey), {{"resources", ResourceSetExt::ToLocaleString(price)}});
  // The button's callback takes buy by value, because the dialog outlives this call and its
  // parameters.
  args->Buttons = {{.Label = GetValue(buttonKey),
                    .Price = PriceHolder{std::make_shared<Money>(Money::FromResourceSet(price)),
                                         Model()->ClanInfoModel()->ClansModel()->Payer()},
                    .ButtonCallback = [buy](BaseWindow<>&) { buy(); }},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  CloseWithOwnClan(*DialogWindow::Show(args));
}
