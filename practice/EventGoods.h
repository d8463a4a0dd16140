#pragma once

#include <chrono>
#include <map>
#include <span>

#include "practice/GameServer.h"
#include "practice/Items.h"

namespace practice {

/// What an event sells for its points. A shop derives from it, and is remembered:
///
///     struct PortalShop : practice::EventGoods {
///       explicit PortalShop(GameServer& server) : EventGoods(server, protocol::consts::PORTAL, ROWS) {}
///     };
class EventGoods {
 public:
  struct Row {
    uint32_t kind;
    uint32_t count;
    uint64_t price;
    /// Of a sale, an `ActionState`; 0: always sold.
    int state = 0;
    uint64_t usual = 0;
    std::chrono::milliseconds time{0};
  };

  /// `shop` tells the things of several shops apart.
  EventGoods(GameServer& server, uint64_t shop, std::span<const Row> rows);

  /// Null if it isn't sold, or not any more.
  const Row* Find(uint64_t id) const;
  /// To the player, who has paid.
  void Give(uint64_t id);

  /// Into the answer of the shop's own module.
  template <class Items>
  void Tell(Items& items) const {
    for (const auto& [id, offer] : _offers) {
      if (!Find(id)) {
        continue;
      }
      const auto& info = Info(id);
      auto& item = *items.Add();
      item.mutable_artifact()->set_art_id(id);
      item.mutable_artifact()->set_artikul_id(info.artikul_id());
      *item.mutable_artifact()->mutable_modifiers() = info.modifiers();
      *item.mutable_artifact()->mutable_skills() = info.skills();
      item.mutable_artifact()->set_sell_price(offer.row.price);
      if (offer.row.state) {
        auto& sale = *item.mutable_action_info();
        sale.set_state(static_cast<decltype(sale.state())>(offer.row.state));
        sale.set_normal_price(offer.row.usual);
        sale.set_quantity(3);
        sale.set_remain_time(static_cast<uint32_t>(offer.end.Left()));
      }
    }
  }

 private:
  struct Offer {
    Row row;
    Timer end;
  };
  const protocol::ArtifactInfo& Info(uint64_t id) const;

  GameServer& _server;
  std::map<uint64_t, Offer> _offers;
};

}  // namespace practice
