/*
 * Loads the tutorial scene through a routine that waits in turn for closed windows, the loaded
 * scene and its pictures, then reports ready. Ending stops the routine, shows the loading screen
 * and unloads the scene, and the end is reported once the unloading is confirmed.
 */
#include "app/SceneAppManager.h"
#include "app/start/AppLoader.h"
#include "app/start/Preloader.h"
#include "engine/EnumNames.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "session/state/ScenePictures.h"
#include "ui/windows/PopupController.h"

namespace {

constexpr Scenes SCENE = Scenes::TutorialSceneV2;

/// Shows the scene of the first session, once no window is open any more.
class GameTutorialScenesManager final : public GameManager {
 public:
  using GameManager::GameManager;

 private:
  void Start() override { _showing = Routine::Start(Show()); }

  Task<> Show() {
    const Ref<PopupController> popups(&Game()->Application().PopupController());
    co_await Until([popups] { return popups->OpenedWindowsCount() == 0; });
    // Listening starts before the load, or an early loaded event would be missed and the wait
    // below would not end.
    Listen(SceneAppManager::Instance(), &SceneAppManager::SceneLoadedEvent,
           {this, &GameTutorialScenesManager::HandleLoaded});
    SceneAppManager::Instance().LoadScene(SCENE);
    co_await Until([this] { return _isLoaded; });
    co_await PicturesOf(std::string(EnumName(SCENE)));
    ReportReady();
  }
  // Once true it stays true, even if another scene is loaded afterwards.
  void HandleLoaded(const std::string& scene) { _isLoaded |= scene == EnumName(SCENE); }

  void End() override {
    if (const auto showing = std::exchange(_showing, {})) {
      showing->Stop();
    }
    // Only then is the place free for the next game.
    EndLater();
    Game()->Application().AppLoader().Preloader().Show();
    SceneAppManager::Instance().SceneUnloadedEvent += {this, &GameTutorialScenesManager::HandleUnloaded};
    SceneAppManager::Instance().UnloadScene(SCENE);
  }
  void HandleUnloaded(const std::string& scene) {
    // The unloading of another scene must not end this manager.
    if (scene == EnumName(SCENE)) {
      SceneAppManager::Instance().SceneUnloadedEvent -= {this, &GameTutorialScenesManager::HandleUnloaded};
      ReportEnded();
    }
  }

  Ref<Routine> _showing;
  bool _isLoaded = false;
};

const bool IS_KNOWN = GameManagers::Add<GameTutorialScenesManager>("GameTutorialScenesManager");

}  // namespace
