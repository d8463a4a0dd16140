/*
 * Draws a given texture, or a part of it, over the whole content rectangle without keeping its
 * proportions. Without a texture it has no wish and paints nothing.
 */
#include "engine/ui/RawImage.h"

#include "engine/draw/Painter.h"

void RawImage::SetTexture(Ref<Texture> texture) {
  if (_texture != texture) {
    _texture = std::move(texture);
    MarkForLayout();
  }
}

void RawImage::SetPart(Rect part) {
  if (_part != part) {
    _part = part;
    MarkForPainting();
  }
}

// A part of 0.5 of a texture 256 wide wants 128.
float RawImage::PreferredWidth() const { return _texture ? _texture->Size().x * _part.width : UNSET; }
float RawImage::PreferredHeight(float) const { return _texture ? _texture->Size().y * _part.height : UNSET; }

void RawImage::Draw(Painter& painter) {
  if (_texture) {
    PictureStyle style;
    style.color = GetColor();
    style.part = _part;
    painter.DrawPicture(*_texture, ContentRect(), style);
  }
}

COMPONENT(RawImage);
