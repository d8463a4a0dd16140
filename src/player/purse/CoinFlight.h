#pragma once

#include "engine/motion/Ease.h"
#include "engine/scene/Templates.h"
#include "protocol/ConstsResources.pb.h"
#include "ui/assets/GameImage.h"

class ResourceBarItemView;

/// Lets what the player gets fly into the purse, of which it is a part. The purse counts by itself, as soon
/// as the balance changes.
class CoinFlight final : public Component {
 public:
  /// From a place on the screen: `CoinFlight::Start(DIAMONDS, gift->GetRect().WorldRect().Center());`
  /// Nothing flies while the purse isn't seen, or if it has no place for this resource.
  static void Start(protocol::consts::Resources resource, Vector2 from);

 private:
  void TakeOff(ResourceBarItemView& target, Vector2 from);
  static void HandleArrived(const Ref<GameRawImage>& coin, const Ref<ResourceBarItemView>& target);

  Template<GameRawImage> _coin{"_coin"};
  /// So many follow each other.
  Authored<int> _count{"_count", 6};
  Authored<float> _step{"_step", 0.09f};
  Authored<float> _seconds{"_seconds", 0.75f};
  /// How far they leave the straight way.
  Authored<float> _curve{"_curve", 100};
  Authored<::Ease> _ease{"_ease", ::Ease::IN_SINE};
};
