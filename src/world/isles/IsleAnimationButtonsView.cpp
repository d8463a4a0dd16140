/*
 * Fills a container with one button for each row of the isle animations table and starts a show
 * once its price has been confirmed. The view looks for the World in Start and makes the mediator,
 * which adds the buttons and listens to the world's events. A press goes from the button to the
 * view, which finds the matching row and passes it on to the mediator. There a running cooldown
 * leads to a toast, and otherwise a dialog opens. Cooldowns decide which buttons are enabled, and
 * the player's location decides whether the container is shown.
 */
#include "world/isles/IsleAnimationButtonsView.h"

#include <algorithm>

#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/rows/DicAssetsExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/TimerTracker.h"
#include "net/PlayerNotices.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicAssets.pb.h"
#include "session/isles/UserIsle.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/isles/WorldModel.h"
#include "session/user/UserManager.h"
#include "ui/tooltips/TextToolTip.h"
#include "ui/windows/DialogWindow.h"
#include "world/travel/World.h"

COMPONENT(world::IsleAnimationButtonsView);

using GameLocalization::GetTranslation;

namespace world {

namespace {

constexpr float TOOL_TIP_WIDTH = 350;

}  // namespace

void IsleAnimationButtonsView::Start() {
  const auto world = As<World>(Game::Find<WorldManager>());
  // Without a World no mediator is made and no buttons appear; OnDestroy allows for an empty one.
  if (world) {
    _mediator = Make<IsleAnimationButtonsViewMediator>(Ref<IsleAnimationButtonsView>(this), world->Model(),
                                                       world->Events(), world->Controller());
  }
}

void IsleAnimationButtonsView::OnDestroy() {
  // The member is emptied before Dispose runs, so nothing that Dispose sets off can reach a
  // mediator that is half gone through it.
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

Ref<GameAnimatedButton> IsleAnimationButtonsView::AddButton(const AnimationRow& row) {
  const auto button = _buttonTemplate.Make(_container.Get());
  button->SetUseAnimationHitArea(true);
  button->SetAssetId(IsleAnimationsDicExt::GetButtonAssetId(*row));
  button->GetRect().SetAnchoredPosition({static_cast<float>(row->btn_x_offset()), 0});
  button->ClickEvent += {this, &IsleAnimationButtonsView::HandleClicked};
  const auto toolTip = button->GetObject().Add<TextToolTip>();
  toolTip->SetText(IsleAnimationsDicExt::GetDescription(*row));
  toolTip->SetMaxSize({TOOL_TIP_WIDTH, UNSET});
  // The row is stored beside its button, because the click event hands over only the button and
  // HandleClicked has to find the row again.
  _buttons.emplace_back(row, button);
  return button;
}

void IsleAnimationButtonsView::RemoveAllButtons() {
  // The list is emptied before the first button is destroyed, so a lookup made meanwhile finds
  // none of them.
  for (const auto& [row, button] : std::exchange(_buttons, {})) {
    button->GetObject().Destroy();
  }
}

void IsleAnimationButtonsView::HandleClicked(GameAnimatedButton& button) {
  const auto found =
      std::ranges::find_if(_buttons, [&](const auto& entry) { return entry.second == &button; });
  if (found != _buttons.end()) {
    // A copy, because a listener could cause a rebuild that empties the list, and a reference into
    // it would then dangle.
    const AnimationRow row = found->first;
    ButtonClickedEvent(row);
  }
}

void IsleAnimationButtonsViewMediator::SetupView(const Ref<IsleAnimationButtonsView>& view) {
  using Mediator = IsleAnimationButtonsViewMediator;
  Listen(view, &IsleAnimationButtonsView::ButtonClickedEvent, {this, &Mediator::HandleClicked});
  Listen(Events(), &WorldControllerEvents::AnimationInfoChangedEvent, {this, &Mediator::ShowCooldowns});
  Listen(Events(), &WorldControllerEvents::WorldLocationChangedEvent,
         {this, &Mediator::ValidateAvailability});
  Listen(Game::Instance()->Get<IDictProvider>(), &IDictProvider::ChangedEvent, {this, &Mediator::Rebuild});
  Rebuild();
  ValidateAvailability();
  // Asked for after the listeners are in place, so that an AnimationInfoChangedEvent it leads to
  // reaches ShowCooldowns.
  Controller()->GetIsleAnimationsInfo();
}

void IsleAnimationButtonsViewMediator::Rebuild() {
  View()->RemoveAllButtons();
  const Dicts dicts = Game::Instance()->Get<IDictProvider>()->D();
  for (const auto& row : dicts->isle_animations()) {
    View()->AddButton(PartOf(dicts, row));
  }
  // The buttons are new and know nothing of cooldowns, so the model's present values are applied
  // at once.
  ShowCooldowns();
}

float IsleAnimationButtonsViewMediator::CooldownSeconds(uint32_t animationId) const {
  const auto cooldown = Model()->AnimationsCooldown()->TryGetValue(animationId);
  return cooldown ? cooldown->Backtime() : 0;
}

void IsleAnimationButtonsViewMediator::ShowCooldowns() {
  for (const auto& [row, button] : View()->Buttons()) {
    // Set only when this runs, not as time passes. HandleClicked therefore reads the cooldown
    // afresh.
    button->SetButtonEnabled(CooldownSeconds(row->animation_id()) <= 0);
  }
}

void IsleAnimationButtonsViewMediator::ValidateAvailability() {
  View()->SetButtonAvailability(Model()->CurrentLocationType() == protocol::consts::USER_ISLE);
}

void IsleAnimationButtonsViewMediator::HandleClicked(const IsleAnimationButtonsView::AnimationRow& row) {
  if (const float seconds = CooldownSeconds(row->animation_id()); seconds > 0) {
    PlayerNotices::Get().ShowToast(ToastTheme::Info,
                                   StringExt::Replacer(GetTranslation("ISLE_ANIMATIONS/COOLDOWN_TOAST"),
                                                       {{"time", TimeUtils::Format(seconds)}}));
    return;
  }
  // Captures the controller, the model and the id instead of this, as the dialog may outlast the
  // mediator. The isle is looked up when the button is pressed, so the show goes to the isle where
  // the player is by then, and nothing starts if there is none.
  const auto start = [controller = Controller(), model = Model(), id = row->animation_id()](BaseWindow<>&) {
    if (const auto isle = model->CurrentUserIsle()) {
      controller->StartAnimation(id, isle->Id());
    }
  };
  const auto price = std::make_shared<Money>(Money::FromResourceSet(row->price()));
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetTranslation("ISLE_ANIMATIONS/CONFIRM_WINDOW_TITLE");
  args->Description = IsleAnimationsDicExt::GetDescription(*row);
  args->Buttons = {{.Label = GetTranslation("ISLE_ANIMATIONS/START_BUTTON"),
                    .ColorOfButton = DialogButtonsConfig::GREEN,
                    .Price = PriceHolder{price, Game::Instance()->Get<UserManager>()->Payer()},
                    .ButtonCallback = start},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

}  // namespace world
