/*
 * Puts the opening of the medal windows behind the manager's interface, for the player's own
 * medals or another user's.
 */
#pragma once

#include "session/managers/MedalsManager.h"

/// The body of `MedalsManager`: it opens the windows.
class Medals final : public MedalsManager {
 public:
  using MedalsManager::MedalsManager;

  void ShowMedalsWindow(std::function<bool(const MedalData&)> filter) override;
  void ShowMedalsWindow(const Ref<UserData>& owner) override;
  void ShowMedalInfoWindow(Ref<MedalData> medal, uint32_t rankId, Ref<MedalsController> controller) override;
  void ShowMedalInfoWindow(Ref<MedalData> medal, uint32_t rankId, Ref<UserData> owner) override;

 private:
  // The two public overloads end here; an empty filter lets all medals through.
  void ShowMedalsWindow(const Ref<UserData>& owner, std::function<bool(const MedalData&)> filter);
};
