#pragma once

#include <google/protobuf/repeated_field.h>

#include <cstdint>
#include <string>

// A row of the static data keeps its texts and assets in two lists, under the numbers of enums of its own.
namespace protocol {

class ContentResourceAsset;
class ContentStringMessage;

// The first entry under the number, or null.
const std::string* FindText(const google::protobuf::RepeatedPtrField<ContentStringMessage>& messages,
                            std::uint32_t id);
const ContentResourceAsset* FindAsset(const google::protobuf::RepeatedPtrField<ContentResourceAsset>& assets,
                                      std::uint32_t id);

}  // namespace protocol
