#pragma once

#include <cstdint>
#include <vector>

#include "engine/Callback.h"

/// Values that are fetched when they are asked for, and kept for a while.
template <class Key, class Data>
class ICache {
 public:
  using ResultCallback = Callback<void(int64_t index, const std::vector<Data>& data)>;

  /// Seconds for which a value stays fresh.
  virtual float Ttl() const = 0;
  /// Calls back once, with a value for each key: first those that were fresh, then the fetched ones, so never
  /// pair them with the keys by position. If all are fresh that happens inside the call, with the index 0.
  /// Returns the index that the callback will get.
  virtual int64_t GetData(ResultCallback resultCallback, const std::vector<Key>& keys) = 0;
  /// The next request fetches these anew. Returns how many of them were known.
  virtual int32_t Reset(const std::vector<Key>& keys) = 0;
  /// Forgets the callback that waits under this index; false if there is none.
  virtual bool Cancel(int64_t index) = 0;

 protected:
  ~ICache() = default;
};
