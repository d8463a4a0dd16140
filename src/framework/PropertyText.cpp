/*
 * Turns event properties into plain text or JSON, by visiting the variant with `Text` or
 * `JsonWriter`. Nested properties go through `AppendJson` in both cases, so texts within them are
 * masked even where `PropertyText` gives a text of its own unchanged.
 */
#include "framework/PropertyText.h"

#include "engine/io/Json.h"
#include "engine/text/CultureInfo.h"
#include "engine/text/Format.h"
#include "framework/log/Secrets.h"

namespace {

struct Text {
  std::string operator()(std::monostate) const { return {}; }
  std::string operator()(const std::string& value) const { return value; }
  std::string operator()(const EnumProperty& value) const {
    return value.name.empty() ? std::to_string(value.value) : value.name;
  }
  std::string operator()(const std::shared_ptr<const EventProperties>& value) const {
    std::string text;
    AppendJson(text, *value);
    return text;
  }
  // The invariant culture keeps the device's language out of the digits, which `PropertyNumber`
  // reads back.
  template <class Number>
  std::string operator()(Number value) const {
    return ToText(value, {}, CultureInfo::Invariant());
  }
};

struct JsonWriter {
  std::string& to;

  void operator()(std::monostate) const { to += "null"; }
  void operator()(const EnumProperty& value) const {
    value.name.empty() ? JsonFields::Write(to, value.value) : JsonFields::Write(to, value.name);
  }
  void operator()(const std::shared_ptr<const EventProperties>& value) const { AppendJson(to, *value); }
  void operator()(const std::string& value) const {
    // Only a text with "=", ":" or a space is searched for secrets: "a=b" is, "abc" is written as
    // it stands.
    if (value.find_first_of("=: ") == value.npos) {
      JsonFields::Write(to, value);
      return;
    }
    std::string masked = value;
    MaskSecrets(masked, 0);
    JsonFields::Write(to, masked);
  }
  template <class Value>
  void operator()(const Value& value) const {
    JsonFields::Write(to, value);
  }
};

}  // namespace

std::string PropertyText(const EventProperty& value) { return std::visit(Text(), value); }

void AppendJson(std::string& to, const EventProperties& properties) {
  to += '{';
  bool isFirst = true;
  for (const auto& [name, value] : properties) {
    // Puts the comma before each member but the first; no properties give "{}".
    to += std::exchange(isFirst, false) ? "" : ",";
    JsonFields::Write(to, name);
    to += ':';
    std::visit(JsonWriter{to}, value);
  }
  to += '}';
}
