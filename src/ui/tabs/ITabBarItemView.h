#pragma once

#include "engine/scene/SceneObject.h"
#include "ui/tabs/TabBarItemData.h"

/// One tab of a bar.
class ITabBarItemView {
 public:
  /// The tab was clicked.
  Event<Ref<TabBarItemData<>>> SelectEvent;

  virtual bool Selected() const = 0;
  virtual void SetSelected(bool selected) = 0;
  virtual const Ref<TabBarItemData<>>& Data() const = 0;
  virtual void SetData(const Ref<TabBarItemData<>>& data) = 0;
  virtual SceneObject& GetSceneObject() const = 0;

 protected:
  ~ITabBarItemView() = default;
};

/// Lets the hint guide point at the tab only while a step means this very one.
void EnableGuideTarget(const SceneObject& tab, const TabBarItemData<>& data);
