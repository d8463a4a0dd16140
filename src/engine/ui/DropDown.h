#pragma once

#include <string>
#include <vector>

#include "engine/ui/Button.h"

class Text;

/// Shows one of several texts. A click opens a list of all to choose from, which lies over everything else of
/// its canvas; a click elsewhere closes it.
class DropDown : public Control, public IPointerClickHandler {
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
  void Awake() override;
  void OnDisable() override;

  AuthoredEvent<int> ChangedEvent{"changed"};

 private:
  void Set(int index, bool tells);
  void Choose(int index);
  void ShowLabel();
  Ref<SceneObject> AddEntries(SceneObject& view);
  /// Below the field, or above it where there is more room. `wish`: how high the list would like to be.
  void PlaceList(RectTransform& list, const RectTransform& sheet, float wish) const;

  Authored<std::vector<std::string>> _options{"_options"};
  Authored<int> _value{"_value", 0};
  Authored<Text> _label{"_label"};
  /// One entry of the list; its first text shows the option.
  Template<Button> _option{"_option"};
  Authored<std::string> _listLook{"_listLook", "menu"};
  /// The entry that is chosen now.
  Authored<std::string> _chosenLook{"_chosenLook", "cardSelected"};
  Authored<float> _maxHeight{"_maxHeight", 320};
  Weak<SceneObject> _opened;
};
