#pragma once

#include "engine/ui/Graphic.h"

class Texture;

/// A texture, or a part of it, stretched over its rectangle; nothing without one. Stops the pointer.
class RawImage : public Graphic {
 public:
  RawImage() : Graphic(true) {}

  Ref<Texture> GetTexture() const { return _texture; }
  void SetTexture(Ref<Texture> texture);
  /// The part that is shown, in shares of the texture from its lower left corner. Outside of 0 to 1 the
  /// texture's wrap mode decides.
  Rect Part() const { return _part; }
  void SetPart(Rect part);

  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;
  void Draw(Painter& painter) override;

 private:
  Ref<Texture> _texture;
  Rect _part{0, 0, 1, 1};
};
