#pragma once

#include "data/rewards/RewardData.h"
#include "engine/scene/Authored.h"

/// Shows a list of rewards: `_rewards->SetRewards(rewards).Render()`.
class AbstractRewardsRender : public Component {
 public:
  /// In the order in which they are shown.
  const std::vector<RewardData>& Rewards() const { return _rewards; }
  /// Those that the server wants to be first come first. They are drawn by `Render`.
  AbstractRewardsRender& SetRewards(std::vector<RewardData> rewards);

  virtual void Render() = 0;
  /// Nothing is shown until the next `Render`.
  virtual void RemoveAll();

 protected:
  SceneObject& Content() const { return *_content; }

 private:
  Authored<SceneObject> _content{"_content"};
  std::vector<RewardData> _rewards;
};
