#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/tables/Row.h"
#include "engine/Rounding.h"

class GameEventData;
class SceneObject;
namespace protocol::dic {
class EventTagDic;
enum EventTagDic_Tag : int;
class EventTypeDic;
}  // namespace protocol::dic
namespace protocol::events {
class ProtoGetEventsListAns_EventInfo;
}

/// Some of a letter's numbers, and the words that its texts make of them.
struct EventTag {
  Row<protocol::dic::EventTagDic> Dic;
  /// Which one of its kind it is, from 1.
  int32_t Index = 0;
  /// None if the letter has too few.
  std::vector<double> Numbers;

  protocol::dic::EventTagDic_Tag Kind() const;

  // A number that isn't there reads 0.

  template <class T = uint32_t>
  T Number(size_t place) const {
    return ToWhole<T>(place < Numbers.size() ? Numbers[place] : 0);
  }
  template <class T = uint32_t>
  T LastNumber() const {
    return ToWhole<T>(Numbers.empty() ? 0 : Numbers.back());
  }
};

namespace EventTags {

/// Deals a letter's numbers to the tags of its type. None if the static data lacks one that we know.
std::optional<std::vector<EventTag>> Create(const Dicts& dicts, const protocol::dic::EventTypeDic& type,
                                            const protocol::events::ProtoGetEventsListAns_EventInfo& info);

/// What stands for this name in the letter's text; none if the tag doesn't know it. Pictures go into
/// `pictures`, if there is such a place.
std::optional<std::string> GetValue(const EventTag& tag, std::string_view name, const GameEventData& letter,
                                    SceneObject* pictures);

}  // namespace EventTags
