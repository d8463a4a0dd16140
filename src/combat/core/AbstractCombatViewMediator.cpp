/*
 * Shows a fight from the wait for the server to the turns on the field. The events bound in
 * SetupEvents lead to the opening or the waiting window and then to the change of scenes. When a
 * view arrives, SetupView prepares the animations and tells the controller, and InitEvent fills
 * the field. Only then are the events of the turns bound, so their handlers can count on a view.
 * Dispose closes what is left of the wait, unloads the fight's scenes if the change had begun, and
 * unbinds.
 */
#include "combat/core/AbstractCombatViewMediator.h"

#include "app/SceneAppManager.h"
#include "combat/animations/CombatAnimation.h"
#include "combat/panels/SpellFieldFigure.h"
#include "combat/scene/FightCover.h"
#include "data/player/UserData.h"
#include "data/player/UserSettings.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/scene/Templates.h"
#include "framework/Debug.h"
#include "protocol/DicProfile.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/Names.h"
#include "session/audio/IGameAudio.h"
#include "ui/windows/PopupController.h"

using protocol::combat::TurnStates;

namespace {

// Spell and event animations share this order, as they share the container.
constexpr int32_t SORTING_ORDER = 100;
/// The pet's health follows its owner's.
constexpr float PET_DELAY = 1.5f;

}  // namespace

AbstractCombatViewMediator::AbstractCombatViewMediator(Ref<CombatModel> model, Ref<CombatEvents> events,
                                                       Ref<CombatController> controller)
    : AbstractCozyViewMediator(std::move(model), std::move(events), std::move(controller)),
      _animationCounter(Make<CombatAnimationCounter>()) {}

AbstractCombatViewMediator::~AbstractCombatViewMediator() = default;

void AbstractCombatViewMediator::Dispose() {
  if (std::exchange(_isDisposed, true)) {
    return;
  }
  // Keeps the mediator whole until the end of the method, even if closing the window or unbinding
  // drops the last other reference.
  const Ref<Object> alive(this);
  CloseAwaitCombatWindow();
  HideOpening();
  // Set by HandleRequestViewEvent. A fight that ends during the wait has put no scenes of its own
  // in place, so nothing is unloaded.
  if (Model()->AreScenesUnloaded) {
    SceneAppManager::Instance().UnloadScene(Model()->TargetScenes);
  }
  Unbind();
}

void AbstractCombatViewMediator::PlaySound(Sounds sound) const {
  if (const auto audio = Dependencies()->Audio) {
    audio->PlaySound(sound);
  }
}

// May be empty, so callers test the result before they use it.
Ref<ICombatPLayerView> AbstractCombatViewMediator::PlayerView(const Ref<CombatPlayer>& player) const {
  return View()->TryGetPlayer(player);
}

// From the wait to the field.

void AbstractCombatViewMediator::SetupEvents(const Ref<CombatEvents>& events) {
  using Mediator = AbstractCombatViewMediator;
  Listen(events, &CombatEvents::StartRequestEvent, {this, &Mediator::ShowOpening});
  Listen(events, &CombatEvents::RequestPrepareView, {this, &Mediator::HandleRequestViewEvent});
  Listen(events, &CombatEvents::InitEvent, {this, &Mediator::HandleInitEvent});
  Listen(events, &CombatEvents::StartAwaitCombat, {this, &Mediator::HandleStartAwaitCombatEvent});
  Listen(events, &CombatEvents::FinishAwaitCombat, {this, &Mediator::CloseAwaitCombatWindow});
  Listen(events, &CombatEvents::CombatTerminatedEvent, {this, &Mediator::HandleCombatTerminatedEvent});
}

void AbstractCombatViewMediator::ShowOpening() {
  // A second request while the opening is still up keeps the one that is there.
  if (!_opening) {
    // Among the windows: what tells of a lost line or a refusal opens above it.
    _opening = CopyOf(Templates::Get().FindObject("Templates/Fights/FightOpening"),
                      &Dependencies()->PopupController->TryGetLayer(LayerId::Default)->GetObject());
  }
}

// Called on each way out of the opening: the wait, the change of scenes and the end. The field is
// emptied first, so repeated calls do nothing.
void AbstractCombatViewMediator::HideOpening() {
  if (const auto opening = std::exchange(_opening, {})) {
    opening->Destroy();
  }
}

void AbstractCombatViewMediator::HandleStartAwaitCombatEvent(const Ref<BackTime>& backTime) {
  HideOpening();
  if (const auto audio = Dependencies()->Audio) {
    audio->StopMusic();
  }
  _combatWaitingWindow = ShowAwaitCombatWindow(backTime);
}

Ref<CombatWaitingWindowComponent> AbstractCombatViewMediator::ShowAwaitCombatWindow(
    const Ref<BackTime>& backTime) {
  const auto& user = Dependencies()->LoggedUser;
  // Any link may be missing, so Data() is asked only when there are both a user and an Apr().
  const auto apr = user && user->Apr() ? user->Apr()->Data() : nullptr;
  return Dependencies()->PopupController->Show<CombatWaitingWindowComponent>(Make<CombatWaitingWindowArgs>(
      backTime, Dependencies()->Audio, apr ? AprDicExt::Get1024AssetId(*apr) : ""));
}

void AbstractCombatViewMediator::CloseAwaitCombatWindow() {
  // The field is emptied before Close, so a call that comes back here finds no window. One that is
  // no longer alive is just forgotten, without setting _hasWaited.
  if (const auto window = std::exchange(_combatWaitingWindow, {}); window && window->IsAlive()) {
    _hasWaited = true;
    window->Close(WindowCloseReason::unknown);
  }
}

void AbstractCombatViewMediator::HandleRequestViewEvent() {
  HideOpening();
  auto& scenes = SceneAppManager::Instance();
  // Set before any scene is touched: from here on, Dispose unloads the target scenes and Leave
  // loads the old ones again, even if the fight ends halfway through the change.
  Model()->AreScenesUnloaded = true;
  // A fight in the scene that is there already only builds itself up.
  if (!Model()->TargetScenes.empty()) {
    // _hasWaited is read and cleared in one step, so a wait counts for one closing of the cover.
    FightCover::Close(Dependencies()->CombatWrapper, std::exchange(_hasWaited, false));
  }
  // The old scenes are told to go before the new ones are asked for. With no target scenes the
  // loop does nothing, and only ScenesForUnload is unloaded.
  scenes.UnloadScene(Model()->ScenesForUnload);
  for (const Scenes scene : Model()->TargetScenes) {
    scenes.LoadScene<Ref<ICombat>>(scene, Dependencies()->CombatWrapper);
  }
}

void AbstractCombatViewMediator::HandleCombatTerminatedEvent(
    const Shared<protocol::combat::ProtoCombatTerminatedEvt>& message) {
  HandleTerminate(message->reason());
}

void AbstractCombatViewMediator::HandleTerminate(protocol::combat::TerminateReason reason) {
  Debug::LogWarning("COMBAT_TERMINATED, Reason: {0}", protocol::ProgramName(reason));
}

void AbstractCombatViewMediator::SetupView(const Ref<AbstractCombatView>& view) {
  using Mediator = AbstractCombatViewMediator;
  // Each view gets a new counter. The animations made below and the listener for CompleteEvent
  // must share this one, or the end of the queue would go unheard.
  _animationCounter = Make<CombatAnimationCounter>();
  // The setting is read when the view arrives, so a later change doesn't replace animations
  // already made. Both branches fill both fields, which lets ResetView treat either kind alike.
  if (Dependencies()->Settings->Settings()->CombatSpellAnimationsEnabled) {
    const Ref<SceneObject> container(&view->ScreenAnimationContainer());
    _spellsAnimation = Make<CombatAnimation>(_animationCounter, container, SORTING_ORDER);
    _combatEventsAnimation = Make<CombatAnimation>(_animationCounter, container, SORTING_ORDER);
  } else {
    _spellsAnimation = Make<EmptyCombatAnimation>();
    // The toast's own duration sets the pace here, in place of the counter.
    _combatEventsAnimation = Make<ToastCombatAnimation>(view->EventsToast().Duration());
  }
  view->TurnStatePointer().SetGameAudio(Dependencies()->Audio);
  Listen(_animationCounter, &CombatAnimationCounter::CompleteEvent,
         {this, &Mediator::HandleAnimQueueCompleteEvent});
  Listen(view->GameField(), &GameFieldComponent::SwapEvent, {this, &Mediator::HandleSwapEvent});
  Listen(view, &AbstractCombatView::OnSpellClick, {this, &Mediator::HandleOnSpellClickEvent});
  Listen(view->TurnStatePointer(), &ITurnStatePointer::TimeOutEvent,
         {this, &Mediator::HandleTurnStateTimeOutEvent});
  Listen(view->GameField().SpellFieldFigure(), &SpellFieldFigure::OnPointerUp,
         {this, &Mediator::HandleOnPointerUpOnSpellFieldFigure});
  // Comes last, so whatever the controller does in answer finds the animations and listeners in
  // place.
  Controller()->NotifyShowViewProcessComplete();
}

void AbstractCombatViewMediator::ResetView(const Ref<AbstractCombatView>& view) {
  // The routine started in HandleInitEvent is stopped first, before the things of this view are
  // taken apart.
  if (const auto watch = std::exchange(_watch, {})) {
    watch->Stop();
  }
  // The list takes over both animations before the loop begins, so both fields are already empty
  // when the first one is stopped.
  for (const auto& animation :
       {std::exchange(_spellsAnimation, {}), std::exchange(_combatEventsAnimation, {})}) {
    if (animation) {
      animation->Stop();
      animation->Dispose();
    }
  }
  // It is seen until its scene has gone, and nobody hears it any more.
  if (view->IsAlive()) {
    view->GameField().SetIsInteractive(false);
  }
}

// Fills the view from the model: music, field, spells and the fighters' entrance. The view must be
// set by now, as it is used without a test.
void AbstractCombatViewMediator::HandleInitEvent() {
  const auto view = View();
  const auto model = Model();
  DefineStonesSkins();
  PlaySound(Sounds::COMBAT_START);
  if (const auto audio = Dependencies()->Audio) {
    audio->PlayMusic(model->GetPlayList());
  }
  view->GameField().InitField(model->FieldData, Dependencies()->Settings->Settings(),
                              GameFieldGamesData::GetAnimationTimeByFieldChangeType(protocol::combat::SWAP));
  view->SpellsDisplay().SetCount(model->SpellSlotsCount());
  for (const auto& spell : model->MySpells()) {
    // Hidden spells and artifacts get no button. The slot count above comes from the model and
    // doesn't depend on how many buttons this loop adds.
    if (spell->Visible() && !spell->Artifact()) {
      view->AddSpell(spell);
    }
  }
  LoadAnimations();
  AddGameProcessEventsHandlers();
  // Cleared before the callback is handed over, so one that runs at once isn't overwritten. The
  // callback holds a reference, which keeps the mediator alive until the cover lets go of it.
  _isSeen = false;
  FightCover::WhenParted([self = Ref<AbstractCombatViewMediator>(this)] { self->_isSeen = true; });
  _watch = Routine::Start(WatchField());
  for (const auto& player : model->Players()) {
    if (const auto playerView = PlayerView(player)) {
      playerView->Play(FighterMove::APPEAR);
    }
  }
}

// Kept apart from SetupEvents because these handlers reach for the view and its spell buttons,
// which aren't there during the wait.
void AbstractCombatViewMediator::AddGameProcessEventsHandlers() {
  using Mediator = AbstractCombatViewMediator;
  const auto events = Events();
  Listen(events, &CombatEvents::SpellUsed, {this, &Mediator::HandleSpellUsedEvent});
  Listen(events, &CombatEvents::SpellApplied, {this, &Mediator::HandleSpellAppliedEvent});
  Listen(events, &CombatEvents::CooldownChanged, {this, &Mediator::HandleCooldownChangedEvent});
  Listen(events, &CombatEvents::SelectedSpellChanged, {this, &Mediator::HandleSelectedSpellChangedEvent});
  Listen(events, &CombatEvents::CombatGameEvents, {this, &Mediator::HandleCombatEventsEvent});
  Listen(events, &CombatEvents::CombatGameEventsFinish, {this, &Mediator::HandleFieldInteraction});
  Listen(events, &CombatEvents::SkillsWorkedEvents, {this, &Mediator::HandleSkillWorkedEvent});
  Listen(events, &CombatEvents::UserBalanceChanged, {this, &Mediator::ValidateUserBalance});
  Listen(events, &CombatEvents::UserSkillsChanged, {this, &Mediator::HandleUserSkillsChangedEvent});
  Listen(events, &CombatEvents::EffectsChanged, {this, &Mediator::HandleEffectsChangedEvent});
  Listen(events, &CombatEvents::SwitchTurn, {this, &Mediator::HandleSwitchTurnEvent});
  Listen(events, &CombatEvents::DisplayHintEvent, {this, &Mediator::HandleDisplayHintEvent});
  Listen(events, &CombatEvents::SwapStonesError, {this, &Mediator::HandleSwapStonesErrorEvent});
}

// Turns.

void AbstractCombatViewMediator::HandleSwitchTurnEvent(TurnStates state) {
  const auto view = View();
  // The timeout is divided by 1000 as a float, so 1500 gives 1.5 and not 1.
  view->TurnStatePointer().SetTurnState(state, static_cast<float>(Model()->CurrentTurn->timeout()) / 1000);
  // The field is darkened in every state but MY_TURN, not just in the opponent's turn.
  view->GameField().SetFieldBlackoutVisible(state != protocol::combat::MY_TURN);
  view->HideHint();
  HandleFieldInteraction();
  view->GameField().StopHandlePlayerInput();
  // Whether a spell can be used may change with the turn, so every button is asked again.
  for (const auto& button : view->Spells()) {
    button->UpdateEnabled();
  }
}

// What happens to the fighters.

void AbstractCombatViewMediator::HandleUserSkillsChangedEvent(const CombatEvents::Players& players) {
  // Brings views, sounds and motions in line with the deltas stored in each changed player. The
  // Last values choose sound and motion, while either Last or Total is enough to refresh a bar.
  for (const auto& player : players) {
    // The spell buttons belong to the player on this device, so other fighters' changes leave them
    // alone. This comes before the test for a view and so doesn't depend on one.
    if (player == Model()->MyPlayer()) {
      for (const auto& button : View()->Spells()) {
        button->ValidateManaPrice();
        button->UpdateEnabled();
      }
    }
    const auto view = PlayerView(player);
    if (!view) {
      continue;
    }
    view->UpdateUserSkill(UserSkillsIndexes::UNKNOWN);
    // The pet is looked up only if the extra health changed and the player has one; otherwise the
    // empty reference skips the update.
    if (const auto pet =
            player->LastExtraHealthDelta != 0 && player->Pet() ? view->TryGetPet() : Ref<IPetView>()) {
      pet->UpdateHealth(PET_DELAY);
    }
    // With a last delta of 0 and a total of -20 the bar is still refreshed, but without the
    // healing sound or the hit. With -20 as the last delta, the hit is played too.
    if (player->LastHealthDelta != 0 || player->TotalHealthDelta != 0) {
      if (player->LastHealthDelta > 0) {
        PlaySound(Sounds::ADD_HEALTH);
      }
      view->UpdateUserSkill(UserSkillsIndexes::CURRENT_HEALTH_SKILL);
    }
    if (player->LastHealthDelta < 0) {
      view->Play(FighterMove::HIT);
    }
    // Works like health, except that a loss of mana plays no motion.
    if (player->LastManaDelta != 0 || player->TotalManaDelta != 0) {
      if (player->LastManaDelta > 0) {
        PlaySound(Sounds::ADD_MANA);
      }
      view->UpdateUserSkill(UserSkillsIndexes::CURRENT_MANA_SKILL);
    }
  }
}

void AbstractCombatViewMediator::HandleEffectsChangedEvent(const CombatEvents::Players& players) {
  for (const auto& player : players) {
    if (const auto view = PlayerView(player)) {
      view->UpdateLongEffects();
    }
  }
}

// Every spell button is refreshed whoever the player is, while the balance is redrawn only in that
// player's own view.
void AbstractCombatViewMediator::ValidateUserBalance(const Ref<CombatPlayer>& player) {
  for (const auto& button : View()->Spells()) {
    button->UpdateUserBalanceChanged();
  }
  if (const auto view = PlayerView(player)) {
    view->UpdateBalance();
  }
}
