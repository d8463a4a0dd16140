/*
 * Shows the inbox with four letters, one of them opened, and separately a window of announcements.
 * InboxSample creates a user who is also the sender, fills the model through Add and chooses the
 * letter to read. It then makes one mediator for the list and one for the open letter, both on the
 * same model, events and controller. They are disposed of before the controller ends.
 */
#include "data/player/UserData.h"
#include "liveops/inbox/AnnouncementsWindow.h"
#include "liveops/inbox/GameEventReadViewWindow.h"
#include "liveops/inbox/GameEventsListWindow.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ModEvents.pb.h"
#include "session/managers/AudioManager.h"
#include "tests/gallery/PracticeGame.h"
#include "tests/net/ScriptedConnection.h"

namespace samples {

/// Letters of the practice world; one of them is open.
class InboxSample final : public Component {
 public:
  void Start() override {
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(1);
    info->set_nick("Yoshi");
    info->set_cult_id(1);
    info->set_apr_id(1);
    const auto user = UserData::Create(info, *_practice.dicts);
    _practice.game->Add<AudioManager>(Make<AudioManager>(nullptr));
    _model = Make<GameEventsModel>(_practice.game, user);
    // The key matches the source 1 that Add writes into each letter, so every letter finds this
    // user as its sender.
    _model->SourcesUsers[1] = user;
    const auto events = Make<GameEventsEvents>();
    _controller = Make<GameEventsController>(_model, events);

    Add(3, {1}).add_rewards()->set_reward_id(protocol::consts::CRYSTALS_REWARD);
    // The rewards are added through the returned reference, after the letter has gone into the
    // model.
    auto& gift = Add(2, {31});
    auto& money = *gift.add_rewards();
    money.set_reward_id(protocol::consts::CRYSTALS_REWARD);
    money.add_params(5000);
    auto& things = *gift.add_rewards();
    things.set_reward_id(protocol::consts::ARTIFACTS_REWARD);
    things.add_params(21);
    things.add_params(3);
    Add(5, {1, 1});
    Add(4, {1});
    // Chosen before the mediators are made, so the model already knows its open letter when they
    // receive it.
    _model->CurrentReadEvent = _model->Events().at(2);

    _list = Make<GameEventsListViewMediator>(GetObject().AllBelow<GameEventsListView>().front(), _model,
                                             events, _controller);
    _letter = Make<GameEventReadViewMediator>(GetObject().AllBelow<GameEventReadView>().front(), _model,
                                              events, _controller);
  }
  void OnDestroy() override {
    _letter->Dispose();
    _list->Dispose();
    _controller->End();
  }

 private:
  /// The latest is the first.
  GameEventData::EventInfo& Add(uint32_t type, std::vector<double> numbers) {
    const auto info = std::make_shared<GameEventData::EventInfo>();
    // Counts on AddEvent lengthening the list by one each time, which gives the ids 1 to 4.
    const auto id = _model->Events().size() + 1;
    info->set_event_id(id);
    // Each further id lies 5'000'000 earlier: letter 1 gets 1'798'105'000'000 and letter 4 gets
    // 1'798'090'000'000.
    info->set_event_ts(1'798'110'000'000 - id * 5'000'000);
    info->set_type_id(type);
    info->mutable_int_params()->Assign(numbers.begin(), numbers.end());
    info->add_sources(1);
    _model->AddEvent(info);
    return *info;
  }

  PracticeGame _practice;
  ServiceFactory _services{Make<ScriptedConnection>(), Make<AppScope>()};
  Ref<GameEventsModel> _model;
  Ref<GameEventsController> _controller;
  Ref<GameEventsListViewMediator> _list;
  Ref<GameEventReadViewMediator> _letter;
};

/// News for everybody.
class NewsSample final : public Component {
 public:
  void Start() override {
    const Dicts dicts = _practice.dicts->D();
    // Index 1 is the second announcement, so the table needs at least two.
    GetObject().AllBelow<AnnouncementsWindow>().front()->ShowNotification(dicts->announcements(1));
  }

 private:
  PracticeGame _practice;
};

}  // namespace samples

COMPONENT(samples::InboxSample);
COMPONENT(samples::NewsSample);
