#pragma once

#include <algorithm>
#include <unordered_map>

#include "data/caches/ICache.h"
#include "engine/Log.h"
#include "engine/Task.h"
#include "engine/Time.h"
#include "framework/RequestOwner.h"

/// Counts the fetches of all caches, from 1.
int64_t NextCacheOperation();

/// The base of all caches. A derived class tells how values are fetched:
///
///     Task<std::vector<Ref<Pet>>> PetCache::Fetch(std::vector<uint64_t> ids) {
///       const auto token = _service->GetPets(ids);
///       if (!co_await Completed(token)) {
///         co_return {};
///       }
///       ...
///     }
///
/// What is lost with the line is fetched after the next login.
template <class Key, class Data>
class AbstractCache : public Object, public ICache<Key, Data>, public IRequestOwner {
 public:
  using typename ICache<Key, Data>::ResultCallback;

  explicit AbstractCache(float ttl) : _ttl(ttl) {}

  float Ttl() const override { return _ttl; }
  int64_t GetData(ResultCallback resultCallback, const std::vector<Key>& keys) override;
  int32_t Reset(const std::vector<Key>& keys) override;
  bool Cancel(int64_t index) override;
  /// Nobody is called back any more.
  void Dispose() override;

  /// How many values there are, fresh or not.
  int32_t Count() const {
    return static_cast<int32_t>(
        std::ranges::count_if(_cache, [](const auto& entry) { return bool(entry.second.Value); }));
  }

 protected:
  /// One value for each key, in their order; an empty one isn't kept. None at all if the fetch has failed.
  virtual Task<std::vector<Data>> Fetch(std::vector<Key> keys) = 0;

  bool IsDisposed() const { return _isDisposed; }
  /// Fresh or not; empty if there is none.
  Data Find(const Key& key) const {
    const auto found = _cache.find(key);
    return found != _cache.end() ? found->second.Value : Data();
  }
  /// Makes it fresh.
  void SetData(const Key& key, Data data) {
    // The longest span there is doesn't fit into a whole number.
    _cache[key] = {std::move(data), static_cast<double>(Time::RealMicros()) + double{_ttl} * 1e6};
  }

 private:
  struct CacheItem {
    Data Value;
    double FreshUntil = 0;
  };
  /// A fetch and who waits for it.
  struct Operation : Object {
    int64_t Index = 0;
    std::vector<Key> Keys;
    std::vector<Data> Answer;
    ResultCallback Callback;
    Ref<Routine> Fetching;
  };

  Task<> Run(Ref<Operation> operation);
  void RequestsDropped() override {}
  void LoggedInAgain() override;

  std::unordered_map<Key, CacheItem> _cache;
  std::vector<Ref<Operation>> _operations;
  std::vector<Ref<Operation>> _lost;
  float _ttl;
  bool _isDisposed = false;
};

template <class Key, class Data>
int64_t AbstractCache<Key, Data>::GetData(ResultCallback resultCallback, const std::vector<Key>& keys) {
  if (_isDisposed) {
    // Who waited for the next frame may come behind the end of the game.
    return 0;
  }
  const auto operation = Make<Operation>();
  const auto now = static_cast<double>(Time::RealMicros());
  for (const Key& key : keys) {
    const auto found = _cache.find(key);
    if (found != _cache.end() && found->second.FreshUntil > now) {
      operation->Answer.push_back(found->second.Value);
    } else {
      operation->Keys.push_back(key);
    }
  }
  if (operation->Keys.empty()) {
    resultCallback(0, operation->Answer);
    return 0;
  }
  operation->Index = NextCacheOperation();
  operation->Callback = std::move(resultCallback);
  _operations.push_back(operation);
  operation->Fetching = Routine::Start(Run(operation));
  return operation->Index;
}

template <class Key, class Data>
Task<> AbstractCache<Key, Data>::Run(Ref<Operation> operation) {
  auto fetching = Fetch(operation->Keys);
  const std::vector<Data> values = co_await fetching;
  if (_isDisposed) {
    co_return;
  }
  if (values.size() != operation->Keys.size()) {
    _lost.push_back(operation);
    RequestOwners::NoteDropped(this);
    co_return;
  }
  for (size_t i = 0; i < values.size(); ++i) {
    if (values[i]) {
      SetData(operation->Keys[i], values[i]);
    }
  }
  std::erase(_operations, operation);
  operation->Answer.insert(operation->Answer.end(), values.begin(), values.end());
  operation->Callback(operation->Index, operation->Answer);
}

template <class Key, class Data>
void AbstractCache<Key, Data>::LoggedInAgain() {
  for (const auto& operation : std::exchange(_lost, {})) {
    if (operation->Callback) {
      operation->Fetching = Routine::Start(Run(operation));
    } else {
      std::erase(_operations, operation);
    }
  }
}

template <class Key, class Data>
int32_t AbstractCache<Key, Data>::Reset(const std::vector<Key>& keys) {
  int32_t count = 0;
  for (const Key& key : keys) {
    const auto found = _cache.find(key);
    if (found != _cache.end()) {
      found->second.FreshUntil = 0;
      ++count;
    }
  }
  return count;
}

template <class Key, class Data>
bool AbstractCache<Key, Data>::Cancel(int64_t index) {
  const auto found =
      std::ranges::find(_operations, index, [](const auto& operation) { return operation->Index; });
  return found != _operations.end() && std::exchange((*found)->Callback, {});
}

template <class Key, class Data>
void AbstractCache<Key, Data>::Dispose() {
  _isDisposed = true;
  _cache.clear();
  _lost.clear();
  for (const auto& operation : std::exchange(_operations, {})) {
    if (operation->Fetching) {
      operation->Fetching->Stop();
    }
  }
}
