#pragma once

#include <string>
#include <utility>
#include <vector>

#include "clans/chat/ChatData.h"

namespace chat {

/// Writes a message as one line of rich text: who says it, to whom, and what, in colours that tell as much.
/// Nicks are links with the player's id, for his menu.
class ChatMsgPresenter final : public Object {
 public:
  /// Between the codes of one smile.
  static constexpr std::string_view SMILE_CODE_SEPARATOR = ", ";

  /// The tags that show a smile.
  struct SmilesTags {
    std::string Default;
    std::string Mini;
  };
  /// By what is typed for it; earlier ones come first.
  using Smiles = std::vector<std::pair<std::string, SmilesTags>>;
  static Smiles ReadSmiles(const protocol::dic::Dictionaries& tables);

  struct Phrases {
    /// Between the two nicks.
    std::string MessageFor;
    /// In place of a sender.
    std::string BroadcastSender;
    /// Behind the second nick.
    std::string PrivateMessage;
  };

  ChatMsgPresenter(Smiles smiles, Phrases phrases);

  std::string GetText(const ChatUserMessageData& message, MessageDrawTarget target) const;

 private:
  struct Colors {
    std::string Nick;
    std::string Message;
  };
  static Colors GetColors(const ChatUserMessageData& message);
  std::string HandleSmiles(std::string_view text, MessageDrawTarget target, bool isMarkup) const;

  const Smiles _availableSmileSpritesTagsByCodes;
  const Phrases _phrases;
};

}  // namespace chat
