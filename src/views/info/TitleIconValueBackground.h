#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/tooltips/ToolTipData.h"

namespace protocol::consts {
enum Resources : int;
}

/// A row of a table: an icon, a title and a value. Every second one is darker.
class TitleIconValueBackground : public Component {
 public:
  int32_t Index() const { return _index; }
  void SetIndex(int32_t index);
  /// With a colon.
  void SetTitle(const std::string& title) { _titleField->SetText(title + ":"); }
  void SetIconAssetId(const std::string& assetId) { _icon->SetAssetId(assetId); }
  void SetValue(int64_t value);
  void SetTextValue(const std::string& value) { _valueField->SetText(value); }

 private:
  Authored<GameRawImage> _icon{"_icon"};
  Authored<Text> _titleField{"_titleField"};
  Authored<Text> _valueField{"_valueField"};
  Authored<std::string> _backgundLight{"_backgundLight"};
  Authored<std::string> _backgundDark{"_backgundDark"};
  int32_t _index = 0;
};

/// With a badge for one of the first hundred places.
class TitlePlaceIconValueBackground final : public TitleIconValueBackground {
 public:
  void SetPlace(uint32_t place);

 private:
  Authored<SceneObject> _placeIcon{"_placeIcon"};
  Authored<std::string> _place1{"_place1"};
  Authored<std::string> _place10{"_place10"};
  Authored<std::string> _place100{"_place100"};
};

/// A resource of a treasury, marked when there is hardly room for more.
class TreasuryTitleIconValueBackground final : public TitleIconValueBackground, public IToolTipDataProvider {
 public:
  protocol::consts::Resources ResourceId() const { return _resourceId; }
  void SetResourceId(protocol::consts::Resources id) { _resourceId = id; }
  void SetMarked(bool isMarked) { _marker->GetObject().SetActive(isMarked); }

  /// The mark was pressed.
  Event<> ClickEvent;
  Callback<Ref<BaseToolTipData>(protocol::consts::Resources)> GetTooltipData;

  void Awake() override;
  Ref<BaseToolTipData> GetData() override { return GetTooltipData(_resourceId); }

 private:
  void HandleMarkerClicked() { ClickEvent(); }

  Authored<Button> _marker{"_marker"};
  protocol::consts::Resources _resourceId{};
};
