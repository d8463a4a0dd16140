/*
 * Keeps the chat model in step with the server and tells the UI about changes through events.
 * Starting runs as a chain: the player's own record is requested first, its answer requests the
 * favourites, and that answer subscribes to the service and completes the initialisation. Rooms
 * then come and go with the news about rights, and a room loads its visitors and history when it
 * becomes current without being ready. Visitors are shared objects found by id, so a newer record
 * reaches whoever holds one. After a new login the same requests run again, but the subscriptions
 * aren't repeated.
 */
#include "clans/chat/ChatController.h"

#include <algorithm>

#include "clans/chat/ChatTexts.h"
#include "clans/chat/InputMessage.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/IApp.h"
#include "framework/bus/ChatScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/ClanErrors.h"
#include "net/services/ChatService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/LogText.h"
#include "protocol/ModChat.pb.h"
#include "ui/toasts/ToastController.h"

namespace chat {

using ExpectedErrorsHandler::HandleErrorChain;
using GameLocalization::GetValue;
using namespace protocol::chat;

ChatController::ChatController(Ref<ChatModel> model, Ref<ChatEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<ChatService>()) {}

void ChatController::Dispose() {
  AbstractController::Dispose();
  _service = nullptr;
}

void ChatController::HandleStop() {
  if (const auto banEnd = std::exchange(_banEnd, {})) {
    banEnd->Dispose();
  }
}

// ---- The first data.

void ChatController::RequestFirstData() {
  AddRequestToken(_service->GetChatInfo())->AddResultHandler({this, &ChatController::HandleChatInfo});
}

void ChatController::HandleChatInfo(Answered<ProtoGetChatInfoAns>& token) {
  const auto model = Model();
  model->ChatUser = GetVisitor(token.Result()->user_info());
  // GetVisitor gives nothing for a record with id 0. The player's own profile then stands in,
  // without chat flags, because TrySendMessage reads ChatUser directly.
  if (!model->ChatUser) {
    ChatUserInfo info;
    *info.mutable_user_info() = *model->User()->UserInfo();
    model->ChatUser = GetVisitor(info);
  }
  // On the first pass the ban is handled later, in HandleContactList, just before the
  // initialisation completes. After a new login that branch is skipped, so the ban and the
  // player's record are refreshed here.
  if (IsInit()) {
    ManageBan();
    Events()->UserUpdatedEvent(model->ChatUser);
  }
  RequestContactList();
}

void ChatController::RequestContactList() {
  AddBusyRequestToken(_service->GetContactList())
      ->AddResultHandler({this, &ChatController::HandleContactList});
}

void ChatController::HandleContactList(Answered<ProtoGetContactListAns>& token) {
  const auto model = Model();
  model->Favorites.clear();
  for (const auto& contact : token.Result()->contacts()) {
    if (const auto visitor = GetVisitor(contact)) {
      model->Favorites.push_back(visitor);
    }
  }
  model->IsFavoritesPrepared = true;
  // This answer also comes after a new login, when the handlers are already in place, so
  // subscribing belongs to the first pass alone. It precedes CompleteInit so that news following
  // the initialisation finds its handlers.
  if (!IsInit()) {
    ListenToService();
    ManageBan();
    CompleteInit();
  }
  Events()->ContactListReceivedEvent();
}

void ChatController::ListenToService() {
  using Self = ChatController;
  Listen(_service, &ChatService::RoomJoinEvent, {this, &Self::HandleRoomJoin});
  Listen(_service, &ChatService::RoomUnjoinEvent, {this, &Self::HandleRoomUnjoin});
  Listen(_service, &ChatService::NewMessageEvent, {this, &Self::HandleNewMessage});
  Listen(_service, &ChatService::UserInfoChangedEvent, {this, &Self::HandleUserInfoChanged});
  Listen(_service, &ChatService::NewComplaintEvent, {this, &Self::HandleNewComplaint});
  Listen(_service, &ChatService::ComplaintProcessedEvent, {this, &Self::HandleComplaintProcessed});
  Listen(_service, &ChatService::MessageRemovedEvent, {this, &Self::HandleMessageRemoved});
  Listen(_service, &ChatService::NewContactEvent, {this, &Self::HandleNewContact});
  Listen(_service, &ChatService::ContactRemovedEvent, {this, &Self::HandleContactRemoved});
  Listen(_service, &ChatService::RightsChangedEvent, {this, &Self::HandleRightsChanged});
  Listen(_service, &ChatService::AttackAbilityInfoChangedEvent, {this, &Self::HandleAttackAbilityChanged});
}

void ChatController::HandleRequestsDropped() {
  // An empty _sending leaves _unheard alone, so if the line drops twice, a text from the first
  // loss still waits for HandleRoomInfo.
  if (!_sending.empty()) {
    _unheard = std::exchange(_sending, {});
  }
}

void ChatController::HandleLoggedInAgain() {
  if (!IsInit()) {
    return;
  }
  // Whatever was said meanwhile was said to nobody here, and whoever left is still shown.
  const auto model = Model();
  // Only the current room is loaded again right away. The others are just marked, and
  // SetCurrentRoom requests them when the player turns to them.
  for (const auto& room : model->GetRooms()) {
    room->IsReady = false;
  }
  RequestFirstData();
  if (model->CurrentRoom) {
    RequestRoomInfo(model->CurrentRoom);
  }
}

// ---- Who is where.

Ref<ChatVisitorData> ChatController::GetVisitor(const ChatUserInfo& info) {
  const auto model = Model();
  const uint64_t id = info.user_info().user_id();
  if (id == 0) {
    Debug::LogWarning("The chat tells of somebody without an id");
    return {};
  }
  // A known player keeps his object and only gets the new record, so the rooms and messages that
  // hold it see the change too.
  if (const auto known = model->TryGetVisitor(id)) {
    known->SetInfo(info);
    return known;
  }
  const auto visitor = Make<ChatVisitorData>(info);
  visitor->User =
      model->UserCache()->GetDataKeepRatings(std::make_shared<protocol::UserInfo>(info.user_info()));
  model->AddVisitor(visitor);
  return visitor;
}

Ref<ChatVisitorData> ChatController::JoinUserToRoom(ChatRoomData& room, const ChatUserInfo& info) {
  const auto visitor = GetVisitor(info);
  if (visitor) {
    Model()->AddVisitorToRoom(room, visitor);
  }
  return visitor;
}

bool ChatController::ShowsVisitorsOf(const ChatRoomData& room) const {
  return Model()->CurrentRoom == &room &&
         Model()->CurrentUIVisitorsState == RoomVisitorsOrContactsStates::ROOM_VISITORS;
}

void ChatController::HandleRoomJoin(const Shared<ProtoJoinRoomEvt>& news) {
  const auto room = Model()->TryGetRoom(ChatRoomKey(news->room_key()));
  const auto visitor = room ? JoinUserToRoom(*room, news->user_info()) : GetVisitor(news->user_info());
  if (visitor && room && ShowsVisitorsOf(*room)) {
    Events()->UserJoinedEvent(visitor);
  }
}

void ChatController::HandleRoomUnjoin(const Shared<ProtoUnjoinRoomEvt>& news) {
  const auto room = Model()->TryGetRoom(ChatRoomKey(news->room_key()));
  const auto visitor = Model()->TryGetVisitor(news->user_id());
  if (!visitor || !room) {
    return;
  }
  Model()->RemoveVisitorFromRoom(*room, visitor);
  if (ShowsVisitorsOf(*room)) {
    Events()->UserLeftEvent(visitor);
  }
}

// Ids that the model doesn't know are passed over and are missing from the result, so the caller
// can tell the UI about exactly those that got a value.
template <class List>
std::vector<Ref<ChatVisitorData>> ChatController::UpdateAttackAbility(const List& list) {
  std::vector<Ref<ChatVisitorData>> updated;
  for (const auto& info : list) {
    if (const auto visitor = Model()->TryGetVisitor(info.user_id())) {
      visitor->IsVulnerable = info.may_be_attacked();
      updated.push_back(visitor);
    }
  }
  return updated;
}

void ChatController::HandleAttackAbilityChanged(const Shared<ProtoAttackabilityChangedEvt>& news) {
  for (const auto& visitor : UpdateAttackAbility(news->users())) {
    const auto room = Model()->CurrentRoom;
    if (room && std::ranges::count(visitor->Rooms, room->Key)) {
      Events()->UserUpdatedEvent(visitor);
    }
  }
}

// ---- Rooms.

void ChatController::HandleRightsChanged(const Shared<ProtoRightsChangedEvt>& news) {
  // The news is taken as the full list of rooms. With A and B open and rights for B and C, B gets
  // its new rights, C is added and A, which isn't mentioned, is removed.
  const auto model = Model();
  const auto events = Events();
  // A copy, since the model's own list changes below while this one is still needed.
  const auto before = model->GetRooms();
  std::vector<ChatRoomKey> granted;
  for (const RoomRight& right : news->rights()) {
    const ChatRoomKey& key = granted.emplace_back(right.room_key());
    if (const auto room = model->TryGetRoom(key)) {
      room->Rights = right.rights();
    } else if (auto row = DictExt::GetChatRoomDic(model->DictProvider()->D(), key.Type)) {
      const auto added = Make<ChatRoomData>(right, std::move(row));
      model->AddRoom(added);
      events->RoomAddedEvent(added);
    } else {
      Debug::LogWarning("There is no chat room of type {0}", key.Type);
    }
  }
  for (const auto& room : before) {
    if (!std::ranges::count(granted, room->Key)) {
      RemoveRoom(room);
    }
  }
  if (!model->CurrentRoom) {
    DefineCurrentRoom();
  }
}

void ChatController::RemoveRoom(const Ref<ChatRoomData>& room) {
  const auto model = Model();
  model->RemoveRoom(room);
  if (model->CurrentRoom == room) {
    SetCurrentRoom({});
  }
  // Room and visitor refer to each other, so the room's key must go from each visitor as well.
  for (const auto& visitor : std::exchange(room->Visitors, {})) {
    std::erase(visitor->Rooms, room->Key);
  }
  Events()->RoomRemovedEvent(room);
}

void ChatController::DefineCurrentRoom() {
  const auto& rooms = Model()->GetRooms();
  const auto row = DictExt::GetDefaultChatRoomDic(Model()->DictProvider()->D());
  if (!row) {
    Debug::LogWarning("Chat Default Room hs not set");
  }
  if (rooms.empty()) {
    Events()->NoJoinedRoomsEvent();
    return;
  }
  const auto found =
      std::ranges::find_if(rooms, [&](const auto& room) { return row && room->Key.Type == row->type(); });
  SetCurrentRoom(found == rooms.end() ? rooms.front() : *found);
}

void ChatController::SetRoom(const ChatRoomKey& key) {
  if (const auto room = Model()->TryGetRoom(key)) {
    SetCurrentRoom(room);
  }
}

void ChatController::SetCurrentRoom(const Ref<ChatRoomData>& room) {
  // A reference of its own, since the argument may point into the model's room list or at
  // CurrentRoom itself, which the exchange below overwrites.
  const Ref<ChatRoomData> next = room;
  const auto before = std::exchange(Model()->CurrentRoom, next);
  if (before == next) {
    return;
  }
  const auto name = [](const Ref<ChatRoomData>& each) {
    return each ? protocol::LogText(each->Key.ToMessage()) : "NA";
  };
  Debug::Log("Chat CurrentRoom Changed {0} => {1}", name(before), name(next));
  Events()->CurrentRoomChangedEvent();
  if (next && !next->IsReady) {
    RequestRoomInfo(next);
  }
}

void ChatController::RequestRoomInfo(const Ref<ChatRoomData>& room) {
  // Set before the answer arrives, so that leaving the room and coming back meanwhile doesn't
  // request it again. A refusal or a new login clears it.
  room->IsReady = true;
  AddRequestToken(_service->GetRoomInfo(room->Key.ToMessage()))
      ->AddResultHandler({this, &ChatController::HandleRoomInfo, room});
}

void ChatController::HandleRoomInfo(Answered<ProtoGetRoomInfoAns>& token, const Ref<ChatRoomData>& room) {
  const auto model = Model();
  const auto& answer = *token.Result();
  const bool isRefused = answer.error_code() < 0;
  if (isRefused) {
    room->IsReady = false;
    Debug::LogWarning("Chat. GetRoomInfo ErrorCode {0}", answer.error_code());
  }
  // While the request was under way the room may have been removed, or replaced by another object
  // with the same key. The answer is then dropped.
  if (model->TryGetRoom(room->Key) != room) {
    return;
  }
  // The authors of the lines come apart from the visitors of the room. They must be known before
  // AddHistory, as ParseMessage looks senders up by id.
  for (const ChatUserInfo& speaker : answer.message_users()) {
    GetVisitor(speaker);
  }
  // The answer replaces the visitors, so the old ones are unlinked before the new ones join. After
  // a refusal those already there stay.
  if (!isRefused) {
    for (const auto& visitor : std::exchange(room->Visitors, {})) {
      std::erase(visitor->Rooms, room->Key);
    }
  }
  for (const ChatUserInfo& user : answer.users()) {
    JoinUserToRoom(*room, user);
  }
  UpdateAttackAbility(answer.attackability());
  AddHistory(room, answer);
  if (!isRefused && room->Key.Type == RoomKey::COMPLAINTS_AGGREGATOR) {
    RequestAllComplaints();
  }
  if (model->CurrentRoom == room) {
    Events()->CurrentRoomReadyEvent();
  }
  ManageMaxMessages(*room);

  // A text whose fate was lost with the connection is settled here, by the answer for the current
  // room, and only once. It is looked for among the player's own lines by its MessageText, since
  // that is what TrySendMessage sent, not the whole typed text. If it isn't found, the typed text
  // goes back through MessageRefusedEvent.
  const std::string unheard = model->CurrentRoom == room ? std::exchange(_unheard, {}) : std::string();
  const auto isSaid = [&](const auto& item) {
    auto& message = item->MessageData->UserMessage();
    return message.IsOwn() &&
           message.SourceMessage->text() == InputMessage(unheard, CurrentNicks()).MessageText;
  };
  if (!unheard.empty() && std::ranges::none_of(room->Messages, isSaid)) {
    Events()->MessageRefusedEvent(unheard);
  }
}

// ---- Messages.

Ref<ChatUserMessageData> ChatController::ParseMessage(const ChatMessage& source) const {
  const auto model = Model();
  auto message = Make<ChatUserMessageData>(source, model->ChatUser, model->MessagePresenter());
  // A broadcast is left without a sender. In other lines an unknown author is replaced by
  // DefaultVisitorData, while an unknown addressee stays empty.
  if (source.type() != ChatMessage::BROADCAST) {
    const auto sender = model->TryGetVisitor(source.user_id_addressed_from());
    message->Sender = sender ? sender : model->DefaultVisitorData;
  }
  message->Addressee = model->TryGetVisitor(source.user_id_addressed_to());
  return message;
}

void ChatController::AddHistory(const Ref<ChatRoomData>& room, const ProtoGetRoomInfoAns& answer) {
  auto& messages = room->Messages;
  for (const ChatMessage& line : answer.last_public_messages()) {
    // Lines the room already has are recognised by id. An id of 0 identifies nothing, so such
    // lines aren't compared.
    if (line.message_id() != 0 && room->TryGetMessage(line.message_id())) {
      continue;
    }
    const auto item = Make<ChatMessageItem>(room, ParseMessage(line));
    // History doesn't count as unread, so NotViewedMessagesCount stays as it is.
    item->IsViewed = true;
    const auto isLater = [&](const auto& other) {
      return other->MessageData->UserMessage().Timestamp() > line.timestamp();
    };
    auto place = messages.end();
    // Walks back from the end past later lines, which keeps the list in order of time. With lines
    // at 10, 20 and 40, a new one at 20 goes behind the existing 20 and before the 40.
    while (place != messages.begin() && isLater(*std::prev(place))) {
      --place;
    }
    messages.insert(place, item);
  }
}

Ref<ChatMessageItem> ChatController::AddMessage(const Ref<ChatRoomData>& room,
                                                const Ref<ChatMessageData>& message) {
  const auto item = Make<ChatMessageItem>(room, message);
  room->Messages.push_back(item);
  ++room->NotViewedMessagesCount;
  TellNotViewed();
  return item;
}

void ChatController::HandleNewMessage(const Shared<ProtoChatMessageEvt>& news) {
  const auto room = Model()->TryGetRoom(ChatRoomKey(news->room_key()));
  if (!room) {
    Debug::LogWarning("A chat message for a room that isn't open");
    return;
  }
  const ChatMessage& source = news->msg();
  // A line that is already there isn't added again. A broadcast with a known id brings new wording
  // for the same line, so its text is replaced; a repeat of another type is ignored.
  if (const auto known = source.message_id() ? room->TryGetMessage(source.message_id()) : nullptr) {
    if (source.type() == ChatMessage::BROADCAST) {
      known->MessageData->UserMessage().SetText(source.text());
      Events()->MessageContentUpdatedEvent(known);
    }
    return;
  }
  const auto message = ParseMessage(source);
  const auto item = AddMessage(room, message);
  // Trimming comes before the notice, so the UI hears of the removed lines first and isn't told of
  // a new line that was trimmed away at once.
  ManageMaxMessages(*room);
  if (Model()->CurrentRoom == room) {
    NotifyMessageReceived(item);
  }
  if (source.type() == ChatMessage::PRIVATE && message->IsPersonal() && !message->IsOwn()) {
    Events()->PrivateMessageReceivedEvent(item);
  }
}

void ChatController::HandleMessageRemoved(const Shared<ProtoRemoveMessageEvt>& news) {
  const auto room = Model()->TryGetRoom(ChatRoomKey(news->room_key()));
  const auto item = room && news->message_id() ? room->TryGetMessage(news->message_id()) : nullptr;
  if (item) {
    RemoveMessages(*room, {item});
  }
}

void ChatController::ManageMaxMessages(ChatRoomData& room) {
  const size_t count = room.Messages.size();
  const size_t max = room.RoomDic->max_messages_count();
  if (count > max) {
    const auto begin = room.Messages.begin();
    // The oldest lines are at the front: with 53 lines and a limit of 50 the first three go. They
    // are copied into a list of their own, since RemoveMessages erases from room.Messages and
    // still reads the items afterwards.
    RemoveMessages(room, ChatMessageItems(begin, begin + static_cast<std::ptrdiff_t>(count - max)));
  }
}

void ChatController::RemoveMessages(ChatRoomData& room, const ChatMessageItems& items) {
  std::erase_if(room.Messages, [&](const auto& item) { return std::ranges::count(items, item) > 0; });
  // Unread items are marked as viewed while they are counted, so each lowers the room's count
  // once, and a later SetMessageAsViewed on a removed line changes nothing.
  const auto notViewed = std::ranges::count(items, false, [](const auto& item) {
    // Nobody will see it any more.
    return std::exchange(item->IsViewed, true);
  });
  if (notViewed > 0) {
    room.NotViewedMessagesCount -= static_cast<int32_t>(notViewed);
    TellNotViewed();
  }
  if (!items.empty() && Model()->CurrentRoom == &room) {
    Events()->MessagesRemovedEvent(items);
  }
}

void ChatController::SetMessageAsViewed(ChatMessageItem& item) {
  const Ref<ChatRoomData> room = item.Room;
  if (room && !std::exchange(item.IsViewed, true)) {
    --room->NotViewedMessagesCount;
    TellNotViewed();
  }
}

NotViewedMessagesInfoData ChatController::GetNotViewedMessageCount() const {
  NotViewedMessagesInfoData info;
  // CountByRoomIndex follows the order of GetRooms, so an index in it means the room at the same
  // place in that list.
  for (const auto& room : Model()->GetRooms()) {
    info.CountByRoomIndex.push_back(room->NotViewedMessagesCount);
    info.TotalCount += room->NotViewedMessagesCount;
  }
  return info;
}

bool ChatController::IsShown(const ChatMessageItem& item) const {
  if (Model()->CurrentMessagesState == PrivateOrAllMessagesStates::ALL) {
    return true;
  }
  // In the private mode only user lines for which IsPersonal holds are shown; a message of another
  // kind fails the cast and is hidden.
  const auto message = As<ChatUserMessageData>(item.MessageData);
  return message && message->IsPersonal();
}

ChatMessageItems ChatController::GetCurrentRoomMessages() const {
  ChatMessageItems items;
  if (const auto room = Model()->CurrentRoom) {
    std::ranges::copy_if(room->Messages, std::back_inserter(items),
                         [&](const auto& item) { return IsShown(*item); });
  }
  return items;
}

void ChatController::NotifyMessageReceived(const Ref<ChatMessageItem>& item) {
  const Ref<ChatRoomData> room = item->Room;
  // A room may keep nothing.
  if (IsShown(*item) && !room->Messages.empty() && room->Messages.back() == item) {
    Events()->MessageReceivedEvent(item);
  }
}

// ---- Writing.

std::vector<std::string> ChatController::CurrentNicks() const {
  std::vector<std::string> nicks;
  if (const auto room = Model()->CurrentRoom) {
    std::ranges::transform(room->Visitors, std::back_inserter(nicks),
                           [](const auto& visitor) { return visitor->Nick(); });
  }
  return nicks;
}

bool ChatController::TrySendMessage(const std::string& text) {
  const auto model = Model();
  const auto room = model->CurrentRoom;
  const InputMessage message(text, CurrentNicks());
  if (!room || model->ChatUser->IsBanned() || (message.MessageText.empty() && message.UserNick.empty())) {
    return false;
  }
  const auto addressee = message.UserNick.empty() ? nullptr : room->TryGetVisitor(message.UserNick);
  // This check comes before the one for empty text, so a nick with nothing after it still brings
  // the toast when its owner isn't in the room.
  if (!message.UserNick.empty() && !addressee) {
    IApp::Instance().ToastController().Show(
        ToastTheme::Chat,
        FillText(GetValue("CHAT/CHAT_USER_IS_OFFLINE"), {{"nick", EscapeMarkup(message.UserNick)}}));
    return false;
  }
  if (message.MessageText.empty()) {
    return false;
  }
  const uint64_t addresseeId = addressee ? addressee->UserId() : 0;
  // The whole typed text is kept, not just MessageText, so that it can be given back if it is
  // refused or lost. It is set before the request, so a drop that follows finds it.
  _sending = text;
  AddRequestToken(
      _service->SendMessage(room->Key.ToMessage(), message.MessageText, message.MessageType, addresseeId))
      ->AddResultHandler({this, &ChatController::HandleMessageSent, room, text});
  EventBus::Instance().ChatScope->SendMessageEvent.Publish([&](auto& args) {
    args.Room = room;
    args.Text = message.MessageText;
    args.MessageType = message.MessageType;
    args.ToUserId = addresseeId;
  });
  return true;
}

void ChatController::HandleMessageSent(Answered<ProtoSendMessageAns>& token, const Ref<ChatRoomData>& room,
                                       const std::string& text) {
  // Another line may have been sent before this answer came. _sending then holds the newer text
  // and must stay.
  if (_sending == text) {
    _sending.clear();
  }
  if (HandleErrorChain(token.Result()->error_code(),
                       ExpectedChatSendMessageErrors(room->RoomDic->min_message_interval()))) {
    Events()->MessageRefusedEvent(text);
  }
}

void ChatController::StartWriteMessage(const ChatVisitorData& visitor) {
  Events()->StartWriteMessageToUserEvent(InputMessage(ChatMessage::PUBLIC, visitor.Nick(), ""));
}
void ChatController::StartWritePrivateMessage(const ChatVisitorData& visitor) {
  Events()->StartWriteMessageToUserEvent(InputMessage(ChatMessage::PRIVATE, visitor.Nick(), ""));
}

void ChatController::SetCurrentMiniChatViewState(MiniChatButtonStates state) {
  if (std::exchange(Model()->CurrentMiniChatViewState, state) == state) {
    return;
  }
  const bool isOpen = state == MiniChatButtonStates::EXPAND;
  IApp::Instance().ToastController().Show(ToastTheme::Chat,
                                          GetValue(isOpen ? "CHAT/TURN_ON_MINI_CHAT_VIEW_EXPAND_TOAST"
                                                          : "CHAT/TURN_ON_MINI_CHAT_VIEW_ROLLED_UP_TOAST"));
  Events()->SwitchMiniChatViewEvent(state);
}

}  // namespace chat
