// The endless list: whoever takes a card opens the next. Each has a cheaper twin for the last chance, when
// the list's time is over.

#include "practice/items/Endless.h"

#include <algorithm>
#include <istream>
#include <set>

#include "practice/content/ContentServer.h"
#include "practice/liveops/Letters.h"
#include "practice/liveops/Rounds.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"

using practice::GameServer;
using practice::WorldClock;
using namespace std::chrono_literals;
using protocol::services::ProtoGetEndlessPaymentOptionsAns;
using Card = protocol::dic::EndlessPaymentOptionListOptionDic;
using List = protocol::dic::EndlessPaymentOptionListDic;

namespace {

/// What the player has of the present list, by the numbers of the cards in it, also if he took the twin.
struct Taken {
  // Numbers of the dearer cards, as PlaceOf gives them, so that a card and its twin leave the same
  // mark.
  std::set<uint32_t> cards;
  // The list that the cards belong to; when it is no longer the current one, TakenCards empties
  // the set.
  uint32_t list = 0;
};
const practice::PlayerKept<Taken> KEPT("endless", [](practice::Fields& fields, Taken& taken) {
  fields("cards", taken.cards)("list", taken.list);
});

/// The newest one is on offer, also when its time is over.
const List& CurrentList(GameServer& server) {
  const auto& lists = Content(server).Tables().endless_payment_option_lists();
  return lists[lists.size() - 1];
}

/// Each new list is there for a day.
const practice::HourOfTables LISTS([](GameServer& server, protocol::dic::Dictionaries& tables) {
  // A run of 25 hours holds a list that ends after 24, so the last hour is the time of the twins.
  const practice::Run run = practice::PresentRun(server, 25h);
  List& list = *tables.mutable_endless_payment_option_lists(0);
  list.set_endless_payment_option_list_id(static_cast<uint32_t>(run.number + 1));
  list.set_expiration_date(run.begin + 24h / 1ms);
});

// Go through here rather than to Taken itself: a change of lists is noticed on the next call, not
// when it happens.
std::set<uint32_t>& TakenCards(GameServer& server) {
  auto& taken = server.Remembered<Taken>();
  const uint32_t list = CurrentList(server).endless_payment_option_list_id();
  if (taken.list != list) {
    taken = {{}, list};
  }
  return taken.cards;
}

const Card* FindCard(GameServer& server, uint32_t option) {
  const auto& cards = Content(server).Tables().endless__payment_options_list_options();
  const auto found =
      std::ranges::find(cards, option, [](const Card& card) { return card.base_option().option_id(); });
  return found == cards.end() ? nullptr : &*found;
}

/// The card in the list: a twin stands for its dearer one.
uint32_t PlaceOf(GameServer& server, uint32_t option) {
  // The search is for a card that names this option as its discount. If 141 names 241, both 141
  // and 241 give 141; a number that no card names comes back unchanged.
  const auto& cards = Content(server).Tables().endless__payment_options_list_options();
  const auto dearer = std::ranges::find(cards, option, &Card::discount_option_id);
  return dearer == cards.end() ? option : dearer->base_option().option_id();
}

/// Things that come with the money, by the card in the list.
struct Gift {
  uint32_t card;
  uint32_t kind;
  uint32_t count;
};
// Keyed by the dearer card, so the twin brings the same things. A card may have several rows: 142
// brings 3 of kind 51 and 5 of kind 31.
constexpr Gift GIFTS[] = {{141, 5, 2},  {142, 51, 3}, {142, 31, 5}, {143, 12, 4},
                          {144, 33, 5}, {145, 5, 3},  {146, 33, 10}};

void TellCards(GameServer& server, ProtoGetEndlessPaymentOptionsAns& answer) {
  constexpr uint32_t FIRST_LEVEL = 3;
  if (server.Remembered<practice::Hero>().info.level() < FIRST_LEVEL) {
    // Newcomers have other things to see.
    return;
  }
  answer.set_list_id(CurrentList(server).endless_payment_option_list_id());
  // Twins are told as cards of their own, with the same gifts and the same purchased mark as their
  // dearer ones.
  for (const auto& card : Content(server).Tables().endless__payment_options_list_options()) {
    const uint32_t id = card.base_option().option_id();
    const uint32_t place = PlaceOf(server, id);
    auto& told = *answer.add_options();
    told.set_option_id(id);
    told.set_is_purchased(TakenCards(server).contains(place));
    for (const auto& gift : GIFTS) {
      if (gift.card == place) {
        auto& reward = *told.add_rewards();
        reward.set_reward_id(protocol::consts::STACKABLE_ARTIFACT_REWARD);
        reward.add_params(gift.kind);
        reward.add_params(gift.count);
      }
    }
  }
}

const practice::ServerOrder OFFERS(
    "offers", "SECONDS: a new endless list, which ends so much later",
    [](GameServer& server, std::istream& words) {
      int seconds = 0;
      if (!(words >> seconds) || seconds < 1) {
        throw std::runtime_error("offers wants seconds");
      }
      Content(server).Change([&](protocol::dic::Dictionaries& tables) {
        // A copy with the next number is added at the end, where CurrentList looks, so the cards
        // may be taken afresh.
        List list = CurrentList(server);
        list.set_endless_payment_option_list_id(list.endless_payment_option_list_id() + 1);
        // Widened before the product: 3,000,000 seconds are 3,000,000,000 milliseconds, too many
        // for a 32-bit int.
        list.set_expiration_date(static_cast<uint64_t>(WorldClock::UtcMillis() + 1000 * int64_t{seconds}));
        *tables.add_endless_payment_option_lists() = list;
      });
      TellNewData(server);
    });

const practice::PlayerScript ENDLESS([](GameServer& server) {
  server.On(protocol::consts::SERVICE, protocol::services::GET_ENDLESS_PAYMENT_OPTIONS, TellCards);
});

}  // namespace

bool practice::IsEndlessCard(GameServer& server, uint32_t option) { return FindCard(server, option); }

int practice::TakeEndlessCard(GameServer& server, uint32_t option) {
  // The card must exist, so ask IsEndlessCard first. A card that costs external money is refused
  // here.
  if (!FindCard(server, option)->base_option().external_money().empty()) {
    return protocol::consts::NO_EXTERNAL_MONEY;
  }
  const uint32_t place = PlaceOf(server, option);
  const auto& taken = TakenCards(server);
  if (taken.contains(place)) {
    return protocol::consts::DUPLICATE_PURCHASE_PROHIBITED;
  }
  const auto& order = CurrentList(server).option_ids();
  const auto here = std::ranges::find(order, place);
  if (here == order.end()) {
    return protocol::consts::NOT_FOUND;
  }
  // Whatever stands before the card in the list must be taken: in an order of 141, 142, 143, the
  // third needs the first two, and the first needs nothing.
  if (!std::all_of(order.begin(), here, [&](uint32_t before) { return taken.contains(before); })) {
    return protocol::consts::PURCHASE_ORDER_VIOLATED;
  }
  GiveEndlessCard(server, option);
  return 0;
}

// Nothing is checked here, neither order nor payment nor an earlier taking, and each call pays out
// again; those checks are the caller's part.
void practice::GiveEndlessCard(GameServer& server, uint32_t option) {
  const uint32_t place = PlaceOf(server, option);
  TakenCards(server).insert(place);
  const Card& card = *FindCard(server, option);
  // The money is the card's own, so a twin may pay another sum, while the gifts below go by the
  // place.
  PayOut(server.Remembered<Purse>(), card.amount());
  std::vector<std::pair<uint32_t, uint32_t>> gifts;
  for (const auto& gift : GIFTS) {
    if (gift.card == place) {
      gifts.emplace_back(gift.kind, gift.count);
    }
  }
  GiveItems(server, gifts);
}
