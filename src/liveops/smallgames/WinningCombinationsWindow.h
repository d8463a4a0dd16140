/*
 * Declares the window of winning combinations, its arguments and the row that it repeats. Whoever
 * opens it passes the combinations and the machine in the arguments, and OnShow builds the rows
 * from them.
 */
#pragma once

#include "data/tables/Row.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/windows/ClosableBaseWindow.h"

// Declared only by name, so that those who include this header don't pull in the generated
// protocol code.
class SmallGamesResourceRenderer;
namespace protocol::dic {
class SlotMachineDic;
class WinCombinationDic;
}  // namespace protocol::dic
namespace protocol::small_games {
// The fixed underlying type lets the arguments hold a value of this enum without its enumerators
// being known here.
enum SlotMachineType : int;
}

class WinningCombinationsWindowArgs final : public BaseWindowArgs {
 public:
  std::vector<Row<protocol::dic::WinCombinationDic>> WinCombinations;
  // The braces start it at 0 instead of an undefined value.
  protocol::small_games::SlotMachineType SlotMachineType{};
  /// Empty if the static data lacks it.
  Row<protocol::dic::SlotMachineDic> SlotMachineDic;
};

class WinningCombinationRow final : public Component {
 public:
  void Init(const protocol::dic::WinCombinationDic& combination);

 private:
  AuthoredList<GameImage> _slots{"_slots"};
  // Hidden in rows whose combination brings no reward.
  Authored<SmallGamesResourceRenderer> _rewardDisplay{"_rewardDisplay"};
};

/// Which symbols win on a machine, and what.
class WinningCombinationsWindow final : public WindowWhitCloseButton<WinningCombinationsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/SmallGames/WinningCombinationsWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(WinningCombinationsWindowArgs& args) override;

  Authored<Text> _title{"_title"};
  Template<WinningCombinationRow> _rowTemplate{"_rowTemplate"};
  Authored<SceneObject> _contentParent{"_contentParent"};
  AuthoredList<GameImage> _cloverIcons{"_cloverIcons"};
  Authored<Text> _bottomAnnotation{"_bottomAnnotation"};
};
