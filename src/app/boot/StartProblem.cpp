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
  void Show(std::string_view text) {
    _text->SetText(text);
    _retryButton->SetInteractable(true);
  }
  void ShowAttempt() { _retryButton->SetInteractable(false); }
  AuthoredEvent<>& RetryEvent() { return _retryButton->ClickedEvent; }

 private:
  Authored<Text> _text{"_text"};
  Authored<Button> _retryButton{"_retryButton"};
};
COMPONENT(StartProblemView);

StartProblem::~StartProblem() {
  if (_view) {
    _view->GetObject().Destroy();
  }
}

Task<> StartProblem::Pause(std::string key) {
  if (!_view) {
    _view = CopyOf(Templates::Get().Find<StartProblemView>("Prefabs/App/StartProblem"), &World::Get().Root());
  }
  _view->Show(GameLocalization::GetValue(key));
  const auto retry = Make<CancellationSource>();
  const Callback<void()> wish{retry, &CancellationSource::Cancel};
  _view->RetryEvent() += wish;
  co_await RealSeconds(_seconds, retry);
  _view->RetryEvent() -= wish;
  _view->ShowAttempt();
  _seconds = std::min(2 * _seconds, MOST_SECONDS);
}
