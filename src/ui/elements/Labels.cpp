/*
 * Puts texts, colours and icons into the parts that a template names. The setters hand their
 * argument straight on, except that SimpleIconValue remembers its value and writes the label only
 * when it changes.
 */
#include "ui/elements/Labels.h"

#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"

void DecoratedTitle::SetText(const std::string& text) { _text->SetText(text); }

// The index isn't checked here, so it has to name an existing line.
void MultilineTextList::ChangeLine(size_t index, const std::string& text) {
  _instances[index]->SetText(text);
}
void MultilineTextList::ChangeLine(size_t index, const std::string& text, Color color) {
  ChangeLine(index, text);
  _instances[index]->SetColor(color);
}
void MultilineTextList::SetLineActive(size_t index, bool active) {
  // Switches the parent, so whatever lies beside the text goes with it.
  _instances[index]->GetObject().Parent()->SetActive(active);
}

void CommonElements::IconLabel::UpdateView(const std::string& iconAssetId, const std::string& text) const {
  Icon->SetAssetId(iconAssetId);
  SetText(text);
}
void CommonElements::IconLabel::SetText(const std::string& text) const { Label->SetText(text); }

const std::string& SimpleIconValue::IconAssetId() const { return _icon->AssetId(); }
void SimpleIconValue::SetIconAssetId(const std::string& assetId) { _icon->SetAssetId(assetId); }
void SimpleIconValue::SetValue(const std::string& value) {
  // A value that was never set differs from every string, so even a first empty one replaces the
  // template's text.
  if (value != _value) {
    // Stored before the hook runs, because the hook reads it through Value().
    _value = value;
    HandleValueChanged();
  }
}
void SimpleIconValue::SetColor(Color color) { _valueLabel->SetColor(color); }
void SimpleIconValue::HandleValueChanged() { _valueLabel->SetText(Value()); }

COMPONENT(DecoratedTitle);
COMPONENT(MultilineTextList);
COMPONENT(SimpleIconValue);
