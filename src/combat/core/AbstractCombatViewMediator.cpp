#include "combat/core/AbstractCombatViewMediator.h"

#include <algorithm>

#include "app/SceneAppManager.h"
#include "combat/animations/CombatAnimation.h"
#include "combat/core/FieldChange.h"
#include "combat/panels/SpellFieldFigure.h"
#include "combat/scene/FightCover.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/player/UserSettings.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictWrappers.h"
#include "data/tables/IDictProvider.h"
#include "engine/Log.h"
#include "engine/Rounding.h"
#include "engine/scene/FromText.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "framework/time/BackTime.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/DicProfile.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/Names.h"
#include "session/audio/IGameAudio.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/ICombatGemsAssetsPrefetch.h"
#include "session/managers/InventoryManager.h"
#include "ui/elements/IndexButtonBasic.h"
#include "ui/windows/PopupController.h"

using protocol::combat::FieldChangedTypes;
using protocol::combat::TurnStates;

namespace {

constexpr float CELL_SIZE = 88;
constexpr int32_t SORTING_ORDER = 100;
/// How long an event without an animation is seen.
constexpr float TEXT_SECONDS = 1.5f;
/// The pet's health follows its owner's.
constexpr float PET_DELAY = 1.5f;

float SwapDuration() { return GameFieldGamesData::GetAnimationTimeByFieldChangeType(protocol::combat::SWAP); }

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
  const Ref<Object> alive(this);
  CloseAwaitCombatWindow();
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

Ref<ICombatPLayerView> AbstractCombatViewMediator::PlayerView(const Ref<CombatPlayer>& player) const {
  try {
    return player ? View()->GetPlayer(player) : Ref<ICombatPLayerView>();
  } catch (const std::exception& exception) {
    Debug::LogWarning("{0}", exception.what());
    return {};
  }
}

// From the wait to the field.

void AbstractCombatViewMediator::SetupEvents(const Ref<CombatEvents>& events) {
  using Mediator = AbstractCombatViewMediator;
  Listen(events, &CombatEvents::RequestPrepareView, {this, &Mediator::HandleRequestViewEvent});
  Listen(events, &CombatEvents::InitEvent, {this, &Mediator::HandleInitEvent});
  Listen(events, &CombatEvents::StartAwaitCombat, {this, &Mediator::HandleStartAwaitCombatEvent});
  Listen(events, &CombatEvents::FinishAwaitCombat, {this, &Mediator::CloseAwaitCombatWindow});
  Listen(events, &CombatEvents::CombatTerminatedEvent, {this, &Mediator::HandleCombatTerminatedEvent});
}

void AbstractCombatViewMediator::HandleStartAwaitCombatEvent(const Ref<BackTime>& backTime) {
  if (const auto audio = Dependencies()->Audio) {
    audio->StopMusic();
  }
  _combatWaitingWindow = ShowAwaitCombatWindow(backTime);
}

Ref<CombatWaitingWindowComponent> AbstractCombatViewMediator::ShowAwaitCombatWindow(
    const Ref<BackTime>& backTime) {
  const auto& user = Dependencies()->LoggedUser;
  const auto apr = user && user->Apr() ? user->Apr()->Data() : nullptr;
  return Dependencies()->PopupController->Show<CombatWaitingWindowComponent>(Make<CombatWaitingWindowArgs>(
      backTime, Dependencies()->Audio, apr ? AprDicExt::Get1024AssetId(*apr) : ""));
}

void AbstractCombatViewMediator::CloseAwaitCombatWindow() {
  if (const auto window = std::exchange(_combatWaitingWindow, {}); window && window->IsAlive()) {
    window->Close(WindowCloseReason::unknown);
  }
}

void AbstractCombatViewMediator::HandleRequestViewEvent() {
  auto& scenes = SceneAppManager::Instance();
  Model()->AreScenesUnloaded = true;
  FightCover::Close(Dependencies()->CombatWrapper);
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
  _animationCounter = Make<CombatAnimationCounter>();
  if (Dependencies()->Settings->Settings()->CombatSpellAnimationsEnabled) {
    const Ref<SceneObject> container(&view->ScreenAnimationContainer());
    _spellsAnimation = Make<CombatAnimation>(_animationCounter, container, SORTING_ORDER);
    _combatEventsAnimation = Make<CombatAnimation>(_animationCounter, container, SORTING_ORDER);
  } else {
    _spellsAnimation = Make<EmptyCombatAnimation>();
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
  Controller()->NotifyShowViewProcessComplete();
}

void AbstractCombatViewMediator::ResetView(const Ref<AbstractCombatView>& view) {
  if (const auto watch = std::exchange(_watch, {})) {
    watch->Stop();
  }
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

void AbstractCombatViewMediator::HandleInitEvent() {
  const auto view = View();
  const auto model = Model();
  DefineStonesSkins();
  PlaySound(Sounds::COMBAT_START);
  if (const auto audio = Dependencies()->Audio) {
    audio->PlayMusic(model->GetPlayList());
  }
  view->GameField().InitField(model->FieldData, Dependencies()->Settings->Settings(), SwapDuration());
  view->SpellsDisplay().SetCount(model->SpellSlotsCount());
  for (const auto& spell : model->MyPlayer()->Spells()) {
    if (spell->Visible() && !spell->Artifact()) {
      view->AddSpell(spell);
    }
  }
  LoadAnimations();
  AddGameProcessEventsHandlers();
  _isSeen = false;
  FightCover::WhenParted([self = Ref<AbstractCombatViewMediator>(this)] { self->_isSeen = true; });
  _watch = Routine::Start(WatchField());
  for (const auto& player : model->Players()) {
    if (const auto playerView = PlayerView(player)) {
      playerView->Play(FighterMove::APPEAR);
    }
  }
}

void AbstractCombatViewMediator::LoadAnimations() {
  const auto load = [this](const Ref<ICombatAnimation>& animation, const std::string& asset) {
    const std::string path = asset.empty() ? "" : Dependencies()->AssetProvider->GetAssetPath(asset);
    if (!path.empty()) {
      animation->Load(path);
    }
  };
  for (const auto& player : Model()->Players()) {
    for (const auto& spell : player->Spells()) {
      load(_spellsAnimation, spell->AnimationAssetId());
    }
  }
  const Dicts dicts = Dependencies()->DictProvider->D();
  for (const auto& row : dicts->combat_events()) {
    load(_combatEventsAnimation, Model()->GetCombatEvent(row.event_id())->AnimationAssetId());
  }
}

void AbstractCombatViewMediator::DefineStonesSkins() {
  const auto prefetch = Dependencies()->AssetsPrefetch;
  const auto gems = Model()->GetGameFieldGemSetDic();
  const auto atlas = prefetch && gems ? prefetch->TryGetGemsSpriteAtlas(gems->set_id()) : Ref<SpriteAtlas>();
  if (!atlas) {
    return;
  }
  StoneSkinProvider& skin = View()->GameField().StoneSkin();
  skin.SetAtlas(atlas);
  View()->SetVFXThemeSkin(atlas->Find("theme"), atlas->Find("theme_glow"));
  for (const auto& gem : gems->gems()) {
    if (const auto color = detail::FromText<Color>::Read(gem.html_color())) {
      skin.AddColor(static_cast<protocol::combat::StonesTypes>(gem.gem_id()), *color);
    }
  }
}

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
  Listen(events, &CombatEvents::SwapStonesError, {this, &Mediator::HandleSwapStonesErrorEvent});
}

// The field.

Task<> AbstractCombatViewMediator::WatchField() {
  for (;;) {
    co_await NextFrame();
    Guarded([&] { HandleFieldInteraction(); });
  }
}

void AbstractCombatViewMediator::HandleFieldInteraction() {
  View()->GameField().SetIsInteractive(_isSeen && Controller()->IsFieldOpen());
}

void AbstractCombatViewMediator::HandleCombatEventsEvent(const Ref<CombatFieldChangesConvItem>& item) {
  GameFieldComponent& field = View()->GameField();
  field.SetIsInteractive(false);
  switch (item->ChangeType) {
    case protocol::combat::DESTROY:
      field.StopHandlePlayerInput();
      ShowDestroy(item->Change);
      break;
    case protocol::combat::ADD:
      ShowAdd(*item);
      break;
    case protocol::combat::CLEAR:
      ShowClear(item->Duration);
      break;
    case protocol::combat::GAME_OVER:
      ShowGameOver();
      break;
    case protocol::combat::SWAP:
      field.ShowSwapStones(item->Swap->src().x(), item->Swap->src().y(), item->Swap->dst().x(),
                           item->Swap->dst().y(), item->Duration);
      break;
    default:
      break;
  }
}

void AbstractCombatViewMediator::ShowDestroy(const Ref<IFieldChange>& change) {
  const auto view = View();
  std::vector<Ref<StoneComponent>> stones;
  for (const auto& cell : change->Points()) {
    const auto& at = cell.coordinate();
    if (const auto stone = view->GameField().TryGetStoneComponentByCoords(at.x(), at.y())) {
      stones.push_back(stone);
    }
  }
  if (stones.empty()) {
    Debug::LogWarning("None of the {0} destroyed stones is in the field", change->Points().size());
    return;
  }
  PlaySound(Sounds::STONE_COLLAPSE);
  if (const auto userId = change->UserId()) {
    const auto player = Model()->TryGetPlayer(*userId);
    const bool isMine = player && player == Model()->MyPlayer();
    const bool hasSkulls = std::ranges::any_of(
        stones, [](const auto& stone) { return stone->StoneType() == protocol::combat::SKULL; });
    if (const auto playerView = hasSkulls ? PlayerView(player) : Ref<ICombatPLayerView>()) {
      playerView->Play(FighterMove::STRIKE);
    }
    if (Dependencies()->Settings->Settings()->CombatAnimationsEnabled) {
      if (const auto effect = view->TryGetVFX(stones, isMine)) {
        Routine::Start(PlayVfx(effect, isMine));
      }
    }
  }
  // Nothing else begins before the last stone has fallen.
  Controller()->PauseConv();
  Routine::Start(PlayDestroy(std::move(stones)));
}

Task<> AbstractCombatViewMediator::PlayDestroy(std::vector<Ref<StoneComponent>> stones) {
  try {
    co_await View()->GameField().ShowDestroyStones(std::move(stones), GameFieldGamesData::DESTROY_DURATION,
                                                   GameFieldGamesData::SHIFT_AFTER_DESTROY_DURATION);
  } catch (...) {
    Log::Exception(std::current_exception());
  }
  Controller()->TryPlayConv(true);
}

Task<> AbstractCombatViewMediator::PlayVfx(Ref<ICombatAnimationContent> effect, bool isMine) {
  effect->Show();
  co_await NextFrame();
  if (_isDisposed) {
    effect->Hide();
  } else {
    effect->Play(isMine);
  }
}

void AbstractCombatViewMediator::ShowAdd(const CombatFieldChangesConvItem& item) {
  const auto& cells = item.Change->Points();
  GameFieldComponent& field = View()->GameField();
  if (std::exchange(Model()->IsFieldCleared, false)) {
    field.ShowAddStonesFromCenter(cells, item.Duration);
  } else {
    field.ShowAddStones(cells, item.Duration);
  }
  if (!cells.empty()) {
    PlaySound(Sounds::DROP_STONES);
  }
}

void AbstractCombatViewMediator::ShowClear(float duration) {
  ShowCombatEvent(protocol::combat::CLEAR_FEILD, Model()->IsMyTurn());
  View()->GameField().ShowClearFieldToCenter(duration);
  PlaySound(Sounds::NO_TURNS);
  Model()->IsFieldCleared = true;
}

void AbstractCombatViewMediator::ShowGameOver() {
  if (_animationCounter->Value() > 0) {
    // The end comes again when they are over.
    Debug::Log("GAME_OVER Waite Complete Animations: {0}", _animationCounter->Value());
    return;
  }
  View()->TurnStatePointer().Stop();
  ++Model()->HandleGameOverCount;
  HandleGameOver();
}

void AbstractCombatViewMediator::HandleSwapEvent(const Ref<StoneComponent>& from,
                                                 const Ref<StoneComponent>& to) {
  PlaySound(Sounds::STONE_SWAP);
  Controller()->Swap(from->Col(), from->Row(), to->Col(), to->Row());
  HandleFieldInteraction();
}

void AbstractCombatViewMediator::HandleSwapStonesErrorEvent(int32_t fromColumn, int32_t fromRow,
                                                            int32_t toColumn, int32_t toRow) {
  PlaySound(Sounds::STONE_SWAP_NOT);
  View()->GameField().ShowSwapStones(fromColumn, fromRow, toColumn, toRow, SwapDuration());
  HandleFieldInteraction();
}

// Turns.

void AbstractCombatViewMediator::HandleSwitchTurnEvent(TurnStates state) {
  const auto view = View();
  view->TurnStatePointer().SetTurnState(state, static_cast<float>(Model()->CurrentTurn->timeout()) / 1000);
  view->GameField().SetFieldBlackoutVisible(state != protocol::combat::MY_TURN);
  view->HideHint();
  HandleFieldInteraction();
  view->GameField().StopHandlePlayerInput();
  for (const auto& button : view->Spells()) {
    button->UpdateEnabled();
  }
}

void AbstractCombatViewMediator::HandleTurnStateTimeOutEvent() {
  if (!Model()->GameOver || _animationCounter->Value() == 0) {
    return;
  }
  // The result waits no longer than the turn would have taken.
  for (const auto& animation : {_spellsAnimation, _combatEventsAnimation}) {
    animation->Stop();
    animation->Reset();
  }
  _animationCounter->Reset();
  Controller()->NotifyTurnTimeout();
}

// Spells.

void AbstractCombatViewMediator::HandleOnSpellClickEvent(const Ref<CombatSpellData>& spell) {
  if (spell->IsForceEffect()) {
    Controller()->SpellCalled({.Spell = spell});
    Controller()->SelectSpell({});
  } else {
    Controller()->SelectSpell(spell);
  }
}

void AbstractCombatViewMediator::HandleSelectedSpellChangedEvent(const Ref<CombatSpellData>& before,
                                                                 const Ref<CombatSpellData>& now) {
  for (const auto& spell : {now, before}) {
    if (const auto button = spell ? View()->GetSpell(spell) : Ref<CombatSpellButton>()) {
      button->UpdateSelected();
    }
  }
  HandleSelectedSpell(now);
  HandleFieldInteraction();
}

void AbstractCombatViewMediator::HandleSelectedSpell(const Ref<CombatSpellData>& spell) {
  GameFieldComponent& field = View()->GameField();
  SpellFieldFigure& figure = field.SpellFieldFigure();
  const bool isForField = spell && spell->IsFieldBehaviorType();
  field.SetEnableFollowFieldEffectFigureOnPointer(isForField);
  if (!isForField) {
    figure.SetSpell({});
    return;
  }
  const auto middle = [](uint32_t size) { return static_cast<float>(size / 2) * CELL_SIZE; };
  figure.GetObject().SetLocalPosition(
      {middle(Model()->FieldData.XSize), middle(Model()->FieldData.YSize), 0});
  View()->HideHint();
  figure.SetSpell(spell);
}

void AbstractCombatViewMediator::HandleOnPointerUpOnSpellFieldFigure() {
  const auto spell = Model()->CurrentSelectedSpell;
  if (!spell || !spell->IsFieldBehaviorType()) {
    return;
  }
  const auto cell = [](float at) { return ToWhole<int32_t>(RoundToEven(at / CELL_SIZE)); };
  const Vector3 at = View()->GameField().SpellFieldFigure().GetObject().LocalPosition();
  Controller()->SpellCalled({.Spell = spell, .srcX = cell(at.x), .srcY = cell(at.y)});
}

void AbstractCombatViewMediator::HandleSpellUsedEvent(const Ref<CombatSpellData>& spell) {
  if (const auto button = View()->GetSpell(spell)) {
    button->UpdateStrobe();
    button->UpdateCount();
  }
}

void AbstractCombatViewMediator::HandleCooldownChangedEvent(const std::vector<Ref<CombatSpellData>>& spells) {
  bool isReady = false;
  for (const auto& spell : spells) {
    spell->StrodeFlag = spell->ExitFromCooldownFlag();
    isReady = isReady || spell->StrodeFlag;
    if (const auto button = View()->GetSpell(spell); button && button->Data() == spell) {
      button->UpdateCooldown();
      button->UpdateEnabled();
      if (spell->StrodeFlag) {
        button->UpdateStrobe();
      }
    }
  }
  if (isReady) {
    PlaySound(Sounds::SPELL_AFTER_COOL_DOWN);
  }
}

void AbstractCombatViewMediator::HandleSpellAppliedEvent(const Ref<CombatPlayer>& owner,
                                                         const Ref<CombatSpellData>& spell,
                                                         const CombatEvents::Players&) {
  if (const auto playerView = PlayerView(owner)) {
    playerView->Play(FighterMove::CAST);
  }
  if (const std::string asset = spell->AnimationAssetId(); !asset.empty()) {
    if (const std::string path = Dependencies()->AssetProvider->GetAssetPath(asset); !path.empty()) {
      _spellsAnimation->Append(path, owner == Model()->MyPlayer());
    }
  }
}

// What happens to the fighters.

void AbstractCombatViewMediator::HandleSkillWorkedEvent(
    const Shared<protocol::combat::ProtoCombatEventsEvt>& message) {
  const TurnStates state = Model()->GetTurnState(Model()->CurrentTurn->user_id());
  const bool isLeft = state == protocol::combat::LEFT_PLAYER || state == protocol::combat::MY_TURN;
  for (const auto& event : message->events()) {
    ShowCombatEvent(event.event_id(), isLeft);
  }
}

void AbstractCombatViewMediator::ShowCombatEvent(int32_t eventId, bool isLeft) {
  const auto event = Model()->GetCombatEvent(eventId);
  if (!event) {
    return;
  }
  const std::string path = Dependencies()->AssetProvider->GetAssetPath(event->AnimationAssetId());
  auto token = Make<ICombatAnimation::LoadToken>();
  if (path.empty()) {
    token->Run();
    token->Complete(Make<EmptyContent>(TEXT_SECONDS));
  } else {
    token = _combatEventsAnimation->Load(path);
  }
  token->AddResultHandler({this, &AbstractCombatViewMediator::HandleCombatEventLoaded, event, isLeft});
}

void AbstractCombatViewMediator::HandleCombatEventLoaded(ICombatAnimation::LoadToken& token,
                                                         const Ref<CombatEventData>& event, bool isLeft) {
  if (token.Status() != OpTokenStatus::COMPLETE || !_combatEventsAnimation) {
    return;
  }
  const auto sound =
      Dependencies()->AssetProvider->GetAsset(CombatEventDicExt::GetSoundAssetId(*event->EventDic));
  _combatEventsAnimation->Append(
      Make<CombatAnimationContentDecorator>(Dependencies()->Audio, token.Result(),
                                            CombatEventDicExt::GetText(*event->EventDic),
                                            Ref<CombatEventsToast>(&View()->EventsToast()), sound),
      isLeft);
}

void AbstractCombatViewMediator::HandleUserSkillsChangedEvent(const CombatEvents::Players& players) {
  for (const auto& player : players) {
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
    if (const auto pet =
            player->LastExtraHealthDelta != 0 && player->Pet() ? view->TryGetPet() : Ref<IPetView>()) {
      pet->UpdateHealth(PET_DELAY);
    }
    if (player->LastHealthDelta != 0 || player->TotalHealthDelta != 0) {
      if (player->LastHealthDelta > 0) {
        PlaySound(Sounds::ADD_HEALTH);
      }
      view->UpdateUserSkill(UserSkillsIndexes::CURRENT_HEALTH_SKILL);
    }
    if (player->LastHealthDelta < 0) {
      view->Play(FighterMove::HIT);
    }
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

void AbstractCombatViewMediator::ValidateUserBalance(const Ref<CombatPlayer>& player) {
  for (const auto& button : View()->Spells()) {
    button->UpdateUserBalanceChanged();
  }
  if (const auto view = PlayerView(player)) {
    view->UpdateBalance();
  }
}

// The result.

void AbstractCombatViewMediator::HandleGameOver() {
  View()->ShowGameOver(Model(), Model()->GameOver, {this, &AbstractCombatViewMediator::HandleGameOverShown});
}

void AbstractCombatViewMediator::HandleGameOverShown(const GameOverViewRef& gameOverView) {
  using Mediator = AbstractCombatViewMediator;
  // The fight may have been left while the screen grew dark.
  if (_isDisposed) {
    return;
  }
  Listen(gameOverView, &CombatGameOverView::CloseRequestEvent,
         {this, &Mediator::HandleGameOverWindowCloseRequestEvent});
  Listen(gameOverView, &CombatGameOverView::NextCombatRequestEvent,
         {this, &Mediator::HandleGameOverWindowNextCombatRequestEvent});
  Listen(gameOverView->ChestButton(), &IndexButtonBasic::ClickEvent,
         {this, &Mediator::ChestButtonClickedEvent});
  if (const auto audio = Dependencies()->Audio) {
    audio->StopMusic();
    audio->PlaySound(Model()->GameOver->IsWin ? Sounds::COMBAT_WIN : Sounds::COMBAT_LOSE);
  }
}

bool AbstractCombatViewMediator::CheckArtifactsInDrop() const {
  const auto drop = Dependencies()->ArtifactDrop;
  if (!drop || drop->GetDrop(protocol::main::DEFAULT_DROP).empty()) {
    return false;
  }
  Dependencies()->Game->Get<ArtifactDropManager>()->ShowForgotArtifactWindow(protocol::main::DEFAULT_DROP);
  return true;
}

bool AbstractCombatViewMediator::LeaveFor(const Callback<void()>& next) {
  const Ref<Object> alive(this);
  Dependencies()->CombatWrapper->Leave();
  if (next) {
    next();
  }
  return false;
}

bool AbstractCombatViewMediator::HandleGameOverWindowCloseRequestEvent(const GameOverViewRef&) {
  return CheckArtifactsInDrop() || LeaveFor(WayBack());
}

bool AbstractCombatViewMediator::HandleGameOverWindowNextCombatRequestEvent(const GameOverViewRef&) {
  return CheckArtifactsInDrop() || LeaveFor(NextCombat());
}

void AbstractCombatViewMediator::ChestButtonClickedEvent() {
  Dependencies()->Game->Get<InventoryManager>()->ShowChestWindow();
}
