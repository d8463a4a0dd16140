#pragma once

#include <vector>

#include "practice/server/GameServer.h"

/// The season in which clans fight for the colossi, for all files that play it.
namespace practice {

/// 0: nobody.
uint64_t HolderOf(GameServer& server, uint32_t colossus);
/// He belongs to this clan from now on, and everybody is told.
void GiveColossus(GameServer& server, uint32_t colossus, uint64_t clan);
/// The battle for him goes on.
bool IsFoughtFor(GameServer& server, uint32_t colossus);

/// Who fights beside the player, himself first; empty if he has no seat.
std::vector<uint64_t> SquadOfPlayer(GameServer& server);
/// As which doll somebody fights.
uint64_t DollOf(GameServer& server, uint64_t user);
/// Its 18 numbers without what it wears: each class has a strength of its own.
std::vector<uint32_t> OwnNumbersOfDoll(GameServer& server, uint64_t doll);
/// Under which owner the things of his doll stand: there are as many of each doll as people who fight as it.
uint64_t WearerOf(GameServer& server, uint64_t user, uint64_t doll);
/// Whether his dolls wear something of the clan's.
bool IsDressed(GameServer& server, uint64_t user);

/// The player's squad has fought for him against these members of another clan.
void NoteBattle(GameServer& server, uint32_t colossus, bool isWin, uint64_t rival,
                std::vector<uint64_t> rivals);

}  // namespace practice
