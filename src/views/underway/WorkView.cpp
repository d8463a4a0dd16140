/*
 * Starts the progress bar from the full duration and the time left.
 */
#include "views/underway/WorkView.h"

#include "framework/time/BackTime.h"

void WorkView::Show(uint64_t durationMs, const BackTime& left) {
  _upgradeProgress->Init(durationMs, static_cast<uint64_t>(left.Backtime()));
}

COMPONENT(WorkView);
