/*
 * Runs the helper who takes a pile apart for its rewards while the workshop account lasts. Put
 * lays one thing on the anvil, Start says how many pieces to do, and Work sets a single timer for
 * as many of them as the account still covers. When it ends, Finish swaps those pieces for
 * rewards, calls Work again for the rest and pushes the new state to the client. Counts and timer
 * are in the player's Helper, while the thing and its rewards are ordinary Items in places of
 * their own, so the two have to change together.
 */
#include <algorithm>

#include "practice/items/Items.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModServices.pb.h"

// A helper takes one pile apart, piece by piece, for as long as the player pays for him.

using namespace protocol::craft;
using practice::GameServer;
using practice::Item;
using practice::Items;
using practice::Place;
using protocol::AssistantStatus;
namespace consts = protocol::consts;
namespace services = protocol::services;

namespace {

constexpr uint32_t HELPER = 1;
constexpr uint32_t WORKSHOP_ACCOUNT = 3;
constexpr uint32_t TAKEN_APART_BY_HELPER = 2048;
constexpr std::chrono::milliseconds PER_PIECE(10'000);

struct Helper {
  practice::Timer work;
  /// Pieces that are still to be done, of those that he was told to do.
  uint32_t wanted = 0;
  // Since the last Start. Together with what still lies on the anvil it gives the size of the
  // whole job.
  uint32_t done = 0;
  /// And those that `work` is about.
  uint32_t paid = 0;
  // The account covers not even one more piece. What is left to do stays in wanted.
  bool isPaused = false;
};

// There is at most one, since Put refuses a second.
const Item* OnAnvil(GameServer& server) {
  const auto items = server.Remembered<Items>().All(Place::ASSISTANT);
  return items.empty() ? nullptr : items.front();
}

// A pile keeps its number of pieces as durability. Any other thing is one piece, and nothing is
// none.
uint32_t PiecesOf(const Item* item) { return !item ? 0 : item->IsPile() ? item->Durability() : 1; }

AssistantStatus StatusOf(GameServer& server) {
  const Helper& helper = server.Remembered<Helper>();
  const bool hasRewards = !server.Remembered<Items>().InDrop(protocol::main::MANUFACTURE).empty();
  AssistantStatus status;
  // The order matters: a job that runs or pauses may already have rewards lying there, and must
  // not be told as finished.
  status.set_state(helper.work.Left() ? AssistantStatus::ACTIVE
                   : helper.isPaused  ? AssistantStatus::PAUSE
                   : hasRewards       ? AssistantStatus::FINISHED
                                      : AssistantStatus::INACTIVE);
  // What is left, so nothing of that is done yet.
  const uint32_t pieces = helper.isPaused ? helper.wanted : PiecesOf(OnAnvil(server));
  // A running job tells its timer's rest, which covers only the paid pieces. Otherwise it is ten
  // seconds a piece, so an untouched pile of 12 gives 120000 ms.
  status.set_estimate(helper.work.Left() ? helper.work.Left() : pieces * PER_PIECE.count());
  return status;
}

ProtoManufactureGetInfoAns Tell(GameServer& server) {
  ProtoManufactureGetInfoAns info;
  *info.mutable_status() = StatusOf(server);
  const Item* item = OnAnvil(server);
  if (item) {
    *info.add_dismantle_slots() = item->info;
  }
  // Stays the same while the job goes on: of 12 pieces, 4 done and 8 on the anvil still make 12.
  info.set_total_stack_size(server.Remembered<Helper>().done + PiecesOf(item));
  for (const Item* reward : server.Remembered<Items>().InDrop(protocol::main::MANUFACTURE)) {
    *info.add_reward_slots() = reward->info;
  }
  return info;
}

void TakeApart(GameServer& server, uint32_t pieces) {
  const Item* item = OnAnvil(server);
  if (!item) {
    // A kind that is gone since the game was last played.
    return;
  }
  auto& items = server.Remembered<Items>();
  const auto& row = practice::GetRow<protocol::dic::ArtikulDismantleInfoDic>(server, item->info.artikul_id());
  for (const auto& reward : row.rewards()) {
    // The first parameter is the kind and the second how many of it one piece yields, so 2 for
    // each of 3 pieces give 6.
    items.Give(static_cast<uint32_t>(reward.params(0)), static_cast<uint32_t>(reward.params(1)) * pieces,
               {Place::DROP, protocol::main::MANUFACTURE});
  }
  // Last, because the row and the id are read through item, which may be gone once its last piece
  // is taken.
  items.Take(item->info.art_id(), pieces);
}

// Work and Finish call each other by way of the timer.
void Work(GameServer& server);

void Finish(GameServer& server) {
  Helper& helper = server.Remembered<Helper>();
  TakeApart(server, helper.paid);
  // The counts are settled before Work runs, as it sets paid anew. With 5 wanted and 3 paid, 3 are
  // done and Work goes on with 2. The push comes after it, so the client hears at once whether the
  // helper works on, pauses or has finished.
  helper.done += helper.paid;
  helper.wanted -= helper.paid;
  if (helper.wanted > 0) {
    Work(server);
  }
  server.Push(consts::CRAFT, MANUFACTURE_DISMANTLE_PROGRESS, Tell(server));
}

/// Until all is done, or the account ends.
void Work(GameServer& server) {
  Helper& helper = server.Remembered<Helper>();
  const auto& accounts = server.Remembered<practice::Accounts>().byType;
  const auto account = accounts.find(WORKSHOP_ACCOUNT);
  // Only whole pieces count: with 25 seconds left on the account it pays for 2. Without an account
  // it pays for none.
  const auto paid =
      static_cast<uint32_t>((account == accounts.end() ? 0 : account->second.end.Left()) / PER_PIECE.count());
  helper.paid = std::min(helper.wanted, paid);
  helper.isPaused = helper.paid == 0;
  if (!helper.isPaused) {
    // One timer for all paid pieces together, so their rewards also arrive together at its end.
    helper.work = server.After(helper.paid * PER_PIECE, [&server] { Finish(server); });
  }
}

const practice::PlayerKept<Helper> KEPT("helper", [](practice::Fields& fields, Helper& helper) {
  fields("wanted", helper.wanted)("done", helper.done)("paid", helper.paid)("isPaused", helper.isPaused);
  // A timer can't keep what it is to call, so Finish is given again here. The server is captured
  // by itself, because fields is only there during this call.
  fields("work", helper.work, [&server = fields.server] { Finish(server); });
});

void Put(GameServer& server, const ProtoManufacturePutArtifactCmd& request,
         ProtoManufacturePutArtifactAns& answer) {
  auto& items = server.Remembered<Items>();
  const Item* item = items.Find(request.artifact_id());
  // Only what lies in one of the player's own slots. Item is null for an unknown id, so this has
  // to be tested before anything else reads it.
  const bool isOwn = item && item->place.kind == Place::SLOT && item->place.owner == 0;
  if (isOwn && !OnAnvil(server) && server.Remembered<practice::Accounts>().Has(WORKSHOP_ACCOUNT) &&
      practice::GetRow<protocol::dic::ArtikulDic>(server, item->info.artikul_id()).flags() &
          TAKEN_APART_BY_HELPER) {
    items.Move(request.artifact_id(), {Place::ASSISTANT});
    // What an earlier job has counted must not be added to the new thing.
    server.Remembered<Helper>() = {};
  }
  *answer.mutable_status() = StatusOf(server);
}

/// Where it came from, or wherever there is room. What has begun is given up.
void TakeBack(GameServer& server, const ProtoManufactureTakeArtifactCmd& request,
              ProtoManufactureTakeArtifactAns& answer) {
  auto& items = server.Remembered<Items>();
  const Item* item = OnAnvil(server);
  if (item && item->info.art_id() == request.artifact_id()) {
    // Slot 0 stands for any free one, and is used if the wanted slot is taken or none was named.
    const bool isFree = request.slot_id() && !items.Find({Place::SLOT, request.slot_id()});
    // Without room the thing stays on the anvil and the job goes on, so the helper is reset only
    // after the move.
    if (items.Move(request.artifact_id(), {Place::SLOT, isFree ? request.slot_id() : 0})) {
      server.Remembered<Helper>() = {};
    }
  }
  *answer.mutable_status() = StatusOf(server);
}

void Start(GameServer& server, const ProtoManufactureDismantleCmd& request,
           ProtoManufactureDismantleAns& answer) {
  Helper& helper = server.Remembered<Helper>();
  const uint32_t pieces = PiecesOf(OnAnvil(server));
  const bool hasRewards = !server.Remembered<Items>().InDrop(protocol::main::MANUFACTURE).empty();
  // The rewards of an earlier job have to be fetched first, also to go on after a pause. A refused
  // start changes nothing, and the client sees that from the status.
  if (pieces > 0 && !hasRewards && !helper.work.Left()) {
    helper.done = 0;
    // No number means the whole pile, and too high a number is cut: 20 of a pile of 12 are 12.
    helper.wanted = request.stack_size() ? std::min(request.stack_size(), pieces) : pieces;
    Work(server);
  }
  *answer.mutable_status() = StatusOf(server);
}

const practice::PlayerScript ASSISTANT([](GameServer& server) {
  server.On(consts::SERVICE, services::GET_ASSISTANTS_STATUS,
            [](GameServer& game, services::ProtoGetAssistantsStatusAns& answer) {
              auto& info = *answer.add_info();
              info.set_assistant_id(HELPER);
              *info.mutable_status() = StatusOf(game);
            });
  server.On(consts::CRAFT, MANUFACTURE_GET_INFO,
            [](GameServer& game, ProtoManufactureGetInfoAns& answer) { answer = Tell(game); });
  server.On(consts::CRAFT, MANUFACTURE_PUT_ARTIFACT, Put);
  server.On(consts::CRAFT, MANUFACTURE_TAKE_ARTIFACT, TakeBack);
  server.On(consts::CRAFT, MANUFACTURE_DISMANTLE, Start);
});

}  // namespace
