/*
 * Fetches the player's bets at the portal, groups them by stage, and shows either that history or
 * the picks of a single bet. The mediator asks the controller, which asks the service; an accepted
 * answer fills the model, and only then does an event make the mediator read the model and switch
 * the view's state. A click on a history row goes the same way round, carrying the bet's number.
 * Models and lists are replaced as a whole, so nothing is merged with what an earlier answer
 * brought.
 */
#include "competition/portals/PortalsMyBets.h"

#include <algorithm>

#include "data/caches/UserCacheBasicInfo.h"
#include "data/cost/Money.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/PortalStages.h"
#include "data/SharedRecords.h"
#include "engine/text/Format.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "net/errors/CombatErrors.h"
#include "net/services/PortalsService.h"
#include "protocol/Common.pb.h"
#include "protocol/ModPortal.pb.h"

using namespace protocol::portal;
using GameLocalization::GetValue;

namespace {

// Whatever is neither a win nor a loss counts as waiting, so an unexpected state shows as an
// undecided bet.
MyBetState StateOf(Bet::State state) {
  return state == Bet::WIN ? MyBetState::WON : state == Bet::LOSS ? MyBetState::LOST : MyBetState::WAITING;
}

const char* TextOf(MyBetState state) {
  switch (state) {
    case MyBetState::WON:
      return "PORTALS/TOTALIZATOR/BET_WIN";
    case MyBetState::LOST:
      return "PORTALS/TOTALIZATOR/BET_LOSE";
    default:
      return "PORTALS/TOTALIZATOR/BET_WAIT";
  }
}

}  // namespace

// The base is built before the members, so it still reads the user from `portal` before `_portal`
// takes the pointer over.
PortalsMyBetsModel::PortalsMyBetsModel(Ref<PortalsModel> portal, Ref<IUserInfoWrapper> users)
    : AbstractModel(portal->User()), _portal(std::move(portal)), _users(std::move(users)) {}
PortalsMyBetsModel::~PortalsMyBetsModel() = default;

// Groups the bets in one pass. `stageIds` and `_history` grow together, so a stage has the same
// position in both. For bets of stages 7, 9 and 7 the ids become 7, 9; the third bet finds
// position 0 and joins the first. Without bets the history ends up empty.
void PortalsMyBetsModel::PopulateHistory(const Bets& bets) {
  std::vector<uint32_t> stageIds;
  _history.clear();
  const auto& portal = _portal->PortalInfo();
  for (const auto& bet : bets) {
    auto found = std::ranges::find(stageIds, bet->stage_id());
    if (found == stageIds.end()) {
      // Without an open portal there is no portal id to look the stage up by. The -1 then turns
      // into number 0 below, as index 0 turns into number 1.
      const int index =
          portal ? PortalDicExt::GetPortalStageIndex(_portal->Dict(), bet->stage_id(), portal->portal_id())
                 : -1;
      _history.push_back({index + 1, {}});
      // Inserting may move the ids and invalidate `found`, so it is taken anew from the result,
      // which points at the added id.
      found = stageIds.insert(stageIds.end(), bet->stage_id());
    }
    _history[static_cast<size_t>(found - stageIds.begin())].MyBets.push_back(bet);
  }
}

void PortalsMyBetsModel::SetCurrentBet(const Shared<BetList>& bet) {
  const std::string icon = _portal->CurrencyIcon();
  _betId = bet->id();
  _rows.clear();
  for (auto& pick : *bet->mutable_bets()) {
    // The pick lies inside the bet list. The row's pointer shares ownership of the whole list, so
    // the pick stays valid after the answer itself is let go.
    const auto row = Make<UserInPortalTotalizatorListElementArgs>(Shared<Bet>(bet, &pick), *_users, icon);
    row->Choice = pick.choice();
    row->Locked = true;
    _rows.push_back(row);
  }
}

PortalsMyBetsController::PortalsMyBetsController(Ref<PortalsMyBetsModel> model, Ref<PortalsEvents> events,
                                                 Ref<PortalsService> service)
    : AbstractController(std::move(model), std::move(events)), _service(std::move(service)) {}
PortalsMyBetsController::~PortalsMyBetsController() = default;

void PortalsMyBetsController::GetBetsHistory() {
  AddRequestToken(_service->GetBetsHistory(), {this, &PortalsMyBetsController::GetBetsHistory})
      ->AddResultHandler({this, &PortalsMyBetsController::HandleBetsHistory});
}

void PortalsMyBetsController::HandleBetsHistory(AnswerToken<ProtoGetBetsHistoryAns>& token) {
  Model()->PopulateHistory(ShareRecords(token.Result(), *token.Result()->mutable_history()));
  Events()->BetsHistoryUpdatedEvent();
}

void PortalsMyBetsController::GetBetList(uint64_t betId) {
  // The callback carries `betId`, so calling it asks for the same bet again.
  AddRequestToken(_service->GetBetList(betId), {this, &PortalsMyBetsController::GetBetList, betId})
      ->AddResultHandler({this, &PortalsMyBetsController::HandleBetList});
}

void PortalsMyBetsController::HandleBetList(AnswerToken<ProtoGetBetListAns>& token) {
  const auto& answer = token.Result();
  // If the chain handles an error, the model keeps the bet it had and no event goes out, so the
  // view isn't switched to a bet that never came.
  if (!ExpectedErrorsHandler::HandleErrorChain(answer->error_code(), ExpectedPortalBetsErrors())) {
    Model()->SetCurrentBet(Shared<BetList>(answer, answer->mutable_list()));
    Events()->MyBetReceivedEvent();
  }
}

void PortalsMyBetsListElement::Awake() {
  _button->ClickedEvent += {this, &PortalsMyBetsListElement::HandleClicked};
}

void PortalsMyBetsListElement::Init(const BetHistoryRow& bet) {
  _betId = bet.id();
  const MyBetState state = StateOf(bet.state());
  SetCurrentState(state);
  _id->SetText(std::to_string(_betId));
  // The division drops the remainder before formatting: 86400999 becomes 86400.
  _date->SetText(TimeUtils::DateFormat(static_cast<int64_t>(bet.reg_date() / 1000), "d"));
  for (const auto& text : _choices.All()) {
    text->SetText(GetValue(TextOf(state)));
  }
  // The text is set even without a win, since a label would otherwise keep what it showed before.
  _reward->SetText(state == MyBetState::WON ? ResourceSetExt::ToLocaleString(Money::FromResourceSet(
                                                  NullableResourceSetExt::ToResourceSet(bet.resources())))
                                            : "");
}

// Adds rows without removing earlier ones, so it is meant for a newly made element, as
// `SetHistory` uses it.
void StageInPortalsMyBetsListElement::Init(const PortalsMyBetsModel::Stage& stage,
                                           const Callback<void(uint64_t)>& onClick) {
  _header->SetText(Compose("{0} {1}", {GetValue("PORTALS/STAGE"), stage.Number}));
  for (const auto& bet : stage.MyBets) {
    const auto row = _betTemplate.Make(_container.Get());
    row->Init(*bet);
    row->ClickEvent += onClick;
  }
}

void PortalsMyBetsView::SetHistory(const std::vector<PortalsMyBetsModel::Stage>& stages,
                                   const Callback<void(uint64_t)>& onClick) {
  // The history comes in full each time; without this the stages of the last answer would stay
  // above the new ones.
  _myBetsContainer->DestroyChildren();
  for (const auto& stage : stages) {
    _myBetsElementTemplate.Make(_myBetsContainer.Get())->Init(stage, onClick);
  }
}

void PortalsMyBetsViewMediator::SetupView(const Ref<PortalsMyBetsView>& view) {
  using Mediator = PortalsMyBetsViewMediator;
  // Both listeners are in place before the request at the end, because answers reach the view only
  // through these events.
  Listen(Events(), &PortalsEvents::BetsHistoryUpdatedEvent, {this, &Mediator::ShowHistory});
  Listen(Events(), &PortalsEvents::MyBetReceivedEvent, {this, &Mediator::ShowBet});
  // Going back from a single bet loads the history again, and `ShowHistory` then switches the
  // state once it has arrived.
  Listen(Ref<Button>(&view->AllBetsButton()), &Button::ClickedEvent,
         {Controller(), &PortalsMyBetsController::GetBetsHistory});
  view->SetBanner(Model()->Portal()->NotAvailBanner());
  Controller()->GetBetsHistory();
}

void PortalsMyBetsViewMediator::ShowHistory() {
  View()->SetHistory(Model()->History(), {Controller(), &PortalsMyBetsController::GetBetList});
  View()->SetCurrentState(Model()->History().empty() ? PortalsMyBetsState::NOT_AVAIL
                                                     : PortalsMyBetsState::HISTORY);
}

// Number and rows are filled before the state changes, so the bet's page doesn't open with those
// of the previous bet.
void PortalsMyBetsViewMediator::ShowBet() {
  View()->SetBetNumber(StringExt::Replacer(GetValue("PORTALS/TOTALIZATOR/BET_NUMBER"),
                                           {{"bet", std::to_string(Model()->CurrentBetId())}}));
  View()->UsersScrollView().SetItems(Model()->CurrentUsers());
  View()->SetCurrentState(PortalsMyBetsState::BET_INFO);
}

COMPONENT(PortalsMyBetsListElement);
COMPONENT(StageInPortalsMyBetsListElement);
COMPONENT(PortalsMyBetsView);
