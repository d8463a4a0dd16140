/*
 * Tells which item is in which slot of the player asked about. An id that isn't a player's gets an
 * empty answer.
 */
#include "practice/Items.h"

#include "practice/Player.h"
#include "practice/World.h"

using namespace protocol::main;
using practice::GameServer;
using practice::Items;

namespace {

void TellItems(GameServer& server, const ProtoGetUserArtifactsCmd& request,
               ProtoGetUserArtifactsAns& answer) {
  if (!practice::Hero::IsPlayer(request.user_id())) {
    return;
  }
  for (const auto& [slot, item] : server.Remembered<Items>(request.user_id()).BySlot()) {
    auto& told = *answer.add_changes();
    told.set_slot_id(slot);
    *told.mutable_artifact() = item;
  }
  // The last one says how many slots there are.
  if (answer.changes().empty() || answer.changes().rbegin()->slot_id() < Items::LAST) {
    // An entry without an item, added only if `LAST` itself is not filled. Checking just the final
    // entry relies on `BySlot` going upwards.
    answer.add_changes()->set_slot_id(Items::LAST);
  }
}

const practice::PlayerScript ITEMS([](GameServer& server) {
  server.On(protocol::consts::MAIN, GET_USER_ARTIFACTS, TellItems);
});

}  // namespace
