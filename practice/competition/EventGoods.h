#pragma once

#include <chrono>
#include <map>
#include <span>

#include "practice/items/Items.h"
#include "practice/server/GameServer.h"

namespace practice {

/// What the player has won of an event's points.
struct EventPoints {
  void Win(uint64_t points) {
    left += points;
    won += points;
  }

  uint64_t left = 0;
  /// Of the whole event, also what is spent.
  uint64_t won = 0;
};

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

  /// Takes its price from the player's points. False if the shop refuses, with the reason in the answer.
  /// `tooFew`: what its module says to too few points.
  template <class Request, class Answer>
  bool Sell(const Request& request, EventPoints& points, int tooFew, Answer& answer) {
    answer.set_error_code(Sell(request.art_id(), request.price(), points, tooFew));
    if (answer.error_code() != 0) {
      return false;
    }
    _server.Remembered<Items>().Tell(*answer.mutable_changes());
    return true;
  }

  /// Writes all that is on sale into `items`, the list in the answer of the event's own module.
  template <class Items>
  void Tell(Items& items) const {
    for (const auto& [id, row] : _offers) {
      if (!Find(id)) {
        continue;
      }
      const auto& info = Info(id);
      auto& item = *items.Add();
      item.mutable_artifact()->set_art_id(id);
      item.mutable_artifact()->set_artikul_id(info.artikul_id());
      *item.mutable_artifact()->mutable_modifiers() = info.modifiers();
      *item.mutable_artifact()->mutable_skills() = info.skills();
      item.mutable_artifact()->set_sell_price(row.price);
      if (row.state) {
        auto& sale = *item.mutable_action_info();
        sale.set_state(static_cast<decltype(sale.state())>(row.state));
        sale.set_normal_price(row.usual);
        sale.set_quantity(3);
        sale.set_remain_time(static_cast<uint32_t>(Left(row).count()));
      }
    }
  }

 private:
  std::chrono::milliseconds Left(const Row& row) const;
  /// Null if it isn't sold, or not any more.
  const Row* Find(uint64_t id) const;
  int Sell(uint64_t id, uint64_t price, EventPoints& points, int tooFew);
  const protocol::ArtifactInfo& Info(uint64_t id) const;

  GameServer& _server;
  std::map<uint64_t, Row> _offers;
};

}  // namespace practice
