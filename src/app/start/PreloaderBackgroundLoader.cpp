/*
 * Holds back both the loading screen and the start of the client until a stored skin has been
 * tried. Awake switches the two off and starts Run, which reads a JSON record from the local
 * properties, fetches the bundle it names and passes a picture and a colour to the view. Run goes
 * on to Launch after success, failure or timeout alike.
 */
#include "app/start/PreloaderBackgroundLoader.h"

#include "app/start/Preloader.h"
#include "engine/draw/Sprite.h"
#include "engine/io/Json.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "framework/config/PlatformConfigurationProvider.h"
#include "framework/LocalProps.h"
#include "resources/bundles/AssetBundleLoader.h"
#include "resources/files/FileManager.h"
#include "ui/preloader/PreloaderView.h"

namespace {

/// The start doesn't wait longer for a picture.
constexpr double LONGEST_WAIT = 5;

// Joins the loader's two callbacks and the time limit into one result to wait for. An empty
// reference stands for a failure as well as for a timeout.
class BundleResult final : public Object {
 public:
  void HandleLoaded(const Ref<AssetBundle>& bundle) { _source->Complete(bundle); }
  void HandleFailed() { _source->Complete({}); }
  Task<Ref<AssetBundle>> Result() { return _source->Result(); }
  Task<> GiveUpLater() {
    co_await RealSeconds(LONGEST_WAIT);
    HandleFailed();
  }

 private:
  Ref<CompletionSource<Ref<AssetBundle>>> _source = Make<CompletionSource<Ref<AssetBundle>>>();
};

}  // namespace

void PreloaderBackgroundLoader::PreloaderBackgroundDto::Fields(JsonFields& json) {
  json("AssetPath", AssetPath);
  json("Expire", Expire);
  json("HtmlBackgroundColor", HtmlBackgroundColor);
}

void PreloaderBackgroundLoader::Awake() {
  // Both wait for the launch.
  _view->GetObject().SetActive(false);
  _preloader->SetEnabled(false);
  // The routine gets a reference of its own, so this object outlives the waits in Run.
  Routine::Start(Run(Ref<PreloaderBackgroundLoader>(this)));
}

Task<> PreloaderBackgroundLoader::Run(Ref<PreloaderBackgroundLoader> self) {
  try {
    std::string stored;
    PreloaderBackgroundDto background;
    Make<LocalProps>("Application")
        ->Load()
        ->TryGetProp(LocalProps::Scopes::Application, LocalProps::Names::PreloaderSkinJson, stored);
    // Expire is compared only once the record has been parsed. At 1,000 ms a record with 1,001 is
    // still used, one with 1,000 no longer.
    if (FromJson(stored, background) && Time::UtcMillis() < background.Expire) {
      co_await self->LoadBackground(background.AssetPath);
      // The colour is set even if no picture came, and a text that doesn't parse leaves the view's
      // colour as it was.
      if (const auto color = Color::Parse(background.HtmlBackgroundColor)) {
        self->_view->SetBackgroundColor(*color);
      }
    }
  } catch (...) {
    Log::Exception(std::current_exception());
  }
  self->Launch();
}

Task<> PreloaderBackgroundLoader::LoadBackground(std::string assetPath) {
  const auto configuration = Make<PlatformConfigurationProvider>();
  co_await configuration->Run();
  const auto files = Make<FileManager>(configuration->Config().FileTimeout);
  AssetBundleSource source;
  // The lambdas hold references, so the file manager and the configuration live as long as the
  // source that asks them.
  source.fileManager = [files] { return files.Get(); };
  source.cdnUri = [configuration] { return configuration->Config().CdnUri; };

  const auto loader = Make<AssetBundleLoader>(std::move(source), std::move(assetPath), false);
  const auto result = Make<BundleResult>();
  // The callbacks are added before Load, so that even a bundle that is there at once is reported.
  loader->AddCallback({result, &BundleResult::HandleLoaded}, {result, &BundleResult::HandleFailed});
  loader->Load();
  // The limit counts from here and doesn't include the configuration's run above.
  const auto limit = Routine::Start(result->GiveUpLater());
  const Ref<AssetBundle> bundle = co_await result->Result();
  // Otherwise the timer would run on after a quick load and complete the source again.
  limit->Stop();
  if (bundle) {
    if (const auto pictures = bundle->All<Sprite>(); !pictures.empty()) {
      _view->SetOverrideBackground(pictures.front());
    }
  }
  loader->Dispose();
}

void PreloaderBackgroundLoader::Launch() {
  _view->GetObject().SetActive(true);
  _preloader->SetEnabled(true);
}

COMPONENT(PreloaderBackgroundLoader);
