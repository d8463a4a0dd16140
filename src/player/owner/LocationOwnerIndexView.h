#pragma once

#include "engine/ui/Button.h"
#include "framework/AbstractViewMediator.h"
#include "player/clan/ClanIndexView.h"
#include "player/owner/UserView.h"
#include "player/screen/UserInterfaceController.h"

/// The corner of the main screen that tells whose isle this is.
class LocationOwnerIndexView final : public Component {
 public:
  UserView& GetUserView() const { return *_userView; }
  ClanIndexView& GetClanIndexView() const { return *_clanIndexView; }
  Button& GiftButton() const { return *_giftButton; }
  Button& RatingButton() const { return *_ratingButton; }

 private:
  Authored<UserView> _userView{"_userView"};
  /// In its place on a clan's isle.
  Authored<ClanIndexView> _clanIndexView{"_clanIndexView"};
  /// On others' isles only.
  Authored<Button> _giftButton{"_giftButton"};
  Authored<Button> _ratingButton{"_ratingButton"};
};

class LocationOwnerIndexViewMediator final
    : public AbstractCozyViewMediator<UserInterfaceModel, UserInterfaceEvents, UserInterfaceController,
                                      LocationOwnerIndexView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<LocationOwnerIndexView>& view) override;

  void ShowOwner();
  void ShowGifts();
  void ShowRatings();
};
