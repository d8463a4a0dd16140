/*
 * Drives a tooltip from the first touch to the panel. The first `Show` of a source makes it
 * current and places the waiting animation; a second one replaces that by the panel, which gets
 * its place two frames later. `Hide` ends either state. A source displaced while it waited is
 * ignored until it is hidden or a panel is shown.
 */
#include "ui/tooltips/ToolTipController.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "framework/components/ComponentPointerClickHandler.h"

namespace {

constexpr float RADIUS_AROUND_POINTER = 20;

// One axis of the position. With a radius of 20 and a size of 100 on a screen of 1000, point 500
// gives 500 + 14.14 + 50 = 564.14, while point 950 would be out behind and gives 950 - 20 - 50 =
// 880.
float Beside(float point, float size, float radius, float screen) {
  const bool isOutBefore = point - radius - size < 0;
  const bool isOutBehind = point + radius + size > screen;
  if (isOutBefore && isOutBehind) {
    return std::floor(screen / 2);
  }
  if (isOutBehind) {
    return point - radius - size / 2;
  }
  // On the diagonal the panel comes nearer.
  return point + (isOutBefore ? radius : radius * 0.70710677f) + size / 2;
}

}  // namespace

Vector2 ToolTipController::GetPosition(Vector2 point, Vector2 size, Vector2 radius, Vector2 screen) {
  return {Beside(point.x, size.x, radius.x, screen.x), Beside(point.y, size.y, radius.y, screen.y)};
}

void ToolTipController::Awake() {
  _awaitAnimation->SetActive(false);
  _overlap->GetObject().SetActive(false);
  _overlap->OnPointerDownEvent += {this, &ToolTipController::HandleOverlapPressed};
}

Vector2 ToolTipController::PlaceFor(RectTransform& target) const {
  const Ref<Canvas> canvas = Canvas::Of(GetObject());
  const float scale = canvas->ScaleFactor();
  // Radius and size are in units of the canvas and need the scale; the touch and the screen are in
  // pixels.
  const float radius = RADIUS_AROUND_POINTER * scale;
  return GetPosition(_currentSource->GetStartPosition(), target.Size() * scale, {radius, radius},
                     canvas->GetRect().WorldRect().Size());
}

void ToolTipController::Show(IToolTipSource& source) {
  const Ref<IToolTipSource> shown(&source);
  if (shown == _currentSource) {
    ShowPanel();
    return;
  }
  // Another finger has displaced its circle, so the completed press must not bring up a panel.
  if (std::find(_previousSources.begin(), _previousSources.end(), shown) != _previousSources.end()) {
    return;
  }
  // This also clears `_currentSource`, so only a source that was still waiting goes on the list
  // below.
  if (_currentView) {
    Hide(*_currentSource);
  }
  if (_currentSource) {
    _previousSources.push_back(_currentSource);
  }
  _currentSource = shown;
  ShowAwait();
}

void ToolTipController::ShowAwait() {
  _awaitAnimation->SetActive(true);
  // The first time it has no size yet.
  Canvases::Get().Update();
  _awaitAnimation->SetPosition(PlaceFor(_awaitAnimation->GetRect()));
}

void ToolTipController::ShowPanel() {
  if (_currentView) {
    return;
  }
  _awaitAnimation->SetActive(false);
  try {
    _currentView = _currentSource->ToolTipDataProvider().GetData()->CreateContent(GetObject());
  } catch (...) {
    // Else the next press would find it half shown.
    Hide(*_currentSource);
    throw;
  }
  _overlap->GetObject().SetActive(true);
  _overlap->GetObject().SetAsLastSibling();
  // Unseen until its size is known.
  _currentView->SetLocalScale(0);
  StartRoutine(PlacePanel());
  _previousSources.clear();
  ShownEvent(*_currentSource);
}

Task<> ToolTipController::PlacePanel() {
  // A reference of its own, since after two frames `_currentView` may be empty or another panel.
  const Ref<SceneObject> view = _currentView;
  co_await NextFrame();
  co_await NextFrame();
  if (view->IsAlive()) {
    view->SetPosition(PlaceFor(view->GetRect()));
    view->SetLocalScale(1);
  }
}

void ToolTipController::Hide(IToolTipSource& source) {
  const Ref<IToolTipSource> hidden(&source);
  std::erase(_previousSources, hidden);
  // A source that isn't current only leaves the list; what is shown for another one stays.
  if (hidden != _currentSource) {
    return;
  }
  if (auto view = std::exchange(_currentView, {})) {
    view->Destroy();
  }
  _awaitAnimation->SetActive(false);
  _overlap->GetObject().SetActive(false);
  _currentSource = nullptr;
}

COMPONENT(ToolTipController);
