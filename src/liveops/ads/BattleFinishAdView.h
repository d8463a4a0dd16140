#pragma once

#include "liveops/ads/EnergyRegenAdView.h"

class ArtikulView;
class GameOverData;

/// After a fight: the film that brings the first thing that was won once more.
class BattleFinishAdView final : public AdOfferCard {
 public:
  void Init(const Ref<GameOverData>& gameOver);

 private:
  /// What it repeats isn't there any more.
  void HandleDropRemoved();

  Authored<ArtikulView> _artikulView{"_artikulView"};
};

/// The place for it in the result of a fight.
class BattleFinishAdEntryView final : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  Template<BattleFinishAdView> _view{"_view"};
  Ref<BattleFinishAdView> _shown;
};
