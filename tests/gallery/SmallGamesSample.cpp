/*
 * Opens one of four small games windows over a real model and controller that are fed by hand
 * instead of by a server. Start builds the app, the managers, the model and the controller in that
 * order, then fills the model from protobuf text and raises the controller's events itself. The
 * gifts need nothing more; the other scenes share the machine window, and two of them open
 * something further from it. OnDestroy takes it all down while the app still exists.
 */
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "liveops/smallgames/DailyRewardsWindow.h"
#include "liveops/smallgames/RewardsStorageWindow.h"
#include "liveops/smallgames/SmallGamesWindow.h"
#include "liveops/smallgames/WinningCombinationsWindow.h"
#include "practice/server/ReadText.h"
#include "protocol/Common.pb.h"
#include "protocol/ModSmallGames.pb.h"
#include "session/managers/AudioManager.h"
#include "session/user/UserManager.h"
#include "tests/gallery/PracticeGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/ui/InterfaceApp.h"
#include "ui/windows/PopupController.h"

using protocol::small_games::DIAMOND_MACHINE;
using protocol::small_games::ONYX_MACHINE;

namespace samples {

/// Knows who plays: what a level opens is asked of him.
class Player final : public UserManager {
 public:
  // The base gets no game, so User() is overridden to answer from the user given here.
  explicit Player(Ref<UserData> user) : UserManager(nullptr), _user(std::move(user)) {}
  Ref<UserData> User() const override { return _user; }

 private:
  Ref<UserData> _user;
};

/// The slot machines after a good spin, what was won on them, and the week's gifts.
class SmallGamesSample final : public Component {
 public:
  enum class Scene { MACHINE, PRIZES, ROWS, GIFTS };

  void Start() override {
    _app = std::make_unique<InterfaceApp>();
    // Both managers join the game before the model is made from it, so that whoever asks the game
    // for them from then on finds them.
    _practice.game->Add<AudioManager>(Make<AudioManager>(nullptr));
    const auto me = MakeUser(1, "Aurelian", 1);
    _practice.game->Add<UserManager>(Make<Player>(me));
    const auto model = Make<SmallGamesModel>(_practice.game, me);
    _controller = Make<SmallGamesController>(model, Make<SmallGamesEvents>());
    // Seven gifts are told, with the first and third taken and the second left untaken before day
    // 4, so taken and untaken ones are seen together. The last one also shows an additional
    // reward.
    model->PopulateModel(Read<protocol::small_games::ProtoRegisterVisitAns>(
        "day_number: 4 daily_rewards { taken: true reward { reward_id: 1 params: 5000 } }"
        "daily_rewards { reward { reward_id: 6 params: 5 } }"
        "daily_rewards { taken: true reward { reward_id: 1 params: 10000 } }"
        "daily_rewards { reward { reward_id: 2 params: 500 } }"
        "daily_rewards { reward { reward_id: 1 params: 20000 } }"
        "daily_rewards { reward { reward_id: 26 params: 3 } }"
        "daily_rewards { reward { reward_id: 2 params: 1500 } additional_reward { reward_id: 6 params: 20 } "
        "}"));
    auto& popups = _app->PopupController();
    const auto args = Make<SmallGamesWindowArgs>(_controller);
    // The gifts window is complete with the visit answer alone, so the machines are neither filled
    // nor shown.
    if (_scene == Scene::GIFTS) {
      popups.Show<DailyRewardsWindow>(args);
      return;
    }
    auto& machine = model->Machine(DIAMOND_MACHINE);
    machine.Jackpot = Money::FromResource(MoneyType::DIAMONDS, 482);
    machine.LastScrollCount = 10;
    machine.LastJackpot = {"Marisol", Money::FromResource(MoneyType::DIAMONDS, 431), MakeUser(2, "", 3),
                           "12.06.2026"};
    model->Machine(ONYX_MACHINE).LastJackpot = {"Old Bram", Money::FromResource(MoneyType::ONYXES, 318),
                                                MakeUser(3, "", 8), "11.06.2026"};
    const auto window = popups.Show<SmallGamesWindow>(args);
    // The jackpots are in the model before the window opens, and the events are raised after it,
    // so that a listener in the window finds the values ready.
    _controller->Events()->LastJackpotRequestedEvent(DIAMOND_MACHINE);
    _controller->Events()->LastJackpotRequestedEvent(ONYX_MACHINE);
    // The result has to be in the model before the event below, which itself carries just the
    // machine and a flag.
    model->WheelResult = Read<SmallGamesModel::Spin>(
        "slot_ids: [3, 3, 3] rewards { reward_id: 6 params: 20 }"
        "rewards { reward_id: 1 params: 150000 } rewards { reward_id: 2 params: 15000 }");
    _controller->Events()->WheelResultReceivedEvent(DIAMOND_MACHINE, true);
    // Comes after the result event, so that the spin is broken off with its result already known.
    window->ShowWheels(DIAMOND_MACHINE).AbortSpin();
    if (_scene == Scene::PRIZES) {
      for (const uint32_t kind : {51, 5, 33, 12, 22, 31, 35}) {
        const auto info = std::make_shared<protocol::ArtifactInfo>();
        info->set_artikul_id(kind);
        // The pairs share the same order 0, so it gives no prize precedence over another.
        model->ArtifactsWithSortOrders.push_back({0, ArtifactData::Create(info, me, *_practice.dicts)});
      }
      popups.Show<RewardsStorageWindow>(args);
    } else if (_scene == Scene::ROWS) {
      window->WinningCombinationsButton().Click();
    }
  }
  // The order matters: the windows are closed and the controller ended while the canvas still
  // stands, and the app goes last because the steps before use it.
  void OnDestroy() override {
    _app->PopupController().CloseAllForce();
    _controller->End();
    _app->AppCanvas().GetObject().Destroy();
    _app.reset();
  }

 private:
  template <class Message>
  static Shared<Message> Read(const std::string& text) {
    const auto message = std::make_shared<Message>();
    practice::ReadText(text, "the sample", *message);
    return message;
  }
  // Makes a user from the few fields the windows need, with level 12 for everybody. The jackpot
  // winners get an empty nick here, since their names are given beside them in LastJackpot.
  Ref<UserData> MakeUser(uint64_t id, const std::string& nick, uint32_t look) const {
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(id);
    info->set_nick(nick);
    info->set_level(12);
    info->set_apr_id(look);
    return UserData::Create(info, *_practice.dicts);
  }

  Authored<Scene> _scene{"_scene"};
  // Members are destroyed in reverse order, so the controller and the services are released before
  // the practice game declared here.
  PracticeGame _practice;
  std::unique_ptr<InterfaceApp> _app;
  ServiceFactory _services{Make<ScriptedConnection>(), Make<AppScope>()};
  Ref<SmallGamesController> _controller;
};

}  // namespace samples

COMPONENT(samples::SmallGamesSample);
