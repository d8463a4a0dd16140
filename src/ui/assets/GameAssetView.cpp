/*
 * Routes an asset id to one of two parts, a picture or an animation, and passes on their ready and
 * failed events as its own. SetAssetId empties both parts before it picks one, so it leaves at
 * most one with content and IsReady may ask either. Grayscale, sorting and interactability go to
 * both parts, whichever is shown, so they still hold when the kind changes.
 */
#include "ui/assets/GameAssetView.h"

#include <algorithm>
#include <limits>

#include "engine/ui/Collider.h"
#include "framework/Debug.h"
#include "protocol/DicAssets.pb.h"
#include "ui/assets/AssetTable.h"

namespace {

bool IsAbout(float a, float b) {
  constexpr float EPSILON = std::numeric_limits<float>::denorm_min();
  return std::abs(b - a) < std::max(0.000001f * std::max(std::abs(a), std::abs(b)), EPSILON * 8);
}

}  // namespace

void GameAssetView::Awake() {
  PictureLoading().ReadyEvent += {this, &GameAssetView::HandleReady};
  PictureLoading().FailedEvent += {this, &GameAssetView::HandleFailed};
  _gameAnimationView->ReadyEvent += {this, &GameAssetView::HandleReady};
  _gameAnimationView->FailedEvent += {this, &GameAssetView::HandleFailed};
}

bool GameAssetView::IsReady() const { return PictureLoading().IsReady() || _gameAnimationView->IsReady(); }

void GameAssetView::SetAssetId(const std::string& assetId) {
  if (assetId == _assetId) {
    return;
  }
  PictureContent().SetAssetId("");
  _gameAnimationView->SetAssetId("");
  _assetId = assetId;
  _kind = Kind::NONE;
  const auto* asset = assetId.empty() ? nullptr : AssetTable::Get().GetAsset(assetId);
  if (!asset) {
    return;
  }
  switch (asset->asset_kind_id()) {
    case protocol::dic::AssetDic::IMAGE:
      _kind = Kind::PICTURE;
      break;
    case protocol::dic::AssetDic::ANIMATION:
      _kind = Kind::ANIMATION;
      break;
    default:
      // The id is kept although nothing is shown, so setting the same one again returns early and
      // doesn't repeat the warning.
      Debug::LogWarning("GameAssetView: unknown type of asset: {0} for assetId: {1} and path: {2}",
                        asset->asset_kind_id(), asset->asset_id(), asset->path());
      return;
  }
  // _kind has to be set before this call, because the answer may come within it and a handler of
  // ReadyEvent may ask for CurrentContent.
  CurrentContent()->SetAssetId(assetId);
}

IGameAssetContent* GameAssetView::CurrentContent() const {
  switch (_kind) {
    case Kind::PICTURE:
      return &PictureContent();
    case Kind::ANIMATION:
      return _gameAnimationView.Get();
    case Kind::NONE:
      break;
  }
  return nullptr;
}

void GameAssetView::SetGrayscale(float value) {
  PictureGrayscale().SetGrayscale(value);
  _gameAnimationView->SetGrayscale(value);
}

void GameAssetView::SetGrayscale(float value, float duration) {
  if (IsAbout(value, _grayscaleValue)) {
    return;
  }
  const float from = std::exchange(_grayscaleValue, value);
  _grayscaleTween.Kill();
  if (duration <= 0) {
    SetGrayscale(value);
  } else {
    _grayscaleTween = Tween::Number(this, from, value, duration, [this](float grey) { SetGrayscale(grey); });
  }
}

// Stops the tween, whose callback uses this object, and removes the handlers before it empties the
// parts, so that emptying them raises nothing further from here.
void GameAssetView::OnDestroy() {
  _grayscaleTween.Kill();
  PictureLoading().ReadyEvent -= {this, &GameAssetView::HandleReady};
  PictureLoading().FailedEvent -= {this, &GameAssetView::HandleFailed};
  _gameAnimationView->ReadyEvent -= {this, &GameAssetView::HandleReady};
  _gameAnimationView->FailedEvent -= {this, &GameAssetView::HandleFailed};
  SetAssetId("");
}

void GameAssetViewRawImage::SetInteractable(bool interactable) {
  _interactable = interactable;
  _gameRawImage->SetTakesHits(interactable);
  GameAnimationView().SetInteractable(interactable);
}

Rect GameAssetViewRawImage::ContentRect() const {
  return CurrentKind() == Kind::PICTURE ? _gameRawImage->Loader().ContentRect() : Rect();
}

void GameAssetViewSpriteRenderer::Awake() {
  GameAssetView::Awake();
  // The animation view starts with the sprite renderer's sorting, so both kinds of asset are drawn
  // at the same depth.
  GameAnimationView().SetSortingLayerId(SortingLayerId());
  GameAnimationView().SetSortingOrder(SortingOrder());
  _loader->ClickEvent += {this, &GameAssetViewSpriteRenderer::HandleClicked};
  GameAnimationView().ClickEvent += {this, &GameAssetViewSpriteRenderer::HandleClicked};
}

void GameAssetViewSpriteRenderer::SetSortingOrder(int order) {
  SpriteRenderer().SetSortingOrder(order);
  GameAnimationView().SetSortingOrder(order);
}

void GameAssetViewSpriteRenderer::SetSortingLayerId(int id) {
  SpriteRenderer().SetSortingLayerId(id);
  GameAnimationView().SetSortingLayerId(id);
}

void GameAssetViewSpriteRenderer::SetInteractable(bool interactable) {
  _interactable = interactable;
  _loader->SetInteractable(interactable);
  GameAnimationView().SetInteractable(interactable);
}

Rect GameAssetViewSpriteRenderer::Bounds() const {
  if (CurrentKind() == Kind::PICTURE) {
    return _loader->Bounds();
  }
  const auto& animation = GameAnimationView().CurrentAnimation();
  if (CurrentKind() == Kind::NONE || !animation) {
    return {};
  }
  const SceneObject& shown = animation->GetComponent().GetObject();
  // A collider wins over the renderer, so the bounds follow the area that takes hits where there
  // is one.
  if (const auto collider = shown.Get<Collider>()) {
    return collider->Bounds();
  }
  const auto renderer = shown.Get<Renderer>();
  return renderer ? renderer->WorldBounds() : Rect();
}

void GameAssetViewSpriteRenderer::HandleClicked() {
  ResolveEvent(*this);
  ClickedEvent(*this);
}

COMPONENT(GameAssetViewRawImage);
COMPONENT(GameAssetViewSpriteRenderer);
