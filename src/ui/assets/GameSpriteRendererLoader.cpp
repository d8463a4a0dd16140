/*
 * Loads a sprite into the SpriteRenderer of its object and fades it in. SetSource makes the
 * renderer transparent and releases the old url; HandleLoaded sets the new sprite and raises the
 * alpha, over _fadeInDuration or at once if that is 0 or less. The interactable variant reshapes
 * its polygon collider, if it has one, to the sprite's outline before ReadyEvent is raised.
 */
#include "ui/assets/GameSpriteRendererLoader.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Collider.h"
#include "framework/Debug.h"
#include "resources/GameResourcesManager.h"

// The object needs a SpriteRenderer of its own; none is added here.
SpriteRenderer& GameSpriteRendererLoader::SpriteRenderer() const { return *Get<::SpriteRenderer>(); }

void GameSpriteRendererLoader::SetSource(AssetSource source) {
  const std::string before = _source.Url();
  _source = std::move(source);
  if (_source.Url() == before) {
    return;
  }
  Release(before);
  _isReady = false;
  // A fade still running would raise the alpha again after it is set to 0.
  _colorTween.Kill();
  SpriteRenderer().SetColor(WHITE.WithAlpha(0));
  if (_source.Url().empty()) {
    // With nothing to load no answer will come, so the sprite and the collider's shape are cleared
    // here.
    SpriteRenderer().SetSprite({});
    HandleSpriteChanged();
    return;
  }
  Load();
}

void GameSpriteRendererLoader::Load() {
  _isLoading = true;
  GameResourcesManager::GetSprite(_source.Url(), {this, &GameSpriteRendererLoader::HandleLoaded},
                                  {this, &GameSpriteRendererLoader::HandleFailed}, _source.IsKeptOnDevice());
}

void GameSpriteRendererLoader::HandleRetry(const std::string& url) {
  if (url.empty() || url == _source.Url()) {
    Release(_source.Url());
    Load();
  }
}

void GameSpriteRendererLoader::Release(const std::string& url) {
  _isLoading = false;
  GameResourcesManager::RetryEvent() -= {this, &GameSpriteRendererLoader::HandleRetry};
  if (!url.empty()) {
    GameResourcesManager::ReleaseSprite(url);
  }
}

void GameSpriteRendererLoader::HandleLoaded(const Ref<Sprite>& sprite, const std::string& url) {
  // One that went away and came back is answered twice.
  if (url != _source.Url() || !_isLoading || !IsAlive()) {
    return;
  }
  _isLoading = false;
  SpriteRenderer().SetSprite(sprite);
  _colorTween.Kill();
  if (_fadeInDuration > 0) {
    _colorTween = Tween::Alpha(SpriteRenderer(), 1, _fadeInDuration).Ease(Ease::OUT_CUBIC);
  } else {
    SpriteRenderer().SetColor(WHITE);
  }
  _isReady = true;
  HandleSpriteChanged();
  ReadyEvent(*this);
}

void GameSpriteRendererLoader::HandleFailed(const std::string& url) {
  if (url == _source.Url() && _isLoading && IsAlive()) {
    // The renderer is still transparent from SetSource, so a failure has no picture to hide.
    _isLoading = false;
    Debug::Log("GameImage load texture with url {0} failed", url);
    GameResourcesManager::RetryEvent() += {this, &GameSpriteRendererLoader::HandleRetry};
    FailedEvent(*this);
  }
}

void GameSpriteRendererLoader::SetGrayscale(float value) {
  SpriteRenderer().Properties().Set("_GrayscaleAmount", value);
}

void GameSpriteRendererLoader::OnDestroy() {
  _colorTween.Kill();
  Release(std::exchange(_source, {}).Url());
}

void GameSpriteRendererLoaderInteractable::HandleSpriteChanged() {
  if (auto collider = Get<PolygonCollider>()) {
    const Ref<Sprite>& sprite = SpriteRenderer().GetSprite();
    // No sprite gives no points, which leaves the collider without a shape.
    collider->SetPoints(sprite ? sprite->Outline() : std::vector<Vector2>());
  }
}

void GameSpriteRendererLoaderInteractable::SetInteractable(bool interactable) {
  if (auto collider = Get<PolygonCollider>()) {
    collider->SetEnabled(interactable);
  }
}

Rect GameSpriteRendererLoaderInteractable::Bounds() const {
  const auto collider = Get<Collider>();
  // Takes the area of any collider, not just a polygon one, and falls back on the drawn size.
  return collider ? collider->Bounds() : SpriteRenderer().WorldBounds();
}

COMPONENT(GameSpriteRendererLoader);
COMPONENT(GameSpriteRendererLoaderInteractable);
