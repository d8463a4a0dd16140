#pragma once

#include <deque>
#include <functional>

#include "resources/bundles/AssetBundle.h"
#include "resources/files/IFileManager.h"

/// Where bundles come from; the application fills it in when its configuration is known.
struct AssetBundleSource {
  std::function<IFileManager*()> fileManager = [] { return nullptr; };
  /// The content server's address, ending with "/".
  std::function<std::string()> cdnUri = [] { return std::string(); };

  static AssetBundleSource& Default();
};

/// Fetches the bundle of one resource and tells everybody who asked for it.
class AssetBundleLoader final : public Object {
 public:
  using SuccessCallback = Callback<void(const Ref<AssetBundle>&)>;
  using FailCallback = Callback<void()>;

  AssetBundleLoader(AssetBundleSource source, std::string path, bool cacheOnDevice)
      : _source(std::move(source)), _path(std::move(path)), _cacheOnDevice(cacheOnDevice) {}

  /// "ui/icons/sword" gives "android/bundles/ui/icons/sword.engine3d".
  static std::string GetBundleUrlByResourceUrl(std::string_view resourceUrl);

  void Load();
  /// Counts the requester, and answers it inside the call if the bundle is there. One that has failed is
  /// loaded again. Either callback may be empty.
  void AddCallback(SuccessCallback successCallback, FailCallback failCallback);
  /// One requester less. True if it was the last.
  bool RemoveReference() { return --_counter == 0; }

  /// Disposes at once, or when the bundle under way has been made; then the handler is told the path.
  void DisposeOnLoad(Callback<void(const std::string&)> handler);
  void DontDisposeOnLoad();
  void Dispose() override;

 private:
  void OnAssetBundleBytesReady(const IFileContent& content);
  Task<> LoadFromMemory(std::shared_ptr<const std::string> bytes, bool isFromDevice);
  void CheckIfReady();

  AssetBundleSource _source;
  std::string _path;
  Ref<AssetBundle> _bundle;
  /// One of the two is called.
  struct Request {
    SuccessCallback ready;
    FailCallback failed;
  };
  std::deque<Request> _requests;
  Callback<void(const std::string&)> _disposeComplete;
  int _counter = 0;
  bool _cacheOnDevice;
  bool _failed = false;
  bool _isLoading = false;
  bool _disposeOnLoad = false;
  bool _isDisposed = false;
};
