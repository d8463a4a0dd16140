/*
 * Splits a typed line into message type, nick and text, and can put the three together again.
 * Blanks are normalized first, then commands are cut out wherever they stand, and the nick is
 * taken from the place of the first one. For example, "hi /to Old Bram there" with the known nick
 * "Old Bram" gives the text "hi there".
 */
#include "clans/chat/InputMessage.h"

#include "engine/text/Pattern.h"
#include "protocol/ModChat.pb.h"

namespace chat {
namespace {

using protocol::chat::ChatMessage;

/// Whether the text begins with this, as one or several whole words.
bool BeginsWith(std::string_view text, std::string_view words) {
  // The blank or the end of the text must follow, so "/total" is not taken for "/to".
  return !words.empty() && text.starts_with(words) &&
         (text.size() == words.size() || text[words.size()] == ' ');
}

}  // namespace

InputMessage::InputMessage(std::string_view line, const std::vector<std::string>& nicks)
    : MessageType(ChatMessage::PUBLIC) {
  static const Pattern SPACE(R"(\s+)");
  static const Pattern EDGES(R"(^ | $)");
  const auto trim = [](std::string_view text) { return EDGES.Replace(text, [](auto&) { return ""; }); };

  // Leaves single blanks between words, on which the erasures below rely when they remove a word
  // and one blank.
  std::string text = trim(SPACE.Replace(line, [](auto&) { return " "; }));
  // Where the commands have stood, behind which the nick follows.
  size_t place = text.npos;
  for (size_t word = 0; word < text.size();) {
    const std::string_view rest = std::string_view(text).substr(word);
    const bool isPrivate = BeginsWith(rest, PRIVATE_MSG_CHARS);
    if (isPrivate || BeginsWith(rest, TO_MSG_CHARS)) {
      // One private command is enough to make the message private; a later "/to" does not turn it
      // back.
      MessageType = isPrivate ? ChatMessage::PRIVATE : MessageType;
      // The position stays as it is, since the next word has moved up to it and may be a command
      // as well.
      text.erase(word, (isPrivate ? PRIVATE_MSG_CHARS : TO_MSG_CHARS).size() + 1);
      place = place == text.npos ? word : place;
    } else {
      // Behind the last word find returns npos; the minimum turns that into text.size(), which
      // ends the loop.
      word = std::min(text.find(' ', word), text.size() - 1) + 1;
    }
  }
  // If nothing follows the command, place equals the size and the nick stays empty.
  if (place != text.npos && place < text.size()) {
    const std::string_view rest = std::string_view(text).substr(place);
    for (const std::string& nick : nicks) {
      // Only a longer match replaces the one found, so "Old Bram" wins over "Old" in whatever
      // order the nicks come.
      if (nick.size() > UserNick.size() && BeginsWith(rest, nick)) {
        UserNick = nick;
      }
    }
    if (UserNick.empty()) {
      UserNick = rest.substr(0, rest.find(' '));
    }
    text.erase(place, UserNick.size() + 1);
  }
  MessageText = trim(text);
}

std::string InputMessage::ToString() const {
  if (UserNick.empty()) {
    return MessageText;
  }
  const std::string_view command = MessageType == ChatMessage::PRIVATE ? PRIVATE_MSG_CHARS : TO_MSG_CHARS;
  return std::string(command) + " " + UserNick + " " + MessageText;
}

}  // namespace chat
