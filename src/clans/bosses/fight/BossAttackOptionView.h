#pragma once

#include "clans/bosses/BossInfo.h"
#include "clans/bosses/SkillIconValue.h"
#include "framework/pools/SceneObjectPool.h"
#include "ui/states/ButtonWithCost.h"

namespace boss {

class BossAttackOptionPickerDialogWindow;

/// What it costs the player.
void ShowPrice(const ButtonWithCost& button, const BossAttackOptionVariant& variant);

/// What an attack adds to the captain.
class BossAttackSkillBonusView final : public Component {
 public:
  /// Only what isn't 0.
  void SetSkills(const Skills& skills);

  void Awake() override;

 private:
  Authored<SceneObject> _container{"_container"};
  Template<SkillIconValue> _skillIconValueTemplate{"_skillIconValueTemplate"};
  Ref<SceneObjectPool<SkillIconValue>> _pool;
  std::vector<Ref<SkillIconValue>> _currentViews;
};

/// A way to attack the boss. Arrows step through its variants; from the third press on they open a wheel of
/// all.
class BossAttackOptionView final : public Component {
 public:
  static constexpr int CLICKS_TO_OPEN_VALUE_PICKER = 3;

  const Ref<BossAttackOption>& Data() const { return _data; }
  /// With its first variant.
  void SetData(const Ref<BossAttackOption>& value);
  /// An unknown one changes nothing.
  void SelectVariant(const Ref<BossAttackOptionVariant>& variant);
  void SelectVariant(int32_t variantId);

  void SetAttackable(bool value) { _attackButton->SetInteractable(value); }

  Event<const Ref<BossAttackOption>&, const Ref<BossAttackOptionVariant>&> AttackButtonClickEvent;

  void Awake() override;
  void OnDestroy() override;

 private:
  const Ref<BossAttackOptionVariant>& CurrentVariant() const;
  void Step(int by);
  void OpenPicker();
  void HandleSelected(const Ref<BossAttackOptionVariant>& variant) { SelectVariant(variant); }
  void ForgetPicker();
  void Render();
  void HandleAttack() { AttackButtonClickEvent(_data, CurrentVariant()); }

  Authored<ButtonWithCost> _attackButton{"_attackButton"};
  Authored<Button> _incrementButton{"_incrementButton"};
  Authored<Button> _decrementButton{"_decrementButton"};
  Authored<BossAttackSkillBonusView> _bossAttackSkillBonusView{"_bossAttackSkillBonusView"};
  /// In its place.
  Authored<SceneObject> _noBonus{"_noBonus"};
  /// On both arrows, ever.
  int _changeButtonClickNum = 0;
  Ref<BossAttackOptionPickerDialogWindow> _pickerWindow;
  size_t _currentVariantIndex = 0;
  Ref<BossAttackOption> _data;
};

}  // namespace boss
