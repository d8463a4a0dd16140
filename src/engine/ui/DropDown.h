#pragma once

#include "engine/ui/Button.h"

class Text;

/// A button that shows one of several texts and opens a list of all to choose from. The list lies over
/// everything else of its canvas; a press elsewhere closes it.
class DropDown : public Control, public IPointerClickHandler, public IDeselectHandler {
 public:
  const std::vector<std::string>& Options() const { return _options; }
  /// Keeps the index as far as there are options for it.
  void SetOptions(std::vector<std::string> options);
  int Value() const { return _value; }
  /// Raises the event if that changes the index.
  void SetValue(int index) { Set(index, true); }
  void SetValueSilently(int index) { Set(index, false); }

  bool IsOpen() const;
  void Open();
  void Close();

  void OnPointerClick(PointerData& data) override;
  void OnDeselect(PointerData* data) override;
  void Awake() override;
  void OnDisable() override;

  AuthoredEvent<int> ChangedEvent{"changed"};

 private:
  void Set(int index, bool tells);
  void Choose(int index);

  Authored<std::vector<std::string>> _options{"_options"};
  Authored<int> _value{"_value", 0};
  Authored<Text> _label{"_label", Field::MAY_MISS};
  /// The frame of the open list; the options go into its object named "Options", or into itself.
  Template<SceneObject> _list{"_list"};
  /// One entry; its first text shows the option.
  Template<Button> _option{"_option"};
  Weak<SceneObject> _opened;
};
