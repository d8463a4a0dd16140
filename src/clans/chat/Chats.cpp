/*
 * Builds the chat when the game's server supports it, and answers the rest of the game's questions
 * about moderators, favourites and bans. Start creates model, events and controller together,
 * listens to the events and only then runs the controller. Without the service all three stay
 * null, so the public methods test for them first and do nothing or return false. Incoming
 * messages end here in a sound or a toast, depending on whether the player can already see them.
 */
#include "clans/chat/Chats.h"

#include "clans/chat/ChatBanWindow.h"
#include "clans/chat/ChatMsgPresenter.h"
#include "clans/chat/ChatWindow.h"
#include "data/caches/CacheManager.h"
#include "data/tables/DictManager.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModChat.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/managers/AudioManager.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"

namespace chat {
namespace {

using GameLocalization::GetValue;

// Registers the class while static variables are initialized; the constant itself is not read
// here.
const bool IS_KNOWN = GameManagers::Add<ChatManager, Chats>("ChatManager");

}  // namespace

void Chats::Start() {
  if (Game()->Get<DictManager>()->CheckSupportedService(protocol::consts::CHAT)) {
    const Ref<IDictProvider> dicts = Game()->Get<IDictProvider>();
    const auto presenter = Make<ChatMsgPresenter>(
        ChatMsgPresenter::ReadSmiles(*dicts->D()),
        ChatMsgPresenter::Phrases{GetValue("CHAT/MESSAGE_FOR"), GetValue("CHAT/ADMINISTRATION_SENDER"),
                                  GetValue("CHAT/MESSAGE_PRIVATE")});
    // Build has to come before the two Listen calls and Run, as Events() and Controller() are
    // taken from the feature it fills.
    _feature.Build(Make<ChatModel>(Game()->Get<UserManager>()->User(), dicts,
                                   Game()->Get<CacheManager>()->UsersBasic(), presenter));
    Listen(Events(), &ChatEvents::MessageReceivedEvent, {this, &Chats::HandleMessage});
    Listen(Events(), &ChatEvents::PrivateMessageReceivedEvent, {this, &Chats::HandlePrivateMessage});
    // Runs last, so that messages raised from here on already find both listeners.
    Controller()->Run();
  }
  // Stands outside the condition: a game without a chat service reports this manager as ready too.
  ReportReady();
}

bool Chats::IsModerator() const { return Model() && Model()->ChatUser && Model()->ChatUser->IsModerator(); }
bool Chats::IsFavorite(uint64_t userId) const { return Model() && Model()->TryGetFavorite(userId); }

void Chats::SetFavorite(uint64_t userId, bool isFavorite) {
  if (!Controller()) {
    return;
  }
  if (isFavorite) {
    // Adding needs just the id, but removing needs the visitor's object, so it is looked up first.
    // An id that is not among the favourites is silently ignored.
    Controller()->AddToFavorites(userId);
  } else if (const auto visitor = Model()->TryGetFavorite(userId)) {
    Controller()->RemoveFromFavorites(visitor);
  }
}

void Chats::RunBanProcess(uint64_t userId) {
  // Players cannot start a ban of themselves. The user's data is requested first, and
  // ShowBanWindow continues when it is delivered.
  if (Controller() && userId != Model()->User()->UserId()) {
    Game()->Get<CacheManager>()->UsersBasic()->GetData({this, &Chats::ShowBanWindow}, {userId});
  }
}

void Chats::ShowBanWindow(int64_t, const std::vector<Ref<UserData>>& users) {
  // Called back with the data, so the controller is tested again rather than relying on the test
  // in RunBanProcess. An empty answer opens no window.
  if (Controller() && !users.empty()) {
    IApp::Instance().PopupController().Show<ChatBanWindow>(Make<ChatBanWindowArgs>(users[0], Controller()));
  }
}

void Chats::HandleMessage(Ref<ChatMessageItem> item) {
  const auto& message = item->MessageData->UserMessage();
  const auto audio = Game()->Get<AudioManager>()->GameAudio();
  // This sound is for other people's messages while the chat window is open. Private ones are left
  // out because HandlePrivateMessage plays a sound of its own for them, whether or not the window
  // is open.
  if (audio && !message.IsOwn() && message.Type() != protocol::chat::ChatMessage::PRIVATE &&
      IApp::Instance().PopupController().HasOpenWindow<ChatWindow>()) {
    audio->PlaySound(Sounds::CHAT_MESSAGE);
  }
}

void Chats::HandlePrivateMessage(Ref<ChatMessageItem> item) {
  if (const auto audio = Game()->Get<AudioManager>()->GameAudio()) {
    audio->PlaySound(Sounds::CHAT_PRIVATE_MESSAGE);
  }
  // Where no line of the chat shows it.
  const bool isOnMainScreen = Model()->CurrentMiniChatViewState == MiniChatButtonStates::EXPAND &&
                              Model()->CurrentRoom == Ref<ChatRoomData>(item->Room);
  // With the mini chat expanded on one room, a private message from another room still brings a
  // toast; one from the same room does not. An open chat window suppresses the toast in either
  // case.
  if (!isOnMainScreen && !IApp::Instance().PopupController().HasOpenWindow<ChatWindow>()) {
    IApp::Instance().ToastController().Show(
        ToastTheme::Chat, item->MessageData->UserMessage().GetText(MessageDrawTarget::MINI));
  }
}

}  // namespace chat
