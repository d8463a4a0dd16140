/*
 * Gives each row of an event's goods an item of its own and offers it under that item's id, so a
 * buyer names the item and the row supplies kind, count and price. Find decides what is still on
 * sale. Sell makes all its checks before it takes points, and then hands out new things while the
 * offered item stays.
 */
#include "practice/competition/EventGoods.h"

#include "practice/liveops/Rounds.h"
#include "protocol/ModPortal.pb.h"

namespace practice {

EventGoods::EventGoods(GameServer& server, uint64_t shop, std::span<const Row> rows) : _server(server) {
  auto& items = server.Remembered<Items>();
  for (const Row& row : rows) {
    _offers[items.Give(row.kind, row.count, {Place::AUCTION, 0, shop})] = row;
  }
}

std::chrono::milliseconds EventGoods::Left(const Row& row) const {
  return row.time.count() == 0 ? row.time : PresentRun(_server, row.time).left;
}

const EventGoods::Row* EventGoods::Find(uint64_t id) const {
  const auto offer = _offers.find(id);
  const bool isSold =
      offer != _offers.end() && (offer->second.time.count() == 0 || Left(offer->second).count() > 0);
  return isSold ? &offer->second : nullptr;
}

int EventGoods::Sell(uint64_t id, uint64_t price, EventPoints& points, int tooFew) {
  // All events have these codes.
  using Refusal = protocol::portal::ProtoBuyArtifactItemAns;
  auto& items = _server.Remembered<Items>();
  const Row* row = Find(id);
  if (!row) {
    // An offer whose time has run out stays in the map, which tells it from an id never offered.
    return _offers.contains(id) ? Refusal::ACTION_TIME_EXPIRED : Refusal::ITEM_NOT_FOUND;
  }
  if (!items.HasRoom(1)) {
    return Refusal::ITEM_NOT_FOUND;
  }
  if (row->price != price) {
    return Refusal::INCORRECT_PRICE;
  }
  if (points.left < price) {
    return tooFew;
  }
  points.left -= price;
  items.Give(row->kind, row->count);
  return 0;
}

const protocol::ArtifactInfo& EventGoods::Info(uint64_t id) const {
  return _server.Remembered<Items>().Find(id)->info;
}

}  // namespace practice
