/*
 * Places, turns and animates the hand through its animation view; `Init` does all three and loops
 * the movement.
 */
#include "ui/guide/GraphicPointerView.h"

#include "engine/ui/RectTransform.h"

void GraphicPointerView::Init(const GraphicPointerViewArgs& args) {
  SetPosition(args.Position);
  SetRotation(args.Angle);
  PlayAnimation(args.Animation, true);
}

void GraphicPointerView::SetPosition(Vector2 position) {
  _gameAnimationView->GetRect().SetAnchoredPosition(position);
}

void GraphicPointerView::SetRotation(float degrees) {
  _gameAnimationView->GetObject().SetLocalRotation(degrees);
}

void GraphicPointerView::PlayAnimation(GraphicPointerAnimation animation, bool loop) {
  _gameAnimationView->SetLoop(loop);
  // The enumerator's name is the name of the animation, so renaming `swipe_up` would ask for a
  // different one.
  _gameAnimationView->PlayAnimation(std::string(EnumName(animation)));
}

COMPONENT(GraphicPointerView);
