#include "ui/layout/ScrollWhenTall.h"

void ScrollWhenTall::ValidateVisibleScroll() {
  if (std::isnan(_maxHeight)) {
    return;
  }
  const bool isTall = _content->GetRect().Size().y >= _maxHeight;
  SceneObject* home = isTall ? _scrollViewContent.Get() : &GetObject();
  if (_content->Parent() != home) {
    _content->SetParent(home, SceneObject::Keep::LOCAL);
  }
  _scrollView->SetActive(isTall);
}

COMPONENT(TileAndScrollEntitieDescription);
COMPONENT(ContentToScrollableContent);
