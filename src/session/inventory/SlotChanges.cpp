/*
 * Turns a sparse list of slot changes into one without gaps, from slot 1 to the last record's slot
 * or the limit, whichever is lower.
 */
#include "session/inventory/SlotChanges.h"

#include <algorithm>

#include "framework/Debug.h"

SlotChanges FillEmptySlots(SlotChanges changes, int32_t slotsLimit) {
  const int32_t last = changes.empty() ? 0 : changes.back().slotId;
  const int32_t limited = std::min(last, slotsLimit);
  SlotChanges all;
  all.reserve(static_cast<size_t>(std::max(limited, 0)));
  auto next = changes.begin();
  for (int32_t slotId = 1; slotId <= limited; ++slotId) {
    // Records for 1 and 3 give 1, a free 2, and 3. The cursor moves only on a match, so a
    // duplicate or unordered id would leave later slots free.
    if (next != changes.end() && next->slotId == slotId) {
      all.push_back(std::move(*next++));
    } else {
      all.push_back({slotId, {}, {}});
    }
  }
  Debug::Log("fillEmptySlots#89949 msg len: {0} slots num: {1} slots num limited: {2} limit {3}",
             changes.size(), last, limited, slotsLimit);
  return all;
}
