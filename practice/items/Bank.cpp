// What the bank sells for the purse's own money. Real money takes a store.

#include <algorithm>
#include <functional>
#include <istream>
#include <map>

#include "practice/clans/Clan.h"
#include "practice/content/ContentServer.h"
#include "practice/items/Endless.h"
#include "practice/items/Items.h"
#include "practice/items/Offers.h"
#include "practice/items/Payments.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"

using namespace protocol::services;
using namespace std::chrono_literals;
using practice::GameServer;
using practice::Items;
using protocol::consts::SERVICE;

namespace {

/// What is in a parcel: kinds, and how many of each.
const std::map<uint32_t, std::vector<std::pair<uint32_t, uint32_t>>> PARCELS = {
    {161, {{24, 1}, {5, 5}, {31, 10}}}, {162, {{52, 3}, {28, 1}, {51, 5}}}, {163, {{66, 1}}}};
// The one parcel that is sold once and comes by letter, where the others go straight to the
// player's things.
constexpr uint32_t FESTIVAL_PASS = 163;

/// Only now and then: the option, and for how long.
constexpr uint32_t HAPPY_HOUR = 104;
constexpr auto HAPPY_TIME = 10min;
// The row of the bonus table that GiveMoney multiplies by, and also the number the client is told.
constexpr uint32_t BONUS = 1;
constexpr auto BONUS_TIME = 2h;

// Needed here already, since the timer in Ends calls it.
void TellNews(GameServer& server);

/// What runs out.
struct Ends {
  // The timer starts with the object, and at its end the client gets a new list, in which the
  // happy hour is missing.
  explicit Ends(GameServer& server) : happyHour(server.After(HAPPY_TIME, [&server] { TellNews(server); })) {}
  practice::Timer happyHour;
  /// The first purchase brings it.
  practice::Timer bonus;
  // Stays true after the bonus has ended, so that a later purchase does not bring another.
  bool hadBonus = false;
};
/// The happy hour comes with each start.
const practice::PlayerKept<Ends> KEPT("bank", [](practice::Fields& fields, Ends& ends) {
  // The timer of the happy hour is left out, so it is not restored but begins anew. The bonus goes
  // on with what was left of it.
  fields("bonus", ends.bonus)("hadBonus", ends.hadBonus);
});

// One thing that can be bought, and how it is handed over. Whether it may be sold now is up to
// IsOnSale, and taking the price up to Exchange.
struct Goods {
  // Points into the content's tables, so it is good only as long as they are.
  const protocol::dic::BaseOption* option = nullptr;
  // Hands it over without asking for money or counting the purchase.
  std::function<void()> give;
  /// The bank itself shows it.
  bool isInBank = false;
  /// It is sold once.
  bool isSingle = false;
  /// It costs no money.
  bool takesFilm = false;
};

/// With what is on top, and what the present bonus makes of it. An offer's comes by letter, also if it has
/// ended while the player paid.
void GiveMoney(GameServer& server, uint32_t type, const protocol::dic::PaymentOption& option) {
  // The bonus in the option is a fixed extra and has nothing to do with the timed one, which comes
  // on top: 100 crystals and 20 extra make 120, and with a coefficient of 1.5 they make 180.
  auto amount = practice::Sum(option.resource_profit().amount(), option.resource_profit().bonus());
  if (server.Remembered<Ends>().bonus.Left()) {
    const auto& bonus = practice::GetRow<protocol::dic::PaymentBonusesDic>(server, BONUS);
    // Only crystals are multiplied. A coefficient that is missing or below 1 counts as 1, so the
    // bonus can never take anything away.
    amount.set_money_game(amount.money_game() * std::max(bonus.payment_coeff().money_game(), 1.0));
  }
  const uint32_t id = option.base_option().option_id();
  // The number is enough for a special offer, even if it is no longer offered. Other options go by
  // letter only while they are offered, and straight to the purse otherwise.
  if (practice::IsSpecialOffer(id) || practice::IsOffered(server, id)) {
    practice::GiveOffer(server, type, id, amount);
  } else {
    PayOut(server.Remembered<practice::Purse>(), amount);
  }
}

/// What an offer sells comes as a letter.
void SendPass(GameServer& server) {
  // Sends only the first kind of the parcel, which is all that this one holds.
  const auto& [kind, count] = PARCELS.at(FESTIVAL_PASS).front();
  Post(server, {.type = practice::PURCHASE,
                .numbers = {protocol::dic::OptionTypesDic::ARTIKUL, FESTIVAL_PASS},
                .rewards = {practice::Reward(protocol::consts::STACKABLE_ARTIFACT_REWARD, {kind, count})}});
}

/// Everything that is sold, by its number.
std::map<uint32_t, Goods> AllGoods(GameServer& server) {
  // Made anew for each question, from the tables as they are. The functions in it refer to the
  // server and to rows of the tables, so it is meant for use at once and not for keeping.
  std::map<uint32_t, Goods> goods;
  const auto add = [&](const protocol::dic::BaseOption& option, std::function<void()> give,
                       bool isInBank = false, bool isSingle = false, bool takesFilm = false) {
    // If two tables use the same number, the later one replaces the earlier.
    goods[option.option_id()] = {&option, std::move(give), isInBank, isSingle, takesFilm};
  };
  // Takes rows of different types, as long as each has a payment option. Special offers are left
  // out of the bank's list but can still be bought, and a placement marks what is paid for by
  // watching a film.
  const auto addMoney = [&](protocol::dic::OptionTypesDic::OptionType type, const auto& rows) {
    for (const auto& row : rows) {
      const auto& payment = row.payment_option();
      const uint32_t id = payment.base_option().option_id();
      add(
          payment.base_option(), [&server, &payment, type] { GiveMoney(server, type, payment); },
          !practice::IsSpecialOffer(id), payment.single_time_sell(), payment.placement_id() != 0);
    }
  };
  const auto& tables = practice::Content(server).Tables();
  using protocol::dic::OptionTypesDic;
  addMoney(OptionTypesDic::DIAMOND, tables.diamond_options());
  addMoney(OptionTypesDic::CRYSTAL_ENERGY, tables.crystal_energy_options());
  addMoney(OptionTypesDic::ONYX, tables.new_resource_options());
  addMoney(OptionTypesDic::COLOSSUS_FRAGMENTS, tables.colossus_fragments_options());
  for (const auto& row : tables.artikul_options()) {
    const uint32_t id = row.base_option().option_id();
    // The pass has its own way of being given and is sold once. Each other option in this table
    // needs an entry in PARCELS, or handing it over throws.
    if (id == FESTIVAL_PASS) {
      add(
          row.base_option(), [&server] { SendPass(server); }, true, true);
    } else {
      add(
          row.base_option(), [&server, id] { GiveItems(server, PARCELS.at(id)); }, true);
    }
  }
  for (const auto& row : tables.market_options()) {
    // Not shown in the bank's list, like the accounts below, but Exchange finds it by its number.
    // Capturing row by reference outlives the loop, because row itself only refers to the table's
    // entry.
    add(row.base_option(), [&] {
      for (const auto& artifact : row.artifacts()) {
        // Of a pile, how many there are.
        GiveItems(server, {{artifact.artikul_id(),
                            artifact.skills().art_skills(7) ? artifact.skills().art_skills(1) : 1}});
      }
    });
  }
  for (const auto& row : tables.account_options()) {
    add(row.base_option(), [&] {
      const auto& profit = row.account_profit();
      // The table has the duration in ms.
      practice::Prolong(server, profit.account_id(), std::chrono::milliseconds(profit.duration()));
    });
  }
  return goods;
}

bool IsOnSale(GameServer& server, uint32_t id, const Goods& goods) {
  // Three things can keep it back: it is sold once and has been bought, it is the happy hour and
  // that is over, or it is a special offer that this player doesn't have at present.
  return !(goods.isSingle && server.Remembered<practice::Purchases>().counts[id]) &&
         !(id == HAPPY_HOUR && !server.Remembered<Ends>().happyHour.Left()) &&
         (!practice::IsSpecialOffer(id) || practice::IsOffered(server, id));
}

/// What the bank shows now.
template <class Message>
void TellOffers(GameServer& server, Message& message) {
  // A template because the answer to a question and the news that is pushed are different messages
  // with the same list in them.
  for (const auto& [id, goods] : AllGoods(server)) {
    if (!goods.isInBank || !IsOnSale(server, id, goods)) {
      continue;
    }
    auto& told = *message.add_rewards();
    told.set_option_id(id);
    told.set_purchases_count(server.Remembered<practice::Purchases>().counts[id]);
    if (id == HAPPY_HOUR) {
      // Only the happy hour shows a clock, in the timer's own unit.
      told.set_backtimer(static_cast<uint32_t>(server.Remembered<Ends>().happyHour.Left()));
    }
    // Options without a parcel are shown without contents.
    if (const auto parcel = PARCELS.find(id); parcel != PARCELS.end()) {
      for (const auto& [kind, count] : parcel->second) {
        auto& reward = *told.add_rewards();
        reward.set_reward_id(protocol::consts::STACKABLE_ARTIFACT_REWARD);
        reward.add_params(kind);
        reward.add_params(count);
      }
    }
  }
}

// Sends the whole list again, not just what is different, so it can be called after any change to
// what is on sale.
void TellNews(GameServer& server) {
  ProtoPaymentRewardsChangedEvt news;
  TellOffers(server, news);
  server.Push(SERVICE, PAYMENT_REWARDS_CHANGED, news);
}

void TellContents(GameServer&, const ProtoGetOptionArtikulsCmd& request, ProtoGetOptionArtikulsAns& answer) {
  const auto parcel = PARCELS.find(request.option_id());
  if (parcel != PARCELS.end()) {
    for (const auto& [kind, count] : parcel->second) {
      // Only the kinds, without how many. An option that has no parcel gets an empty answer.
      answer.add_artikul_ids(kind);
    }
  }
}

void TellBonus(GameServer& server, ProtoGetPaymentBonusAns& answer) {
  // Without a running bonus the answer stays empty.
  if (const auto left = server.Remembered<Ends>().bonus.Left()) {
    answer.set_pay_bonus_id(BONUS);
    answer.set_backtimer(static_cast<uint32_t>(left));
  }
}

/// Without those that only tell what others cost before.
void TellAccountOptions(GameServer& server, ProtoGetAccountOptionsAns& answer) {
  const auto& options = practice::Content(server).Tables().account_options();
  for (const auto& option : options) {
    const uint32_t id = option.base_option().option_id();
    // An option that another one names as its parent is left out: if 8 has the parent 5, then 8 is
    // told and 5 is not.
    if (std::ranges::none_of(options, [id](const auto& other) { return other.parent_id() == id; })) {
      answer.add_option_ids(id);
    }
  }
}

/// A clan has one account at a time, and its head buys it.
bool IsOpenToPlayer(GameServer& server, uint32_t option) {
  for (const auto& row : practice::Content(server).Tables().account_options()) {
    // Anything that is not a clan's account falls through to the end and is open to everybody. For
    // a clan's account the player has to lead the clan, and none may be running.
    if (row.base_option().option_id() == option &&
        practice::IsClanAccount(server, row.account_profit().account_id())) {
      return practice::LedClan(server) && !practice::ClanAccount(server);
    }
  }
  return true;
}

void Exchange(GameServer& server, const ProtoDoExchangeCmd& request, protocol::ProtoDefaultAns& answer) {
  // Cards of the endless offer have their own rules and price, so nothing below applies to them,
  // neither the count of purchases nor the bonus.
  if (practice::IsEndlessCard(server, request.option_id())) {
    answer.set_error_code(practice::TakeEndlessCard(server, request.option_id()));
    return;
  }
  // Has to live to the end of the function, as found and goods point into it.
  const auto all = AllGoods(server);
  const auto found = all.find(request.option_id());
  // Refused is what doesn't exist, costs real money or a film, is not on sale now, or is not for
  // this player.
  if (found == all.end() || !found->second.option->external_money().empty() || found->second.takesFilm ||
      !IsOnSale(server, found->first, found->second) || !IsOpenToPlayer(server, found->first)) {
    // The client can tell something that was already bought from something that isn't there, so
    // this case has its own code.
    const bool isOwned = found != all.end() && found->second.isSingle &&
                         server.Remembered<practice::Purchases>().counts[found->first];
    answer.set_error_code(isOwned ? protocol::consts::DUPLICATE_PURCHASE_PROHIBITED
                                  : protocol::consts::NOT_FOUND);
    return;
  }
  const Goods& goods = found->second;
  // The code of a failed payment goes to the client as it is, and nothing is given or counted.
  answer.set_error_code(Pay(server.Remembered<practice::Purse>(), goods.option->resources()));
  if (answer.error_code() == 0) {
    goods.give();
    // Counted before the news goes out, because the list shows the count and drops what is sold
    // once.
    ++server.Remembered<practice::Purchases>().counts[found->first];
    // How often it has been bought, or that it is gone.
    TellNews(server);
    // Sets the mark and looks at what it was before, so this happens at the first purchase only.
    // It comes after the giving, so that purchase itself gets no bonus.
    if (auto& ends = server.Remembered<Ends>(); !std::exchange(ends.hadBonus, true)) {
      // Nothing has to happen at the end: whoever needs the bonus asks how much time is left.
      ends.bonus = server.After(BONUS_TIME, [] {});
      server.Push(SERVICE, PAYMENT_BONUS_ACHIEVED);
    }
  }
}

const practice::PlayerOrder HAPPY("happyhour", "SECONDS: the bank's offer ends so much later",
                                  [](GameServer& server, std::istream& words) {
                                    int seconds = 0;
                                    // Without a number it stays 0, and the offer ends right away.
                                    // The new timer takes the place of the running one, and the
                                    // client is told at once to show the new time.
                                    words >> seconds;
                                    server.Remembered<Ends>().happyHour = server.After(
                                        std::chrono::seconds(seconds), [&server] { TellNews(server); });
                                    TellNews(server);
                                  });

const practice::PlayerOrder ACCOUNT(
    "account", "TYPE SECONDS: the player has this premium account for so long; 1 fights, 3 workshop, 5 trade",
    [](GameServer& server, std::istream& words) {
      uint32_t id = 0;
      int seconds = 0;
      // Both words are required here, since there is no useful account without a type or a time.
      if (!(words >> id >> seconds)) {
        throw std::runtime_error("account wants its type and seconds, like 3 20");
      }
      practice::SetAccount(server, id, std::chrono::seconds(seconds));
    });

const practice::PlayerScript BANK([](GameServer& server) {
  server.On(SERVICE, GET_ACCOUNT_OPTIONS, TellAccountOptions);
  // The same list as in the pushed news, here as an answer.
  server.On(SERVICE, EVALUATE_PAYMENT_REWARDS, TellOffers<ProtoEvaluatePaymentRewardsAns>);
  server.On(SERVICE, GET_OPTION_ARTIKULS, TellContents);
  server.On(SERVICE, GET_PAYMENT_BONUS, TellBonus);
  server.On(SERVICE, DO_EXCHANGE, Exchange);
});

}  // namespace

void practice::GiveOption(GameServer& server, uint32_t option) {
  // Gives the option without payment and without asking whether it is on sale. It doesn't count as
  // a purchase, starts no bonus and sends no new list; a number that doesn't exist does nothing.
  const auto all = AllGoods(server);
  if (const auto found = all.find(option); found != all.end()) {
    found->second.give();
  }
}
