#pragma once

#include "data/rewards/RewardData.h"
#include "engine/ui/Button.h"
#include "views/items/ArtifactView.h"

class IAnimationProvider;
class Price;
class RewardsRender;

/// What the player does with all items of a drop.
class TakeSellAllButtonsView final : public Component {
 public:
  Button& TakeAllBtn() const { return *_takeAllBtn; }
  Button& SellAllBtn() const { return *_sellAllBtn; }
  /// On the button that sells them, if its template has a place for it.
  void ShowWorth(const std::vector<Ref<ArtifactView>>& cards);

 private:
  Authored<Button> _takeAllBtn{"_takeAllBtn"};
  Authored<Button> _sellAllBtn{"_sellAllBtn"};
  Authored<Price> _worth{"_worth", Field::MAY_MISS};
};

/// Items that the player may take or sell. The drop manager fills it in, and has the items leave one by one.
class ArtifactRewardRender final : public Component {
 public:
  /// Makes it known to the drop manager.
  void Init(RewardsRender& render, const RewardData& reward);
  /// The drop's kind and its items stand in `CustomParams`.
  const RewardData& Reward() const { return _reward; }
  /// None in lists that only show what there is.
  Ref<TakeSellAllButtonsView> Buttons() const { return _buttons; }

  void SetArtifacts(const std::vector<Ref<ArtifactData>>& artifacts);
  /// The card flies away, if there is somewhere to fly to.
  void Remove(const Ref<ArtifactData>& artifact, const Ref<IAnimationProvider>& provider);
  /// One after the other, from the front.
  void RemoveAll(const Ref<IAnimationProvider>& provider);

  void OnDestroy() override;

 private:
  static Task<> FlyAllAway(Ref<ArtifactRewardRender> render, Ref<IAnimationProvider> provider);
  /// Lets the cards leap out of the chest one after the other, the best last.
  void Deal();
  /// The buttons go with the last card.
  void HandleCardsChanged();

  Authored<SceneObject> _cards{"_cards"};
  Template<ArtifactView> _artifactTemplate{"_artifactTemplate"};
  Authored<TakeSellAllButtonsView> _buttons{"_buttons", Field::MAY_MISS};
  /// After so many seconds the first card comes; without a number all just lie there.
  Authored<float> _dealDelay{"_dealDelay", -1};
  Weak<RewardsRender> _render;
  RewardData _reward;
  /// The latest stands first in its row.
  std::vector<Ref<ArtifactView>> _currentArtifacts;
};
