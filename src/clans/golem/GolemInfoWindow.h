/*
 * Declares the golem's window, the arguments that open it and the mediator that drives it. The
 * window holds authored parts and hands out references to them; it decides nothing about them
 * itself. The mediator listens to those parts and to the model's events, and calls Init,
 * ShowShield and the parts' setters in return.
 */
#pragma once

#include "clans/golem/GolemController.h"
#include "framework/AbstractViewMediator.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/IndexButtonBasic.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/info/InfoBoxes.h"
#include "views/players/CultViews.h"
#include "views/players/EquipmentView.h"
#include "views/players/LevelView.h"

// A named class over the template, bound to the golem's slot ids, so that it can be registered as
// a component of its own.
class GolemEquipmentView final : public EquipmentViewOf<GolemEquipmentSlotIds> {};

class GolemInfoWindowArgs final : public BaseWindowArgs {
 public:
  explicit GolemInfoWindowArgs(Ref<world::ClanIsle> isle) : ClanIsle(std::move(isle)) {}

  // Const, as model and mediator are built for this one isle when the window is shown; another
  // isle needs another window.
  const Ref<world::ClanIsle> ClanIsle;
};

/// The golem who guards a clan's isle: what he wears and can do. The own one's chest and more open from here.
class GolemInfoWindow final : public ClosableBaseWindow<GolemInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/Golem/GolemInfoWindow";

  /// With his building, whose level is shown as his.
  void Init(const UserData& golem, const world::BaseBuildingData& building);

  // Apart from Init, because the shield changes by an event of its own and needs no building data.
  void ShowShield(bool hasShield) { _bubble->SetActive(hasShield); }

  IndexButtonBasic& WarStatusButton() const { return *_warStatusButton; }
  IndexButtonBasic& UpgradeButton() const { return *_upgradeButton; }
  IndexButtonBasic& ChestButton() const { return *_chestButton; }
  IndexButtonBasic& ArmoryButton() const { return *_armory; }
  Button& InfoButton() const { return *_infoButton; }
  SkillsInfoView& SkillsInfoBox() const { return *_skillsInfoBox; }
  ::GolemEquipmentView& GolemEquipmentView() const { return *_equipmentView; }

 private:
  using ClosableBaseWindow::OnShow;
  // Builds the model and its helpers anew from the arguments and ties their lives to the window.
  void OnShow(GolemInfoWindowArgs& args) override;

  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  /// In which he sleeps.
  Authored<SceneObject> _bubble{"_bubble"};
  // The leading colons are needed: inside this class the plain name means the accessor above, not
  // the type.
  Authored<::GolemEquipmentView> _equipmentView{"_equipmentView"};
  Authored<Text> _nickField{"_nickField"};
  Authored<LevelView> _levelView{"_levelView"};
  Authored<CultView> _cultView{"_cultView"};
  Authored<SkillsInfoView> _skillsInfoBox{"_skillsInfoBox"};
  Authored<IndexButtonBasic> _warStatusButton{"_warStatusButton"};
  Authored<IndexButtonBasic> _upgradeButton{"_upgradeButton"};
  Authored<IndexButtonBasic> _chestButton{"_chestButton"};
  Authored<IndexButtonBasic> _armory{"_armory"};
  Authored<Button> _infoButton{"_infoButton"};
};

class GolemInfoViewMediator final
    : public AbstractCozyViewMediator<GolemModel, GolemEvents, GolemController, GolemInfoWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  // Subscribes to everything first and then draws what the isle already knows.
  void SetupView(const Ref<GolemInfoWindow>& view) override;
  void ShowBuilding();
  void ShowShield();
  void ShowAll();
  // Also asks for the skills again while their box is open.
  void ShowEquipment();
  void ShowSkills();

  void HandleInfo();
  void HandleChest();
  void HandleSlot(EquipmentSlotView& slot);
  void HandleUpgrade();
  void HandleWarStatus();
  void HandleArmory();
  // The common end for all events after which the shown golem is out of date; does nothing if the
  // window has gone.
  void HandleEnd();
};
