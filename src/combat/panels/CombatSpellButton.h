#pragma once

#include "combat/panels/CombatSpellPrice.h"
#include "engine/motion/Tween.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/tooltips/ToolTip.h"

class CombatSpellData;

/// Shows a spell and casts it. It follows its data when it is told to. A long press explains the spell.
class CombatSpellButton : public Component, public IPointerClickHandler, public IToolTipDataProvider {
 public:
  /// One way of a flash, in seconds.
  static constexpr float APPLY_TWEEN_DURATION = 0.3f;

  const Ref<CombatSpellData>& Data() const { return _data; }
  void SetData(const Ref<CombatSpellData>& value);

  void UpdateEnabled();
  void UpdateSelected();
  void UpdateCooldown();
  virtual void UpdateCount() {}
  /// Flashes if the data asks for it.
  void UpdateStrobe();
  void UpdateUserBalanceChanged() { _price->UpdateUserBalanceChanged(); }
  void ValidateManaPrice() { _price->ValidateManaPrice(); }

  /// Of an enabled button only.
  Event<const Ref<CombatSpellData>&> OnClickEvent;

  void OnPointerClick(PointerData& data) override;
  Ref<BaseToolTipData> GetData() override;
  /// Hints can't point at it before the fight lets them.
  void Awake() override;
  void Start() override { HandleEnabledChanged(); }

 protected:
  virtual void HandleDataChanged();
  virtual void HandleEnabledChanged();
  virtual void HandleSelectChanged();
  virtual void LoadImage();

  bool IsUsable() const { return _enabled; }
  GameRawImage& Icon() const { return *_image; }

 private:
  Authored<SceneObject> _workStateOwner{"_workStateOwner"};
  Authored<SceneObject> _noDataStateOwner{"_noDataStateOwner", Field::MAY_MISS};
  Authored<SceneObject> _selectedImage{"_selectedImage"};
  Authored<Graphic> _backlightImage{"_backlightImage"};
  Authored<GameRawImage> _image{"_image"};
  Authored<SceneObject> _cooldownView{"_cooldownView"};
  Authored<Text> _cooldownField{"_cooldownField"};
  Authored<CombatSpellPrice> _price{"_price"};
  Authored<ToolTip> _toolTip{"_toolTip", Field::MAY_MISS};
  // What the button stands on.
  Authored<std::string> _enabledLook{"_enabledLook"};
  Authored<std::string> _disabledLook{"_disabledLook"};

  Ref<CombatSpellData> _data;
  Tween _backlight;
  bool _selected = false;
  bool _enabled = false;
};

/// Leaves an empty place empty.
class CombatSpellButtonV2 : public CombatSpellButton {
  void HandleDataChanged() override;
  void LoadImage() override;
};

/// An item that is cast like a spell, with how much is left of it.
class CombatElixirButton : public CombatSpellButton {
 public:
  void UpdateCount() override;

 protected:
  void HandleDataChanged() override;
  void HandleEnabledChanged() override;
  void LoadImage() override;

 private:
  Authored<GameRawImage> _artifactQualityImage{"_artifactQualityImage"};
  Authored<Text> _countTextField{"_countTextField"};
};

/// Goes when nothing is left of it.
class CombatElixirButtonV2 final : public CombatElixirButton {
 public:
  void UpdateCount() override;

 private:
  void HandleDataChanged() override;
};
