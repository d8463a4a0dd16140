/*
 * Joins the chat's window to its model and controller. SetupView subscribes to the events of both
 * sides and then draws the first state. Model events lead to the Show methods, which read the
 * model anew instead of keeping copies; the player's actions go to the controller, and mostly come
 * back as events that redraw. Only _lastRoom is remembered here, to tell whether the typed text
 * still has its room.
 */
#include "clans/chat/ChatViewMediator.h"

#include <algorithm>

#include "clans/chat/ChatMenu.h"
#include "clans/chat/ChatTexts.h"
#include "clans/chat/InputMessage.h"
#include "data/rows/DicEventsExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Input.h"
#include "engine/ui/TextField.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicEvents.pb.h"
#include "ui/canvas/ContextMenu.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/DialogWindow.h"

namespace chat {

using GameLocalization::GetValue;

namespace {

void Toast(const char* key) { IApp::Instance().ToastController().Show(ToastTheme::Chat, GetValue(key)); }

}  // namespace

// The subscriptions come first and the drawing last, when limits, pattern and buttons are set as
// the model says.
void ChatViewMediator::SetupView(const Ref<ChatView>& view) {
  using Self = ChatViewMediator;
  const auto model = Model();
  const auto events = Events();
  Listen(events, &ChatEvents::RoomAddedEvent, {this, &Self::ShowTabs});
  Listen(events, &ChatEvents::RoomRemovedEvent, {this, &Self::ShowTabs});
  Listen(events, &ChatEvents::CurrentRoomChangedEvent, {this, &Self::ShowRoom});
  Listen(events, &ChatEvents::CurrentRoomReadyEvent, {this, &Self::ShowRoom});
  Listen(events, &ChatEvents::UserJoinedEvent, {this, &Self::ShowVisitors});
  Listen(events, &ChatEvents::ContactAddedEvent, {this, &Self::ShowVisitors});
  Listen(events, &ChatEvents::ContactListReceivedEvent, {this, &Self::ShowVisitors});
  Listen(events, &ChatEvents::UserLeftEvent, {this, &Self::HandleVisitorLeft});
  Listen(events, &ChatEvents::ContactRemovedEvent, {this, &Self::HandleVisitorLeft});
  Listen(events, &ChatEvents::UserUpdatedEvent, {this, &Self::HandleUserUpdated});
  // Goes straight to the list, so whoever raises this event has to do so for the open room only,
  // as ChatController does for complaints.
  Listen(events, &ChatEvents::MessageReceivedEvent, {&view->MessagesList(), &MessagesListAdapter::AddItem});
  Listen(events, &ChatEvents::MessageContentUpdatedEvent,
         {&view->MessagesList(), &MessagesListAdapter::UpdateItem});
  Listen(events, &ChatEvents::MessagesRemovedEvent, {this, &Self::HandleMessagesRemoved});
  Listen(events, &ChatEvents::MessageRefusedEvent, {this, &Self::HandleRefused});
  Listen(events, &ChatEvents::StartWriteMessageToUserEvent, {this, &Self::WriteTo});
  Listen(events, &ChatEvents::NotViewedMessageCountChangedEvent, {this, &Self::ShowCounts});

  Listen(view, &ChatView::SendMessageEvent, {this, &Self::HandleSend});
  Listen(view->RoomsTabBar(), &TabBar::ChangeEvent, {this, &Self::HandleRoomChosen});
  Listen(view->PrivateMessagesButton(), &SelectedButton::ClickEvent,
         {this, &Self::HandlePrivateMessagesButton});
  Listen(view->RoomVisitorsOrContactsButton(), &SelectedButton::ClickEvent,
         {this, &Self::HandleVisitorsButton});
  Listen(view->MiniChatViewSwitchButton(), &SelectedButton::ClickEvent, {this, &Self::HandleMiniChatButton});
  Listen(view->VisitorsList(), &ChatRoomVisitorsListAdapter::ItemClickedEvent,
         {this, &Self::HandleVisitorClicked});
  Listen(view->MessagesList(), &MessagesListAdapter::MessageHasBeenViewedEvent,
         {this, &Self::HandleMessageViewed});
  Listen(view->MessagesList(), &MessagesListAdapter::MessageDeleteRequestEvent,
         {this, &Self::ConfirmDeletion});
  Listen(view->MessagesList(), &MessagesListAdapter::ClickOnVisitorEvent,
         {this, &Self::ShowVisitorContextMenu});
  // Set before ShowRoom fills the two lists at the end.
  view->MessagesList().MakeContext = {this, &Self::MakeContext};
  view->VisitorsList().MakeContext = {this, &Self::MakeContext};

  view->SmilesView().SetSmiles(model->DictProvider()->D());
  view->RoomVisitorsOrContactsButton().SetSelected(model->CurrentUIVisitorsState ==
                                                   RoomVisitorsOrContactsStates::CONTACTS);
  view->MiniChatViewSwitchButton().SetSelected(model->CurrentMiniChatViewState ==
                                               MiniChatButtonStates::EXPAND);
  view->PrivateMessagesButton().SetSelected(model->CurrentMessagesState ==
                                            PrivateOrAllMessagesStates::PRIVATE);
  PatternTextInput& input = view->MessageTextInput();
  input.Input().SetCharacterLimit(model->MaxMessageSize());
  input.SetPattern(model->MessagePatterString());
  input.SetStatus(true);
  ShowTabs();
  ShowRoom();
}

// ---- What is shown.

void ChatViewMediator::ShowTabs() {
  const auto& rooms = Model()->GetRooms();
  // CountByRoomIndex runs parallel to GetRooms, so both have to be in the same order and of the
  // same length here.
  const auto counts = Controller()->GetNotViewedMessageCount();
  std::vector<Ref<TabBarItemData<Ref<ChatRoomData>>>> tabs;
  for (size_t i = 0; i < rooms.size(); ++i) {
    tabs.push_back(
        Make<TabBarItemData<Ref<ChatRoomData>>>(ChatRoomDicExt::GetTitle(*rooms[i]->RoomDic), rooms[i]));
    tabs.back()->SetCount(counts.CountByRoomIndex[i]);
  }
  View()->RoomsTabBar().Init(tabs);
  // Init has put in new tabs, so the open room has to be selected again.
  SelectTab();
}

void ChatViewMediator::SelectTab() {
  const auto& rooms = Model()->GetRooms();
  const auto place = std::ranges::find(rooms, Model()->CurrentRoom);
  // Without an open room, or with one that isn't listed, the tab bar is left alone.
  if (place != rooms.end()) {
    View()->RoomsTabBar().SelectByIndex(static_cast<int>(place - rooms.begin()), true);
  }
}

void ChatViewMediator::ShowCounts(const NotViewedMessagesInfoData& counts) {
  const TabBar& tabs = View()->RoomsTabBar();
  for (size_t i = 0; i < counts.CountByRoomIndex.size(); ++i) {
    const int index = static_cast<int>(i);
    // The counts may come for rooms that have no tab yet; those are passed over.
    if (const auto tab = tabs.GetItem(index)) {
      // The open room is being read, so its tab shows none: counts of 2 and 5 with the second tab
      // selected give 2 and 0.
      tab->SetCount(index == tabs.SelectedIndex() ? 0 : counts.CountByRoomIndex[i]);
    }
  }
}

void ChatViewMediator::ShowRoom() {
  const auto model = Model();
  const auto view = View();
  const auto room = model->CurrentRoom;
  // While no room is open _lastRoom keeps its value. If room A goes, nothing is open for a moment
  // and then B opens, A is still compared and the text is cleared. Changing between rooms that
  // both exist keeps it.
  if (room) {
    // What was typed for a room that is gone isn't for everybody else.
    const auto isLast = [&](const Ref<ChatRoomData>& each) { return each->Key == *_lastRoom; };
    // _lastRoom is tested first, because isLast reads through it and it is empty before the first
    // room.
    if (_lastRoom && std::ranges::none_of(model->GetRooms(), isLast)) {
      view->MessageTextInput().Input().SetText("");
    }
    _lastRoom = room->Key;
  }
  SelectTab();
  // No open room counts as DEFAULT, with an empty list of visitors.
  view->SetCurrentState(room && room->Key == ChatModel::COMPLAINTS_ROOM
                            ? ChatViewStates::COMPLAINTS_AGGREGATOR
                            : ChatViewStates::DEFAULT);
  ShowVisitors();
  ShowMessages();
  ShowBan();
}

void ChatViewMediator::ShowMessages() {
  View()->MessagesList().SetItems(Controller()->GetCurrentRoomMessages());
}

void ChatViewMediator::ShowVisitors() {
  const auto model = Model();
  // The view takes its vector by value, so ordering it there leaves the model's lists as they are.
  if (model->CurrentUIVisitorsState == RoomVisitorsOrContactsStates::CONTACTS) {
    View()->SetVisitors(model->Favorites);
  } else {
    View()->SetVisitors(model->CurrentRoom ? model->CurrentRoom->Visitors
                                           : std::vector<Ref<ChatVisitorData>>());
  }
}

void ChatViewMediator::ShowBan() {
  const auto user = Model()->ChatUser;
  // Before the player's own data is there he counts as not banned.
  View()->SetBan(user ? user->BanData : nullptr);
}

void ChatViewMediator::HandleMessagesRemoved(const ChatMessageItems& items) {
  for (const auto& item : items) {
    View()->MessagesList().RemoveItem(item);
  }
}

void ChatViewMediator::HandleUserUpdated(Ref<ChatVisitorData> visitor) {
  View()->VisitorsList().UpdateItem(visitor);
  // A change of another player touches only his line in the list; the player's own may bring or
  // end a ban.
  if (visitor == Model()->ChatUser) {
    ShowBan();
    // Moderators have a button more in each line.
    View()->MessagesList().Refresh();
  }
}

// ---- What the player types.

void ChatViewMediator::HandleSend() {
  TextField& input = View()->MessageTextInput().Input();
  // If the message isn't accepted, the text and the smile panel stay, so that he can correct it.
  // The input gets the focus back either way.
  if (Controller()->TrySendMessage(input.GetText())) {
    input.SetTextSilently("");
    View()->CloseSmilePanel();
  }
  input.Focus();
}

void ChatViewMediator::HandleRefused(const std::string& text) {
  TextField& input = View()->MessageTextInput().Input();
  // A refusal comes after the input was emptied. If he has begun something new by then, that is
  // kept and the refused text isn't put back.
  if (input.GetText().empty()) {
    input.SetText(text);
    input.SetCaret(text.size());
  }
}

void ChatViewMediator::WriteTo(const InputMessage& message) {
  TextField& input = View()->MessageTextInput().Input();
  // Parsed with the known nicks to separate the words from an addressee already typed. Only the
  // words are kept: "hello" meant for one player becomes "hello" for the chosen one, with the new
  // message type.
  const InputMessage typed(input.GetText(), Controller()->CurrentNicks());
  const std::string text = InputMessage(message.MessageType, message.UserNick, typed.MessageText).ToString();
  input.SetText(text);
  input.SetCaret(text.size());
  input.Focus();
}

// ---- What he presses.

void ChatViewMediator::HandleRoomChosen() {
  if (const auto room = View()->RoomsTabBar().SelectedValue<Ref<ChatRoomData>>()) {
    // Nothing is drawn here; ShowRoom runs when CurrentRoomChangedEvent comes.
    Controller()->SetRoom(room->Key);
  }
}

void ChatViewMediator::HandleVisitorsButton() {
  // Other gives 1 - 0 = CONTACTS for ROOM_VISITORS, and back again.
  const auto state = Other(Model()->CurrentUIVisitorsState);
  // Has to come before RequestFavoritesList: if the contacts are already loaded, that raises its
  // event at once, and ShowVisitors then reads this state.
  Controller()->SetCurrentUIVisitorsState(state);
  if (state == RoomVisitorsOrContactsStates::CONTACTS) {
    Controller()->RequestFavoritesList();
    Toast("CHAT/TURN_ON_FAVORITS_VISITORS_TOAST");
  } else {
    // The room's visitors are in the model already, so no request or event is needed to show them.
    ShowVisitors();
    Toast("CHAT/TURN_ON_ROOM_VISITORS_TOAST");
  }
}

void ChatViewMediator::HandlePrivateMessagesButton() {
  const auto state = Other(Model()->CurrentMessagesState);
  // Stored before ShowMessages, which takes its lines from the controller.
  Controller()->SetCurrentPrivateOrAllMessagesState(state);
  ShowMessages();
  Toast(state == PrivateOrAllMessagesStates::PRIVATE ? "CHAT/TURN_ON_PRIVATE_MSG_TOAST"
                                                     : "CHAT/TURN_ON_ALL_MSG_TOAST");
}

void ChatViewMediator::HandleMiniChatButton() {
  // Other works here because MiniChatButtonStates has just the values 0 and 1; MiniChatViewStates,
  // with four, wouldn't do.
  Controller()->SetCurrentMiniChatViewState(Other(Model()->CurrentMiniChatViewState));
}

Ref<UserMenuContext> ChatViewMediator::MakeContext(const Ref<ChatVisitorData>& visitor,
                                                   const Ref<ChatMessageItem>& item) const {
  return Make<ChatMenuContext>(visitor, item, Controller());
}

void ChatViewMediator::ShowVisitorContextMenu(Ref<ChatVisitorData> visitor, Ref<ChatMessageItem> item) {
  // Without a User there is nobody to open a menu for, and the click does nothing.
  if (visitor->User) {
    IApp::Instance().ContextMenuController().Show<IContextMenu<Ref<UserMenuContext>>>(
        ContextMenuId::Users, MakeContext(visitor, item), Input::Get().PointerPosition());
  }
}

void ChatViewMediator::ConfirmDeletion(Ref<ChatMessageItem> item) {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CHAT/DELETE_MESSAGE_WND_TITLE");
  // Of a complaint, UserMessage gives the message complained about, so the question shows the text
  // that will really be removed.
  args->Description =
      FillText(GetValue("CHAT/DELETE_MESSAGE_WND_DESCRIPTION"),
               {{"msg_text", item->MessageData->UserMessage().GetText(MessageDrawTarget::DEFAULT)}});
  // Nothing is sent until this button is pressed. The callback carries the item to RemoveMessage,
  // which also settles a complaint.
  args->Buttons = {
      {.Label = GetValue("REMOVE"), .ButtonCallback = {Controller(), &ChatController::RemoveMessage, item}}};
  DialogWindow::Show(args);
}

}  // namespace chat
