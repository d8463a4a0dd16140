/*
 * Shows the daily quests windows with the real model and controller, but with a scripted
 * connection in place of a server. Start prepares a user and its trigger counters, runs the
 * controller, answers the requests it has sent, and then opens the list; the GOAL scene opens the
 * window of one goal on top of it. OnDestroy takes this apart from the windows down to the app.
 */
#include "data/player/UserData.h"
#include "liveops/quests/DailyQuestReadViewWindow.h"
#include "liveops/quests/DailyQuestsWindow.h"
#include "practice/server/ReadText.h"
#include "protocol/Common.pb.h"
#include "protocol/ModDailyQuests.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/user/UserManager.h"
#include "tests/gallery/PracticeGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/ui/InterfaceApp.h"
#include "ui/windows/PopupController.h"

namespace samples {

/// Today's quests, of which one is done and one paid; or a goal in full.
class QuestsSample final : public Component {
 public:
  enum class Scene { LIST, GOAL };

  void Start() override {
    _app = std::make_unique<InterfaceApp>();
    _practice.game->Add<UserManager>(Make<UserManager>(nullptr));
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_nick("Aurelian");
    info->set_apr_id(1);
    const auto me = UserData::Create(info, *_practice.dicts);
    // The counters are changed before the model gets the user, so progress is in place when the
    // quests arrive. The first pair fixes the element type, which lets the others be bare braces.
    for (const auto& [trigger, value] : {std::pair(901, 1), {902, 2}, {903, 1}, {911, 7}}) {
      const auto counter = me->Triggers()->TryGetValue(trigger);
      counter->set_value(value);
    }
    const auto model = Make<DailyQuestsModel>(_practice.game, me);
    _controller = Make<DailyQuestsController>(model, Make<DailyQuestEvents>());
    _controller->Run();
    Answer(0,
           "user_quests { quest_id: 1 backtimer: 18753000 rewards { reward_id: 2 params: 1500 } rewards { "
           "reward_id: 3 params: 11 } }"
           "user_quests { quest_id: 2 backtimer: 18753000 rewards { reward_id: 6 params: 20 } }"
           "user_quests { quest_id: 3 backtimer: 18753000 reward_taken: true rewards { reward_id: 1 params: "
           "200000 } }");
    // The second answer names quest 1 again, with larger rewards than the first: 2000 against
    // 1500, and 21 against 11.
    Answer(1,
           "user_quests { quest_id: 1 rewards { reward_id: 2 params: 2000 } rewards { reward_id: 3 params: "
           "21 } }");
    _app->PopupController().Show<DailyQuestsWindow>(Make<DailyQuestsWindowArgs>(_controller, 1));
    if (_scene == Scene::GOAL) {
      // The current quest is set before the window is made, which gets just the controller.
      model->CurrentQuest = model->GetGoal(1);
      _app->PopupController().Show<DailyQuestReadViewWindow>(Make<DailyQuestReadViewWindowArgs>(_controller));
    }
  }
  void OnDestroy() override {
    // The windows hold the controller, so they close before it ends. The app owns the popup
    // controller and the canvas, so it goes last.
    _app->PopupController().CloseAllForce();
    _controller->End();
    _app->AppCanvas().GetObject().Destroy();
    _app.reset();
  }

 private:
  void Answer(size_t request, const std::string& quests) {
    const auto answer = std::make_shared<protocol::daily_quests::ProtoGetQuestsAns>();
    practice::ReadText(quests, "the sample", *answer);
    // The index counts the requests in the order they were sent. at() throws if the controller
    // hasn't sent that many, so Answer has to come after Run.
    _line->sent.at(request)->Execute(answer, 10);
  }

  Authored<Scene> _scene{"_scene"};
  PracticeGame _practice;
  std::unique_ptr<InterfaceApp> _app;
  Ref<ScriptedConnection> _line = Make<ScriptedConnection>();
  // Must stay below _line: fields are initialized in the order of declaration, and this one takes
  // the connection.
  ServiceFactory _services{_line, Make<AppScope>()};
  Ref<DailyQuestsController> _controller;
};

}  // namespace samples

COMPONENT(samples::QuestsSample);
