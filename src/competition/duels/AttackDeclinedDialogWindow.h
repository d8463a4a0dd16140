#pragma once

#include "data/tables/Row.h"
#include "engine/ui/Text.h"
#include "ui/windows/BaseDialogWindow.h"

class AttackDeclinedDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  std::vector<std::string> Reasons;
};

/// Tells why a player can't be attacked now.
class AttackDeclinedDialogWindow final : public BaseDialogWindow<AttackDeclinedDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Duel/AttackDeclinedDialogWindow";

  /// `stateFlags`: a set of `DuelStateFlags`. If nothing is known of them, nothing is shown.
  static void ShowReasons(const Dicts& dicts, int32_t stateFlags);

 private:
  void HandleContent() override;

  Template<Text> _rowTemplate{"_rowTemplate"};
};
