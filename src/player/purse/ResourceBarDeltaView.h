#pragma once

#include "engine/scene/Authored.h"
#include "framework/TweenContainer.h"
#include "ui/windows/BaseWindow.h"

class CanvasGroup;
class GameRawImage;
class Text;
struct ResourceColorElement;

/// An icon with an amount, as the purse shows them.
class ResourceBarIconValueView : public Component {
 public:
  void SetValue(const std::string& value);
  const std::string& IconAssetId() const { return _iconAssetId; }
  void SetIconAssetId(const std::string& value);
  void SetLook(Color textColor, bool showCloud);
  Color TextColor() const { return _textColor; }
  /// Whether what floats beside it needs a cloud behind its text.
  bool ShowCloud() const { return _showCloud; }
  Text& Label() const { return *_label; }
  /// Where something flies that the player gets.
  SceneObject& Icon() const;

 private:
  Authored<GameRawImage> _icon{"_icon"};
  Authored<Text> _label{"_label"};
  Color _textColor = WHITE;
  std::string _iconAssetId;
  bool _showCloud = false;
};

/// A change of the balance that floats past its counter: up what was won, down what was spent.
class ResourceBarDeltaView final : public ResourceBarIconValueView {
 public:
  void Show(double delta, float duration);
  void Stop() { _tweens.StopAllTweens(); }

  Event<ResourceBarDeltaView&> CompletedEvent;

 private:
  void HandleCompleted() { CompletedEvent(*this); }

  Authored<CanvasGroup> _canvasGroup{"_canvasGroup"};
  Authored<SceneObject> _cloud{"_cloud"};
  TweenContainer _tweens;
};
