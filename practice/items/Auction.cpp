// The auction store: the game's own things, some of them cheaper for a while.

#include <istream>
#include <map>
#include <optional>
#include <stdexcept>

#include "practice/items/Items.h"
#include "practice/liveops/Rounds.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModAuchan.pb.h"

using namespace protocol::auchan;
using namespace std::chrono_literals;
using practice::GameServer;
using practice::Item;
using practice::Items;
using practice::Place;
using BuyAnswer = ProtoBuyAuchanItemAns;

namespace {

constexpr uint32_t TRADE_ACCOUNT = 5;

// Crystals are the purse's money_game, and diamonds its money_real.
protocol::ResourceSet Crystals(double amount) {
  protocol::ResourceSet price;
  price.set_money_game(amount);
  return price;
}
protocol::ResourceSet Diamonds(double amount) {
  protocol::ResourceSet price;
  price.set_money_real(amount);
  return price;
}

/// A thing that is sold for a while, or only to some; all others are always there.
struct Sale {
  /// What is left of it; none if it has no end.
  std::optional<std::chrono::milliseconds> Left(GameServer& server) const {
    return time > 0ms ? std::optional(practice::PresentRun(server, time).left) : std::nullopt;
  }

  // As the client gets it, but without the remaining time, which TellOffer works out for each
  // answer. Its quantity goes down with each purchase.
  ActionInfo info;
  // Zero means that the sale has no end.
  std::chrono::milliseconds time{0};
};

/// What lies in the store is an item there; it says itself what it costs.
struct Auction {
  explicit Auction(GameServer& server);

  // By the id of the item that is for sale. An item in the store without an entry here is sold at
  // any time and in any number.
  std::map<uint64_t, Sale> sales;
};
const practice::PlayerForgets<Auction> FORGOTTEN;

// Fills the store: first the sales, then the things that are always there. Both are given as items
// in the auction's place, and sales only adds what is special about some of them.
Auction::Auction(GameServer& server) {
  auto& items = server.Remembered<Items>();
  const auto offer = [&](uint32_t kind, const protocol::ResourceSet& price, uint32_t count = 1) {
    const uint64_t id = items.Give(kind, count, {Place::AUCTION});
    // The item comes with a price of its own, which is replaced by the one asked here.
    items.Change(id, [&](protocol::ArtifactInfo& info) { *info.mutable_sell_price() = price; });
    return id;
  };
  const auto sell = [&](uint32_t kind, const protocol::ResourceSet& price, const protocol::ResourceSet& usual,
                        ActionState state, uint32_t quantity, std::chrono::milliseconds time) -> Sale& {
    // Entries of a map stay where they are when others are added, so the reference that is
    // returned can still be used to change the sale, as is done for the market account below.
    Sale& sale = sales[offer(kind, price)];
    *sale.info.mutable_normal_price() = usual;
    sale.info.set_state(state);
    sale.info.set_quantity(quantity);
    sale.time = time;
    return sale;
  };
  // Kind 22 costs 21 diamonds instead of 30, can be bought 12 times and is offered for 4 hours.
  sell(22, Diamonds(21), Diamonds(30), HIT, 12, 4h);
  sell(23, Diamonds(90), Diamonds(90), JUST_BEGUN, 5, 0ms);
  sell(45, Crystals(900), Crystals(1200), ENDS, 1, 10min);
  sell(28, Crystals(2400), Crystals(3000), NORMAL, 7, 26h);
  sell(26, Crystals(400), Crystals(500), NORMAL, 9, 0ms).info.set_market_account(true);
  for (const uint32_t kind : {1, 2, 3, 4, 11, 21, 24, 25, 27, 29, 41, 42, 43, 44, 46}) {
    // Eight times what a dealer gives for it.
    items.Change(items.Give(kind, 1, {Place::AUCTION}), [](protocol::ArtifactInfo& info) {
      info.mutable_sell_price()->set_money_game(info.sell_price().money_game() * 8);
    });
  }
  // The price is for the whole pile: 450 crystals buy all five.
  offer(5, Crystals(450), 5);
  offer(51, Crystals(450), 5);
  offer(52, Diamonds(3));
  for (const uint32_t kind : {13, 14, 15, 16}) {
    offer(kind, Crystals(300));
  }
  for (const uint32_t kind : {12, 31, 32, 34, 35}) {
    offer(kind, Crystals(350), 10);
  }
  offer(33, Diamonds(6), 10);
}

void TellOffer(GameServer& server, ProtoGetAuchanItemsInfoAns& answer) {
  // Asked for before the items are listed, because it is the making of the Auction that puts them
  // there.
  auto& auction = server.Remembered<Auction>();
  for (const Item* item : server.Remembered<Items>().All(Place::AUCTION)) {
    const auto sale = auction.sales.find(item->info.art_id());
    const bool isSale = sale != auction.sales.end();
    const auto left = isSale ? sale->second.Left(server) : std::nullopt;
    // Only a sale that has run out is skipped. Without an end, left is empty, and that is not
    // equal to zero.
    if (left == 0ms) {
      continue;
    }
    AuchanItem& told = *answer.add_items();
    *told.mutable_artifact() = item->info;
    if (isSale) {
      *told.mutable_action_info() = sale->second.info;
      // Written to the answer's copy, not to the sale. A sale without an end tells 0.
      told.mutable_action_info()->set_remain_time(static_cast<uint32_t>(left.value_or(0ms).count()));
    }
  }
}

// Returns 0 or the error for the client. Everything that can refuse comes before the payment, so
// there is never money to give back.
int Buy(GameServer& server, const ProtoBuyAuchanItemCmd& request) {
  auto& items = server.Remembered<Items>();
  const Item* item = items.Find(request.art_id());
  if (!item || item->place.kind != Place::AUCTION) {
    return BuyAnswer::ITEM_NOT_FOUND;
  }
  auto& sales = server.Remembered<Auction>().sales;
  const auto sale = sales.find(request.art_id());
  const bool isSale = sale != sales.end();
  // The client may still show a sale that has ended since it asked for the list.
  if (isSale && sale->second.Left(server) == 0ms) {
    return BuyAnswer::ACTION_TIME_EXPIRED;
  }
  // The client sends the price it has shown. If that has changed since, for example by the order
  // below, the player must not pay something else unawares. The messages are compared by their
  // bytes.
  if (request.price().SerializeAsString() != item->info.sell_price().SerializeAsString()) {
    return BuyAnswer::INCORRECT_PRICE;
  }
  if (isSale && sale->second.info.market_account() &&
      !server.Remembered<practice::Accounts>().Has(TRADE_ACCOUNT)) {
    return BuyAnswer::NO_MARKET_ACCOUNT;
  }
  if (!items.HasRoom(1)) {
    // The client makes room before it asks, so there is no word for it.
    return BuyAnswer::ITEM_NOT_FOUND;
  }
  if (const int error = Pay(server.Remembered<practice::Purse>(), request.price())) {
    return error;
  }
  // If something already lies in the wanted slot, 0 lets the thing go to any free one.
  const uint32_t slot = items.Find({Place::SLOT, request.dest_slot_id()}) ? 0 : request.dest_slot_id();
  // The player gets a new thing of this kind, with as many pieces as the pile has. The one in the
  // store stays for the next purchase.
  items.Give(item->info.artikul_id(), item->IsPile() ? item->Durability() : 1, {Place::SLOT, slot});
  if (isSale) {
    sale->second.info.set_quantity(sale->second.info.quantity() - 1);
    if (sale->second.info.quantity() == 0) {
      // The item has to go together with its sale. Left alone it would count as one of the things
      // that are always there, and could be bought without limit.
      items.Take(request.art_id());
      sales.erase(sale);
    }
  }
  return 0;
}

const practice::PlayerOrder REPRICE(
    "reprice", "KIND DIAMONDS: what this thing costs in the auction from now on",
    [](GameServer& server, std::istream& words) {
      uint32_t kind = 0;
      double price = 0;
      if (!(words >> kind >> price)) {
        throw std::runtime_error("reprice wants a kind of thing and diamonds");
      }
      auto& items = server.Remembered<Items>();
      // Changes each offer of this kind, whether on sale or not. The whole price is replaced, so
      // one in crystals becomes one in diamonds. The usual price that a sale shows stays.
      for (const Item* item : items.All(Place::AUCTION)) {
        if (item->info.artikul_id() == kind) {
          items.Change(item->info.art_id(),
                       [&](protocol::ArtifactInfo& info) { *info.mutable_sell_price() = Diamonds(price); });
        }
      }
    });

const practice::PlayerScript AUCTION([](GameServer& server) {
  server.On(protocol::consts::AUCHAN, GET_AUCHAN_ITEMS_INFO, TellOffer);
  server.On(protocol::consts::AUCHAN, BUY_AUCHAN_ITEM,
            [](GameServer& game, const ProtoBuyAuchanItemCmd& request, BuyAnswer& answer) {
              answer.set_error_code(Buy(game, request));
              // Only a purchase that went through has changed any items, so a refusal carries
              // nothing but its code.
              if (answer.error_code() == 0) {
                game.Remembered<Items>().Tell(*answer.mutable_changes());
              }
            });
});

}  // namespace
