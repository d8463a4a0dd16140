#pragma once

#include <deque>

#include "engine/draw/Sprite.h"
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
  /// After a failure, in the hope that the content server can be reached by now.
  void LoadAgain();
  void AddReference() { ++_counter; }
  /// True if it was the last.
  bool RemoveReference() { return --_counter == 0; }
  void Dispose() override;

 protected:
  /// Takes the asset out of the bundle. False if there is none.
  virtual bool TakeAsset(const AssetBundle& bundle) = 0;
  /// Answers all who wait, if there is an end to tell.
  virtual void CheckIfReady() = 0;
  virtual void ForgetRequests() = 0;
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

  /// Counts the requester, and answers it inside the call if the asset is there. What has failed is loaded
  /// again. Either may be empty.
  void AddCallbacks(ReadyDelegate successCallback, ResourceFailedDelegate failCallback) {
    AddReference();
    _requests.push_back({std::move(successCallback), std::move(failCallback)});
    if (IsFailed()) {
      LoadAgain();
    } else {
      CheckIfReady();
    }
  }

  /// What a picture takes in memory; none while there is none, and for other assets.
  int64_t Pixels() const {
    if constexpr (std::is_same_v<T, Texture>) {
      return _asset ? int64_t{_asset->Width()} * _asset->Height() : 0;
    } else if constexpr (std::is_same_v<T, Sprite>) {
      return _asset ? int64_t{_asset->Texture().Width()} * _asset->Texture().Height() : 0;
    } else {
      return 0;
    }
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
    while ((_asset || IsFailed()) && !_requests.empty()) {
      const Request request = std::move(_requests.front());
      _requests.pop_front();
      if (!_asset) {
        Guarded([&] { request.failed(Url()); });
      } else if (request.ready) {
        Guarded([&] { request.ready(HandOut(_asset), Url()); });
      }
    }
  }
  void ForgetRequests() override { _requests.clear(); }

  /// One of the two is called.
  struct Request {
    ReadyDelegate ready;
    ResourceFailedDelegate failed;
  };

  Ref<T> _asset;
  std::deque<Request> _requests;
};
