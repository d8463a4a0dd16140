/*
 * Works out clans from their ids and holds the one that the player belongs to. `MakeClan` seeds
 * its random numbers with the id, so titles, members, buildings and ratings come out the same on
 * each call and needn't be kept. `Membership` holds the player's own clan, which is changed in
 * place and kept with his game. `ClanOf` prefers that one to a fresh one, and `TellClan` adds to
 * the copy what depends on the player: the translated title, the league and the place. `Join` and
 * `Leave` swap the clan in `Membership`, so timers and delayed news carry ids and look for it
 * again when they run.
 */
#include "practice/clans/Clan.h"

#include <algorithm>
#include <array>
#include <memory>
#include <random>

#include "practice/clans/Talk.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModMagicTower.pb.h"

namespace practice {
namespace {

namespace consts = protocol::consts;
namespace clans = protocol::clans;
namespace dic = protocol::dic;

// A founded clan has just these; one that is there from the beginning has at least these, and two
// more than its members if that is greater.
constexpr uint32_t PLACES = 7;
// Each is the last of its ten neighbours (20 of 11 to 20, 30 of 21 to 30), and no clan has more
// than seven of its ten, so by `ClanIdOf` they belong to nobody until they are taken in.
const std::vector<uint64_t> CANDIDATES{20, 30, 40};
/// Among the ratings.
constexpr int HONOUR = protocol::rating::HONOR - 1;
/// From the first neighbour on each ten follow each other, of whom the first ones belong to a clan.
constexpr uint64_t FIRST_MEMBER = 11;
// Has to stay above the most that `MembersCount` gives, which is 7, or the members of one clan
// would run into those of the next.
constexpr uint64_t NEIGHBOURS = 10;

// 24 words. `FirstTitle` steps through them by 5, which shares no factor with 24, so all of them
// come up before one returns. Another length or order gives the clans new names.
constexpr std::array FIRST_WORDS{"Amber",   "Brave",  "Crimson", "Distant", "Ember",  "Frosty",
                                 "Gilded",  "Hollow", "Hungry",  "Iron",    "Jolly",  "Moonlit",
                                 "Noisy",   "Old",    "Proud",   "Quiet",   "Rusty",  "Silent",
                                 "Silvery", "Sleepy", "Stormy",  "Sunny",   "Thorny", "Wandering"};
// 27 words. With 24 first words they make 648 pairs, enough for the 640 clans from `FIRST_CLAN` to
// `LAST_CLAN`.
constexpr std::array SECOND_WORDS{"Anvils", "Bears",   "Candles", "Comets",  "Dragons", "Drakes",  "Falcons",
                                  "Foxes",  "Ghosts",  "Giants",  "Hammers", "Kettles", "Knights", "Lanterns",
                                  "Lions",  "Magpies", "Owls",    "Pirates", "Ravens",  "Riders",  "Shields",
                                  "Sparks", "Turnips", "Wardens", "Wolves",  "Wizards", "Woodlice"};

/// Of the player.
struct Membership {
  explicit Membership(GameServer& server);
  void Keep(Fields& fields);

  // Null while he has none. `Join` puts a new object here and `Leave` takes it out, so a pointer
  // from `OwnClan` mustn't be held beyond either.
  std::unique_ptr<Clan> clan;
  /// Where he is; `UNKNOWN` is nowhere.
  int locationType = 0;
  uint64_t locationId = 0;
};
const PlayerKept<Membership> KEPT("clan");

Membership& MembershipOf(GameServer& server) { return server.Remembered<Membership>(); }

// Without chance, since `ClanIdOf` needs the number without making the clan. It lies between 3 and
// 7: for 1002, 7014 % 5 is 4, which makes 7 members.
uint32_t MembersCount(uint64_t clan) {
  return clan == FIRST_CLAN ? 5 : 3 + static_cast<uint32_t>(clan * 7 % 5);
}

std::string FirstTitle(uint64_t id) {
  if (id == FIRST_CLAN) {
    return "Order of Dawn";
  }
  // So that neighbours have no word in common.
  const uint64_t index = id - FIRST_CLAN;
  // Clan 1002 has index 1: first word 5, second word 1, "Frosty Bears". Clan 1025 has index 24:
  // the first word is back at 0, but the second is (24 + 1) % 27 = 25, "Amber Wizards". This shift
  // by one for each round of first words keeps all titles up to `LAST_CLAN` different.
  return FIRST_WORDS[index * 5 % FIRST_WORDS.size()] + std::string(" ") +
         SECOND_WORDS[(index + index / FIRST_WORDS.size()) % SECOND_WORDS.size()];
}

// Tries the title as a whole first. Only if that changes nothing, and the clan isn't a founded
// one, are the first word and the rest translated apart, so that the word tables need no entry for
// each pair.
std::string TranslatedTitle(GameServer& server, const protocol::ClanInfo& clan) {
  const std::string title = Translated(server, clan.title());
  const size_t space = title.find(' ');
  if (title != clan.title() || clan.clan_id() > LAST_CLAN || space == title.npos) {
    return title;
  }
  return Translated(server, title.substr(0, space)) + " " + Translated(server, title.substr(space + 1));
}

/// The player's own, which may have changed since it was made, or another.
Clan ClanOf(GameServer& server, uint64_t id) {
  // The result is a copy in both cases: a change to it doesn't reach the player's clan. For that,
  // take `OwnClan`.
  const Clan* own = OwnClan(server);
  return own && own->Id() == id ? *own : MakeClan(server, id);
}

}  // namespace

uint32_t Treasury::MaxEnergy() const { return 0; }

protocol::ResourceSet Treasury::Limits() const {
  // Read anew on each call, so a finished ziggurat counts at once. Without a clan the row of level
  // 0 applies.
  const Clan* clan = OwnClan(_server);
  protocol::ResourceSet limits =
      AsAmounts(GetRow<dic::ZigguratLevelDic>(_server, clan ? clan->Level(consts::BUILDING_ZIGGURAT) : 0)
                    .balance_limit());
  // Of the others there is room for any amount.
  constexpr double UNLIMITED = 1e12;
  // A limit of 0 in the row means that none is set, not that nothing fits in.
  limits.set_energy(limits.energy() > 0 ? limits.energy() : UNLIMITED);
  limits.set_new_resource(limits.new_resource() > 0 ? limits.new_resource() : UNLIMITED);
  limits.set_colossus_fragments(limits.colossus_fragments() > 0 ? limits.colossus_fragments() : UNLIMITED);
  return limits;
}

// Leaves the changes aside and sends the whole balance, as it stands after them.
void Treasury::Tell(const protocol::NullableResourceSet&) {
  clans::ProtoTreasuryChangedEvt news;
  *news.mutable_balance() = Amounts();
  _server.Push(consts::CLANS, clans::CLAN_TREASURY_CHANGED, news);
}

uint32_t Clan::Level(uint32_t building) const {
  // Looks with `find`, since `[]` would add the building to the map; one that isn't there counts
  // as level 0.
  const auto found = buildings.find(building);
  return found == buildings.end() ? 0 : found->second.level;
}

void Clan::CountMembers() {
  // One of ten is a legend, and two are generals.
  const auto count = static_cast<uint32_t>(members.size());
  // Both shares are rounded to the nearest number. Six members make (6 + 5) / 10 = 1 legend and
  // (12 + 5) / 10 = 1 general, which leaves 4 others; a founder alone makes 0 and 0, and is one of
  // the others.
  const uint32_t legends = (count + 5) / 10;
  const uint32_t generals = (2 * count + 5) / 10;
  info.clear_user_rank_counts();
  // The order counts: the others first, then generals, then legends.
  info.add_user_rank_counts(count - legends - generals);
  info.add_user_rank_counts(generals);
  info.add_user_rank_counts(legends);
}

void Clan::EarnRating(int kind, int64_t earned) {
  // Kinds start at 1 and the list at 0. The entry has to exist already, which is why `MakeClan`
  // gives even a newly founded clan five of them.
  info.set_total_ratings(kind - 1, info.total_ratings(kind - 1) + earned);
  points.Add(kind, earned);
}

void Clan::Keep(Fields& fields) {
  GameServer& server = fields.server;
  fields("info", info)("motto", motto)("places", places)("members", members)("asking", asking);
  fields("treasury", treasury)("debt", debt)("points", points);
  // Makes the function that keeps one building or spell. What a timer does at its end can't be
  // kept with it, so it is handed over here again, and it holds the id rather than the entry,
  // whose clan may have been replaced by then.
  const auto keepWork = [&server](void (*finish)(GameServer&, uint32_t)) {
    return [&server, finish](Fields& work, uint32_t id, Work& each) {
      work("level", each.level)("timer", each.timer, [&server, finish, id] { finish(server, id); });
    };
  };
  fields("buildings", buildings, keepWork(&FinishClanBuilding));
  fields("spells", spells, keepWork(&FinishClanSpell)).Check<dic::SpellDic>(spells);
  fields("casts", casts, [&server](uint32_t spell) {
    ExpireClanSpell(server, spell);
  }).Check<dic::SpellDic>(casts);
  fields("shield", shield, [&server] { TellShield(server); });
}

namespace {

// A newcomer starts without a clan, everybody else in the first one. `LUMI` goes to the front and
// so is its head. `FillFirst` has counted the members without that one, so they are counted again.
Membership::Membership(GameServer& server) {
  if (server.Remembered<Hero>().IsNewcomer()) {
    return;
  }
  clan = std::make_unique<Clan>(MakeClan(server, FIRST_CLAN));
  clan->members.insert(clan->members.begin(), Hero::LUMI);
  clan->CountMembers();
  clan->asking = CANDIDATES;
}

void Membership::Keep(Fields& fields) {
  // The id goes first, as it decides whether a clan follows at all. When 0 is read, the clan that
  // the constructor may have made is dropped.
  uint64_t id = clan ? clan->Id() : 0;
  fields("id", id)("locationType", locationType)("locationId", locationId);
  if (!id) {
    clan = nullptr;
    return;
  }
  if (fields.IsReading()) {
    // There must be a clan for the fields to be read into. What `MakeClan` works out here is then
    // replaced by what was kept.
    clan = std::make_unique<Clan>(MakeClan(fields.server, id));
  }
  fields("clan", *clan);
  if (fields.IsReading() && clan->members.size() == 1 && clan->asking.empty()) {
    // Nobody has asked to join the clans that were founded first.
    clan->asking = CANDIDATES;
  }
}

// Notes each arrival of the player; `IsOnOwnClanIsle` compares it with his clan.
const PlayerArrival ARRIVAL([](GameServer& server, int type, uint64_t id) {
  auto& membership = MembershipOf(server);
  membership.locationType = type;
  membership.locationId = id;
});

/// What each clan has from the start. The player's first one stands among the last.
int64_t FirstHonour(uint64_t id) {
  // The others go down by 13 from 9194 for clan 1002 to 900 for the last one. With 940 the first
  // clan lies between 1637, which has 939, and 1636, which has 952.
  return id == FIRST_CLAN ? 940 : 900 + 13 * static_cast<int64_t>(LAST_CLAN - id);
}

/// How good it is.
void Rate(protocol::ClanInfo& info) {
  const uint64_t id = info.clan_id();
  const bool isFirst = id == FIRST_CLAN;
  // Who comes first has more of everything.
  const auto rest = static_cast<int64_t>(LAST_CLAN - id);
  const int64_t honour = FirstHonour(id);
  // The order is that of the clan ratings, `kind - 1` in `EarnRating`. The divisions drop the
  // remainder, so the last clans have 0 in the third and fifth.
  for (const int64_t rating : {int64_t{5000} + 90 * rest, 200 + 3 * rest, rest / 20, honour, rest / 9}) {
    info.add_total_ratings(isFirst ? rating / 10 : rating);
    info.add_rating_places(static_cast<uint32_t>(id - FIRST_CLAN + 1));
  }
  // The loop has given the first clan a tenth of everything. Its honour has to stand in full,
  // because `SetLeague` compares it with the undivided `FirstHonour` of the others.
  info.set_total_ratings(HONOUR, honour);
}

/// Honour decides about the league, and about the place there.
void SetLeague(GameServer& server, protocol::ClanInfo& info) {
  // Under 1000 are the first clan and the last eight, 1633 to 1640, as long as nobody has earned
  // more; the rest begin in league 2.
  const auto leagueOf = [](int64_t honour) { return honour < 1000 ? 1u : 2u; };
  const Clan* own = OwnClan(server);
  const int64_t honour = info.total_ratings(HONOUR);
  uint32_t place = 1;
  const auto compare = [&](int64_t other) {
    // Only clans of the same league with more honour push this one down, so equals share a place
    // and it doesn't count against itself. With 940 the first clan has 952, 965, 978 and 991
    // before it and comes fifth.
    place += other > honour && leagueOf(other) == leagueOf(honour) ? 1 : 0;
  };
  for (uint64_t id = FIRST_CLAN; id <= LAST_CLAN; ++id) {
    // The player's clan counts with the honour it has now, the others with what they have from the
    // start. That saves making all of them.
    compare(own && own->Id() == id ? own->info.total_ratings(HONOUR) : FirstHonour(id));
  }
  if (own && own->Id() > LAST_CLAN) {
    // The loop ends at `LAST_CLAN`, so a clan that the player has founded is compared here.
    compare(own->info.total_ratings(HONOUR));
  }
  info.mutable_league_info()->set_league_id(leagueOf(honour));
  info.mutable_league_info()->set_place_number(place);
}

/// One that is there from the beginning, with its members and buildings.
void FillFirst(Clan& clan, std::mt19937& random) {
  // The order in which random numbers are drawn is part of the result: one more draw, or two that
  // change places, alters every later value of the clan.
  const uint64_t id = clan.info.clan_id();
  clan.info.set_title(FirstTitle(id));
  const bool isFirst = id == FIRST_CLAN;
  clan.info.set_cult_id(isFirst ? consts::VALOUR : 1 + static_cast<uint32_t>(random() % 6));
  if (isFirst || random() % 3 == 0) {
    clan.info.set_flags(clan.info.flags() | consts::FRACTIONAL);
  }
  if (!isFirst && random() % 6 == 0) {
    // `MakeClan` has set this flag before; about one in six loses it, and `Ask` then refuses the
    // player there.
    clan.info.set_flags(clan.info.flags() & ~consts::ACCEPTS_JOIN_REQUESTS);
  }
  Rate(clan.info);
  if (id % 10 == 2) {
    // Curses that its enemies have laid on it.
    for (const auto curse : {consts::WAR_DECLARATION_DISABLED, consts::GLADIATOR_TOURNAMENTS_DISABLED}) {
      auto& restriction = *clan.info.add_restrictions();
      restriction.set_restriction_id(curse);
      restriction.set_backtimer(3'600'000);
    }
  }
  // One level for all buildings of a clan, from 1 to 3.
  const uint32_t highest = isFirst ? 1 : 1 + static_cast<uint32_t>(random() % 3);
  for (uint32_t type = consts::BUILDING_ZIGGURAT; type <= consts::BUILDING_GOLEM; ++type) {
    clan.buildings[type].level = highest;
  }
  // Clan 1003 begins at 11 + 10 * 2 = 31 and has 4 members, 31 to 34. `ClanIdOf` goes the same way
  // back, so both have to change together.
  const uint64_t first = FIRST_MEMBER + NEIGHBOURS * (id - FIRST_CLAN);
  for (uint64_t member = first; member < first + MembersCount(id); ++member) {
    clan.members.push_back(member);
  }
  clan.places = std::max(PLACES, static_cast<uint32_t>(clan.members.size()) + 2);
  clan.CountMembers();
}

}  // namespace

Clan* OwnClan(GameServer& server) { return MembershipOf(server).clan.get(); }

// Expects an id from `FIRST_CLAN` on: below it the subtractions in `FillFirst` would wrap round.
// The league stays empty, since it depends on the player's clan and `SetLeague` works it out when
// the clan is told.
Clan MakeClan(GameServer& server, uint64_t id) {
  // The standard fixes the numbers that `mt19937` yields for a seed, but not those of its
  // distributions; so `FillFirst` takes remainders of the raw numbers.
  std::mt19937 random(static_cast<uint32_t>(id));
  protocol::ResourceSet amounts;
  if (id <= LAST_CLAN) {
    amounts.set_money_game(3400);
    amounts.set_money_real(40);
  }
  Clan clan{.treasury = Treasury(server, amounts)};
  clan.info.set_clan_id(id);
  // `ClanIdOf` takes `GOLEMS` off again to find a golem's clan.
  clan.info.set_golem_id(GOLEMS + id);
  clan.info.set_flags(consts::ACCEPTS_JOIN_REQUESTS);
  clan.motto = "We rise first.";
  clan.places = PLACES;
  // Title, cult and members are left to whoever founds it. The treasury is empty, and the
  // buildings are entered at level 0, so that `ClanIsle` lists them though none is built.
  if (id > LAST_CLAN) {
    // Somebody is founding it.
    clan.info.mutable_total_ratings()->Resize(5, 0);
    clan.asking = CANDIDATES;
    for (uint32_t type = consts::BUILDING_ZIGGURAT; type <= consts::BUILDING_GOLEM; ++type) {
      clan.buildings[type];
    }
    return clan;
  }
  FillFirst(clan, random);
  return clan;
}

bool IsClan(GameServer& server, uint64_t id) {
  const Clan* own = OwnClan(server);
  return (own && own->Id() == id) || (id >= FIRST_CLAN && id <= LAST_CLAN);
}

// Replaces the clan he had, if any, without news of leaving. The members are counted here, so a
// caller may add some just before.
void Join(GameServer& server, Clan clan) {
  clan.CountMembers();
  MembershipOf(server).clan = std::make_unique<Clan>(std::move(clan));
  // The first news of a treasury say to somebody without a clan that he has one now.
  server.Later({}, [&server] {
    if (Clan* own = OwnClan(server)) {
      clans::ProtoTreasuryChangedEvt news;
      *news.mutable_balance() = own->treasury.Amounts();
      Announce(server, consts::CLANS, clans::CLAN_TREASURY_CHANGED, news);
    }
  });
  TellRooms(server);
}

void Leave(GameServer& server, uint64_t kicker) {
  // The clan is taken out first, so what follows already finds the player without one, while
  // `left` still holds its id for the news.
  const auto left = std::exchange(MembershipOf(server).clan, {});
  if (!left) {
    return;
  }
  // The premium account that came with the clan goes with it.
  if (const uint32_t account = ClanAccount(server)) {
    SetAccount(server, account, {});
  }
  // Takes the id along by value, since `left` is gone when this runs. A kicker of 0 says that he
  // went by himself.
  server.Later({}, [&server, clan = left->Id(), kicker] {
    clans::ProtoUserLeftClanEvt news;
    news.set_user_id(server.Player());
    news.set_clan_id(clan);
    news.set_kicker_id(kicker);
    Announce(server, consts::CLANS, clans::USER_LEFT_CLAN, news);
  });
  TellRooms(server);
}

// The order of the questions matters: players have their clan in their own `Membership`, golems
// carry it in their id, and the list of the player's clan goes before the arithmetic for
// neighbours, since it may have changed.
uint64_t ClanIdOf(GameServer& server, uint64_t user) {
  if (Hero::IsPlayer(user)) {
    const auto& clan = server.Remembered<Membership>(user).clan;
    return clan ? clan->Id() : 0;
  }
  if (IsGolem(user)) {
    return user - GOLEMS;
  }
  // Who has joined the player's clan, or was sent away.
  const Clan* own = OwnClan(server);
  if (own && std::ranges::count(own->members, user)) {
    return own->Id();
  }
  // User 24 gives 13 / 10 = 1, clan 1002, with remainder 3, which is below its 7 members; user 28
  // has remainder 7 and belongs to nobody. Below `FIRST_MEMBER` the subtraction wraps round, but
  // `isMember` then drops the result.
  const uint64_t clan = FIRST_CLAN + (user - FIRST_MEMBER) / NEIGHBOURS;
  const bool isMember =
      user >= FIRST_MEMBER && clan <= LAST_CLAN && (user - FIRST_MEMBER) % NEIGHBOURS < MembersCount(clan);
  // If the arithmetic leads to the player's own clan, its list above didn't have this user: he was
  // sent away and has none.
  return isMember && !(own && own->Id() == clan) ? clan : 0;
}

uint32_t ClanBuildingLevel(GameServer& server, uint64_t clan, uint32_t building) {
  return ClanOf(server, clan).Level(building);
}

// Works on a copy, so the translated title never gets into the clan itself, which keeps the one
// that `Translated` starts from.
protocol::ClanInfo TellClan(GameServer& server, uint64_t id) {
  protocol::ClanInfo info = ClanOf(server, id).info;
  info.set_title(TranslatedTitle(server, info));
  SetLeague(server, info);
  return info;
}

protocol::ClanShortInfo ShortClan(GameServer& server, uint64_t id) {
  const protocol::ClanInfo clan = TellClan(server, id);
  protocol::ClanShortInfo info;
  info.set_clan_id(id);
  info.set_clan_name(clan.title());
  info.set_clan_cult_id(clan.cult_id());
  info.set_clan_flags(clan.flags());
  return info;
}

ClanIsleInfo ClanIsle(GameServer& server, uint64_t id) {
  const Clan clan = ClanOf(server, id);
  ClanIsleInfo isle;
  for (const auto& [type, work] : clan.buildings) {
    auto& building = *isle.add_buildings();
    building.set_type(type);
    building.set_level(work.level);
    building.set_build_price_coeff(1);
    building.set_upgrade_timer(work.timer.Left());
  }
  *isle.mutable_clan_info() = TellClan(server, id);
  isle.set_clan_description(Translated(server, clan.motto));
  isle.set_capacity(clan.places);
  // Without a ziggurat there is no golem to tell of.
  if (clan.Level(consts::BUILDING_ZIGGURAT)) {
    *isle.mutable_golem_info() = Person(server, GOLEMS + id);
  }
  isle.set_golem_recovery_backtimer(static_cast<uint32_t>(clan.shield.Left()));
  isle.mutable_take_golem_out_cost()->set_money_game(300);
  if (clan.Head()) {
    *isle.mutable_clan_owner_info() = Person(server, clan.Head());
  }
  // The sky leads round three of them.
  *isle.mutable_next_clan_info() =
      TellClan(server, id >= FIRST_CLAN && id < FIRST_CLAN + 2 ? id + 1 : FIRST_CLAN);
  isle.set_honor_rating_on_win(20);
  isle.mutable_war_declaration_cost()->set_money_game(500);
  return isle;
}

// Both are needed: an isle's type alone would also fit the isle of another clan.
bool IsOnOwnClanIsle(GameServer& server) {
  const auto& membership = MembershipOf(server);
  return membership.clan && membership.locationType == consts::CLAN_ISLE &&
         membership.locationId == membership.clan->Id();
}

// The level rises wherever the player is; only the news depends on his standing there. Elsewhere
// he gets the new level with the next `ClanIsle`.
void FinishClanBuilding(GameServer& server, uint32_t type) {
  Clan* clan = OwnClan(server);
  if (!clan) {
    return;
  }
  const uint32_t level = ++clan->buildings[type].level;
  if (IsOnOwnClanIsle(server)) {
    protocol::clanIsle::ProtoBuildingFinishedEvt news;
    news.set_building_type(type);
    news.set_new_level(level);
    server.Push(consts::CLAN_ISLAND, protocol::clanIsle::BUILDING_FINISHED, news);
  }
}

// Unlike that of a building, this news goes out wherever the player is.
void FinishClanSpell(GameServer& server, uint32_t spell) {
  if (Clan* clan = OwnClan(server)) {
    protocol::magicTower::ProtoLearnSpellFinishedEvt news;
    news.set_spell_id(spell);
    news.set_level(++clan->spells[spell].level);
    server.Push(consts::MAGIC_TOWER, protocol::magicTower::LEARN_SPELL_FINISHED, news);
  }
}

void ExpireClanSpell(GameServer& server, uint32_t spell) {
  if (Clan* clan = OwnClan(server)) {
    // From here on `LentSpells` and `ProtectionOf` no longer see the spell. Its level in `spells`
    // stays, so it can be cast again.
    clan->casts.erase(spell);
    protocol::magicTower::ProtoSpellActionExpiredEvt news;
    news.set_spell_id(spell);
    server.Push(consts::MAGIC_TOWER, protocol::magicTower::SPELL_ACTION_EXPIRED, news);
  }
}

// Empty for whoever isn't on the list of the player's clan. A spell with effects in its row is
// lent to members, one without protects the golem; `ProtectionOf` divides them the same way, so
// each cast counts in just one of the two.
std::map<uint32_t, uint32_t> LentSpells(GameServer& server, uint64_t user) {
  std::map<uint32_t, uint32_t> spells;
  Clan* clan = OwnClan(server);
  if (clan && std::ranges::count(clan->members, user)) {
    for (const auto& [spell, time] : clan->casts) {
      // The others protect the golem.
      if (time.Left() && GetRow<dic::SpellDic>(server, spell).effects_size()) {
        spells[spell] = clan->spells[spell].level;
      }
    }
  }
  return spells;
}

bool IsClanAccount(GameServer& server, uint32_t account) {
  const auto* row = FindRow<dic::AccountDic>(server, account);
  // An id without a row counts as no clan's account.
  return row && row->type_id() == dic::AccountDic::CLAN;
}

uint32_t ClanAccount(GameServer& server) {
  for (const auto& [type, account] : server.Remembered<Accounts>().byType) {
    // An account whose time is over is passed by, even if it is still entered.
    if (account.end.Left() && IsClanAccount(server, account.id)) {
      return account.id;
    }
  }
  return 0;
}

Clan* LedClan(GameServer& server) {
  Clan* clan = OwnClan(server);
  return clan && clan->Head() == server.Player() ? clan : nullptr;
}

// While the debt blocks the treasury nothing is taken from it. Otherwise the call goes to the
// `Pay` for purses, not back to this one.
int Pay(Clan& clan, const protocol::ResourceSet& price) {
  return clan.info.treasury_flags() & consts::BLOCKED_BY_CREDIT_DEBT ? consts::HAS_CREDIT_DEBT
                                                                     : Pay(clan.treasury, price);
}

uint64_t ProtectionOf(GameServer& server, const Clan& clan) {
  uint64_t left = clan.shield.Left();
  for (const auto& [spell, time] : clan.casts) {
    // The others are lent to the members.
    if (!GetRow<dic::SpellDic>(server, spell).effects_size()) {
      // Shield and spells run side by side, so the longest counts and not the sum: 5 minutes of
      // shield and 20 of a spell protect for 20.
      left = std::max<uint64_t>(left, time.Left());
    }
  }
  return left;
}

// Sent with the time that is left now. `Clan::Keep` also has it called when the shield of a kept
// clan ends.
void TellShield(GameServer& server) {
  if (const Clan* clan = OwnClan(server)) {
    protocol::clanIsle::ProtoGolemStateChangedEvt news;
    news.set_clan_id(clan->Id());
    news.set_backtimer(static_cast<uint32_t>(clan->shield.Left()));
    server.Push(consts::CLAN_ISLAND, protocol::clanIsle::GOLEM_STATE_CHANGED, news);
  }
}

}  // namespace practice
