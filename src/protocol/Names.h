#pragma once

#include <google/protobuf/generated_enum_reflection.h>

#include <string>
#include <string_view>

namespace protocol {

// The name under which logs, labels and queries show a member of a schema's enum: STONE_GAME is "StoneGame".
std::string ProgramName(std::string_view schemaName);

// The same for a value; of several names it takes the first, and a value without a name is shown as its
// number.
std::string ProgramName(const google::protobuf::EnumDescriptor& type, int value);

template <class Enum>
requires google::protobuf::is_proto_enum<Enum>::value std::string ProgramName(Enum value) {
  return ProgramName(*google::protobuf::GetEnumDescriptor<Enum>(), value);
}

}  // namespace protocol
