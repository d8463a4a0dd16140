/*
 * Backs the header's templates, which turn records into JSON text and back. Writing appends
 * straight to a string and calls the library only for texts that need escapes or repair. Reading
 * parses into a tree first, and the readers check a value's kind before they take it. A mismatch
 * throws std::invalid_argument, which ReadJsonText turns into false.
 */
#include "engine/io/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>
#include <stdexcept>

using nlohmann::json;

namespace {

void Demand(bool holds, const json& value, const char* wanted) {
  if (!holds) {
    throw std::invalid_argument(std::string(value.type_name()) + " in place of " + wanted);
  }
}

/// The fewest digits that read back as the same value, always with a point or an exponent.
template <class T>
void AppendReal(std::string& to, T value) {
  // JSON has no NaN or infinity. The null reads back as zero, or as none in an optional.
  if (!std::isfinite(value)) {
    to += "null";
    return;
  }
  char digits[40];
  const auto end = std::to_chars(std::begin(digits), std::end(digits), value).ptr;
  const std::string_view text(digits, static_cast<size_t>(end - digits));
  to += text;
  // A value of 1 comes out of to_chars as "1" and leaves as "1.0", while "1e+30" has its exponent
  // and stays.
  if (text.find_first_of(".e") == text.npos) {
    to += ".0";
  }
}

}  // namespace

JsonFields::JsonFields(const json* from) : _from(from) { Demand(from->is_object(), *from, "a record"); }

void JsonFields::WriteName(std::string_view name) {
  if (!std::exchange(_isFirst, false)) {
    *_to += ',';
  }
  WriteText(*_to, name);
  *_to += ':';
}

const json* JsonFields::Find(std::string_view name) const {
  const auto found = _from->find(name);
  return found == _from->end() ? nullptr : &*found;
}

void JsonFields::WriteText(std::string& to, std::string_view text) {
  const auto isPlain = [](char c) { return c >= ' ' && c < 127 && c != '"' && c != '\\'; };
  if (std::ranges::all_of(text, isPlain)) {
    to.append(1, '"').append(text).append(1, '"');
    return;
  }
  // What isn't UTF-8 is replaced: a peer couldn't read it, and one odd text must not cost the record.
  to += json(text).dump(-1, ' ', false, json::error_handler_t::replace);
}
// Floats keep their own overload: widened to double, 0.1f would be written as 0.10000000149011612.
void JsonFields::WriteNumber(std::string& to, float value) { AppendReal(to, value); }
void JsonFields::WriteNumber(std::string& to, double value) { AppendReal(to, value); }

bool JsonFields::IsNull(const json& from) { return from.is_null(); }

bool JsonFields::ReadBool(const json& from) {
  Demand(from.is_boolean(), from, "a truth value");
  return from.get<bool>();
}

std::string JsonFields::ReadText(const json& from) {
  Demand(from.is_string(), from, "a text");
  return from.get<std::string>();
}

double JsonFields::ReadReal(const json& from) {
  Demand(from.is_number(), from, "a number");
  return from.get<double>();
}

int64_t JsonFields::ReadInteger(const json& from, int64_t least, uint64_t most) {
  Demand(from.is_number_integer(), from, "a whole number");
  // The parser keeps numbers from zero up as unsigned, so those need only the upper bound and
  // negative ones only the lower.
  if (from.is_number_unsigned()) {
    Demand(from.get<uint64_t>() <= most, from, "a smaller number");
  } else {
    Demand(from.get<int64_t>() >= least, from, "a larger number");
  }
  // A uint64_t beyond the int64_t range passes through as a negative number, and the cast in Read
  // restores it.
  return from.get<int64_t>();
}

void JsonFields::ReadList(const json& from, const std::function<void(const json&)>& read) {
  Demand(from.is_array(), from, "a list");
  for (const json& item : from) {
    read(item);
  }
}

bool detail::ReadJsonText(std::string_view text, const std::function<void(const json&)>& read) {
  const json root = json::parse(text, nullptr, false);
  if (root.is_discarded()) {
    return false;
  }
  try {
    read(root);
    return true;
  } catch (const std::invalid_argument&) {
    return false;
  }
}
