#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class JsonFields;
class Preloader;
class PreloaderView;

/// Dresses the loading screen with what an earlier session has stored for these days, then starts the client,
/// whatever came of that.
class PreloaderBackgroundLoader final : public Component {
 public:
  /// Stored as a local property, see `LocalProps::Names::PreloaderSkinJson`.
  struct PreloaderBackgroundDto {
    void Fields(JsonFields& json);

    std::string AssetPath;
    /// Unix time in milliseconds.
    int64_t Expire = 0;
    std::string HtmlBackgroundColor;
  };

  void Awake() override;

 private:
  static Task<> Run(Ref<PreloaderBackgroundLoader> self);
  Task<> LoadBackground(std::string assetPath);
  void Launch();

  Authored<PreloaderView> _view{"_view"};
  Authored<Preloader> _preloader{"_preloader"};
};
