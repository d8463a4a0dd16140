/*
 * Declares the manager through which callers open the clan windows and change the player's
 * membership. It holds the ClansController, which asks the server and in turn calls this manager's
 * DissociateClanFromUser, so that the loss of a clan takes the same way wherever it was noticed.
 */
#pragma once

#include "clans/office/ClansController.h"
#include "session/managers/ClansManager.h"

/// The body of `ClansManager`.
class Clans final : public ClansManager {
 public:
  using ClansManager::ClansManager;

  /// None before the start.
  const Ref<ClansController>& Controller() const { return _controller; }

  void UpdateTreasury() override;
  void ShowClanOfficeWindow() override;
  void ShowClanInfoWindow(uint64_t clanId, Tab tab) override;
  void OpenClanTreasury(const Money& lacking) override;
  void ShowClanInfoPopupWindow(const Ref<world::ClanData>& clan) override;
  void ShowKickMemberConfirmationWindow(const Ref<UserData>& member) override;
  void AssignClanToUser() override;
  void DissociateClanFromUser() override;

 private:
  void Start() override;
  void End() override;

  void GoToClan(const Ref<world::ClanData>& clan);
  void ShowInfoOf(const Ref<world::ClanData>& clan);
  void KickMember(const Ref<UserData>& member);

  Ref<ClansController> _controller;
};
