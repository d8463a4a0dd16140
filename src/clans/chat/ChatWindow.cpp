/*
 * Opens the chat window if the running game has a chat, and then gives its view a mediator built
 * from that chat's model, events and controller.
 */
#include "clans/chat/ChatWindow.h"

#include "clans/chat/Chats.h"
#include "clans/chat/ChatViewMediator.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "ui/windows/PopupController.h"

COMPONENT(chat::ChatWindow);

namespace chat {

Ref<ChatWindow> ChatWindow::Show() {
  const auto chats = Game::Find<Chats>();
  return chats && chats->Controller()
             ? IApp::Instance().PopupController().Show<ChatWindow>(Make<ChatWindowArgs>())
             : Ref<ChatWindow>();
}

void ChatWindow::OnShow(ChatWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  // Relies on the check made in Show: the controller is used at once, so the chat must already be
  // built.
  const auto controller = Game::Instance()->Get<Chats>()->Controller();
  Own(Make<ChatViewMediator>(_view, controller->Model(), controller->Events(), controller));
}

}  // namespace chat
