#pragma once

#include "clans/chat/ChatEvents.h"
#include "clans/chat/ChatModel.h"
#include "framework/AbstractController.h"
#include "framework/time/DelayedCall.h"

class ChatService;
namespace protocol {
class ProtoDefaultAns;
}
namespace protocol::chat {
class ProtoAttackabilityChangedEvt;
class ProtoChatMessageEvt;
class ProtoComplaintProcessedEvt;
class ProtoContactRemovedEvt;
class ProtoGetAllComplaintsAns;
class ProtoGetChatInfoAns;
class ProtoGetContactListAns;
class ProtoGetRoomInfoAns;
class ProtoJoinRoomEvt;
class ProtoNewComplaintEvt;
class ProtoRemoveMessageAns;
class ProtoRemoveMessageEvt;
class ProtoRightsChangedEvt;
class ProtoSendComplaintAns;
class ProtoSendMessageAns;
class ProtoUnjoinRoomEvt;
class ProtoUserInfoChangedEvt;
}  // namespace protocol::chat

namespace chat {

/// The chat's rooms, messages, favourites, complaints and bans. It is initialised once the favourites are
/// there; the server opens the rooms after that.
class ChatController final : public AbstractController<ChatModel, ChatEvents> {
 public:
  ChatController(Ref<ChatModel> model, Ref<ChatEvents> events);
  void Dispose() override;

  // Rooms and what is said in them.

  /// Nothing without such a room.
  void SetRoom(const ChatRoomKey& key);
  /// Those that are to be shown.
  ChatMessageItems GetCurrentRoomMessages() const;
  NotViewedMessagesInfoData GetNotViewedMessageCount() const;
  void SetMessageAsViewed(ChatMessageItem& item);

  /// Says in the current room what the player has typed; false, and nothing was sent, if that can't be.
  bool TrySendMessage(const std::string& text);
  /// Who is there to be addressed.
  std::vector<std::string> CurrentNicks() const;
  // What is typed already is meant for him from now on.
  void StartWriteMessage(const ChatVisitorData& visitor);
  void StartWritePrivateMessage(const ChatVisitorData& visitor);

  void SetCurrentUIVisitorsState(RoomVisitorsOrContactsStates state) {
    Model()->CurrentUIVisitorsState = state;
  }
  void SetCurrentPrivateOrAllMessagesState(PrivateOrAllMessagesStates state) {
    Model()->CurrentMessagesState = state;
  }
  void SetCurrentMiniChatViewState(MiniChatButtonStates state);

  // Favourites.

  /// `ContactListReceivedEvent` follows, at once if they are known.
  void RequestFavoritesList();
  void AddToFavorites(const Ref<ChatVisitorData>& visitor);
  void AddToFavorites(uint64_t userId);
  void RemoveFromFavorites(const Ref<ChatVisitorData>& visitor);

  // Complaints and bans.

  void SendComplaint(const Ref<ChatMessageItem>& item);
  void RejectComplaint(const ChatComplaintData& complaint);
  /// From its room; of a complaint the message that it is about, which settles it.
  void RemoveMessage(const Ref<ChatMessageItem>& item);
  void BanUser(uint64_t userId, uint32_t banId);

 private:
  template <class Answer>
  using Answered = AnswerToken<Answer>;

  void RequestFirstData() override;
  void HandleStop() override;
  void HandleRequestsDropped() override;
  void HandleLoggedInAgain() override;
  void ListenToService();

  void HandleChatInfo(Answered<protocol::chat::ProtoGetChatInfoAns>& token);
  void RequestContactList();
  void HandleContactList(Answered<protocol::chat::ProtoGetContactListAns>& token);
  void RequestRoomInfo(const Ref<ChatRoomData>& room);
  void HandleRoomInfo(Answered<protocol::chat::ProtoGetRoomInfoAns>& token, const Ref<ChatRoomData>& room);
  void HandleMessageSent(Answered<protocol::chat::ProtoSendMessageAns>& token, const Ref<ChatRoomData>& room,
                         const std::string& text);

  void HandleRoomJoin(const Shared<protocol::chat::ProtoJoinRoomEvt>& news);
  void HandleRoomUnjoin(const Shared<protocol::chat::ProtoUnjoinRoomEvt>& news);
  void HandleNewMessage(const Shared<protocol::chat::ProtoChatMessageEvt>& news);
  void HandleMessageRemoved(const Shared<protocol::chat::ProtoRemoveMessageEvt>& news);
  void HandleRightsChanged(const Shared<protocol::chat::ProtoRightsChangedEvt>& news);
  void HandleAttackAbilityChanged(const Shared<protocol::chat::ProtoAttackabilityChangedEvt>& news);

  /// The one object of this player, with the newer record; none for a record without a player.
  Ref<ChatVisitorData> GetVisitor(const protocol::chat::ChatUserInfo& info);
  Ref<ChatVisitorData> JoinUserToRoom(ChatRoomData& room, const protocol::chat::ChatUserInfo& info);
  bool ShowsVisitorsOf(const ChatRoomData& room) const;
  template <class List>
  std::vector<Ref<ChatVisitorData>> UpdateAttackAbility(const List& list);

  Ref<ChatUserMessageData> ParseMessage(const protocol::chat::ChatMessage& source) const;
  /// Puts what was said while nobody listened between the lines that are there.
  void AddHistory(const Ref<ChatRoomData>& room, const protocol::chat::ProtoGetRoomInfoAns& answer);
  /// A new last line, which the player has not seen yet.
  Ref<ChatMessageItem> AddMessage(const Ref<ChatRoomData>& room, const Ref<ChatMessageData>& message);
  void ManageMaxMessages(ChatRoomData& room);
  void RemoveMessages(ChatRoomData& room, const ChatMessageItems& items);
  bool IsShown(const ChatMessageItem& item) const;
  void NotifyMessageReceived(const Ref<ChatMessageItem>& item);
  void TellNotViewed() { Events()->NotViewedMessageCountChangedEvent(GetNotViewedMessageCount()); }

  void RemoveRoom(const Ref<ChatRoomData>& room);
  void SetCurrentRoom(const Ref<ChatRoomData>& room);
  void DefineCurrentRoom();

  // ChatModeration.cpp

  void HandleNewContact(const Shared<protocol::chat::ChatUserInfo>& news);
  void HandleContactRemoved(const Shared<protocol::chat::ProtoContactRemovedEvt>& news);
  void AddToFavoritesInternal(const Ref<ChatVisitorData>& visitor);
  void RemoveFromFavoritesInternal(const Ref<ChatVisitorData>& visitor);

  void RequestAllComplaints();
  void HandleAllComplaints(Answered<protocol::chat::ProtoGetAllComplaintsAns>& token);
  void HandleComplaintSent(Answered<protocol::chat::ProtoSendComplaintAns>& token);
  void HandleRemoveMessage(Answered<protocol::chat::ProtoRemoveMessageAns>& token,
                           const Ref<ChatComplaintData>& complaint);
  void HandleNewComplaint(const Shared<protocol::chat::ProtoNewComplaintEvt>& news) { AddComplaint(*news); }
  void AddComplaint(const protocol::chat::ProtoNewComplaintEvt& news);
  void HandleComplaintProcessed(const Shared<protocol::chat::ProtoComplaintProcessedEvt>& news);

  void HandleUserInfoChanged(const Shared<protocol::chat::ProtoUserInfoChangedEvt>& news);
  void TellBan(const ChatVisitorData& visitor);
  /// Watches the ban of whoever plays, if there is one.
  void ManageBan();
  void RequestTakeOffBan();

  Ref<ChatService> _service;
  Ref<BackTime::DelayedCall> _banEnd;
  /// Sent, and not answered yet.
  std::string _sending;
  /// Sent when the line was lost: nobody knows whether it was said.
  std::string _unheard;
};

}  // namespace chat
