/*
 * Fits the width of a tiled sprite to the screen at the start, after a scaling of the game content
 * and after each `SetSprite`.
 */
#include "ui/backgrounds/GameBgWorldOrthographic.h"

#include <algorithm>

#include "engine/draw/SpriteRenderer.h"
#include "framework/screen/AppSize.h"
#include "framework/screen/GameScaler.h"

void GameBgWorldOrthographic::Start() {
  if (const auto scaler = GameScaler::Instance()) {
    Listen(scaler, &GameScaler::GameContentScaledEvent, {this, &GameBgWorldOrthographic::Fit});
  }
  Fit();
}

Ref<Sprite> GameBgWorldOrthographic::GetSprite() const { return Get<SpriteRenderer>()->GetSprite(); }

void GameBgWorldOrthographic::SetSprite(const Ref<Sprite>& sprite) {
  Get<SpriteRenderer>()->SetSprite(sprite);
  Fit();
}

void GameBgWorldOrthographic::Fit() {
  const auto renderer = Get<SpriteRenderer>();
  // Stays 0 without a sprite, which also keeps the division below from dividing by zero.
  const int tile = renderer->GetSprite() ? static_cast<int>(renderer->GetSprite()->Size().x) : 0;
  const auto screen = AppSize::Instance();
  if (tile > 0 && screen) {
    // Integer division throughout: 1920 / 256 gives 7, (7 + 2) / 3 * 3 gives 9 tiles.
    const int tiles = std::max(3, (screen->ScreenWidth() / tile + 2) / 3 * 3);
    renderer->SetSize({static_cast<float>(tiles * tile), 1024});
  }
}

COMPONENT(GameBgWorldOrthographic);
