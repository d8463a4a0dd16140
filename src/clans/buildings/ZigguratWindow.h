#pragma once

#include "framework/AbstractViewMediator.h"
#include "views/price/Price.h"
#include "world/buildings/BaseBuildingItemView.h"
#include "world/clan/ClanBuildingInfoView.h"

/// One of the buildings beside the ziggurat. The clan's head builds it here, or finishes it now.
class ZigguratBuildingItemView final : public world::BaseBuildingItemView {
 public:
  void Awake() override;

 private:
  void HandleActionButton(const world::BaseBuildingData& building, const Ref<UserData>& owner,
                          const Ref<UserData>& user) override;

  Authored<BuildButtonWithStates> _actionButton{"_actionButton"};
  /// In the button's place: that a press opens it.
  Authored<SceneObject> _openMark{"_openMark"};
  /// Where it stands on the isle.
  Authored<GameImage> _onIsle{"_onIsle", Field::MAY_MISS};
};

/// The isle with its ziggurat, and what stands beside that.
class ZigguratView final : public world::MainBuildingView {
 public:
  void Init();
};

class ZigguratWindowArgs final : public world::BaseClanBuildingWindowArgs {
 public:
  using BaseClanBuildingWindowArgs::BaseClanBuildingWindowArgs;
};

/// The main building of a clan's isle. While the clan is in debt it lies in ruins.
class ZigguratWindow final
    : public world::BaseBuildingWindow<ZigguratWindowArgs, world::ClanBuildingInfoView> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/Buildings/ZigguratWindow";

  ::ZigguratView& ZigguratView() const { return *_zigguratView; }
  Button& InClanButton() const { return *_inClanButton; }
  ButtonWithCost& RepairButton() const { return *_repairButton; }

  /// Only the clan's head is offered to repair it.
  void ShowState(bool isBroken, bool isHead);
  GameImage& BrokenImage() const { return *_brokenImage; }

 private:
  void OnShow(ZigguratWindowArgs& args) override;

  Authored<::ZigguratView> _zigguratView{"_zigguratView"};
  Authored<GameImage> _brokenImage{"_brokenImage"};
  Authored<Button> _inClanButton{"_inClanButton"};
  Authored<Text> _description{"_description"};
  Authored<SceneObject> _leaderGroup{"_leaderGroup"};
  /// With what the clan owes.
  Authored<ButtonWithCost> _repairButton{"_repairButton"};
  Authored<SceneObject> _titledListBroken{"_titledListBroken"};
  /// Its next level: not while it is in ruins.
  Authored<SceneObject> _upgrade{"_upgrade"};
};

class ZigguratViewMediator final
    : public AbstractCozyViewMediator<world::ClanIsleModel, world::ClanIsleEvents, world::ClanIsleController,
                                      ZigguratWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<ZigguratWindow>& view) override;
  void ShowAll();
  void ShowItem(world::BaseBuildingItemView& item);
  void HandleZigguratState();
  void HandleBuildingStateChanged(uint32_t buildingTypeId);
  void HandleItemAction(const Ref<world::BaseBuildingData>& building);
  void HandleItemClicked(const Ref<world::BaseBuildingData>& building);
  void HandleInClan();
  void HandleRepair() { Controller()->RepayCreditDebt(); }
  void HandleClanUnregistered();
};
