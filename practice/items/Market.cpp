// What other players sell. The market lives while somebody looks at it: things come, and others buy them.

#include <algorithm>
#include <cmath>
#include <istream>
#include <map>

#include "practice/items/Items.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModShop.pb.h"

using namespace protocol::shop;
using namespace std::chrono_literals;
using practice::GameServer;
using practice::Items;
using practice::Place;
using protocol::consts::SHOP;

namespace {

constexpr uint32_t SELLERS = 6;

/// The guild's owl comes ten minutes after the first visit, and stays for an hour.
constexpr uint32_t OWL = 125;

// Each lot is listed under the id of an item that lies in `Items` at `Place::MARKET`, and the two
// must come and go together. `offers` counts up with each offer and never down, even when lots are
// sold.
struct Market {
  struct Lot {
    uint32_t seller = 0;
    protocol::ResourceSet price;
  };
  std::map<uint64_t, Lot> lots;
  uint32_t offers = 0;
  practice::Timer arrival;
  practice::Timer sale;
  practice::Timer owlComes;
  practice::Timer owlLeaves;
};
const practice::PlayerForgets<Market> FORGOTTEN;

/// From whatever suits a bag. Everybody has his own idea of a price, and every seventh wants diamonds.
void Offer(GameServer& server, Market& market, uint32_t kind) {
  // Size, seller and price all follow from this number. Take number 6 of a stacking kind priced
  // 500: 1 + 6 % 5 = 2 pieces worth 10 crystals, seller 0, and a price of 10 * 12 / 10 = 12
  // crystals.
  const uint32_t number = market.offers++;
  const auto& row = practice::GetRow<protocol::dic::ArtikulDic>(server, kind);
  const bool isPile = row.art_skills(protocol::consts::ART_SKILL_STACK_LIMIT) > 0;
  const uint32_t count = isPile ? 1 + number % 5 : 1;
  // Rows keep it in hundredths of a crystal.
  const double worth =
      count * static_cast<double>(row.art_skills(protocol::consts::ART_SKILL_GAME_PRICE)) / 100;
  Market::Lot lot;
  lot.seller = number % SELLERS;
  // The 1 keeps the price from being 0: what is worth 120 crystals costs 1 + 2 = 3 diamonds.
  if (number % 7 == 3) {
    lot.price.set_money_real(1 + std::floor(worth / 50));
  } else {
    lot.price.set_money_game(std::floor(worth * (10 + number % 4) / 10));
  }
  // In this place no piles are filled up, so the offer is a new item with the highest id so far.
  // Its lot thus comes last in the map, where `Arrive` looks for it.
  market.lots[server.Remembered<Items>().Give(kind, count, {Place::MARKET})] = lot;
}

void Tell(GameServer& server, uint64_t id, const Market::Lot& lot, UserArtifactWithMarketBacktimer& told) {
  auto& offer = *told.mutable_artifact();
  *offer.mutable_artifact()->mutable_artifact() = server.Remembered<Items>().Find(id)->info;
  *offer.mutable_price() = lot.price;
}

/// The dearer it is, the rarer.
constexpr uint32_t KINDS[] = {12, 31, 32, 5,  11, 2,  26, 12, 3,  4,  21, 34, 42, 46,
                              33, 25, 24, 29, 51, 35, 13, 45, 44, 1,  26, 31, 22, 27,
                              28, 41, 23, 15, 52, 3,  47, 4,  43, 25, 14, 24, 16};

void Arrive(GameServer& server, uint32_t kind) {
  auto& market = server.Remembered<Market>();
  Offer(server, market, kind);
  ProtoMarketArtifactsAddedEvt news;
  const auto& [id, lot] = *market.lots.rbegin();
  Tell(server, id, lot, *news.add_artifacts());
  server.Push(SHOP, MARKET_ARTIFACTS_ADDED, news);
}

ProtoMarketArtifactsRemovedEvt Removal(uint64_t id) {
  ProtoMarketArtifactsRemovedEvt news;
  news.add_artifact_ids(id);
  return news;
}

/// To somebody else, of which the player doesn't hear yet.
void Sell(GameServer& server, uint64_t id) {
  server.Remembered<Market>().lots.erase(id);
  server.Remembered<Items>().Take(id);
}

void AwaitArrival(GameServer& server) {
  auto& market = server.Remembered<Market>();
  // Each arrival sets the timer for the next. The count of offers picks the kind: a first visit
  // makes 41, as many as `KINDS` has, so the list then starts again with 12.
  market.arrival = server.After(20s, [&server, &market] {
    Arrive(server, KINDS[market.offers % std::size(KINDS)]);
    AwaitArrival(server);
  });
}
void AwaitSale(GameServer& server) {
  auto& market = server.Remembered<Market>();
  market.sale = server.After(20s, [&server, &market] {
    // What came first goes first. The news of it takes a moment.
    if (!market.lots.empty()) {
      // The lowest id is the oldest. It is copied, since the lot is gone at once and the push
      // comes 3 seconds later; an attempt to buy it in between gets `ARTIFACT_NOT_FOUND_INMARKET`.
      const uint64_t id = market.lots.begin()->first;
      Sell(server, id);
      server.Later(3s, [&server, id] { server.Push(SHOP, MARKET_ARTIFACTS_REMOVED, Removal(id)); });
    }
    AwaitSale(server);
  });
}

void Enter(GameServer& server, ProtoGetMarketArtifactsAns& answer) {
  auto& market = server.Remembered<Market>();
  // Without any offer so far, the whole list is put up for sale at once.
  if (market.offers == 0) {
    for (const uint32_t kind : KINDS) {
      Offer(server, market, kind);
    }
    // Neither timer does anything when it ends; just the time left is asked for, at first about
    // 600 and 4200 seconds.
    market.owlComes = server.After(10min, [] {});
    market.owlLeaves = server.After(70min, [] {});
  }
  auto& owl = *answer.add_options();
  owl.set_option_id(OWL);
  // These times are told in seconds.
  owl.set_start_backtimer(market.owlComes.Left() / 1000);
  owl.set_end_backtimer(market.owlLeaves.Left() / 1000);
  for (const auto& [id, lot] : market.lots) {
    Tell(server, id, lot, *answer.add_artifacts());
  }
  AwaitArrival(server);
  AwaitSale(server);
}

void Leave(GameServer& server, protocol::ProtoEmptyAns&) {
  auto& market = server.Remembered<Market>();
  // Empty timers replace the running ones until the next `Enter` sets both anew. The lots stay,
  // and the owl's time runs on.
  market.arrival = {};
  market.sale = {};
}

void TellSeller(GameServer& server, const ProtoGetUserOtherMarketArtifactsCmd& request,
                ProtoGetUserOtherMarketArtifactsAns& answer) {
  const auto& lots = server.Remembered<Market>().lots;
  // The lot asked about may be sold by now, and then the answer stays empty. Otherwise it lists
  // the seller's other lots without this one.
  const auto wanted = lots.find(request.artifact_id());
  for (const auto& [id, lot] : lots) {
    if (wanted != lots.end() && id != wanted->first && lot.seller == wanted->second.seller) {
      answer.add_artifact_ids(id);
    }
  }
}

void Buy(GameServer& server, const ProtoBuyMarketArtifactCmd& request, ProtoBuyArtifactAns& answer) {
  auto& market = server.Remembered<Market>();
  auto& items = server.Remembered<Items>();
  const uint64_t id = request.artifact_id();
  const auto lot = market.lots.find(id);
  if (lot == market.lots.end()) {
    answer.set_error_code(ProtoBuyArtifactAns::ARTIFACT_NOT_FOUND_INMARKET);
    // The client may still show this lot, so the removal is told behind the refusal.
    server.PushBehind(SHOP, MARKET_ARTIFACTS_REMOVED, Removal(id));
    return;
  }
  // Comes before the payment, because `Move` would notice a lack of room only after it.
  if (!items.HasRoom(1)) {
    throw std::runtime_error("there is no room for what the player buys");
  }
  answer.set_error_code(Pay(server.Remembered<practice::Purse>(), lot->second.price));
  if (answer.error_code() != 0) {
    return;
  }
  *answer.mutable_price() = lot->second.price;
  // This ends the life of `lot`, so its price has been copied into the answer first.
  market.lots.erase(lot);
  const Place wished{Place::SLOT, request.dest_slot_id()};
  // Into a taken slot `Move` would swap, and the player's own thing would land in the market
  // without a lot. It goes to whichever slot is free instead, and a pile may fill up others on the
  // way. A wished slot of 0 does the same.
  items.Move(id, items.Find(wished) ? Place{} : wished);
  items.Tell(*answer.mutable_changes());
  server.PushBehind(SHOP, MARKET_ARTIFACTS_REMOVED, Removal(id));
}

/// "new", "sold" or "missed": the player hears of that one only when he tries to buy it.
void Order(GameServer& server, std::istream& words) {
  std::string what;
  uint32_t kind = 0;
  if (!(words >> what >> kind) || (what != "new" && what != "sold" && what != "missed")) {
    throw std::runtime_error("market wants new, sold or missed, and a kind of item");
  }
  if (what == "new") {
    Arrive(server, kind);
    return;
  }
  // Every offer of this kind goes, not just one. `All` gives a list of its own, so `Sell` may take
  // items during the loop, but the id must be read before that.
  for (const practice::Item* item : server.Remembered<Items>().All(Place::MARKET)) {
    if (item->info.artikul_id() == kind) {
      const uint64_t id = item->info.art_id();
      Sell(server, id);
      if (what == "sold") {
        server.Push(SHOP, MARKET_ARTIFACTS_REMOVED, Removal(id));
      }
    }
  }
}
const practice::PlayerOrder MARKET("market",
                                   "new|sold|missed KIND: others put such an item up for sale, or buy it",
                                   Order);

const practice::PlayerScript MARKET_ANSWERS([](GameServer& server) {
  server.On(SHOP, GET_MARKET_ARTIFACTS, Enter);
  server.On(SHOP, EXIT_MARKET, Leave);
  server.On(SHOP, GET_USER_OTHER_MARKET_ARTIFACTS, TellSeller);
  server.On(SHOP, BUY_MARKET_ARTIFACT, Buy);
});

}  // namespace
