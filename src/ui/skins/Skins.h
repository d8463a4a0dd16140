#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "ui/GameTable.h"

/// A decoration for the season: its object is shown while the seasonal skin is on, and the ordinary graphic,
/// which it covers, while it is off.
///
/// Each kind of skin asks the static data once and keeps the answer for the whole run. `TGraphic` is what the
/// decoration is drawn by, `TReplaced` what it covers.
template <class TGraphic, class TReplaced>
class AbstractSkin : public Component {
 public:
  /// None until a skin of this kind has found the static data.
  static std::optional<bool> EnableUISkin() { return _enableUISkin; }

  void Awake() override {
    if (!_enableUISkin) {
      _enableUISkin = GameTable::Get().GetBoolParameter("enable_ny_skin");
    }
    const bool isOn = _enableUISkin.value_or(false);
    if (_replaceObject) {
      _replaceObject->SetEnabled(!isOn);
    }
    if (Get<TGraphic>()) {
      GetObject().SetActive(isOn);
    }
  }

 private:
  static inline std::optional<bool> _enableUISkin;

  Authored<TReplaced> _replaceObject{"_replaceObject", Field::MAY_MISS};
};

/// On the canvas.
class ImageSkin final : public AbstractSkin<Image, Graphic> {};
/// In the world.
class SpriteSkin final : public AbstractSkin<SpriteRenderer, Renderer> {};
