/*
 * Loads an animation by asset id, takes over the instance that arrives and drives it. SetAssetId
 * asks the resource manager, which answers in HandleLoaded or HandleFailed; both compare the url
 * with _resourceUrl to drop answers that are out of date. Settings such as the sorting order are
 * stored before they are applied, so they also reach an animation that arrives later. After a
 * failure the id moves to _failedAssetId, where it waits for RetryEvent or a new id.
 */
#include "ui/assets/GameAnimationView.h"

#include "resources/GameResourcesManager.h"
#include "ui/assets/AssetTable.h"

void GameAnimationView::SetAssetId(const std::string& assetId) {
  // After a failure _assetId is empty, so asking for "" must still get past this check to drop the
  // waiting retry.
  if (assetId == _assetId && _failedAssetId.empty()) {
    return;
  }
  Clear();
  _animationState.clear();
  _assetId = assetId;
  _resourceUrl = AssetTable::Get().GetAssetPath(assetId);
  if (!_resourceUrl.empty()) {
    GameResourcesManager::GetAnimation(_resourceUrl, {this, &GameAnimationView::HandleLoaded},
                                       {this, &GameAnimationView::HandleFailed}, true);
  }
}

void GameAnimationView::Clear() {
  _isReady = false;
  _assetId.clear();
  // RetryEvent is subscribed only while _failedAssetId is set, so the id tells whether to
  // unsubscribe.
  if (!std::exchange(_failedAssetId, {}).empty()) {
    GameResourcesManager::RetryEvent() -= {this, &GameAnimationView::HandleRetry};
  }
  if (const std::string url = std::exchange(_resourceUrl, {}); !url.empty()) {
    GameResourcesManager::ReleaseAnimation(url);
  }
  if (const auto animation = std::exchange(_currentAnimation, {})) {
    animation->ClickEvent -= {this, &GameAnimationView::HandleClicked};
    animation->CompleteEvent -= {this, &GameAnimationView::HandleCompleted};
    animation->GetComponent().GetObject().Destroy();
  }
}

void GameAnimationView::HandleLoaded(const Ref<IGameAnimation>& animation, const std::string& url) {
  SceneObject& shown = animation->GetComponent().GetObject();
  // One that went away and came back is answered twice.
  if (!IsAlive() || url != _resourceUrl || _currentAnimation) {
    // The instance is the view's to keep or destroy, so an unwanted one would stay in the scene
    // without this.
    shown.Destroy();
    return;
  }
  _currentAnimation = animation;
  animation->ClickEvent += {this, &GameAnimationView::HandleClicked};
  animation->CompleteEvent += {this, &GameAnimationView::HandleCompleted};
  shown.SetParent(&GetObject(), SceneObject::Keep::LOCAL);
  shown.SetLocalPosition({});
  shown.SetLocalScale(1);
  shown.SetLayer(GetObject().Layer());
  if (const std::string state = std::exchange(_animationState, {}); state.empty()) {
    animation->Play(_loop);
  } else {
    animation->Play(state, _loop);
  }
  animation->SetSortingOrder(_sortingOrder);
  animation->SetSortingLayerId(_sortingLayerId);
  animation->SetInteractable(_interactable);
  if (_grayscale) {
    SetGrayscale(*_grayscale);
  }
  AnimationReadyEvent(*animation);
  // A handler may have asked for something else.
  if (_currentAnimation == animation) {
    _isReady = true;
    ReadyEvent(*this);
  }
}

void GameAnimationView::HandleFailed(const std::string& url) {
  if (!IsAlive() || url != _resourceUrl) {
    return;
  }
  std::string assetId = _assetId;
  // Clear gives the failed request back and empties _assetId, hence the copy above. It leaves
  // _animationState alone, so HandleRetry can still ask for that state.
  Clear();
  _failedAssetId = std::move(assetId);
  GameResourcesManager::RetryEvent() += {this, &GameAnimationView::HandleRetry};
  FailedEvent(*this);
}

void GameAnimationView::HandleRetry(const std::string& url) {
  if (!url.empty() && url != AssetTable::Get().GetAssetPath(_failedAssetId)) {
    return;
  }
  const std::string state = _animationState;
  // Passed as a copy, because SetAssetId takes a reference and its call to Clear empties
  // _failedAssetId.
  SetAssetId(std::string(_failedAssetId));
  if (!state.empty()) {
    PlayAnimation(state);
  }
}

void GameAnimationView::PlayAnimation(const std::string& state) {
  if (_currentAnimation) {
    _currentAnimation->Play(state, _loop);
  } else {
    _animationState = state;
  }
}

void GameAnimationView::SetInteractable(bool interactable) {
  _interactable = interactable;
  if (_currentAnimation) {
    _currentAnimation->SetInteractable(interactable);
  }
}

void GameAnimationView::SetSortingOrder(int order) {
  _sortingOrder = order;
  if (_currentAnimation) {
    _currentAnimation->SetSortingOrder(order);
  }
}

void GameAnimationView::SetSortingLayerId(int id) {
  _sortingLayerId = id;
  if (_currentAnimation) {
    _currentAnimation->SetSortingLayerId(id);
  }
}

void GameAnimationView::SetGrayscale(float value) {
  _grayscale = value;
  if (auto animation = As<IGrayscalable>(_currentAnimation)) {
    animation->SetGrayscale(value);
  }
}

COMPONENT(GameAnimationView);
