#pragma once

#include "clans/chat/ChatController.h"
#include "views/players/UserMenu.h"

namespace chat {

/// Opens a player's menu from within the chat, which adds what can be done there.
class ChatMenuContext final : public UserMenuContext {
 public:
  /// `messageItem`: the line by which it was opened; none from the list of visitors.
  ChatMenuContext(const Ref<ChatVisitorData>& visitor, Ref<ChatMessageItem> messageItem,
                  Ref<ChatController> controller)
      : UserMenuContext(visitor->User),
        Visitor(visitor),
        MessageItem(std::move(messageItem)),
        Controller(std::move(controller)) {}

  const Ref<ChatVisitorData> Visitor;
  const Ref<ChatMessageItem> MessageItem;
  const Ref<ChatController> Controller;
};

}  // namespace chat
