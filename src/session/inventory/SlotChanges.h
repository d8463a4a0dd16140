#pragma once

#include <optional>
#include <vector>

#include "data/SharedRecords.h"

namespace protocol {
class ArtifactInfo;
}

/// What the server says of a slot.
struct SlotChange {
  int32_t slotId = 0;
  /// None: the slot is free now.
  Shared<protocol::ArtifactInfo> artifact;
  /// Only where the server tells it.
  std::optional<bool> favorite;
};
using SlotChanges = std::vector<SlotChange>;

/// Of a message's list, whatever its records are called; they aren't copied:
/// `controller->ParseSlotChanges(ChangesOf(answer, *answer->mutable_changes()));`
template <class Message, class Record>
SlotChanges ChangesOf(const Shared<Message>& message, google::protobuf::RepeatedPtrField<Record>& records) {
  SlotChanges changes;
  changes.reserve(static_cast<size_t>(records.size()));
  for (const Shared<Record>& record : ShareRecords(message, records)) {
    SlotChange& change = changes.emplace_back();
    change.slotId = static_cast<int32_t>(record->slot_id());
    if (record->has_artifact()) {
      change.artifact = Shared<protocol::ArtifactInfo>(record, record->mutable_artifact());
    }
    if constexpr (requires { record->favorite(); }) {
      change.favorite = record->favorite();
    }
  }
  return changes;
}

/// For the first data, which names only the slots with something in them, in their order, and the highest:
/// all others up to that are free.
SlotChanges FillEmptySlots(SlotChanges changes, int32_t slotsLimit);
