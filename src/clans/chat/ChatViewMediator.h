/*
 * Ties the chat's view to its model, events and controller, and reacts both to what happens in the
 * room and to what the player presses. The handlers written out here only pass things on: a viewed
 * message goes to the controller, a visitor who left goes to the view, and a clicked visitor goes
 * to the context menu.
 */
#pragma once

#include "clans/chat/ChatController.h"
#include "clans/chat/ChatView.h"
#include "framework/AbstractViewMediator.h"

namespace chat {

class ChatViewMediator final
    : public AbstractCozyViewMediator<ChatModel, ChatEvents, ChatController, ChatView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<ChatView>& view) override;

  void ShowTabs();
  void SelectTab();
  void ShowCounts(const NotViewedMessagesInfoData& counts);
  void ShowRoom();
  void ShowMessages();
  void ShowVisitors();
  void ShowBan();

  void HandleMessagesRemoved(const ChatMessageItems& items);
  void HandleMessageViewed(Ref<ChatMessageItem> item) { Controller()->SetMessageAsViewed(*item); }
  void HandleUserUpdated(Ref<ChatVisitorData> visitor);
  void HandleVisitorLeft(Ref<ChatVisitorData> visitor) { View()->RemoveVisitor(visitor); }
  void HandleRefused(const std::string& text);
  void WriteTo(const InputMessage& message);

  void HandleRoomChosen();
  void HandleSend();
  void HandleVisitorsButton();
  void HandlePrivateMessagesButton();
  void HandleMiniChatButton();
  // A click on a visitor has no message behind it, so an empty item goes along.
  // ShowVisitorContextMenu and MakeContext therefore have to accept a null item.
  void HandleVisitorClicked(Ref<ChatVisitorData> visitor) { ShowVisitorContextMenu(visitor, {}); }
  void ShowVisitorContextMenu(Ref<ChatVisitorData> visitor, Ref<ChatMessageItem> item);
  Ref<UserMenuContext> MakeContext(const Ref<ChatVisitorData>& visitor,
                                   const Ref<ChatMessageItem>& item) const;
  void ConfirmDeletion(Ref<ChatMessageItem> item);

  /// For which the player has typed what stands in the field.
  std::optional<ChatRoomKey> _lastRoom;
};

}  // namespace chat
