#pragma once

#include "engine/ui/Text.h"
#include "framework/AbstractViewMediator.h"
#include "session/isles/UserIsle.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/Links.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/rewards/AbstractRewardsRender.h"

namespace world {

class AttackMonsterWindowArgs final : public BaseWindowArgs {
 public:
  explicit AttackMonsterWindowArgs(Ref<UserIsle> isle) : Isle(std::move(isle)) {}

  const Ref<UserIsle> Isle;
};

/// Drives away the monster of the isle where the player is.
void KickMonster(const IGame& game);
void TellThatMonsterFlewAway();
/// From elsewhere nobody reaches the monster of an isle.
void CloseIfLeft(BaseWindow<>& window, const Ref<UserIsle>& isle);

/// A monster, what it brings, and how to be rid of it.
class MonsterInfoView2 : public Component {
 public:
  ButtonWithCost& AttackButton() const { return *_attackButton; }
  /// Not everywhere can it be driven away.
  ButtonWithCost& KickButton() const { return *_kickButton; }
  void SetMonsterImageAssetId(const std::string& assetId) { _monsterImage->SetAssetId(assetId); }
  void SetMonsterTitle(std::string_view title) { _title->SetText(title); }
  void SetDifficultyAndLevel(uint32_t level, const std::string& difficultyLocaleKey);
  void SetRewards(std::vector<RewardData> rewards) { _rewards->SetRewards(std::move(rewards)).Render(); }

 protected:
  Text& DifficultyAndLevel() const { return *_difficultyAndLevel; }

 private:
  Authored<Text> _title{"_title"};
  Authored<GameAssetViewRawImage> _monsterImage{"_monsterImage"};
  Authored<ButtonWithCost> _attackButton{"_attackButton"};
  Authored<ButtonWithCost> _kickButton{"_kickButton", Field::MAY_MISS};
  Authored<Text> _difficultyAndLevel{"_difficultyAndLevel"};
  Authored<AbstractRewardsRender> _rewards{"_rewards"};
};

/// Opened by a press on the monster of an isle. It follows what happens to it, and a press beside it closes
/// it.
class IsleMonsterInfoWindow2 final : public WindowWhitCloseButton<AttackMonsterWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/IsleMonster/IsleMonsterInfoWindow2";

  WikiUriRouter& Wiki() const { return *_wiki; }
  MonsterInfoView2& MonsterInfoView() const { return *_monsterInfoView; }
  bool IsFullscreenWindow() const override { return false; }

 protected:
  void OnShow(AttackMonsterWindowArgs& args) override;

 private:
  void HandleCloseArea() { Close(WindowCloseReason::outside); }

  Authored<MonsterInfoView2> _monsterInfoView{"_monsterInfoView"};
  Authored<WikiUriRouter> _wiki{"_wiki"};
  Authored<Button> _closeArea{"_closeArea"};
};

class IsleMonsterInfoWindowMediator2 final
    : public AbstractCozyViewMediator<UserIsleModel, UserIsleEvents, UserIsleController,
                                      IsleMonsterInfoWindow2> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<IsleMonsterInfoWindow2>& view) override;
  /// None while the place is empty.
  Ref<MonsterData> Monster() const;
  void ShowMonster();
  void HandleAttack();
  void HandleKick();
  void HandleMonsterChanged(MonsterChangeReason reason);
};

}  // namespace world
