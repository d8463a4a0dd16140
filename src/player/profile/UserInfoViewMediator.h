/*
 * Declares the link between a profile's model, events and view, with its members private because
 * they are reached as event callbacks or from one another.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "player/profile/UserInfoController.h"
#include "player/profile/UserInfoView.h"

/// Fills a profile, and leads to whatever its buttons stand for.
class UserInfoViewMediator final
    : public AbstractCozyViewMediator<UserInfoModel, UserInfoEvents, UserInfoController, UserInfoView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<UserInfoView>& view) override;

  void HandleInit();
  void ShowApr();
  void ShowNick();
  void ShowCult();
  void ShowSkills();
  void ShowExperience();
  void ShowEquipment();
  void ShowMarkers();

  void HandleInfo();
  void HandleRating();
  void HandleEdit();
  void HandleMedals();
  void HandleAprs();
  void HandleCollections();
  void HandleDuel();
  void HandleFavorite();
  void HandleChatBan();
  // The slot is needed just during the call: its id is copied before the chest window opens.
  void HandleSlot(EquipmentSlotView& slot);
};
