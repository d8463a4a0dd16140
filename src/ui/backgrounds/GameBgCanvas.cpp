#include "ui/backgrounds/GameBgCanvas.h"

#include "engine/draw/Texture.h"
#include "engine/ui/RawImage.h"

namespace {

void SetHeight(RectTransform& rect, float height) { rect.SetSizeDelta({rect.SizeDelta().x, height}); }

}  // namespace

void GameBgCanvas::Start() {
  // Also when the canvas is fitted to another screen, once its layout is done.
  GetRect().SizeChangedEvent += {this, &GameBgCanvas::Fit};
  Fit();
}

Ref<Texture> GameBgCanvas::GetTexture() const { return _bgImage->GetTexture(); }

void GameBgCanvas::SetTexture(const Ref<Texture>& texture) {
  _bgImage->SetTexture(texture);
  Fit();
}

void GameBgCanvas::Fit() {
  const Ref<Texture> texture = GetTexture();
  if (!texture) {
    return;
  }
  const Vector2 room = GetRect().Size();
  const Vector2 picture = texture->Size();
  _bgImage->SetPart({(room.x - picture.x) * -0.5f / picture.x, 0, room.x / picture.x, 1});
  SetHeight(_bgImage->GetRect(), picture.y);
  for (SceneObject* band : {_topSolid.Get(), _bottomSolid.Get()}) {
    band->SetActive(room.y > picture.y);
    if (room.y > picture.y) {
      // A little of each lies under the picture's edge.
      SetHeight(band->GetRect(), 20 + (room.y - picture.y) / 2);
    }
  }
}

COMPONENT(GameBgCanvas);
