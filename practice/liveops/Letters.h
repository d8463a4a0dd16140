#pragma once

#include <initializer_list>
#include <map>
#include <string>
#include <vector>

#include "practice/server/GameServer.h"
#include "protocol/Common.pb.h"
#include "protocol/ModEvents.pb.h"

/// What the player finds in his inbox. Quests, goals, milestones, purchases and neighbours all pay by letter:
///
///     Post(server, {.type = 3, .numbers = {quest}, .rewards = {Reward(consts::CRYSTALS_REWARD, {5000})}});
namespace practice {

struct Item;

/// The types of letters whose money comes whole, whatever the purse has room for: what was paid for, and the
/// bank of a cup, in which the winner's own stake is.
inline constexpr uint32_t PURCHASE = 6;
inline constexpr uint32_t CUP_WON = 41;

struct Letter {
  /// One of the `event_types`, whose text it has.
  uint32_t type = 0;
  /// What the type's tags are about, one after the other.
  std::vector<double> numbers;
  std::vector<protocol::RewardInfo> rewards;
  /// The player or clan that it comes from, as the type says; 0 for the game.
  uint64_t from = 0;
  /// For types that bring their own words.
  std::vector<std::string> texts = {};
};

/// Crystals and diamonds count in hundredths.
protocol::RewardInfo Reward(uint32_t type, std::initializer_list<int64_t> params);
/// What of them goes into a purse.
protocol::ResourceSet MoneyOf(const std::vector<protocol::RewardInfo>& rewards);
void Post(GameServer& server, const Letter& letter);
/// Kinds, and how many of each, for the bag. What finds no room comes by letter.
void GiveItems(GameServer& server, const std::vector<std::pair<uint32_t, uint32_t>>& kinds);
/// The same with things that lie somewhere else.
void Pack(GameServer& server, const std::vector<const Item*>& items);

/// The player's letters. Their rewards are his once he takes them.
struct Letters {
  using Info = protocol::events::ProtoGetEventsListAns::EventInfo;
  std::map<uint64_t, Info> all;
  uint64_t lastId = 0;
  /// The letter whose reward lies in the drop, which all letters share; 0 for none.
  uint64_t opened = 0;
};

}  // namespace practice
