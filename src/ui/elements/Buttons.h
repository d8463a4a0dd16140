#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"
#include "framework/TweenContainer.h"
#include "ui/states/ComponentWithStates.h"

class CanvasGroup;
class GameImage;
class Image;
class Text;

/// A button that grows under the pointer.
class GrowingButton : public Component,
                      public IPointerClickHandler,
                      public IPointerEnterHandler,
                      public IPointerExitHandler {
 public:
  void OnPointerEnter(PointerData& data) override;
  void OnPointerExit(PointerData& data) override;

 private:
  Tween _scale;
};

/// Shows one of two pictures and tells of clicks; its owner decides which.
class ToggleButton final : public GrowingButton {
 public:
  bool Selected() const { return _selected; }
  void SetSelected(bool selected);

  Event<ToggleButton&> ClickEvent;

  void OnPointerClick(PointerData&) override { ClickEvent(*this); }

 private:
  Authored<Image> _image{"_image"};
  Authored<Ref<Sprite>> _spriteDefault{"_spriteDefault"};
  Authored<Ref<Sprite>> _spriteSelected{"_spriteSelected"};
  bool _selected = false;
};

/// The same with pictures of the static data, which it names like "FILTER_PRICE_ON". It begins unselected.
class FilterButton final : public GrowingButton {
 public:
  bool Selected() const { return _selected; }
  void SetSelected(bool selected);

  Event<FilterButton&> ClickEvent;

  /// For templates.
  void ClickedHandler() { ClickEvent(*this); }

  void Awake() override;
  void OnPointerClick(PointerData&) override { ClickEvent(*this); }

 private:
  Authored<std::string> _defaultImagePath{"_defaultImagePath"};
  Authored<std::string> _selectedImagePath{"_selectedImagePath"};
  Authored<GameImage> _imageOn{"_imageOn"};
  Authored<GameImage> _imageOff{"_imageOff"};
  bool _selected = false;
};

/// A switch whose knob slides over a green ground, with a caption for each state. It begins off.
class GreenToggle final : public Component, public IPointerClickHandler {
 public:
  bool IsEnabled() const { return _isEnabled; }
  /// Turns it over without raising `ChangedEvent`.
  void SetIsEnabled(bool isEnabled) { Switch(isEnabled, DURATION); }

  /// The player has turned it over.
  Event<> ChangedEvent;

  void Awake() override;
  void OnPointerClick(PointerData& data) override;

 private:
  static constexpr float DURATION = 0.3f;

  void Switch(bool isEnabled, float duration);
  void HandleResized() { Switch(_isEnabled, 0); }

  Authored<SceneObject> _toggleView{"_toggleView"};
  Authored<CanvasGroup> _greenBg{"_greenBg"};
  Authored<Text> _label{"_label"};
  /// From the edge to the middle of the knob.
  Authored<float> _togglePadding{"_togglePadding", 16};
  /// Keys of the captions.
  Authored<std::string> _enabledText{"_enabledText"};
  Authored<std::string> _disabledText{"_disabledText"};
  TweenContainer _tweenContainer;
  bool _isEnabled = false;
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
