#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <deque>
#include <map>

#include "framework/Debug.h"
#include "resources/loaders/GameResourceLoader.h"

/// One loader for each address, kept as long as somebody uses it. The latest pictures are kept longer: they
/// come back when a list is scrolled back or a window is opened again.
template <class Loader>
class GameResourcesFabric {
 public:
  static constexpr size_t MOST_UNUSED = 300;
  /// Together, of 4 bytes each.
  static constexpr int64_t MOST_UNUSED_PIXELS = 6'000'000;

  void GetResource(const std::string& url, typename Loader::ReadyDelegate successCallback,
                   ResourceFailedDelegate failCallback, bool cacheOnDevice) {
    auto& entry = _resourceLoaders[url];
    const bool isNew = !entry;
    if (isNew) {
      entry = Make<Loader>(url, cacheOnDevice);
    }
    // The callbacks may change the table.
    const Ref<Loader> loader = entry;
    if (!isNew && loader->Counter() == 0) {
      std::erase(_unused, loader);
      _unusedPixels -= loader->Pixels();
    }
    loader->AddCallbacks(std::move(successCallback), std::move(failCallback));
    if (isNew) {
      loader->Load();
    }
  }

  void ReleaseResource(const std::string& url) {
    const auto found = _resourceLoaders.find(url);
    if (found == _resourceLoaders.end() || found->second->Counter() == 0) {
      Debug::LogError("GameResourceFabric: Release resource with url {0}  but it's not in storage", url);
      return;
    }
    const Ref<Loader> loader = found->second;
    if (!loader->RemoveReference()) {
      return;
    }
    if (loader->Pixels() == 0) {
      _resourceLoaders.erase(found);
      loader->Dispose();
      return;
    }
    _unused.push_back(loader);
    _unusedPixels += loader->Pixels();
    while (_unused.size() > MOST_UNUSED || _unusedPixels > MOST_UNUSED_PIXELS) {
      ForgetOldest();
    }
  }

  void ForgetUnused() {
    while (!_unused.empty()) {
      ForgetOldest();
    }
  }

  /// Of those in use.
  size_t TotalResourceCount() const { return _resourceLoaders.size() - _unused.size(); }
  std::string GetResourcesInfoString() const {
    std::string text;
    for (const auto& [url, loader] : _resourceLoaders) {
      text += fmt::format("{} count: {} lifetime: {}\n", url, loader->Counter(),
                          static_cast<float>(Time::Game()) - loader->CreatedAt());
    }
    return text;
  }

 private:
  void ForgetOldest() {
    const Ref<Loader> loader = std::move(_unused.front());
    _unused.pop_front();
    _unusedPixels -= loader->Pixels();
    _resourceLoaders.erase(loader->Url());
    loader->Dispose();
  }

  std::map<std::string, Ref<Loader>> _resourceLoaders;
  std::deque<Ref<Loader>> _unused;  // the oldest first
  int64_t _unusedPixels = 0;
};
