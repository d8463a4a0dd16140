#pragma once

#include "clans/wars/ClanWarsOffice.h"
#include "engine/ui/Button.h"
#include "framework/AbstractViewMediator.h"
#include "ui/progress/BacktimeView.h"
#include "ui/states/ComponentWithStates.h"

class FillBar;
class IPriceView;

/// How the own clan stands to another one, in the office; the golem has views of the same kind.
namespace office {

enum class ClanWarStatus {
  UNKNOWN_STATE = 0,
  CAN_ATTACK = 1,
  CAN_NOT_ATTACK = 2,
  PREPARATION = 3,
  WAR_IN_PROGRESS = 4,
  ACCELERATION_BLOCKED = 5,
};

class ClanWarStatusView final : public ComponentWithStates<ClanWarStatus> {
 public:
  /// May have marks.
  void SetStatus(const std::string& text) { _statusText->SetText(text); }
  AbstractBacktimeView& BacktimeView() const { return *_backtimeView; }
  Button& AttackButton() const { return *_attackButton; }
  void SetAttackLabel(std::string_view key);
  Button& ZigguratButton() const { return *_zigguratButton; }
  Button& ActionButton() const { return *_actionButton; }
  void SetActionLabel(std::string_view key);
  /// What the treasury has to pay.
  void SetPrice(const protocol::ResourceSet& price);
  void SetDefendersAndAttackers(uint32_t defenders, uint32_t attackers);

 private:
  Authored<Text> _statusText{"_statusText"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<Button> _attackButton{"_attackButton"};
  Authored<Text> _attackLabel{"_attackLabel"};
  Authored<Button> _zigguratButton{"_zigguratButton"};
  Authored<Button> _actionButton{"_actionButton"};
  Authored<Text> _actionLabel{"_actionLabel"};
  Authored<IPriceView> _price{"_price"};
  Authored<Text> _defenders{"_defenders"};
  Authored<Text> _attackers{"_attackers"};
  Authored<FillBar> _balance{"_balance"};
};

/// Fills the view once. Whoever shows it makes another one when the war has changed.
using WarStatusMediator =
    AbstractCozyViewMediator<ClanWarsModel, ClanWarsEvents, ClanWarsController, ClanWarStatusView>;

/// The other clan is the enemy of a war.
class WarStatusViewMediatorBase : public WarStatusMediator {
 public:
  WarStatusViewMediatorBase(Ref<ClanWarStatusView> view, const Ref<ClanWarsController>& controller,
                            std::string enemyClanName);

 protected:
  void SetupView(const Ref<ClanWarStatusView>& view) override;
  virtual void HandlePrepareState() = 0;
  virtual void HandleAcceleratedState() = 0;
  /// The war begins so soon that nobody can speed it up any more.
  virtual void HandleSoonStartState() = 0;

  void Offer(std::string_view label, const protocol::ResourceSet& price, Callback<void()> action);

 private:
  void SetStatusLocalizationKey(std::string_view key);
  void HandleActiveState();
  void Watch();

  std::string _enemyClanName;
};

class AttackerWarStatusViewMediator final : public WarStatusViewMediatorBase {
 public:
  using WarStatusViewMediatorBase::WarStatusViewMediatorBase;

 private:
  void HandlePrepareState() override;
  void HandleAcceleratedState() override { HandlePrepareState(); }
  void HandleSoonStartState() override;
};

class DefenderWarStatusViewMediator final : public WarStatusViewMediatorBase {
 public:
  using WarStatusViewMediatorBase::WarStatusViewMediatorBase;

 private:
  void HandlePrepareState() override;
  void HandleAcceleratedState() override;
  void HandleSoonStartState() override;
};

/// There is no war with this clan; maybe there could be one.
class TruceStatusViewMediator final : public WarStatusMediator {
 public:
  TruceStatusViewMediator(Ref<ClanWarStatusView> view, const Ref<ClanWarsController>& controller,
                          Ref<ClanPolicyListElementArgs> clan);

 private:
  void SetupView(const Ref<ClanWarStatusView>& view) override;
  void HandleAttack();

  Ref<ClanPolicyListElementArgs> _clan;
};

}  // namespace office
