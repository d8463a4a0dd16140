#pragma once

#include <span>
#include <string_view>

// Which messages travel under which command and push, by the names of the schema without the leading
// "protocol.". Modules.h makes lookups of these rows.
namespace protocol {

struct ExchangeRow {
  int module;
  std::string_view command;
  std::string_view request;  // empty for a command that goes out without a message
  std::string_view answer;
};
std::span<const ExchangeRow> Exchanges();

struct PushRow {
  int module;
  std::string_view push;
  std::string_view message;
};
std::span<const PushRow> Pushes();

}  // namespace protocol
