/*
 * Declares the common part of a pet's view, which owns the pet, the bar and the dead flag, and
 * leaves the look to its subclasses through two hooks. The avatar and the tooltip only read the
 * pet: the one passes it on, the other describes it.
 */
#pragma once

#include "combat/panels/ICombatPLayerView.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/progress/ProgressBar.h"
#include "ui/tooltips/ToolTipData.h"

class GameSkeletalUiAnimation;
namespace protocol::dic {
class UserSkillDic;
}

/// A fighter's pet with its health. Without one it is hidden.
class AbstractPetView : public Component, public IPetView {
 public:
  bool Visible() const { return _visible; }
  void SetVisible(bool value);
  const Ref<PetData>& Data() const { return _pet; }
  /// None leaves it as it is.
  void SetData(const Ref<PetData>& value);
  bool IsDead() const { return _isDead; }
  void UpdateHealth(float delay) override;

  // Keeps the flag right when the object is switched on or off by something other than
  // `SetVisible`.
  void OnEnable() override { _visible = true; }
  void OnDisable() override { _visible = false; }

  /// Its text explains the bar.
  Row<protocol::dic::UserSkillDic> CurrentHealUserSkillDic;

 protected:
  // Gets a pet only when it differs from the former one, before its health is shown.
  virtual void HandleDataChanged(const PetData& pet) = 0;
  // `IsDead` already gives the new state when this is called.
  virtual void HandleIsDeadChanged() = 0;

 private:
  void ShowHealth();

  Authored<ProgressBarWithText> _healBar{"_healBar"};
  Ref<PetData> _pet;
  bool _visible = true;
  bool _isDead = false;
};

/// Explains the pet of the same object.
class PetAvatar final : public Component, public IToolTipDataProvider {
 public:
  Ref<BaseToolTipData> GetData() override;
};

class PetToolTipView final : public BaseToolTip<Ref<PetData>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/PetToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<Text> _title{"_title"};
  Authored<Text> _subTitle{"_subTitle"};
  Authored<Text> _descriptionTitle{"_descriptionTitle"};
};

class PetViewV2 final : public AbstractPetView {
  void HandleDataChanged(const PetData& pet) override;
  void HandleIsDeadChanged() override;

  Authored<GameRawImage> _image{"_image"};
  // May be absent, so it is tested before it is played; the picture turns grey even without it.
  Authored<GameSkeletalUiAnimation> _deathAnimation{"_deathAnimation", Field::MAY_MISS};
};
