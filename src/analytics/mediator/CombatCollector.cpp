/*
 * Counts the player's combos by kind of stone and writes the whole fight as one JSON object.
 */
#include "analytics/mediator/CombatCollector.h"

#include <fmt/ranges.h>

#include "engine/text/CultureInfo.h"
#include "framework/Debug.h"
#include "framework/PropertyText.h"
#include "protocol/ModCombat.pb.h"

void CombatCollector::Combo(const std::string& stoneType) {
  protocol::combat::StonesTypes type;
  // Upper case serves only to look the name up: "Red" is checked as "RED" and counted under "red".
  // An unknown kind is logged and not counted.
  if (!protocol::combat::StonesTypes_Parse(CultureInfo::Invariant().ToUpper(stoneType), &type)) {
    Debug::LogError("Failed parsing {} stone type.", stoneType);
    return;
  }
  const std::string name = CultureInfo::Invariant().ToLower(stoneType);
  const EventProperty* count = _combos.Find(name);
  _combos.Set(name, (count ? std::get<int32_t>(*count) : 0) + 1);
}

std::string CombatCollector::ToString() const {
  // A fight without an end is told as lost.
  EventProperties summary{{"elixir", fmt::format("{}", fmt::join(_elixirs, "_"))},
                          {"spell", fmt::format("{}", fmt::join(_spells, "_"))},
                          {"win", _isWin.value_or(false)}};
  for (const auto& [name, count] : _combos) {
    summary.Set(name, count);
  }
  std::string text;
  AppendJson(text, summary);
  return text;
}
