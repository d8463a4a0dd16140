#pragma once

#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"

/// A row with an icon, a title and a value. Every second one stands on a darker ground.
class TitleIconValueBackground : public Component {
 public:
  void SetIndex(int32_t value);
  void SetVisible(bool isVisible) { GetObject().SetActive(isVisible); }
  void SetTitle(const std::string& title) { _titleField->SetText(title + ":"); }
  void SetIconAssetId(const std::string& assetId) { _icon->SetAssetId(assetId); }
  /// With spaces between thousands.
  virtual void SetValue(int64_t value);
  virtual void SetTextValue(const std::string& text) { _valueField->SetText(text); }

 protected:
  int64_t Value() const { return _value; }

 private:
  // Looks.
  Authored<std::string> _backgundDark{"_backgundDark"};
  Authored<std::string> _backgundLight{"_backgundLight"};
  Authored<Text> _titleField{"_titleField"};
  Authored<Text> _valueField{"_valueField"};
  Authored<GameRawImage> _icon{"_icon"};
  int64_t _value = 0;
};
