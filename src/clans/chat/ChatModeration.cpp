// Favourites, complaints and bans.

#include <algorithm>

#include "clans/chat/ChatController.h"
#include "clans/chat/ChatTexts.h"
#include "data/rows/DicEventsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/TimeUtils.h"
#include "net/errors/ClanErrors.h"
#include "net/services/ChatService.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModChat.pb.h"
#include "ui/toasts/ToastController.h"

namespace chat {

using ExpectedErrorsHandler::HandleErrorChain;
using GameLocalization::GetValue;
using namespace protocol::chat;

// ---- Favourites.

void ChatController::RequestFavoritesList() {
  if (Model()->IsFavoritesPrepared) {
    // The list is already here, so the event goes out at once, inside this call. Whoever asks has
    // to choose CONTACTS first, since the handlers read that state.
    Events()->ContactListReceivedEvent();
  } else {
    RequestContactList();
  }
}

// Only asks the server. Model()->Favorites is left as it is, unlike in the overload that has the
// visitor at hand.
void ChatController::AddToFavorites(uint64_t userId) { AddRequestToken(_service->AddToFavorites(userId)); }

void ChatController::AddToFavorites(const Ref<ChatVisitorData>& visitor) {
  AddToFavorites(visitor->UserId());
  // Put in without waiting for the answer. If the server's news of the same contact comes later,
  // HandleNewContact finds the id and adds nothing twice.
  AddToFavoritesInternal(visitor);
}

void ChatController::RemoveFromFavorites(const Ref<ChatVisitorData>& visitor) {
  // It counts also if the game ends now.
  _service->RemoveFromFavorites(visitor->UserId());
  RemoveFromFavoritesInternal(visitor);
}

void ChatController::AddToFavoritesInternal(const Ref<ChatVisitorData>& visitor) {
  // The check is by user id, so a second object for the same player isn't listed either.
  if (Model()->TryGetFavorite(visitor->UserId())) {
    return;
  }
  Model()->Favorites.push_back(visitor);
  // While the room's visitors are listed nobody is told; Favorites is read afresh when the
  // contacts are shown.
  if (Model()->CurrentUIVisitorsState == RoomVisitorsOrContactsStates::CONTACTS) {
    Events()->ContactAddedEvent(visitor);
  }
}

void ChatController::RemoveFromFavoritesInternal(const Ref<ChatVisitorData>& visitor) {
  // This compares Refs, not ids, so it takes the very object that stands in Favorites. If none was
  // erased the count is 0 and no event goes out.
  if (std::erase(Model()->Favorites, visitor) &&
      Model()->CurrentUIVisitorsState == RoomVisitorsOrContactsStates::CONTACTS) {
    Events()->ContactRemovedEvent(visitor);
  }
}

void ChatController::HandleNewContact(const Shared<ChatUserInfo>& news) {
  if (!Model()->TryGetFavorite(news->user_info().user_id())) {
    if (const auto visitor = GetVisitor(*news)) {
      AddToFavoritesInternal(visitor);
    }
  }
}

void ChatController::HandleContactRemoved(const Shared<ProtoContactRemovedEvt>& news) {
  // Looks up the listed object by id, because the erasing needs that one. A contact already taken
  // out here isn't found, and nothing happens.
  if (const auto visitor = Model()->TryGetFavorite(news->user_id())) {
    RemoveFromFavoritesInternal(visitor);
  }
}

// ---- Complaints.

void ChatController::SendComplaint(const Ref<ChatMessageItem>& item) {
  // A message that is in no room can't be complained about, as the server wants the room's key.
  if (const Ref<ChatRoomData> room = item->Room) {
    // A second one about the same message is refused, which tells him that the first one has arrived.
    AddRequestToken(_service->SendComplaint(room->Key.ToMessage(), item->MessageData->Id),
                    {this, &ChatController::SendComplaint, item})
        ->AddResultHandler({this, &ChatController::HandleComplaintSent});
  }
}

void ChatController::HandleComplaintSent(Answered<ProtoSendComplaintAns>& token) {
  // True from HandleErrorChain means that the code was an error and has been dealt with, so the
  // thanks are left out.
  if (!HandleErrorChain(token.Result()->error_code(), ExpectedChatComplaintErrors())) {
    IApp::Instance().ToastController().Show(ToastTheme::Chat, GetValue("CHAT/COMPLAINT_SENDED"));
  }
}

void ChatController::RequestAllComplaints() {
  AddRequestToken(_service->GetAllComplaints())
      ->AddResultHandler({this, &ChatController::HandleAllComplaints});
}

void ChatController::HandleAllComplaints(Answered<ProtoGetAllComplaintsAns>& token) {
  const auto& complaints = token.Result()->complaints();
  // The answer counts as the whole list. If the room holds 4 and 7 and the answer 7 and 9, then 4
  // is removed here, AddComplaint passes over 7 and adds 9.
  if (const auto room = Model()->TryGetRoom(ChatModel::COMPLAINTS_ROOM)) {
    // Others may have settled some while nobody listened.
    ChatMessageItems settled;
    // In this room a message's Id is the complaint's id. They are collected first, so that
    // room->Messages isn't changed while it is being walked through.
    std::ranges::copy_if(room->Messages, std::back_inserter(settled), [&](const auto& item) {
      return std::ranges::none_of(complaints, [&](const ProtoNewComplaintEvt& complaint) {
        return complaint.complaint_id() == item->MessageData->Id;
      });
    });
    RemoveMessages(*room, settled);
  }
  for (const ProtoNewComplaintEvt& complaint : complaints) {
    AddComplaint(complaint);
  }
}

void ChatController::AddComplaint(const ProtoNewComplaintEvt& news) {
  const auto model = Model();
  // Comes before the early return below, so the people of a repeated complaint go through
  // GetVisitor as well.
  for (const auto* info : {&news.sender_info(), &news.complaint_user_info(), &news.receiver_info()}) {
    if (info->has_user_info()) {
      GetVisitor(*info);
    }
  }
  const auto room = model->TryGetRoom(ChatModel::COMPLAINTS_ROOM);
  // Makes a repeated complaint harmless: it may come both as news and in the full list.
  if (!room || room->TryGetMessage(news.complaint_id())) {
    return;
  }
  const ChatRoomKey key(news.message_room());
  const auto source = model->TryGetRoom(key);
  // If the message is still held in its own room, the complaint shares that object; otherwise it
  // is parsed from the copy that came with the complaint.
  const auto item = source ? source->TryGetMessage(news.message().message_id()) : nullptr;
  const auto known = item ? As<ChatUserMessageData>(item->MessageData) : nullptr;
  const auto complaint = AddMessage(
      room, Make<ChatComplaintData>(news.complaint_id(), key, known ? known : ParseMessage(news.message())));
  ManageMaxMessages(*room);
  if (model->CurrentRoom == room) {
    Events()->MessageReceivedEvent(complaint);
  }
}

void ChatController::RejectComplaint(const ChatComplaintData& complaint) {
  // The line stays in the room until HandleComplaintProcessed takes it off.
  _service->ProcessComplaint(complaint.Id, false);
}

// Serves both a plain message and a complaint about one. Of a complaint, the message it is about
// gets removed, and the complaint is settled only after the answer.
void ChatController::RemoveMessage(const Ref<ChatMessageItem>& item) {
  const auto complaint = As<ChatComplaintData>(item->MessageData);
  const Ref<ChatRoomData> room = item->Room;
  if (!complaint && !room) {
    return;
  }
  // A complaint's item lies in the room of the complaints, so the key of the message's real room
  // has to come from the complaint itself.
  const ChatRoomKey key = complaint ? complaint->MessageRoomKey : room->Key;
  // Once more does no harm, and only its answer settles the complaint.
  AddRequestToken(_service->RemoveMessage(key.ToMessage(), item->MessageData->UserMessage().Id, 0),
                  {this, &ChatController::RemoveMessage, item})
      ->AddResultHandler({this, &ChatController::HandleRemoveMessage, complaint});
}

void ChatController::HandleRemoveMessage(Answered<ProtoRemoveMessageAns>& token,
                                         const Ref<ChatComplaintData>& complaint) {
  // NoMessagesAffected is tested first, so HandleErrorChain never sees it and the complaint is
  // still settled. Other errors leave the complaint open.
  const int32_t code = token.Result()->error_code();
  // It may be gone already.
  if (code != ProtoRemoveMessageAns::NoMessagesAffected && HandleErrorChain(code)) {
    return;
  }
  // Null for a plain message, which has nothing to settle.
  if (complaint) {
    _service->ProcessComplaint(complaint->Id, true);
  }
}

void ChatController::HandleComplaintProcessed(const Shared<ProtoComplaintProcessedEvt>& news) {
  const auto room = Model()->TryGetRoom(ChatModel::COMPLAINTS_ROOM);
  // Both rejected and accepted complaints leave the room here. One that isn't listed, or a missing
  // room, is passed over.
  if (const auto item = room ? room->TryGetMessage(news->complaint_id()) : nullptr) {
    RemoveMessages(*room, {item});
  }
}

// ---- Bans.

void ChatController::BanUser(uint64_t userId, uint32_t banId) { _service->BanUser(userId, banId); }

void ChatController::HandleUserInfoChanged(const Shared<ProtoUserInfoChangedEvt>& news) {
  const auto visitor = Model()->TryGetVisitor(news->user_info().user_info().user_id());
  if (!visitor) {
    return;
  }
  // SetInfo has to come first: ManageBan and TellBan read the BanData it leaves.
  const bool isBanChanged = visitor->SetInfo(news->user_info());
  if (visitor == Model()->ChatUser) {
    ManageBan();
  }
  // A ban that was lifted is a change too, but gets no notice.
  if (isBanChanged && visitor->IsBanned()) {
    TellBan(*visitor);
  }
  Events()->UserUpdatedEvent(visitor);
}

// Needs visitor.BanData to be set; the caller makes sure with IsBanned. Writes one notice and puts
// it into the rooms the visitor is in.
void ChatController::TellBan(const ChatVisitorData& visitor) {
  const auto model = Model();
  // Reason and length come from this row, so without it there is nothing to tell. The time named
  // is the ban's full length, not what is left of it: 600000 ms are formatted as 600 seconds.
  const auto row = DictExt::GetChatBanDic(model->DictProvider()->D(), visitor.BanData->BanId);
  if (!row) {
    Debug::LogWarning("There is no chat ban {0}", visitor.BanData->BanId);
    return;
  }
  ChatMessage notice;
  notice.set_text(FillText(GetValue("CHAT/SYSTEM_MESSAGE_ABOUT_NEW_BAN"),
                           {{"nick", visitor.Nick()},
                            {"reason", ChatBanDicExt::GetTitle(*row)},
                            {"time", TimeUtils::Format(TimeUtils::MsToSec(row->duration()))}}));
  // With a moderator as the sender, this type gives the line BAN_COLOR in
  // ChatMsgPresenter::GetColors.
  notice.set_type(ChatMessage::KICK);
  notice.set_timestamp(static_cast<uint64_t>(TimeUtils::UnixTimestampMilliseconds()));
  notice.set_user_id_addressed_from(visitor.BanData->ModeratorId);
  const auto message = ParseMessage(notice);
  // Goes over a copy, so the loop holds even if Rooms changes while messages are added and
  // handlers run.
  for (const ChatRoomKey& key : std::vector<ChatRoomKey>(visitor.Rooms)) {
    const auto room = model->TryGetRoom(key);
    if (room && !room->RoomDic->ignore_ban_state()) {
      const auto item = AddMessage(room, message);
      if (model->CurrentRoom == room) {
        NotifyMessageReceived(item);
      }
    }
  }
}

void ChatController::ManageBan() {
  // The old call is dropped before a new one is made, or it would still fire for a ban that has
  // been replaced or lifted. The field is emptied first and never keeps a disposed call.
  if (const auto banEnd = std::exchange(_banEnd, {})) {
    banEnd->Dispose();
  }
  // Needs ChatUser. Without a ban the method ends with no call pending.
  if (const auto ban = Model()->ChatUser->BanData) {
    _banEnd = Make<BackTime::DelayedCall>(this, &ChatController::RequestTakeOffBan);
    _banEnd->SetDelay(ban->Backtime);
  }
}

// Runs when the ban's time is over. It only asks the server; BanData isn't touched here.
void ChatController::RequestTakeOffBan() { _service->TakeOffBan(); }

}  // namespace chat
