/*
 * Declares the window that holds the chat's view; callers open it through the static Show, and
 * OnShow then connects the view with the chat.
 */
#pragma once

#include "clans/chat/ChatView.h"
#include "ui/windows/ClosableBaseWindow.h"

namespace chat {

class ChatWindowArgs final : public BaseWindowArgs {};

class ChatWindow final : public WindowWhitCloseButton<ChatWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Chat/ChatWindow";

  /// Nothing in a game without a chat.
  static Ref<ChatWindow> Show();

 private:
  void OnShow(ChatWindowArgs& args) override;

  Authored<ChatView> _view{"_view"};
};

}  // namespace chat
