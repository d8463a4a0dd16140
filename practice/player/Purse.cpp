/*
 * Keeps what a purse holds and carries out payments, winnings and premium accounts. Pay, Earn and
 * PayOut work out new amounts through Change, which hands them to Purse::Set; that stores them and
 * has Tell push the news. Energy grows without a timer: Amounts adds what has become due whenever
 * somebody asks, so the other functions read the purse through it. The loops over money run
 * through the table CURRENCIES, so its rows decide which amounts are handled at all.
 */
#include "practice/player/Purse.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "practice/content/ContentServer.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModBalance.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/ModSmallGames.pb.h"

namespace practice {
namespace {

using protocol::NullableResourceSet;
using protocol::ResourceSet;
namespace consts = protocol::consts;
namespace dic = protocol::dic;

// Pointers to the accessors of one currency, so that a single loop can serve them all. The first
// pair is for plain amounts, the second for changes, where a negative number means "as it was".
struct Currency {
  double (ResourceSet::*get)() const;
  void (ResourceSet::*set)(double);
  double (NullableResourceSet::*getChange)() const;
  void (NullableResourceSet::*setChange)(double);
  /// The code that says there is too little.
  int lack;
};
// The order matters: AmountsParameter fills the currencies by position, and Pay names the first
// one that is lacking.
constexpr Currency CURRENCIES[] = {
    {&ResourceSet::money_game, &ResourceSet::set_money_game, &NullableResourceSet::money_game,
     &NullableResourceSet::set_money_game, -13},
    {&ResourceSet::money_real, &ResourceSet::set_money_real, &NullableResourceSet::money_real,
     &NullableResourceSet::set_money_real, -14},
    {&ResourceSet::energy, &ResourceSet::set_energy, &NullableResourceSet::energy,
     &NullableResourceSet::set_energy, -15},
    {&ResourceSet::new_resource, &ResourceSet::set_new_resource, &NullableResourceSet::new_resource,
     &NullableResourceSet::set_new_resource, -18},
    {&ResourceSet::colossus_fragments, &ResourceSet::set_colossus_fragments,
     &NullableResourceSet::colossus_fragments, &NullableResourceSet::set_colossus_fragments, -19},
};

// While this account lasts, Purse::Limits raises the limits.
constexpr uint32_t TRADE_ACCOUNT = 5;

const PlayerKept<Purse> PURSE("purse");
const PlayerKept<Purchases> PURCHASES("purchases", [](Fields& fields, Purchases& purchases) {
  fields("counts", purchases.counts);
});
const PlayerKept<Accounts> ACCOUNTS("accounts", [](Fields& all, Accounts& accounts) {
  all("byType", accounts.byType, [](Fields& fields, Accounts::Account& account) {
    fields("id", account.id)("end", account.end);
  }).Check<dic::AccountDic>(accounts.byType);
});

// A newcomer gets what the static data gives for level 1, anybody else a fixed supply.
ResourceSet FirstAmounts(GameServer& server) {
  if (server.Remembered<Hero>().IsNewcomer()) {
    return GetRow<dic::UserLevelDic>(server, 1).reward_implicit_get();
  }
  ResourceSet amounts;
  amounts.set_money_game(12500);
  amounts.set_money_real(340);
  amounts.set_energy(25);
  amounts.set_new_resource(60);
  amounts.set_colossus_fragments(40);
  return amounts;
}

}  // namespace

Purse::Purse(GameServer& server) : Purse(server, FirstAmounts(server)) {}
Purse::Purse(GameServer& server, ResourceSet amounts) : _server(server), _amounts(std::move(amounts)) {}

const ResourceSet& Purse::Amounts() {
  // As the client does it, which is told only of changes.
  const std::chrono::milliseconds interval(
      static_cast<int64_t>(NumberParameter(_server, "increment_interval")));
  // A step is a share of the maximum. With a maximum of 50, a share of 0.1 and an interval of 5
  // minutes, 20 energy whose next step was due 11 minutes ago becomes 35, and the next step is due
  // in 4 minutes.
  const double most = MaxEnergy();
  const auto now = WorldClock::now();
  // A time that was never set would lie far in the past and yield many steps at once; the first
  // interval begins now instead.
  if (_nextEnergy == WorldClock::time_point()) {
    _nextEnergy = now + interval;
  }
  while (_amounts.energy() < most && _nextEnergy <= now) {
    _amounts.set_energy(std::min(
        _amounts.energy() + most * NumberParameter(_server, "intcrement_percent_per_interval"), most));
    _nextEnergy += interval;
  }
  if (_amounts.energy() >= most) {
    // What is spent next begins to come back then.
    _nextEnergy = now + interval;
  }
  return _amounts;
}

void Purse::Keep(Fields& fields) { fields("amounts", _amounts)("nextEnergy", _nextEnergy); }

// Amounts comes first to bring energy and its clock up to now. With an old clock, energy spent
// from a full purse would be back at the next look.
void Purse::Set(const NullableResourceSet& amounts) {
  Amounts();
  for (const Currency& currency : CURRENCIES) {
    if (const double amount = (amounts.*currency.getChange)(); amount >= 0) {
      (_amounts.*currency.set)(amount);
    }
  }
  Tell(amounts);
}

// Amounts has to run before `_nextEnergy` is read, because it moves that time on. Rounding up
// keeps a last part of a millisecond from being told as 0.
uint32_t Purse::UntilEnergy() {
  if (Amounts().energy() >= MaxEnergy()) {
    return 0;
  }
  return static_cast<uint32_t>(
      std::chrono::ceil<std::chrono::milliseconds>(_nextEnergy - WorldClock::now()).count());
}

// Depends on the level of the player's tree. If there is no row for it, the maximum is 0 and no
// energy grows.
uint32_t Purse::MaxEnergy() const {
  const uint64_t own = _server.Remembered<Hero>().info.user_id();
  const auto* tree = FindRow<dic::TreeLevelDic>(
      _server, Building(_server, own, consts::BUILDING_TREE).building_info().level());
  return tree ? tree->max_energy() : 0;
}

ResourceSet Purse::Limits() const {
  const auto& level = GetRow<dic::UserLevelDic>(_server, _server.Remembered<Hero>().info.level());
  const double more =
      _server.Remembered<Accounts>().Has(TRADE_ACCOUNT) ? NumberParameter(_server, "balance_limit") : 0;
  ResourceSet limits;
  for (const Currency& currency : CURRENCIES) {
    // A negative limit counts as 0. The account adds a share, rounded down: 1001 with a share of
    // 0.5 becomes 1501.
    const double limit = std::max((level.balance_limit().*currency.getChange)(), 0.0);
    (limits.*currency.set)(limit + std::floor(limit * more));
  }
  return limits;
}

void Purse::Tell(const NullableResourceSet& changes) {
  protocol::balance::ProtoResourcesChangedEvt news;
  *news.mutable_current_value() = changes;
  news.set_energy_backtimer(UntilEnergy());
  _server.Push(consts::BALANCE, protocol::balance::RESOURCES_CHANGED, news);
}

namespace {

/// Adds `amounts` times `sign`, and tells what has changed.
void Change(Purse& purse, const ResourceSet& amounts, double sign) {
  const ResourceSet before = purse.Amounts();
  NullableResourceSet changes;
  bool hasChanged = false;
  // With 100 held and a price of 30, sign -1 gives 70. A currency that stays the same goes in as
  // -1, which Set skips; if none changes, nothing is pushed.
  for (const Currency& currency : CURRENCIES) {
    const double old = (before.*currency.get)();
    const double amount = old + sign * (amounts.*currency.get)();
    (changes.*currency.setChange)(amount == old ? -1 : amount);
    hasChanged |= amount != old;
  }
  if (hasChanged) {
    purse.Set(changes);
  }
}

}  // namespace

NullableResourceSet AsNews(const ResourceSet& amounts) {
  NullableResourceSet news;
  for (const Currency& currency : CURRENCIES) {
    (news.*currency.setChange)((amounts.*currency.get)());
  }
  return news;
}

ResourceSet AsAmounts(const NullableResourceSet& news) {
  ResourceSet amounts;
  for (const Currency& currency : CURRENCIES) {
    (amounts.*currency.set)(std::max((news.*currency.getChange)(), 0.0));
  }
  return amounts;
}

// Expects a JSON list in the order of CURRENCIES: [100, 5] is 100 money_game and 5 money_real.
// Missing values stay 0, surplus ones are ignored, and text that isn't such a list throws.
ResourceSet AmountsParameter(GameServer& server, std::string_view name) {
  const auto values = nlohmann::json::parse(Parameter(server, name)).get<std::vector<double>>();
  ResourceSet amounts;
  for (size_t i = 0; i < std::min(values.size(), std::size(CURRENCIES)); ++i) {
    (amounts.*CURRENCIES[i].set)(values[i]);
  }
  return amounts;
}

ResourceSet Sum(const ResourceSet& one, const ResourceSet& other) {
  ResourceSet sum;
  for (const Currency& currency : CURRENCIES) {
    (sum.*currency.set)((one.*currency.get)() + (other.*currency.get)());
  }
  return sum;
}

// Each currency is rounded down by itself: half of 15 is 7. A share above 1 multiplies.
ResourceSet Share(const ResourceSet& amounts, double share) {
  ResourceSet part;
  for (const Currency& currency : CURRENCIES) {
    (part.*currency.set)(std::floor((amounts.*currency.get)() * share));
  }
  return part;
}

// The whole price is compared before anything is taken, so a refusal leaves the purse untouched.
// Who lacks both money_game and money_real gets -13, the code of the earlier row.
int Pay(Purse& purse, const ResourceSet& price) {
  const ResourceSet& amounts = purse.Amounts();
  for (const Currency& currency : CURRENCIES) {
    if ((price.*currency.get)() > (amounts.*currency.get)()) {
      return currency.lack;
    }
  }
  Change(purse, price, -1);
  return 0;
}

int PayForService(GameServer& server, int service) {
  return PayForService(server, server.Remembered<Purse>(), service, 1);
}
// The count serves as the share: a base price of 10 taken 3 times costs 30. An unknown service
// throws and doesn't return a code.
int PayForService(GameServer& server, Purse& purse, int service, uint32_t count) {
  const auto& services = Content(server).Tables().service_options();
  const auto found = std::ranges::find(services, service, &dic::ServiceOptionsDic::service_id);
  return found == services.end() ? throw std::runtime_error("There is no service " + std::to_string(service))
                                 : Pay(purse, Share(found->base_option().resources(), count));
}

int Hurry(GameServer& server, Purse& purse, double rate, Timer& timer, std::function<void()> finish) {
  // It may have run out since the caller looked.
  const double time = std::max(static_cast<double>(timer.Left()), 1.0);
  ResourceSet price;
  // With 90000 ms left and a rate of 60000 the full price is 2; who holds 1 pays that and 30000 ms
  // remain. Who holds none is still asked for 1, so that Pay refuses. As `time` is at least 1, the
  // upper bound doesn't fall below 1 for a positive rate.
  price.set_money_real(std::clamp(std::floor(purse.Amounts().money_real()), 1.0, std::ceil(time / rate)));
  // On a refusal the timer is left as it is, and the work goes on.
  if (const int error = Pay(purse, price)) {
    return error;
  }
  const std::chrono::milliseconds rest(static_cast<int64_t>(std::max(time - price.money_real() * rate, 0.0)));
  // Also without a rest it ends only behind what the caller puts off now.
  timer = server.After(rest, std::move(finish));
  return 0;
}

// With a limit of 1000 and 900 held, a win of 300 adds 100; the rest is lost.
void Earn(Purse& purse, const ResourceSet& amounts) {
  const ResourceSet& held = purse.Amounts();
  const ResourceSet limits = purse.Limits();
  ResourceSet fitting;
  for (const Currency& currency : CURRENCIES) {
    // What is beyond the limit already stays.
    const double room = std::max((limits.*currency.get)() - (held.*currency.get)(), 0.0);
    (fitting.*currency.set)(std::min((amounts.*currency.get)(), room));
  }
  PayOut(purse, fitting);
}

void PayOut(Purse& purse, const ResourceSet& amounts) { Change(purse, amounts, 1); }

// Entries outlive their time, so being in the map isn't enough.
bool Accounts::Has(uint32_t type) const {
  const auto found = byType.find(type);
  return found != byType.end() && found->second.end.Left();
}

bool Accounts::HasAny() const {
  return std::ranges::any_of(byType, [](const auto& entry) { return entry.second.end.Left() > 0; });
}

void SetAccount(GameServer& server, uint32_t id, std::chrono::milliseconds left) {
  // The timer has nothing to do at its end, since only its time left is read. It must be stored
  // before HasAny is asked below, or the news of the gift would miss this account.
  server.Remembered<Accounts>().byType[id] = {id, server.After(left, [] {})};
  protocol::AccountInfo news;
  news.set_account_type(id);
  news.set_account_id(id);
  news.set_back_timer(left.count());
  server.Push(consts::SERVICE, protocol::services::ACCOUNT_CHANGED, news);
  // The week's last day has a second gift from now on.
  protocol::small_games::ProtoAdditionalRewardChangedEvt gift;
  gift.set_can_take_additional(server.Remembered<Accounts>().HasAny());
  server.Push(consts::SMALL_GAME, protocol::small_games::ADDITIONAL_REWARD_CHANGED, gift);
}

// With 2 days left, 7 more and a maximum of 8, the account lasts 8 days from now. An account he
// never had gets its entry here by the lookup.
void Prolong(GameServer& server, uint32_t id, std::chrono::milliseconds time) {
  const std::chrono::milliseconds left(server.Remembered<Accounts>().byType[id].end.Left());
  const std::chrono::milliseconds most(GetRow<dic::AccountDic>(server, id).max_duration());
  SetAccount(server, id, std::min(left + time, most));
}

}  // namespace practice
