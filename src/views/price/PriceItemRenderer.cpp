/*
 * Draws one price line, where the colour of the amount and the optional mark both follow whether
 * it can be paid.
 */
#include "views/price/PriceItemRenderer.h"

#include "framework/text/StringUtils.h"

// Reads _truncatePrice now, so SetTruncatePrice has to come first; the flag alone doesn't rewrite
// the text.
void PriceItemRenderer::SetValue(double value) {
  _valueFiled->SetText(_truncatePrice ? StringUtils::GetShortNumberString(value, false)
                                      : StringUtils::GetNumberStringWithSpaces(value));
}

void PriceItemRenderer::SetColor(const Color& color) {
  _isOkColor = color;
  ShowColor();
}

void PriceItemRenderer::SetValidIconEnabled(bool isEnabled) {
  if (_validIcon) {
    _validIcon->GetObject().SetActive(isEnabled);
  }
  if (!isEnabled) {
    // Otherwise an amount once marked short would keep that colour.
    SetIsOk(true);
  }
}

void PriceItemRenderer::SetIsOk(bool isOk) {
  _isShort = !isOk;
  if (_validIcon) {
    _validIcon->SetName(isOk ? *_isOk : *_isNotOk);
  }
  ShowColor();
}

void PriceItemRenderer::ShowColor() { _valueFiled->SetColor(_isShort ? *_isNotOkColor : *_isOkColor); }

COMPONENT(PriceItemRenderer);
