#pragma once

#include "engine/scene/SceneObject.h"

/// A row that is on the screen. When its item scrolls out of sight, it serves another one. Features derive
/// theirs, find the row's components in `CollectViews` and fill them when the list binds an item.
class ListHolder : public Object {
 public:
  /// Copies the row's template as a child of `parent`, awake on return.
  void Init(const SceneObject& original, SceneObject& parent, int itemIndex);

  SceneObject& Root() const { return *_root; }
  int ItemIndex() const { return _itemIndex; }

 protected:
  virtual void CollectViews() {}

 private:
  friend class ScrollList;

  Ref<SceneObject> _root;
  int _itemIndex = -1;
  int _slot = 0;
  bool _isBound = false;
};
