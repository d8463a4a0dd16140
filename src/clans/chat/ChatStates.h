#pragma once

namespace chat {

/// The lines on the main screen.
enum class MiniChatButtonStates { ROLLED_UP, EXPAND };
enum class MiniChatViewStates { UNKNOWN, NOT_AVAILABLE, ROLLED_UP, EXPAND };

/// Who is listed beside the messages.
enum class RoomVisitorsOrContactsStates { ROOM_VISITORS, CONTACTS };
enum class PrivateOrAllMessagesStates { ALL, PRIVATE };
/// The room of the complaints has nothing but its messages.
enum class ChatViewStates { UNKNOWN, DEFAULT, COMPLAINTS_AGGREGATOR };
enum class SmilesViewStates { ROLLED_UP, EXPAND };

/// Of two states the other one.
template <class E>
constexpr E Other(E state) {
  return static_cast<E>(1 - static_cast<int>(state));
}

}  // namespace chat
