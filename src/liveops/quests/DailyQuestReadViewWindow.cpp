/*
 * Shows one quest or goal in a window and acts on its buttons. OnShow builds a mediator around the
 * controller's model and events; SetupView subscribes and draws, and later changes lead back
 * through ShowQuest to the view. A click goes the other way, to the controller, the router or the
 * events list. The quest is read from the model, so CurrentQuest has to be set before the window
 * opens.
 */
#include "liveops/quests/DailyQuestReadViewWindow.h"

#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/links/IRouter.h"
#include "session/managers/GameEventsManager.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "ui/progress/BacktimeView.h"
#include "views/requirements/RequirementsView.h"
#include "views/rewards/RewardsRender.h"

using GameLocalization::GetValue;
using quests::DailyQuestData;
using quests::GoalData;
using enum DailyQuestReadViewState;
using Self = DailyQuestReadViewMediator;

void DailyQuestReadView::Show(const Ref<quests::IQuest>& quest, const Ref<UserData>& user) {
  _title->SetText(quest->Title());
  _desciption->SetText(quest->Description());
  const std::string largePicture = quest->LargeIconAssetId();
  // With a large picture, its id goes to _largeImage and the icon loader is left alone. Without
  // one, the icon loader gets AssetId and _defaultImage is shown.
  _defaultImage->SetActive(largePicture.empty());
  _largeImage->GetObject().SetActive(!largePicture.empty());
  (largePicture.empty() ? _someImageLoader : _largeImage)
      ->SetAssetId(largePicture.empty() ? quest->AssetId() : largePicture);
  const auto tasks = Make<RequirementsInfoProvider>(user, user, quest->Restrictions());
  tasks->RestrictionsTitle.reset();
  _requirementsView->SetData(tasks);
  _rewardsRender->SetRewards(RewardInfoExt::ToRewardDataArray(quest->Rewards())).Render();

  const auto daily = As<DailyQuestData>(quest);
  // True only for a goal still to be reached, when the button leads the player on instead of
  // taking a reward. For a daily quest it is false, so its button shows only while the reward is
  // pending.
  const bool leadsOn = !daily && !quest->IsCompleted;
  _backtimeView->GetObject().SetActive(static_cast<bool>(daily));
  _backtimeView->SetBackTime(daily ? daily->BackTime : nullptr);
  _hint->SetText(GetValue(leadsOn ? "DAILY_QUESTS/GOAL_HINT" : "DAILY_QUESTS/REWARD_HINT"));
  _actionText->SetText(GetValue(leadsOn ? "DAILY_QUESTS/BEGIN" : "TAKE"));
  _actionButton->GetObject().SetActive(leadsOn || quest->IsRewardPending());
  _adView->Init(quest);
  // REWARD_IN_MAIL has to survive a redraw: a QuestsChangedEvent after the reward was taken would
  // otherwise turn it into plain REWARD_TAKEN.
  if (!quest->RewardTaken()) {
    SetCurrentState(UNKNOWN_STATE);
  } else if (CurrentState() != REWARD_IN_MAIL) {
    SetCurrentState(REWARD_TAKEN);
  }
}

// The window

DailyQuestReadViewWindowArgs::DailyQuestReadViewWindowArgs(Ref<DailyQuestsController> controller)
    : Controller(std::move(controller)) {}
DailyQuestReadViewWindowArgs::~DailyQuestReadViewWindowArgs() = default;

void DailyQuestReadViewWindow::OnShow(DailyQuestReadViewWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<DailyQuestReadViewMediator>(Ref<DailyQuestReadView>(_view), controller->Model(),
                                       controller->Events(), controller));
}

void Self::SetupView(const Ref<DailyQuestReadView>& view) {
  Listen(Events(), &DailyQuestEvents::QuestsChangedEvent, {this, &Self::ShowQuest});
  Listen(Events(), &DailyQuestEvents::FinishTakeRewardEvent, {this, &Self::HandleTakeRewardFinished});
  Listen(Events(), &DailyQuestEvents::StartRequestEvent, {this, &Self::HandleStartRequest});
  Listen(Events(), &DailyQuestEvents::StopRequestEvent, {this, &Self::HandleStopRequest});
  view->ActionButton().ClickedEvent += {this, &Self::HandleAction};
  view->ToMailButton().ClickedEvent += {this, &Self::HandleToMail};
  // The window may open while a request is running, when StartRequestEvent has already passed.
  view->ActionButton().SetInteractable(!Controller()->IsBusy());
  ShowQuest();
}

void Self::ShowQuest() {
  const auto quest = Model()->CurrentQuest;
  // Dropped before listening again, so that repeated calls don't pile up handlers and a replaced
  // record no longer redraws the view.
  _questSubscriptions.Clear();
  _questSubscriptions.Listen(quest, &quests::IQuest::QuestChangedEvent, {this, &Self::ShowQuest});
  View()->Show(quest, Model()->User());
}

void Self::HandleAction() {
  const auto quest = Model()->CurrentQuest;
  const auto goal = As<GoalData>(quest);
  if (!goal) {
    Controller()->TakeDailyQuestReward(quest->Id());
  } else if (goal->IsCompleted) {
    Controller()->TakeGoalReward(goal->Id());
  } else if (!goal->Dic->activities().empty()) {
    // An unfinished goal leads to its first activity; without activities the click does nothing.
    Model()->Game()->Get<IRouter>()->FollowButton(goal->Dic->activities(0).uri());
  }
}

void Self::HandleTakeRewardFinished() {
  // Drawn first, which gives REWARD_TAKEN for a taken quest; the state set below then goes over
  // it.
  ShowQuest();
  // By now he may read another one.
  if (Model()->CurrentQuest->RewardTaken()) {
    View()->SetCurrentState(REWARD_IN_MAIL);
  }
}

void Self::HandleToMail() {
  // The player has followed the pointer to the mail, so the view falls back to the plain taken
  // state.
  View()->SetCurrentState(REWARD_TAKEN);
  Model()->Game()->Get<GameEventsManager>()->OpenListView(protocol::dic::EventCategoriesDic::BONUSES);
}

COMPONENT(DailyQuestReadView);
COMPONENT(DailyQuestReadViewWindow);
