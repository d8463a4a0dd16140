/*
 * Turns field changes and swaps into timed items on one conveyor, whose items are passed on as
 * events for display. The player's own swap is shown at once and kept in `_openSwap` until the
 * server answers. A refusal, or another player's move that arrives first, queues the reverse swap,
 * so `MakeWayFor` has to run before such a move is appended. Flags in the model keep the field
 * closed while an answer or a spell's change is awaited.
 */
#include <algorithm>

#include "combat/core/CombatController.h"
#include "combat/core/FieldChange.h"
#include "protocol/ModCombat.pb.h"

using namespace protocol::combat;

// Presents the stones of the join info as an ordinary ADD change, so they take the same path as
// later changes. The list is read in runs of one x each: with 8 rows, stone 10 lands at x 1, y 2.
void CombatController::AddInitialField() {
  const auto& stones = Model()->JoinToCombatInfo()->field().stones();
  const int rows = static_cast<int>(Model()->FieldData.YSize);
  // Surplus stones are ignored, and a short list fills only the first cells. With no rows the
  // count is 0, so the divisions below are not reached.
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
  Model()->IsAwaitFieldSpell = false;
  for (const auto& change : changes) {
    // Must precede the append: it may queue the reverse of an open swap, which has to play ahead
    // of this change. A change without a user passes 0, which leaves the open swap alone.
    MakeWayFor(change->UserId().value_or(0));
    const FieldChangedTypes type = change->ChangeType();
    const auto item = Make<CombatFieldChangesConvItem>(type);
    item->Change = change;
    item->Duration = GameFieldGamesData::GetAnimationTimeByFieldChangeType(type);
    // While the field counts as cleared, the wait is as long as the CLEAR animation, whatever the
    // type of the change.
    item->Delay = Model()->IsFieldCleared
                      ? GameFieldGamesData::GetAnimationTimeByFieldChangeType(protocol::combat::CLEAR)
                      : GameFieldGamesData::GetAnimationDelayByFieldChangeType(type);
    _conveyor->Append(item);
  }
  TryPlayConv(false);
}

void CombatController::HandlePlayersAction(const Shared<ProtoPlayerActionEvt>& message) {
  // Own swaps are skipped because `Swap` has already queued them.
  if (message->action_id() == SWAP_STONES && IsOtherPlayer(*message)) {
    MakeWayFor(message->user_id());
    AppendSwap(Shared<protocol::Point>(message, message->mutable_src()),
               Shared<protocol::Point>(message, message->mutable_dst()));
  }
}

bool CombatController::IsOtherPlayer(const ProtoPlayerActionEvt& action) const {
  const auto player = Model()->MyPlayer();
  return !player || action.user_id() != player->UserId();
}

void CombatController::Swap(int32_t fromColumn, int32_t fromRow, int32_t toColumn, int32_t toRow) {
  Model()->IsAwaitSwapStonesResponse = true;
  const auto swap = Make<OpenSwap>(PointAt(fromColumn, fromRow), PointAt(toColumn, toRow));
  _openSwap = swap;
  AppendSwap(swap->From, swap->To);
  Events()->SwapStonesRequest(toColumn, toRow, fromColumn, fromRow);
  // A handler of the event above may have disposed the controller, and then nothing is sent.
  if (IsDisposed()) {
    return;
  }
  AddRequestToken(_service->PlayerAction(SWAP_STONES, swap->From, swap->To, {}, {}))
      ->AddResultHandler({this, &CombatController::HandleSwapAnswer, swap});
}

// If another's move came first, the conveyor received the swap, its reverse and that move, so
// acceptance appends the swap once more. A refusal then adds nothing, because `TakeBack` works
// once per swap.
void CombatController::HandleSwapAnswer(AnswerToken<protocol::ProtoDefaultAns>& token,
                                        const Ref<OpenSwap>& swap) {
  // A newer swap may have taken this place, and it must stay open.
  if (_openSwap == swap) {
    _openSwap = nullptr;
  }
  if (token.Result()->error_code() < 0) {
    Model()->IsAwaitSwapStonesResponse = false;
    TakeBack(*swap);
  } else if (swap->IsTakenBack) {
    AppendSwap(swap->From, swap->To);
  }
}

void CombatController::MakeWayFor(uint64_t userId) {
  const auto player = Model()->MyPlayer();
  if (!_openSwap || !player || userId == 0) {
    return;
  }
  // The server's change for the own swap can arrive before its answer. From then on the swap
  // stands, and others' moves no longer reverse it.
  if (userId == player->UserId()) {
    _openSwap->HasWorked = true;
  } else if (!_openSwap->HasWorked) {
    TakeBack(*_openSwap);
  }
}

void CombatController::TakeBack(OpenSwap& swap) {
  if (!std::exchange(swap.IsTakenBack, true)) {
    AppendSwap(swap.To, swap.From);
  }
}

void CombatController::AppendSwap(const Shared<protocol::Point>& from, const Shared<protocol::Point>& to) {
  const auto swap = std::make_shared<ProtoPlayerActionEvt>();
  *swap->mutable_src() = *from;
  *swap->mutable_dst() = *to;
  const auto item = Make<CombatFieldChangesConvItem>(SWAP);
  item->Swap = Shared<ProtoPlayerActionEvt>(swap);
  item->Duration = GameFieldGamesData::GetAnimationTimeByFieldChangeType(SWAP);
  _conveyor->Append(item);
  TryPlayConv(false);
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

// `force` overrides only the pause, not a missing conveyor or a disposed controller.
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
