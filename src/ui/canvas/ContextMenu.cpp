/*
 * Creates, places and removes the one open context menu. `Show` runs `Create`, which closes the
 * former menu, then fills the copy and calls `Open`, which selects the controller. Losing that
 * selection leads through `OnDeselect` to `RequestHide`, which waits for the end of the frame or
 * for the hint guide.
 */
#include "ui/canvas/ContextMenu.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/Selection.h"
#include "ui/guide/GuideTargets.h"

namespace {

constexpr float MOVE_DURATION = 0.1f;

/// Keeps a span of this size around the middle within the screen.
float Inside(float middle, float size, float screen) {
  // With size 200 on a screen of 1000, a middle of 50 becomes 100 and one of 950 becomes 900.
  return middle < size / 2 ? size / 2 : std::min(middle, screen - size / 2);
}

}  // namespace

Ref<SceneObject> ContextMenuController::Create(ContextMenuId id) {
  ForceHide();
  const std::string path = fmt::format("Prefabs/UI/ContextMenu/{}ContextMenu", EnumName(id));
  const auto original = Templates::Get().FindObject(path);
  if (!original) {
    throw std::out_of_range("there is no context menu [" + path + "]");
  }
  return original->Copy(_container.Get());
}

void ContextMenuController::Open(Ref<IBaseContextMenu> menu, Vector2 position) {
  _currentContextMenu = menu;
  // Selected so that a press elsewhere arrives as `OnDeselect`.
  Selection::Get().Select(&GetObject());
  ContextMenuShowEvent(*menu);

  const Ref<Canvas> canvas = Canvas::Of(GetObject());
  // From canvas units to those of the screen: 200 at a scale of 1.5 takes 300.
  const Vector2 size = menu->MenuSize() * canvas->ScaleFactor();
  const Rect screen = canvas->GetRect().WorldRect();
  menu->MenuObject().SetPosition(position);
  const auto move = Tween::Move(menu->MenuObject(),
                                Vector2{Inside(position.x, size.x, screen.width),
                                        Inside(position.y, size.y, screen.height)},
                                MOVE_DURATION)
                        .Ease(Ease::OUT_QUAD);
  // The guide points at the menu once it stands still.
  if (const auto target = menu->MenuObject().Get<IGuideTarget>()) {
    move.OnComplete([target] { target->GetComponent().SetEnabled(true); });
  }
}

void ContextMenuController::ForceHide() {
  StopHiding();
  // Forgotten first: a listener may hide it too, or show another one.
  if (const auto menu = std::exchange(_currentContextMenu, {})) {
    // Told before the object is destroyed, so listeners can still use the menu.
    ContextMenuHideEvent(*menu);
    menu->MenuObject().Destroy();
  }
}

void ContextMenuController::RequestHide() {
  // Drops an earlier request, so that repeated ones neither subscribe twice nor start a second
  // routine.
  StopHiding();
  auto& guide = GuideTargets::Get();
  if (_currentContextMenu && guide.PointsInto(_currentContextMenu->MenuObject())) {
    guide.TargetAchievedStartEvent += {this, &ContextMenuController::HandleTargetAchieved};
  } else {
    HideLater();
  }
}

void ContextMenuController::HideLater() {
  if (_currentContextMenu) {
    _hiding = StartRoutine(HideAtEndOfFrame());
  }
}

void ContextMenuController::StopHiding() {
  GuideTargets::Get().TargetAchievedStartEvent -= {this, &ContextMenuController::HandleTargetAchieved};
  if (const auto hiding = std::exchange(_hiding, {})) {
    hiding->Stop();
  }
}

Task<> ContextMenuController::HideAtEndOfFrame() {
  co_await EndOfFrame();
  // Forgotten first, or `ForceHide` would stop the very routine that is running it.
  _hiding = nullptr;
  ForceHide();
}

void ContextMenuController::HandleTargetAchieved() {
  StopHiding();
  if (GuideTargets::Get().IsTransparent()) {
    // The menu stays open and takes the selection back, so that the next press elsewhere is
    // noticed again.
    Selection::Get().Select(&GetObject());
  } else {
    HideLater();
  }
}

void ContextMenuController::OnDeselect(PointerData* data) {
  if (_currentContextMenu) {
    RequestHide();
    // Null when the selection was lost without a pointer; otherwise the press must not also count
    // as a click.
    if (data) {
      data->isEligibleForClick = false;
    }
  }
}

COMPONENT(ContextMenuController);
