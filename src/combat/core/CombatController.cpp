#include "combat/core/CombatController.h"

#include <algorithm>
#include <stdexcept>

#include "combat/core/FieldChange.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/IApp.h"
#include "framework/bus/CombatScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/time/BackTime.h"
#include "net/errors/CombatErrors.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicSettings.pb.h"
#include "protocol/LogText.h"
#include "protocol/ModCombat.pb.h"
#include "session/login/SilentServer.h"
#include "session/managers/IArtifactDrop.h"
#include "ui/windows/PopupController.h"

using namespace protocol::combat;
using ExpectedErrorsHandler::HandleErrorChain;

namespace {

Shared<protocol::Point> PointAt(int32_t column, int32_t row) {
  const auto point = std::make_shared<protocol::Point>();
  point->set_x(column);
  point->set_y(row);
  return Shared<protocol::Point>(point);
}

Ref<EffectData> MakeEffect(const Dicts& dicts, uint32_t effectId, protocol::dic::EffectLevelDic level) {
  auto row = DictExt::GetEffect(dicts, effectId);
  if (!row) {
    return {};
  }
  level.set_effect_id(effectId);
  return Make<EffectData>(std::move(row),
                          std::make_shared<const protocol::dic::EffectLevelDic>(std::move(level)));
}

}  // namespace

CombatController::CombatController(Ref<CombatModel> model, Ref<::CombatEvents> events,
                                   Ref<ICombatService> service)
    : AbstractController(std::move(model), std::move(events)), _service(std::move(service)) {}

CombatController::~CombatController() = default;

void CombatController::Dispose() {
  if (IsDisposed()) {
    return;
  }
  const Ref<Object> alive(this);
  // The base of all controllers only: that above it would empty this one.
  AbstractController<>::Dispose();
  _hearing.Clear();
  _awaitingJump.Clear();
  StopExpecting();
  if (_conveyor) {
    _conveyor->Dispose();
  }
  SelectSpell({});
}

void CombatController::Leave() { Model()->Dependencies()->CombatWrapper->Leave(); }
Callback<void()> CombatController::LeaveCallback() { return {this, &CombatController::Leave}; }

// How a fight begins.

void CombatController::HandleRun() {
  Listen(_service, &ICombatService::CombatTerminatedEvent, {this, &CombatController::HandleTerminated});
  if (const Ref<BackTime> await = Model()->AwaitCombatBackTime) {
    HandleAwait(await);
  } else {
    ExpectServer(SilentServer::PATIENCE);
    RequestFight();
  }
}

void CombatController::HandleStop() {
  HandleRewardsGot();
  RemoveCombatServiceEventsHandlers();
  _awaitingJump.Clear();
  if (_conveyor) {
    _conveyor->Stop();
  }
}

void CombatController::HandleFightRequested(uint64_t timeOutMilliseconds) {
  const auto await = Make<BackTime>(static_cast<float>(timeOutMilliseconds) / 1000);
  Model()->AwaitCombatBackTime = await;
  HandleAwait(await);
}

void CombatController::HandleAwait(const Ref<BackTime>& backTime) {
  if (const float seconds = backTime->Backtime(); seconds > 0) {
    ExpectServer(seconds + SilentServer::PATIENCE);
    StartAwaitJumpToCombatEvent();
    Events()->StartAwaitCombat(backTime);
  } else {
    PrepareView();
  }
}

void CombatController::StartAwaitJumpToCombatEvent() {
  if (!IsDisposed()) {
    Model()->IsAwaitingJump = true;
    _awaitingJump.Clear();
    _awaitingJump.Listen(_service, &ICombatService::JumpToCombatEvent,
                         {this, &CombatController::HandleJumpToCombat});
  }
}

void CombatController::HandleJumpToCombat() {
  // Several fights may wait, and only one is called.
  if (!Model()->Dependencies()->CombatWrapper->IsCurrent()) {
    return;
  }
  _awaitingJump.Clear();
  Model()->IsAwaitingJump = false;
  Events()->FinishAwaitCombat(Model());
  PrepareView();
}

void CombatController::PrepareView() {
  if (IsDisposed()) {
    return;
  }
  StopExpecting();
  Events()->RequestPrepareView();
  if (const auto popups = Model()->Dependencies()->PopupController) {
    popups->CloseAllForce();
  }
}

void CombatController::NotifyShowViewProcessComplete() {
  if (!IsDisposed()) {
    ExpectServer(SilentServer::PATIENCE);
    AddRequestToken(_service->JoinToCombat())
        ->AddResultHandler({this, &CombatController::HandleJoinToCombatService});
  }
}

void CombatController::ExpectServer(double seconds) {
  StopExpecting();
  // Without an application there is no line.
  if (!IsDisposed() && IApp::IsThere()) {
    _expecting = Routine::Start(AwaitServer(seconds));
  }
}

Task<> CombatController::AwaitServer(double seconds) {
  for (;;) {
    co_await RealSeconds(seconds);
    if (SilentServer::IsLineOpen()) {
      co_await SilentServer::Instance().BeginAnew();
    }
    seconds = SilentServer::PATIENCE;
  }
}

void CombatController::StopExpecting() {
  if (const auto expecting = std::exchange(_expecting, {})) {
    expecting->Stop();
    SilentServer::Instance().Forget();
  }
}

void CombatController::HandleJoinToCombatService(OpToken<>& token) {
  const auto& answer = dynamic_cast<AnswerToken<ProtoJoinToCombatAns>&>(token).Result();
  HandleJoined(answer->error_code(), answer->has_answer() ? Shared<protocol::combat::JoinToCombatInfo>(
                                                                answer, answer->mutable_answer())
                                                          : Shared<protocol::combat::JoinToCombatInfo>());
}

void CombatController::HandleJoined(int32_t errorCode,
                                    const Shared<protocol::combat::JoinToCombatInfo>& info) {
  StopExpecting();
  if (IsDisposed() || TryHandleJoinError(errorCode >= 0 && !info ? TECHNICAL : errorCode)) {
    return;
  }
  try {
    SetJoinToCombatInfo(info);
    if (!IsDisposed()) {
      ValidateInit();
    }
  } catch (...) {
    // Else the player stays before an empty screen.
    Leave();
    throw;
  }
}

bool CombatController::TryHandleJoinError(int32_t errorCode) {
  return HandleErrorChain(errorCode, ExpectedCombatErrors(LeaveCallback()));
}

void CombatController::SetJoinToCombatInfo(Shared<protocol::combat::JoinToCombatInfo> info) {
  Model()->SetJoinToCombatInfo(info);
  if (!Model()->MyPlayer()) {
    throw std::runtime_error("A fight without a fighter of the player's own");
  }
  if (info->has_cooldowns()) {
    HandleCoolDowns(info->cooldowns());
  }
  for (const auto& effects : info->player_effects()) {
    HandleEffects(effects);
  }
  HandleJoinToCombatInfoChanged();
}

void CombatController::HandleJoinToCombatInfoChanged() {
  EventBus::Instance().CombatScope->CombatStartedEvent.Publish(
      [&](auto& args) { args.CombatType = Model()->JoinToCombatInfo()->type(); });
}

void CombatController::ValidateInit() {
  if (IsInit()) {
    return;
  }
  AddCombatServiceEventsHandlers();
  _conveyor = Make<Conveyor>(Callback<void(const Ref<ConveyorItem>&)>(this, &CombatController::HandleItem),
                             Callback<void()>(this, &CombatController::HandleQueueEmpty));
  Hear(Model()->User(), &UserData::BalanceChangedEvent, {this, &CombatController::HandleBalanceChanged});
  SetIsInit(true);
  Events()->InitEvent();
  if (!IsDisposed()) {
    AddInitialField();
  }
  if (!IsDisposed()) {
    SwitchTurn(Model()->CurrentTurn->user_id());
  }
}

void CombatController::AddCombatServiceEventsHandlers() {
  Hear(_service, &ICombatService::SwitchTurnEvent, {this, &CombatController::HandleSwitchTurn});
  Hear(_service, &ICombatService::CombatCompleteEvent, {this, &CombatController::HandleGameOver});
  Hear(_service, &ICombatService::FieldChangedEvent, {this, &CombatController::HandleFieldChanged});
  Hear(_service, &ICombatService::PlayersActionEvent, {this, &CombatController::HandlePlayersAction});
  Hear(_service, &ICombatService::CombatEventsEvent, {this, &CombatController::HandleCombatEvents});
  Hear(_service, &ICombatService::ShowHintEvent, {this, &CombatController::HandleShowHintServiceEvent});
  Hear(_service, &ICombatService::EffectsChangedEvent, {this, &CombatController::HandleEffectsChanged});
  Hear(_service, &ICombatService::SkillsChangedEvent, {this, &CombatController::HandleSkillsChanged});
  Hear(_service, &ICombatService::CooldownChangedEvent, {this, &CombatController::HandleCooldownChanged});
  Hear(_service, &ICombatService::SpellAppliedEvent, {this, &CombatController::HandleSpellApplied});
  Hear(_service, &ICombatService::ChatEventEvent, {this, &CombatController::HandleChatServiceEvent});
}

void CombatController::AddInitialField() {
  const auto& stones = Model()->JoinToCombatInfo()->field().stones();
  const int rows = static_cast<int>(Model()->FieldData.YSize);
  const int count = std::min(stones.size(), rows * static_cast<int>(Model()->FieldData.XSize));
  const auto message = std::make_shared<ProtoFieldChangedEvt>();
  message->set_type(ADD);
  for (int i = 0; i < count; ++i) {
    auto& cell = *message->add_points();
    cell.set_stone_id(static_cast<StonesTypes>(stones[i]));
    cell.mutable_coordinate()->set_x(i / rows);
    cell.mutable_coordinate()->set_y(i % rows);
  }
  AddFieldChange({Make<FieldChange>(Shared<ProtoFieldChangedEvt>(message))});
}

// What the server tells.

void CombatController::HandleSwitchTurn(const Shared<ProtoSwitchTurnEvt>& message) {
  Model()->CurrentTurn = message;
  Model()->IsAwaitSwapStonesResponse = false;
  Model()->IsAwaitFieldSpell = false;
  SwitchTurn(message->user_id());
}

void CombatController::SwitchTurn(uint64_t userId) {
  const bool enabled = Model()->GetSpellsEnabled(userId);
  for (const auto& spell : Model()->MyPlayer()->Spells()) {
    spell->Enabled = enabled;
  }
  SelectSpell({});
  Events()->SwitchTurn(Model()->GetTurnState(userId));
}

void CombatController::HandleFieldChanged(const Shared<ProtoFieldChangedEvt>& message) {
  AddFieldChange({Make<FieldChange>(message)});
}

void CombatController::AddFieldChange(const std::vector<Ref<IFieldChange>>& changes) {
  TakeSwapBack();
  Model()->IsAwaitFieldSpell = false;
  for (const auto& change : changes) {
    const FieldChangedTypes type = change->ChangeType();
    const auto item = Make<CombatFieldChangesConvItem>(type);
    item->Change = change;
    item->Duration = GameFieldGamesData::GetAnimationTimeByFieldChangeType(type);
    item->Delay = Model()->IsFieldCleared
                      ? GameFieldGamesData::GetAnimationTimeByFieldChangeType(protocol::combat::CLEAR)
                      : GameFieldGamesData::GetAnimationDelayByFieldChangeType(type);
    _conveyor->Append(item);
  }
  TryPlayConv(false);
}

void CombatController::HandlePlayersAction(const Shared<ProtoPlayerActionEvt>& message) {
  if (message->action_id() == SWAP_STONES && IsOtherPlayer(*message)) {
    TakeSwapBack();
    AppendSwap(message->src().x(), message->src().y(), message->dst().x(), message->dst().y());
  }
}

bool CombatController::IsOtherPlayer(const ProtoPlayerActionEvt& action) const {
  return action.user_id() != Model()->MyPlayer()->UserId();
}

Shared<ProtoPlayerActionEvt> CombatController::AppendSwap(int32_t fromColumn, int32_t fromRow,
                                                          int32_t toColumn, int32_t toRow) {
  const auto swap = std::make_shared<ProtoPlayerActionEvt>();
  *swap->mutable_src() = *PointAt(fromColumn, fromRow);
  *swap->mutable_dst() = *PointAt(toColumn, toRow);
  const auto item = Make<CombatFieldChangesConvItem>(SWAP);
  item->Swap = Shared<ProtoPlayerActionEvt>(swap);
  item->Duration = GameFieldGamesData::GetAnimationTimeByFieldChangeType(SWAP);
  _conveyor->Append(item);
  TryPlayConv(false);
  return item->Swap;
}

void CombatController::HandleCombatEvents(const Shared<ProtoCombatEventsEvt>& message) {
  Events()->SkillsWorkedEvents(message);
}

void CombatController::HandleShowHintServiceEvent(const Shared<ProtoShowHintEvt>& message) {
  Events()->DisplayHintEvent(message);
}

void CombatController::HandleEffectsChanged(const Shared<ProtoEffectsChangedEvt>& message) {
  if (const auto player = HandleEffects(*message)) {
    Events()->EffectsChanged({player});
  }
}

Ref<CombatPlayer> CombatController::HandleEffects(const ProtoEffectsChangedEvt& message) {
  const auto player = Model()->TryGetPlayer(message.user_id());
  if (!player) {
    return {};
  }
  player->CurrentLongEffects.clear();
  for (const auto& item : message.items()) {
    protocol::dic::EffectLevelDic level;
    level.set_level(static_cast<uint32_t>(item.level()));
    *level.mutable_effect_skills() = item.effect_skills();
    *level.mutable_user_skills() = item.total_caster_modifiers();
    const auto effect = MakeEffect(Model()->Dependencies()->DictProvider->D(), item.id(), std::move(level));
    if (!effect) {
      continue;
    }
    effect->LeftTurns = item.left_turns();
    effect->SetTimeLeft(item.left_time() / 1000);
    effect->OwnerUserId = player->UserId();
    effect->CurrentStackSize = item.stack_size();
    effect->Mods = Model()->ArtifactModifiers(player->UserId(), item.spellkey().spell_id(), item.id());
    player->CurrentLongEffects.push_back(effect);
  }
  return player;
}

void CombatController::HandleSkillsChanged(const Shared<ProtoSkillsChangedEvt>& message) {
  SetSkillsChanges({message});
}

void CombatController::SetSkillsChanges(const SkillsChanges& changes) {
  const Dicts& dicts = Model()->Dependencies()->DictProvider->D();
  CombatPlayers players;
  for (const auto& change : changes) {
    const auto player = Model()->TryGetPlayer(change->user_id());
    if (!player) {
      continue;
    }
    player->SetPlayerSkills(change->skills());
    for (const auto& changed : change->spells_changed()) {
      const auto spell = player->TryGetSpell(changed.spell_key());
      if (!spell) {
        continue;
      }
      spell->Effects.clear();
      for (const auto& info : changed.effects()) {
        const auto row = DictExt::GetEffectLevelDic(dicts, info.effect_id(), spell->Level());
        protocol::dic::EffectLevelDic level;
        if (row) {
          level.set_level(row->level());
          *level.mutable_caster_skills_scaler() = row->caster_skills_scaler();
        }
        level.mutable_effect_skills()->Assign(info.effect_skills().begin(), info.effect_skills().end());
        *level.mutable_user_skills() = info.user_skills();
        if (const auto effect = MakeEffect(dicts, info.effect_id(), std::move(level))) {
          spell->Effects.push_back(effect);
        }
      }
    }
    players.push_back(player);
  }
  if (!players.empty()) {
    Events()->UserSkillsChanged(players);
  }
}

void CombatController::HandleCooldownChanged(const Shared<ProtoSpellCoolDownChangedEvt>& message) {
  Events()->CooldownChanged(HandleCoolDowns(*message));
}

std::vector<Ref<CombatSpellData>> CombatController::HandleCoolDowns(
    const ProtoSpellCoolDownChangedEvt& cooldowns) {
  const auto spells = Model()->MyPlayer()->Spells();
  for (const auto& spell : spells) {
    const auto found = std::ranges::find_if(
        cooldowns.items(), [&](const auto& item) { return spell->HasKey(item.spell_key()); });
    spell->SetCooldown(found == cooldowns.items().end() ? 0 : found->value());
  }
  return spells;
}

void CombatController::HandleSpellApplied(const Shared<ProtoSpellAppliedEvt>& message) {
  const auto caster = Model()->TryGetPlayer(message->owner_user_id());
  if (!caster) {
    return;
  }
  auto spell = caster->TryGetSpell(message->spell_key());
  if (!spell) {
    spell = Model()->TryGetEventSpell(message->spell_key());
    const std::string key = protocol::LogText(message->spell_key());
    if (!spell) {
      Debug::LogWarning("ProtoSpellAppliedEvt ALL SKIP: {0}", key);
      return;
    }
    Debug::LogWarning("ProtoSpellAppliedEvt Player SKIP: {0}", key);
  }
  CombatPlayers targets;
  for (const uint64_t id : message->targets_user_ids()) {
    if (const auto target = Model()->TryGetPlayer(id)) {
      targets.push_back(target);
    }
  }
  Events()->SpellApplied(caster, spell, targets);
}

void CombatController::HandleChatServiceEvent(const Shared<ProtoChatEvt>& message) {
  const auto sender = Model()->TryGetPlayer(message->user_id());
  if (!sender) {
    return;
  }
  // Phrases to choose from are sent by their keys.
  const auto phrase =
      DictExt::TryGetScriptsConstDic(Model()->Dependencies()->DictProvider->D(), message->msg());
  Events()->ChatEvent(sender, phrase ? phrase->value() : EscapeMarkup(message->msg()));
}

void CombatController::HandleBalanceChanged() {
  if (const auto player = Model()->TryGetPlayer(Model()->LoggedUser()->UserId())) {
    Events()->UserBalanceChanged(player);
  }
}

// What is played.

void CombatController::PauseConv() {
  if (_conveyor) {
    _conveyor->Pause();
  }
}

bool CombatController::TryPlayConv(bool force) {
  if (!_conveyor || IsDisposed() || (!force && _conveyor->IsPause())) {
    return false;
  }
  _conveyor->Play();
  return true;
}

void CombatController::HandleItem(const Ref<ConveyorItem>& item) {
  Events()->CombatGameEvents(As<CombatFieldChangesConvItem>(item));
}

void CombatController::HandleQueueEmpty() { Events()->CombatGameEventsFinish(); }

bool CombatController::IsShowing() const { return _conveyor && !_conveyor->IsIdle(); }

bool CombatController::IsFieldOpen() const {
  const auto model = Model();
  const auto spell = model->CurrentSelectedSpell;
  return IsInit() && !IsDisposed() && !model->GameOver && !model->IsAwaitSwapStonesResponse &&
         !model->IsAwaitFieldSpell && !(spell && spell->IsFieldBehaviorType()) && !IsShowing() &&
         model->IsMyTurn();
}

// What the player does.

void CombatController::Swap(int32_t fromColumn, int32_t fromRow, int32_t toColumn, int32_t toRow) {
  Model()->IsAwaitSwapStonesResponse = true;
  _openSwap = AppendSwap(fromColumn, fromRow, toColumn, toRow);
  Events()->SwapStonesRequest(toColumn, toRow, fromColumn, fromRow);
  if (IsDisposed()) {
    return;
  }
  AddRequestToken(
      _service->PlayerAction(SWAP_STONES, PointAt(fromColumn, fromRow), PointAt(toColumn, toRow), {}, {}))
      ->AddResultHandler({this, &CombatController::HandleSwapAnswer, fromColumn, fromRow, toColumn, toRow});
}

void CombatController::HandleSwapAnswer(AnswerToken<protocol::ProtoDefaultAns>& token, int32_t fromColumn,
                                        int32_t fromRow, int32_t toColumn, int32_t toRow) {
  if (token.Result()->error_code() < 0) {
    Model()->IsAwaitSwapStonesResponse = false;
    TakeSwapBack();
  } else if (!std::exchange(_openSwap, {})) {
    AppendSwap(fromColumn, fromRow, toColumn, toRow);
  }
}

void CombatController::TakeSwapBack() {
  if (const auto swap = std::exchange(_openSwap, {})) {
    AppendSwap(swap->dst().x(), swap->dst().y(), swap->src().x(), swap->src().y());
  }
}

void CombatController::SelectSpell(const Ref<CombatSpellData>& spell) {
  const Ref<CombatSpellData> before = Model()->CurrentSelectedSpell;
  const Ref<CombatSpellData> now = spell == before ? Ref<CombatSpellData>() : spell;
  if (now == before) {
    return;
  }
  Model()->CurrentSelectedSpell = now;
  if (before) {
    before->Selected = false;
  }
  if (now) {
    now->Selected = true;
  }
  Events()->SelectedSpellChanged(before, now);
}

void CombatController::SpellCalled(const SpellTarget& target) {
  const Ref<CombatSpellData> spell = target.Spell;
  if (std::exchange(spell->IsAwaited, true)) {
    // A quick second press is no second elixir.
    SelectSpell({});
    return;
  }
  std::vector<uint64_t> ids;
  for (const auto& player : target.Players) {
    ids.push_back(player->UserId());
  }
  Model()->IsAwaitFieldSpell = spell->IsFieldBehaviorType();
  const auto& info = spell->SpellCombatInfo();
  AddRequestToken(_service->PlayerAction(USE_SPELL, PointAt(target.srcX, target.srcY), {},
                                         Shared<protocol::SpellKey>(info, info->mutable_spell_key()), ids))
      ->AddResultHandler({this, &CombatController::HandleSpellAnswer, spell});
  SelectSpell({});
}

void CombatController::HandleSpellAnswer(AnswerToken<protocol::ProtoDefaultAns>& token,
                                         const Ref<CombatSpellData>& spell) {
  spell->IsAwaited = false;
  if (token.Result()->error_code() < 0) {
    Model()->IsAwaitFieldSpell = false;
    return;
  }
  if (spell->Artifact()) {
    --spell->Count;
  }
  spell->UseFlag = true;
  Events()->SpellUsed(spell);
}

// How it ends.

void CombatController::HandleTerminated(const Shared<ProtoCombatTerminatedEvt>& message) {
  Events()->CombatTerminatedEvent(message);
  Leave();
}

void CombatController::HandleGameOver(const Shared<ProtoCombatCompleteEvt>& message) {
  const auto gameOver = Make<GameOverData>();
  gameOver->IsWin = message->is_win();
  gameOver->OpponentId = message->opponent_id();
  gameOver->LoosePlayer =
      message->is_win() ? Model()->TryGetPlayer(message->opponent_id()) : Model()->MyPlayer();
  gameOver->CombatType = Model()->JoinToCombatInfo()->type();
  gameOver->PlayerProfit.Data = Shared<const PlayerProfit>(message, &message->drop());
  SetGameOver(gameOver);
}

void CombatController::SetGameOver(const Ref<GameOverData>& gameOver) {
  // A fight ends once, also if the server says it again.
  const bool isKnown = static_cast<bool>(Model()->GameOver);
  Model()->GameOver = gameOver;
  HandleSetDrop(*gameOver);
  TryAppendGameOverToCombatEvents();
  if (!isKnown) {
    HandleGameOverInfoChanged(*gameOver);
  }
}

void CombatController::HandleSetDrop(const GameOverData& gameOver) {
  const auto drop = Model()->Dependencies()->ArtifactDrop;
  const auto& profit = gameOver.PlayerProfit.Data;
  if (!drop || !profit) {
    return;
  }
  std::vector<Shared<protocol::ArtifactInfo>> items;
  for (const auto& item : profit->drop_items()) {
    items.push_back(Shared<protocol::ArtifactInfo>(std::make_shared<protocol::ArtifactInfo>(item)));
  }
  drop->SetDrop(protocol::main::DEFAULT_DROP, items);
}

void CombatController::HandleGameOverInfoChanged(const GameOverData& gameOver) {
  EventBus::Instance().CombatScope->CombatFinishedEvent.Publish([&](auto& args) {
    args.CombatType = gameOver.CombatType;
    args.OpponentId = gameOver.OpponentId;
    args.IsWin = gameOver.IsWin;
  });
}

bool CombatController::TryAppendGameOverToCombatEvents() {
  if (!_conveyor || IsDisposed() || !Model()->GameOver || Model()->HandleGameOverCount != 0) {
    return false;
  }
  const auto isGameOver = [](const auto& item) {
    return As<CombatFieldChangesConvItem>(item)->ChangeType == GAME_OVER;
  };
  if (std::ranges::any_of(_conveyor->Queue(), isGameOver)) {
    Debug::LogWarning("!!!!!!!!!!!APPEND GAME_OVER SKIP/ GAME_OVER_EXIST_IN_QUEUE!!!!!!!!!!");
    return false;
  }
  _conveyor->Append(Make<CombatFieldChangesConvItem>(GAME_OVER));
  TryPlayConv(false);
  return true;
}

void CombatController::HandleRewardsGot() {
  if (!Model()->GameOver || Model()->RewardsGotCount != 0) {
    return;
  }
  _service->RewardsGot();
  if (const auto drop = Model()->Dependencies()->ArtifactDrop) {
    drop->Remove(protocol::main::DEFAULT_DROP);
  }
  ++Model()->RewardsGotCount;
}
