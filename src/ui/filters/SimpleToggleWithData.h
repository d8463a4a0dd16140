#pragma once

#include <any>
#include <string_view>

#include "engine/scene/Authored.h"

class Text;
class Toggle;

/// A row to be ticked off, with a value of its owner's.
class SimpleToggleWithData final : public Component {
 public:
  void Init(std::any data, std::string_view text);
  const std::any& Data() const { return _data; }
  ::Toggle& Toggle() const { return *_toggle; }
  /// What lies behind the row.
  SceneObject& BG() const { return *_bg; }

  /// Switched on or off.
  Event<SimpleToggleWithData&> ToggleEvent;

  void Awake() override;

 private:
  void HandleToggled(bool) { ToggleEvent(*this); }

  Authored<Text> _text{"_text"};
  Authored<::Toggle> _toggle{"_toggle"};
  Authored<SceneObject> _bg{"_bg"};
  std::any _data;
};
