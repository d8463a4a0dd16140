#pragma once

#include "engine/draw/Painter.h"
#include "engine/ui/Graphic.h"

/// How a sprite fills a rectangle of other proportions.
enum class ImageFit : uint8_t {
  STRETCHED,
  INSIDE,  // whole, with room left at two sides
  COVER    // cut off at two sides
};

/// A sprite stretched over its rectangle, or without one a plain area of its colour. Stops the pointer.
class Image : public Graphic {
 public:
  Image() : Graphic(true) {}

  Ref<Sprite> GetSprite() const;
  void SetSprite(Ref<Sprite> sprite);
  /// Shown in place of the sprite while it is set; not copied.
  void SetOverrideSprite(Ref<Sprite> sprite);

  float FillAmount() const { return _fillAmount; }
  /// Shows a part of it, from 0 to 1.
  void SetFillAmount(float amount);

  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;
  void Draw(Painter& painter) override;

 private:
  Authored<std::string> _spriteName{"_sprite"};
  Authored<float> _fillAmount{"_fillAmount", 1};
  Authored<FillFrom> _fillFrom{"_fillFrom", FillFrom::LEFT};
  Authored<PictureStyle::Mode> _mode{"_mode", PictureStyle::Mode::STRETCHED};
  Authored<ImageFit> _fit{"_fit", ImageFit::STRETCHED};
  /// Cut to the ellipse within its rectangle.
  Authored<bool> _round{"_round", false};
  mutable Ref<Sprite> _sprite;
  Ref<Sprite> _override;
};
