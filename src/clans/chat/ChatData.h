#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "data/tables/Row.h"
#include "engine/Callback.h"
#include "engine/Shared.h"

class BackTime;
class UserData;
class UserMenuContext;
namespace protocol::chat {
class ChatMessage;
class ChatUserInfo;
class RoomKey;
class RoomRight;
enum ChatMessage_ChatMessageTypes : int;
enum RoomRight_ChatRoomRights : int;
}  // namespace protocol::chat
namespace protocol::dic {
class ChatRoomDic;
}

namespace chat {

class ChatMsgPresenter;
class ChatRoomData;

/// By which a room is found: rooms of one type are told apart by a number, such as the clan's.
struct ChatRoomKey {
  ChatRoomKey() = default;
  explicit ChatRoomKey(const protocol::chat::RoomKey& key);

  bool operator==(const ChatRoomKey&) const = default;
  protocol::chat::RoomKey ToMessage() const;

  int32_t Type = 0;
  int64_t Id = 0;
};

/// For how long somebody may not write.
struct ChatBanData final : Object {
  explicit ChatBanData(const protocol::chat::ChatUserInfo& user);

  uint32_t BanId;
  uint64_t ModeratorId;
  Ref<BackTime> Backtime;
};

/// Somebody whom the player has met in the chat.
class ChatVisitorData final : public Object {
 public:
  explicit ChatVisitorData(const protocol::chat::ChatUserInfo& info);

  /// Takes over a newer record. Whether a ban has begun, ended or given way to another one; the same one
  /// keeps its countdown.
  bool SetInfo(const protocol::chat::ChatUserInfo& info);

  uint64_t UserId() const;
  const std::string& Nick() const;
  uint32_t Level() const;
  bool IsModerator() const;
  bool IsBanned() const { return static_cast<bool>(BanData); }

  Shared<const protocol::chat::ChatUserInfo> UserInfo;
  /// None for whoever has spoken and isn't known.
  Ref<UserData> User;
  /// None if he may write.
  Ref<ChatBanData> BanData;
  /// He may be challenged to a duel.
  bool IsVulnerable = false;
  /// Where he is, in the order of his coming.
  std::vector<ChatRoomKey> Rooms;
};

/// For which of the two places a line is written.
enum class MessageDrawTarget { DEFAULT, MINI };

class ChatUserMessageData;

/// What stands in a line of the chat.
class ChatMessageData : public Object {
 public:
  /// 0 for lines that the client has written itself.
  const uint32_t Id;

  /// What somebody has said, for a complaint that about which somebody complains.
  virtual ChatUserMessageData& UserMessage() = 0;

 protected:
  explicit ChatMessageData(uint32_t id) : Id(id) {}
};

/// Said by a player or by the administration.
class ChatUserMessageData final : public ChatMessageData {
 public:
  ChatUserMessageData(const protocol::chat::ChatMessage& source, Ref<ChatVisitorData> chatUser,
                      Ref<ChatMsgPresenter> presenter);

  ChatUserMessageData& UserMessage() override { return *this; }

  /// The whole line as rich text, made once for each place.
  const std::string& GetText(MessageDrawTarget target);
  /// Other words in the same line.
  void SetText(const std::string& text);
  /// "21:40:05", by the device's clock.
  const std::string& TimeString();
  uint64_t Timestamp() const;
  protocol::chat::ChatMessage_ChatMessageTypes Type() const;

  bool IsOwn() const { return Sender && Sender == ChatUser; }
  /// Whoever plays is meant by it, or has said it to somebody.
  bool IsPersonal() const { return Addressee && (Addressee == ChatUser || Sender == ChatUser); }

  const Shared<protocol::chat::ChatMessage> SourceMessage;
  /// Whoever plays.
  const Ref<ChatVisitorData> ChatUser;
  /// None for the administration.
  Ref<ChatVisitorData> Sender;
  /// None if it is said to everybody.
  Ref<ChatVisitorData> Addressee;

 private:
  const Ref<ChatMsgPresenter> _messagePresenter;
  std::array<std::optional<std::string>, 2> _cachedTexts;
  std::string _timeString;
};

/// Somebody complains about a line; moderators see it.
class ChatComplaintData final : public ChatMessageData {
 public:
  ChatComplaintData(uint32_t id, ChatRoomKey messageRoomKey, Ref<ChatUserMessageData> message)
      : ChatMessageData(id), MessageRoomKey(messageRoomKey), Message(std::move(message)) {}

  ChatUserMessageData& UserMessage() override { return *Message; }

  const ChatRoomKey MessageRoomKey;
  const Ref<ChatUserMessageData> Message;
};

/// A line in its room. The same message may stand in several.
struct ChatMessageItem final : Object {
  ChatMessageItem(const Ref<ChatRoomData>& room, Ref<ChatMessageData> data)
      : Room(room), MessageData(std::move(data)) {}

  const Weak<ChatRoomData> Room;
  const Ref<ChatMessageData> MessageData;
  bool IsViewed = false;
};
using ChatMessageItems = std::vector<Ref<ChatMessageItem>>;

/// What somebody's menu is opened with; by a line, if it was opened there.
using MakeChatMenuContext =
    Callback<Ref<UserMenuContext>(const Ref<ChatVisitorData>&, const Ref<ChatMessageItem>&)>;

/// A room that is open to the player.
class ChatRoomData final : public Object {
 public:
  ChatRoomData(const protocol::chat::RoomRight& right, Row<protocol::dic::ChatRoomDic> row);

  bool HasRight(protocol::chat::RoomRight_ChatRoomRights right) const { return (Rights & right) != 0; }
  Ref<ChatVisitorData> TryGetVisitor(const std::string& nick) const;
  /// The oldest one with this id.
  Ref<ChatMessageItem> TryGetMessage(uint32_t messageId) const;

  const ChatRoomKey Key;
  const Row<protocol::dic::ChatRoomDic> RoomDic;
  int32_t Rights;
  /// In the order of their coming.
  std::vector<Ref<ChatVisitorData>> Visitors;
  /// The oldest first.
  ChatMessageItems Messages;
  int32_t NotViewedMessagesCount = 0;
  /// Its content was asked for.
  bool IsReady = false;
};

}  // namespace chat
