#pragma once

#include "engine/draw/Painter.h"
#include "engine/draw/Renderer.h"

/// Shows a sprite in the world.
class SpriteRenderer final : public Renderer {
 public:
  const Ref<Sprite>& GetSprite() const { return _sprite; }
  void SetSprite(Ref<Sprite> sprite) { _sprite = std::move(sprite); }
  Color GetColor() const { return _color; }
  void SetColor(Color color) { _color = color; }
  PictureStyle::Mode DrawMode() const { return _drawMode; }
  void SetDrawMode(PictureStyle::Mode mode) { _drawMode = mode; }
  /// Counts when the sprite is tiled or sliced; at first its natural size.
  Vector2 Size() const;
  void SetSize(Vector2 size) { _size = size; }

  Rect LocalBounds() const override;
  void Paint(Painter& painter) const override;

 private:
  Authored<Ref<Sprite>> _sprite{"_sprite"};
  Authored<Color> _color{"_color"};
  Authored<PictureStyle::Mode> _drawMode{"_drawMode", PictureStyle::Mode::STRETCHED};
  Authored<Vector2> _size{"_size"};
  Authored<bool> _flipX{"_flipX", false};
};
