/*
 * Runs the window from the stars to what follows them. The star row keeps the chosen number; the
 * rate button passes it to the controller, and the window moves on only when the controller
 * reports success. The model's bound then decides between praise and complaint. A star only
 * reports its number, while the row decides which are lit and ends the opening demonstration once
 * the pointer touches a star.
 */
#include "liveops/rating/RateGameWindow.h"

#include "app/platform/AppStore.h"
#include "data/player/UserData.h"
#include "engine/EnumNames.h"
#include "framework/app/IGame.h"
#include "framework/bus/RateGameScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "liveops/feedback/FeedbackFormWindow.h"
#include "ui/windows/DialogWindow.h"

using GameLocalization::GetValue;
using enum RateGameWindowState;

COMPONENT(RateGameStar);
COMPONENT(RateGameComponent);
COMPONENT(RateWindowStateController);
COMPONENT(RateGameWindow);

// The stars

void RateGameStar::Start() {
  using Area = ComponentPointerClickHandler;
  Listen(_bg, &Area::OnPointerEnterEvent, {this, &RateGameStar::HandleEnter});
  Listen(_bg, &Area::OnPointerExitEvent, {this, &RateGameStar::HandleExit});
  Listen(_bg, &Area::OnClickEvent, {this, &RateGameStar::HandleClick});
}

void RateGameStar::PlayEffects() {
  for (ParticleGraphic* effect : {_particleFx.Get(), _particleFx2.Get()}) {
    effect->Stop();
    effect->Play();
  }
}

void RateGameComponent::Start() {
  uint32_t id = 0;
  for (const auto& star : _stars.All()) {
    star->SetId(++id);
    Listen(star, &RateGameStar::RollOverEvent, {this, &RateGameComponent::HandleRollOver});
    Listen(star, &RateGameStar::RollOutEvent, {this, &RateGameComponent::HandleRollOut});
    Listen(star, &RateGameStar::ClickEvent, {this, &RateGameComponent::HandleClick});
  }
  Light(0);
  _demoRoutine = StartRoutine(Demonstrate());
}

void RateGameComponent::Light(uint32_t value) {
  uint32_t id = 0;
  for (const auto& star : _stars.All()) {
    // With a value of 3, stars 1 to 3 are lit and the others go dark; 0 darkens them all.
    star->SetLit(value >= ++id);
  }
}

void RateGameComponent::HandleRollOver(uint32_t id) {
  StopDemo();
  Light(id);
}

void RateGameComponent::HandleRollOut() {
  StopDemo();
  // Back to the chosen number, or to none if the player has only hovered.
  Light(_value);
}

void RateGameComponent::HandleClick(uint32_t id) {
  StopDemo();
  _value = id;
  Light(id);
  for (const auto& star : _stars.All()) {
    // For 3, the first three stars play and the fourth ends the loop. The break is needed: the
    // unsigned id has wrapped by then and would pass the test again.
    if (id-- > 0) {
      star->PlayEffects();
    } else {
      break;
    }
  }
}

void RateGameComponent::StopDemo() {
  // Callers stop the routine before they light anything, or its next step would light over it. The
  // reference is emptied at once, so later calls do nothing.
  if (const auto demo = std::exchange(_demoRoutine, {})) {
    demo->Stop();
  }
}

Task<> RateGameComponent::Demonstrate() {
  constexpr float PAUSE = 0.15f;
  uint32_t id = 0;
  for (const auto& star : _stars.All()) {
    Light(++id);
    star->PlayEffects();
    // With five stars the wave takes 0.75 seconds, and the joint burst after it 0.15 more.
    co_await Seconds(PAUSE);
  }
  for (const auto& star : _stars.All()) {
    star->PlayEffects();
  }
  co_await Seconds(PAUSE);
  Light(_value);
}

// The window

void RateGameWindow::OnShow(RateGameWindowArgs& args) {
  BaseDialogWindow::OnShow(args);
  SetState(DEFAULT);
  _rateGameButton->ClickedEvent += {this, &RateGameWindow::HandleRate};
  _negativeRateButton->ClickedEvent += {this, &RateGameWindow::OpenFeedbackForm};
  _positiveRateButton->ClickedEvent += {this, &RateGameWindow::OpenStore};
  const auto events = args.Controller->Events();
  Listen(events, &RateGameEvents::StartRequestEvent, {this, &RateGameWindow::SetBusy, true});
  Listen(events, &RateGameEvents::StopRequestEvent, {this, &RateGameWindow::SetBusy, false});
  Listen(events, &RateGameEvents::RateGameEvent, {this, &RateGameWindow::HandleRated});
}

void RateGameWindow::SetState(RateGameWindowState state) {
  _stateController->SetCurrentState(state);
  const std::string name(EnumName(state));
  // The state's name completes the text keys, so a new state needs its own title and description.
  WindowArgs()->Title = GetValue("RATE_GAME/TITLE_" + name);
  WindowArgs()->Description = GetValue("RATE_GAME/DESC_" + name);
  HandleTitle();
  HandleDescription();
}

void RateGameWindow::HandleRate() {
  const uint32_t rate = _rateGameComponent->Value();
  if (rate > 0) {
    WindowArgs()->Controller->RateGame(rate);
    return;
  }
  const auto args = Make<AlertArgs>();
  args->Title = GetValue("RATE_GAME/ZERO_RATE_ERROR/TITLE");
  args->Description = GetValue("RATE_GAME/ZERO_RATE_ERROR/DESC");
  Alert::Show(args);
}

void RateGameWindow::HandleRated(uint32_t rate) {
  // The bound itself counts as praise: with a bound of 4, a rate of 4 is positive and 3 isn't.
  if (WindowArgs()->Controller->Model()->IsPositive(rate)) {
    SetState(POSITIVE_FEEDBACK);
    _motions->Trigger("Cheer");
  } else {
    SetState(NEGATIVE_FEEDBACK);
  }
}

void RateGameWindow::OpenStore() {
  EventBus::Instance().RateGameScope->StoreButtonClickEvent.Publish();
  AppStore::OpenAppPage();
  Close(WindowCloseReason::button);
}

void RateGameWindow::OpenFeedbackForm() {
  const auto model = WindowArgs()->Controller->Model();
  FeedbackFormWindow::Open(FeedbackFormSource::Default(*model->Game()), model->User());
  Close(WindowCloseReason::button);
}

void RateGameWindow::HandleCloseButton() {
  const auto state = _stateController->CurrentState();
  // Closing counts as a refusal only before a rating was accepted; after a negative one nothing is
  // reported. The store and feedback buttons call Close themselves.
  if (state == DEFAULT) {
    WindowArgs()->Controller->RegisterCloseButtonClicked();
  } else if (state == POSITIVE_FEEDBACK) {
    EventBus::Instance().RateGameScope->CloseButtonClickedAfterPositiveRateEvent.Publish();
  }
  BaseDialogWindow::HandleCloseButton();
}
