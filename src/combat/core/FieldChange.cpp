/*
 * Reads field changes out of the server's message and sets the pace at which each kind is shown.
 * The message must not be null, and `Points` refers into it, so the cells live no longer than it
 * does.
 */
#include "combat/core/FieldChange.h"

#include "combat/core/GameFieldGamesData.h"
#include "protocol/ModCombat.pb.h"

using namespace protocol::combat;

Shared<protocol::Point> PointAt(int32_t column, int32_t row) {
  const auto point = std::make_shared<protocol::Point>();
  point->set_x(column);
  point->set_y(row);
  return Shared<protocol::Point>(point);
}

FieldChangedTypes FieldChange::ChangeType() const { return _message->type(); }
const IFieldChange::Cells& FieldChange::Points() const { return _message->points(); }
std::optional<uint64_t> FieldChange::UserId() const { return _message->user_id(); }

bool CombatFieldChangesConvItem::IsGameOver() const { return ChangeType == GAME_OVER && !Change; }

float GameFieldGamesData::GetAnimationTimeByFieldChangeType(FieldChangedTypes changeType) {
  switch (changeType) {
    case DESTROY:
      // No length of time, so check the sign before waiting for it. As the duration of a conveyor
      // item without delay, it counts as no time at all.
      return -1;
    case ADD:
      return 0.4f;
    case protocol::combat::CLEAR:
      return 0.5f;
    case SWAP:
      return 0.15f;
    default:
      return 0;
  }
}

float GameFieldGamesData::GetAnimationDelayByFieldChangeType(FieldChangedTypes changeType) {
  return changeType == ADD ? 0.2f : 0;
}
