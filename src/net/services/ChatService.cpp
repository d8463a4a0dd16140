#include "net/services/ChatService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModChat.pb.h"

using namespace protocol;
using namespace protocol::chat;

ChatService::ChatService() : AbstractService(consts::CHAT) {
  RaiseOn(ROOM_JOIN, RoomJoinEvent);
  RaiseOn(ROOM_UNJOIN, RoomUnjoinEvent);
  RaiseOn(NEW_MESSAGE, NewMessageEvent);
  RaiseOn(USER_INFO_CHANGED, UserInfoChangedEvent);
  RaiseOn(NEW_COMPLAINT, NewComplaintEvent);
  RaiseOn(COMPLAINT_PROCESSED, ComplaintProcessedEvent);
  RaiseOn(ADMONITION, AdmonitionEvent);
  RaiseOn(REMOVE_MESSAGE_EVT, MessageRemovedEvent);
  RaiseOn(NEW_CONTACT, NewContactEvent);
  RaiseOn(CONTACT_REMOVED, ContactRemovedEvent);
  RaiseOn(RIGHTS_CHANGED, RightsChangedEvent);
  RaiseOn(ATTACKABILITY_CHANGED, AttackAbilityInfoChangedEvent);
}

Ref<AnswerToken<ProtoGetChatInfoAns>> ChatService::GetChatInfo() {
  return Request<ProtoGetChatInfoAns>(GET_CHAT_INFO);
}

Ref<AnswerToken<ProtoGetRoomInfoAns>> ChatService::GetRoomInfo(const RoomKey& roomKey) {
  return Request<ProtoGetRoomInfoAns>(GET_ROOM_INFO, roomKey);
}

Ref<AnswerToken<ProtoSendMessageAns>> ChatService::SendMessage(const RoomKey& roomKey,
                                                               const std::string& text,
                                                               ChatMessage_ChatMessageTypes messageType,
                                                               uint64_t toUserId) {
  ChatMessage message;
  message.set_type(messageType);
  message.set_text(text);
  message.set_user_id_addressed_to(toUserId);
  return Request<ProtoSendMessageAns>(SEND_MESSAGE, roomKey, message);
}

Ref<AnswerToken<ProtoRemoveMessageAns>> ChatService::RemoveMessage(const RoomKey& roomKey, uint32_t messageId,
                                                                   uint64_t userId) {
  return Request<ProtoRemoveMessageAns>(REMOVE_MESSAGE_CMD, roomKey, userId, userId ? 0 : messageId);
}

Ref<AnswerToken<ProtoGetContactListAns>> ChatService::GetContactList() {
  return Request<ProtoGetContactListAns>(GET_CONTACT_LIST);
}

Ref<AnswerToken<ProtoAddToFavoritesAns>> ChatService::AddToFavorites(uint64_t userId) {
  return Request<ProtoAddToFavoritesAns>(ADD_TO_FAVORITES, userId);
}

Ref<AnswerToken<ProtoEmptyAns>> ChatService::RemoveFromFavorites(uint64_t userId) {
  return Request<ProtoEmptyAns>(REMOVE_FROM_FAVORITES, userId);
}

Ref<AnswerToken<ProtoGetAllComplaintsAns>> ChatService::GetAllComplaints() {
  return Request<ProtoGetAllComplaintsAns>(GET_ALL_COMPLAINTS);
}

Ref<AnswerToken<ProtoSendComplaintAns>> ChatService::SendComplaint(const RoomKey& roomKey,
                                                                   uint32_t messageId) {
  return Request<ProtoSendComplaintAns>(SEND_COMPLAINT, roomKey, messageId);
}

Ref<AnswerToken<ProtoDefaultAns>> ChatService::ProcessComplaint(uint32_t complaintId, bool accepted) {
  return Request<ProtoDefaultAns>(PROCESS_COMPLAINT, complaintId, accepted);
}

Ref<AnswerToken<ProtoDefaultAns>> ChatService::BanUser(uint64_t userId, uint32_t banId) {
  return Request<ProtoDefaultAns>(BAN_USER, userId, banId);
}

Ref<AnswerToken<ProtoDefaultAns>> ChatService::TakeOffBan() { return Request<ProtoDefaultAns>(TAKE_OFF_BAN); }
