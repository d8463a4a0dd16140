#pragma once

#include <google/protobuf/repeated_field.h>

#include <optional>

#include "combat/core/Conveyor.h"
#include "engine/Shared.h"

namespace protocol::combat {
enum FieldChangedTypes : int;
class CellInfo;
class ProtoFieldChangedEvt;
class ProtoPlayerActionEvt;
}  // namespace protocol::combat
namespace protocol {
class Point;
}

/// A cell of the field, as the server is told of it.
Shared<protocol::Point> PointAt(int32_t column, int32_t row);

/// A change of the field, whichever message told of it.
class IFieldChange {
 public:
  using Cells = google::protobuf::RepeatedPtrField<protocol::combat::CellInfo>;

  virtual protocol::combat::FieldChangedTypes ChangeType() const = 0;
  virtual const Cells& Points() const = 0;
  /// Whose move has caused it, where the server tells that.
  virtual std::optional<uint64_t> UserId() const = 0;

 protected:
  ~IFieldChange() = default;
};

class FieldChange final : public Object, public IFieldChange {
 public:
  explicit FieldChange(Shared<protocol::combat::ProtoFieldChangedEvt> message)
      : _message(std::move(message)) {}

  protocol::combat::FieldChangedTypes ChangeType() const override;
  const Cells& Points() const override;
  std::optional<uint64_t> UserId() const override;

 private:
  Shared<protocol::combat::ProtoFieldChangedEvt> _message;
};

/// The player's own swap, which is shown before the server has answered.
class OpenSwap final : public Object {
 public:
  OpenSwap(Shared<protocol::Point> from, Shared<protocol::Point> to)
      : From(std::move(from)), To(std::move(to)) {}

  const Shared<protocol::Point> From;
  const Shared<protocol::Point> To;
  /// Its stones have burst, so it will be accepted.
  bool HasWorked = false;
  bool IsTakenBack = false;
};

/// A change on its way to the screen.
class CombatFieldChangesConvItem final : public ConveyorItem {
 public:
  explicit CombatFieldChangesConvItem(protocol::combat::FieldChangedTypes changeType)
      : ChangeType(changeType) {}

  /// The fight's own end, and no change of the field that the server calls so.
  bool IsGameOver() const;

  const protocol::combat::FieldChangedTypes ChangeType;
  /// None for a swap and for the end of the fight.
  Ref<IFieldChange> Change;
  /// The two cells of a swap, `src` and `dst`.
  Shared<protocol::combat::ProtoPlayerActionEvt> Swap;
};
