#include "protocol/Names.h"

#include <google/protobuf/descriptor.h>

namespace protocol {
namespace {

// ASCII only: the result must not follow the player's locale.
bool IsUpper(char c) { return c >= 'A' && c <= 'Z'; }
bool IsLower(char c) { return c >= 'a' && c <= 'z'; }
bool IsDigit(char c) { return c >= '0' && c <= '9'; }
char ToUpper(char c) { return IsLower(c) ? static_cast<char>(c - 'a' + 'A') : c; }
char ToLower(char c) { return IsUpper(c) ? static_cast<char>(c - 'A' + 'a') : c; }

}  // namespace

std::string ProgramName(std::string_view schemaName) {
  std::string name;
  char previous = '_';
  for (char c : schemaName) {
    const bool startsWord = previous == '_' || IsDigit(previous);
    if (c != '_') name += startsWord ? ToUpper(c) : IsUpper(previous) ? ToLower(c) : c;
    previous = c;
  }
  return name;
}

std::string ProgramName(const google::protobuf::EnumDescriptor& type, int value) {
  // Not FindValueByNumber alone: for a number with several names it need not answer the first.
  for (int i = 0; i < type.value_count(); ++i)
    if (type.value(i)->number() == value) return ProgramName(type.value(i)->name());
  return std::to_string(value);
}

}  // namespace protocol
