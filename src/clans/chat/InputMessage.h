#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace protocol::chat {
enum ChatMessage_ChatMessageTypes : int;
}

namespace chat {

/// What the player types: "/private Old Bram hello" is meant for one alone, "/to Old Bram hello" is said to
/// him before everybody, anything else to all. Commands are words of their own.
class InputMessage {
 public:
  static constexpr std::string_view PRIVATE_MSG_CHARS = "/private";
  static constexpr std::string_view TO_MSG_CHARS = "/to";

  /// Nicks may have blanks: the longest of these that stands behind the command is meant. Without one it is
  /// the next word.
  InputMessage(std::string_view line, const std::vector<std::string>& nicks);
  /// To somebody.
  InputMessage(protocol::chat::ChatMessage_ChatMessageTypes type, std::string nick, std::string text)
      : MessageType(type), UserNick(std::move(nick)), MessageText(std::move(text)) {}

  /// As the player would type it.
  std::string ToString() const;

  protocol::chat::ChatMessage_ChatMessageTypes MessageType;
  /// Empty if nobody is named.
  std::string UserNick;
  std::string MessageText;
};

}  // namespace chat
