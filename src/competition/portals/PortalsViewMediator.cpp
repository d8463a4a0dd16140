/*
 * Drives the portal window: it turns the portal model's data into screens and button presses into
 * requests of the controller. Init runs when the window opens and again after registration, and
 * adds the tabs once the player is registered. From then on LastPortalsTarget in the model says
 * where he is, and Show, the arrows and the tab bar all keep it up to date. Answers arrive as
 * events, whose handlers redraw the reward, the progress and the monster from the model and skip
 * what isn't loaded yet. Dispose takes everything down, the tabs before their controllers.
 */
#include "competition/portals/PortalsViewMediator.h"

#include <algorithm>

#include "competition/portals/Portals.h"
#include "competition/portals/PortalsDialogs.h"
#include "data/caches/CacheManager.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/player/UserSettings.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicLiveEventsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/rows/PortalStages.h"
#include "engine/text/Format.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModPortal.pb.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;
using PortalDicExt::GetMessage;
using protocol::ResourceSet;

namespace {

/// How long a rating stays known, in seconds.
constexpr float RATING_TTL = 10;
/// A figure has drawn itself by then.
constexpr float STILL_DELAY = 0.05f;

// The word's form is chosen by the whole part alone, while the number itself is written from the
// unrounded value: 2.5 takes the form for 2.
std::string DiamondsOf(const ResourceSet& amount) {
  const double diamonds = ResourceSetExt::GetValue(amount, protocol::consts::DIAMONDS);
  return StringExt::Replacer(
      StringExt::GetDeclension(GetValue("MONEY_REAL_ADDITION"), static_cast<int64_t>(diamonds)),
      {{"value", StringUtils::GetNumberStringWithSpaces(diamonds)}});
}

// Expects a current portal, as it is dereferenced for the text.
void ShowInfo(const PortalsModel& model, uint32_t description, const char* titleKey,
              const ResourceSet& amount) {
  auto& popups = IApp::Instance().PopupController();
  // Two quick presses ask twice.
  if (!popups.HasOpenWindow<PortalsInfoWindow>()) {
    popups.Show<PortalsInfoWindow>(Make<PortalsInfoWindowArgs>(
        model, GetMessage(*model.CurrentPortalDic(), description), GetValue(titleKey), DiamondsOf(amount)));
  }
}

}  // namespace

void PortalsViewMediator::SetupView(const Ref<PortalsWindow>& window) {
  using Self = PortalsViewMediator;
  Listen(Events(), &PortalsEvents::CurrentMonsterReceivedEvent, {this, &Self::HandleMonsterReceived});
  Listen(Events(), &PortalsEvents::CurrentMonsterChangedEvent, {this, &Self::HandleMonsterChanged});
  Listen(Events(), &PortalsEvents::JackpotInfoReceivedEvent, {this, &Self::HandleJackpot});
  Listen(Events(), &PortalsEvents::BetPoolInfoReceivedEvent, {this, &Self::HandleBetPool});
  Listen(Events(), &PortalsEvents::PortalStateChangedEvent, {this, &Self::CloseAll});
  Listen(Events(), &PortalsEvents::StageInfoReceivedEvent, {this, &Self::HandleStageInfo});
  Listen(Events(), &PortalsEvents::StageInfoChangedEvent, {this, &Self::HandleStageInfo});
  Listen(Events(), &PortalsEvents::UserInfoChangedEvent, {this, &Self::UpdateRewardView});
  // Registration runs Init a second time, which then gets past its check and adds the tabs.
  Listen(Events(), &PortalsEvents::UserRegisteredEvent, {this, &Self::Init});
  Listen(Events(), &PortalsEvents::AttackSuccessEvent, {this, &Self::CloseAll});

  const PortalsView& screen = window->PortalsView();
  // Buttons and their handlers stand in pairs, so that one loop can attach them. A press that
  // needs data goes straight to the controller, and its answer comes back through the events
  // above.
  const std::tuple<Button*, Callback<void()>> buttons[] = {
      {screen.TotalizatorInfoButton.Get(), {Controller(), &PortalsController::GetBetPoolInfo}},
      {&screen.MonsterInfoView->AttackButton(), {Controller(), &PortalsController::AttackMonster}},
      {&screen.MonsterInfoView->ReturnButton(), {Controller(), &PortalsController::ComebackToStage}},
      {screen.RegisterButton.Get(), {Controller(), &PortalsController::RegisterUser}},
      {screen.PortalInfoButton.Get(), {Controller(), &PortalsController::GetJackpotInfo}},
      {screen.RightButton.Get(), {this, &Self::ShowNext}},
      {screen.LeftButton.Get(), {this, &Self::ShowPrevious}},
      {screen.BattleButton.Get(), {this, &Self::HandleBattle}},
      {screen.RatingButton.Get(), {this, &Self::Show, PortalsTargets::Rating}},
      {screen.TotalButton.Get(), {this, &Self::Show, PortalsTargets::Totalizator}},
      {screen.MyBetsButton.Get(), {this, &Self::Show, PortalsTargets::MyBets}},
      {screen.ShopButton.Get(), {this, &Self::Show, PortalsTargets::Shop}},
  };
  for (const auto& [button, handler] : buttons) {
    Listen(Ref<Button>(button), &Button::ClickedEvent, handler);
  }
  Listen(Ref<TabBar>(screen.TabBarView.Get()), &TabBar::ChangeEvent, {this, &Self::HandleTabChanged});
  // Last, after the listeners, since Init may subscribe and so start the flow of events.
  Init();
}

// For a player who isn't registered it stops at the INFO screen. Once _pages exists there is
// nothing left to do, and a second set of tabs would double their controllers.
void PortalsViewMediator::Init() {
  if (_pages) {
    // He has pressed twice.
    return;
  }
  PortalsView& screen = Screen();
  const auto& portal = *Model()->CurrentPortalDic();
  const std::string title = GetMessage(portal, portal.TITLE);
  screen.LeftTitle->SetText(title);
  screen.RightTitle->SetText(title);
  screen.Description->SetText(GetMessage(portal, portal.DESCRIPTION));
  screen.SetCurrentState(PortalsState::INFO);
  // With world movement turned off in the settings the figures are still started, then paused 0.05
  // seconds later, so that they stand still instead of being missing.
  const bool isStill = !Model()->Game()->Get<IUserSettings>()->Settings()->WorldMovementAnimationsEnabled;
  for (GameSkeletalUiAnimation* animation : {screen.PortalAnimation.Get(), screen.SealAnimation.Get()}) {
    animation->Play(true);
    if (isStill) {
      DelayedCall(STILL_DELAY, {animation, &GameSkeletalUiAnimation::Pause}).RealTime().Link(*animation);
    }
  }
  // Comes before the return below, so that an unregistered player gets neither arrow.
  ShowWays();
  if (!Model()->IsRegistered()) {
    return;
  }
  AddTabs();
  // What sleeps can't be filled.
  screen.SetCurrentState(PortalsState::RIGHT);
  _pages->Init(screen.TabBarView, PortalsModel::GetTabBarItemData(), std::nullopt);
  // Hidden until UpdateRewardView has the stage and the player's victories to fill it with.
  screen.RewardView->GetObject().SetActive(false);
  Show(View()->WindowArgs()->TargetForShow);
  // Subscribed last: the tabs exist by then and the target is set, which HandleStageInfo looks at
  // to decide whether the monster must be fetched.
  Controller()->Subscribe();
}

// Goes from the outside in: no more updates, then the tabs, then the controllers they use, and the
// base at the end, while the view and the controller are still at hand. Both members are emptied
// before they are walked, so a second call finds nothing to end twice.
void PortalsViewMediator::Dispose() {
  // Holds a reference for the length of the call, in case the steps below release the last other
  // one.
  const Ref<Object> alive(this);
  if (const auto controller = Controller()) {
    controller->Unsubscribe();
  }
  if (const auto pages = std::exchange(_pages, {})) {
    pages->Dispose();
  }
  for (const auto& end : std::exchange(_ends, {})) {
    end();
  }
  AbstractCozyViewMediator::Dispose();
}

void PortalsViewMediator::CloseAll() { IApp::Instance().PopupController().CloseAllForce(); }

// The ways

void PortalsViewMediator::Show(PortalsTargets target) {
  PortalsView& screen = Screen();
  Model()->LastPortalsTarget = target;
  ShowWays();
  if (target == PortalsTargets::None || target == PortalsTargets::Monster) {
    _pages->Hide();
    screen.SetCurrentState(target == PortalsTargets::None ? PortalsState::NAVIGATION : PortalsState::MONSTER);
    // Draws what the model already knows; without a monster only the attack button is hidden.
    RenderMonster();
  } else {
    screen.SetCurrentState(PortalsState::RIGHT);
    // Tab indexes start at zero and the targets of the tabs at one, so a target of value 2 selects
    // index 1. The order of the tab bar must follow that of the targets.
    screen.TabBarView->SelectByIndex(static_cast<int>(target) - 1);
  }
}

// The monster counts as 0, the place before the first tab. The result is held between 0 and Shop:
// a step back from 1 gives 0, and a step on from Shop stays at Shop.
void PortalsViewMediator::Step(int by) {
  const PortalsTargets shown = Model()->LastPortalsTarget;
  const int from = shown == PortalsTargets::Monster ? 0 : static_cast<int>(shown);
  Show(static_cast<PortalsTargets>(std::clamp(from + by, 0, static_cast<int>(PortalsTargets::Shop))));
}

// Keeps the target and the arrows right when the tab bar itself changes the tab. The ids of its
// items must be values of PortalsTargets.
void PortalsViewMediator::HandleTabChanged() {
  if (const auto tab = Screen().TabBarView->SelectedItem()) {
    Model()->LastPortalsTarget = static_cast<PortalsTargets>(tab->Id);
    ShowWays();
  }
}

// The left arrow needs a tab to leave, the right one a place to go on to. A registered player has
// only the right one at None, only the left one at Shop and both on the tabs between.
void PortalsViewMediator::ShowWays() {
  const PortalsView& screen = Screen();
  const PortalsTargets shown = Model()->LastPortalsTarget;
  const bool isIn = Model()->IsRegistered();
  const bool isTab = shown != PortalsTargets::None && shown != PortalsTargets::Monster;
  screen.TotalizatorInfoButton->GetObject().SetActive(shown == PortalsTargets::Totalizator);
  screen.LeftButton->GetObject().SetActive(isIn && isTab);
  screen.RightButton->GetObject().SetActive(isIn && shown != PortalsTargets::Shop);
}

// The tabs

template <class Controller, class Model, class... Args>
Ref<Controller> PortalsViewMediator::MakeController(Ref<Model> model, Args... args) {
  // Gives the controller the window's own events and notes its End for Dispose. A tab's controller
  // made any other way would not be ended there.
  const auto controller = Make<Controller>(std::move(model), Events(), std::move(args)...);
  _ends.push_back({controller, &Controller::End});
  return controller;
}

// Adds each tab under the value of its target, the same number that HandleTabChanged reads back.
// The tabs' models share the window's portal model. Bets are paid through the payer of
// UserManager, the shop through that of Portals.
void PortalsViewMediator::AddTabs() {
  const auto model = Model();
  const auto game = model->Game();
  const auto service = Controller()->PortalsService();
  const auto users = game->Get<CacheManager>()->UsersBasic();
  const auto idOf = [](PortalsTargets target) { return static_cast<uint32_t>(target); };
  _pages = Make<TabPages>();
  _pages->Add<PortalsRatingViewMediator>(
      idOf(PortalsTargets::Rating), Screen().RatingTab,
      MakeController<PortalsRatingController>(Make<PortalsRatingModel>(RATING_TTL, model, users)));
  _pages->Add<PortalsTotalizatorViewMediator>(
      idOf(PortalsTargets::Totalizator), Screen().TotalizatorTab,
      MakeController<PortalsTotalizatorController>(Make<PortalsTotalizatorModel>(model, users), service,
                                                   game->Get<UserManager>()->Payer()));
  _pages->Add<PortalsMyBetsViewMediator>(
      idOf(PortalsTargets::MyBets), Screen().MyBetsTab,
      MakeController<PortalsMyBetsController>(Make<PortalsMyBetsModel>(model, users), service));
  _pages->Add<PortalsShopViewMediator>(
      idOf(PortalsTargets::Shop), Screen().ShopTab,
      MakeController<PortalsShopController>(Make<PortalsShopModel>(model), service,
                                            game->Get<Portals>()->Payer()));
}

// The stage

void PortalsViewMediator::HandleStageInfo() {
  if (Screen().IsAtMonster()) {
    UpdateCurrentState();
  }
  UpdateRewardView();
  UpdateProgress();
  for (const auto& countdown : Screen().BacktimeViews.All()) {
    countdown->Show(Model()->StageBackTime(),
                    GetValue(Model()->IsLastSeal() ? "PORTALS/SHOP/CLOSES" : "PORTALS/NEXT_STAGE"));
  }
  // A window opened for the monster has to wait for the stage before it can ask for him. The
  // target is reset first, so that the next stage info doesn't ask again.
  if (Model()->LastPortalsTarget == PortalsTargets::Monster) {
    Model()->LastPortalsTarget = PortalsTargets::None;
    Controller()->GetCurrentMonster();
  }
}

// Does nothing until the stage, its row and the player's info are all there. While the next stage
// is awaited the numbers are those of the stage before, if there is one.
void PortalsViewMediator::UpdateRewardView() {
  const auto model = Model();
  const auto& stage = model->CurrentPortalStageDic();
  if (!model->PortalStageInfo() || !model->UserInfo() || !stage) {
    return;
  }
  const bool isWaiting = model->IsStageAwaited();
  const auto& shown = isWaiting && model->PrevPortalStageDic() ? model->PrevPortalStageDic() : stage;
  // If the stage before took 5 victories and the next takes 8, a waiting player sees 5/5. Once it
  // is open and he has 3, he sees 3/8.
  const uint32_t required = shown->required_combat_wins_count();
  // His victories of that stage are gone already, and whoever has stayed behind had too few.
  const uint32_t current = isWaiting && model->IsCombatAvailable() ? required : model->UserInfo()->wins();
  PortalsRewardView& reward = *Screen().RewardView;
  reward.SetProgress(current, required);
  reward.SetRewardCount(shown->reward_value());
  reward.SetIcon(PortalDicExt::GetRewardIcon(*model->CurrentPortalDic()));
  using enum StageRewardState;
  // The first match wins: staying behind outweighs the boss, and the boss outweighs the count.
  // Only with enough victories does it matter whether the next stage is still awaited.
  reward.SetCurrentState(!model->IsCombatAvailable() ? STAGE_LOSE
                         : stage->is_boss_stage()    ? BOSS
                         : current < required        ? StageRewardState::STAGE
                         : isWaiting                 ? STAGE_REWARD
                                                     : STAGE_WIN);
  reward.GetObject().SetActive(true);
}

// Needs the stage, its row and the portal's info. The player's info is needed only for the price
// of the return, which is left alone while it is missing or zero.
void PortalsViewMediator::UpdateProgress() {
  const auto model = Model();
  const auto& stage = model->CurrentPortalStageDic();
  if (!model->PortalStageInfo() || !model->PortalInfo() || !stage) {
    return;
  }
  PortalsView& screen = Screen();
  const auto& portal = *model->CurrentPortalDic();
  const int index = model->StageIndex();
  const size_t count = PortalDicExt::GetPortalStages(model->Dict(), model->PortalInfo()->portal_id()).size();
  // At a seal the title counts the stages already passed. With index 2 of 5 stages it says 3 of 5,
  // but 2 of 5 while the seal is shown, except at the last one. The stage's own title stays at 3
  // in both cases.
  const bool isBehind = screen.CurrentState() == PortalsState::STAGE_WAIT && !model->IsLastSeal();
  screen.RewardView->SetTitle(StringExt::Replacer(
      GetValue("PORTALS/MAIN/STAGE_PROGRESS_TITLE"),
      {{"current", std::to_string(index + (isBehind ? 0 : 1))}, {"total", std::to_string(count)}}));
  const std::string title = Compose("{0} {1}", {GetValue("PORTALS/STAGE"), index + 1});
  StageProgressView& progress = *screen.StageProgress;
  progress.GetObject().SetActive(true);
  progress.SetStageTitle(title);
  progress.SetStageWaitTitle(title + ": " + GetValue("PORTALS/WAIT"));
  progress.SetToolTip(GetMessage(portal, portal.CURRENCY_DESCRIPTION));
  progress.SetIcon(PortalDicExt::GetRewardIcon(portal));
  progress.SetProgress(model->PortalStageInfo()->balance(), stage->required_balance_value_for_finish());
  progress.SetCurrentState(model->IsStageAwaited() ? StageProgressState::STAGE_WAIT
                                                   : StageProgressState::STAGE);
  const auto& user = model->UserInfo();
  if (user && !ResourceSetExt::IsZero(user->return_price())) {
    screen.MonsterInfoView->ReturnButton().Price().Init(model->Game()->Get<UserManager>()->Payer(),
                                                        Money::FromResourceSet(user->return_price()));
  }
}

// The monster

void PortalsViewMediator::HandleBattle() {
  if (Model()->IsLastSeal()) {
    Screen().MonsterInfoView->SetMonsterTitle("");
    Screen().RewardView->GetObject().SetActive(false);
  }
  Controller()->GetCurrentMonster();
}

// The panel is filled even while a tab is open. From NAVIGATION it is UpdateCurrentState that
// brings the monster's screen up.
void PortalsViewMediator::HandleMonsterReceived() {
  RenderMonster();
  // He may have gone to a tab before the answer.
  if (Screen().CurrentState() != PortalsState::RIGHT) {
    UpdateCurrentState();
  }
}

void PortalsViewMediator::HandleMonsterChanged() {
  if (Screen().IsAtMonster()) {
    RenderMonster();
  }
}

// The attack button is settled before the early return, so that it also disappears when there is
// no guard. Without a monster the rest of the panel keeps what it showed last.
void PortalsViewMediator::RenderMonster() {
  const auto& guard = Model()->Monster();
  PortalsMonsterInfoView& panel = *Screen().MonsterInfoView;
  const auto cost = guard ? guard->AttackCost() : Shared<const ResourceSet>();
  panel.AttackButton().GetObject().SetActive(bool(cost));
  if (!guard || !guard->Monster()->HasMonster()) {
    return;
  }
  if (cost) {
    panel.AttackButton().Price().Init(Model()->Game()->Get<UserManager>()->Payer(),
                                      Money::FromResourceSet(*cost));
  }
  const auto& monster = *guard->Monster();
  panel.SetMonsterImageAssetId(AprDicExt::GetImageInfoAssetId(*monster.Apr()->Data()));
  panel.SetMonsterTitle(monster.Title());
  panel.SetLevel(monster.Level());
  panel.SetRewards(guard->GetRewards(*Model()->User(), Model()->Dict()));
}

// A closed stage shows the seal, whatever the player's standing. In an open one he gets the
// monster, or STAGE_NOT_AVAIL if he has stayed behind, and only then may the return button appear,
// provided the stage allows a comeback.
void PortalsViewMediator::UpdateCurrentState() {
  const auto model = Model();
  const auto& stage = model->CurrentPortalStageDic();
  if (!model->PortalStageInfo() || !stage) {
    return;
  }
  const bool isOpen = model->IsStageOpen();
  const bool isAvailable = model->IsCombatAvailable();
  PortalsView& screen = Screen();
  screen.SetCurrentState(!isOpen       ? PortalsState::STAGE_WAIT
                         : isAvailable ? PortalsState::MONSTER
                                       : PortalsState::STAGE_NOT_AVAIL);
  screen.MonsterInfoView->ReturnButton().GetObject().SetActive(isOpen && !isAvailable &&
                                                               stage->comeback_available());
  // The reward state is set here too, since an answer about the monster comes through this method
  // without UpdateRewardView. The title is counted anew because the screen may just have changed
  // to the seal.
  if (isAvailable && model->IsStageAwaited() && !stage->is_boss_stage()) {
    UpdateProgress();
    screen.RewardView->SetCurrentState(StageRewardState::STAGE_REWARD);
  }
}

// What there is to win

void PortalsViewMediator::HandleJackpot() {
  ShowInfo(*Model(), Model()->CurrentPortalDic()->PORTAL_INFO, "SMALL_GAMES/CURRENT_JACKPOT",
           *Model()->CurrentJackpot);
}

void PortalsViewMediator::HandleBetPool() {
  ShowInfo(*Model(), Model()->CurrentPortalDic()->TOTALIZATOR_INFO, "PORTALS/TOTALIZATOR/CURRENT_BET_POOL",
           *Model()->CurrentBetPool);
}
