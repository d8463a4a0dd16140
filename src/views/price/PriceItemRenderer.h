#pragma once

#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/inputs/ValueInputs.h"

/// One line of a price: a currency's icon, the amount, and whether it can be paid. It also serves alone, for
/// a bet or a spell's mana.
class PriceItemRenderer final : public Component, public IPriceLine {
 public:
  void SetValue(double value);
  void SetIconAssetId(const std::string& assetId) override { _icon->SetAssetId(assetId); }
  /// Of an amount that can be paid.
  void SetColor(const Color& color);
  /// As "1.2K".
  void SetTruncatePrice(bool isTruncated) { _truncatePrice = isTruncated; }
  /// Lines that nobody is asked to pay have no mark.
  void SetValidIconEnabled(bool isEnabled);
  void SetIsOk(bool isOk) override;
  const Color& IsOkColor() const { return _isOkColor; }
  const Color& IsNotOkColor() const { return _isNotOkColor; }

 private:
  void ShowColor();

  Authored<GameImage> _icon{"_icon"};
  Authored<Picture> _validIcon{"_validIcon", Field::MAY_MISS};
  Authored<Text> _valueFiled{"_valueFiled"};
  Authored<std::string> _isOk{"_isOk", "ui/mark-met"};
  Authored<std::string> _isNotOk{"_isNotOk", "ui/mark-short"};
  Authored<Color> _isOkColor{"_isOkColor", WHITE};
  Authored<Color> _isNotOkColor{"_isNotOkColor", WHITE};
  bool _isShort = false;
  bool _truncatePrice = false;
};
