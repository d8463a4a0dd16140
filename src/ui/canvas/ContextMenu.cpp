#include "ui/canvas/ContextMenu.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/Selection.h"

namespace {

constexpr float MOVE_DURATION = 0.1f;

/// Keeps a span of this size around the middle within the screen.
float Inside(float middle, float size, float screen) {
  return middle < size / 2 ? size / 2 : std::min(middle, screen - size / 2);
}

}  // namespace

ContextMenuGuide& ContextMenuGuide::Get() {
  static ContextMenuGuide guide;
  return guide;
}

Ref<SceneObject> ContextMenuController::Create(ContextMenuId id) {
  HideCurrentContextMenu();
  const std::string* path = _config.Find(id);
  const auto original = path ? Templates::Get().FindObject(*path) : Ref<SceneObject>();
  if (!original) {
    throw std::out_of_range("there is no context menu '" + std::string(EnumName(id)) + "'");
  }
  return original->Copy(_container.Get());
}

void ContextMenuController::Open(Ref<IBaseContextMenu> menu, Vector2 position) {
  _currentContextMenu = menu;
  Selection::Get().Select(&GetObject());
  ContextMenuShowEvent(*menu);

  const Ref<Canvas> canvas = Canvas::Of(GetObject());
  const Vector2 size = menu->MenuSize() * canvas->ScaleFactor();
  const Rect screen = canvas->GetRect().WorldRect();
  menu->MenuObject().SetPosition(position);
  Tween::Move(menu->MenuObject(),
              Vector2{Inside(position.x, size.x, screen.width), Inside(position.y, size.y, screen.height)},
              MOVE_DURATION)
      .Ease(Ease::OUT_QUAD);
}

void ContextMenuController::HideCurrentContextMenu() {
  if (const auto hiding = std::exchange(_hiding, {})) {
    hiding->Stop();
  }
  // Forgotten first: a listener may hide it too, or show another one.
  if (const auto menu = std::exchange(_currentContextMenu, {})) {
    ContextMenuHideEvent(*menu);
    menu->MenuObject().Destroy();
  }
}

void ContextMenuController::ForceHide() { HideCurrentContextMenu(); }

void ContextMenuController::RequestHide() {
  auto& guide = ContextMenuGuide::Get();
  if (guide.HasTarget()) {
    guide.TargetAchievedStartEvent.AddOnce({this, &ContextMenuController::HandleTargetAchieved});
  } else if (_currentContextMenu && !_hiding) {
    _hiding = StartRoutine(HideAtEndOfFrame());
  }
}

Task<> ContextMenuController::HideAtEndOfFrame() {
  co_await EndOfFrame();
  _hiding = nullptr;
  HideCurrentContextMenu();
}

void ContextMenuController::HandleTargetAchieved() {
  ContextMenuGuide::Get().TargetAchievedStartEvent -= {this, &ContextMenuController::HandleTargetAchieved};
  if (!_currentContextMenu) {
    return;
  }
  if (ContextMenuGuide::Get().IsTransparent()) {
    Selection::Get().Select(&GetObject());
  } else if (!_hiding) {
    _hiding = StartRoutine(HideAtEndOfFrame());
  }
}

void ContextMenuController::OnDeselect(PointerData* data) {
  if (!_currentContextMenu) {
    return;
  }
  RequestHide();
  if (data) {
    data->isEligibleForClick = false;
  }
}

void ContextMenuController::OnDestroy() {
  ContextMenuGuide::Get().TargetAchievedStartEvent -= {this, &ContextMenuController::HandleTargetAchieved};
}

COMPONENT(ContextMenuController);
