// What is cheaper for a while.

#include <cmath>
#include <istream>
#include <map>

#include "practice/ContentServer.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"

using practice::GameServer;
using namespace std::chrono_literals;

namespace {

// The one discount that changes prices in the tables. The others only have their time told.
constexpr uint32_t LOOKS = 2;

/// The discounts, and what the looks among them cost less. The client asks for them with each new data.
struct Sales {
  explicit Sales(GameServer& server);

  std::map<uint32_t, practice::Timer> byDiscount;
  /// Shares of the usual price, by medal; the tables have them while the discount runs.
  std::map<uint32_t, double> looks;
};
Sales& AllSales(GameServer& server) { return server.Remembered<Sales>(GameServer::EVERYBODY); }

/// As they are with or without the discount on looks.
void SetPrices(GameServer& server) {
  // The first call to AllSales creates Sales, and that must happen while the tables still hold the
  // shares they came with. Once a price is put back, the coefficient in the tables is 1 and the
  // share is found only in looks.
  const bool areLow = AllSales(server).byDiscount[LOOKS].Left() > 0;
  Content(server).Change([&](protocol::dic::Dictionaries& tables) {
    for (auto& medal : *tables.mutable_medals()) {
      const auto look = AllSales(server).looks.find(medal.medal_id());
      // A coefficient below 1 shows that the medal is cheap in the tables now. Only a medal whose
      // state differs from the wanted one is changed, so calling this twice doesn't lower a price
      // twice.
      if (look != AllSales(server).looks.end() && (medal.price_coeff() < 1) != areLow) {
        const double price = medal.price().money_real();
        // With a share of 0.75 a price of 200 becomes 150, and 150 / 0.75 gives 200 again at the
        // end.
        medal.mutable_price()->set_money_real(std::round(areLow ? price * look->second : price / look->second));
        medal.set_price_coeff(areLow ? look->second : 1);
      }
    }
  });
  TellNewData(server);
}

Sales::Sales(GameServer& server) {
  for (const auto& medal : Content(server).Tables().medals()) {
    if (medal.price_coeff() < 1) {
      looks[medal.medal_id()] = medal.price_coeff();
    }
  }
  byDiscount[1] = server.After(58h, [&server] { SetPrices(server); });
  byDiscount[LOOKS] = server.After(28h, [&server] { SetPrices(server); });
  // At the auction.
  byDiscount[3] = server.After(26h, [] {});
}

void TellDiscounts(GameServer& server, protocol::services::ProtoGetDiscountsAns& answer) {
  for (const auto& [id, end] : AllSales(server).byDiscount) {
    // A discount that has run out stays in the map with nothing left, and is not told.
    if (end.Left()) {
      auto& discount = *answer.add_discounts();
      discount.set_discount_id(id);
      discount.set_backtimer(static_cast<uint32_t>(end.Left()));
    }
  }
}

const practice::PlayerOrder SALE("sale", "DISCOUNT SECONDS: how long it runs from now on; 2 is on looks",
                                 [](GameServer& server, std::istream& words) {
                                   uint32_t discount = 0;
                                   int seconds = 0;
                                   if (!(words >> discount >> seconds)) {
                                     throw std::runtime_error("sale wants a discount and seconds");
                                   }
                                   // A number that has no discount yet gets an entry of its own.
                                   // The prices are set at once for the new time, and again by the
                                   // timer when it is over.
                                   AllSales(server).byDiscount[discount] = server.After(
                                       std::chrono::seconds(seconds), [&server] { SetPrices(server); });
                                   SetPrices(server);
                                 });

const practice::PlayerScript SALES([](GameServer& server) {
  server.On(protocol::consts::SERVICE, protocol::services::GET_DISCOUNTS, TellDiscounts);
});

}  // namespace
