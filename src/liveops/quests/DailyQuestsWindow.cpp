/*
 * Fills the quests window and its rows. OnShow builds a mediator, which draws a tab for each
 * category and, for the chosen one, a sorted list of rows and a counter. _currentCategory links
 * the two steps: the tabs set it, and the list is read by it. A row sets its fixed parts once and
 * redraws the rest when its quest reports new progress. A click on a row ends in the mediator,
 * which opens the quest's info window.
 */
#include "liveops/quests/DailyQuestsWindow.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicLiveEventsExt.h"
#include "engine/text/Format.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/IGame.h"
#include "liveops/quests/DailyQuests.h"
#include "protocol/Common.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "ui/progress/BacktimeView.h"
#include "views/requirements/RequirementsView.h"
#include "views/rewards/RewardsRender.h"

using protocol::dic::DailyQuestCategoriesDic;
using quests::IQuest;
using Self = DailyQuestsViewMediator;

// A row

DailyQuestsListElementArgs::DailyQuestsListElementArgs(Ref<IQuest> quest, Ref<UserData> user)
    : Quest(std::move(quest)), User(std::move(user)) {}
DailyQuestsListElementArgs::~DailyQuestsListElementArgs() = default;

void DailyQuestsListElement::Awake() {
  SelectableListElement::Awake();
  // All four buttons run the same inherited handler, so they differ in when they show, not in what
  // they do.
  for (Button* button : {_questionButton.Get(), _takeButton.Get(), _beginButton.Get(), _watchButton.Get()}) {
    Listen(*button, &Button::ClickedEvent, {this, &DailyQuestsListElement::HandleClicked});
  }
}

void DailyQuestsListElement::ApplyArgs() {
  const IQuest& quest = *Args()->Quest;
  // The event redraws only what depends on the quest's state; the direct call at the end draws
  // that part the first time.
  ListenToData(Args()->Quest, &IQuest::QuestChangedEvent, {this, &DailyQuestsListElement::ResolveState});
  _name->SetText(quest.Title());
  _someImageLoader->SetAssetId(quest.AssetId());
  _rewards->SetRewards(RewardInfoExt::ToRewardDataArray(quest.Rewards())).Render();
  ResolveState();
}

void DailyQuestsListElement::ResolveState() {
  const IQuest& quest = *Args()->Quest;
  // Null for a goal, which has no BackTime. This also tells the begin button, for goals only, from
  // the time left, for daily quests only.
  const auto* daily = dynamic_cast<const quests::DailyQuestData*>(&quest);
  const bool isOpen = !quest.IsCompleted && !quest.RewardTaken();
  const bool isFilm = quest.Type() == IQuest::QuestType::Ad;
  _taskComplete->SetActive(quest.RewardTaken());
  _takeButton->GetObject().SetActive(quest.IsRewardPending());
  _watchButton->GetObject().SetActive(isOpen && isFilm);
  _beginButton->GetObject().SetActive(isOpen && !daily);
  _timeLeft->SetActive(isOpen && daily && !isFilm);
  if (daily) {
    _backtimeView->SetBackTime(daily->BackTime);
  }
  _requirementsView->GetObject().SetActive(isOpen);
  _progress->GetObject().SetActive(!quest.RewardTaken() && !isFilm);
  // Progress may pass 1 when more was done than asked for, so 1.4 is drawn as a full bar.
  _progress->SetValue(std::clamp(quest.ApproximateProgress(), 0.0f, 1.0f));
  if (isOpen) {
    const auto tasks = Make<RequirementsInfoProvider>(Args()->User, Args()->User, quest.Restrictions());
    tasks->RestrictionsTitle.reset();
    _requirementsView->SetData(tasks);
  }
  GetRect().SetLook(quest.RewardTaken() ? "cardDone" : quest.IsCompleted ? "cardSelected" : "card");
}

// The window

DailyQuestsWindowArgs::DailyQuestsWindowArgs(Ref<DailyQuestsController> controller, uint32_t categoryId)
    : Controller(std::move(controller)), CategoryId(categoryId) {}
DailyQuestsWindowArgs::~DailyQuestsWindowArgs() = default;

void DailyQuestsWindow::OnShow(DailyQuestsWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<DailyQuestsViewMediator>(this, controller->Model(), controller->Events(), controller));
}

void Self::SetupView(const Ref<DailyQuestsWindow>& view) {
  _currentCategory = view->WindowArgs()->CategoryId;
  Listen(Events(), &DailyQuestEvents::QuestsUpdatedEvent, {this, &Self::ShowQuests});
  Listen(Events(), &DailyQuestEvents::QuestsChangedEvent, {this, &Self::ShowCategories});
  view->TabBar().ChangeEvent += {this, &Self::HandleTabChanged};
  view->SwitchActiveToggle().ChangedEvent += {this, &Self::ShowQuests};
  view->List().onClick += {this, &Self::HandleItemClick};
  // If the controller isn't ready yet, the tabs wait for QuestsChangedEvent.
  if (Controller()->IsInit()) {
    ShowCategories();
  }
}

void Self::ShowCategories() {
  std::vector<Ref<TabBarItemData<Row<DailyQuestCategoriesDic>>>> tabs;
  int selected = 0;
  for (const auto& category : Model()->Categories()) {
    if (category->category_id() == _currentCategory) {
      // The size before the push is the index this tab is about to get: 2 for the third. If no
      // category matches, the first tab is selected.
      selected = static_cast<int>(tabs.size());
    }
    tabs.push_back(Make<TabBarItemData<Row<DailyQuestCategoriesDic>>>(
        DailyQuestCategoriesDicExt::GetTitle(*category), category));
  }
  View()->TabBar().Init(tabs);
  View()->TabBar().SelectByIndex(selected);
}

void Self::HandleTabChanged() {
  if (const auto category = View()->TabBar().SelectedValue<Row<DailyQuestCategoriesDic>>()) {
    // Remembered, so that ShowCategories selects the same tab again when it rebuilds the bar.
    _currentCategory = category->category_id();
    ShowQuests();
  }
}

void Self::ShowQuests() {
  const bool activeOnly = View()->SwitchActiveToggle().IsEnabled();
  auto quests = Model()->GetQuestsByCategory(_currentCategory, activeOnly);
  // What can be taken comes first, what was taken last.
  std::ranges::stable_sort(quests, {}, [](const Ref<IQuest>& quest) {
    // A finished quest whose reward waits gets -1, an unfinished one 0, a finished and taken one
    // 1. The pair compares this first, so (-1, 9) comes before (0, 2); equal pairs keep the
    // model's order.
    const int importance = !quest->IsCompleted ? 0 : quest->RewardTaken() ? 1 : -1;
    return std::pair(importance, quest->SortOrder());
  });
  std::vector<Ref<DailyQuestsListElementArgs>> items;
  for (const auto& quest : quests) {
    items.push_back(Make<DailyQuestsListElementArgs>(quest, Model()->User()));
  }
  View()->List().SetItems(items);
  const auto open = std::ranges::count_if(quests, [](const auto& quest) { return !quest->RewardTaken(); });
  // Quests whose reward waits count as open too. With five quests, two of them taken, the text is
  // 3/5, or 3 while the toggle is on.
  View()->ActiveQuestsCounter().SetText(activeOnly ? ToText(open)
                                                   : Compose("{0}/{1}", {open, std::ssize(quests)}));
}

void Self::HandleItemClick(const Ref<DailyQuestsListElementArgs>& item) {
  As<DailyQuests>(Model()->Game()->Get<DailyQuestsManager>())->ShowDailyQuestInfoWindow(item->Quest);
}

COMPONENT(DailyQuestsListElement);
COMPONENT(DailyQuestsListAdapter);
COMPONENT(DailyQuestsWindow);
