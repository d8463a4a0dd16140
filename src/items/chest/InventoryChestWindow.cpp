/*
 * Runs the chest window from showing to closing: it subscribes to the item menu, creates the
 * mediator that fills it, and closes itself after the menu actions its options name. The derived
 * window supplies the mediator, and closing raises ChestClosedEvent, on which the mediator clears
 * the fresh items.
 */
#include "items/chest/InventoryChestWindow.h"

#include <algorithm>

#include "engine/ui/FillBar.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "items/chest/InventoryChestViewMediator.h"
#include "items/menu/ItemMenu.h"
#include "items/windows/ArtifactInfoPopupWindow.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/InventoryManager.h"
#include "ui/windows/PopupController.h"

void ChestSlotsInfoView::SetSlotsCount(int empty, int total) {
  // The label counts free slots but the bar shows used ones: 3 free of 12 gives "3/12" and a bar
  // at 0.75. A total of zero skips the division.
  _label->SetText(std::to_string(empty) + "/" + std::to_string(total));
  _label->SetColor(empty > 0 ? *_freeColor : *_fullColor);
  _filled->SetValue(total > 0 ? 1 - static_cast<float>(empty) / static_cast<float>(total) : 0);
}

void InventoryChestWindow::OnShow(InventoryChestWindowOptions& args) {
  ClosableBaseWindow::OnShow(args);
  ItemMenu::ActionHandledEvent() += {this, &InventoryChestWindow::HandleAction};
  Own(CreateMediator())->SetView(this);
}

void InventoryChestWindow::HandleAction(ItemMenu::Actions action) {
  if (std::ranges::count(WindowArgs()->Options.CloseWindowActions, action) > 0) {
    Close(WindowCloseReason::button);
    // It was chosen there: nothing is left to do in it either.
    IApp::Instance().PopupController().Close<ArtifactInfoPopupWindow>(WindowCloseReason::button);
  }
}

void InventoryChestWindow::ShowEmptyNotice(bool isEmpty) {
  // The options choose one of two notices, and the scene may lack either.
  if (const auto& notice = WindowArgs()->Options.CustomFilter ? _nothingFitsNotice : _emptyNotice) {
    notice->SetActive(isEmpty);
  }
}

void InventoryChestWindow::OnClose() {
  // The menu's event is reached through a static call and isn't this window's own, so the
  // subscription from OnShow is taken back here.
  ItemMenu::ActionHandledEvent() -= {this, &InventoryChestWindow::HandleAction};
  ClosableBaseWindow::OnClose();
  ChestClosedEvent();
}

Ref<InventoryBaseViewMediator> UserInventoryChestWindow::CreateMediator() {
  const auto manager = Game::Instance()->Get<InventoryManager>();
  return Make<InventoryChestViewMediator>(manager->Model(), manager->Events(), manager->Controller());
}

void UserInventoryChestWindow::ShowDiscount(const std::string& text) {
  _saleIcon->SetActive(!text.empty());
  _discountText->SetText(text);
  _discountText->GetObject().SetActive(!text.empty());
}

COMPONENT(ChestSlotsInfoView);
COMPONENT_INTERFACE(InventoryChestWindow);
COMPONENT(UserInventoryChestWindow);
