#pragma once

#include "data/info/InformationRows.h"
#include "engine/ui/Picture.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "views/price/Price.h"

class BalancePayer;

/// Shows one `CommonRow` of what is told of an item, a price or a requirement. Alone it is a title.
class TitleRowView : public Component {
 public:
  const Ref<CommonRow>& Data() const { return _data; }
  void SetData(const Ref<CommonRow>& data);
  int32_t Index() const { return _index; }
  /// Of a table's rows, every second one has another look.
  void SetIndex(int32_t index);

  virtual void SetTitle(const std::string& title) { _titleField->SetText(title); }
  virtual void SetTitleColor(const Color& color) { _titleField->SetColor(color); }

  TextAlign HorizontalAlignmentTitleText() const { return _titleField->Align(); }
  void SetHorizontalAlignmentTitleText(TextAlign align) { _titleField->SetAlign(align); }
  VerticalAlign VerticalAlignmentTitleText() const { return _titleField->VerticalAlign(); }
  void SetVerticalAlignmentTitleText(VerticalAlign align) { _titleField->SetVerticalAlign(align); }
  /// Where its parts stand if they don't fill it.
  virtual void SetContainerAlign(Align) {}

 protected:
  virtual void HandleDataChanged() { SetTitle(_data ? _data->Title : ""); }
  Text& TitleField() const { return *_titleField; }

 private:
  Authored<Text> _titleField{"_titleField"};
  Authored<std::string> _evenBgSprite{"_evenBgSprite"};
  int32_t _index = 0;
  Ref<CommonRow> _data;
};

/// With an icon and a value, which its owner may give it directly.
class TitleIconLoaderValueRow : public TitleRowView {
 public:
  std::string Value() const { return _valueField->GetText(); }
  void SetValue(const std::string& value) { _valueField->SetText(value); }
  void SetIcon(const std::string& assetId) { _loader->SetAssetId(assetId); }
  void SetValueColor(const Color& color) { _valueField->SetColor(color); }
  void SetContainerAlign(Align align) override;

 protected:
  GameImage& Loader() const { return *_loader; }
  Text& ValueField() const { return *_valueField; }

 private:
  Authored<GameImage> _loader{"_loader"};
  Authored<Text> _valueField{"_valueField"};
};

/// A `ValueRow`: a value, a price in resources or in mana, and whether the condition is met that it tells.
class LoaderValueRowView final : public TitleIconLoaderValueRow {
 public:
  void SetTitle(const std::string& title) override;
  void SetTitleColor(const Color& color) override;

  void OnDestroy() override;

 private:
  void HandleDataChanged() override;
  void ShowPrice(const ValueRow& row);

  Authored<Picture> _image{"_image", Field::MAY_MISS};
  Authored<std::string> _valid_OK{"_valid_OK", "ui/mark-met"};
  Authored<std::string> _valid_NOT_OK{"_valid_NOT_OK", "ui/mark-short"};
  /// Looks of the whole row.
  Authored<std::string> _validLook{"_validLook"};
  Authored<std::string> _invalidLook{"_invalidLook"};
  /// Of the value; clear leaves it as it is.
  Authored<Color> _validColor{"_validColor", CLEAR};
  Authored<Color> _invalidColor{"_invalidColor", CLEAR};
  Authored<PriceItemRenderer> _manaPrice{"_manaPrice", Field::MAY_MISS};
  Authored<Price> _resourcesPrice{"_resourcesPrice", Field::MAY_MISS};
  /// The price is only shown here, but its marks follow the balance.
  Ref<BalancePayer> _purse;
};

/// A `DescriptionRow`: a text of several lines.
class DescriptionRowView final : public TitleRowView {
  void HandleDataChanged() override;
};
