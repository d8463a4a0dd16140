/*
 * Picks a row's ground by the parity of its index, and keeps a value beside its formatted text.
 */
#include "views/rows/TitleIconValueBackground.h"

#include "framework/text/StringUtils.h"

COMPONENT(TitleIconValueBackground);

void TitleIconValueBackground::SetIndex(int32_t value) {
  GetRect().SetLook(value % 2 != 0 ? *_backgundDark : *_backgundLight);
}

void TitleIconValueBackground::SetValue(int64_t value) {
  _value = value;
  // Goes through the virtual method, so an override also receives this text.
  SetTextValue(StringUtils::GetNumberStringWithSpaces(static_cast<double>(value)));
}
