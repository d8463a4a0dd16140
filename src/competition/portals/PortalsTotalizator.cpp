/*
 * Runs the betting tab of a portal: it loads the fighters on offer, collects a win or lose pick
 * for each of them and sends the bet. Button presses go through the mediator, which asks about the
 * price, to the controller, which pays and sends. Answers are put into the model first and then
 * announced through the shared events, on which the mediator redraws from the model. The list id
 * and the two prices kept in the model tie a confirmation to what was asked about. A refused
 * answer leaves rows, picks and prices as they were.
 */
#include "competition/portals/PortalsTotalizator.h"

#include <algorithm>

#include "data/caches/UserCacheBasicInfo.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/text/Format.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CombatErrors.h"
#include "net/services/PortalsService.h"
#include "protocol/Common.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModPortal.pb.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/DialogWindow.h"

using namespace protocol::portal;
using GameLocalization::GetValue;
using State = PortalsTotalizatorState;

namespace {

// Puts one value into a localized text, where `name` is the placeholder: with "bet" and "17" the
// number takes the place of the bet mark.
std::string Fill(const char* key, const char* name, const std::string& value) {
  return StringExt::Replacer(GetValue(key), {{name, value}});
}

/// What costs nothing needs no question.
void Confirm(const char* key, const Money& price, const Callback<void(BaseWindow<>&)>& onYes,
             const Callback<void()>& atOnce) {
  if (price.IsEmpty()) {
    atOnce();
    return;
  }
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("WARNING");
  args->Description = Fill(key, "price", ResourceSetExt::ToLocaleString(price));
  args->Buttons = {{.Label = DialogWindow::YES_LABEL(), .ButtonCallback = onYes}};
  DialogWindow::Show(args);
}

}  // namespace

// The base is initialized before the members, so portal->User() is read before the reference is
// moved away.
PortalsTotalizatorModel::PortalsTotalizatorModel(Ref<PortalsModel> portal, Ref<IUserInfoWrapper> users)
    : AbstractModel(portal->User()), _portal(std::move(portal)), _users(std::move(users)) {}
PortalsTotalizatorModel::~PortalsTotalizatorModel() = default;

// Rebuilds the rows in the order of the list. The old rows and the old id are compared before they
// are lost, and the lock comes last, so that the change events raised by SetLocked find the picks
// already restored.
void PortalsTotalizatorModel::SetCurrentBetList(Shared<BetList> list, bool keepsPicks) {
  const std::string icon = _portal->CurrencyIcon();
  const auto before = std::exchange(_rows, {});
  for (auto& bet : *list->mutable_bets()) {
    // The row's bet points into the list and shares its ownership, so the list lives as long as
    // something holds that bet.
    _rows.push_back(Make<UserInPortalTotalizatorListElementArgs>(Shared<Bet>(list, &bet), *_users, icon));
  }
  const auto idOf = [](const Row& row) { return row->UserData->UserId(); };
  // Picks are carried over by position, so the same id is not enough: the same players must stand
  // in the same order. With players 5, 7, 9 before and 5, 9, 7 now, all three start without a
  // pick. A different length fails too, which keeps before[i] in range.
  if (keepsPicks && list->id() == _betId && std::ranges::equal(before, _rows, {}, idOf, idOf)) {
    for (size_t i = 0; i < _rows.size(); ++i) {
      _rows[i]->Choice = before[i]->Choice;
    }
  }
  _betId = list->id();
  _acceptPrice = Money::FromResourceSet(list->accept_price());
  _updatePrice = Money::FromResourceSet(list->refresh_price());
  // A list that is too short can't be bet on: with a full size of 8, six rows stay locked.
  SetLocked(!IsFull());
}

// A question still open about a list with another id no longer matches in UpdateList or DoBet. The
// emptied price lets Confirm go on without asking.
void PortalsTotalizatorModel::SetRegistered(uint64_t betId) {
  _betId = betId;
  _updatePrice = {};
}

// Zero without a portal, and then IsFull holds even with no rows.
uint32_t PortalsTotalizatorModel::FullSize() const {
  const auto& portal = _portal->CurrentPortalDic();
  return portal ? portal->bet_list_max_size() : 0;
}

// Holds for no rows at all, so ShowBets asks IsFull first.
bool PortalsTotalizatorModel::IsAllChosen() const {
  return std::ranges::none_of(_rows, [](const Row& row) { return row->Choice == Bet::NOTSET; });
}

void PortalsTotalizatorModel::SetLocked(bool isLocked) {
  for (const auto& row : _rows) {
    row->Locked = isLocked;
    row->CallDataChangedEvent();
  }
}

PortalsTotalizatorController::PortalsTotalizatorController(Ref<PortalsTotalizatorModel> model,
                                                           Ref<PortalsEvents> events,
                                                           Ref<PortalsService> service, Ref<Payer> payer)
    : AbstractController(std::move(model), std::move(events)),
      _service(std::move(service)),
      _payer(std::move(payer)) {}
PortalsTotalizatorController::~PortalsTotalizatorController() = default;

// The flag goes both to the answer's handler and to the callback that asks again, so a repeated
// request treats the picks as the first one did.
void PortalsTotalizatorController::RequestBetList(bool keepsPicks) {
  constexpr uint64_t OFFERED_NOW = 0;
  using Self = PortalsTotalizatorController;
  AddRequestToken(_service->GetBetList(OFFERED_NOW), {this, &Self::RequestBetList, keepsPicks})
      ->AddResultHandler({this, &Self::HandleBetList<ProtoGetBetListAns>, keepsPicks});
}

// The callback given with the request is GetBetList and not this method, which would make another
// paid request. Either way the picks are dropped.
void PortalsTotalizatorController::UpdateBetList() {
  if (!_payer->IsPaying()) {
    AddRequestToken(_payer->Await(_service->UpdateBetList()),
                    {this, &PortalsTotalizatorController::GetBetList})
        ->AddResultHandler(
            {this, &PortalsTotalizatorController::HandleBetList<ProtoUpdateBetListAns>, false});
  }
}

// Serves both requests that bring a list. The model is filled before the event goes out, since
// ShowBets reads everything from it.
template <class Answer>
void PortalsTotalizatorController::HandleBetList(AnswerToken<Answer>& token, bool keepsPicks) {
  const auto& answer = token.Result();
  if (!IsRefused(answer->error_code())) {
    Model()->SetCurrentBetList(Shared<BetList>(answer, answer->mutable_list()), keepsPicks);
    Events()->BetListUpdatedEvent();
  }
}

// Sends one pick for each row. The caller must have checked IsAllChosen, or a row without a pick
// is sent as NOTSET.
void PortalsTotalizatorController::DoBet() {
  if (_payer->IsPaying()) {
    return;
  }
  std::vector<Shared<ProtoDoBetCmd::BetChoice>> picks;
  for (const auto& row : Model()->Users()) {
    const auto pick = std::make_shared<ProtoDoBetCmd::BetChoice>();
    pick->set_user_id(row->UserData->UserId());
    pick->set_choice(row->Choice);
    picks.emplace_back(pick);
  }
  // Locked while the answer is awaited, so that what is shown stays what was sent. A refusal
  // unlocks the rows in HandleBet, a newly loaded list in SetCurrentBetList.
  Model()->SetLocked(true);
  // Whether a lost bet was taken is seen among the player's bets: this list tells what is on offer now. If it
  // is still the same one, nothing needs to be picked again.
  AddRequestToken(_payer->Await(_service->DoBet(picks)),
                  {this, &PortalsTotalizatorController::RequestBetList, true})
      ->AddResultHandler({this, &PortalsTotalizatorController::HandleBet});
}

void PortalsTotalizatorController::HandleBet(AnswerToken<ProtoDoBetAns>& token) {
  const auto& answer = token.Result();
  if (IsRefused(answer->error_code())) {
    Model()->SetLocked(!Model()->IsFull());
    return;
  }
  // The id must be in the model before the event, because HandleRegistered writes CurrentBetId on
  // the slip.
  Model()->SetRegistered(answer->id());
  Events()->BetRegisteredEvent();
}

// True tells the caller not to use the answer. Two of the expected errors also raise events, which
// bring the view to NOT_ENOUGH or NOT_AVAIL. The lambdas hold their own reference to the events
// and don't need the controller.
bool PortalsTotalizatorController::IsRefused(int32_t errorCode) {
  const auto events = Events();
  return ExpectedErrorsHandler::HandleErrorChain(
      errorCode, ExpectedBillingErrors(),
      ExpectedPortalBetsErrors([events] { events->ParticipantsForBetNotAvailEvent(); },
                               [events] { events->BetRestrictedEvent(); }));
}

void PortalsTotalizatorView::SetTexts(const std::string& doBet, const std::string& notEnough,
                                      const std::string& bannerAssetId) {
  _doBetText->SetText(doBet);
  _notEnoughText->SetText(notEnough);
  _notAvailBanner->SetAssetId(bannerAssetId);
}

void PortalsTotalizatorView::SetBet(const std::string& number, const std::string& info) {
  _betNumber->SetText(number);
  _betInfoText->SetText(info);
}

// Writes the slip anew from all rows, so a changed pick leaves no old line behind. Of three rows
// with the middle one unpicked, two lines are made.
void PortalsTotalizatorView::SetPicks(const std::vector<PortalsTotalizatorModel::Row>& rows) {
  _picks->DestroyChildren();
  for (const auto& row : rows) {
    if (row->Choice != Bet::NOTSET) {
      const std::string pick = GetValue(row->Choice == Bet::WIN ? "PORTALS/TOTALIZATOR/NEW_BET_WIN"
                                                                : "PORTALS/TOTALIZATOR/NEW_BET_LOSE");
      // A nick may contain markup characters, which are escaped to appear as plain text.
      _pickTemplate.Make(_picks.Get())
          ->SetText(Compose("{0}  {1} {2}", {row->Participant, EscapeMarkup(row->UserData->Nick()), pick}));
    }
  }
}

void PortalsTotalizatorViewMediator::SetupView(const Ref<PortalsTotalizatorView>& view) {
  using Mediator = PortalsTotalizatorViewMediator;
  Listen(Events(), &PortalsEvents::BetListUpdatedEvent, {this, &Mediator::ShowBets});
  Listen(Events(), &PortalsEvents::ParticipantsForBetNotAvailEvent,
         {this, &Mediator::ShowState, State::NOT_ENOUGH});
  Listen(Events(), &PortalsEvents::BetRestrictedEvent, {this, &Mediator::ShowState, State::NOT_AVAIL});
  Listen(Events(), &PortalsEvents::BetRegisteredEvent, {this, &Mediator::HandleRegistered});
  Listen(Ref<Button>(&view->DoBetButton()), &Button::ClickedEvent, {this, &Mediator::HandleDoBet});
  Listen(Ref<Button>(&view->UpdateListButton()), &Button::ClickedEvent, {this, &Mediator::HandleUpdate});
  view->SetCurrentState(State::UNKNOWN_STATE);
  view->SetTexts(StringExt::Replacer(GetValue("PORTALS/TOTALIZATOR/DO_BET"),
                                     {{"win", GetValue("PORTALS/TOTALIZATOR/NEW_BET_WIN")},
                                      {"lose", GetValue("PORTALS/TOTALIZATOR/NEW_BET_LOSE")}}),
                 Fill("PORTALS/TOTALIZATOR/NOT_ENOUGH_PLAYERS", "count", std::to_string(Model()->FullSize())),
                 Model()->Portal()->NotAvailBanner());
  // Asked for only after the listeners are set, so that the answer's event is heard.
  Controller()->GetBetList();
}

void PortalsTotalizatorViewMediator::ShowState(State state) { View()->SetCurrentState(state); }

// A new list brings new row objects, so the handler is given to them again before they are shown.
void PortalsTotalizatorViewMediator::ShowBets() {
  for (const auto& row : Model()->Users()) {
    row->ChoiceHandler = {this, &PortalsTotalizatorViewMediator::HandleChoice};
  }
  const auto& rows = Model()->Users();
  View()->UsersScrollView().SetItems({rows.begin(), rows.end()});
  View()->SetPicks(rows);
  // Too few rows outweigh the picks. With a full size of 8, six rows give NOT_ENOUGH, eight with
  // one unpicked NEW_BET, and eight picked ones, as after kept picks, DO_BET.
  ShowState(!Model()->IsFull() ? State::NOT_ENOUGH : Model()->IsAllChosen() ? State::DO_BET : State::NEW_BET);
  ShowPrices();
}

void PortalsTotalizatorViewMediator::ShowPrices() {
  const auto& payer = Controller()->GetPayer();
  View()->DoBetButton().Price().Init(payer, Model()->AcceptPrice());
  View()->UpdateListButton().Price().Init(payer, Model()->UpdatePrice());
}

void PortalsTotalizatorViewMediator::HandleChoice() {
  const auto view = View();
  // The rows call this directly and not through Listen, so the view may be gone.
  if (!view) {
    return;
  }
  view->SetPicks(Model()->Users());
  // A pick adds no rows, so a short list stays short.
  if (view->CurrentState() != State::NOT_ENOUGH) {
    ShowState(Model()->IsAllChosen() ? State::DO_BET : State::NEW_BET);
  }
}

// The id and the price of this moment go along with the question, for UpdateList to compare once
// it is answered.
void PortalsTotalizatorViewMediator::HandleUpdate() {
  using Mediator = PortalsTotalizatorViewMediator;
  const Money& price = Model()->UpdatePrice();
  const uint64_t list = Model()->CurrentBetId();
  Confirm("PORTALS/TOTALIZATOR/UPDATE_LIST_ALERT", price, {this, &Mediator::UpdateList, list, price},
          {this, &Mediator::UpdateList, list, price});
}

void PortalsTotalizatorViewMediator::HandleDoBet() {
  using Mediator = PortalsTotalizatorViewMediator;
  const Money& price = Model()->AcceptPrice();
  const uint64_t list = Model()->CurrentBetId();
  Confirm("PORTALS/TOTALIZATOR/BET_ALERT", price, {this, &Mediator::DoBet, list, price},
          {this, &Mediator::DoBet, list, price});
}

// Asked about list 4 while list 5 has come, a yes is dropped and nothing is paid. The same holds
// for a changed price or a closed view.
void PortalsTotalizatorViewMediator::UpdateList(uint64_t listId, const Money& price) {
  if (View() && listId == Model()->CurrentBetId() && price == Model()->UpdatePrice()) {
    Controller()->UpdateBetList();
  }
}

void PortalsTotalizatorViewMediator::DoBet(uint64_t listId, const Money& price) {
  // What he has been asked about: another list may have come meanwhile.
  if (View() && listId == Model()->CurrentBetId() && price == Model()->AcceptPrice() &&
      Model()->IsAllChosen()) {
    Controller()->DoBet();
  }
}

// CurrentBetId is that of the bet by now, no longer that of the list. The prices are drawn again
// because the update has become free.
void PortalsTotalizatorViewMediator::HandleRegistered() {
  const std::string id = std::to_string(Model()->CurrentBetId());
  View()->SetBet(Fill("PORTALS/TOTALIZATOR/BET_NUMBER", "bet", id),
                 Fill("PORTALS/TOTALIZATOR/BET_REGISTERED", "bet", id));
  ShowState(State::REGISTERED);
  ShowPrices();
}

COMPONENT(PortalsTotalizatorView);
