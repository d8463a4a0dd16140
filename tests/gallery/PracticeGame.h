/*
 * Sets up a game that runs on static data and makes its asset bundles on request, with no server.
 * PracticeGame adds the tables to a small game, then points the global asset table and bundle
 * source at its own members; its destructor takes those settings back. As they are global, only
 * one PracticeGame should live at a time: a second would replace the first one's settings, and
 * whichever ended first would clear them for both.
 */
#pragma once

#include "data/tables/DictWrappers.h"
#include "engine/MainThread.h"
#include "practice/content/Bundles.h"
#include "practice/content/StaticData.h"
#include "protocol/Dic.pb.h"
#include "resources/bundles/AssetBundleLoader.h"
#include "resources/GameResourcesManager.h"
#include "tests/framework/SmallGame.h"
#include "ui/assets/AssetTable.h"

namespace samples {

/// The practice game's static data.
class PracticeDicts final : public Object, public IDictProvider {
 public:
  const Dicts& D() const override { return _dicts; }
  const Ref<DictWrappersStorage>& WrappersStorage() const override { return _wrappers; }

 private:
  // Declared before the wrappers, which are made from this object and may read D() while it is
  // still being built.
  Dicts _dicts = std::make_shared<protocol::dic::Dictionaries>(practice::ReadStaticData("practice/data"));
  Ref<DictWrappersStorage> _wrappers = Make<DictWrappersStorage>(*this);
};

/// The practice game's pictures and figures, made when they are asked for.
class PracticeFiles final : public IFileManager {
 public:
  // Posts the answer, so the callback runs later and never inside Load; path and callback are
  // copied for that reason. The content is a temporary that ends with the callback, so a caller
  // who needs the bytes longer must keep the shared pointer.
  void Load(const std::string&, const std::string& path, bool, FileCallback callback) override {
    MainThread::Post([path, callback] { callback(Content(path)); });
  }
  void Load(const std::string& baseUri, const std::string& path, bool cacheOnDevice, FileCallback callback,
            Ref<FileDownloadLogger>) override {
    Load(baseUri, path, cacheOnDevice, std::move(callback));
  }

 private:
  struct Content final : IFileContent, IFileInfo {
    explicit Content(const std::string& path) : path(path) {
      std::string id = path.substr(path.find("bundles/") + 8);
      id.resize(id.rfind('.'));
      // When no bundle can be made, bytes stays null and TryGetContent returns null.
      if (auto made = practice::MakeBundle(id.substr(0, id.rfind('@')), "assets")) {
        bytes = std::make_shared<const std::string>(std::move(*made));
      }
    }
    const IFileInfo& FileInfo() const override { return *this; }
    std::shared_ptr<const std::string> TryGetContent() const override { return bytes; }
    const std::string& Path() const override { return path; }
    bool CacheOnDevice() const override { return false; }
    std::optional<std::string> TryGetResponseHeader(std::string_view) const override { return {}; }

    std::string path;
    std::shared_ptr<const std::string> bytes;
  };
};

/// A game for samples that show what features show: with static data and pictures, without a server.
class PracticeGame {
 public:
  PracticeGame() {
    game->Add<IDictProvider>(dicts);
    for (const auto& row : dicts->D()->assets()) {
      // Keeps pointers into the tables, which therefore must stay unchanged while this object
      // lives.
      _assets.emplace(row.asset_id(), &row);
    }
    // This function and the source below capture this object's address, which is why copying is
    // deleted and the destructor resets both.
    AssetTable::Get().GetAsset = [this](const std::string& id) {
      const auto found = _assets.find(id);
      return found == _assets.end() ? nullptr : found->second;
    };
    AssetBundleSource::Default() = {[this] { return &_files; }, [] { return "https://practice/"; }};
  }
  PracticeGame(const PracticeGame&) = delete;
  ~PracticeGame() {
    // Runs first, while the asset table and bundle source are still in place.
    GameResourcesManager::ForgetUnused();
    AssetBundleSource::Default() = {};
    AssetTable::Get() = {};
    Game::SetInstance({});
  }

  Ref<PracticeDicts> dicts = Make<PracticeDicts>();
  Ref<SmallGame> game = SmallGame::Run();

 private:
  std::map<std::string, const protocol::dic::AssetDic*> _assets;
  PracticeFiles _files;
};

}  // namespace samples
