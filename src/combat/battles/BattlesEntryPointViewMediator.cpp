/*
 * Ties the main screen's button to the battles model: the counter shows the model's
 * NotificationCount, and a press passes zero to the controller and then opens BattlesWindow.
 */
#include "combat/battles/BattlesEntryPointViewMediator.h"

#include "combat/battles/BattlesWindow.h"
#include "framework/app/IApp.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/windows/PopupController.h"

void BattlesEntryPointViewMediator::SetupView(const Ref<IndexButtonBasic>& view) {
  Listen(view, &IndexButtonBasic::ClickEvent, {this, &BattlesEntryPointViewMediator::HandleClicked});
  Listen(Events(), &BattlesEvents::NotificationNumChangedEvent,
         {this, &BattlesEntryPointViewMediator::ShowCount});
  // The event tells only of later changes, so the count that is already there is shown by hand.
  ShowCount();
}

void BattlesEntryPointViewMediator::ShowCount() { View()->Counter().SetValue(Model()->NotificationCount); }

void BattlesEntryPointViewMediator::HandleClicked() {
  Controller()->SetNotificationCount(0);
  IApp::Instance().PopupController().Show<BattlesWindow>(Make<BattlesWindowArgs>());
}
