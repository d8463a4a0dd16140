/*
 * Starts the application, passes its progress to the preloader and, once it is ready, hands it the
 * login.
 */
#include "app/start/AppLoader.h"

#include "app/App.h"
#include "app/AppParts.h"
#include "app/start/Preloader.h"
#include "engine/scene/World.h"
#include "framework/locale/GameLocalization.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/preloader/PreloaderView.h"

// The preloader's scene must already be loaded, as it is when `Preloader` has loaded this one.
void AppLoader::Awake() { _preloader = World::Get().Find<::Preloader>(); }

void AppLoader::OnEnable() {
  App& app = App::Instance();
  // Both handlers are added before `Init`, so nothing it reports on the way is missed.
  app.ProgressEvent += {this, &AppLoader::HandleProgress};
  app.InitCompleteEvent += {this, &AppLoader::HandleInitComplete};
  app.Init(Ref<AppLoader>(this), Ref<::AppCanvas>(_appCanvas));
  // What lies on the new canvas has to wait behind it.
  _preloader->Show();
}

// The application's start is the first part of the bar; parts count from 1.
void AppLoader::HandleProgress(float progress) { _preloader->SetProgressOfPart(progress, 1); }

void AppLoader::HandleInitComplete(IApp& app) {
  // Later progress must no longer move the bar.
  App::Instance().ProgressEvent -= {this, &AppLoader::HandleProgress};
  app.InitCompleteEvent -= {this, &AppLoader::HandleInitComplete};
  if (const auto& makeAuth = AppParts::Get().Auth) {
    app.SetAuth(makeAuth(app));
  } else {
    // Without a login the start ends here.
    _preloader->PreloaderView().ShowEnd(GameLocalization::GetValue("START/CONNECTED_TITLE"),
                                        GameLocalization::GetValue("START/CONNECTED"));
  }
}

COMPONENT(AppLoader);
