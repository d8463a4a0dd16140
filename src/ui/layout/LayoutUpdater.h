#pragma once

#include <string_view>

#include "engine/scene/Authored.h"

class Text;

/// Lays its object out again one frame later, when everything that changed has its final content.
class LayoutUpdater final : public Component {
 public:
  void Rebuild();

  void Start() override { Rebuild(); }
};

/// A text whose surroundings follow its size.
class TextFieldWhitLayoutUpdater final : public Component {
 public:
  const std::string& GetText() const;
  void SetText(std::string_view text);

 private:
  Authored<Text> _textField{"_textField"};
  Authored<LayoutUpdater> _layoutUpdater{"_layoutUpdater"};
};
