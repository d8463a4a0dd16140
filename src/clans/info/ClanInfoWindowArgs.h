#pragma once

#include "data/cost/Money.h"
#include "session/managers/ClansManager.h"
#include "ui/windows/BaseWindowArgs.h"

class ClansController;

/// For the window about a clan, the player's own or another. `ClansManager::ShowClanInfoWindow` opens it.
class ClanInfoWindowArgs final : public BaseWindowArgs {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/Office/ClanInfoWindow";

  ClanInfoWindowArgs(uint64_t clanId, Ref<::ClansController> controller)
      : ClanId(clanId), ClansController(std::move(controller)) {}

  uint64_t ClanId;
  /// That of the player's own clan.
  Ref<::ClansController> ClansController;
  /// What its treasury lacks; mostly nothing.
  Money DeficientResources;
  ClansManager::Tab TabToOpen = ClansManager::Tab::INFO;
};
