#pragma once

#include "liveops/ads/BattleBonusesAdPlacement.h"
#include "ui/renderers/AbstractDataRenderer.h"
#include "ui/windows/BaseDialogWindow.h"

class AbstractBacktimeView;
class AdOffer;
class RewardsRender;

/// What a bonus brings, and for how long.
class BattleBonusesBonusRenderer final : public AbstractDataRenderer<Ref<MedalData>> {
 private:
  void HandleDataChanged() override;
  void RenderDuration();

  Authored<RewardsRender> _rewardsRender{"_rewardsRender"};
  Authored<Text> _backtimePrefix{"_backtimePrefix"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
};

class BattleBonusesAdWindowArgs final : public BaseDialogWindowArgs {
 public:
  Ref<MedalData> BonusMedalData;
  Ref<ads::BattleBonusesAdController> Controller;
  Ref<ads::BattleBonusesAdEvents> Events;
};

/// Offers a bonus for a film. It closes once there is none any more, as after the film.
class BattleBonusesAdWindow final : public BaseDialogWindow<BattleBonusesAdWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Ad/BattleBonusesAdWindow";

 private:
  void OnShow(BattleBonusesAdWindowArgs& args) override;
  void HandleContent() override;
  void HandleWatch();
  void HandleMayHaveChanged();
  /// Also while another window covers it.
  static Task<> CloseWithoutAd(Ref<BattleBonusesAdWindow> window);

  Authored<BattleBonusesBonusRenderer> _battleBonusesBonusRenderer{"_battleBonusesBonusRenderer"};
  Authored<Button> _watchButton{"_watchButton"};
};

class BattleBonusesAdBonusWindowArgs final : public BaseDialogWindowArgs {
 public:
  std::vector<Ref<MedalData>> BonusMedalsData;
};

/// The bonuses that the player has.
class BattleBonusesAdBonusWindow final : public BaseDialogWindow<BattleBonusesAdBonusWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Ad/BattleBonusesAdBonusWindow";

 private:
  void HandleContent() override;

  Template<BattleBonusesBonusRenderer> _bonusRendererTemplate{"_bonusRendererTemplate"};
  Authored<SceneObject> _bonusesContainer{"_bonusesContainer"};
};
