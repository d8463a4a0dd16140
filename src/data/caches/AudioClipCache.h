#pragma once

#include <string>
#include <unordered_set>

#include "data/caches/AbstractCache.h"

class AudioClip;

/// Loaded sounds, by the `path` of their assets. They stay until `Reset` names them. One that can't be loaded
/// is answered with an empty reference, and tried again when it is asked for again.
class AudioClipCache final : public AbstractCache<std::string, Ref<AudioClip>> {
 public:
  using AbstractCache::AbstractCache;

  /// Also lets go of the sounds. Returns the number of keys.
  int32_t Reset(const std::vector<std::string>& paths) override;

 private:
  Task<std::vector<Ref<AudioClip>>> Fetch(std::vector<std::string> paths) override;

  /// What the resources manager holds for this cache.
  std::unordered_set<std::string> _held;
};
