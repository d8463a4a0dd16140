#include "ui/layout/FitHeight.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"

void FitHeight::SetMaxHeight(float height) {
  _maxHeight = height;
  _height = 0;
  Fit();
}

void FitHeight::Awake() {
  GetObject().Child(0).GetRect().SizeChangedEvent += {this, &FitHeight::Fit};
  Fit();
}

void FitHeight::Fit() {
  SceneObject& content = GetObject().Child(0);
  const auto [width, height] = content.GetRect().Size();
  const float scale = std::min({1.0f, _maxHeight / height, *_maxWidth / width});
  if (content.LocalScale().y != scale) {
    content.SetLocalScale(scale);
  }
  _height = std::max(height * scale, *_keepsHeight ? _height : 0);
  if (GetRect().Style().height != _height) {
    GetRect().Style().height = _height;
    GetRect().MarkForRebuild();
  }
}

COMPONENT(FitHeight);
