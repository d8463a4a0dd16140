#pragma once

#include <fmt/format.h>

#include <map>

#include "framework/Debug.h"
#include "resources/loaders/GameResourceLoader.h"

/// One loader for each address, kept as long as somebody uses it.
template <class Loader>
class GameResourcesFabric {
 public:
  void GetResource(const std::string& url, typename Loader::ReadyDelegate successCallback,
                   ResourceFailedDelegate failCallback, bool cacheOnDevice) {
    auto& entry = _resourceLoaders[url];
    const bool isNew = !entry;
    if (isNew) {
      entry = Make<Loader>(url, cacheOnDevice);
    }
    // The callbacks may change the table.
    const Ref<Loader> loader = entry;
    loader->AddCallbacks(std::move(successCallback), std::move(failCallback));
    if (isNew) {
      loader->Load();
    }
  }

  void ReleaseResource(const std::string& url) {
    const auto found = _resourceLoaders.find(url);
    if (found == _resourceLoaders.end()) {
      Debug::LogError("GameResourceFabric: Release resource with url {0}  but it's not in storage", url);
      return;
    }
    const Ref<Loader> loader = found->second;
    if (loader->RemoveReference()) {
      _resourceLoaders.erase(found);
      loader->Dispose();
    }
  }

  size_t TotalResourceCount() const { return _resourceLoaders.size(); }
  std::string GetResourcesInfoString() const {
    std::string text;
    for (const auto& [url, loader] : _resourceLoaders) {
      text += fmt::format("{} count: {} lifetime: {}\n", url, loader->Counter(),
                          static_cast<float>(Time::Game()) - loader->CreatedAt());
    }
    return text;
  }

 private:
  std::map<std::string, Ref<Loader>> _resourceLoaders;
};
