#pragma once

#include <vector>

#include "data/tables/Row.h"

class GameEventData;
class GameEventsController;
namespace protocol::dic {
class EventActionDic;
enum EventActionDic_BehaviorTypes : int;
class EventTypeDic;
}  // namespace protocol::dic
namespace protocol::events {
enum EventActions : int;
}

/// What a letter offers to do: a button, a box to tick, or only a line. One press runs all that are selected.
class ActionOnEvent final : public Object {
 public:
  using Execute = void (*)(GameEventData& letter, GameEventsController& controller);

  /// Those of the type that we know, in its order.
  static std::vector<Ref<ActionOnEvent>> Create(const Dicts& dicts, const protocol::dic::EventTypeDic& type);

  ActionOnEvent(protocol::events::EventActions id, Execute execute, std::string label,
                protocol::dic::EventActionDic_BehaviorTypes behaviorType)
      : Id(id), Run(execute), Label(std::move(label)), BehaviorType(behaviorType) {}

  const protocol::events::EventActions Id;
  const Execute Run;
  const std::string Label;
  const protocol::dic::EventActionDic_BehaviorTypes BehaviorType;
  bool Selected = true;

  /// It puts the letter away, after all others.
  bool IsLast() const;
};
