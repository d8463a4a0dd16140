#pragma once

#include "data/cost/Money.h"
#include "data/rewards/RewardData.h"
#include "engine/scene/Authored.h"
#include "framework/TweenContainer.h"

class GameImage;
class Price;
class RewardsRender;
namespace protocol {
class ResourceSet;
}
namespace protocol::consts {
enum Resources : int;
}

/// What there is to win in a cup. Its banks count up as they grow.
class TournamentBank final : public Component {
 public:
  void RenderRewards(const std::vector<RewardData>& rewards, const protocol::ResourceSet& gladiatorsBank,
                     const protocol::ResourceSet& viewersBank, protocol::consts::Resources betResource);
  void ChangeGladiatorsBank(const protocol::ResourceSet& bank);

  void OnDestroy() override { _counting.StopAllTweens(); }

 private:
  /// `progress` is 1 in the end.
  void CountGladiators(float progress);
  void Show(Price& view, double amount) const;

  Authored<RewardsRender> _gladiatorsRewards{"_gladiatorsRewards"};
  Authored<Price> _gladiatorsBank{"_gladiatorsBank"};
  Authored<Price> _viewersBank{"_viewersBank"};
  /// There is none before the first round.
  Authored<SceneObject> _viewersLine{"_viewersLine"};
  Authored<GameImage> _betResource{"_betResource"};
  /// In which all stakes are paid.
  MoneyType _currency = MoneyType::CRYSTALS;
  TweenContainer _counting;
  double _countsFrom = 0;
  double _countsTo = 0;
};
