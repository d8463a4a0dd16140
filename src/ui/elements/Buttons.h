#pragma once

#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/assets/GameAssetView.h"
#include "ui/states/ComponentWithStates.h"

class CanvasGroup;
class CounterAutoHide;
class Image;
class Text;

/// Shows one of two pictures and tells of clicks; its owner decides which.
class ToggleButton final : public Component,
                           public IPointerClickHandler,
                           public IPointerEnterHandler,
                           public IPointerExitHandler {
 public:
  bool Selected() const { return _selected; }
  void SetSelected(bool selected);

  Event<ToggleButton&> ClickEvent;

  void OnPointerClick(PointerData&) override { ClickEvent(*this); }
  void OnPointerEnter(PointerData& data) override;
  void OnPointerExit(PointerData& data) override;

 private:
  Authored<Image> _image{"_image"};
  Authored<Ref<Sprite>> _spriteDefault{"_spriteDefault"};
  Authored<Ref<Sprite>> _spriteSelected{"_spriteSelected"};
  Tween _scale;
  bool _selected = false;
};

/// A switch whose knob slides over a green ground, with a caption for each state. It begins off.
class GreenToggle final : public Component, public IPointerClickHandler {
 public:
  bool IsEnabled() const { return _isOn; }
  /// Silent.
  void SetIsEnabled(bool isEnabled) { Switch(isEnabled, 0.3f); }

  /// The player has turned it over.
  Event<> ChangedEvent;

  void Awake() override { Switch(false, 0); }
  void OnPointerClick(PointerData& data) override;

 private:
  void Switch(bool isOn, float duration);

  Authored<Image> _toggleView{"_toggleView"};
  Authored<Image> _greenBg{"_greenBg"};
  Authored<Text> _label{"_label", Field::MAY_MISS};
  Authored<float> _togglePadding{"_togglePadding", 16};
  Authored<std::string> _enabledText{"_enabledText"};
  Authored<std::string> _disabledText{"_disabledText"};
  Tween _fade;
  Tween _slide;
  bool _isOn = false;
};

enum class SelectedButtonStates { DEFAULT, SELECTED };

/// Turns its own state over at each click.
class SelectedButton final : public ComponentWithStates<SelectedButtonStates>, public IPointerClickHandler {
 public:
  bool Selected() const { return CurrentState() == SelectedButtonStates::SELECTED; }
  void SetSelected(bool selected) {
    SetCurrentState(selected ? SelectedButtonStates::SELECTED : SelectedButtonStates::DEFAULT);
  }

  Event<SelectedButton&, PointerData&> ClickEvent;

  void OnPointerClick(PointerData& data) override;
};

/// Shows that there is a discount on what it leads to. `DiscountTargets` are members of the protocol's enum
/// of that name.
class IDiscountTarget {
 public:
  virtual const std::vector<int>& DiscountTargets() const = 0;
  virtual void Setup(bool hasDiscount) = 0;

 protected:
  ~IDiscountTarget() = default;
};

/// A large button of the main screen, with a counter and a mark for discounts.
class IndexButtonBasic : public Component,
                         public IDiscountTarget,
                         public IGuideTargetResolveEventProvider,
                         public IPointerClickHandler {
 public:
  CounterAutoHide& Counter() const { return *_counter; }
  ::CanvasGroup& CanvasGroup() const { return *_canvasGroup; }
  const std::vector<int>& DiscountTargets() const override { return _discountTargets; }
  void Setup(bool hasDiscount) override;
  SceneObject& GuideTarget() override { return GetObject(); }

  Event<IndexButtonBasic&> ClickEvent;

  void OnPointerClick(PointerData& data) override;

 private:
  Authored<::CanvasGroup> _canvasGroup{"_canvasGroup"};
  Authored<CounterAutoHide> _counter{"_counter"};
  Authored<std::vector<int>> _discountTargets{"_discountTargets"};
  Authored<SceneObject> _discountWidget{"_discountWidget"};
};
