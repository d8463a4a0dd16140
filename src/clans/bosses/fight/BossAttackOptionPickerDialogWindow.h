/*
 * Pairs a dialog with its arguments: the option whose variants fill the wheel, and the variant it
 * opens on. The choice stays in the window while the wheel turns, and SelectedEvent passes it on
 * once the player confirms.
 */
#pragma once

#include "clans/bosses/fight/BossAttackOptionView.h"
#include "ui/controls/ValuePicker.h"
#include "ui/windows/BaseDialogWindow.h"

namespace boss {

// Gives the template a plain class name, under which it is registered as a component.
class BossAttackOptionValuePicker final : public ValuePicker<Ref<BossAttackOptionVariant>> {};

class BossAttackOptionPickerDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  BossAttackOptionPickerDialogWindowArgs(Ref<boss::BossAttackOption> option,
                                         Ref<BossAttackOptionVariant> initialVariant);

  // The member has its type's name and hides it inside the class, so the type is written with
  // boss:: here.
  const Ref<boss::BossAttackOption> BossAttackOption;
  const Ref<BossAttackOptionVariant> InitialVariant;
};

/// A wheel of all variants of an attack.
class BossAttackOptionPickerDialogWindow final
    : public BaseDialogWindow<BossAttackOptionPickerDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Boss/BossAttackOptionPickerDialogWindow";

  static Ref<BossAttackOptionPickerDialogWindow> Show(const Ref<BossAttackOption>& option,
                                                      const Ref<BossAttackOptionVariant>& initialVariant);

  /// At first what the wheel turns to.
  const Ref<BossAttackOptionVariant>& SelectedVariant() const { return _selectedVariant; }

  /// The player wants this one.
  Event<const Ref<BossAttackOptionVariant>&> SelectedEvent;

 private:
  void OnShow(BossAttackOptionPickerDialogWindowArgs& args) override;
  void HandleContent() override;
  void Select(Ref<BossAttackOptionVariant> variant);
  void Confirm();

  Authored<BossAttackOptionValuePicker> _valuePicker{"_valuePicker"};
  Authored<ButtonWithCost> _buttonWithCost{"_buttonWithCost"};
  Authored<BossAttackSkillBonusView> _skillBonusView{"_skillBonusView"};
  // Empty until HandleContent selects the initial variant.
  Ref<BossAttackOptionVariant> _selectedVariant;
};

}  // namespace boss
