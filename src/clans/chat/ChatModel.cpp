/*
 * Holds the chat's state: rooms sorted by the static data, known visitors by user id, and
 * favourites in a list. Lookups answer with null when nothing fits. Who is in a room is recorded
 * twice, in the room and in the visitor, and the two methods for it change both sides together.
 */
#include "clans/chat/ChatModel.h"

#include <algorithm>

#include "clans/chat/ChatMsgPresenter.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModChat.pb.h"

namespace chat {
namespace {

// No user id is set, so the record keeps the message's default one.
Ref<ChatVisitorData> MakeUnknown() {
  protocol::chat::ChatUserInfo info;
  info.mutable_user_info()->set_nick("Undefined User Nick");
  return Make<ChatVisitorData>(info);
}

}  // namespace

// Only the type is set; Id stays 0, and both take part when keys are compared.
const ChatRoomKey ChatModel::COMPLAINTS_ROOM = [] {
  ChatRoomKey key;
  key.Type = protocol::chat::RoomKey::COMPLAINTS_AGGREGATOR;
  return key;
}();

ChatModel::ChatModel(Ref<UserData> user, Ref<IDictProvider> dictProvider, Ref<IUserCache> userCache,
                     Ref<ChatMsgPresenter> messagePresenter)
    : AbstractModel(std::move(user)),
      DefaultVisitorData(MakeUnknown()),
      _dictProvider(std::move(dictProvider)),
      _userCache(std::move(userCache)),
      _messagePresenter(std::move(messagePresenter)) {}

// Afterwards MessagePatterString and MaxMessageSize must not be called, as both read through
// _dictProvider.
void ChatModel::Dispose() {
  _rooms.clear();
  _visitors.clear();
  Favorites.clear();
  CurrentRoom = nullptr;
  ChatUser = nullptr;
  _messagePresenter = nullptr;
  _dictProvider = nullptr;
  _userCache = nullptr;
  AbstractModel::Dispose();
}

std::string ChatModel::MessagePatterString() const {
  return DictExt::GetStringParameter(_dictProvider->D(), "chat_message_pattern");
}
int32_t ChatModel::MaxMessageSize() const {
  return DictExt::GetIntParameter(_dictProvider->D(), "max_chat_message_size");
}

Ref<ChatVisitorData> ChatModel::TryGetVisitor(uint64_t userId) const {
  const auto found = _visitors.find(userId);
  return found == _visitors.end() ? nullptr : found->second;
}

Ref<ChatVisitorData> ChatModel::TryGetFavorite(uint64_t userId) const {
  const auto found =
      std::ranges::find(Favorites, userId, [](const auto& visitor) { return visitor->UserId(); });
  return found == Favorites.end() ? nullptr : *found;
}

Ref<ChatRoomData> ChatModel::TryGetRoom(const ChatRoomKey& key) const {
  const auto found = std::ranges::find(_rooms, key, [](const auto& room) { return room->Key; });
  return found == _rooms.end() ? nullptr : *found;
}

void ChatModel::AddVisitor(const Ref<ChatVisitorData>& visitor) {
  // An id that is already present keeps its old record, because emplace doesn't overwrite.
  _visitors.emplace(visitor->UserId(), visitor);
}

void ChatModel::AddVisitorToRoom(ChatRoomData& room, const Ref<ChatVisitorData>& visitor) {
  // The visitor's own list decides whether he is already there, so a key left in it would keep him
  // out of room.Visitors.
  if (!std::ranges::count(visitor->Rooms, room.Key)) {
    visitor->Rooms.push_back(room.Key);
    room.Visitors.push_back(visitor);
  }
}

void ChatModel::RemoveVisitorFromRoom(ChatRoomData& room, const Ref<ChatVisitorData>& visitor) {
  std::erase(visitor->Rooms, room.Key);
  std::erase(room.Visitors, visitor);
}

void ChatModel::AddRoom(const Ref<ChatRoomData>& room) {
  const auto order = [](const auto& each) { return each->RoomDic->sort_order(); };
  // Needs _rooms to be sorted already, and puts equals last: a room of order 2 added to 1, 2, 2, 5
  // goes in just before the 5. A room that is already there is not noticed.
  _rooms.insert(std::ranges::upper_bound(_rooms, order(room), {}, order), room);
}

}  // namespace chat
