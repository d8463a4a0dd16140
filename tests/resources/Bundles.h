#pragma once

#include <string>

#include "engine/io/Compression.h"
#include "engine/io/WholeFile.h"
#include "engine/testing/TestEngine.h"
#include "resources/bundles/AssetBundleLoader.h"
#include "resources/files/FileManager.h"
#include "resources/GameResourcesManager.h"

inline std::string PackBundle(std::string index, std::string file, std::string bytes) {
  return Zip({{"index.json", std::move(index)}, {std::move(file), std::move(bytes)}});
}

/// A bundle with one small picture, as a texture and as a sprite.
inline std::string PictureBundle() {
  return PackBundle(
      R"([{"kind":"texture","name":"sword","file":"a.svg"},{"kind":"sprite","name":"sword","file":"a.svg"}])",
      "a.svg",
      R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="6"><rect width="8" height="6"/></svg>)");
}

/// An engine whose resources come from `http`, from "https://cdn.test/game/".
class ResourcesEngine : public TestEngine {
 public:
  ResourcesEngine() {
    // Those of a test that had no such engine.
    GameResourcesManager::ForgetUnused();
    AssetBundleSource::Default() = {[this] { return files.Get(); }, [] { return "https://cdn.test/game/"; }};
  }
  ~ResourcesEngine() {
    GameResourcesManager::ForgetUnused();
    AssetBundleSource::Default() = {};
  }

  Ref<FileManager> files = Make<FileManager>(20);
};
