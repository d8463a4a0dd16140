// What is cheaper for a while.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <istream>
#include <map>

#include "practice/content/ContentServer.h"
#include "practice/liveops/Rounds.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"

using practice::GameServer;
using namespace std::chrono_literals;

namespace {

// Numbers under which the client knows the discounts. `MEDALS` is also the last one that
// `TellDiscounts` goes through, so a higher one has to move that bound.
constexpr uint32_t LOOKS = 2;
constexpr uint32_t SPELLS = 4;
constexpr uint32_t MEDALS = 5;
/// What spells and medals cost then, of their usual price.
constexpr double LOW = 0.8;

/// The discounts, and what they change. The client asks for them with each new data.
struct Sales {
  explicit Sales(GameServer& server);

  /// Those that somebody has ordered go before the usual ones.
  std::map<uint32_t, practice::Timer> ordered;
  /// What medals usually cost.
  std::map<uint32_t, protocol::ResourceSet> prices;
  /// The share of it that looks cost while theirs runs, by medal.
  std::map<uint32_t, double> looks;
};
const practice::PlayerForgets<Sales> FORGOTTEN;
// Kept under EVERYBODY, so all players share one set of sales. The first call builds it and
// thereby reads the usual prices.
Sales& AllSales(GameServer& server) { return server.Remembered<Sales>(GameServer::EVERYBODY); }

/// Those at the auction have 3.
constexpr std::pair<uint32_t, std::chrono::hours> USUAL[] = {{LOOKS, 28h}, {3, 26h}};

/// Milliseconds; 0 if it doesn't run.
uint64_t LeftOf(GameServer& server, uint32_t discount) {
  // An order decides even after its time is over: it then gives 0, and the usual round of that
  // discount stays off. So ordering 2 for a second also ends the sale on looks.
  const auto& ordered = AllSales(server).ordered;
  if (const auto found = ordered.find(discount); found != ordered.end()) {
    return found->second.Left();
  }
  const auto usual = std::ranges::find(USUAL, discount, &std::pair<uint32_t, std::chrono::hours>::first);
  return usual == std::end(USUAL) ? 0 : practice::PresentRun(server, usual->second).left / 1ms;
}

/// As they are with the discounts that run now.
void SetPrices(GameServer& server, protocol::dic::Dictionaries& tables) {
  // Before any writing below: on first use this reads the usual prices from the tables.
  Sales& sales = AllSales(server);
  const auto share = [&](uint32_t discount, double low) { return LeftOf(server, discount) ? low : 1; };
  for (auto& parameter : *tables.mutable_parameters()) {
    // `PriceOf` in the school multiplies by this parameter, so spells need no prices of their own
    // here. It is text: "0.8" during the sale, "1" otherwise.
    if (parameter.name() == "user_spells_learn_price_coef") {
      parameter.set_value(fmt::to_string(share(SPELLS, LOW)));
    } else if (parameter.name() == "medal_discount_coeff") {
      parameter.set_value(fmt::to_string(share(MEDALS, LOW)));
    }
  }
  // Counted from the remembered usual price, not from the one in the table, so that running this
  // again doesn't lower a price twice. Both discounts multiply: a look with a share of 0.5 costs
  // 0.8 * 0.5 = 0.4 of its price while both run, and all of it when neither does.
  for (auto& medal : *tables.mutable_medals()) {
    if (const auto price = sales.prices.find(medal.medal_id()); price != sales.prices.end()) {
      const auto look = sales.looks.find(medal.medal_id());
      medal.set_price_coeff(share(MEDALS, LOW) *
                            (look == sales.looks.end() ? 1 : share(LOOKS, look->second)));
      *medal.mutable_price() = practice::Share(price->second, medal.price_coeff());
    }
  }
}
const practice::HourOfTables PRICES(SetPrices);

// The tables change first, then the clients hear that there is new data; the other way round they
// could fetch the old prices.
void ChangePrices(GameServer& server) {
  Content(server).Change([&](protocol::dic::Dictionaries& tables) { SetPrices(server, tables); });
  TellNewData(server);
}

Sales::Sales(GameServer& server) {
  for (const auto& medal : Content(server).Tables().medals()) {
    if (medal.has_price()) {
      prices[medal.medal_id()] = medal.price();
    }
    // A coefficient below 1 marks a look whose price in the table is already lowered. Dividing
    // brings back the usual one: 60 at 0.75 gives 80. Rounding removes what the division leaves
    // behind the point. Only real money is raised; other parts of the price stay as they are.
    if (medal.price_coeff() < 1) {
      looks[medal.medal_id()] = medal.price_coeff();
      prices[medal.medal_id()].set_money_real(std::round(medal.price().money_real() / medal.price_coeff()));
    }
  }
}

void TellDiscounts(GameServer& server, protocol::services::ProtoGetDiscountsAns& answer) {
  for (uint32_t id = 1; id <= MEDALS; ++id) {
    // Discounts that don't run are left out of the answer.
    if (const uint64_t left = LeftOf(server, id)) {
      auto& discount = *answer.add_discounts();
      discount.set_discount_id(id);
      discount.set_backtimer(static_cast<uint32_t>(left));
    }
  }
}

const practice::PlayerOrder SALE(
    "sale", "DISCOUNT SECONDS: how long it runs from now on; 2 is on looks, 4 on spells, 5 on medals",
    [](GameServer& server, std::istream& words) {
      uint32_t discount = 0;
      int seconds = 0;
      if (!(words >> discount >> seconds)) {
        throw std::runtime_error("sale wants a discount and seconds");
      }
      // The timer has to be in place before `ChangePrices`, which reads it through `LeftOf`.
      // Prices are set once now and once more when it ends, to bring the usual ones back: "sale 5
      // 60" makes medals cheaper for a minute.
      AllSales(server).ordered[discount] =
          server.After(std::chrono::seconds(seconds), [&server] { ChangePrices(server); });
      ChangePrices(server);
    });

const practice::PlayerScript SALES([](GameServer& server) {
  server.On(protocol::consts::SERVICE, protocol::services::GET_DISCOUNTS, TellDiscounts);
});

}  // namespace
