/*
 * Runs the parts of a theme duel's fight: the points of both players, the report to analytics, and
 * the ways on to the next fight or to the shop. A score comes in from the combat service, is kept
 * in the model and is then announced through the shared events. From there the mediator shows it,
 * while the observer passes it to the controller's counts. The start and the finish are published
 * only while the event that the fight belongs to is still the current one, and both carry the same
 * battle id.
 */
#include "competition/themeduel/ThemeDuelCombatParts.h"

#include <algorithm>
#include <random>

#include "combat/scene/RewardToBalanceTweener.h"
#include "competition/themeduel/ThemeDuels.h"
#include "competition/themeduel/ThemeDuelWindow.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicLiveEventsExt.h"
#include "framework/app/IGame.h"
#include "framework/bus/ThemeDuelScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/TimeUtils.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CombatErrors.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModThemeDuel.pb.h"
#include "session/user/UserManager.h"
#include "ui/states/ButtonWithCost.h"

COMPONENT(ThemeDuelCombatView);

using ExpectedErrorsHandler::HandleErrorChain;
using GameLocalization::GetValue;
using protocol::combat::ProtoRequestCombatCmd;

// What is counted

void ThemeDuelCombatEventStatisticsObserver::ListenEvents() {
  CombatEventStatisticsObserver::ListenEvents();
  Listen(As<ThemeDuelCombatEvents>(Events()), &ThemeDuelCombatEvents::ThemeScoreChangedEvent,
         {this, &ThemeDuelCombatEventStatisticsObserver::HandleThemeScoreChangedEvent});
}

void ThemeDuelCombatEventStatisticsObserver::HandleThemeScoreChangedEvent(uint64_t, uint64_t score) {
  const auto now = static_cast<int64_t>(score);
  // Only a changed sum is passed on. As `_score` begins at 0, a first score of 0 isn't announced.
  if (std::exchange(_score, now) != now) {
    OnScoreChanged(now);
  }
}

// Model

ThemeDuelCombatModel::ThemeDuelCombatModel(Ref<CombatDependencies> dependencies, Ref<BackTime> await,
                                           Ref<UserData> loggedUser, Ref<UserData> user)
    : CombatModel(std::move(dependencies), std::move(await), std::move(loggedUser), std::move(user)),
      _event(Dependencies()->Game->Get<ThemeDuels>()),
      _eventDic(_event->CurrentThemeDuel()) {}
ThemeDuelCombatModel::~ThemeDuelCombatModel() = default;

// Compares ids, as the row was taken when the model was made. False if there was no event then, if
// there is none now, or if another has taken its place.
bool ThemeDuelCombatModel::IsEventCurrent() const {
  const auto current = _event->CurrentThemeDuel();
  return _eventDic && current && current->id() == _eventDic->id();
}

// Null means that no further fight can be offered. That takes both a price and time left on the
// duel's countdown. The price is copied, because PriceOf gives a const set and the caller expects
// one that it may change.
Shared<protocol::ResourceSet> ThemeDuelCombatModel::GetNextCombatCost() const {
  const auto price = ThemeDuelCombat::PriceOf(*Dependencies()->Game);
  return price && _event->Model()->DuelBackTime()->Backtime() > 0
             ? std::make_shared<protocol::ResourceSet>(*price)
             : nullptr;
}

// Controller

void ThemeDuelCombatController::Count(ThemeDuelCombatEventStatisticsObserver& observer) {
  observer.OnScoreChanged += {this, &ThemeDuelCombatController::OnScoreChanged};
  observer.OnTurn += {this, &ThemeDuelCombatController::OnTurn};
}

void ThemeDuelCombatController::HandleRun() {
  // Listens before the base class starts the fight, so that a score sent during the start isn't
  // missed.
  Listen(CombatService(), &ICombatService::ThemeScoreChangedEvt,
         {this, &ThemeDuelCombatController::HandleThemeScore});
  ModeController::HandleRun();
}

void ThemeDuelCombatController::RequestFight() {
  const auto payer = Model()->Dependencies()->Game->Get<UserManager>()->Payer();
  AddBusyRequestToken(payer->Await(CombatService()->PutJoinRequest(Model()->MatchmakingWay,
                                                                   protocol::combat::THEMEDUEL_COMBAT)))
      ->AddResultHandler({this, &ThemeDuelCombatController::HandlePutJoinServiceRequest});
}

void ThemeDuelCombatController::HandlePutJoinServiceRequest(
    AnswerToken<protocol::combat::ProtoRequestCombatAns>& token) {
  const auto& answer = *token.Result();
  // If one of the handlers takes the error code, the matter ends here; the time-out is passed on
  // only without such an error.
  if (!HandleErrorChain(answer.error_code(), ExpectedCombatBillingErrors(LeaveCallback()),
                        ExpectedThemeDuelCombatErrors(LeaveCallback()))) {
    HandleFightRequested(answer.time_out());
  }
}

bool ThemeDuelCombatController::TryHandleJoinError(int32_t errorCode) {
  return HandleErrorChain(errorCode, ExpectedThemeDuelCombatErrors(LeaveCallback()));
}

void ThemeDuelCombatController::AddCombatServiceEventsHandlers() {
  ModeController::AddCombatServiceEventsHandlers();
  Hear(Model()->Event()->Events(), &ThemeDuelStateEvents::CurrentThemeDuelStateChanged,
       {this, &ThemeDuelCombatController::HandleEventState});
}

void ThemeDuelCombatController::HandleEventState(
    const protocol::themeduel::ProtoThemeDuelStateChangedEvt& news) {
  // A countdown of 0 means that no fights are left, and the button for the next one goes. With any
  // other value the mediator still tests the cost before it shows the button.
  Events()->RunNextCombatAbilityChangedEvent(news.info().duel_backtimer() != 0);
}

void ThemeDuelCombatController::HandleThemeScore(
    const Shared<protocol::combat::ProtoThemeScoreChangedEvt>& news) {
  // The model is written before the event is raised, so listeners find the new sum there. It also
  // keeps scores that come before the players are known, for HandleInitEvent to show.
  Model()->ThemeDuelScoreByPlayerId[news->user_id()] = news->event_score();
  Events()->ThemeScoreChangedEvent(news->user_id(), news->event_score());
}

void ThemeDuelCombatController::OnScoreChanged(int64_t score) {
  // The exchange stores the new sum and gives back the last one. From 10 to 13 the increase is 3,
  // so the entry for 3 goes up by one; an entry that is new starts at 0.
  const auto increase = static_cast<int32_t>(score - std::exchange(_gameBalance, score));
  if (increase > 0) {
    ++_eventStoneMatchesMap[increase];
  }
}
// The bool adds 1 for the player's own turn and 0 for the opponent's.
void ThemeDuelCombatController::OnTurn(bool isPlayerStep) { _numSteps += isPlayerStep; }

// Takes the first player who isn't our own, or 0 as long as there is no such player.
uint64_t ThemeDuelCombatController::OpponentId() const {
  const auto& players = Model()->Players();
  const auto opponent =
      std::ranges::find_if(players, [&](const auto& player) { return player != Model()->MyPlayer(); });
  return opponent == players.end() ? 0 : (*opponent)->UserId();
}

void ThemeDuelCombatController::HandleJoinToCombatInfoChanged() {
  // Leaving here keeps `_duelId` as it was. If it is still 0, the finish isn't published either,
  // so no finish goes out without a start.
  if (!Model()->IsEventCurrent()) {
    return;
  }
  // Seeded once and shared by all fights. This generator yields 1 to 2147483646, so the id fits
  // into an int32_t and can't be 0, the value that stands for no duel.
  static std::minstd_rand random{std::random_device()()};
  _startTs = TimeUtils::UnixTimestampMilliseconds();
  _duelId = static_cast<int32_t>(random());
  // Has to be read before the fight brings its points, since the finish subtracts it.
  _startBalance = Model()->Event()->Model()->EventBalance();
  EventBus::Instance().ThemeDuelScope->BattleBeginEvent.Publish([&](auto& args) {
    // The row may be dereferenced here because IsEventCurrent is false for an empty one.
    args.EventId = static_cast<int64_t>(Model()->EventDic()->id());
    args.Balance = _startBalance;
    args.OpponentId = OpponentId();
    args.BattleId = _duelId;
    if (const auto price = ThemeDuelCombat::PriceOf(*Model()->Dependencies()->Game)) {
      args.SetPrice(*price);
    }
    if (const auto money = Model()->User()->Money()) {
      args.SetBalance(*money);
    }
  });
}

void ThemeDuelCombatController::HandleGameOverInfoChanged(const GameOverData& gameOver) {
  // After a change of event the balance would belong to another one, and the difference from the
  // start would mean nothing.
  if (!_duelId || !Model()->IsEventCurrent()) {
    return;
  }
  const int64_t balance = Model()->Event()->Model()->EventBalance();
  EventBus::Instance().ThemeDuelScope->BattleFinishedEvent.Publish([&](auto& args) {
    args.EventId = static_cast<int64_t>(Model()->EventDic()->id());
    // With 120 points at the start and 150 now, the amount is 30.
    args.Amount = balance - _startBalance;
    args.Balance = balance;
    args.Combinations = _eventStoneMatchesMap;
    args.BattleId = _duelId;
    args.StepTime = TimeUtils::UnixTimestampMilliseconds() - _startTs;
    args.StepNumber = _numSteps;
    args.WinnerId = gameOver.IsWin ? Model()->MyPlayer()->UserId() : OpponentId();
  });
  // Another result for the same fight is now ignored, until a new start draws an id.
  _duelId = 0;
}

// View

void ThemeDuelCombatView::SetPoints(bool isLeft, const std::string& text) {
  (isLeft ? _themeDuelPointsLeft : _themeDuelPointsRight)->SetText(text);
}
void ThemeDuelCombatView::SetPointsIcon(const std::string& assetId) {
  for (const auto& icon : _pointsIcons.All()) {
    icon->SetAssetId(assetId);
  }
}
void ThemeDuelCombatView::ShowThemeDuelPoints(bool isShown) {
  for (const auto& part : _themeDuelPoints.All()) {
    part->SetActive(isShown);
  }
}

// Mediator

void ThemeDuelCombatViewMediator::SetupView(const Ref<AbstractCombatView>& view) {
  const auto themed = As<ThemeDuelCombatView>(view);
  const auto& event = Model()->EventDic();
  themed->SetPointsIcon(event ? ThemeDuelDicExt::GetIcon64AssetId(*event) : "");
  // Taken while the scene is set up, because HandleGameOverShown needs a starting value for the
  // counter that doesn't hold the winnings yet.
  _balance = Model()->Event()->Model()->EventBalance();
  Listen(Ref<Button>(&themed->TdShopButton()), &Button::ClickedEvent,
         {this, &ThemeDuelCombatViewMediator::HandleTdShopButtonClickEvent});
  ModeMediator::SetupView(view);
}

void ThemeDuelCombatViewMediator::HandleInitEvent() {
  ModeMediator::HandleInitEvent();
  // Some may have arrived before there was anybody to show them for.
  const auto& scores = Model()->ThemeDuelScoreByPlayerId;
  for (const auto& player : Model()->Players()) {
    const auto score = scores.find(player->UserId());
    // A player without an entry has won nothing so far and is shown with 0.
    ShowScore(player->UserId(), score == scores.end() ? 0 : score->second);
  }
}

void ThemeDuelCombatViewMediator::AddGameProcessEventsHandlers() {
  using Mediator = ThemeDuelCombatViewMediator;
  ModeMediator::AddGameProcessEventsHandlers();
  Listen(Events(), &ThemeDuelCombatEvents::ThemeScoreChangedEvent, {this, &Mediator::ShowScore});
  Listen(Events(), &ThemeDuelCombatEvents::RunNextCombatAbilityChangedEvent,
         {this, &Mediator::ShowNextButton});
}

void ThemeDuelCombatViewMediator::ShowScore(uint64_t userId, uint64_t score) {
  const auto& event = Model()->EventDic();
  // A score for somebody who isn't among the players is skipped here and stays in the model. With
  // 12 points and a limit of 50 the text is "12/50", without an event just "12". Our own player
  // stands on the left.
  if (const auto player = Model()->TryGetPlayer(userId)) {
    const std::string limit = event ? "/" + std::to_string(event->battle_points_limit()) : "";
    View()->SetPoints(player == Model()->MyPlayer(), std::to_string(score) + limit);
  }
}

Ref<CombatWaitingWindowComponent> ThemeDuelCombatViewMediator::ShowAwaitCombatWindow(
    const Ref<BackTime>& backTime) {
  // The base class makes the window, so the title and the description can only be set afterwards.
  // A way that is neither by level nor by power gets no description.
  const auto window = ModeMediator::ShowAwaitCombatWindow(backTime);
  window->SetTitle(GetValue("DUEL/OPPONENT_SEARCH"));
  const auto way = Model()->MatchmakingWay;
  window->SetDescription(way == ProtoRequestCombatCmd::ARENA_LEVEL_COMBAT
                             ? GetValue("AWAIT_COMBAT/ARENA/LEVEL_EQUAL_DESCRIPTION")
                         : way == ProtoRequestCombatCmd::ARENA_EQUAL_COMBAT
                             ? GetValue("AWAIT_COMBAT/ARENA/POWER_EQUAL_DESCRIPTION")
                             : "");
  return window;
}

void ThemeDuelCombatViewMediator::HandleGameOver() {
  ModeMediator::HandleGameOver();
  View()->ShowThemeDuelPoints(false);
}

void ThemeDuelCombatViewMediator::HandleGameOverShown(const GameOverViewRef& gameOverView) {
  ModeMediator::HandleGameOverShown(gameOverView);
  const auto flight = gameOverView->GetObject().GetBelow<RewardToBalanceTweener>();
  const auto& event = Model()->EventDic();
  const auto& profit = Model()->GameOver->PlayerProfit.Data;
  // Only a reward in theme duel points flies to the counter. The size is tested because the amount
  // is read from the first parameter, which an empty list doesn't have.
  if (flight && event && profit &&
      profit->reward().reward_id() == protocol::consts::THEMEDUEL_POINTS_REWARD &&
      profit->reward().params_size()) {
    constexpr float DELAY = 0.8f;
    flight->Ballance().Icon().SetAssetId(ThemeDuelDicExt::GetIconForResourceCounterAssetId(*event));
    flight->Ballance().SetValue(static_cast<double>(_balance));
    // The pause comes on top of the view's own: with a rewards delay of 1.5 the flight is given
    // 2.3.
    flight->Play(profit->reward().params(0), gameOverView->RewardsDelay() + DELAY);
  }
}

void ThemeDuelCombatViewMediator::ShowNextButton(bool isShown) {
  const auto& result = View()->GameOverView();
  const auto cost = Model()->GetNextCombatCost();
  // News of the event can also come in the middle of the fight, when there is no result on screen
  // and so no button to switch.
  if (!result.GetObject().IsActive()) {
    return;
  }
  // The cost is asked for anew each time, so the button stays hidden without one even if the event
  // says that fights go on.
  result.RunCombatButton().GetObject().SetActive(isShown && cost);
  if (isShown && cost) {
    result.RunCombatButton().Price().Init(Dependencies()->Game->Get<UserManager>()->Payer(),
                                          Money::FromResourceSet(*cost));
  }
}

void ThemeDuelCombatViewMediator::HandleTdShopButtonClickEvent() {
  // The flag is up only during the call below, so WayBack leads to the shop only when it is asked
  // within that call.
  _leadsToShop = true;
  HandleGameOverWindowCloseRequestEvent(Ref<CombatGameOverView>(&View()->GameOverView()));
  // Held back, the player may also leave by the other button.
  _leadsToShop = false;
}

Callback<void()> ThemeDuelCombatViewMediator::WayBack() {
  if (!_leadsToShop) {
    return {};
  }
  // Holds the event and not `this`, so the callback doesn't depend on how long the mediator lives.
  return [event = Model()->Event()] {
    event->ShowWindow(ThemeDuelTargets::Shop, WindowOpenReasonSource::ThemeDuelCombat);
  };
}

Callback<void()> ThemeDuelCombatViewMediator::NextCombat() {
  // The game and the way are captured by value for the same reason. No countdown is passed, so
  // this counts as a new fight that has to be paid for. TryRun looks up the price again, and
  // nothing starts if it is gone by then.
  return [game = Dependencies()->Game, way = Model()->MatchmakingWay] { ThemeDuelCombat::TryRun(game, way); };
}
