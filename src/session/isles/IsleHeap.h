#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "engine/Object.h"

namespace world {

/// The chain of isles that lies before the player, in the server's order. It shrinks behind the player and is
/// continued before it ends. Whoever takes an isle out disposes it.
template <class T>
class IsleHeap final : public Object {
 public:
  std::vector<Ref<T>> List;
  /// When no more isles than these follow the current one, the server is asked for more.
  uint32_t HeapLimit = 0;
  /// The server knows better by now: the next flight begins with a fresh chain.
  bool IsInvalid = false;

  /// The same isle, or another of its id, may be in it already.
  void AddToHeap(Ref<T> isle) { List.push_back(std::move(isle)); }
  /// By the object, the first one.
  void Remove(const Ref<T>& isle) {
    if (const auto found = std::ranges::find(List, isle); found != List.end()) {
      List.erase(found);
    }
  }
  /// The first with this id, empty if there is none.
  Ref<T> GetIsle(uint64_t id) const {
    const auto found = std::ranges::find_if(List, [id](const Ref<T>& isle) { return isle->Id() == id; });
    return found == List.end() ? Ref<T>() : *found;
  }
  /// Only for one that isn't empty.
  const Ref<T>& GetLastIsleFromHeap() const { return List.at(List.size() - 1); }

  /// The one so many places behind `isle`; of an unknown isle, from the start. Farther ones than the next are
  /// only given while as many more follow, so that what is seen from an isle is still there for the next.
  Ref<T> GetNextIsle(const Ref<T>& isle, int32_t depth) const {
    if (depth == 0) {
      return isle;
    }
    const int64_t index = PositionOf(isle) + depth;
    const int64_t end = Count() - (depth >= 2 ? depth : 0);
    return index >= 0 && index < end ? List[static_cast<size_t>(index)] : Ref<T>();
  }
  bool IsHeapNeedUpdate(const Ref<T>& isle) const { return Count() - 1 - PositionOf(isle) <= HeapLimit; }

 private:
  int64_t Count() const { return static_cast<int64_t>(List.size()); }
  /// -1 for an unknown isle.
  int64_t PositionOf(const Ref<T>& isle) const {
    const auto found = std::ranges::find(List, isle);
    return found == List.end() ? -1 : found - List.begin();
  }
};

}  // namespace world
