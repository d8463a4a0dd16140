#pragma once

#include "clans/bosses/AbstractBossWindowView.h"
#include "engine/ui/Text.h"
#include "ui/lists/RecordList.h"

class AbstractRewardsRender;

namespace boss {

/// Some places in the rating, or how a fight ends. The best three have looks of their own.
class BossRewardListItemView final : public RecordRow<const BossRewardRangeData*> {
  void ApplyArgs() override;

  /// For each of the first ones, and one for all others; each has a label of its own.
  AuthoredList<SceneObject> _grounds{"_grounds"};
  AuthoredList<Text> _labels{"_labels"};
};

class BossRewardsListAdapter final : public RecordList<const BossRewardRangeData*, BossRewardListItemView> {};

/// What captains and helpers get.
class BossRewardsView final : public AbstractBossWindowView {
 public:
  BossRewardsListAdapter& ListAdapter() const { return *_listAdapter; }
  void ShowRange(const BossRewardRangeData& range);

 private:
  Ref<IViewMediator<>> CreateMediator(const BossInstance& instance) override;

  Authored<BossRewardsListAdapter> _listAdapter{"_listAdapter"};
  Authored<AbstractRewardsRender> _captainRewardsRender{"_captainRewardsRender"};
  Authored<AbstractRewardsRender> _assistantRewardsRender{"_assistantRewardsRender"};
  /// Helpers get nothing for a single fight.
  Authored<SceneObject> _assistantRewards{"_assistantRewards"};
};

class BossRewardsViewMediator final : public BossWindowViewMediator<BossRewardsView> {
 public:
  using BossWindowViewMediator<BossRewardsView>::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BossRewardsView>& view) override;
  void HandleSelected(const BossRewardRangeData* range) { View()->ShowRange(*range); }
};

}  // namespace boss
