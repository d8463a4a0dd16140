#pragma once

#include "data/tables/Row.h"
#include "practice/server/ReadText.h"

/// A message from its text form: `Read<ResourceSet>("energy: 5")`.
template <class Message>
Shared<Message> Read(const std::string& text) {
  const auto message = std::make_shared<Message>();
  practice::ReadText(text, "the test's message", *message);
  return message;
}
