#pragma once

#include "competition/tournaments/BattleInfoListElementBase.h"
#include "competition/tournaments/TournamentBracket.h"
#include "engine/Shared.h"
#include "engine/ui/Button.h"

namespace protocol::tournaments {
class Fighter;
}

/// A gladiator, with the bets on him.
class TournamentPlayerBattleView final : public PlayerBattleViewBase {
 public:
  using FighterRef = Shared<protocol::tournaments::Fighter>;

  void Init(const FighterRef& fighter);
  /// Others have bet on him.
  void SetFighter(const FighterRef& fighter);
  const FighterRef& Fighter() const { return _fighter; }
  /// He has won or lost.
  void ShowResultImage(bool isWin);

 private:
  uint32_t TotalHealth() const override { return _totalHealth; }

  Authored<SceneObject> _resultImage{"_resultImage"};
  Authored<Text> _betCount{"_betCount"};
  FighterRef _fighter;
  uint32_t _totalHealth = 0;
};

/// Two gladiators, whom others may watch.
class TournamentBattleInfoListElement final
    : public BattleInfoListElementBase<
          TournamentPlayerBattleView,
          std::pair<TournamentPlayerBattleView::FighterRef, TournamentPlayerBattleView::FighterRef>> {
 public:
  using Elements = std::vector<Ref<TournamentBattleInfoListElement>>;

  /// Fills the bracket. All gladiators begin with `maxHealth`.
  static Elements Show(TournamentBracket& bracket, const std::vector<Battle>& battles, uint32_t maxHealth);

  void Init(const Battle& info) override;
  /// It can be watched as long as it goes on.
  void DetermineAction(bool isOn);
  /// It can't be watched any more.
  void ShowResult(uint64_t loserId);

  /// With one of the two.
  Event<const Ref<UserData>&> WatchButtonClickedEvent;

  void Awake() override;

 private:
  void HandleWatch() { WatchButtonClickedEvent(Player1().UserData()); }

  Authored<Button> _watchButton{"_watchButton"};
  Authored<SceneObject> _swords{"_swords"};
};
