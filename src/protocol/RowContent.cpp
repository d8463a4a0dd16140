/*
 * Looks entries up by number with a linear scan, so the lists need no order. The pointers lead
 * into the caller's list and hold only while it lives unchanged.
 */
#include "protocol/RowContent.h"

#include <algorithm>

#include "protocol/Common.pb.h"

namespace protocol {

const std::string* FindText(const google::protobuf::RepeatedPtrField<ContentStringMessage>& messages,
                            std::uint32_t id) {
  const auto found = std::ranges::find(messages, id, &ContentStringMessage::content_string_id);
  // An entry with an empty text still gives a pointer; null means only that the number is absent.
  return found == messages.end() ? nullptr : &found->message();
}

const ContentResourceAsset* FindAsset(const google::protobuf::RepeatedPtrField<ContentResourceAsset>& assets,
                                      std::uint32_t id) {
  const auto found = std::ranges::find(assets, id, &ContentResourceAsset::content_resource_id);
  return found == assets.end() ? nullptr : &*found;
}

}  // namespace protocol
