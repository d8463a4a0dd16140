/*
 * Shows a cost as one line for each currency and marks what the purse can't cover. Init takes the
 * purse and the price and rebuilds the lines; a change of the purse alone only renews the marks.
 * _shown and _lines share their indexes, which ShowMarks relies on, so ShowLines has to run first
 * whenever the price changes.
 */
#include "views/price/Price.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "engine/ui/RectTransform.h"

namespace {

constexpr MoneyType DEFAULT_SEQUENCE[] = {MoneyType::CRYSTALS, MoneyType::DIAMONDS, MoneyType::ENERGY,
                                          MoneyType::ONYXES, MoneyType::COLOSSUS_FRAGMENTS};

/// The resources in their usual order, those of nothing only if asked for, then the points of events.
std::vector<Money::Part> Ordered(const Money& price, bool alsoNothing) {
  // A price of 5 ENERGY and 2 of a type outside the sequence gives two parts, ENERGY first; with
  // alsoNothing it gives six, four of them 0.
  std::vector<Money::Part> parts;
  for (const MoneyType type : DEFAULT_SEQUENCE) {
    const double value = MoneyExt::GetValue(price, type);
    if (value > 0 || alsoNothing) {
      parts.push_back({type, value});
    }
  }
  std::ranges::copy_if(price, std::back_inserter(parts), [](const Money::Part& part) {
    return std::ranges::find(DEFAULT_SEQUENCE, part.Type) == std::end(DEFAULT_SEQUENCE);
  });
  return parts;
}

}  // namespace

void Price::Init(const Ref<Payer>& by, const Money& price) {
  const bool isNewPayer = by != _source;
  if (isNewPayer) {
    // The handler is attached only while live, because OnEnable adds it and OnDisable removes it.
    // Adding it here while off would attach it twice at the next OnEnable.
    if (_source && IsLive()) {
      _source->ChangedEvent -= {this, &Price::HandleSourceChanged};
    }
    _source = by;
    if (_source && IsLive()) {
      _source->ChangedEvent += {this, &Price::HandleSourceChanged};
    }
  }
  // Each purse may have icons of its own.
  if (isNewPayer || !(price == _priceValue)) {
    _priceValue = price;
    ShowLines();
    ChangedEvent();
  }
}

bool Price::IsOpen() const { return !_source || !_source->IsPaying(); }

bool Price::Accept() {
  // A price without a purse is accepted. Refuse is reached only if the purse can't pay and
  // TakesPart is off.
  if (!_source || TakesPart || _source->CanPay(_priceValue)) {
    return true;
  }
  _source->Refuse(_priceValue);
  return false;
}

void Price::SetColor(const Color& color) {
  _currentTextColor = color;
  for (const auto& line : _lines) {
    line->SetColor(color);
  }
}

void Price::OnEnable() {
  if (_source) {
    _source->ChangedEvent += {this, &Price::HandleSourceChanged};
    // The purse may have changed while nobody listened, so the marks are renewed at once.
    HandleSourceChanged();
  }
}

void Price::OnDisable() {
  if (_source) {
    _source->ChangedEvent -= {this, &Price::HandleSourceChanged};
  }
}

void Price::OnDestroy() {
  _source = nullptr;
  _lines.clear();
}

std::vector<Money::Part> Price::GetGameResources() const { return Ordered(_priceValue, false); }

std::vector<Money::Part> PriceWithZeroResources::GetGameResources() const {
  return Ordered(PriceValue(), true);
}

void Price::HandleSourceChanged() {
  ShowMarks();
  ChangedEvent();
}

void Price::ShowLines() {
  // An empty price skips GetGameResources, so even PriceWithZeroResources shows no lines for it.
  _shown = _priceValue.IsEmpty() ? std::vector<Money::Part>() : GetGameResources();
  // Lines are made when short and never removed here: going from three currencies to one hides two
  // lines, and a later price uses them again.
  while (_lines.size() < _shown.size()) {
    _lines.push_back(_priceItemTemplate.Make(_container.Get()));
  }
  for (size_t i = 0; i < _lines.size(); ++i) {
    _lines[i]->GetObject().SetActive(i < _shown.size());
  }
  for (size_t i = 0; i < _shown.size(); ++i) {
    PriceItemRenderer& line = *_lines[i];
    const auto& [type, value] = _shown[i];
    line.SetIconAssetId(_source ? _source->Icon(type) : Payer::UsualIcon(type));
    line.SetColor(_currentTextColor);
    line.SetTruncatePrice(_truncatePrice);
    line.SetValue(value);
    line.SetValidIconEnabled(static_cast<bool>(_source));
  }
  _container->SetActive(!_shown.empty());
  ShowMarks();
}

void Price::ShowMarks() {
  bool isShort = false;
  if (_source) {
    for (size_t i = 0; i < _shown.size(); ++i) {
      const bool isOk = _source->Balance(_shown[i].Type) >= _shown[i].Value;
      // One short line is enough: a balance of 10 against 12 gives the whole container the short
      // look.
      isShort |= !isOk;
      _lines[i]->SetIsOk(isOk);
    }
  }
  _container->GetRect().SetLook(isShort ? *_shortLook : *_metLook);
}

COMPONENT(Price);
COMPONENT(PriceWithZeroResources);
