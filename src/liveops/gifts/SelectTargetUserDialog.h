/*
 * Declares the dialog that asks who gets a gift, its rows and its mediator. The args bring the
 * gift, the controller of the opening window and a finished list of users. Each row shows one user
 * and raises SelectEvent with him; the mediator answers by sending, and redraws the rows from the
 * model and the controller.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "liveops/gifts/GiftsController.h"
#include "ui/assets/GameImage.h"
#include "ui/windows/BaseDialogWindow.h"
#include "views/players/PlayerRow.h"
#include "views/price/Price.h"

namespace gifts {

class SelectTargetUserDialogArgs final : public BaseDialogWindowArgs {
 public:
  SelectTargetUserDialogArgs(GiftRow gift, Ref<GiftsController> controller, GiftsController::Users users);
  ~SelectTargetUserDialogArgs() override;

  const GiftRow Gift;
  // The dialog works on this controller's model and events, so a send from here also counts in the
  // window that passed it.
  const Ref<GiftsController> Controller;
  // Fixed when the dialog opens; users gifted later keep their rows and are only marked.
  const GiftsController::Users Users;
};

/// Somebody who may get the gift.
class UserItemView final : public Component {
 public:
  void SetData(const Ref<UserData>& user) { _player->SetUser(user); }
  // The user is kept in _player alone, so SetData has to come before this and before a press.
  const Ref<UserData>& Data() const { return _player->User(); }
  /// He has got one, or it is on its way.
  void SetIsGifted(bool isGifted, bool isAwaited);

  Event<const Ref<UserData>&> SelectEvent;

  void Awake() override;

 private:
  void HandleClicked() { SelectEvent(Data()); }

  Authored<PlayerRow> _player{"_player"};
  Authored<Button> _button{"_button"};
  Authored<SceneObject> _mark{"_mark"};
};

/// Asks who gets a gift. It stays open, so that several may get it.
class SelectTargetUserDialog final : public BaseDialogWindow<SelectTargetUserDialogArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Gifts/GdEvents/SelectTargetUserDialogWindow";

  Text& GiftsLeftField() const { return *_giftsLeftField; }
  Text& GiftsMaxField() const { return *_giftsMaxField; }
  /// Tells why nobody can be chosen.
  Text& ReasonDescription() const { return *_reasonDescription; }
  SceneObject& UsersList() const { return *_usersList; }
  const std::vector<Ref<UserItemView>>& Renderers() const { return _renderers; }

 private:
  void OnShow(SelectTargetUserDialogArgs& args) override;
  void HandleContent() override;

  Authored<GameImage> _icon{"_icon"};
  Authored<Text> _giftTitle{"_giftTitle"};
  Authored<Price> _price{"_price"};
  Authored<Text> _giftsLeftField{"_giftsLeftField"};
  Authored<Text> _giftsMaxField{"_giftsMaxField"};
  Authored<Text> _reasonDescription{"_reasonDescription"};
  Authored<SceneObject> _usersList{"_usersList"};
  Authored<SceneObject> _scrollContentOwner{"_scrollContentOwner"};
  Template<UserItemView> _userItemRenderTemplate{"_userItemRenderTemplate"};
  // One row for each of the args' users, in their order, made in HandleContent.
  std::vector<Ref<UserItemView>> _renderers;
};

class SelectTargetUserDialogMediator final
    : public AbstractCozyViewMediator<GiftsModel, GiftsEvents, GiftsController, SelectTargetUserDialog> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<SelectTargetUserDialog>& view) override;
  // Works out the state of every row afresh, so it can be repeated after each change.
  void UpdateView();
  void HandleSelected(const Ref<UserData>& user);
};

}  // namespace gifts
