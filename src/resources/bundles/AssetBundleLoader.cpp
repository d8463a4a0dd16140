/*
 * Turns a resource's address into one bundle and answers everybody who is queued for it. `Load`
 * asks the file manager for the bytes, `OnAssetBundleBytesReady` hands them to `LoadFromMemory`,
 * and `CheckIfReady` empties the queue once there is a bundle or a failure. Disposal waits only
 * while a bundle is being made; a download still under way is ignored when it ends.
 */
#include "resources/bundles/AssetBundleLoader.h"

#include <memory>

#include "engine/io/Files.h"
#include "engine/Log.h"

namespace {

constexpr std::string_view ENGINE_PACKAGE_EXTENSION = ".enginepackage";
constexpr std::string_view ENGINE_3D_EXTENSION = ".engine3d";
constexpr std::string_view BUNDLES_DIR = "bundles/";

}  // namespace

AssetBundleSource& AssetBundleSource::Default() {
  static AssetBundleSource source;
  return source;
}

// "ui/icons/sword.enginepackage" gives the same address as "ui/icons/sword".
std::string AssetBundleLoader::GetBundleUrlByResourceUrl(std::string_view resourceUrl) {
  if (resourceUrl.ends_with(ENGINE_PACKAGE_EXTENSION)) {
    resourceUrl.remove_suffix(ENGINE_PACKAGE_EXTENSION.size());
  }
  return std::string("android/").append(BUNDLES_DIR).append(resourceUrl).append(ENGINE_3D_EXTENSION);
}

void AssetBundleLoader::Load() {
  if (IFileManager* files = _source.fileManager()) {
    files->Load(_source.cdnUri(), GetBundleUrlByResourceUrl(_path), _cacheOnDevice,
                {this, &AssetBundleLoader::OnAssetBundleBytesReady});
  } else {
    _failed = true;
    CheckIfReady();
  }
}

void AssetBundleLoader::AddCallback(SuccessCallback successCallback, FailCallback failCallback) {
  _requests.push_back({std::move(successCallback), std::move(failCallback)});
  ++_counter;
  // The flag is cleared before `Load`, which sets it again inside the call when there is no file
  // manager.
  if (std::exchange(_failed, false)) {
    Load();
  } else {
    CheckIfReady();
  }
}

void AssetBundleLoader::DisposeOnLoad(Callback<void(const std::string&)> handler) {
  _disposeComplete = std::move(handler);
  _disposeOnLoad = true;
  if (!_isLoading) {
    Dispose();
  }
}

void AssetBundleLoader::DontDisposeOnLoad() {
  _disposeOnLoad = false;
  _disposeComplete = nullptr;
}

void AssetBundleLoader::Dispose() {
  if (std::exchange(_isDisposed, true)) {
    return;
  }
  // The handler may drop the last reference to this loader while it still reads `_path`.
  const Ref<AssetBundleLoader> alive(this);
  _bundle = nullptr;
  std::exchange(_disposeComplete, nullptr)(_path);
}

void AssetBundleLoader::OnAssetBundleBytesReady(const IFileContent& content) {
  if (_isDisposed) {
    return;
  }
  if (auto bytes = content.TryGetContent()) {
    // What was just downloaded goes by its path on the server, a copy by that on the device.
    const bool isFromDevice = content.FileInfo().Path() != GetBundleUrlByResourceUrl(_path);
    Routine::Start(LoadFromMemory(std::move(bytes), isFromDevice));
  } else {
    _failed = true;
    CheckIfReady();
  }
}

Task<> AssetBundleLoader::LoadFromMemory(std::shared_ptr<const std::string> bytes, bool isFromDevice) {
  _isLoading = true;
  // If the engine ends in the middle, the next one must not wait for this.
  const auto interrupt = [](AssetBundleLoader* loader) {
    loader->_isLoading = false;
    if (loader->_disposeOnLoad) {
      loader->Dispose();
    }
  };
  // Used as a scope guard: its deleter frees nothing, but clears `_isLoading` and carries out a
  // disposal that was waiting.
  std::unique_ptr<AssetBundleLoader, decltype(interrupt)> unfinished(this, interrupt);
  auto reading = AssetBundle::Read(std::move(bytes), _path);
  _bundle = co_await reading;
  unfinished.release();
  _isLoading = false;
  if (!_bundle) {
    // A copy that makes no bundle would fail for ever.
    const bool isDeleted = Files::Get().Delete(GetBundleUrlByResourceUrl(_path));
    // Only a bad copy from the device is worth another download; bad bytes fresh from the server
    // could repeat without end.
    if (isFromDevice && isDeleted && !_disposeOnLoad) {
      Load();
      co_return;
    }
    _failed = true;
  }
  CheckIfReady();
}

void AssetBundleLoader::CheckIfReady() {
  const Ref<AssetBundleLoader> alive(this);
  // Each is taken out before its call: it may ask for more, or let go of this loader.
  while ((_bundle || _failed) && !_requests.empty()) {
    const Request request = std::move(_requests.front());
    _requests.pop_front();
    // This reference keeps the bundle alive through the call, even if the callback disposes the
    // loader.
    if (const Ref<AssetBundle> bundle = _bundle) {
      Guarded([&] { request.ready(bundle); });
    } else {
      Guarded([&] { request.failed(); });
    }
  }
  // Does nothing more if a callback has disposed the loader already.
  if (_disposeOnLoad) {
    Dispose();
  }
}
