/*
 * Sells options for a limited time, over and over, and adds things to what a buyer gets. Whoever
 * needs the state goes through EndsOfOffers, which begins the runs that are due and remembers, for
 * each player, when they end. TellOffers lists the open ones to the client, IsOffered answers for
 * a single one, and GiveOffer closes the offer and posts a letter with the resources and the
 * things.
 */
#include <algorithm>
#include <istream>

#include "practice/items/Offers.h"
#include "practice/liveops/Letters.h"
#include "practice/liveops/Rounds.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModServices.pb.h"

using practice::GameServer;
using protocol::services::ProtoGetSpecialOfferAns;
using namespace std::chrono_literals;

namespace {

struct Offer {
  uint32_t option;
  std::chrono::milliseconds time;
  /// Kinds of things that come with the money, and how many.
  std::vector<std::pair<uint32_t, uint32_t>> things;
};
const std::vector<Offer> OFFERS{
    {151, 2h, {{51, 2}, {31, 5}}}, {152, 28h, {{5, 3}}}, {153, 5 * 24h, {{24, 1}, {33, 3}}}};

// Gives OFFERS.end() for an option that is not in the table; ThingsOf and IsSpecialOffer compare
// with that before they use the result.
auto FindOffer(uint32_t option) { return std::ranges::find(OFFERS, option, &Offer::option); }

/// The player's, by their options.
struct Offers {
  std::map<uint32_t, practice::Timer> ends;
  /// How often each has begun: it comes back after a while, also if it was bought.
  std::map<uint32_t, int64_t> runs;
};
const practice::PlayerKept<Offers> KEPT("specialOffers", [](practice::Fields& fields, Offers& offers) {
  fields("ends", offers.ends, [](uint32_t) {})("runs", offers.runs);
});

std::map<uint32_t, practice::Timer>& EndsOfOffers(GameServer& server) {
  auto& offers = server.Remembered<Offers>();
  for (const Offer& offer : OFFERS) {
    const practice::Run run = practice::PresentRun(server, offer.time);
    // Begins each run once. In run 7, with nothing noted yet, 7 >= 0 holds, 8 is noted and the
    // timer gets what is left of the run. Later calls in run 7 fail 7 >= 8, so an offer erased by
    // a purchase stays away until run 8.
    if (run.number >= offers.runs[offer.option]) {
      offers.runs[offer.option] = run.number + 1;
      offers.ends[offer.option] = server.After(run.left, [] {});
    }
  }
  return offers.ends;
}

std::vector<protocol::RewardInfo> ThingsOf(uint32_t option) {
  std::vector<protocol::RewardInfo> rewards;
  if (const auto offer = FindOffer(option); offer != OFFERS.end()) {
    for (const auto& [kind, count] : offer->things) {
      rewards.push_back(practice::Reward(protocol::consts::STACKABLE_ARTIFACT_REWARD, {kind, count}));
    }
  }
  return rewards;
}

void TellOffers(GameServer& server, ProtoGetSpecialOfferAns& answer) {
  constexpr uint32_t FIRST_LEVEL = 3;
  if (server.Remembered<practice::Hero>().info.level() < FIRST_LEVEL) {
    return;
  }
  for (const auto& [option, end] : EndsOfOffers(server)) {
    // An offer that has run out stays in the map until its next run replaces it, so its presence
    // alone doesn't mean that it is open.
    if (end.Left()) {
      auto& told = *answer.add_special_offers();
      told.set_option_id(option);
      told.set_backtimer(end.Left());
      const auto things = ThingsOf(option);
      told.mutable_rewards()->Assign(things.begin(), things.end());
    }
  }
}

const practice::PlayerOrder OFFER("offer",
                                  "ID SECONDS: this option is a special offer for so long; the client asks "
                                  "when one ends, or a counter grows "
                                  "while its window is open",
                                  [](GameServer& server, std::istream& words) {
                                    uint32_t option = 0;
                                    int seconds = 0;
                                    if (!(words >> option >> seconds)) {
                                      throw std::runtime_error(
                                          "offer wants the number of an option and seconds, like 151 60");
                                    }
                                    // EndsOfOffers comes first and notes the present run;
                                    // otherwise the next call would begin that run and overwrite
                                    // the time set here.
                                    EndsOfOffers(server)[option] =
                                        server.After(std::chrono::seconds(seconds), [] {});
                                  });

const practice::PlayerScript SPECIAL_OFFERS([](GameServer& server) {
  server.On(protocol::consts::SERVICE, protocol::services::GET_SPECIAL_OFFER, TellOffers);
});

}  // namespace

bool practice::IsSpecialOffer(uint32_t option) { return FindOffer(option) != OFFERS.end(); }

bool practice::IsOffered(GameServer& server, uint32_t option) {
  const auto& ends = EndsOfOffers(server);
  const auto end = ends.find(option);
  return end != ends.end() && end->second.Left();
}

void practice::GiveOffer(GameServer& server, uint32_t type, uint32_t option,
                         const protocol::ResourceSet& amount) {
  // Goes through EndsOfOffers so that the present run is noted before the offer goes. An erase
  // without that could be undone by the next call.
  EndsOfOffers(server).erase(option);
  Letter letter{.type = PURCHASE, .numbers = {static_cast<double>(type), static_cast<double>(option)}};
  const auto add = [&](uint32_t reward, double count) {
    if (count > 0) {
      letter.rewards.push_back(Reward(reward, {static_cast<int64_t>(count)}));
    }
  };
  // Both kinds of money are multiplied by 100, so 2 becomes a reward of 200, while energy and the
  // new resource go in as they are. Zero amounts add no reward.
  add(protocol::consts::CRYSTALS_REWARD, amount.money_game() * 100);
  add(protocol::consts::DIAMONDS_REWARD, amount.money_real() * 100);
  add(protocol::consts::ENERGY_REWARD, amount.energy());
  add(protocol::consts::NEW_RESOURCE_REWARD, amount.new_resource());
  const auto things = ThingsOf(option);
  letter.rewards.insert(letter.rewards.end(), things.begin(), things.end());
  Post(server, letter);
}
