#pragma once

#include <optional>

#include "engine/scene/Authored.h"
#include "ui/states/ComponentWithStates.h"

class Text;

/// Who speaks: somebody above the bubble, or the guide at one of its sides.
enum class MessageBubbleState { DEFAULT, LEFT, RIGHT };

struct MessageBubbleViewArgs {
  MessageBubbleState State = MessageBubbleState::DEFAULT;
  std::string Text;
  /// How far from the left and from the top, as a share of the room that the bubble leaves.
  float NormalizedX = 0;
  float NormalizedY = 0;
  /// Only the width counts: the height follows the text.
  std::optional<Vector2> Size;
};

/// A speech bubble that stands anywhere in the object above it.
class MessageBubbleView final : public ComponentWithStates<MessageBubbleState> {
 public:
  void Init(const MessageBubbleViewArgs& args);
  void SetText(std::string_view text);
  void SetPosition(float normalizedX, float normalizedY);

 private:
  Authored<Text> _text{"_text"};
};
