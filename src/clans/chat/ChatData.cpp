/*
 * Holds the state behind the chat: room keys, bans, visitors, messages and rooms, built from
 * protocol messages. Visitors and user messages keep their own copy of the record they came from
 * and answer questions out of it. Texts and times for display are made on first use and then kept.
 */
#include "clans/chat/ChatData.h"

#include <algorithm>

#include "clans/chat/ChatMsgPresenter.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModChat.pb.h"

namespace chat {

using protocol::chat::ChatMessage;
using protocol::chat::ChatUserInfo;

ChatRoomKey::ChatRoomKey(const protocol::chat::RoomKey& key) : Type(key.type()), Id(key.room_id()) {}

protocol::chat::RoomKey ChatRoomKey::ToMessage() const {
  protocol::chat::RoomKey key;
  // Type is kept as a plain value, so it is cast back to the protocol's enum here, the reverse of
  // the constructor above.
  key.set_type(static_cast<protocol::chat::RoomKey::ChatRoomTypes>(Type));
  key.set_room_id(Id);
  return key;
}

ChatBanData::ChatBanData(const ChatUserInfo& user)
    : BanId(user.ban_info().ban_id()),
      ModeratorId(user.ban_info().moderator_user_id()),
      Backtime(Make<BackTime>(TimeUtils::MsToSec(user.ban_info().ban_backtimer()))) {}

ChatVisitorData::ChatVisitorData(const ChatUserInfo& info) { SetInfo(info); }

// Takes the newer record and tells whether the ban has changed. Going from no ban to a ban, from
// one ban id to another, or from a ban to none gives true; a record with the same ban id, or still
// without a ban, gives false.
bool ChatVisitorData::SetInfo(const ChatUserInfo& info) {
  UserInfo = std::make_shared<const ChatUserInfo>(info);
  if (!(info.flags() & ChatUserInfo::IS_BANNED) || !info.has_ban_info()) {
    return static_cast<bool>(std::exchange(BanData, {}));
  }
  // The same ban keeps its object, and with it the Backtime that was started when the ban was
  // first seen.
  if (BanData && BanData->BanId == info.ban_info().ban_id()) {
    return false;
  }
  BanData = Make<ChatBanData>(info);
  return true;
}

uint64_t ChatVisitorData::UserId() const { return UserInfo->user_info().user_id(); }
const std::string& ChatVisitorData::Nick() const { return UserInfo->user_info().nick(); }
uint32_t ChatVisitorData::Level() const { return UserInfo->user_info().level(); }
bool ChatVisitorData::IsModerator() const { return (UserInfo->flags() & ChatUserInfo::IS_MODERATOR) != 0; }

ChatUserMessageData::ChatUserMessageData(const ChatMessage& source, Ref<ChatVisitorData> chatUser,
                                         Ref<ChatMsgPresenter> presenter)
    : ChatMessageData(source.message_id()),
      SourceMessage(std::make_shared<ChatMessage>(source)),
      ChatUser(std::move(chatUser)),
      _messagePresenter(std::move(presenter)) {}

const std::string& ChatUserMessageData::GetText(MessageDrawTarget target) {
  // Each draw target has its own slot, as the presenter's text depends on the target. An empty
  // slot is filled once and stays until SetText clears them all.
  auto& text = _cachedTexts[static_cast<size_t>(target)];
  if (!text) {
    text = _messagePresenter->GetText(*this, target);
  }
  return *text;
}

void ChatUserMessageData::SetText(const std::string& text) {
  SourceMessage->set_text(text);
  _cachedTexts = {};
}

const std::string& ChatUserMessageData::TimeString() {
  if (_timeString.empty()) {
    // The timestamp is in milliseconds and the format takes seconds, so 61500 becomes 61.
    _timeString = TimeUtils::DateFormat(static_cast<int64_t>(Timestamp() / 1000), TimeUtils::TIMER_FORMAT_24);
  }
  return _timeString;
}

uint64_t ChatUserMessageData::Timestamp() const { return SourceMessage->timestamp(); }
ChatMessage::ChatMessageTypes ChatUserMessageData::Type() const { return SourceMessage->type(); }

ChatRoomData::ChatRoomData(const protocol::chat::RoomRight& right, Row<protocol::dic::ChatRoomDic> row)
    : Key(right.room_key()), RoomDic(std::move(row)), Rights(right.rights()) {}

Ref<ChatVisitorData> ChatRoomData::TryGetVisitor(const std::string& nick) const {
  const auto found = std::ranges::find(Visitors, nick, [](const auto& visitor) { return visitor->Nick(); });
  return found == Visitors.end() ? nullptr : *found;
}

// Searching for 0 would find the first line without an id, so the controller's message handlers
// test the id before they ask.
Ref<ChatMessageItem> ChatRoomData::TryGetMessage(uint32_t messageId) const {
  const auto found =
      std::ranges::find(Messages, messageId, [](const auto& item) { return item->MessageData->Id; });
  return found == Messages.end() ? nullptr : *found;
}

}  // namespace chat
