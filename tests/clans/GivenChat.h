/*
 * Runs the chat feature on a scripted connection. The constructor starts the controller and
 * answers its opening requests until the player stands in the town square with everybody in
 * `people`. After that, tests raise the server's news on `service`, with `Grant` for rooms and
 * `Hear` for messages, and look at the outcome in the model or through the events.
 */
#pragma once

#include "clans/chat/ChatController.h"
#include "clans/chat/ChatMsgPresenter.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Feature.h"
#include "framework/EventBus.h"
#include "net/services/ChatService.h"
#include "net/services/MainService.h"
#include "protocol/ModChat.pb.h"
#include "tests/net/ScriptedConnection.h"

/// The chat without a server: its user tells the news and answers. Lumi, 1, is in the town square, with
/// others from 2 on.
class GivenChat {
 public:
  using Message = protocol::chat::ChatMessage;
  using Room = protocol::chat::RoomKey;

  // The first of `people` is the player, so the list can't be empty. The answers below read it by
  // reference and must be filled in before the constructor returns.
  GivenChat(Ref<IDictProvider> dicts, const std::vector<protocol::chat::ChatUserInfo>& people) {
    using namespace protocol::chat;
    cache = Make<UserCacheBasicInfo>(1000.0f, dicts, ServiceFactory::GetService<MainService>());
    const auto user = cache->GetData(std::make_shared<protocol::UserInfo>(people[0].user_info()));
    const auto presenter =
        Make<chat::ChatMsgPresenter>(chat::ChatMsgPresenter::ReadSmiles(*dicts->D()),
                                     chat::ChatMsgPresenter::Phrases{"to", "Administration", " (private)"});
    feature.Build(Make<chat::ChatModel>(user, dicts, cache, presenter));
    // The controller has to run before anything can be answered, as the answers belong to requests
    // it makes.
    feature.Controller->Run();
    line->Answer<ProtoGetChatInfoAns>([&](auto& answer) { *answer.mutable_user_info() = people[0]; });
    line->Answer<ProtoGetContactListAns>([](auto&) {});
    // The room's own answer comes after this, because the room is first opened by the grant.
    Grant({Room::LOCATION_ROOM});
    line->Answer<ProtoGetRoomInfoAns>(
        [&](auto& answer) { answer.mutable_users()->Add(people.begin(), people.end()); });
  }
  GivenChat(const GivenChat&) = delete;
  ~GivenChat() {
    // The feature ends before the cache it was built on.
    feature.End();
    cache->Dispose();
  }

  // Static, so that the list of people can be put together before there is a chat to pass it to.
  static protocol::chat::ChatUserInfo Person(uint64_t id, const std::string& nick, uint32_t flags = 0) {
    protocol::chat::ChatUserInfo info;
    info.mutable_user_info()->set_user_id(id);
    info.mutable_user_info()->set_nick(nick);
    info.set_flags(flags);
    return info;
  }
  /// These rooms are open from now on, and no others.
  void Grant(const std::vector<Room::ChatRoomTypes>& rooms) {
    // The news lists all rights at once, so a room left out is closed, and an empty list closes
    // every one.
    const auto news = std::make_shared<protocol::chat::ProtoRightsChangedEvt>();
    for (const auto type : rooms) {
      news->add_rights()->mutable_room_key()->set_type(type);
      // `rbegin` is the entry added just above. The value sets the lowest twelve bits.
      news->mutable_rights()->rbegin()->set_rights(0xFFF);
    }
    service->RightsChangedEvent(news);
  }
  static Message Line(uint32_t id, uint64_t from, const std::string& text, uint64_t to = 0,
                      Message::ChatMessageTypes type = Message::PUBLIC) {
    Message message;
    message.set_message_id(id);
    message.set_type(type);
    message.set_text(text);
    message.set_user_id_addressed_from(from);
    message.set_user_id_addressed_to(to);
    // Grows with the id, so order by id and order by time agree: message 3 has 3000. Ids above
    // 4294967 would overflow 32 bits and break that.
    message.set_timestamp(id * 1000);
    return message;
  }
  // Goes the way of a message pushed by the server. Nothing is checked here, so a repeated id or a
  // room not granted is passed on as it is.
  void Hear(const Message& message, Room::ChatRoomTypes room = Room::LOCATION_ROOM) {
    const auto news = std::make_shared<protocol::chat::ProtoChatMessageEvt>();
    news->mutable_room_key()->set_type(room);
    *news->mutable_msg() = message;
    service->NewMessageEvent(news);
  }

  Ref<chat::ChatModel> Model() const { return feature.Model; }
  Ref<chat::ChatEvents> Events() const { return feature.Events; }
  Ref<chat::ChatController> Controller() const { return feature.Controller; }

  const Ref<EventBus> bus = Make<EventBus>();
  const Ref<ScriptedConnection> line = Make<ScriptedConnection>();
  // Must stand before `service`, which is fetched through a static call and needs a factory to be
  // there already.
  ServiceFactory factory{line, Make<AppScope>()};
  const Ref<ChatService> service = ServiceFactory::GetService<ChatService>();
  // Filled in the constructor's body, where the player's data and the tables are at hand.
  Ref<UserCacheBasicInfo> cache;
  Feature<chat::ChatModel, chat::ChatEvents, chat::ChatController> feature;
};
