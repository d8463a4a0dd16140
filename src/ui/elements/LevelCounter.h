/*
 * Keeps no level of its own, only the text showing it.
 */
#pragma once

#include "engine/scene/Authored.h"

class Text;

/// Shows a level.
class LevelCounter final : public Component {
 public:
  void SetLevel(uint32_t level);

 private:
  Authored<Text> _text{"_text"};
};
