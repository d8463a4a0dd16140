/*
 * Keeps the isles and the lairs of monsters beside them, by owner, and makes each on first demand.
 * What a neighbour has follows from his id and person, so untouched entries needn't be saved and
 * come out again when asked for. Isle puts the answer for the client together from the record, the
 * timers, the lair and the persons around. Lairs go through a cycle: Beat counts through a horde,
 * DriveAway empties the place, and Return brings the next monster when the absence is over. A new
 * day marks the fruit as ripe, and the next telling renews it.
 */
#include "practice/world/Isles.h"

#include <algorithm>
#include <array>
#include <random>

#include "practice/clans/Clan.h"
#include "practice/content/ContentServer.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/Dic.pb.h"

namespace practice {
namespace {

namespace consts = protocol::consts;
namespace dic = protocol::dic;

// The cave's type number serves as a count: neighbours get the types from 1 up to it, and a saved
// isle with fewer buildings is thrown away.
constexpr int BUILDINGS = consts::BUILDING_CAVE;
constexpr int FRUIT_PLACES = 5;
/// The first of the neighbours, who follow each other without an end.
constexpr uint64_t FIRST_NEIGHBOUR = 11;

struct Isles {
  std::map<uint64_t, IsleRecord> byOwner;
};
struct Lairs {
  std::map<uint64_t, Lair> byOwner;
};

/// Whoever comes back later finds himself before the next one of the horde.
void AwaitNext(GameServer& server, uint64_t owner) {
  server.Remembered<Business>().Begin(protocol::main::HORDE, [owner] { return std::vector{owner}; });
}

uint64_t OwnId(GameServer& server) { return server.Remembered<Hero>().info.user_id(); }

void AddBuilding(IsleInfo& info, uint32_t type, uint32_t level) {
  auto& building = *info.add_buildings();
  // Type 3 at level 2 is view 32. Levels must stay below 10, or they would run into the next type.
  building.set_building_view_id(10 * type + level);
  building.mutable_building_info()->set_type(type);
  building.mutable_building_info()->set_level(level);
  building.mutable_building_info()->set_build_price_coeff(1);
}

IsleInfo MakeOwnIsle(bool isNewcomer) {
  IsleInfo info;
  info.set_isle_id(1);
  AddBuilding(info, consts::BUILDING_TREE, isNewcomer ? 1 : 2);
  AddBuilding(info, consts::BUILDING_ARENA, 1);
  AddBuilding(info, consts::BUILDING_SHOP, 1);
  AddBuilding(info, consts::BUILDING_SCHOOL, 1);
  AddBuilding(info, consts::BUILDING_CAVE, 0);
  info.set_resource_id(consts::CRYSTALS);
  // Ids of fruit, 0 for an empty place: four fruits here, with the second place bare.
  constexpr std::array<uint32_t, FRUIT_PLACES> FRUIT{1, 0, 2, 1, 1};
  info.mutable_bonus_ids()->Add(FRUIT.begin(), FRUIT.end());
  return info;
}

IsleInfo MakeIsle(const protocol::UserInfo& owner) {
  // Seeded with the owner's id, so that he has the same isle whenever it is made. The draws below
  // must keep their order and number: one more in between would change the neighbours' buildings
  // and fruit.
  std::mt19937 random(static_cast<uint32_t>(owner.user_id()));
  // The first numbers were his own.
  random.discard(10);
  IsleInfo info;
  info.set_isle_id(owner.isle_id());
  // Level 5 gives 0, level 13 gives 2, and from level 18 on it is 3.
  const uint32_t highest = std::min(owner.level() / 6, 3u);
  for (uint32_t type = 1; type <= BUILDINGS; ++type) {
    const uint32_t level = static_cast<uint32_t>(random() % (highest + 1));
    // The tree has at least level 1 everywhere. The level is drawn for it all the same, which
    // keeps the later draws in step.
    AddBuilding(info, type, type == consts::BUILDING_TREE ? std::max(level, 1u) : level);
  }
  info.set_resource_id(random() % 2 ? consts::CRYSTALS : consts::ENERGY);
  for (int place = 0; place < FRUIT_PLACES; ++place) {
    // About half of the places stay empty; of the others roughly one in three gets fruit 2, the
    // rest fruit 1.
    info.add_bonus_ids(random() % 2 ? 0 : 1 + static_cast<uint32_t>(random() % 3 == 0));
  }
  // At least one.
  info.set_bonus_ids(static_cast<int>(random() % FRUIT_PLACES), 1);
  return info;
}

/// Where somebody sits from the start; the cave has to be searched.
uint32_t FirstMonster(GameServer& server, uint64_t owner) {
  if (!owner) {
    return 0;
  }
  if (owner == OwnId(server)) {
    return owner == Hero::LUMI ? 101 : 107;
  }
  // Each fifth owner has nobody: 15 gets 0, while 16 gets one of 103 to 109. The generator is
  // seeded anew, so the answer stays the same, and the saving of lairs relies on that to tell
  // which have changed.
  return owner % 5 == 0 ? 0 : 103 + static_cast<uint32_t>(std::mt19937(static_cast<uint32_t>(owner))() % 7);
}

/// After the last of its row comes the first again.
uint32_t NextMonster(uint64_t owner, uint32_t monster) {
  constexpr std::array AT_LUMIS{101u, 102u, GARDEN_PARTY};
  constexpr std::array ELSEWHERE{103u, 104u, 105u, 106u, 108u, 102u, 101u, 109u, 107u};
  // In the longer row 106 is followed by 108, and 107, the last, by 103. A monster that isn't in
  // the row leads to the first as well.
  const auto after = [monster](const auto& row) {
    const auto place = std::find(row.begin(), row.end(), monster);
    return place == row.end() || place + 1 == row.end() ? row.front() : place[1];
  };
  return !monster ? 0 : owner == Hero::LUMI ? after(AT_LUMIS) : after(ELSEWHERE);
}

IsleInfo MakeIsleOf(GameServer& server, uint64_t owner) {
  return owner == OwnId(server) ? MakeOwnIsle(server.Remembered<Hero>().IsNewcomer())
                                : MakeIsle(Person(server, owner));
}

/// Only after a new day is told: until then the player sees the places that he has emptied.
const PlayerDay FRUIT([](GameServer& server) {
  for (auto& [owner, isle] : server.Remembered<Isles>().byOwner) {
    // Just a mark: Isle renews the fruit when it next tells this isle.
    isle.isRipe = true;
  }
});

/// Without those that nobody has touched: there is no end to them.
const PlayerKept<Isles> ISLES("isles", [](Fields& all, Isles& isles) {
  // A copy, because saving leaves out entries that the running game still holds. It takes the
  // place of the isles only after reading.
  auto touched = isles.byOwner;
  std::erase_if(touched, [own = all.server.Player()](const auto& isle) {
    // No fruit is picked before a licence has set a flag, so a neighbour's isle without flags can
    // be made again from its owner.
    return isle.first != own && !isle.second.info.flags();
  });
  all("byOwner", touched, [](Fields& fields, IsleRecord& isle) {
    fields("info", isle.info)("isRipe", isle.isRipe);
    // A timer can't save what it is to do, so the action is given here again, by the building's
    // type.
    fields("work", isle.work, [&server = fields.server](uint32_t type) { FinishBuilding(server, type); });
  });
  if (all.IsReading()) {
    std::erase_if(touched, [](const auto& isle) {
      const auto& [owner, record] = isle;
      const bool isWhole = record.info.buildings_size() >= BUILDINGS;
      if (!isWhole) {
        Fields::Report("the isle of " + std::to_string(owner) + " has lost its buildings and begins anew");
      }
      return !isWhole;
    });
    isles.byOwner = std::move(touched);
  }
});

void Return(GameServer& server, uint64_t owner) {
  Lair& lair = LairOf(server, owner);
  // Taking the next one out leaves 0 behind, so a lair with somebody in it waits for nobody.
  lair.monster = std::exchange(lair.next, 0);
}

const PlayerKept<Lairs> LAIRS("lairs", [](Fields& all, Lairs& lairs) {
  GameServer& server = all.server;
  auto changed = lairs.byOwner;
  std::erase_if(changed, [&](const auto& entry) {
    const auto& [owner, lair] = entry;
    // Such a lair is just what LairOf would make again. One whose monster is away differs by its
    // next.
    return lair.monster == FirstMonster(server, owner) && !lair.beaten && !lair.next;
  });
  all("byOwner", changed, [](Fields& fields, uint64_t owner, Lair& lair) {
    fields("monster", lair.monster)("beaten", lair.beaten)("next", lair.next);
    fields("absence", lair.absence, [&server = fields.server, owner] { Return(server, owner); });
  });
  if (!all.IsReading()) {
    return;
  }
  // Content may have changed since the saving: monsters without a row are dropped, and so is a
  // count beyond the horde, for which Opponent would find no place. The lair then begins with its
  // first monster.
  std::erase_if(changed, [&](const auto& entry) {
    const Lair& lair = entry.second;
    return (lair.monster && !FindRow<dic::MonsterDic>(server, lair.monster)) ||
           (lair.next && !FindRow<dic::MonsterDic>(server, lair.next)) ||
           lair.beaten >= HordeOf(server, lair.monster).size();
  });
  lairs.byOwner = std::move(changed);
  for (const auto& [owner, lair] : lairs.byOwner) {
    if (lair.beaten) {
      // A horde that was begun before the saving has to be announced as unfinished business again.
      AwaitNext(server, owner);
    }
  }
});

/// Nobody far stronger comes to a newcomer.
uint32_t NextMonsterAt(GameServer& server, uint64_t owner, uint32_t monster) {
  const Hero& hero = server.Remembered<Hero>();
  uint32_t next = NextMonster(owner, monster);
  // For a newcomer of level 3 monsters above level 5 are passed over. If the row comes round to
  // the present monster, the search ends and he stays, whatever his level.
  while (next && next != monster && owner == hero.info.user_id() && hero.IsNewcomer() &&
         GetRow<dic::MonsterDic>(server, next).level() > hero.info.level() + 2) {
    next = NextMonster(owner, next);
  }
  return next;
}

}  // namespace

IsleRecord& RecordOfIsle(GameServer& server, uint64_t owner) {
  auto& isles = server.Remembered<Isles>().byOwner;
  const auto found = isles.find(owner);
  if (found != isles.end()) {
    return found->second;
  }
  // References to other records stay good when one is added, as std::map doesn't move its entries.
  IsleRecord& record = isles[owner];
  record.info = MakeIsleOf(server, owner);
  return record;
}

IsleInfo Isle(GameServer& server, uint64_t owner) {
  IsleRecord& record = RecordOfIsle(server, owner);
  // The mark is taken off at once, so the fruit is renewed once a day at most. Without flags the
  // isle needs a licence again and is no longer one of diamonds; buildings and the work on them
  // stay.
  if (std::exchange(record.isRipe, false)) {
    *record.info.mutable_bonus_ids() = MakeIsleOf(server, owner).bonus_ids();
    record.info.set_flags(0);
  }
  // What follows is filled into a copy: times left and persons change, and the record should keep
  // neither.
  IsleInfo info = record.info;
  for (auto& building : *info.mutable_buildings()) {
    const auto work = record.work.find(building.building_info().type());
    if (work != record.work.end()) {
      building.mutable_building_info()->set_upgrade_timer(work->second.Left());
    }
  }
  *info.mutable_monster_info() = TellLair(server, owner);
  *info.mutable_current_user_isle_info() = Person(server, owner);
  *info.mutable_back_user_isle_info() = Person(server, NextOwner(owner));
  if (const uint64_t clan = ClanIdOf(server, owner)) {
    *info.mutable_back_clan_isle_info() = TellClan(server, clan);
  }
  return info;
}

protocol::UserBuildingInfo& Building(GameServer& server, uint64_t owner, uint32_t type) {
  auto& buildings = *RecordOfIsle(server, owner).info.mutable_buildings();
  const auto found = std::find_if(buildings.begin(), buildings.end(), [type](const auto& building) {
    return building.building_info().type() == type;
  });
  // The reference leads into the kept record, so a change made through it lasts. A type that the
  // isle doesn't have throws.
  return found != buildings.end() ? *found
                                  : throw std::runtime_error("There is no building " + std::to_string(type));
}

uint64_t NextOwner(uint64_t owner) { return Hero::IsPlayer(owner) ? FIRST_NEIGHBOUR : owner + 1; }

Lair& LairOf(GameServer& server, uint64_t owner) {
  auto& lairs = server.Remembered<Lairs>().byOwner;
  const auto found = lairs.find(owner);
  if (found != lairs.end()) {
    return found->second;
  }
  const uint32_t monster = FirstMonster(server, owner);
  return lairs[owner] = {.monster = monster};
}

std::vector<uint32_t> HordeOf(GameServer& server, uint32_t monster) {
  std::vector<uint32_t> horde;
  for (const auto& row : Content(server).Tables().monster_hordes()) {
    if (row.main_monster_id() == monster) {
      horde.push_back(static_cast<uint32_t>(row.monster_id()));
    }
  }
  // Without rows a monster is a horde of one. That holds for 0 too, so an empty lair has 0 as its
  // opponent.
  return horde.empty() ? std::vector{monster} : horde;
}

uint32_t Opponent(GameServer& server, uint64_t owner) {
  const Lair& lair = LairOf(server, owner);
  // The count of those gone is also the place of the next: with 2 beaten, the third fights. It
  // must stay below the size, or at throws.
  return HordeOf(server, lair.monster).at(lair.beaten);
}

void Beat(GameServer& server, uint64_t owner) {
  constexpr std::chrono::seconds ABSENCE(20);
  Lair& lair = LairOf(server, owner);
  // In a horde of three the first victory begins the waiting business, the second just counts, and
  // the third empties the lair for 20 seconds. A single monster goes straight to that end.
  if (++lair.beaten == HordeOf(server, lair.monster).size()) {
    DriveAway(server, owner, ABSENCE);
  } else if (lair.beaten == 1) {
    AwaitNext(server, owner);
  }
}

void LeaveHorde(GameServer& server, uint64_t owner) {
  Lair& lair = LairOf(server, owner);
  // Business was begun only for a horde with somebody gone, so only then is there something to
  // end. Calling this again does nothing, as the count is already 0.
  if (std::exchange(lair.beaten, 0) && HordeOf(server, lair.monster).size() > 1) {
    server.Remembered<Business>().End(protocol::main::HORDE);
  }
}

void DriveAway(GameServer& server, uint64_t owner, std::chrono::milliseconds absence) {
  // This needs the old monster and count, so it comes before the lair is cleared; the same goes
  // for finding the next one.
  LeaveHorde(server, owner);
  Lair& lair = LairOf(server, owner);
  // In the cave, owner 0, nobody follows, and it stays empty whatever absence is asked for.
  const uint32_t next = owner ? NextMonsterAt(server, owner, lair.monster) : 0;
  lair = {};
  if (absence == absence.zero() || !next) {
    lair.monster = next;
    return;
  }
  lair.next = next;
  // The owner is kept rather than the lair, so that Return looks up the entry that is there by
  // then.
  lair.absence = server.After(absence, [&server, owner] { Return(server, owner); });
}

protocol::world::MonsterInfo TellMonster(uint32_t monster) {
  protocol::world::MonsterInfo info;
  info.set_monster_id(monster);
  return info;
}

protocol::world::MonsterInfo TellLair(GameServer& server, uint64_t owner) {
  const Lair& lair = LairOf(server, owner);
  protocol::world::MonsterInfo info = TellMonster(lair.monster);
  // Whoever hears of neither a monster nor a time to wait doesn't ask again.
  info.set_respawn_timer(static_cast<uint32_t>(std::max<uint64_t>(lair.absence.Left(), lair.absence.IsOn())));
  return info;
}

}  // namespace practice
