#pragma once

#include <functional>

/// Calls `work` on this thread and beside it on others: one for each core, but at most so many. Returns when
/// all are done. Each call gets its number; 0 is the one on this thread.
void ShareWork(size_t atMost, const std::function<void(size_t)>& work);
