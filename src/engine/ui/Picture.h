#pragma once

#include "engine/ui/Graphic.h"

class Sprite;

/// A picture by name: a vector drawing below assets/pictures ("shield"), or an emoji ("🔒"). It keeps its
/// proportions inside its rectangle and lets the pointer through.
class Picture : public Graphic {
 public:
  Picture() : Graphic(false) {}

  const std::string& Name() const { return _picture; }
  void SetName(std::string_view name);

  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;
  void Draw(Painter& painter) override;

 private:
  Ref<Sprite> GetSprite() const;

  Authored<std::string> _picture{"_picture"};
  Authored<float> _shade{"_shade", 0};
  /// Cut to a circle, for faces.
  Authored<bool> _round{"_round", false};
  mutable Ref<Sprite> _sprite;
};
