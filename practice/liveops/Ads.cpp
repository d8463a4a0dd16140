// Films that the player watches for a reward. Who has seen one to its end, the service that shows them tells
// the content server.

#include <istream>

#include "practice/content/ContentServer.h"
#include "practice/items/Items.h"
#include "practice/items/Medals.h"
#include "practice/items/Payments.h"
#include "practice/liveops/Letters.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModMain.pb.h"

using namespace protocol::services;
using namespace std::chrono_literals;
using practice::GameServer;
using protocol::consts::SERVICE;

namespace {

// This limit holds for each placement by itself: InfoOf checks it against the count of one place,
// so three films at one place leave another place untouched.
constexpr uint32_t FILMS_A_DAY = 3;
/// A film that nobody has seen by then counts again.
constexpr auto WAIT = 10s;
/// Of the counters.
constexpr int32_t FILMS_TODAY = 904;

using Things = std::vector<std::pair<uint32_t, uint32_t>>;

// A film stays in the map from Begin until it is reported as seen or rejected. When its timer has
// run out, it merely stops using up one of the day's places; the entry itself remains.
struct Film {
  uint64_t player = 0;
  uint32_t placement = 0;
  /// What it pays for in the bank, or 0.
  uint32_t option = 0;
  practice::Timer wait;
  /// What the last fight has brought first: it may be packed before the film is over.
  Things loot;
};
/// All that were begun, by their transactions.
struct Films {
  std::map<std::string, Film> all;
  // Goes up before each use, so the first film is "film-1" and a number isn't given out twice
  // while this record lives.
  uint64_t last = 0;
};
const practice::PlayerForgets<Films> FORGOTTEN;
// One record serves all players, because a report from the content server names a transaction and
// no player. Whoever wants the films of one player has to filter by Film::player, as InfoOf does.
Films& All(GameServer& server) { return server.Remembered<Films>(GameServer::EVERYBODY); }

/// How many he has seen today at each place.
struct FilmsSeen {
  std::map<uint32_t, uint32_t> counts;
};
const practice::PlayerKept<FilmsSeen> KEPT("filmsSeen", [](practice::Fields& fields, FilmsSeen& seen) {
  fields("counts", seen.counts);
});
// Films still waiting aren't touched: one begun before the change of day and seen after it counts
// for the new day.
const practice::PlayerDay DAY([](GameServer& server) { server.Remembered<FilmsSeen>().counts.clear(); });

// Films seen and films still waiting both use up the limit, so that nobody begins more than he may
// finish. With one seen and one waiting, 3 - 2 leaves 1. The back timer is the longest wait among
// those still running, or 0.
AdPlacementInfo InfoOf(GameServer& server, uint32_t placement) {
  uint32_t taken = server.Remembered<FilmsSeen>().counts[placement];
  uint64_t left = 0;
  for (const auto& [id, film] : All(server).all) {
    if (film.player == server.Player() && film.placement == placement && film.wait.Left()) {
      ++taken;
      left = std::max(left, film.wait.Left());
    }
  }
  AdPlacementInfo info;
  info.set_placement_id(placement);
  // The numbers are unsigned. Films whose wait ran out may still be seen later and push the count
  // to 4, and without the minimum 3 - 4 would wrap round to a huge number.
  info.set_avail_count(FILMS_A_DAY - std::min(taken, FILMS_A_DAY));
  info.set_backtimer(left);
  info.set_name("practice_" + std::to_string(placement));
  return info;
}

void TellPlacements(GameServer& server, const GetAdPlacementsInfoCmd& request,
                    GetAdPlacementsInfoCmd::Ans& answer) {
  for (const uint32_t placement : request.placement_ids()) {
    *answer.add_placements() = InfoOf(server, placement);
  }
}

Things FirstLoot(GameServer& server) {
  const auto loot = server.Remembered<practice::Items>().InDrop(protocol::main::DEFAULT_DROP);
  if (loot.empty()) {
    return {};
  }
  // Only the first thing in the drop is noted, as its kind and count. A pile keeps its size in its
  // durability; anything else counts as one.
  const practice::Item& first = *loot.front();
  return {{first.info.artikul_id(), first.IsPile() ? first.Durability() : 1}};
}

// When no film is left, the answer carries the placement without a transaction, and nothing is
// stored.
void Begin(GameServer& server, const CreateAdPlacementTxCmd& request, CreateAdPlacementTxCmd::Ans& answer) {
  const uint32_t placement = request.placement_id();
  if (InfoOf(server, placement).avail_count() > 0) {
    auto& films = All(server);
    const std::string id = "film-" + std::to_string(++films.last);
    // The timer's callback is empty because InfoOf just asks how much time is left. The placement
    // told below is worked out after this entry exists, so it already counts the new film.
    films.all[id] = {server.Player(), placement, request.option_id(), server.After(WAIT, [] {}),
                     FirstLoot(server)};
    answer.set_transaction_id(id);
    auto& parameters = *answer.mutable_payload_params();
    // Both names must match what ADS listens to: the form is called "film", and its field
    // "transaction_id" finds the entry again.
    parameters["transaction_id"] = id;
    parameters["callback"] = practice::Content(server).Uri() + "film";
  }
  *answer.mutable_placement() = InfoOf(server, placement);
}

void Reject(GameServer& server, const RejectAdPlacementTxCmd& request, RejectAdPlacementTxCmd::Ans& answer) {
  auto& films = All(server).all;
  if (const auto found = films.find(request.transaction_id()); found != films.end()) {
    // Copied out first, since erasing the film ends the life of what the iterator points to.
    const uint32_t placement = found->second.placement;
    films.erase(found);
    *answer.mutable_placement() = InfoOf(server, placement);
  }
}

// Gives one medal at most: the first in the table's order that he lacks and whose restrictions he
// meets. If there is none, nothing happens.
void GiveBonus(GameServer& server) {
  auto& medals = server.Remembered<practice::Medals>();
  for (const auto& bonus : practice::Content(server).Tables().battle_bonus_medals()) {
    if (!medals.Has(bonus.medal_id()) && practice::Meets(server, bonus.restrictions())) {
      medals.Give(bonus.medal_id());
      return;
    }
  }
}

void Refresh(GameServer& server) {
  auto& purse = server.Remembered<practice::Purse>();
  protocol::ResourceSet amounts = purse.Amounts();
  // Energy is filled up but never lowered: 30 of 100 becomes 100, while 120 of 100 stays 120.
  amounts.set_energy(std::max<double>(amounts.energy(), purse.MaxEnergy()));
  purse.Set(practice::AsNews(amounts));
}

// The placement decides the reward, and places without a case of their own pay out the bank option
// named when the film was begun. Whatever the reward, the film adds one to the day's counter,
// which is all that DAILY_QUESTS needs.
void Pay(GameServer& server, const Film& film) {
  switch (film.placement) {
    case BATTLE_FINISH_REWARD:
      if (!film.loot.empty()) {
        practice::GiveItems(server, film.loot);
      }
      break;
    case BATTLE_BONUSES:
      GiveBonus(server);
      break;
    case ENERGY_REGEN_BONUS:
      Refresh(server);
      break;
    case DAILY_QUESTS:
      // Its quest waits for the counter.
      break;
    default:
      practice::GiveOption(server, film.option);
  }
  practice::Count(server, FILMS_TODAY);
}

/// Once for each film.
void HandleSeen(GameServer& server, const std::string& transaction) {
  auto& films = All(server).all;
  const auto found = films.find(transaction);
  if (found == films.end()) {
    return;
  }
  // Taken out of the map before anything is paid, so a second report of the same transaction finds
  // nothing. The code below works on this copy, because the entry is gone by then.
  const Film film = std::move(found->second);
  films.erase(found);
  // The report doesn't come from the player's own connection, so count, pay and news are run for
  // the player noted in the film.
  server.DoFor(film.player, [&] {
    ++server.Remembered<FilmsSeen>().counts[film.placement];
    Pay(server, film);
    AdTransactionClosedEvt news;
    news.set_transaction_id(transaction);
    server.Push(SERVICE, AD_TRANSACTION_CLOSED, news);
  });
}

const practice::PlayerScript ADS([](GameServer& server) {
  server.On(SERVICE, GET_AD_PLACEMENTS_INFO, TellPlacements);
  server.On(SERVICE, CREATE_AD_PLACEMENT_TX, Begin);
  server.On(SERVICE, REJECT_AD_PLACEMENT_TX, Reject);
  // The reply is the same empty object whether the transaction was known, unknown or absent from
  // the form.
  practice::Content(server).OnForm("film", [&server](const practice::ContentServer::Form& form) {
    const auto transaction = form.find("transaction_id");
    if (transaction != form.end()) {
      server.Do([&] { HandleSeen(server, transaction->second); });
    }
    return std::string("{}");
  });
});

}  // namespace
