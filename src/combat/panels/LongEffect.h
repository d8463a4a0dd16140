#pragma once

#include "engine/ui/Text.h"
#include "framework/TweenContainer.h"
#include "ui/assets/GameImage.h"
#include "ui/tooltips/ToolTipData.h"

class EffectData;

/// An effect that stays with a fighter for some turns or for a time. A long press explains it.
class LongEffect : public Component, public IToolTipDataProvider {
 public:
  static constexpr float ZOOM_OUT_DURATION = 0.4f;

  const Ref<EffectData>& Data() const { return _data; }
  void SetData(const Ref<EffectData>& value);
  Ref<BaseToolTipData> GetData() override;

  void OnEnable() override;

 protected:
  virtual void SetupIcon(const EffectData& data);
  virtual void SetupColor(const EffectData& data);
  virtual void SetupVisibleStackValue(const EffectData& data);

  GameRawImage& Image() const { return *_image; }
  void ShowStackValue(bool isShown);

 private:
  Authored<GameRawImage> _image{"_image"};
  Authored<Text> _stackField{"_stackField"};
  Authored<Text> _stepsField{"_stepsField"};
  Authored<std::string> _stackValuePrefix{"_stackValuePrefix", "x"};
  /// Behind what the player's own spells have brought, and behind all others.
  Authored<std::string> _goodLook{"_goodLook"};
  Authored<std::string> _badLook{"_badLook"};
  TweenContainer _tweenContainer;
  Ref<EffectData> _data;
};

/// With a smaller picture, and always with its stack. For a row that explains it:
/// `LongEffectsWhitWidgetView`.
class LongEffectV2 final : public LongEffect {
 protected:
  void SetupIcon(const EffectData& data) override;
  void SetupColor(const EffectData&) override {}
  void SetupVisibleStackValue(const EffectData& data) override;
};
