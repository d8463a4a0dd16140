#pragma once

#include <google/protobuf/repeated_field.h>

#include "engine/scene/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "liveops/smallgames/SmallGamesModel.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/CounterAutoHide.h"

namespace players {
class UserView;
}
namespace protocol {
class RewardInfo;
namespace consts {
enum Resources : int;
}
}  // namespace protocol

/// What the wheels pay, and what they show for it.
namespace SlotPrizes {

/// Of a symbol; any symbol fits where it is 0.
std::string SymbolIcon(uint32_t symbolId);
/// Money has a large picture here; "" for what has none.
std::string IconOf(const protocol::RewardInfo& reward);
/// None for what goes into no purse.
std::optional<protocol::consts::Resources> ResourceOf(const protocol::RewardInfo& reward);

}  // namespace SlotPrizes

/// An amount with its picture: a jackpot, or a prize.
class SmallGamesResourceRenderer final : public Component {
 public:
  void Init(const Money& resource);
  void Init(const protocol::RewardInfo& rewardInfo);

 private:
  void Show(const std::string& icon, const std::string& value);

  Authored<GameImage> _icon{"_icon"};
  Authored<Text> _value{"_value"};
  /// Hidden without a number.
  Authored<SceneObject> _plate{"_plate", Field::MAY_MISS};
};

/// What the last spin has brought, and the way to the storage.
class RewardsDisplay final : public Component {
 public:
  using Rewards = google::protobuf::RepeatedPtrField<protocol::RewardInfo>;

  Button& TakeButton() const { return *_takeButton; }
  CounterAutoHide& RedCounter() const { return *_redCounter; }
  /// The last one comes first.
  void DisplayRewards(const Rewards& rewards);

 private:
  Authored<Button> _takeButton{"_takeButton"};
  Authored<CounterAutoHide> _redCounter{"_redCounter"};
  Template<SmallGamesResourceRenderer> _resourceRendererTemplate{"_resourceRendererTemplate"};
  Authored<SceneObject> _contentParent{"_contentParent"};
  Authored<SceneObject> _emptyNote{"_emptyNote"};
};

/// Who has won a jackpot, when, and how much. Hidden until somebody has.
class JackpotInfoView final : public Component {
 public:
  void SetJackpotInfo(const SmallGamesModel::JackpotInfo& info);

 private:
  Authored<players::UserView> _userView{"_userView"};
  Authored<Text> _nickname{"_nickname"};
  Authored<Text> _date{"_date"};
  Authored<SmallGamesResourceRenderer> _resourceRenderer{"_resourceRenderer"};
};

/// The last winner on each machine.
class LastJackpotsView final : public Component {
 public:
  void SetJackpot(protocol::small_games::SlotMachineType type, const SmallGamesModel::JackpotInfo& info);

 private:
  Authored<JackpotInfoView> _diamondJackpot{"_diamondJackpot"};
  Authored<JackpotInfoView> _onyxJackpot{"_onyxJackpot"};
};
