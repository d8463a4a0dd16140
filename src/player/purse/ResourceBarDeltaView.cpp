/*
 * Shows an icon with an amount, and lets a signed change float past it while fading in and out.
 * Show starts the motion, whose end raises CompletedEvent.
 */
#include "player/purse/ResourceBarDeltaView.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "framework/text/StringUtils.h"
#include "ui/assets/GameImage.h"

COMPONENT(ResourceBarIconValueView);
COMPONENT(ResourceBarDeltaView);

void ResourceBarIconValueView::SetValue(const std::string& value) {
  if (_label->GetText() != value) {
    _label->SetText(value);
  }
}

void ResourceBarIconValueView::SetIconAssetId(const std::string& value) {
  _iconAssetId = value;
  _icon->SetAssetId(value);
}

void ResourceBarIconValueView::SetLook(Color textColor, bool showCloud) {
  _textColor = textColor;
  _showCloud = showCloud;
  _label->SetColor(textColor);
}

SceneObject& ResourceBarIconValueView::Icon() const { return _icon->GetObject(); }

void ResourceBarDeltaView::Show(double delta, float duration) {
  constexpr float LOW = -50;
  constexpr float HIGH = 30;
  const bool isGain = delta > 0;
  // Each fade takes an eighth: for a duration of 1.6 it fades in for 0.2 and starts to fade out at
  // 1.4.
  const float fade = duration / 8;

  // Ends tweens of an earlier showing, which would otherwise move and fade the same object.
  Stop();
  SetValue((isGain ? "+" : "") + StringUtils::GetNumberStringWithSpaces(delta));
  _cloud->SetActive(ShowCloud());
  // A gain rises from -50 to 30; a loss sinks from 30 to -50.
  GetRect().SetAnchoredPosition({0, isGain ? LOW : HIGH});
  _tweens.AddTween(Tween::AnchoredMoveY(*this, isGain ? HIGH : LOW, duration)
                       .Ease(isGain ? Ease::IN_QUINT : Ease::OUT_QUINT)
                       .OnComplete({this, &ResourceBarDeltaView::HandleCompleted}));
  _canvasGroup->SetAlpha(0);
  _tweens.AddTween(Tween::Alpha(_canvasGroup, 1, fade).Ease(Ease::IN_QUAD));
  _tweens.AddTween(Tween::Alpha(_canvasGroup, 0, fade).Ease(Ease::OUT_QUAD).Delay(duration - fade));
}
