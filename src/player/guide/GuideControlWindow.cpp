/*
 * Runs the switch for hints. The toggle's change goes to Guide::SwitchOn, and ValidateState then
 * reads Guide::IsOn back to choose the view's state, whose change sets the description. The stored
 * setting thus decides what is described, not the toggle.
 */
#include "player/guide/GuideControlWindow.h"

#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"
#include "player/guide/Guide.h"
#include "ui/elements/Buttons.h"
#include "ui/tabs/TabBar.h"

COMPONENT(guide::GuideControlView);
COMPONENT(guide::GuideControlWindow);

namespace guide {

void GuideControlView::Start() {
  _tabBar->Init<int>({{GameLocalization::GetValue("TUTORIAL/CONTROL/TABS/TUTORIAL_LABEL"), 0}});
  _tabBar->SelectByIndex(0);
  _greenToggle->SetIsEnabled(Guide::IsOn());
  ValidateState();
  // Followed only after the toggle has its first value, so setting that value isn't taken for the
  // player's choice.
  Listen(_greenToggle, &GreenToggle::ChangedEvent, {this, &GuideControlView::HandleGuideToggle});
}

void GuideControlView::ValidateState() {
  SetCurrentState(Guide::IsOn() ? GuideControlViewStates::ENABLED_ON : GuideControlViewStates::ENABLED_OFF);
}

void GuideControlView::HandleCurrentStateChanged(GuideControlViewStates from, GuideControlViewStates to) {
  ComponentWithStates::HandleCurrentStateChanged(from, to);
  // DEFAULT has no description, so the text stays as it is.
  if (to != GuideControlViewStates::DEFAULT) {
    _stateDescriptionText->SetText(GameLocalization::GetValue(to == GuideControlViewStates::ENABLED_ON
                                                                  ? "TUTORIAL/CONTROL/STATES/ENABLED_ON"
                                                                  : "TUTORIAL/CONTROL/STATES/ENABLED_OFF"));
  }
}

void GuideControlView::HandleGuideToggle() {
  // Without a running guide, neither the setting nor the described state changes.
  if (const auto guide = Guide::OfGame()) {
    guide->SwitchOn(_greenToggle->IsEnabled());
    ValidateState();
  }
}

}  // namespace guide
