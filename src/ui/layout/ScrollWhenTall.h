#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/RectTransform.h"

/// Shows content as it is, and inside a scroll view once it has grown to a height.
class ScrollWhenTall : public Component {
 public:
  void Awake() override { ValidateVisibleScroll(); }
  void Update() override { ValidateVisibleScroll(); }

 protected:
  explicit ScrollWhenTall(std::string_view contentField) : _content(contentField) {}

  virtual void ValidateVisibleScroll();

 private:
  Authored<SceneObject> _content;
  Authored<SceneObject> _scrollView{"_scrollView"};
  Authored<SceneObject> _scrollViewContent{"_scrollViewContent"};
  /// Unset, everything stays where it is.
  Authored<float> _maxHeight{"_maxHeight", UNSET};
};

/// For a description.
class TileAndScrollEntitieDescription final : public ScrollWhenTall {
 public:
  TileAndScrollEntitieDescription() : ScrollWhenTall("_textField") {}
};

/// For anything else.
class ContentToScrollableContent final : public ScrollWhenTall {
 public:
  ContentToScrollableContent() : ScrollWhenTall("_rectTransform") {}
};
