#pragma once

#include "player/screen/ShowHideUIElementByRestrictions.h"
#include "player/screen/UserInterfaceButtonsView.h"

class LocationOwnerIndexView;
class LocationOwnerIndexViewMediator;
class ResourceBarView;
class UserInterfaceController;
class UserInterfaceEvents;
class UserInterfaceModel;
class UserInterfaceViewMediator;

/// The main screen: what lies over the sky while the player is among the isles. It comes and goes with the
/// sky's scene, and hides under windows that fill the screen.
///
/// A feature that has a button here is given this view, or its button, by the `SetView` of its manager.
class UserInterfaceView final : public Component {
 public:
  ::UserInterfaceButtonsView& UserInterfaceButtonsView() const { return *_userInterfaceButtonsView; }
  ::WorldIndexButtonsView& WorldIndexButtonsView() const { return *_worldIndexButtonsView; }
  /// Shows what the player has reached by now.
  void ValidateElements(const IGame& game);

  void Awake() override;
  void OnDestroy() override;

 private:
  Authored<::UserInterfaceButtonsView> _userInterfaceButtonsView{"_userInterfaceButtonsView"};
  Authored<::WorldIndexButtonsView> _worldIndexButtonsView{"_worldIndexButtonsView"};
  Authored<LocationOwnerIndexView> _locationOwnerIndexView{"_locationOwnerIndexView"};
  /// It stands on the application's canvas, above the windows.
  Template<ResourceBarView> _resourceBar{"_resourceBar"};

  Ref<IGame> _game;
  Ref<UserInterfaceController> _controller;
  Ref<UserInterfaceViewMediator> _mediator;
  Ref<LocationOwnerIndexViewMediator> _ownerMediator;
  Ref<ResourceBarView> _bar;
};
