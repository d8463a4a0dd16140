#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class AppCanvas;
class IApp;
class Preloader;

/// Starts the application with the canvas of its scene, and the first login once that is ready.
class AppLoader final : public Component {
 public:
  ::AppCanvas& AppCanvas() const { return *_appCanvas; }
  /// Of the scene below.
  ::Preloader& Preloader() const { return *_preloader; }

  void Awake() override;
  void OnEnable() override;

 private:
  void HandleProgress(float progress);
  void HandleInitComplete(IApp& app);

  Authored<::AppCanvas> _appCanvas{"appCanvas"};
  Ref<::Preloader> _preloader;
};
