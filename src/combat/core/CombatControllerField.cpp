#include <algorithm>

#include "combat/core/CombatController.h"
#include "combat/core/FieldChange.h"
#include "protocol/ModCombat.pb.h"

using namespace protocol::combat;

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
  const auto player = Model()->MyPlayer();
  return !player || action.user_id() != player->UserId();
}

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

void CombatController::TakeSwapBack() {
  if (const auto swap = std::exchange(_openSwap, {})) {
    AppendSwap(swap->dst().x(), swap->dst().y(), swap->src().x(), swap->src().y());
  }
}

bool CombatController::IsFieldOpen() const {
  const auto model = Model();
  const auto spell = model->CurrentSelectedSpell;
  return IsInit() && !IsDisposed() && !model->GameOver && !model->IsAwaitSwapStonesResponse &&
         !model->IsAwaitFieldSpell && !(spell && spell->IsFieldBehaviorType()) && !IsShowing() &&
         model->IsMyTurn();
}

bool CombatController::IsShowing() const { return _conveyor && !_conveyor->IsIdle(); }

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
