#pragma once

#include <string>

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoDefaultAns;
class ProtoEmptyAns;
}  // namespace protocol
namespace protocol::chat {
enum ChatMessage_ChatMessageTypes : int;
class ChatUserInfo;
class ProtoAddToFavoritesAns;
class ProtoAdmonitionEvt;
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
class RoomKey;
}  // namespace protocol::chat

/// The chat's rooms and messages, the player's contacts, complaints and bans.
class ChatService final : public AbstractService {
 public:
  ChatService();

  Ref<AnswerToken<protocol::chat::ProtoGetChatInfoAns>> GetChatInfo();
  Ref<AnswerToken<protocol::chat::ProtoGetRoomInfoAns>> GetRoomInfo(const protocol::chat::RoomKey& roomKey);
  /// To nobody in particular for the user 0.
  Ref<AnswerToken<protocol::chat::ProtoSendMessageAns>> SendMessage(
      const protocol::chat::RoomKey& roomKey, const std::string& text,
      protocol::chat::ChatMessage_ChatMessageTypes messageType, uint64_t toUserId);
  /// Removes all messages of a user, or the one message for the user 0.
  Ref<AnswerToken<protocol::chat::ProtoRemoveMessageAns>> RemoveMessage(
      const protocol::chat::RoomKey& roomKey, uint32_t messageId, uint64_t userId);

  Ref<AnswerToken<protocol::chat::ProtoGetContactListAns>> GetContactList();
  Ref<AnswerToken<protocol::chat::ProtoAddToFavoritesAns>> AddToFavorites(uint64_t userId);
  Ref<AnswerToken<protocol::ProtoEmptyAns>> RemoveFromFavorites(uint64_t userId);

  Ref<AnswerToken<protocol::chat::ProtoGetAllComplaintsAns>> GetAllComplaints();
  Ref<AnswerToken<protocol::chat::ProtoSendComplaintAns>> SendComplaint(
      const protocol::chat::RoomKey& roomKey, uint32_t messageId);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> ProcessComplaint(uint32_t complaintId, bool accepted);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> BanUser(uint64_t userId, uint32_t banId);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> TakeOffBan();

  Event<Shared<protocol::chat::ProtoJoinRoomEvt>> RoomJoinEvent;
  Event<Shared<protocol::chat::ProtoUnjoinRoomEvt>> RoomUnjoinEvent;
  Event<Shared<protocol::chat::ProtoChatMessageEvt>> NewMessageEvent;
  Event<Shared<protocol::chat::ProtoUserInfoChangedEvt>> UserInfoChangedEvent;
  Event<Shared<protocol::chat::ProtoNewComplaintEvt>> NewComplaintEvent;
  Event<Shared<protocol::chat::ProtoComplaintProcessedEvt>> ComplaintProcessedEvent;
  Event<Shared<protocol::chat::ProtoAdmonitionEvt>> AdmonitionEvent;
  Event<Shared<protocol::chat::ProtoRemoveMessageEvt>> MessageRemovedEvent;
  Event<Shared<protocol::chat::ChatUserInfo>> NewContactEvent;
  Event<Shared<protocol::chat::ProtoContactRemovedEvt>> ContactRemovedEvent;
  Event<Shared<protocol::chat::ProtoRightsChangedEvt>> RightsChangedEvent;
  Event<Shared<protocol::chat::ProtoAttackabilityChangedEvt>> AttackAbilityInfoChangedEvent;
};
