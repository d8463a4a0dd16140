/*
 * Keeps the targets in order of arrival and gathers a frame's changes into one `ChangedEvent`.
 * `Add` and `Remove` only mark or append entries; `Settle` erases at the end of the frame and then
 * tells the listeners.
 */
#include "ui/guide/GuideTargets.h"

#include <algorithm>

GuideTargets& GuideTargets::Get() {
  static GuideTargets targets;
  return targets;
}

GuideTargets::Entry* GuideTargets::Find(const IGuideTarget* target) {
  const auto found =
      std::ranges::find(_entries, target, [](const Entry& entry) { return entry.target.Get(); });
  return found == _entries.end() ? nullptr : &*found;
}

void GuideTargets::Add(const Ref<IGuideTarget>& target) {
  if (Entry* entry = Find(target.Get())) {
    // The entry keeps its old place in the order.
    entry->isLeaving = false;
  } else {
    _entries.push_back({target});
    SettleLater();
  }
}

void GuideTargets::Remove(const Ref<IGuideTarget>& target) {
  if (Entry* entry = Find(target.Get())) {
    entry->isLeaving = true;
    SettleLater();
  }
}

std::vector<Ref<IGuideTarget>> GuideTargets::All() const {
  std::vector<Ref<IGuideTarget>> targets;
  // Targets that are leaving are still listed until `Settle` has run.
  for (const Entry& entry : _entries) {
    if (entry.target) {
      targets.push_back(entry.target);
    }
  }
  return targets;
}

bool GuideTargets::Matches(const std::vector<int64_t>& wanted, const std::vector<int64_t>& values) {
  for (size_t i = 0; i < wanted.size(); ++i) {
    // Wanted {0, 5} suits {3, 5}, but not {3}, which has no second number.
    if (wanted[i] != 0 && (i >= values.size() || values[i] != wanted[i])) {
      return false;
    }
  }
  return true;
}

void GuideTargets::SettleLater() {
  if (!_settling || _settling->IsEnded()) {
    _settling = Routine::Start(Settle());
  }
}

Task<> GuideTargets::Settle() {
  co_await EndOfFrame();
  std::erase_if(_entries, [](const Entry& entry) { return entry.isLeaving || !entry.target; });
  // Cleared before the event, so that a listener that adds or removes a target starts a new round.
  _settling = {};
  ChangedEvent();
}
