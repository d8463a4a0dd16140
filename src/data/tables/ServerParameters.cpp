/*
 * Looks up parameters, which the tables hold as text, and converts them to the type asked for. The
 * getters of single values answer with "", 0 or false if the name is missing or the text
 * unreadable, whereas those of a resource set and an array throw if there is no such parameter.
 * `NumberReader` splits a number into digits and a power of ten, from which `ReadDouble` and
 * `ReadLong` make their own types. The tables must be there, since `Find` doesn't check for empty
 * ones.
 */
#include <algorithm>
#include <array>
#include <charconv>
#include <optional>
#include <stdexcept>

#include "data/tables/DictExt.h"
#include "engine/io/Json.h"
#include "engine/text/ParseNumber.h"
#include "protocol/Dic.pb.h"

namespace {

// The first of several parameters with one name wins. The result points into the tables and lives
// no longer than they do.
const std::string* Find(const Dicts& dicts, std::string_view name) {
  const auto& all = dicts->parameters();
  const auto found = std::ranges::find(all, name, &protocol::dic::ServerParameter::name);
  return found != all.end() ? &found->value() : nullptr;
}

constexpr std::string_view BLANKS = " \t\n\v\f\r";

// Leaves the text as it was if the prefix is missing. Whole strings are compared because "¤" takes
// more than one byte in UTF-8.
bool TakePrefix(std::string_view& text, std::string_view prefix) {
  const bool isThere = text.starts_with(prefix);
  text.remove_prefix(isThere ? prefix.size() : 0);
  return isThere;
}
bool IsDigit(char letter) { return letter >= '0' && letter <= '9'; }

/// digits * 10^Exponent, the digits without zeros in front.
struct Number {
  bool IsNegative = false;
  std::string Digits;
  int Exponent = 0;
};

/// As people write numbers: "1,234.50", "(3)", "7-", "¤ 2e3".
class NumberReader {
 public:
  explicit NumberReader(std::string_view text) : _text(text) {}

  // "(1,234.50)" opens a bracket and turns negative, gives the digits 123450 with exponent -2,
  // then closes the bracket: -123450e-2. Text left over or a bracket still open makes it no
  // number.
  std::optional<Number> Read() {
    TakeMarks(true);
    if (!TakeDigits() || !TakeExponent()) {
      return {};
    }
    TakeMarks(false);
    return _text.empty() && !_isOpen ? std::optional(_number) : std::nullopt;
  }

 private:
  // Blanks may repeat, but there is one sign and one currency mark in the whole number, before or
  // after the digits. "-7-" therefore fails on its second sign.
  void TakeMarks(bool isBefore) {
    for (;;) {
      if (_text.empty()) {
        return;
      }
      if (BLANKS.find(_text.front()) != std::string_view::npos) {
        _text.remove_prefix(1);
      } else if (!_hasSign && (_text.front() == '-' || _text.front() == '+')) {
        _hasSign = true;
        _number.IsNegative = _text.front() == '-';
        _text.remove_prefix(1);
      } else if (isBefore && !_hasSign && TakePrefix(_text, "(")) {
        // The bracket counts as the sign, so "(-3)" and "-(3)" are both refused.
        _hasSign = _isOpen = _number.IsNegative = true;
      } else if (!isBefore && _isOpen && TakePrefix(_text, ")")) {
        _isOpen = false;
      } else if (!_hasCurrency && TakePrefix(_text, "¤")) {
        _hasCurrency = true;
      } else {
        return;
      }
    }
  }

  bool TakeDigits() {
    bool hasDigit = false;
    bool hasPoint = false;
    for (; !_text.empty(); _text.remove_prefix(1)) {
      const char letter = _text.front();
      if (IsDigit(letter)) {
        hasDigit = true;
        // `hasPoint` counts as 0 or 1, so each digit after the point lowers the exponent by one,
        // even a zero that is then dropped: "0.05" becomes 5e-2.
        _number.Exponent -= hasPoint;
        if (letter != '0' || !_number.Digits.empty()) {
          _number.Digits += letter;
        }
      } else if (letter == '.' && !hasPoint) {
        hasPoint = true;
      } else if (letter != ',' || !hasDigit || hasPoint) {
        // Commas are skipped after a digit and before the point, whatever the size of the groups:
        // "1,23" is 123. In "1.2,3" the comma ends the digits, and `Read` then fails on the rest.
        break;
      }
    }
    // Not the same as having `Digits`, which stay empty for "0".
    return hasDigit;
  }

  bool TakeExponent() {
    if (_text.empty() || (_text.front() != 'e' && _text.front() != 'E')) {
      return true;
    }
    _text.remove_prefix(1);
    // `from_chars` takes a minus but no plus.
    TakePrefix(_text, "+");
    int exponent = 0;
    const auto [end, error] = std::from_chars(_text.data(), _text.data() + _text.size(), exponent);
    // Refuses an "e" without digits, as in "2e", and keeps the sum of exponents small.
    if (error != std::errc() || std::abs(exponent) > 1000) {
      return false;
    }
    _number.Exponent += exponent;
    _text.remove_prefix(static_cast<size_t>(end - _text.data()));
    return true;
  }

  std::string_view _text;
  Number _number;
  bool _hasSign = false;
  bool _isOpen = false;
  bool _hasCurrency = false;
};

std::optional<double> ReadDouble(std::string_view text) {
  const auto number = NumberReader(text).Read();
  if (!number) {
    return {};
  }
  const std::string digits = number->Digits.empty() ? "0" : number->Digits;
  // Put together as text, such as "123450e-2", so that no multiplication by powers of ten adds
  // rounding of its own.
  return ParseNumber<double>((number->IsNegative ? "-" : "") + digits + "e" +
                             std::to_string(number->Exponent));
}

std::optional<int64_t> ReadLong(std::string_view text) {
  auto number = NumberReader(text).Read();
  if (!number) {
    return {};
  }
  std::string& digits = number->Digits;
  // Zeros at the end cancel decimal places. "3.00" goes from 300e-2 to 3, while "3.50" stops at
  // 35e-1 and is refused below as no whole number.
  while (number->Exponent < 0 && digits.ends_with('0')) {
    digits.pop_back();
    ++number->Exponent;
  }
  // Checked before the exponent, as zero is zero with any exponent: "0e99" is 0, not an error.
  if (digits.empty()) {
    return 0;
  }
  // Longer ones don't fit in any case.
  if (number->Exponent < 0 || number->Exponent > 18) {
    return {};
  }
  // "1.5e3" arrives as 15 with exponent 2 and becomes "1500".
  digits.append(static_cast<size_t>(number->Exponent), '0');
  return ParseNumber<int64_t>((number->IsNegative ? "-" : "") + digits);
}

std::string_view Trim(std::string_view text) {
  const size_t first = text.find_first_not_of(BLANKS);
  // Text of blanks alone needs its own case, because `substr` throws for a start of `npos`.
  return first == std::string_view::npos ? std::string_view()
                                         : text.substr(first, text.find_last_not_of(BLANKS) - first + 1);
}

}  // namespace

std::string DictExt::GetStringParameter(const Dicts& dicts, std::string_view name) {
  const std::string* value = Find(dicts, name);
  return value ? *value : std::string();
}

int32_t DictExt::GetIntParameter(const Dicts& dicts, std::string_view name) {
  const std::string* value = Find(dicts, name);
  if (!value) {
    return 0;
  }
  std::string_view text = Trim(*value);
  // Without this check "+-5" would lose its plus and be read as -5.
  if (TakePrefix(text, "+") && text.starts_with('-')) {
    return 0;
  }
  return ParseNumber<int32_t>(text).value_or(0);
}

int64_t DictExt::GetLongParameter(const Dicts& dicts, std::string_view name) {
  const std::string* value = Find(dicts, name);
  return value ? ReadLong(*value).value_or(0) : 0;
}

double DictExt::GetDoubleParameter(const Dicts& dicts, std::string_view name) {
  const std::string* value = Find(dicts, name);
  return value ? ReadDouble(*value).value_or(0) : 0;
}

bool DictExt::GetBoolParameter(const Dicts& dicts, std::string_view name) {
  const std::string* value = Find(dicts, name);
  // Setting bit 0x20 makes ASCII capitals small, so " TRUE " is true. Other texts, "1" and "yes"
  // among them, are false.
  return value && std::ranges::equal(Trim(*value), std::string_view("true"), {},
                                     [](char letter) { return static_cast<char>(letter | 0x20); });
}

protocol::ResourceSet DictExt::GetResourceSetParameter(const Dicts& dicts, std::string_view name) {
  const std::string* value = Find(dicts, name);
  if (!value) {
    throw std::runtime_error("Dict.GetResourceSetParameter StringParameterName " + std::string(name) +
                             " not Found in Dict");
  }
  // Also keeps `size() - 2` below from wrapping around.
  if (value->size() < 2) {
    throw std::runtime_error("The parameter " + std::string(name) + " is no list of amounts");
  }
  protocol::ResourceSet set;
  // The order is the format: an amount is known only by its place in the list.
  constexpr std::array SET = {&protocol::ResourceSet::set_money_game, &protocol::ResourceSet::set_money_real,
                              &protocol::ResourceSet::set_energy, &protocol::ResourceSet::set_new_resource,
                              &protocol::ResourceSet::set_colossus_fragments};
  // Drops the first and last characters, whatever they are.
  std::string_view rest = std::string_view(*value).substr(1, value->size() - 2);
  for (const auto setAmount : SET) {
    const size_t end = std::min(rest.find(','), rest.size());
    // An unreadable amount is left unset, but its place still counts: "[10,,5]" sets the game
    // money to 10 and the energy to 5. Commas separate amounts here, so none can stand between
    // thousands.
    if (const auto amount = ReadDouble(rest.substr(0, end))) {
      (set.*setAmount)(*amount);
    }
    // After the last amount there is no comma to skip, and `remove_prefix` must not go past the
    // end. The remaining setters then see empty text and set nothing.
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
  return set;
}

std::vector<int32_t> DictExt::GetArrayParameter(const Dicts& dicts, std::string_view name) {
  const std::string* value = Find(dicts, name);
  std::vector<int32_t> numbers;
  // A missing parameter and one that doesn't parse end in the same exception, so no caller takes
  // either for an empty list.
  if (!value || !FromJson(*value, numbers)) {
    throw std::runtime_error("The parameter " + std::string(name) + " is missing or no list of numbers");
  }
  return numbers;
}
