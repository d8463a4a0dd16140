#pragma once

#include <unordered_map>

#include "clans/chat/ChatData.h"
#include "clans/chat/ChatStates.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "framework/AbstractModel.h"

namespace chat {

/// The rooms that are open to the player, everybody whom he has met there, and his favourites. Only the
/// controller changes it.
class ChatModel final : public AbstractModel {
 public:
  /// Where complaints stand, for moderators.
  static const ChatRoomKey COMPLAINTS_ROOM;

  ChatModel(Ref<UserData> user, Ref<IDictProvider> dictProvider, Ref<IUserCache> userCache,
            Ref<ChatMsgPresenter> messagePresenter);
  void Dispose() override;

  /// Expression that each text has to match, and how long it may be.
  std::string MessagePatterString() const;
  int32_t MaxMessageSize() const;

  // Without such a one they answer with none.

  Ref<ChatVisitorData> TryGetVisitor(uint64_t userId) const;
  Ref<ChatVisitorData> TryGetFavorite(uint64_t userId) const;
  Ref<ChatRoomData> TryGetRoom(const ChatRoomKey& key) const;

  /// Whom nobody knows by this id yet.
  void AddVisitor(const Ref<ChatVisitorData>& visitor);
  /// Once.
  void AddVisitorToRoom(ChatRoomData& room, const Ref<ChatVisitorData>& visitor);
  void RemoveVisitorFromRoom(ChatRoomData& room, const Ref<ChatVisitorData>& visitor);

  /// In the order of the static data.
  const std::vector<Ref<ChatRoomData>>& GetRooms() const { return _rooms; }
  void AddRoom(const Ref<ChatRoomData>& room);
  void RemoveRoom(const Ref<ChatRoomData>& room) { std::erase(_rooms, room); }

  const Ref<IDictProvider>& DictProvider() const { return _dictProvider; }
  const Ref<IUserCache>& UserCache() const { return _userCache; }
  const Ref<ChatMsgPresenter>& MessagePresenter() const { return _messagePresenter; }

  /// Whoever plays; none before the server's first answer.
  Ref<ChatVisitorData> ChatUser;
  /// Stands for speakers whom nobody knows.
  const Ref<ChatVisitorData> DefaultVisitorData;
  /// None if no room is open.
  Ref<ChatRoomData> CurrentRoom;
  /// In the order in which they were added.
  std::vector<Ref<ChatVisitorData>> Favorites;
  bool IsFavoritesPrepared = false;

  RoomVisitorsOrContactsStates CurrentUIVisitorsState = RoomVisitorsOrContactsStates::ROOM_VISITORS;
  MiniChatButtonStates CurrentMiniChatViewState = MiniChatButtonStates::ROLLED_UP;
  PrivateOrAllMessagesStates CurrentMessagesState = PrivateOrAllMessagesStates::ALL;

 private:
  Ref<IDictProvider> _dictProvider;
  Ref<IUserCache> _userCache;
  Ref<ChatMsgPresenter> _messagePresenter;
  std::unordered_map<uint64_t, Ref<ChatVisitorData>> _visitors;
  std::vector<Ref<ChatRoomData>> _rooms;
};

}  // namespace chat
