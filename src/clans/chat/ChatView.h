/*
 * Declares the chat window as a set of widgets with little logic of its own. The owner reaches the
 * widgets through the accessors, hands in visitors and the ban, and listens to SendMessageEvent.
 * What goes on within the window, such as smiles, sorting, searching and the flash for a refused
 * letter, is handled by the private methods. The window keeps its own copy of the visitors, so
 * that it can sort and filter them again without asking.
 */
#pragma once

#include "clans/chat/ChatStates.h"
#include "clans/chat/MessagesListAdapter.h"
#include "clans/chat/RoomVisitorsList.h"
#include "clans/chat/SmilesView.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/elements/Buttons.h"
#include "ui/inputs/PatternTextInput.h"
#include "ui/inputs/ValueInputs.h"
#include "ui/progress/BacktimeView.h"
#include "ui/tabs/TabBar.h"
#include "views/players/PlayersFinder.h"

namespace chat {

/// What is in the chat's window: rooms, messages, who is there, and what the player types.
class ChatView final : public ComponentWithStates<ChatViewStates> {
 public:
  TabBar& RoomsTabBar() const { return *_roomsTabBar; }
  SelectedButton& PrivateMessagesButton() const { return *_privateMessagesButton; }
  SelectedButton& RoomVisitorsOrContactsButton() const { return *_roomVisitorsOrContactsButton; }
  SelectedButton& MiniChatViewSwitchButton() const { return *_miniChatViewSwitchButton; }
  PatternTextInput& MessageTextInput() const { return *_messageTextInput; }
  ChatRoomVisitorsListAdapter& VisitorsList() const { return *_visitorsList; }
  MessagesListAdapter& MessagesList() const { return *_messagesList; }
  // The type needs its namespace, because inside the class the plain name means this method.
  chat::SmilesView& SmilesView() const { return *_smilesView; }

  /// In place of the input; none brings that back.
  void SetBan(const Ref<ChatBanData>& ban);
  /// As far as the search and the order say; moderators stand first.
  void SetVisitors(std::vector<Ref<ChatVisitorData>> visitors);
  // Takes out one visitor without sorting or filtering the others again.
  void RemoveVisitor(const Ref<ChatVisitorData>& visitor);
  void CloseSmilePanel() { ShowSmiles(false); }

  /// The player wants to say what he has typed.
  Event<> SendMessageEvent;

  void Awake() override;
  void OnDestroy() override;

 private:
  // Serves both the button and the input's submit. The event carries no text; the listener reads
  // it from MessageTextInput and also empties it.
  void HandleSend() { SendMessageEvent(); }
  void HandleInputStatus(bool isValid);
  void ShowSmiles(bool isShown);
  // Follows the button's own state, so the panel is open just when the button is selected.
  void HandleSmilesButton(SelectedButton& button, PointerData&) { ShowSmiles(button.Selected()); }
  void InsertSmile(const protocol::dic::ChatSmileDic& smile);
  // Needed when the visitors or the chosen order change; ends with ShowVisitors.
  void SortVisitors();
  // Runs on each change of the search text and uses the order already in _finder, so typing
  // doesn't sort again.
  void ShowVisitors() { _visitorsList->SetItems(_finder.Find(_roomVisitorsSearchInputField->FilterValue())); }

  Authored<TabBar> _roomsTabBar{"_roomsTabBar"};
  Authored<Button> _sendMessageButton{"_sendMessageButton"};
  Authored<SelectedButton> _privateMessagesButton{"_privateMessagesButton"};
  Authored<SelectedButton> _smilesButton{"_smilesButton"};
  Authored<SelectedButton> _roomVisitorsOrContactsButton{"_roomVisitorsOrContactsButton"};
  Authored<SelectedButton> _miniChatViewSwitchButton{"_miniChatViewSwitchButton"};
  Authored<PatternTextInput> _messageTextInput{"_messageTextInput"};
  /// Lies over the input when a letter is refused.
  Authored<CanvasGroup> _refusal{"_refusal"};
  Authored<SearchInput> _roomVisitorsSearchInputField{"_roomVisitorsSearchInputField"};
  Authored<ChatRoomVisitorsListAdapter> _visitorsList{"_visitorsList"};
  Authored<PlayersSort> _visitorsSortControl{"_visitorsSortControl"};
  Authored<MessagesListAdapter> _messagesList{"_messagesList"};
  Authored<chat::SmilesView> _smilesView{"_smilesView"};
  Authored<SceneObject> _inputRow{"_inputRow"};
  Authored<SceneObject> _banStub{"_banStub"};
  Authored<Text> _banTitle{"_banTitle"};
  Authored<AbstractBacktimeView> _banBacktime{"_banBacktime"};
  // The visitors as they were handed in, kept for sorting them anew.
  std::vector<Ref<ChatVisitorData>> _visitors;
  // The same visitors in order, moderators first; the search picks from these.
  PlayersFinder<Ref<ChatVisitorData>> _finder;
};

}  // namespace chat
