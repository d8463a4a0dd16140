#pragma once

#include <vector>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class Button;
class Text;
class TextField;
class Toggle;
struct DevMenuOperation;

/// One operation: its button and, if it takes one, its input.
class DevMenuItem final : public Component {
 public:
  void Show(const DevMenuOperation& operation);
  /// Off while the game can't do it.
  void Refresh();

 private:
  void HandleClicked();

  Authored<Button> _button{"_button"};
  Authored<Text> _name{"_name"};
  Authored<TextField> _input{"_input", Field::MAY_MISS};
  const DevMenuOperation* _operation = nullptr;
};

/// For developers and testers: who the player is, what memory the game needs, and single operations on the
/// running game. Stands hidden on the application's canvas, outside of the window stack; `DevMenuUnlocker`
/// shows it.
class DevMenuWindow final : public Component {
 public:
  void OnCopyDeviceId();

  void Awake() override;
  void OnEnable() override;

 private:
  void HandleClose();
  void HandleStepEditor(bool isOn);
  void HandleComparerDebugMode(bool isOn);

  Authored<Button> _closeButton{"_closeButton"};
  Authored<Text> _infoText{"_infoText"};
  Authored<Text> _deviceIdText{"_deviceIdText"};
  Authored<Button> _copyButton{"_copyButton"};
  Authored<Toggle> _stepEditorToggle{"_stepEditorToggle"};
  Authored<Toggle> _comparerToggle{"_comparerToggle"};
  Authored<SceneObject> _items{"_items"};
  Template<DevMenuItem> _item{"_item"};
  Authored<SceneObject> _itemsWithInput{"_itemsWithInput"};
  Template<DevMenuItem> _itemWithInput{"_itemWithInput"};
  std::vector<Ref<DevMenuItem>> _shown;
};
