#pragma once

#include <algorithm>
#include <utility>

#include "data/caches/ICache.h"
#include "engine/Task.h"
#include "engine/Time.h"

/// Gathers what each callback asks of a cache within one frame: it is asked once, at the frame's end, and the
/// callback gets one answer.
template <class Key, class Data>
class EndOfFrameAccumulativeCacheDataRequest final : public Object, public ICache<Key, Data> {
 public:
  using typename ICache<Key, Data>::ResultCallback;

  explicit EndOfFrameAccumulativeCacheDataRequest(Ref<ICache<Key, Data>> cache) : _cache(std::move(cache)) {}

  /// The frame in which it was made.
  int32_t FrameIndex() const { return _frameIndex; }

  float Ttl() const override { return _cache->Ttl(); }
  /// The index is not known yet: always -1.
  int64_t GetData(ResultCallback resultCallback, const std::vector<Key>& keys) override {
    if (_keysByCallback.empty()) {
      _routine = Routine::Start(ExecuteAtEndOfFrame());
    }
    auto entry = std::ranges::find(_keysByCallback, resultCallback, &Entry::first);
    if (entry == _keysByCallback.end()) {
      entry = _keysByCallback.insert(entry, {std::move(resultCallback), {}});
    }
    entry->second.insert(entry->second.end(), keys.begin(), keys.end());
    return -1;
  }
  int32_t Reset(const std::vector<Key>& keys) override { return _cache->Reset(keys); }
  bool Cancel(int64_t) override { return false; }

  /// What was gathered is never asked for.
  void Dispose() override {
    if (const auto routine = std::exchange(_routine, {})) {
      routine->Stop();
    }
    _keysByCallback.clear();
    _cache = nullptr;
  }

 private:
  using Entry = std::pair<ResultCallback, std::vector<Key>>;

  Task<> ExecuteAtEndOfFrame() {
    co_await EndOfFrame();
    _routine = nullptr;
    const Ref<ICache<Key, Data>> cache = _cache;
    for (const auto& [callback, keys] : std::exchange(_keysByCallback, {})) {
      cache->GetData(callback, keys);
    }
  }

  Ref<ICache<Key, Data>> _cache;
  std::vector<Entry> _keysByCallback;
  Ref<Routine> _routine;
  const int32_t _frameIndex = Time::Frame();
};
