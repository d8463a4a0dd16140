#pragma once

#include <vector>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class PreloaderView;
namespace Log {
struct Entry;
}

/// Starts the client behind the loading screen, and shows the progress of the three steps to a running game
/// as one.
class Preloader final : public Component {
 public:
  /// The application's managers, the login, the game's managers.
  static constexpr int STEPS = 3;

  ::PreloaderView& PreloaderView() const { return *_preloaderView; }
  /// `progressOfStep` from 0 to 1; steps count from 1.
  void SetProgressOfPart(float progressOfStep, int currentStepIndex);
  void Show() { SetShown(true); }
  void Hide() { SetShown(false); }

  void Awake() override;
  void OnEnable() override;
  void OnDestroy() override;

 private:
  Task<> Run();
  void SetShown(bool isShown);
  void HandleLogMessage(const Log::Entry& entry);

  Authored<::PreloaderView> _preloaderView{"_preloaderView"};
  Authored<std::vector<float>> _stepsWeights{"StepsWeights", {100, 120, 800}};
};
