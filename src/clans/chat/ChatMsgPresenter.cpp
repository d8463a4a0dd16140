/*
 * Turns a chat message into a line of rich text. ReadSmiles prepares the table of typed codes and
 * their tags, which the constructor keeps unchanged. GetText then has HandleSmiles replace the
 * codes and escape the rest, wraps the result in bold or italic, takes the colours from GetColors
 * and lets FillText put it all into one of two templates. The order matters: escaping after the
 * tags were added would spoil them.
 */
#include "clans/chat/ChatMsgPresenter.h"

#include <fmt/format.h>

#include "clans/chat/ChatTexts.h"
#include "clans/chat/SmilesView.h"
#include "engine/text/EscapeMarkup.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModChat.pb.h"

namespace chat {
namespace {

using protocol::chat::ChatMessage;

// For a message with an addressee; MSG_MARKUP serves the others. The keys in both must match those
// that GetText hands to FillText, since an unknown key stays in the line as it is written.
constexpr std::string_view TO_MSG_MARKUP =
    R"(<color=$(nick_color)$><b><u><link="$(sender_uid)$">$(sender_nick)$</link></u></b> $(msg_for)$ <b><u>)"
    R"(<link="$(adresse_uid)$">$(adresse_nick)$</link></u>$(private_msg)$: </b></color>)"
    R"(<color=$(msg_color)$>$(msg_text)$</color>)";
constexpr std::string_view MSG_MARKUP =
    R"(<color=$(nick_color)$><b><u><link="$(sender_uid)$">$(sender_nick)$</link></u>: </b></color>)"
    R"(<color=$(msg_color)$>$(msg_text)$</color>)";

constexpr const char* DEFAULT_COLOR = "#FFFFFF";
constexpr const char* MODERATOR_COLOR = "#CF68FF";
/// Light enough for the dark ground of the lines.
constexpr const char* BAN_COLOR = "#FF7A70";
constexpr const char* MAGIC_GUILD_COLOR = "#CF68FF";
constexpr const char* TO_COLOR = "#49CB4E";
constexpr const char* PRIVATE_COLOR = "#3CB9FF";

}  // namespace

ChatMsgPresenter::ChatMsgPresenter(Smiles smiles, Phrases phrases)
    : _availableSmileSpritesTagsByCodes(std::move(smiles)), _phrases(std::move(phrases)) {}

ChatMsgPresenter::Smiles ChatMsgPresenter::ReadSmiles(const protocol::dic::Dictionaries& tables) {
  Smiles smiles;
  for (const auto& row : tables.chat_smiles()) {
    const std::string sprite = "<sprite name=\"" + SmileSpriteName(row) + "\"/></size>";
    const SmilesTags tags{"<size=24>" + sprite, "<size=18>" + sprite};
    // Of ":), :-)" the first round takes ":)" and cuts off 2 + 2 characters, the second takes
    // ":-)". There the min keeps the cut at 3 instead of 5, which would go past the end.
    for (std::string_view codes = row.code(); !codes.empty();) {
      const std::string_view code = codes.substr(0, codes.find(SMILE_CODE_SEPARATOR));
      // An empty code must not get into the table: HandleSmiles would find it at place 0 of the
      // same rest again and again and never end.
      if (!code.empty()) {
        smiles.emplace_back(code, tags);
      }
      codes.remove_prefix(std::min(codes.size(), code.size() + SMILE_CODE_SEPARATOR.size()));
    }
  }
  return smiles;
}

std::string ChatMsgPresenter::GetText(const ChatUserMessageData& message, MessageDrawTarget target) const {
  const ChatMessage& source = *message.SourceMessage;
  const bool isBroadcast = source.type() == ChatMessage::BROADCAST;
  // A broadcast's text is taken as markup, what players write is escaped.
  std::string text = HandleSmiles(source.text(), target, isBroadcast);
  if (source.format().style_mask() & ChatMessage::TextFormat::BOLD) {
    text = "<b>" + text + "</b>";
  }
  if (source.format().style_mask() & ChatMessage::TextFormat::ITALIC) {
    text = "<i>" + text + "</i>";
  }
  // A broadcast shows the phrase and the id 0 even if a sender is known.
  const bool hasSender = !isBroadcast && message.Sender;
  const auto& addressee = message.Addressee;
  const auto [nickColor, textColor] = GetColors(message);
  // The values are views, partly of temporary strings. These live until the whole expression is
  // done, so FillText may read them but nothing may keep them.
  return FillText(
      addressee ? TO_MSG_MARKUP : MSG_MARKUP,
      {{"nick_color", nickColor},
       {"msg_color", textColor},
       {"msg_text", text},
       {"adresse_nick", addressee ? EscapeMarkup(addressee->Nick()) : ""},
       {"adresse_uid", std::to_string(addressee ? addressee->UserId() : 0)},
       {"msg_for", _phrases.MessageFor},
       {"sender_nick", hasSender ? EscapeMarkup(message.Sender->Nick()) : _phrases.BroadcastSender},
       {"sender_uid", std::to_string(hasSender ? message.Sender->UserId() : 0)},
       {"private_msg", source.type() == ChatMessage::PRIVATE ? _phrases.PrivateMessage : ""}});
}

ChatMsgPresenter::Colors ChatMsgPresenter::GetColors(const ChatUserMessageData& message) {
  const ChatMessage& source = *message.SourceMessage;
  // A format of its own goes before all the rules below. Only the lower 24 bits count, padded to
  // six digits: 0x49CB becomes "#0049CB".
  if (source.has_format()) {
    const std::string color = fmt::format("#{:06X}", source.format().color() & 0xFFFFFF);
    return {color, color};
  }
  const char* color = MAGIC_GUILD_COLOR;
  if (message.Sender) {
    color = !message.Sender->IsModerator()       ? DEFAULT_COLOR
            : source.type() == ChatMessage::KICK ? BAN_COLOR
                                                 : MODERATOR_COLOR;
  }
  // Overrides the sender's colour: a moderator's private message is PRIVATE_COLOR, not
  // MODERATOR_COLOR. An addressed message that is neither private nor personal keeps the sender's.
  if (message.Addressee) {
    if (source.type() == ChatMessage::PRIVATE) {
      color = PRIVATE_COLOR;
    } else if (message.IsPersonal()) {
      color = TO_COLOR;
    }
  }
  return {color, color};
}

std::string ChatMsgPresenter::HandleSmiles(std::string_view text, MessageDrawTarget target,
                                           bool isMarkup) const {
  // The words between the smiles that were found; a code is never looked for in a tag.
  struct Part {
    std::string_view text;
    bool isTag;
  };
  std::vector<Part> parts{{text, false}};
  for (const auto& [code, tags] : _availableSmileSpritesTagsByCodes) {
    // Spares the walk over the parts for codes that aren't in the text at all.
    if (text.find(code) == text.npos) {
      continue;
    }
    const std::string_view tag = target == MessageDrawTarget::MINI ? tags.Mini : tags.Default;
    // "a :) b :)" becomes "a ", tag, " b :)". The loop then steps over the tag and splits the rest
    // in the same way, so repeated codes are found in one pass.
    for (size_t i = 0; i < parts.size(); ++i) {
      // A copy, because the insertion below may move the vector's elements.
      const Part part = parts[i];
      const size_t place = part.isTag ? part.text.npos : part.text.find(code);
      if (place != part.text.npos) {
        parts[i].text = part.text.substr(0, place);
        parts.insert(parts.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                     {{tag, true}, {part.text.substr(place + code.size()), false}});
      }
    }
  }
  std::string line;
  for (const Part& part : parts) {
    line += part.isTag || isMarkup ? std::string(part.text) : EscapeMarkup(part.text);
  }
  return line;
}

}  // namespace chat
