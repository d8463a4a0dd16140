/*
 * Starts and ends the daily quests feature, opens its two windows and keeps the counter on the
 * main screen's button. Start builds model, events and controller, then the button's mediator,
 * which gets its view later through SetView. Model events make the mediator recount, and a click
 * on the button goes through the manager to the list window. The mediator watches that window
 * through a weak reference, so that it opens only one at a time and can close it when it is
 * disposed.
 */
#include "liveops/quests/DailyQuests.h"

#include <cstdlib>

#include "data/player/UserData.h"
#include "framework/AbstractViewMediator.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "liveops/quests/DailyQuestReadViewWindow.h"
#include "liveops/quests/DailyQuestsWindow.h"
#include "player/screen/UserInterfaceView.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/user/UserManager.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/windows/PopupController.h"

namespace {

// The constant exists for its initializer, which registers DailyQuests under DailyQuestsManager
// before anything asks for the manager by that type.
const bool IS_KNOWN = GameManagers::Add<DailyQuestsManager, DailyQuests>("DailyQuestsManager");

}  // namespace

/// The main screen's button: how many rewards wait, and how many quests have come or gone.
class DailyQuestsEnterPointViewMediator final
    : public AbstractCozyViewMediator<DailyQuestsModel, DailyQuestEvents, DailyQuestsController,
                                      UserInterfaceView> {
  using Self = DailyQuestsEnterPointViewMediator;

 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

  void Dispose() override {
    // The field is emptied before Close, so whatever closing sets off finds no window here. The
    // weak reference gives null if the window has already gone.
    if (const Ref<DailyQuestsWindow> window = std::exchange(_dailyQuestsWindow, {})) {
      window->Close(WindowCloseReason::unknown);
    }
    AbstractCozyViewMediator::Dispose();
  }

 private:
  void SetupView(const Ref<UserInterfaceView>& view) override {
    Listen(view->UserInterfaceButtonsView().DailyQuestButton(), &IndexButtonBasic::ClickEvent,
           {this, &Self::ShowDailyQuests});
    Listen(Events(), &DailyQuestEvents::ActiveQuestsCountChangedEvent, {this, &Self::TryShowNotification});
    Listen(Events(), &DailyQuestEvents::QuestsChangedEvent, {this, &Self::TryShowNotification});
    // The first value counts only waiting rewards; changes in the number of quests come in with
    // TryShowNotification.
    SetCounter(Model()->GetCompletedQuestsWithPendingRewardCount());
  }

  void SetCounter(int32_t count) {
    View()->UserInterfaceButtonsView().DailyQuestButton().Counter().SetValue(count);
  }

  void TryShowNotification() {
    const auto& quests = Model()->DailyQuestsCountDelta;
    const auto& goals = Model()->GoalsCountDelta;
    // Absolute values, so that a gain and a loss don't cancel out, and a missing delta counts as
    // 0. With 2 rewards waiting, 3 new quests and 1 goal gone (-1), the counter shows 2 + 3 + 1 =
    // 6.
    const int32_t count = Model()->GetCompletedQuestsWithPendingRewardCount() + std::abs(quests.value_or(0)) +
                          std::abs(goals.value_or(0));
    SetCounter(count);
    const auto textOf = [](const std::optional<int32_t>& delta) {
      // Keeps "no change noted yet" apart from a change of 0 in the log.
      return delta ? std::to_string(*delta) : "null";
    };
    Debug::Log("DAILY_NOTICE. Count:{0} DailyQuestsCountDelta: {1}  Model.GoalsCountDelta: {2}", count,
               textOf(quests), textOf(goals));
  }

  void ShowDailyQuests() {
    if (const Ref<DailyQuestsWindow> open = _dailyQuestsWindow; open && open->IsAlive()) {
      Debug::LogError("Daily Quests Window Already Open");
      return;
    }
    Model()->Game()->Get<DailyQuestsManager>()->ShowDailyQuestsWindow(
        protocol::dic::DailyQuestCategoriesDic::GOALS);
    // Has to follow the call above: the manager returns no window, so the newest one is taken from
    // the popup controller.
    _dailyQuestsWindow = IApp::Instance().PopupController().GetLastWindow<DailyQuestsWindow>();
  }

  Weak<DailyQuestsWindow> _dailyQuestsWindow;
};

DailyQuests::~DailyQuests() = default;

void DailyQuests::Start() {
  // Goes first, because Model(), Events() and Controller() below return what Build puts into
  // _feature.
  _feature.Build(Make<DailyQuestsModel>(Game(), Game()->Get<UserManager>()->User()));
  _enterPoint = Make<DailyQuestsEnterPointViewMediator>(Model(), Events(), Controller());
  Controller()->Run();
  ReportReady();
}

void DailyQuests::End() {
  // The mediator goes before the feature whose model, events and controller it uses. With the
  // field empty, a later SetView does nothing.
  if (const auto enterPoint = std::exchange(_enterPoint, {})) {
    enterPoint->Dispose();
  }
  _feature.End();
}

void DailyQuests::SetView(const Ref<UserInterfaceView>& view) {
  if (_enterPoint) {
    _enterPoint->SetView(view);
  }
}

void DailyQuests::ShowDailyQuestsWindow(uint32_t categoryId) {
  IApp::Instance().PopupController().Show<DailyQuestsWindow>(
      Make<DailyQuestsWindowArgs>(Controller(), categoryId));
}

void DailyQuests::ShowDailyQuestInfoWindow(const Ref<quests::IQuest>& quest) {
  // Set before the window opens, since its arguments carry only the controller and its mediator
  // draws CurrentQuest at once.
  Model()->CurrentQuest = quest;
  IApp::Instance().PopupController().Show<DailyQuestReadViewWindow>(
      Make<DailyQuestReadViewWindowArgs>(Controller()));
}
