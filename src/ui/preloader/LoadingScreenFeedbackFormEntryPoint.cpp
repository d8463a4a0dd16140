#include "engine/ui/Button.h"
#include "net/errors/FeatureCalls.h"

/// The way to the support for whoever doesn't get into the game. It stands on a button.
class LoadingScreenFeedbackFormEntryPoint final : public Component {
 public:
  void Start() override {
    Listen(Get<Button>(), &Button::ClickedEvent, [] { FeatureCalls::Get().ShowLoginFeedbackForm(0); });
  }
};

COMPONENT(LoadingScreenFeedbackFormEntryPoint);
