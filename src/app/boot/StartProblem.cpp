/*
 * Shows a message with a button and lets a coroutine wait on it. The view is copied from its
 * template at the first use and kept until the object is destroyed, so repeated calls reuse it.
 * `Offer` waits for a press without limit, while `Pause` waits for a press or a delay that grows
 * from call to call.
 */
#include "app/boot/StartProblem.h"

#include <algorithm>

#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"

namespace {

constexpr double MOST_SECONDS = 60;

}  // namespace

class StartProblemView final : public Component {
 public:
  void Show(const std::string& key, const std::string& buttonKey) {
    _text->SetText(GameLocalization::GetValue(key));
    _retryButton->GetBelow<Text>()->SetText(GameLocalization::GetValue(buttonKey));
    _retryButton->SetInteractable(true);
  }
  void ShowAttempt() { _retryButton->SetInteractable(false); }

  Event<> PressedEvent;

  void Awake() override { _retryButton->ClickedEvent += {this, &StartProblemView::HandleClick}; }

 private:
  void HandleClick() { PressedEvent(); }

  Authored<Text> _text{"_text"};
  Authored<Button> _retryButton{"_retryButton"};
};
COMPONENT(StartProblemView);

StartProblem::~StartProblem() {
  if (_view) {
    _view->GetObject().Destroy();
  }
}

StartProblemView& StartProblem::View() {
  if (!_view) {
    _view = CopyOf(Templates::Get().Find<StartProblemView>("Prefabs/App/StartProblem"), &World::Get().Root());
  }
  return *_view;
}

Task<> StartProblem::Offer(std::string key, std::string buttonKey) {
  View().Show(key, buttonKey);
  co_await Raised(View().PressedEvent);
}

Task<> StartProblem::Pause(std::string key) {
  View().Show(key, "START/RETRY");
  // The button cancels the source that the wait below is given, so a press ends the pause early.
  const auto retry = Make<CancellationSource>();
  const Callback<void()> wish{retry, &CancellationSource::Cancel};
  _view->PressedEvent += wish;
  co_await RealSeconds(_seconds, retry);
  // The view outlives this pause, and the next one brings its own source.
  _view->PressedEvent -= wish;
  _view->ShowAttempt();
  // Successive pauses last 1, 2, 4, 8, 16, 32 and then 60 seconds, since 64 is cut.
  _seconds = std::min(2 * _seconds, MOST_SECONDS);
}
