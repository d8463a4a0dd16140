/*
 * Plays a chat between ten made-up people and shows it as an open window, as seen by a banned
 * player, with the ban popup, or as small views. The scenes share the practice game, the granted
 * rooms and the lines already heard, and part ways only after that. Mediators then tie the views
 * to the chat's model, events and controller, and are disposed before any of these go.
 */
#include "clans/chat/ChatBanWindow.h"
#include "clans/chat/ChatMiniView.h"
#include "clans/chat/ChatViewMediator.h"
#include "clans/chat/ChatWindow.h"
#include "engine/scene/Templates.h"
#include "tests/clans/GivenChat.h"
#include "tests/gallery/PracticeGame.h"
#include "tests/ui/InterfaceApp.h"
#include "ui/windows/PopupController.h"

namespace samples {

/// An evening in the town square.
class ChatSample final : public Component {
 public:
  enum class Scene { CHAT, BANNED, BAN, MINI };

  void Start() override {
    _practice = std::make_unique<PracticeGame>();
    _chat = std::make_unique<GivenChat>(_practice->dicts, People());
    // Rooms are granted before the first line is heard in them.
    _chat->Grant({Room::LOCATION_ROOM, Room::CLAN_ROOM, Room::ISLE_ROOM});
    const auto say = [&](uint32_t id, uint64_t from, const char* text, uint64_t to = 0,
                         Message::ChatMessageTypes type = Message::PUBLIC) {
      Message line = GivenChat::Line(id, from, text, to, type);
      line.set_timestamp(77'700'000 + id * 61'000);
      _chat->Hear(line);
    };
    say(1, 2, "Who joins the arena tonight? The lanterns are burning :fire:");
    say(2, 3, "Be kind to each other, and keep trades to the market.");
    say(3, 4, "A horned one sits on my isle and eats all my apples :angry:");
    say(4, 1, "Hold on, I bring the big staff. Two minutes!", 4);
    say(5, 5, "Psst, the cave merchant has an onyx ring today.", 1, Message::PRIVATE);
    // Goes round the lambda, which names no room, because this line belongs to the clan's.
    _chat->Hear(GivenChat::Line(6, 6, "Shall we?"), Room::CLAN_ROOM);
    // The small views are already in the scene, so no window is copied for them.
    if (_scene == Scene::MINI) {
      return ShowLines();
    }
    // Before the mediator is made, so the window opens on a player who is already banned.
    if (_scene == Scene::BANNED) {
      Silence();
    }
    const auto window =
        CopyOf(Templates::Get().Find<chat::ChatWindow>(chat::ChatWindow::WINDOW_ID), &GetObject());
    const auto view = window->GetBelow<chat::ChatView>();
    _mediators.push_back(
        Make<chat::ChatViewMediator>(view, _chat->Model(), _chat->Events(), _chat->Controller()));
    if (_scene == Scene::CHAT) {
      view->SmilesView().SetCurrentState(chat::SmilesViewStates::EXPAND);
    }
    if (_scene == Scene::BAN) {
      _app = std::make_unique<InterfaceApp>();
      // Visitor 7 is Grimble. The result is used without a check, so People must keep at least
      // seven entries.
      const auto ban = _app->PopupController().Show<chat::ChatBanWindow>(
          Make<chat::ChatBanWindowArgs>(_chat->Model()->TryGetVisitor(7)->User, _chat->Controller()));
      const auto list = ban->GetBelow<chat::ChatBanListAdapter>();
      // Clicks the second row by calling the list's own handler; the list needs two rows or more.
      list->onClick(list->Data()[1]);
    }
  }
  void OnDestroy() override {
    for (const auto& mediator : std::exchange(_mediators, {})) {
      mediator->Dispose();
    }
    if (_app) {
      // The canvas is reached through the app, so it must be destroyed before the app is released.
      _app->AppCanvas().GetObject().Destroy();
      _app.reset();
    }
    // The chat was made with the game's dictionaries and goes before the game.
    _chat.reset();
    _practice.reset();
  }

 private:
  using Message = GivenChat::Message;
  using Room = GivenChat::Room;

  static std::vector<protocol::chat::ChatUserInfo> People() {
    struct Someone {
      const char* nick;
      uint32_t look;
      uint32_t level;
    };
    std::vector<protocol::chat::ChatUserInfo> people;
    for (const Someone& each : std::initializer_list<Someone>{{"Lumi", 2, 24},
                                                              {"Marisol", 4, 31},
                                                              {"Wren", 12, 42},
                                                              {"Old Bram", 11, 28},
                                                              {"Pim", 3, 27},
                                                              {"Tansy", 6, 19},
                                                              {"Grimble", 7, 22},
                                                              {"Ember Rose", 8, 38},
                                                              {"Sir Quillon", 9, 25},
                                                              {"Oda", 10, 12}}) {
      // The size is read before the new entry is added, so ids run from 1 to 10 in the order
      // above. The lines in Start refer to people by these ids, so moving a name changes who
      // speaks.
      auto& info = people.emplace_back(GivenChat::Person(people.size() + 1, each.nick));
      info.mutable_user_info()->set_apr_id(each.look);
      // Two neighbouring looks share a cult: 3 and 4 give 2, 11 and 12 give 6.
      info.mutable_user_info()->set_cult_id((each.look + 1) / 2);
      info.mutable_user_info()->set_level(each.level);
    }
    // Index 2 is Wren with id 3, the same id that Silence names as the moderator.
    people[2].set_flags(protocol::chat::ChatUserInfo::IS_MODERATOR);
    return people;
  }
  // Bans Lumi, user 1, by sending the service's own event for a changed user. The record is a
  // fresh copy from People, and set_flags replaces its flags instead of adding to them.
  void Silence() {
    const auto news = std::make_shared<protocol::chat::ProtoUserInfoChangedEvt>();
    *news->mutable_user_info() = People()[0];
    news->mutable_user_info()->set_flags(protocol::chat::ChatUserInfo::IS_BANNED);
    news->mutable_user_info()->mutable_ban_info()->set_ban_id(2);
    news->mutable_user_info()->mutable_ban_info()->set_ban_backtimer(3'432'000);
    news->mutable_user_info()->mutable_ban_info()->set_moderator_user_id(3);
    _chat->service->UserInfoChangedEvent(news);
  }
  /// Not open, folded up and unfolded.
  void ShowLines() {
    const auto views = GetObject().AllBelow<chat::ChatMiniView>();
    // Starts at 1, so the first view gets no mediator and stays unopened. The scene must hold at
    // least three views, as index 2 is used below.
    for (size_t i = 1; i < views.size(); ++i) {
      _mediators.push_back(
          Make<chat::ChatMiniViewMediator>(views[i], _chat->Model(), _chat->Events(), _chat->Controller()));
    }
    views[2]->SetCurrentState(chat::MiniChatViewStates::EXPAND);
    // These lines came in before the mediators were made, so they are read back from the
    // controller and added by hand.
    for (const auto& item : _chat->Controller()->GetCurrentRoomMessages()) {
      views[2]->Messages().AddMessage(
          item->MessageData->UserMessage().GetText(chat::MessageDrawTarget::MINI));
    }
  }

  Authored<Scene> _scene{"_scene"};
  std::unique_ptr<PracticeGame> _practice;
  std::unique_ptr<GivenChat> _chat;
  std::unique_ptr<InterfaceApp> _app;
  // Declared last, so these references are also the first to be released.
  std::vector<Ref<Object>> _mediators;
};

}  // namespace samples

COMPONENT(samples::ChatSample);
