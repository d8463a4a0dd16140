#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/AuthoredStates.h"
#include "ui/elements/Links.h"
#include "world/buildings/BaseBuildingWindow.h"
#include "world/cave/CaveModel.h"
#include "world/monsters/HordeView.h"
#include "world/monsters/MonsterInfoView.h"

namespace world {

class CaveWindowArgs final : public BaseBuildingWindowArgs {
 public:
  using BaseBuildingWindowArgs::BaseBuildingWindowArgs;
};

/// The inside of the player's cave, which can be searched, and raised like any building. What a search wakes
/// takes the place of all that.
class CaveWindow final : public BaseBuildingWindow<CaveWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/CavePopupWindow";

  bool CheckForClose() override;

  // For the mediator.

  /// "" shows none. Another one fades in.
  void SetResourceImageAssetId(const std::string& assetId);
  /// What has been found has its name below the text.
  void SetResourceText(const std::string& text, const std::string& name = "");
  /// 0 shows none.
  void SetResourceAmount(int32_t amount);
  /// What is seen only while there is no monster.
  void SetActive(bool isActive);
  ButtonWithCost& SearchButton() const { return *_searchButton; }
  Button& ChestButton() const { return *_chestButton; }
  ::world::MonsterInfoView& MonsterInfoView() const { return *_monsterInfoView; }
  ::world::HordeView& HordeView() const { return *_hordeView; }
  WikiUriRouter& Wiki() const { return *_wiki; }

 protected:
  void OnShow(CaveWindowArgs& args) override;

 private:
  Authored<Text> _tip{"_tip"};
  Authored<Text> _resourceName{"_resourceName"};
  Authored<ButtonWithCost> _searchButton{"_searchButton"};
  Authored<GameRawImage> _resouceImage{"_resouceImage"};
  /// The light on what has been found.
  Authored<SceneObject> _resourceLight{"_resourceLight"};
  Authored<SceneObject> _resourceAmountBG{"_resourceAmountBG"};
  Authored<Text> _resourceAmount{"_resourceAmount"};
  Authored<Button> _chestButton{"_chestButton"};
  AuthoredList<SceneObject> _windowComponents{"_windowComponents"};
  Authored<::world::MonsterInfoView> _monsterInfoView{"_monsterInfoView"};
  Authored<::world::HordeView> _hordeView{"_hordeView"};
  Authored<WikiUriRouter> _wiki{"_wiki"};
  Tween _fade;
};

class CaveWindowMediator final
    : public AbstractCozyViewMediator<CaveModel, CaveEvents, CaveController, CaveWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<CaveWindow>& view) override;
  void SetWayOutOpen(bool isOpen);
  void HandleInfoRequestEnded() { SetWayOutOpen(true); }
  void HandleCaveStateChanged();
  void DrawMonster();
  void DrawRewards();
  void DrawPrices();
  void HandleMonsterStatusChanged();
  void HandleSearch() { Controller()->RequestSearchCave(); }
  void HandleChest() { Controller()->OpenInventory(); }
  void HandleAttack() { Controller()->AttackMonster(); }
  void HandleKick();
  void HandleDeinit();
};

}  // namespace world
