#include "ui/layout/NoGapWhenEmpty.h"

#include "engine/ui/RectTransform.h"

void NoGapWhenEmpty::Awake() {
  GetRect().SizeChangedEvent += {this, &NoGapWhenEmpty::HandleSizeChanged};
  HandleSizeChanged();
}

void NoGapWhenEmpty::HandleSizeChanged() {
  const Vector2 size = GetRect().Size();
  const bool isEmpty = size.x == 0 || size.y == 0;
  if (GetRect().Style().isFloating != isEmpty) {
    GetRect().Style().isFloating = isEmpty;
    GetRect().MarkForRebuild();
  }
}

COMPONENT(NoGapWhenEmpty);
