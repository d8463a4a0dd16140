#pragma once

#include "engine/Task.h"

class AssetsPrefetch;
class IDictProvider;

/// Dresses the loading screen of the next start as the static data wants it for these days: has its picture
/// on the device, and notes it for `PreloaderBackgroundLoader`.
class PreloaderFetcher final : public Object {
 public:
  PreloaderFetcher();

  /// `now` is the server's time in Unix milliseconds. Nobody needs to wait for it.
  Task<> Fetch(uint64_t now, Ref<IDictProvider> dicts);
  /// What is still under way notes nothing.
  void Dispose() override;

 private:
  Ref<AssetsPrefetch> _assetsPrefetch;
  bool _isDisposed = false;
};
