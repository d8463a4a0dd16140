/*
 * Switches a tab's guide target on or off by whether it accepts the tab's Id; a tab without one is
 * left alone.
 */
#include "ui/tabs/ITabBarItemView.h"

#include "ui/IGuideTarget.h"

void EnableGuideTarget(const SceneObject& tab, const TabBarItemData<>& data) {
  if (const auto target = tab.Get<IGuideTarget>()) {
    target->GetComponent().SetEnabled(target->CheckParams({data.Id}));
  }
}

COMPONENT_INTERFACE(ITabBarItemView);
