#pragma once

#include <cstdint>

#include "framework/app/GameManager.h"

class RatingWindowArgs;
class UserData;
class UserInfoWindowArgs;

class GameFeatureRouterManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual void ShowAccountsListWindow() { NotBuilt(__func__); }
  virtual void ShowAuchan() { NotBuilt(__func__); }
  /// Flies to the isle of the player's clan, unless that is where we are, and opens the ziggurat.
  virtual void ShowClanIsleBuildings(Ref<UserData>) { NotBuilt(__func__); }
  /// The same for the magic tower.
  virtual void ShowClanSpells(Ref<UserData>) { NotBuilt(__func__); }
  virtual void ShowCraft(uint32_t /*schemeId*/) { NotBuilt(__func__); }
  virtual void ShowGifts(Ref<UserData>) { NotBuilt(__func__); }
  virtual void ShowMarketWindow(uint32_t /*artikulId*/) { NotBuilt(__func__); }
  /// The market on the player's own isle, wherever he is.
  virtual void ShowMyShopBuilding() { NotBuilt(__func__); }
  /// Without arguments on its first tab.
  virtual void ShowRatingWindow(Ref<RatingWindowArgs> = {}) { NotBuilt(__func__); }
  /// Players in this order, one of the `UserRatingTypes`.
  virtual void ShowUserRating(int32_t /*type*/) { NotBuilt(__func__); }
  /// One window for each user: an open one comes to the front.
  virtual void ShowUserWindow(Ref<UserInfoWindowArgs>) { NotBuilt(__func__); }
  virtual void ShowUserWindow(const Ref<UserData>&) { NotBuilt(__func__); }
  virtual void ShowVortexWindow() { NotBuilt(__func__); }
};
