/*
 * Answers the client's requests about monsters: who sits in a lair, how far a horde has come,
 * paying to send a monster away and leaving a horde. The lairs themselves are kept elsewhere, and
 * these handlers look them up by owner. Requests about a horde say only whether it is in the cave,
 * so the owner comes from where the player is.
 */
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModWorld.pb.h"

using namespace protocol::world;
using practice::GameServer;
using practice::Purse;

namespace {

constexpr uint32_t BATTLE_ACCOUNT = 1;

/// Where the player meets a horde.
uint64_t PlaceOf(GameServer& server, bool isCave) {
  // The cave's lair has owner 0; elsewhere it is the isle on which the player now is.
  return isCave ? 0 : server.Remembered<practice::Hero>().isle;
}

void Kick(GameServer& server, const ProtoKickMonsterCmd& request, ProtoKickMonsterAns& answer) {
  const uint32_t monster = practice::Opponent(server, request.owner_id());
  if (!monster) {
    answer.set_error_code(ProtoKickMonsterAns::MONSTER_NOT_FOUND);
    return;
  }
  // Within a horde the client may name either the one to be fought now or the first, by whom the
  // lair is known.
  if (monster != request.monster_id() &&
      practice::LairOf(server, request.owner_id()).monster != request.monster_id()) {
    answer.set_error_code(ProtoKickMonsterAns::KICK_WRONG_MONSTER);
    return;
  }
  // The price is that of the monster to be fought now, even if the request named the horde's
  // first.
  const auto& row = practice::GetRow<protocol::dic::MonsterDic>(server, monster);
  const bool isCheaper = server.Remembered<practice::Accounts>().Has(BATTLE_ACCOUNT);
  answer.set_error_code(
      Pay(server.Remembered<Purse>(), isCheaper ? row.kick_battle_price() : row.kick_price()));
  // Only a paid kick changes the lair. With no absence the next monster sits there at once.
  if (answer.error_code() == 0) {
    // His window stays open to show who comes next.
    practice::DriveAway(server, request.owner_id(), {});
  }
}

void TellHorde(GameServer& server, const ProtoGetHordeInfoCmd& request, ProtoGetHordeInfoAns& answer) {
  const practice::Lair& lair = practice::LairOf(server, PlaceOf(server, request.is_cave()));
  const auto horde = practice::HordeOf(server, lair.monster);
  // Those who have gone and the present one are told, the rest stay hidden: with 1 beaten of 4,
  // the first two. An empty lair gives one entry with monster 0.
  for (size_t i = 0; i <= lair.beaten && i < horde.size(); ++i) {
    *answer.add_monsters_info() = practice::TellMonster(horde[i]);
  }
}

const practice::PlayerScript MONSTERS([](GameServer& server) {
  using protocol::consts::WORLD;
  server.On(WORLD, KICK_MONSTER, Kick);
  server.On(WORLD, GET_HORDE_STATE_INFO, TellHorde);
  server.On(WORLD, GET_MONSTER_INFO,
            [](GameServer& server, const ProtoGetMonsterInfoCmd& request, ProtoGetMonsterInfoAns& answer) {
              *answer.mutable_monster_info() = practice::TellLair(server, request.owner_id());
            });
  server.On(WORLD, EXIT_HORDE,
            [](GameServer& server, const ProtoExitHordeCmd& request, protocol::ProtoDefaultAns&) {
              practice::LeaveHorde(server, PlaceOf(server, request.is_cave()));
            });
});

}  // namespace
