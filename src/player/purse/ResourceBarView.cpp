/*
 * Runs the purse as a whole: it hands the balance to its items, opens the bank when one is
 * pressed, and adapts visibility, colour and interactivity to the top window. Changes are animated
 * while the purse is live; when it is disabled, animations are dropped, and enabling it sets the
 * current balance at once. It stays inactive until HandleSeen has run.
 */
#include "player/purse/ResourceBarView.h"

#include <algorithm>

#include "combat/scene/FightCover.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/TriggersAccumulator.h"
#include "player/screen/ShowHideUIElementByRestrictions.h"
#include "protocol/ConstsResources.pb.h"
#include "session/managers/BankManager.h"
#include "session/user/UserManager.h"
#include "ui/elements/ResourceBarColorAsset.h"
#include "ui/windows/PopupController.h"

COMPONENT(ResourceBarView);

// Gives an empty reference if no item shows this resource, so callers have to check.
Ref<ResourceBarItemView> ResourceBarView::TryGetResourceBarItemView(
    protocol::consts::Resources resource) const {
  const auto items = _items.All();
  const auto found = std::ranges::find(items, resource, [](const auto& item) { return item->Resource(); });
  return found == items.end() ? Ref<ResourceBarItemView>() : *found;
}

void ResourceBarView::Awake() {
  _game = Game::Instance();
  // Without a game nothing is set up or subscribed, and OnEnable tests for the same.
  if (!_game) {
    return;
  }
  for (const auto& item : _items.All()) {
    item->Init(_game);
    Listen(item, &ResourceBarItemView::ClickEvent, {this, &ResourceBarView::HandleClicked});
  }
  const auto user = _game->Get<UserManager>()->User();
  Listen(user, &UserData::BalanceChangedEvent, {this, &ResourceBarView::HandleBalanceChanged});
  Listen(user->Triggers(), &TriggersAccumulator::UpdateEvent, {this, &ResourceBarView::ValidateElements});
  Listen(_game->Application().PopupController(), &PopupController::OnChangeStateEvent,
         {this, &ResourceBarView::HandleWindowsChanged});
  ValidateElements();
  FightCover::WhenParting({this, &ResourceBarView::HandleSeen});
  HandleWindowsChanged();
}

void ResourceBarView::HandleSeen() {
  _isSeen = true;
  // The callback may come after the purse is gone, when its items and object must not be touched.
  if (IsAlive()) {
    HandleWindowsChanged();
  }
}

void ResourceBarView::OnEnable() {
  if (_game) {
    ShowBalance();
  }
}

void ResourceBarView::OnDisable() {
  for (const auto& item : _items.All()) {
    // Floating views and queued changes would be out of date by the next enabling, when
    // ShowBalance sets the numbers.
    item->DisposeAnimations();
  }
}

void ResourceBarView::ShowBalance() {
  const auto balance = _game->Get<UserManager>()->User()->Money();
  for (const auto& item : _items.All()) {
    item->SetValue(ResourceSetExt::GetValue(*balance, item->Resource()));
  }
}

void ResourceBarView::HandleBalanceChanged(const protocol::ResourceSet& balance,
                                           const protocol::ResourceSet& delta) {
  // Nothing is lost by skipping this: OnEnable reads the whole balance again.
  if (!IsLive()) {
    return;
  }
  for (const auto& item : _items.All()) {
    // Items whose resource didn't change are passed over, so no zero floats past them.
    if (const double change = ResourceSetExt::GetValue(delta, item->Resource()); change != 0) {
      item->ShowDeltaAnimation(change, ResourceSetExt::GetValue(balance, item->Resource()));
    }
  }
}

void ResourceBarView::HandleWindowsChanged() {
  const auto window = _game->Application().PopupController().TopWindow();
  for (const auto& item : _items.All()) {
    // With no window open the items can be pressed; otherwise the top window's arguments decide.
    item->SetIsInteractive(!window || window->WindowArgs()->IsResourceBarInteractive);
  }
  SetColor(window ? window->ResourceBarColor() : *_defaultColor);
  // This may trigger OnEnable or OnDisable, and with them the refresh or the clean-up of the
  // items.
  GetObject().SetActive(_isSeen && (!window || window->IsActiveResourceBar()));
}

void ResourceBarView::HandleClicked(protocol::consts::Resources resource) {
  _game->Get<BankManager>()->ShowBankWindow(resource, WindowOpenReasonSource::ResourceBarClick);
}

void ResourceBarView::ValidateElements() {
  for (const auto& element : GetObject().AllBelow<ShowHideUIElementByRestrictions>(true)) {
    element->Validate(*_game);
  }
}

void ResourceBarView::SetColor(ResourceBarColor color) {
  // A colour without an entry leaves the items with the look they have.
  if (const auto* look = _resourceBarColors->GetColor(color)) {
    for (const auto& item : _items.All()) {
      item->SetLook(look->Color, look->ShowCloud);
    }
  }
}
