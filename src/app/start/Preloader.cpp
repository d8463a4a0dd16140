/*
 * Prepares the language, shows the loading view and then loads the scene that starts the
 * application. Until it is destroyed, it also copies exceptions from the engine's log to the
 * client's.
 */
#include "app/start/Preloader.h"

#include <numeric>

#include "app/SceneAppManager.h"
#include "engine/io/Assets.h"
#include "engine/Log.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "framework/app/IApp.h"
#include "framework/config/AppBuildInfo.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "framework/Debug.h"
#include "framework/locale/Culture.h"
#include "framework/locale/GameLocalization.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/preloader/PreloaderView.h"

void Preloader::Awake() {
  Log::WrittenEvent() += {this, &Preloader::HandleLogMessage};
  _preloaderView->SetInfo(
      {.BuildInfo = Assets::Get().Settings<AppBuildInfo>(ResourcesConfigPaths::AppBuildInfo)});
}

void Preloader::OnDestroy() { Log::WrittenEvent() -= {this, &Preloader::HandleLogMessage}; }

void Preloader::HandleLogMessage(const Log::Entry& entry) {
  // The client's own log only hears of faults this way.
  if (entry.kind == Log::Kind::EXCEPTION) {
    // The text goes in as an argument, so braces in it aren't taken for placeholders.
    Debug::LogError("{0} @ {1}", entry.text, entry.stack);
  }
}

void Preloader::OnEnable() { StartRoutine(Run()); }

// The culture must be ready before it is asked for the language, and the language set before the
// view appears.
Task<> Preloader::Run() {
  co_await Culture::Initialization();
  GameLocalization::SetLocalizationLanguage(Culture::Provider()->GetCulture());
  _preloaderView->SetEnabled(true);
  SceneAppManager::Instance().LoadScene(Scenes::AppLoader);
}

// `currentStepIndex` must lie between 1 and the number of weights. With weights 2, 3 and 5, step 2
// at 0.5 gives 2 + 3 * 0.5 = 3.5 of 10.
void Preloader::SetProgressOfPart(float progressOfStep, int currentStepIndex) {
  const auto& weights = _stepsWeights.Get();
  const auto step = static_cast<size_t>(currentStepIndex - 1);
  const float done = std::accumulate(weights.begin(), weights.begin() + currentStepIndex - 1, 0.0f);
  _preloaderView->SetProgress(done + weights.at(step) * progressOfStep,
                              std::accumulate(weights.begin(), weights.end(), 0.0f));
}

// Needs the application's canvas, so the application must have received it before.
void Preloader::SetShown(bool isShown) {
  _preloaderView->GetObject().SetActive(isShown);
  // One of them is enough to tell the version.
  AppCanvas& canvas = IApp::Instance().AppCanvas();
  canvas.VersionLabel().GetObject().SetActive(!isShown);
  // What the player owns belongs to the isle behind it.
  const auto resources = canvas.ResourceBarPlace().Get<CanvasGroup>();
  // Alpha just hides the bar; touches are switched separately.
  resources->SetAlpha(isShown ? 0.0f : 1.0f);
  resources->SetTakesHits(!isShown);
}

COMPONENT(Preloader);
