/*
 * Shows the portal beside an isle and leads a click to its window. The view handles the animation
 * and the countdown, and makes a mediator for its isle if the portal feature has a model. The
 * mediator sets countdown and visibility at setup and again on each PortalStateChangedEvent. A
 * click travels from the view's event through the mediator to the player's isle, which opens the
 * window.
 */
#include "competition/portals/PortalsEntryPointView.h"

#include "competition/portals/Portals.h"
#include "data/player/UserSettings.h"
#include "engine/draw/WorldText.h"
#include "framework/app/Game.h"
#include "framework/EventBus.h"
#include "framework/text/TimeUtils.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "session/requirements/RequirementsManager.h"

namespace {

/// A figure has drawn itself by then.
constexpr float STILL_DELAY = 0.05f;

// Gives an empty text instead of a zero time once the countdown is over.
std::string TextOf(float secondsLeft) { return secondsLeft > 0 ? TimeUtils::Format(secondsLeft) : ""; }

}  // namespace

void PortalsEntryPointView::Awake() {
  Listen(EventBus::Instance().SettingsScope, &SettingsScope::SettingsChangedEvent,
         {this, &PortalsEntryPointView::RestartAnimation});
  // The event tells only of later changes, so the present setting is applied here.
  RestartAnimation();
}

void PortalsEntryPointView::OnDestroy() { HideIsle(); }

void PortalsEntryPointView::RestartAnimation() {
  // Plays even if movement is switched off: the figure must draw itself once before it can be
  // paused, or there would be nothing to see.
  _portalAnimation->Play(true);
  const auto source = Game::Find<IUserSettings>();
  const auto settings = source ? source->Settings() : Ref<UserSettings>();
  // Drops a pause that is still pending. Otherwise movement switched on again within the 0.05
  // seconds would be stopped by the earlier call.
  _freezing.Kill();
  if (settings && !settings->WorldMovementAnimationsEnabled) {
    _freezing = DelayedCall(STILL_DELAY, {_portalAnimation.Get(), &GameSkeletalAnimation::Pause})
                    .RealTime()
                    .Link(*this);
  }
}

void PortalsEntryPointView::SetBackTimer(const Ref<BackTime>& backTime) {
  const bool isRunning = backTime->Backtime() > 0;
  _cloud->GetObject().SetActive(isRunning);
  _endTimer->GetObject().SetActive(isRunning);
  // Set before the countdown is handed over, so that its first text is already formatted this way.
  _endTimer->FormatBackTimeCallback = TextOf;
  _endTimer->SetBackTime(backTime);
}

Ref<Object> PortalsEntryPointView::MakeMediator(const world::UserIsle& isle) {
  const auto portals = isle.Model()->Game()->Get<Portals>();
  // Before the feature has started there is no model, and the isle gets no mediator.
  return portals && portals->Model() ? Ref<Object>(Make<IslePortalsEntryPointMediator>(
                                           Ref<PortalsEntryPointView>(this), portals->Model(),
                                           portals->Events(), portals->Controller(), isle.Model()))
                                     : Ref<Object>();
}

IslePortalsEntryPointMediator::IslePortalsEntryPointMediator(Ref<PortalsEntryPointView> view,
                                                             Ref<PortalsModel> model,
                                                             Ref<PortalsEvents> events,
                                                             Ref<PortalsController> controller,
                                                             Ref<world::UserIsleModel> isle)
    : AbstractCozyViewMediator(std::move(view), std::move(model), std::move(events), std::move(controller)),
      _isle(std::move(isle)) {}

void IslePortalsEntryPointMediator::SetupView(const Ref<PortalsEntryPointView>& view) {
  using Mediator = IslePortalsEntryPointMediator;
  Listen(Events(), &PortalsEvents::PortalStateChangedEvent, {this, &Mediator::ShowPortal});
  Listen(view, &PortalsEntryPointView::ClickEvent, {this, &Mediator::HandleClicked});
  // The portal may have been open long before this view came, so its state is shown without
  // waiting for an event.
  ShowPortal();
}

void IslePortalsEntryPointMediator::ShowPortal() {
  // The model replaces its countdown object instead of changing it, so the view has to be given
  // the current one each time.
  View()->SetBackTimer(Model()->EntryPointBackTime());
  View()->GetObject().SetActive(IsShown());
}

bool IslePortalsEntryPointMediator::IsShown() const {
  const auto& portal = Model()->CurrentPortalDic();
  // A row alone isn't enough, since the model keeps the last one after the portal has closed. The
  // isle is asked whether it is disposed because an event can come after its end.
  return Model()->HasPortal() && portal && !_isle->IsDisposed() && _isle->IsOwn() &&
         RequirementsManager::CheckRestrictions(portal->restrictions(), Model()->User());
}

void IslePortalsEntryPointMediator::HandleClicked() {
  const auto world = Model()->Game()->Get<WorldManager>()->Model();
  // The isle is looked up anew by the player's id at each click; without a world or an isle in it
  // the click does nothing.
  if (const auto isle = world ? world->GetUserIsle(Model()->User()->UserId()) : Ref<world::UserIsle>()) {
    isle->ShowPortalWindow();
  }
}

COMPONENT(PortalsEntryPointView);
