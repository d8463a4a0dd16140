#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class CanvasGroup;
class Text;
class ToastData;

/// One visible toast. It goes with its object once it has faded out.
class ToastView final : public Component {
 public:
  /// `addedAtIndex`: how many were visible before it.
  void Show(const ToastData& data, size_t addedAtIndex);
  void Hide();
  size_t AddedAtIndex() const { return _addedAtIndex; }

 private:
  void HandleHidden();

  Authored<Text> _title{"_title"};
  Authored<Text> _message{"_message"};
  Authored<SceneObject> _content{"_content"};
  Authored<CanvasGroup> _canvasGroup{"_canvasGroup"};
  Tween _fade;
  size_t _addedAtIndex = 0;
};
