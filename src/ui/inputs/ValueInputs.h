#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "engine/scene/Authored.h"

class TextField;

/// A whole number that the player types. 0 leaves the field empty, and so does what is no number.
class NumbersInput final : public Component {
 public:
  int32_t CurrentValue() const { return _currentValue; }

  Event<int32_t> InputChangedEvent;

  void Awake() override;

 private:
  void HandleChanged(const std::string& text);

  Authored<TextField> _input{"_input"};
  int32_t _currentValue = 0;
};

/// A line with a currency's icon and a mark for whether the amount is all right. The price view's lines
/// implement it.
class IPriceLine {
 public:
  virtual void SetIconAssetId(const std::string& assetId) = 0;
  virtual void SetIsOk(bool isOk) = 0;

 protected:
  ~IPriceLine() = default;
};

/// An amount that the player types, with a mark that tells whether it lies between two bounds.
class ClampedNumberInput final : public Component {
 public:
  void Init(const std::string& iconAssetId);
  /// What is typed from now on is at most this.
  void SetMaxValue(int64_t maxValue) { _maxValue = maxValue; }
  void UpdateLowerBound(int64_t minValue);
  void UpdateUpperBound(int64_t maxValue);
  int64_t CurrentValue() const { return _currentValue; }
  /// Moved between the bounds; if they cross, the lower one holds. Raises the event.
  void SetValue(int64_t value);
  /// Nothing, whatever the bounds are.
  void Clear() { HandleChanged(""); }

  Event<int64_t> InputChangedEvent;

  void Awake() override;

 private:
  void HandleChanged(const std::string& text);
  void Validate();

  Authored<TextField> _input{"_input"};
  Authored<IPriceLine> _validationRenderer{"_validationRenderer"};
  int64_t _maxValue = std::numeric_limits<int64_t>::max();
  int64_t _lowerBound = std::numeric_limits<int64_t>::min();
  int64_t _upperBound = std::numeric_limits<int64_t>::max();
  int64_t _currentValue = 0;
};

/// A search text. It counts from a number of letters on.
class SearchInput final : public Component {
 public:
  /// Empty while the text is too short to count.
  std::string FilterValue() const;
  const std::string& RawValue() const { return _currentValue; }
  /// Empties the field without raising `InputChangedEvent`.
  void ResetValue();

  /// At every change of a text that counts, and when it no longer does.
  Event<const std::string&> InputChangedEvent;

  void Awake() override;

 private:
  bool Counts(const std::string& text) const;
  void HandleChanged(const std::string& text);

  Authored<TextField> _input{"_input"};
  Authored<int> _filterMinNumSymbols{"_filterMinNumSymbols", 3};
  std::string _currentValue;
};
