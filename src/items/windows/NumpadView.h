#pragma once

#include <string>

#include "engine/scene/Authored.h"

class CanvasGroup;
class Text;

/// A pad on which the player types a number from 1 up to a limit. Its keys are wired in the template:
/// `<TextButton text="7" clicked="OnButtonClick(7)"/>`, and "back" and "ok".
class NumpadView final : public Component {
 public:
  void SetMax(int max) { _max = max; }
  /// 0 if nothing is typed.
  int Value() const;
  void SetValue(int value);
  /// While it is off, a press on it turns it on again.
  void SetActive(bool active);
  void OnButtonClick(const std::string& value);

  /// The player has confirmed this number.
  Event<int> OnOk;

 private:
  void InputNumber(int digit);
  void Confirm();

  Authored<CanvasGroup> _contentCanvasGroup{"_contentCanvasGroup"};
  Authored<SceneObject> _disableBlend{"_disableBlend"};
  Authored<Text> _indicator{"_indicator"};
  /// Shines on the key that confirms, as long as there is something to confirm.
  Authored<SceneObject> _readyMark{"_readyMark", Field::MAY_MISS};
  int _max = 0;
};
