// The fights for the colossi, and what their holders can buy.

#include <algorithm>
#include <cmath>

#include "practice/clans/Clan.h"
#include "practice/combat/Fights.h"
#include "practice/combat/PartyFights.h"
#include "practice/competition/Season.h"
#include "practice/items/Items.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModColossus.pb.h"

using namespace protocol::combat;
using practice::GameServer;
using practice::Items;
using practice::Place;
using practice::Referee;
using std::chrono::milliseconds;
namespace colossus = protocol::colossus;
namespace dic = protocol::dic;
namespace party = protocol::partycombat;

namespace {

// The fight

/// Everybody fights as his doll, in what it wears.
void Dress(GameServer& server, Referee::Fighter& fighter) {
  constexpr int BOOST = 20;
  // The doll replaces the fighter's own numbers, stone, look and spells. His number as a user is
  // still needed to find which copy of the doll's things is his.
  const uint64_t id = practice::DollOf(server, fighter.Id());
  const auto& doll = practice::GetRow<dic::DollsInfoDic>(server, id);
  auto numbers = practice::OwnNumbersOfDoll(server, id);
  const auto worn = server.Remembered<Items>().Numbers(practice::WearerOf(server, fighter.Id(), id));
  std::ranges::transform(numbers, worn.absolute(), numbers.begin(), std::plus());
  // Has to follow the sum, so that he starts with full health including what his things add to the
  // maximum.
  numbers[Referee::HEALTH] = numbers[Referee::MAX_HEALTH];
  // The numbers are matched to the skills by position, and at() throws if a fighter has more
  // skills than the doll has numbers.
  for (int i = 0; i < fighter.info.user_skills_size(); ++i) {
    fighter.info.mutable_user_skills(i)->set_absolute_value(static_cast<int>(numbers.at(i)));
  }
  fighter.info.set_stone_type(static_cast<StonesTypes>(doll.stone_id()));
  fighter.info.mutable_user_info()->set_apr_id(doll.user_info().apr_id());
  // Must come after the loop above, which would overwrite it with the doll's own number.
  fighter.info.mutable_user_skills(Referee::MAX_BOOST)->set_absolute_value(BOOST);
  fighter.spells.clear();
  for (const uint32_t spell : doll.spell_ids()) {
    fighter.spells.push_back(practice::SpellOf(server, spell, 1));
  }
  // These two come on top of the doll's spells, for every fighter alike.
  for (const uint32_t lent : {31, 32}) {
    fighter.spells.push_back(practice::SpellOf(server, lent, 1));
  }
}

/// Who stands against so many of the player's clan.
std::vector<uint64_t> Rivals(GameServer& server, uint64_t clan, size_t count) {
  auto members = practice::MakeClan(server, clan).members;
  // Shortens the list if it is too long; a smaller clan comes with fewer rather than with empty
  // places.
  members.resize(std::min(members.size(), count));
  return members;
}

/// The same as the client adds to what it shows.
void PaySeason(GameServer& server, bool isWin) {
  auto& purse = server.Remembered<practice::Purse>();
  const auto takeOff = practice::AmountsParameter(server, "combat_win_takeoff").colossus_fragments();
  if (isWin) {
    protocol::ResourceSet reward = practice::AmountsParameter(server, "combat_win_reward");
    const double tax = practice::NumberParameter(server, "combat_win_takeoff_tax");
    // The winner gets the reward and what the loser forfeits, less the tax: with 10 as reward, 20
    // taken off and a tax of 0.1 it is 10 + 18 = 28. Rounding to a whole number must stay in step
    // with the client's.
    reward.set_colossus_fragments(std::nearbyint(reward.colossus_fragments() + takeOff * (1 - tax)));
    Earn(purse, reward);
  } else {
    protocol::ResourceSet lost;
    // No more than he has: with 12 fragments left and 20 to lose, he pays 12.
    lost.set_colossus_fragments(std::min(takeOff, purse.Amounts().colossus_fragments()));
    Pay(purse, lost);
  }
}

// Checks the right to fight, puts together both squads and what happens at the end, and charges
// the clan last, once the fight has really begun.
void Attack(GameServer& server, const party::ProtoRequestCombatCmd& request,
            party::ProtoRequestCombatAns& answer) {
  constexpr milliseconds GATHERING(3000);
  practice::Clan* clan = practice::OwnClan(server);
  const auto squad = practice::SquadOfPlayer(server);
  // The first parameter names the colossus; without one it is 0.
  const auto giant = static_cast<uint32_t>(request.params().empty() ? 0 : request.params(0));
  if (squad.empty() || !practice::IsFoughtFor(server, giant)) {
    answer.set_error_code(RESTRICTED);
    return;
  }
  const uint64_t holder = practice::HolderOf(server, giant);
  // Whoever holds the colossus defends it, which decides the rival, the price and what a victory
  // changes.
  const bool isDefence = holder == clan->Id();
  // Against a colossus of nobody's another clan comes, as against the own one.
  const uint64_t rival = holder && !isDefence ? holder : practice::FIRST_CLAN + 5 + giant;
  const auto rivals = Rivals(server, rival, squad.size());
  practice::FightMode mode;
  mode.service = protocol::consts::PARTY_COMBAT;
  mode.state = protocol::main::COLOSSUS_COMBAT;
  mode.type = COLOSSUS_COMBAT;
  mode.details = {giant};
  // Starts at 1, since the player himself has the first seat and is no mate of his own.
  for (size_t i = 1; i < squad.size(); ++i) {
    mode.mates.push_back(practice::FighterOf(server, squad[i]));
  }
  // The first rival is the main opponent and the others go into the list beside him, so he must
  // not be added there again.
  mode.rival = practice::FighterOf(server, rivals.front());
  for (size_t i = 1; i < rivals.size(); ++i) {
    mode.rivals.push_back(practice::FighterOf(server, rivals[i]));
  }
  mode.prepare = [&server](Referee::Fighter& fighter) { Dress(server, fighter); };
  // The season's resources change hands after a defeat as well, while experience is granted for a
  // victory alone.
  mode.end = [&server](bool isWin) {
    PlayerProfit profit;
    if (isWin) {
      profit.set_experience(100);
      Reward(server, profit);
    }
    PaySeason(server, isWin);
    return profit;
  };
  // The colossus, the rival and the squad are captured by value, because this runs after Attack
  // has returned and its locals are gone.
  mode.after = [&server, giant, rival, rivals, isDefence](bool isWin) {
    // The clan is looked up afresh, as the player may have none by the end of the fight. Then
    // neither the battle nor a change of holder is noted.
    if (const practice::Clan* own = practice::OwnClan(server)) {
      practice::NoteBattle(server, giant, isWin, rival, rivals);
      // He changes hands in two cases: an attack won gives him to the player's clan, a defence
      // lost to the rival. A defence won or an attack lost leaves the holder as he was.
      if (isWin != isDefence) {
        practice::GiveColossus(server, giant, isWin ? own->Id() : rival);
      }
    }
  };
  const auto price =
      practice::AmountsParameter(server, isDefence ? "colossus_defence_price" : "colossus_attack_price");
  // The clan's money is checked before the fight begins, so that the payment further down finds
  // enough.
  if (clan->info.treasury_flags() || clan->treasury.Amounts().money_game() < price.money_game()) {
    answer.set_error_code(RESTRICTED);
    return;
  }
  mode.clanPrice = price;
  const auto& level =
      practice::GetRow<dic::UserLevelDic>(server, server.Remembered<practice::Hero>().info.level());
  answer.set_error_code(
      server.Remembered<practice::Fights>().Begin(std::move(mode), level.party_combat_cost(), GATHERING));
  // The clan pays only for a fight that was accepted; after an error its treasury stays untouched.
  if (answer.error_code() == 0) {
    Pay(*clan, price);
    answer.set_time_out(static_cast<uint64_t>(GATHERING.count()));
  }
}
const practice::PartyFight COLOSSUS_FIGHT(COLOSSUS_COMBAT, Attack);

// The treasury of each colossus

struct Offer {
  uint32_t kind;
  uint32_t count;
  double price;
};
// The place in this list is part of the option's number, under which purchases are kept. Moving an
// entry would attach the counts already bought to another offer.
constexpr Offer OFFERS[] = {{64, 3, 300}, {63, 2, 500}, {61, 1, 900}, {62, 1, 400}, {5, 5, 60}};
// An option is the colossus times ten plus the place of the offer: 23 is offer 3 of colossus 2,
// kind 62 for 400. This leaves room for ten offers at most.
constexpr uint32_t PER_COLOSSUS = 10;

struct Treasuries {
  /// How many of each option have been bought.
  std::map<uint32_t, uint32_t> bought;
};
const practice::PlayerKept<Treasuries> KEPT("colossusTreasuries",
                                            [](practice::Fields& fields, Treasuries& treasuries) {
                                              fields("bought", treasuries.bought);
                                            });

// With the counts gone, every option is back at its full number.
const practice::PlayerDay REFILL([](GameServer& server) { server.Remembered<Treasuries>().bought.clear(); });

// The option's last digit must be a valid place in the offers, which callers have to see to. One
// not yet bought is entered with 0. The difference cannot fall below zero through Buy, which
// refuses when nothing is left.
uint32_t Left(GameServer& server, uint32_t option) {
  return OFFERS[option % PER_COLOSSUS].count - server.Remembered<Treasuries>().bought[option];
}

/// A new thing of this kind, which stays with the colossi.
const protocol::ArtifactInfo& Pattern(GameServer& server, uint32_t kind) {
  constexpr Place SHELF{Place::AUCTION, 0, 900'000'000};
  auto& items = server.Remembered<Items>();
  // A thing made for an earlier request is used again, so that looking at the treasury does not
  // add new ones each time.
  for (const practice::Item* item : items.All(SHELF.kind, SHELF.owner)) {
    if (item->info.artikul_id() == kind) {
      return item->info;
    }
  }
  return items.Find(items.Give(kind, 1, SHELF))->info;
}

void TellTreasury(GameServer& server, const colossus::ProtoGetTreasuryOptionsCmd& request,
                  colossus::ProtoGetTreasuryOptionsAns& answer) {
  for (uint32_t i = 0; i < std::size(OFFERS); ++i) {
    auto& option = *answer.add_options();
    // For colossus 2 these are the options 20 to 24; Buy takes the number apart again in the same
    // way.
    option.set_option_id(request.colossus_id() * PER_COLOSSUS + i);
    *option.mutable_artifact() = Pattern(server, OFFERS[i].kind);
    option.set_count(Left(server, option.option_id()));
    option.mutable_price()->set_money_game(OFFERS[i].price);
  }
}

void Buy(GameServer& server, const colossus::ProtoBuyTreasuryItemCmd& request,
         colossus::ProtoBuyTreasuryItemAns& answer) {
  practice::Clan* clan = practice::OwnClan(server);
  auto& items = server.Remembered<Items>();
  const uint64_t golem = practice::GolemOf(server);
  const uint32_t option = request.option_id();
  // The order matters: the clan is tested before its number is read, and the place of the offer
  // before Left uses it as an index. Only the clan that holds the colossus may buy, and the golem
  // must have room.
  if (!clan || !golem || option % PER_COLOSSUS >= std::size(OFFERS) || Left(server, option) == 0 ||
      !items.HasRoom(1, golem) || practice::HolderOf(server, option / PER_COLOSSUS) != clan->Id()) {
    answer.set_error_code(-1);
    return;
  }
  const Offer& offer = OFFERS[option % PER_COLOSSUS];
  protocol::ResourceSet price;
  price.set_money_game(offer.price);
  // Payment comes before the goods. If it fails, its error goes to the client, and neither the
  // count nor the items change.
  answer.set_error_code(Pay(*clan, price));
  if (answer.error_code() == 0) {
    // Counted before the answer is filled in, so that the client sees what is left after this
    // purchase. One thing is handed over each time, whatever the offer's count.
    ++server.Remembered<Treasuries>().bought[option];
    answer.set_count(Left(server, option));
    items.Give(offer.kind, 1, {Place::SLOT, items.FreeSlot(golem), golem});
  }
}

const practice::PlayerScript ANSWERS([](GameServer& server) {
  server.On(protocol::consts::COLOSSUS, colossus::GET_TREASURY_OPTIONS, TellTreasury);
  server.On(protocol::consts::COLOSSUS, colossus::BUY_TREASURY_ITEM, Buy);
});

}  // namespace
