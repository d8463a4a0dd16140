/*
 * Joins the guest window to its mediator: the view makes the mediator out of the instance's model,
 * events and controller, and the mediator then fills the view's two authored parts.
 */
#pragma once

#include "clans/bosses/AbstractBossWindowView.h"
#include "clans/bosses/BossInfoView.h"

class RequirementsView;

namespace boss {

/// For whoever may not hunt this boss: who he is, and what the player lacks.
class BossGuestView final : public AbstractBossWindowView {
 public:
  boss::BossInfoView& BossInfoView() const { return *_bossInfoView; }
  ::RequirementsView& RequirementsView() const { return *_requirementsView; }

 private:
  Ref<IViewMediator<>> CreateMediator(const BossInstance& instance) override;

  Authored<boss::BossInfoView> _bossInfoView{"_bossInfoView"};
  Authored<::RequirementsView> _requirementsView{"_requirementsView"};
};

class BossGuestViewMediator final : public BossWindowViewMediator<BossGuestView> {
 public:
  using BossWindowViewMediator<BossGuestView>::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BossGuestView>& view) override;
  // The event carries no value, so the present health is read from the model.
  void ShowHealth() { View()->BossInfoView().ShowHealth(*Model()); }
};

}  // namespace boss
