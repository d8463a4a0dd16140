/*
 * Puts each row's goods into the player's Items, at a place that belongs to the shop, so that they
 * have ids and properties to show. Buying leaves them there: Give makes new ones from the row.
 */
#include "practice/EventGoods.h"

namespace practice {

EventGoods::EventGoods(GameServer& server, uint64_t shop, std::span<const Row> rows) : _server(server) {
  auto& items = server.Remembered<Items>();
  for (const Row& row : rows) {
    Offer& offer = _offers[items.Give(row.kind, row.count, {Place::AUCTION, 0, shop})];
    offer.row = row;
    if (row.time > std::chrono::milliseconds(0)) {
      // Nothing happens at the end; the timer is only asked how much time is left.
      offer.end = server.After(row.time, [] {});
    }
  }
}

const EventGoods::Row* EventGoods::Find(uint64_t id) const {
  const auto offer = _offers.find(id);
  const bool isSold =
      offer != _offers.end() && (offer->second.row.time.count() == 0 || offer->second.end.Left());
  return isSold ? &offer->second.row : nullptr;
}

// It doesn't look at the time, and an unknown id throws: ask Find first.
void EventGoods::Give(uint64_t id) {
  const Row& row = _offers.at(id).row;
  _server.Remembered<Items>().Give(row.kind, row.count);
}

const protocol::ArtifactInfo& EventGoods::Info(uint64_t id) const {
  return _server.Remembered<Items>().Find(id)->info;
}

}  // namespace practice
