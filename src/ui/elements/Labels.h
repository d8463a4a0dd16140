#pragma once

#include <optional>

#include "engine/Geometry.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class GameRawImage;
class Text;

/// A title between two ornaments that fill the rest of the line.
class DecoratedTitle final : public Component {
 public:
  void SetText(const std::string& text);

 private:
  Authored<Text> _text{"_text"};
};

/// Lines of text by their index; the object above each line is shown or hidden.
class MultilineTextList final : public Component {
 public:
  void ChangeLine(size_t index, const std::string& text);
  void ChangeLine(size_t index, const std::string& text, Color color);
  void SetLineActive(size_t index, bool active);

 private:
  AuthoredList<Text> _instances{"_instances"};
};

namespace CommonElements {

/// An icon with a label, as a record of a view.
struct IconLabel {
  void UpdateView(const std::string& iconAssetId, const std::string& text) const;
  void SetText(const std::string& text) const;

  Authored<GameRawImage> Icon{"_icon"};
  Authored<Text> Label{"_label"};
};

}  // namespace CommonElements

/// An icon with a value.
class SimpleIconValue : public Component {
 public:
  const std::string& IconAssetId() const;
  void SetIconAssetId(const std::string& assetId);
  std::string Value() const { return _value.value_or(""); }
  void SetValue(const std::string& value);
  void SetColor(Color color);

 protected:
  virtual void HandleValueChanged();

 private:
  Authored<GameRawImage> _icon{"_icon"};
  Authored<Text> _valueLabel{"_valueLabel"};
  /// None while the label shows what its template says.
  std::optional<std::string> _value;
};
