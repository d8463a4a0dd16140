/*
 * Leads from the two buttons to the window's tabs, creation at index 1 and search at index 2.
 */
#include "clans/office/AboutClansView.h"

COMPONENT(AboutClansView);

void AboutClansViewMediator::SetupView(const Ref<AboutClansView>& view) {
  Listen(view->CreateClanButton(), &Button::ClickedEvent, {this, &AboutClansViewMediator::SelectTab, 1});
  Listen(view->FindClanButton(), &Button::ClickedEvent, {this, &AboutClansViewMediator::SelectTab, 2});
}
