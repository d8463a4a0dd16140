/*
 * Shows the chest of a clan's golem and lets a member put his own things into it. The player's
 * items and the golem's are in the same `Items`, told apart by the owner of their place, so giving
 * is a move within one store.
 */
#include "practice/Items.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/ModClans.pb.h"

using namespace protocol::main;
using practice::GameServer;
using practice::Items;
using practice::Place;

namespace {

void TellChest(GameServer& server, const protocol::clans::ProtoGetGolemArtifactsCmd& request,
               ProtoStackableChangesAns& answer) {
  server.Remembered<Items>().TellAll(*answer.mutable_changes(), request.golem_id());
}

/// Each member may give the golem of his clan something.
void PutIntoChest(GameServer& server, const protocol::clans::ProtoPutUserItemToGolemCmd& request,
                  ProtoStackableChangesAns& answer) {
  auto& items = server.Remembered<Items>();
  // 0 stands for no golem, and then nothing can be given.
  const uint64_t golem = practice::GolemOf(server);
  const practice::Item* item = items.Find(request.art_id());
  const Place place{Place::SLOT, request.slot_id(), golem};
  const bool isInChest = place.slot >= Items::FIRST_IN_CHEST && place.slot <= items.LastSlot(golem);
  // Owner 0 is the player himself; what already belongs to a golem doesn't count as his.
  const bool isOwn = item && item->place.kind == Place::SLOT && item->place.owner == 0;
  // The first check that fails gives the code: the golem and slot, then the item, then whether the
  // slot is taken. Nothing has been moved until all have passed.
  answer.set_error_code(!golem || !isInChest ? PERMISSION_DENIED
                        : !isOwn             ? ARTIFACT_NOT_FOUND
                        : items.Find(place)  ? EMPTY_SLOT_NOT_FOUND
                                             : SUCCESS);
  if (answer.error_code() == SUCCESS) {
    items.Move(request.art_id(), place);
    items.Tell(*answer.mutable_changes(), golem);
  }
}

const practice::PlayerScript GOLEM([](GameServer& server) {
  using protocol::consts::CLANS;
  server.On(CLANS, protocol::clans::GET_GOLEM_SLOTS_INFO, TellChest);
  server.On(CLANS, protocol::clans::PUT_USER_ITEM_TO_GOLEM, PutIntoChest);
});

}  // namespace
