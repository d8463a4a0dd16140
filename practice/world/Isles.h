#pragma once

#include <map>
#include <vector>

#include "practice/server/GameServer.h"
#include "protocol/Common.pb.h"
#include "protocol/ModWorld.pb.h"

/// Players' isles, and the monsters beside them.
namespace practice {

using IsleInfo = protocol::world::ProtoGetUserIsleInfoAns::IsleInformation;

/// Somebody's isle as the player has left it: whoever picks a fruit empties its place here.
struct IsleRecord {
  IsleInfo info;
  /// Work on buildings, by their type.
  std::map<uint32_t, Timer> work;
  /// Fruit has grown again since the isle was last told.
  bool isRipe = false;
};
IsleRecord& RecordOfIsle(GameServer& server, uint64_t owner);
/// As it is told, with all the time that is left.
IsleInfo Isle(GameServer& server, uint64_t owner);
protocol::UserBuildingInfo& Building(GameServer& server, uint64_t owner, uint32_t type);
/// The work on one of the player's own is done.
void FinishBuilding(GameServer& server, uint32_t type);
/// The chain of isles leads from each one to the same next.
uint64_t NextOwner(uint64_t owner);

/// The horde.
inline constexpr uint32_t GARDEN_PARTY = 110;

/// Where monsters sit: on the cloud beside an isle, or in the player's cave, whose owner is 0.
struct Lair {
  /// 0: nobody. Of a horde its first.
  uint32_t monster = 0;
  /// How many of the horde have gone.
  size_t beaten = 0;
  Timer absence;
  /// Who comes after it.
  uint32_t next = 0;
};
Lair& LairOf(GameServer& server, uint64_t owner);
/// A horde in its order; a single monster alone.
std::vector<uint32_t> HordeOf(GameServer& server, uint32_t monster);
/// Who is to be fought there now; 0: nobody.
uint32_t Opponent(GameServer& server, uint64_t owner);
/// He is beaten: after him comes the next one of his horde, or nobody for a while.
void Beat(GameServer& server, uint64_t owner);
/// Those of its horde who have gone are back.
void LeaveHorde(GameServer& server, uint64_t owner);
/// The whole lair is left, and for so long nobody comes.
void DriveAway(GameServer& server, uint64_t owner, std::chrono::milliseconds absence);
/// How a monster is told wherever one is named.
protocol::world::MonsterInfo TellMonster(uint32_t monster);
protocol::world::MonsterInfo TellLair(GameServer& server, uint64_t owner);

}  // namespace practice
