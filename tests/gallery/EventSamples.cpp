/*
 * Shows the live events of a practice player either as the full list or as the milestones of one
 * event, depending on which view lies below the sample's object. Start registers the managers,
 * gives the player some progress, runs the controller on the model and then joins model, events
 * and controller to the view through a mediator. OnDestroy takes the two down in the opposite
 * order.
 */
#include "data/player/UserData.h"
#include "framework/EventBus.h"
#include "framework/TriggersAccumulator.h"
#include "liveops/events/GdEventListWindow.h"
#include "liveops/events/MilestonesEventSectionView.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "session/login/ServerTimeManager.h"
#include "session/managers/AprsManager.h"
#include "tests/gallery/PracticeGame.h"
#include "tests/net/ScriptedConnection.h"

using namespace liveevents;

namespace samples {

/// The live events of the practice world, half-way through the festival: all of them, or its milestones.
class EventsSample final : public Component {
 public:
  void Start() override {
    _practice.game->Add<ServerTimeManager>(Make<ServerTimeManager>(nullptr));
    _practice.game->Add<AprsManager>(Make<AprsManager>(nullptr));
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_apr_id(1);
    const auto user = UserData::Create(info, *_practice.dicts);
    // The progress is in place before the model is built from this user, so the model starts with
    // both counts.
    Count(*user, 914, 7);
    Count(*user, 915, 2);
    const auto model = Make<GdEventsModel>(_practice.game, user);
    _controller = Make<GdEventsController>(model, Make<GdEventsEvents>());
    _controller->Run();
    if (const auto list = GetObject().GetBelow<GdEventListWindow>(true)) {
      _mediator = Make<GdEventsListViewMediator>(list, model, _controller->Events(), _controller);
      return;
    }
    // Behind the "‹" of the way back.
    GetObject().AllBelow<Text>()[1]->SetText("Festival of Lanterns");
    // The event has to be set first, since the next line reads it back to select its fourth
    // milestone. Both are set before the mediator is made, and the event needs at least four
    // milestones.
    model->CurrentEvent = model->MainCategory()->Items().front();
    model->CurrentEvent->SetSelectedMileStone(model->CurrentEvent->GetMilestones()[3]);
    _mediator = Make<MilestoneViewMediator>(GetObject().GetBelow<MilestonesEventSectionView>(true), model,
                                            _controller->Events(), _controller);
  }
  void OnDestroy() override {
    // The mediator was given the controller and its events, so it lets go of them before the
    // controller ends.
    _mediator->Dispose();
    _controller->End();
  }

 private:
  // Sends a single record as the whole update, so each call sets one trigger and names no other.
  static void Count(const UserData& user, int32_t trigger, int64_t value) {
    const auto record = std::make_shared<protocol::TriggerValue>();
    record->set_trigger_id(trigger);
    record->set_value(value);
    user.Triggers()->Update({record});
  }

  PracticeGame _practice;
  const Ref<EventBus> _bus = Make<EventBus>();
  ServiceFactory _services{Make<ScriptedConnection>(), Make<AppScope>()};
  Ref<GdEventsController> _controller;
  // Held as a plain Object because the two branches of Start make mediators of different types,
  // and all that is asked of either is Dispose.
  Ref<Object> _mediator;
};

}  // namespace samples

COMPONENT(samples::EventsSample);
