#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/Button.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/states/ButtonWithCost.h"

enum class ItemButtonTypes {
  Unknown,
  ArenaLevel,
  ArenaPower,
  TnmAdepts,
  TnmGladiators,
  Boss,
  WorldAxis,
  Vortex,
  Marshal,
  ThemeDuel
};

/// A way to fight, as the battles window offers it. The template says which.
class BattlesWndButton : public Component {
 public:
  ItemButtonTypes Type() const { return _type; }
  uint32_t UIElementId() const { return _uiElementId; }
  CounterAutoHide& Counter() const { return *_counter; }
  IPriceView& Price() const { return *_price; }
  void SetShowPrice(bool isShown);
  /// `level` opens it.
  void SetLockEnabled(bool isEnabled, uint32_t level);
  /// Shakes its head at a press that came too early.
  void Refuse();

  Event<BattlesWndButton&> OnClick;

  void Awake() override;

 private:
  void HandleClicked() { OnClick(*this); }

  Authored<uint32_t> _uiElementId{"_uiElementId"};
  Authored<Button> _button{"_button"};
  Authored<ItemButtonTypes> _type{"_type"};
  Authored<SceneObject> _lockImage{"_lockImage"};
  // What a kind of button hasn't.
  Authored<IPriceView> _price{"_price", Field::MAY_MISS};
  Authored<SceneObject> _pricePlate{"_pricePlate", Field::MAY_MISS};
  Authored<CounterAutoHide> _counter{"_counter", Field::MAY_MISS};
  Authored<Picture> _picture{"_picture", Field::MAY_MISS};
  Authored<Text> _note{"_note", Field::MAY_MISS};
  Authored<Text> _lockLevel{"_lockLevel", Field::MAY_MISS};
};

/// Looks like the event that runs now.
class ThemeDuelBattlesWndButton final : public BattlesWndButton {
 public:
  GameRawImage& ImageLoader() const { return *_imageLoader; }
  Text& Title() const { return *_title; }

 private:
  Authored<GameRawImage> _imageLoader{"_imageLoader"};
  Authored<Text> _title{"_title"};
};
