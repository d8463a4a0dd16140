/*
 * Keeps one entry function for each registered combat type and hands every join request of
 * PARTY_COMBAT to the one for its type; a type without an entry is answered with RESTRICTED.
 */
#include "practice/combat/PartyFights.h"

#include <map>

#include "practice/Player.h"
#include "protocol/ConstsServices.pb.h"

using practice::PartyFight;
namespace party = protocol::partycombat;

namespace {

// Built on first use, since static PartyFight objects in other sources may register before this
// source's own statics exist.
std::map<protocol::combat::CombatTypes, PartyFight::Enter>& Kinds() {
  static std::map<protocol::combat::CombatTypes, PartyFight::Enter> kinds;
  return kinds;
}

const practice::PlayerScript FIGHTS([](practice::GameServer& server) {
  server.On(protocol::consts::PARTY_COMBAT, protocol::combat::PUT_JOIN_REQUEST,
            [](practice::GameServer& server, const party::ProtoRequestCombatCmd& request,
               party::ProtoRequestCombatAns& answer) {
              const auto kind = Kinds().find(request.combat_type());
              if (kind == Kinds().end()) {
                answer.set_error_code(protocol::combat::RESTRICTED);
              } else {
                kind->second(server, request, answer);
              }
            });
});

}  // namespace

PartyFight::PartyFight(protocol::combat::CombatTypes kind, Enter enter) { Kinds()[kind] = enter; }
