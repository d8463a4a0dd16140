#pragma once

#include "combat/core/AbstractCombatViewMediator.h"
#include "combat/core/CombatController.h"
#include "combat/scene/CombatGameOverView.h"

class Portals;
class PortalsService;
enum class PortalsTargets : uint32_t;
namespace protocol::portal {
class ProtoRequestPortalCombatAns;
}

class PortalCombatEvents final : public CombatEvents {
 public:
  /// The portal's stage has changed, or the player's place at it.
  Event<> InfoChangedEvent;
  /// Something that was won has been taken.
  Event<> DropRemovedEvent;
};

class PortalCombatModel final : public CombatModel {
 public:
  using CombatModel::CombatModel;

  Ref<::Portals> Portals() const;
  /// None once all others are at another stage.
  Shared<protocol::ResourceSet> GetNextCombatCost() const override;
  /// As the server has told it after this fight; none if it can't be had.
  void SetNextCombatCost(Shared<const protocol::ResourceSet> cost);
  /// Whether the player may fight again, as the stage is now.
  bool IsNextCombatAvailable() const;

 private:
  Shared<const protocol::ResourceSet> _nextCombatCost;
};

class PortalCombatController final
    : public ModeController<CombatController, PortalCombatModel, PortalCombatEvents> {
 public:
  PortalCombatController(Ref<PortalCombatModel> model, Ref<PortalCombatEvents> events,
                         Ref<ICombatService> service, Ref<PortalsService> portalsService);
  ~PortalCombatController() override;

 private:
  void HandleRun() override;
  void RequestFight() override;
  bool TryHandleJoinError(int32_t errorCode) override;
  void HandleRequested(AnswerToken<protocol::portal::ProtoRequestPortalCombatAns>& token);
  void HandleInfoChanged() { Events()->InfoChangedEvent(); }
  void HandleDropRemoved() { Events()->DropRemovedEvent(); }

  const Ref<PortalsService> _portalsService;
};

/// The result, with two more buttons.
class PortalGameOverView final : public CombatGameOverView {
 public:
  Button& ShopButton() const { return *_shopButton; }
  /// Lets what was won fly into the player's purse.
  Button& GetRewardButton() const { return *_getRewardButton; }

 private:
  Authored<Button> _shopButton{"_shopButton"};
  Authored<Button> _getRewardButton{"_getRewardButton"};
};

class PortalCombatViewMediator final : public ModeMediator<OneOnOneCombatViewMediator, PortalCombatModel,
                                                           PortalCombatEvents, PortalCombatController> {
 public:
  using ModeMediator::ModeMediator;

 private:
  void SetupView(const Ref<AbstractCombatView>& view) override;
  void AddGameProcessEventsHandlers() override;
  void HandleGameOver() override;
  void HandleGameOverShown(const GameOverViewRef& gameOverView) override;
  Callback<void()> WayBack() override;
  Callback<void()> NextCombat() override;

  Task<> AskNextCost();
  void UpdateNextButton();
  void HandleShop();
  void FlyReward();

  Ref<PortalGameOverView> _result;
  /// The purse before this fight: it holds the reward already when the result is shown.
  uint64_t _balance = 0;
  bool _hasFlown = false;
  bool _leadsToShop = false;
};
