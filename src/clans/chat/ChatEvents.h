#pragma once

#include "clans/chat/ChatData.h"
#include "clans/chat/ChatStates.h"
#include "framework/AbstractMVCEvents.h"

namespace chat {

class InputMessage;

/// How many messages the player has not seen, in all rooms and in each, in the order of the rooms.
struct NotViewedMessagesInfoData {
  int32_t TotalCount = 0;
  std::vector<int32_t> CountByRoomIndex;
};

class ChatEvents final : public AbstractMVCEvents {
 public:
  /// Somebody's record has changed, maybe with a ban.
  Event<Ref<ChatVisitorData>> UserUpdatedEvent;
  // Of the current room, while it is shown who is there.
  Event<Ref<ChatVisitorData>> UserJoinedEvent;
  Event<Ref<ChatVisitorData>> UserLeftEvent;
  // While the favourites are shown.
  Event<Ref<ChatVisitorData>> ContactAddedEvent;
  Event<Ref<ChatVisitorData>> ContactRemovedEvent;
  Event<> ContactListReceivedEvent;

  /// The administration has put it into other words.
  Event<Ref<ChatMessageItem>> MessageContentUpdatedEvent;
  /// A new line of the current room that is to be shown.
  Event<Ref<ChatMessageItem>> MessageReceivedEvent;
  /// Somebody whispers to the player, in whichever room.
  Event<Ref<ChatMessageItem>> PrivateMessageReceivedEvent;
  /// From the current room.
  Event<const ChatMessageItems&> MessagesRemovedEvent;
  /// What the player has written was not said; with his words.
  Event<const std::string&> MessageRefusedEvent;
  Event<const NotViewedMessagesInfoData&> NotViewedMessageCountChangedEvent;

  Event<Ref<ChatRoomData>> RoomRemovedEvent;
  Event<Ref<ChatRoomData>> RoomAddedEvent;
  Event<> CurrentRoomChangedEvent;
  /// What was said in it has arrived.
  Event<> CurrentRoomReadyEvent;
  /// No room is open to the player.
  Event<> NoJoinedRoomsEvent;

  Event<MiniChatButtonStates> SwitchMiniChatViewEvent;
  /// The player wants to write to somebody.
  Event<const InputMessage&> StartWriteMessageToUserEvent;
};

}  // namespace chat
