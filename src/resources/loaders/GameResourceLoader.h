#pragma once

#include <deque>

#include "engine/Log.h"
#include "engine/motion/Tween.h"
#include "engine/Time.h"
#include "resources/bundles/AssetBundleManager.h"

using ResourceFailedDelegate = Callback<void(const std::string& resourceUrl)>;

/// Turns the address of one resource into one ready asset, and counts who uses it.
class AbstractGameResourceLoader : public Object {
 public:
  AbstractGameResourceLoader(std::string url, bool cacheOnDevice)
      : _url(std::move(url)), _createdAt(static_cast<float>(Time::Game())), _cacheOnDevice(cacheOnDevice) {}

  const std::string& Url() const { return _url; }
  int Counter() const { return _counter; }
  /// Game time in seconds.
  float CreatedAt() const { return _createdAt; }

  void Load();
  void AddReference() { ++_counter; }
  /// True if it was the last.
  bool RemoveReference() { return --_counter == 0; }
  void Dispose() override;

 protected:
  /// Takes the asset out of the bundle. False if there is none.
  virtual bool TakeAsset(const AssetBundle& bundle) = 0;
  /// Answers all who wait, if there is an end to tell.
  virtual void CheckIfReady() = 0;
  bool IsFailed() const { return _failed; }

 private:
  void AssetBundleSuccessHandler(const Ref<AssetBundle>& bundle);
  void AssetBundleFailHandler();
  void OnAssetBundleReady();

  std::string _url;
  Ref<AssetBundle> _assetBundle;
  Tween _delayedCall;
  float _createdAt;
  int _counter = 0;
  bool _cacheOnDevice;
  bool _failed = false;
  bool _isDisposed = false;
};

/// `T` is what the bundle holds; `Ready` what each requester gets of it.
template <class T, class Ready = T>
class GameResourceLoader : public AbstractGameResourceLoader {
 public:
  using Asset = Ready;
  /// Tells the address too, so that a view can ignore answers for what it no longer shows.
  using ReadyDelegate = Callback<void(const Ref<Ready>&, const std::string& resourceUrl)>;

  using AbstractGameResourceLoader::AbstractGameResourceLoader;

  /// Counts the requester, and answers it inside the call if the end is known already. Either may be empty.
  void AddCallbacks(ReadyDelegate successCallback, ResourceFailedDelegate failCallback) {
    AddReference();
    _successCallbacks.push_back(std::move(successCallback));
    if (failCallback) {
      _failCallbacks.push_back(std::move(failCallback));
    }
    CheckIfReady();
  }

 protected:
  bool TakeAsset(const AssetBundle& bundle) override {
    const auto assets = bundle.All<T>();
    _asset = assets.empty() ? Ref<T>() : assets.front();
    return static_cast<bool>(_asset);
  }
  /// What one requester gets.
  virtual Ref<Ready> HandOut(const Ref<T>& asset) {
    if constexpr (std::is_same_v<T, Ready>) {
      return asset;
    } else {
      return {};
    }
  }
  void SetAsset(Ref<T> asset) { _asset = std::move(asset); }

 private:
  void CheckIfReady() override {
    const Ref<Object> alive(this);
    // Each is taken out before its call: it may ask for more, or let go of this loader.
    while (_asset && !_successCallbacks.empty()) {
      const ReadyDelegate callback = std::move(_successCallbacks.front());
      _successCallbacks.pop_front();
      if (callback) {
        Guarded([&] { callback(HandOut(_asset), Url()); });
      }
    }
    while (IsFailed() && !_failCallbacks.empty()) {
      const ResourceFailedDelegate callback = std::move(_failCallbacks.front());
      _failCallbacks.pop_front();
      Guarded([&] { callback(Url()); });
    }
  }

  Ref<T> _asset;
  std::deque<ReadyDelegate> _successCallbacks;
  std::deque<ResourceFailedDelegate> _failCallbacks;
};
