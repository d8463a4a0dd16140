/*
 * Shows the gifts for a series of daily visits and lets the player take today's. On opening, the
 * window wires its tabs and makes a mediator, which fills the panels from the model at once and
 * again whenever a visit has been registered. A filling makes new panels and picks a state for
 * each day; taking the gift redraws only today's panel, and a change of the additional reward only
 * its text and button. Days count from 1, so the panel of a day is found at index day - 1.
 */
#include "liveops/smallgames/DailyRewardsWindow.h"

#include "data/rewards/RewardInfoExt.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "liveops/smallgames/PrizeViews.h"
#include "player/purse/CoinFlight.h"
#include "player/screen/ShowHideUIElementByRestrictions.h"
#include "protocol/Common.pb.h"
#include "protocol/ModSmallGames.pb.h"
#include "session/audio/PlaySound.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/SmallGamesManager.h"

using GameLocalization::GetTranslation;
using protocol::small_games::ProtoRegisterVisitAns;
using Self = DailyRewardsViewMediator;

namespace {

// A money reward has its picture replaced, after rendering, by the icon of its wheel symbol. Other
// rewards keep the rendered picture, as does money for which no render is found under its reward
// id.
void Render(RewardsRender& render, const protocol::RewardInfo& reward) {
  render.SetRewards({RewardInfoExt::ToRewardData(reward)}).Render();
  if (const auto money = SlotPrizes::ResourceOf(reward) ? render.TryGetRender(reward.reward_id()) : nullptr) {
    money->SetIconAssetId(SlotPrizes::IconOf(reward));
  }
}

// With today = 3, day 3 gives "today", day 4 "tomorrow", and days 1, 2 and 5 get their number put
// into the translated text. Yesterday has no wording of its own.
std::string TitleOf(uint32_t day, uint32_t today) {
  if (day == today) {
    return GetTranslation("DAILY_REWARDS/TODAY");
  }
  if (day == today + 1) {
    return GetTranslation("DAILY_REWARDS/TOMORROW");
  }
  return StringExt::Replacer(GetTranslation("DAILY_REWARDS/DAY_NUMBER"),
                             {{"day_number", std::to_string(day)}});
}

}  // namespace

// A day

void SingleRewardView::Init(const DailyReward& data, const std::string& title, SingleRewardState state) {
  SetCurrentState(state);
  _title->SetText(title);
  Render(*_artikulRender, data.reward());
}

void SingleRewardView::HandleCurrentStateChanged(SingleRewardState from, SingleRewardState to) {
  ComponentWithStates::HandleCurrentStateChanged(from, to);
  // Its rays reach over the days around it.
  GetRect().Style().isRaised = to == SingleRewardState::PENDING;
}

void DoubleRewardView::Init(const DailyReward& data, const std::string& title, SingleRewardState state) {
  SingleRewardView::Init(data, title, state);
  if (data.has_additional_reward()) {
    Render(*_secondArtikulRender, data.additional_reward());
  } else {
    // The window hands out the same double panel on each filling, so a second gift from an earlier
    // one has to be cleared.
    _secondArtikulRender->RemoveAll();
  }
}

// The window

void DailyRewardsWindow::OnShow(SmallGamesWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  GetRect().RebuildNow();
  for (size_t i = 0; i < _tabs.Count(); ++i) {
    _tabs[i]->Init(_activeTabsParent, _inactiveTabsParent);
    // The index is bound to the handler, so a tab opens the page at its own place in the list.
    _tabs[i]->Button().ClickedEvent += {this, &DailyRewardsWindow::SelectTab, i};
  }
  SelectTab(0);
  const auto& controller = args.Controller;
  Own(Make<DailyRewardsViewMediator>(this, controller->Model(), controller->Events(), controller));
}

// Tabs and pages are paired by index, so there must be a page for each tab. The one at the index
// is switched on and the rest off.
void DailyRewardsWindow::SelectTab(size_t index) {
  for (size_t i = 0; i < _tabs.Count(); ++i) {
    _tabs[i]->SetSelected(i == index);
    _pages[i]->SetActive(i == index);
  }
}

// Destroys the copies made before, so panels from an earlier call must not be used after this one.
// Seven rewards give six copies of the template and the double panel at the end; one reward gives
// the double panel alone, and none an empty list.
std::vector<Ref<SingleRewardView>> DailyRewardsWindow::MakePanels(size_t rewardsCount) {
  _rewardsParent->DestroyChildren();
  std::vector<Ref<SingleRewardView>> panels;
  // The 1 is added on the left because rewardsCount - 1 would wrap around to a huge number for a
  // count of 0.
  while (panels.size() + 1 < rewardsCount) {
    panels.push_back(_rewardPanelTemplate.Make(_rewardsParent.Get()));
  }
  if (rewardsCount > 0) {
    panels.push_back(Ref<DoubleRewardView>(_doublePanel));
  }
  return panels;
}

// Only the first tab carries the status and the red counter of the daily gift. The annotation and
// the take button replace each other, so just one of them is on.
void DailyRewardsWindow::Draw(bool isPending) {
  _tabs[0]->StatusText().SetText(
      GetTranslation(isPending ? "DAILY_REWARDS/TAKE_BONUS" : "DAILY_REWARDS/REWARD_RECEIVED_ANNOTATION"));
  _tabs[0]->RedCounter().SetValue(isPending ? 1 : 0);
  _annotation->SetActive(!isPending);
  _takeButton->GetObject().SetActive(isPending);
}

// What it shows

void Self::SetupView(const Ref<DailyRewardsWindow>& view) {
  Listen(Events(), &SmallGamesEvents::VisitRegisteredEvent, {this, &Self::Fill});
  Listen(Events(), &SmallGamesEvents::CanTakeAdditionalChangedEvent, {this, &Self::ShowAdditionalReward});
  Listen(Events(), &SmallGamesEvents::DailyBonusTakenEvent, {this, &Self::HandleDailyBonusTaken});
  Listen(Events(), &SmallGamesEvents::StartRequestEvent, {this, &Self::HandleStartRequest});
  Listen(Events(), &SmallGamesEvents::StopRequestEvent, {this, &Self::HandleStopRequest});
  view->TakeButton().ClickedEvent += {this, &Self::HandleTakeButton};
  view->AccountsButton().ClickedEvent += {this, &Self::HandleAccountsButton};
  view->WheelsButton().ClickedEvent += {this, &Self::HandleWheelsButton};
  view->WheelsButton().Get<ShowHideUIElementByRestrictions>()->Validate(*Model()->Game());
  // A request may already be under way when the window opens, and its start event has then been
  // missed, so the button takes its first state from the controller.
  view->TakeButton().SetInteractable(!Controller()->IsBusy());
  Fill();
}

void Self::Fill() {
  const auto& days = *Model()->DailyRewards;
  // Until the visit is answered there are no days to show. VisitRegisteredEvent calls this again
  // once they are there.
  if (!days.RegisterVisitAns()) {
    return;
  }
  const bool isPending = days.Status() == ProtoRegisterVisitAns::BONUS_NOT_TAKEN;
  _rewardsPanels = View()->MakePanels(days.DailyRewards().size());
  for (uint32_t day = 1; day <= _rewardsPanels.size(); ++day) {
    FillPanel(day, isPending ? SingleRewardState::PENDING : SingleRewardState::UNRECEIVED);
  }
  View()->Draw(isPending);
  ShowAdditionalReward();
}

// A taken day shows as received, with or without the extra, by what the player may take now. An
// untaken one gets the caller's state only if it is today's. With today = 3, a pending gift and
// only day 1 taken, day 1 is received, day 3 pending, and days 2 and 4 unreceived. The day must
// lie between 1 and the number of panels.
void Self::FillPanel(uint32_t day, SingleRewardState untakenToday) {
  const auto& days = *Model()->DailyRewards;
  const auto& reward = *days.DailyRewards()[day - 1];
  const uint32_t today = days.RegisterVisitAns()->day_number();
  const auto state = !reward.taken() ? (day == today ? untakenToday : SingleRewardState::UNRECEIVED)
                     : days.CanTakeAdditional() ? SingleRewardState::RECEIVED_EXTRA
                                                : SingleRewardState::RECEIVED;
  _rewardsPanels[day - 1]->Init(reward, TitleOf(day, today), state);
}

void Self::ShowAdditionalReward() {
  const auto& days = *Model()->DailyRewards;
  // The last day's reward is read below, and back() must not be called on an empty list.
  if (days.DailyRewards().empty()) {
    return;
  }
  const bool isTaken = days.DailyRewards().back()->taken();
  const bool canTake = days.CanTakeAdditional();
  View()->AccountsButton().GetObject().SetActive(!canTake);
  View()->AdditionalBonusAnnotation().SetText(
      GetTranslation(isTaken ? (canTake ? "DAILY_REWARDS/ADDITIONAL_BONUS_RECEIVED"
                                        : "DAILY_REWARDS/ADDITIONAL_BONUS_NOT_RECEIVED")
                             : (canTake ? "DAILY_REWARDS/ADDITIONAL_BONUS_AVAILABLE"
                                        : "DAILY_REWARDS/ADDITIONAL_BONUS_NOT_AVAILABLE")));
}

void Self::HandleTakeButton() { Controller()->TakeDailyBonus(); }

void Self::HandleDailyBonusTaken() {
  View()->Draw(false);
  ShowAdditionalReward();
  const auto& days = *Model()->DailyRewards;
  const uint32_t today = days.RegisterVisitAns()->day_number();
  const auto reward = days.TodaysReward();
  // Without a reward or a panel for today there is nothing to redraw and nowhere for coins to
  // start, as on day 8 with seven panels.
  if (!reward || today > _rewardsPanels.size()) {
    return;
  }
  // The controller marks today's reward as taken before it raises the event, so this picks a
  // received state; the one passed here counts only for an untaken reward.
  FillPanel(today, SingleRewardState::UNRECEIVED);
  // Coins fly only for money, from the middle of today's panel. Other gifts are just heard.
  if (const auto resource = SlotPrizes::ResourceOf(reward->reward())) {
    CoinFlight::Start(*resource, _rewardsPanels[today - 1]->GetRect().WorldRect().Center());
  }
  PlaySound(Sounds::GIFT);
}

void Self::HandleAccountsButton() {
  Model()->Game()->Get<GameFeatureRouterManager>()->ShowAccountsListWindow();
}

void Self::HandleWheelsButton() {
  // UNKNOWN_MACHINE leaves the model's current machine as it is.
  Model()->Game()->Get<SmallGamesManager>()->ShowSmallGamesWindow(protocol::small_games::UNKNOWN_MACHINE);
}

COMPONENT(SingleRewardView);
COMPONENT(DoubleRewardView);
COMPONENT(DailyRewardsWindow);
