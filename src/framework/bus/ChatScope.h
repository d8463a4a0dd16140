/*
 * Declares one event for a sent message, which carries the room, the text, the message type and
 * the addressee's id.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The chat.
class ChatScope final : public AbstractEventBusScope {
 public:
  struct ChatEventArgs : BaseEventBusEventArgs {
    Ref<chat::ChatRoomData> Room;
    std::string Text;
    protocol::chat::ChatMessage_ChatMessageTypes MessageType{};
    uint64_t ToUserId = 0;  // the addressee
  };

  BusEvent<ChatEventArgs> SendMessageEvent{this};
};
