/*
 * Moves resources into the clan's treasury and clears the clan's debt. A member's gift is checked,
 * taken from his purse, raised by the clan's account, cut by what war takes, and only then put
 * into the treasury. A timer that starts itself anew brings a fixed gift by the same reckoning, as
 * if from another member. A debt goes together with a flag that blocks the treasury: the order
 * sets both, and repaying clears both.
 */
#include <algorithm>
#include <cmath>
#include <istream>

#include "practice/clans/Clan.h"
#include "practice/content/ContentServer.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModClans.pb.h"

// What members put into the treasury, and what the clan owes.

using namespace protocol::clans;
using namespace std::chrono_literals;
using practice::Clan;
using practice::GameServer;
using protocol::ResourceSet;

namespace {

using Amount = double (ResourceSet::*)() const;
// Getters of the amounts, so that one check can run over all of them. PutIn tests only what is
// listed here, so a new resource must be added to be checked.
constexpr Amount AMOUNTS[] = {&ResourceSet::money_game, &ResourceSet::money_real, &ResourceSet::energy,
                              &ResourceSet::new_resource, &ResourceSet::colossus_fragments};

/// What a member puts in, with what the clan's account adds.
ResourceSet WithAccount(GameServer& server, const Clan& clan, ResourceSet gift) {
  const uint32_t account = practice::ClanAccount(server);
  const uint32_t ziggurat = clan.Level(protocol::consts::BUILDING_ZIGGURAT);
  // The row must be for this account, with the ziggurat's level within its bounds, both included.
  // If none fits, the gift comes back as it was.
  for (const auto& row : practice::Content(server).Tables().clan_account_levels()) {
    const auto& levels = row.levels();
    if (levels.account_id() == account && ziggurat >= levels.lower_bound() &&
        ziggurat <= levels.upper_bound()) {
      const ResourceSet& more = row.auto_income_coeff();
      // Only the addition is rounded, to the nearest whole: 150 with a coefficient of 0.05 adds
      // 7.5, rounded to 8, which makes 158.
      gift.set_money_game(gift.money_game() + std::round(gift.money_game() * more.money_game()));
      gift.set_money_real(gift.money_real() + std::round(gift.money_real() * more.money_real()));
    }
  }
  return gift;
}

void PutIn(GameServer& server, const ProtoAddToTreasuryCmd& request, ProtoAddToTreasuryAns& answer) {
  Clan* clan = practice::OwnClan(server);
  const ResourceSet& gift = request.to_add();
  const ResourceSet fee = practice::AmountsParameter(server, "min_treasury_fee");
  // Zero is no mistake, since a gift needn't have every resource. With a least fee of 10, 0 and 10
  // pass, while 9 and anything negative are refused.
  const auto isTooSmall = [&](Amount amount) {
    return (gift.*amount)() < 0 || ((gift.*amount)() > 0 && (gift.*amount)() < (fee.*amount)());
  };
  // Needed besides the check above, which lets a gift of nothing but zeros through.
  const auto isNothing = [&](Amount amount) { return (gift.*amount)() == 0; };
  if (!clan || clan->Id() != request.clan_id() || std::ranges::any_of(AMOUNTS, isTooSmall) ||
      std::ranges::all_of(AMOUNTS, isNothing)) {
    answer.set_error_code(ProtoAddToTreasuryAns::FEE_IS_TOO_SMALL);
    return;
  }
  const ResourceSet income = practice::LeftByWar(server, gift);
  const ResourceSet limits = clan->treasury.Limits();
  const ResourceSet& held = clan->treasury.Amounts();
  // Only resources that are given are compared, so one that is already full doesn't stop a gift of
  // another. With 900 held and a limit of 1000, an income of 100 still passes and 101 doesn't.
  if (std::ranges::any_of(AMOUNTS, [&](Amount amount) {
        return (gift.*amount)() > 0 && (held.*amount)() + (income.*amount)() > (limits.*amount)();
      })) {
    answer.set_error_code(ProtoAddToTreasuryAns::BALANCE_LIMIT_EXCEEDED);
    return;
  }
  // The purse pays only after all checks, because nothing below would give the gift back.
  answer.set_error_code(Pay(server.Remembered<practice::Purse>(), gift));
  if (answer.error_code() == 0) {
    // What the others bring isn't counted: other clans' don't grow by it either.
    clan->EarnRating(protocol::rating::TREASURY, std::llround(gift.money_game() + gift.money_real()));
    // The account's addition comes first, so war takes its part from the raised sum.
    PayOut(clan->treasury, practice::LeftByWar(server, WithAccount(server, *clan, gift)));
  }
}

void Repay(GameServer& server, protocol::ProtoDefaultAns& answer) {
  Clan* clan = practice::LedClan(server);
  if (!clan) {
    answer.set_error_code(protocol::consts::TREASURY_IS_BLOCKED);
    return;
  }
  // The debt is paid whole or not at all. It is cleared only afterwards, as it is itself the
  // price.
  answer.set_error_code(Pay(clan->treasury, clan->debt));
  if (answer.error_code() == 0) {
    clan->debt.Clear();
    // Takes away this one flag and leaves the others as they are.
    clan->info.set_treasury_flags(clan->info.treasury_flags() & ~protocol::consts::BLOCKED_BY_CREDIT_DEBT);
  }
}

/// Each minute some member puts something in.
struct Income {
  practice::Timer next;
};
const practice::PlayerForgets<Income> FORGOTTEN;
constexpr auto INTERVAL = 1min;
constexpr double GIFT = 200;

// Declared ahead because the two functions call each other: the wait ends in a gift, and the gift
// starts the next wait.
void AwaitGift(GameServer& server);

void GetGift(GameServer& server) {
  Clan* clan = practice::OwnClan(server);
  // The gift comes from somebody else, so a clan with the player alone gets none.
  if (clan && clan->members.size() > 1) {
    ResourceSet gift;
    gift.set_money_game(GIFT);
    Earn(clan->treasury, practice::LeftByWar(server, WithAccount(server, *clan, gift)));
  }
  // Waits again even if there was nothing to give; otherwise a player who joins a clan later would
  // get no gifts.
  AwaitGift(server);
}

void AwaitGift(GameServer& server) {
  server.Remembered<Income>().next = server.After(INTERVAL, [&server] { GetGift(server); });
}

const practice::PlayerArrival ARRIVAL([](GameServer& server, int, uint64_t) {
  // A wait that is still running is kept. Starting anew on each arrival would put the gift off
  // every time.
  if (!server.Remembered<Income>().next.Left()) {
    AwaitGift(server);
  }
});

const practice::PlayerScript TREASURY([](GameServer& server) {
  using protocol::consts::CLANS;
  server.On(CLANS, ADD_TO_TREASURY, PutIn);
  server.On(CLANS, REPAY_CREDIT_DEBT, Repay);
});

const practice::PlayerOrder DEBT(
    "debt",
    "CRYSTALS: so much the clan owes, and its ziggurat lies in ruins; the line is "
    "cut, since only a new login tells it",
    [](GameServer& server, std::istream& words) {
      Clan* clan = practice::OwnClan(server);
      double crystals = 0;
      // The clan is checked first, then that a number can be read, then that it is above zero.
      if (!clan || !(words >> crystals) || crystals <= 0) {
        throw std::runtime_error("debt wants a clan, and an amount like 800");
      }
      // The amount replaces an earlier one: 800 and then 300 leaves a debt of 300.
      clan->debt.set_money_game(crystals);
      clan->info.set_treasury_flags(protocol::consts::BLOCKED_BY_CREDIT_DEBT);
      server.Cut();
    });

}  // namespace
