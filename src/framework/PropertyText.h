#pragma once

#include <stdexcept>

#include "engine/text/ParseNumber.h"
#include "framework/EventProperties.h"

/// An enum's value is its name, or its number if it has none.
std::string PropertyText(const EventProperty& value);

/// As members of a JSON object, in their order. Secrets within texts, as in an address or a payload, are
/// masked.
void AppendJson(std::string& to, const EventProperties& properties);

/// What a property says in digits, as a number or as a text. Throws if it is none or doesn't fit.
template <std::integral T>
T PropertyNumber(const EventProperty& value) {
  const std::string text = PropertyText(value);
  const auto number = ParseNumber<T>(text);
  if (!number) {
    throw std::invalid_argument("No number: " + text);
  }
  return *number;
}
