// The season in which clans fight for the colossi: its schedule, the squads of the player's clan, and the
// dolls as which he fights.

#include "practice/competition/Season.h"

#include <algorithm>

#include "practice/clans/Clan.h"
#include "practice/content/ContentServer.h"
#include "practice/items/Items.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSchool.pb.h"

using namespace protocol::colossus;
using practice::GameServer;
using practice::Item;
using practice::Items;
using practice::Place;
using protocol::consts::COLOSSUS;
using protocol::main::ProtoStackableChangesAns;
namespace dic = protocol::dic;

namespace {

// The schedule

constexpr std::chrono::milliseconds STEP(60'000);
/// So many steps the season lasts, and so many the break behind it.
constexpr uint32_t SEASON = 20;
// The step runs from 0 to 21: 0 to 19 are the season, 20 and 21 the break, and then Begin turns it
// back to 0.
constexpr uint32_t BREAK = 2;

// Declared ahead, because the timer in Season calls it while its body needs the whole of Season.
void Begin(GameServer& server);

// The timer runs from the moment the record is made; from then on each run of Begin sets the next
// one.
struct Season {
  explicit Season(GameServer& server) {
    next = server.After(STEP, [&server] { Begin(server); });
  }

  uint32_t step = 1;
  practice::Timer next;
  /// Those that have changed hands.
  std::map<uint32_t, uint64_t> holders;

  // Milliseconds until so many steps have ended, the present one included. With 20,000 left in
  // this step, three steps take 20,000 + 2 * 60,000 = 140,000. `steps` has to be at least 1: it is
  // unsigned, and 0 would wrap around.
  uint64_t Left(uint32_t steps) const {
    return next.Left() + static_cast<uint64_t>(STEP.count()) * (steps - 1);
  }
};

/// Each is left in peace for one step, then fought for during two.
uint32_t PhaseOf(const Season& season, uint32_t colossus) { return (season.step + colossus) % 3; }

// Tells times relative to now: a negative start lies in the past. With half of step 5 gone,
// 870,000 ms are left of 1,200,000, so the season began at -330,000. In the break, the start is
// that of the next season and lies ahead.
ProtoGetScheduleAns Schedule(GameServer& server) {
  const auto& season = server.Remembered<Season>();
  ProtoGetScheduleAns schedule;
  auto& told = *schedule.mutable_season();
  const bool isActive = season.step < SEASON;
  const uint64_t left = season.Left((isActive ? SEASON : SEASON + BREAK) - season.step);
  // The order "still" stretches it.
  const uint64_t length = std::max(static_cast<uint64_t>(STEP.count()) * SEASON, left + 1);
  told.set_duration(length);
  told.set_start_time(static_cast<int64_t>(left) - (isActive ? static_cast<int64_t>(length) : 0));
  for (const auto& row : practice::Content(server).Tables().colossus()) {
    auto& event = *schedule.add_events();
    const uint32_t phase = PhaseOf(season, row.colossus_id());
    event.set_type_id(isActive && phase ? ONGOING_BATTLE : SCHEDULE_ATTACK);
    event.add_params(row.colossus_id());
    // Phase 1 has two steps of battle before it and phase 2 has one, which is what 3 - phase
    // gives. In phase 0 the attack starts with the next step, and in the break all of them wait
    // for the new season.
    if (isActive && phase) {
      event.set_duration(season.Left(3 - phase));
    } else {
      event.set_start_time(static_cast<int64_t>(isActive ? season.Left(1) : left));
    }
    if (const uint64_t holder = practice::HolderOf(server, row.colossus_id())) {
      *event.mutable_clan_info() = practice::TellClan(server, holder);
    }
  }
  return schedule;
}

/// The next step.
void Begin(GameServer& server) {
  auto& season = server.Remembered<Season>();
  // From step 21 it goes back to 0. That is a new season: what has changed hands is forgotten, and
  // HolderOf tells the first holders again.
  season.step = (season.step + 1) % (SEASON + BREAK);
  if (season.step == 0) {
    season.holders.clear();
  }
  // Has to be set before the push, because Schedule works out its times from what this timer has
  // left.
  season.next = server.After(STEP, [&server] { Begin(server); });
  server.Push(COLOSSUS, SCHEDULE_CHANGED, Schedule(server));
}

const practice::PlayerOrder SEASON_ORDER(
    "season", "still, next or over: the present battles last an hour, the next ones begin, the season ends",
    [](GameServer& server, std::istream& words) {
      std::string word;
      words >> word;
      auto& season = server.Remembered<Season>();
      if (word == "still") {
        // Only the timer changes; the step stays, and with it the phase of each colossus.
        season.next = server.After(std::chrono::hours(1), [&server] { Begin(server); });
        server.Push(COLOSSUS, SCHEDULE_CHANGED, Schedule(server));
      } else if (word == "next") {
        Begin(server);
      } else if (word == "over") {
        // Begin adds one, so the season lands on step 20, the first of the break. Going through
        // Begin also sets the timer and tells the client.
        season.step = SEASON - 1;
        Begin(server);
      } else {
        throw std::runtime_error("season wants still, next or over");
      }
    });

const practice::PlayerOrder COLOSSUS_ORDER("colossus", "ID CLAN: he belongs to this clan now, like 1 1005",
                                           [](GameServer& server, std::istream& words) {
                                             uint32_t colossus = 0;
                                             uint64_t clan = 0;
                                             if (!(words >> colossus >> clan)) {
                                               throw std::runtime_error("colossus wants ID CLAN");
                                             }
                                             practice::GiveColossus(server, colossus, clan);
                                           });

const practice::PlayerKept<Season> SEASON_KEPT("season", [](practice::Fields& fields, Season& season) {
  // The lambda holds on to the server itself and not to `fields`, as it is called later, when the
  // timer runs out.
  fields("step", season.step)("next", season.next, [&server = fields.server] { Begin(server); });
  fields("holders", season.holders).Check<dic::ColossusDic>(season.holders);
});

void TellColossi(GameServer& server, ProtoGetColossusInfoAns& answer) {
  const auto& season = server.Remembered<Season>();
  for (const auto& row : practice::Content(server).Tables().colossus()) {
    auto& info = *answer.add_info();
    info.set_colossus_id(row.colossus_id());
    if (const uint64_t holder = practice::HolderOf(server, row.colossus_id())) {
      *info.mutable_clan_info() = practice::TellClan(server, holder);
    }
    // Phase 0 is the step of peace, so the shield is told to last until this step ends. In phases
    // 1 and 2 the field stays unset.
    if (PhaseOf(season, row.colossus_id()) == 0) {
      info.set_shield_expiration(season.Left(1));
    }
  }
}

// Squads

struct Squads {
  /// Whose they are: another clan has others.
  uint64_t clan = 0;
  /// By the squad's id, who has which of its places; 0: nobody.
  std::map<uint32_t, std::vector<uint64_t>> seats;
  /// As which doll the player fights.
  uint64_t doll = practice::DOLLS + 1;
};

const practice::PlayerKept<Squads> SQUADS("squads", [](practice::Fields& fields, Squads& squads) {
  fields("clan", squads.clan)("doll", squads.doll)("seats", squads.seats);
  fields.Check<dic::ColossusPartiesInfoDic>(squads.seats);
});

/// Null without a clan. Who has left it has no seat any more.
Squads* OwnSquads(GameServer& server) {
  const practice::Clan* clan = practice::OwnClan(server);
  auto& squads = server.Remembered<Squads>();
  if (!clan) {
    // Forgetting the clan makes a return to the same one count as joining a new one, so the squads
    // start afresh.
    squads.clan = 0;
    return nullptr;
  }
  // In a new clan there is one squad of three places, the first of them taken by the clan's second
  // member if it has one. The chosen doll stays as it was.
  if (std::exchange(squads.clan, clan->Id()) != clan->Id()) {
    squads.seats = {{1, {clan->members.size() > 1 ? clan->members[1] : 0, 0, 0}}};
  }
  // Done on each call, so whoever reads or changes seats should get them through here and not
  // straight from the record. An empty seat holds 0 and simply stays 0.
  for (auto& [party, seats] : squads.seats) {
    for (uint64_t& user : seats) {
      if (std::ranges::count(clan->members, user) == 0) {
        user = 0;
      }
    }
  }
  return &squads;
}

// `slot` counts from 1. An empty seat is told by its id alone, and that is also how TakeSeat tells
// that somebody has left one.
void TellSeat(GameServer& server, uint32_t slot, uint64_t user, PartyInfo& party) {
  auto& told = *party.add_slots();
  told.set_slot_id(slot);
  if (user) {
    const auto person = Person(server, user);
    told.set_user_id(user);
    told.set_nick(person.nick());
    told.set_level(person.level());
    *told.mutable_doll() = Person(server, practice::DollOf(server, user));
  }
}

PartyInfo TellParty(GameServer& server, uint32_t id, const std::vector<uint64_t>& seats) {
  PartyInfo party;
  party.set_party_id(id);
  // The first squad comes with the clan; those after it are bought in BuySquad.
  party.set_is_rented(id > 1);
  for (uint32_t i = 0; i < seats.size(); ++i) {
    TellSeat(server, i + 1, seats[i], party);
  }
  return party;
}

void TellParties(GameServer& server, ProtoGetPartyInfoAns& answer) {
  if (const Squads* squads = OwnSquads(server)) {
    for (const auto& [id, seats] : squads->seats) {
      *answer.add_parties() = TellParty(server, id, seats);
    }
  }
}

/// Whoever has a seat gives it up for this one; with 0 for none.
int TakeSeat(GameServer& server, uint64_t user, uint32_t party, uint32_t slot, ProtoSlotsChanged& news) {
  Squads* squads = OwnSquads(server);
  // The empty iterator merely gives both branches one type. Without squads it is neither compared
  // nor followed, because the test below asks for `squads` first.
  const auto wanted = squads ? squads->seats.find(party) : decltype(squads->seats.end())();
  if (!squads || (party && wanted == squads->seats.end())) {
    return WRONG_TARGET_PARTY;
  }
  if (party) {
    // Slots count from 1, so 0 is as wrong as one behind the last.
    if (slot == 0 || slot > wanted->second.size()) {
      return WRONG_TARGET_SLOT;
    }
    // This holds for his own seat too: asking for the place he already has is refused. All
    // refusals come before the loop below, so they leave the seats untouched.
    if (wanted->second[slot - 1]) {
      return SLOT_ALREADY_TAKEN;
    }
  }
  // One pass both empties the old seat and fills the new one. Moving from place 2 of squad 1 to
  // place 1 of squad 2 tells squad 1 with an empty place 2, and squad 2 with a taken place 1.
  // `user` must not be 0, since that marks the empty seats and would match them all.
  for (auto& [id, seats] : squads->seats) {
    PartyInfo changed;
    changed.set_party_id(id);
    changed.set_is_rented(id > 1);
    for (uint32_t i = 0; i < seats.size(); ++i) {
      const bool isWanted = id == party && i + 1 == slot;
      if (seats[i] == user || isWanted) {
        seats[i] = isWanted ? user : 0;
        TellSeat(server, i + 1, seats[i], changed);
      }
    }
    // Squads in which nothing has changed are left out of the news.
    if (changed.slots_size()) {
      *news.add_parties_changed() = std::move(changed);
    }
  }
  return 0;
}

/// Where one fights, another one follows.
void BringMate(GameServer& server) {
  // Looked up anew, because this runs some seconds after the player took his seat, and he may have
  // left the clan or the squad since.
  const practice::Clan* clan = practice::OwnClan(server);
  Squads* squads = OwnSquads(server);
  if (!clan || !squads) {
    return;
  }
  for (const auto& [id, seats] : squads->seats) {
    const auto free = std::ranges::find(seats, 0u);
    if (std::ranges::count(seats, server.Player()) == 0 || free == seats.end()) {
      continue;
    }
    // The first member without a seat in any squad. The player can't be found here, as he has one
    // himself.
    const auto mate = std::ranges::find_if(clan->members, [&](uint64_t member) {
      return std::ranges::none_of(
          squads->seats, [&](const auto& party) { return std::ranges::count(party.second, member); });
    });
    ProtoSlotsChanged news;
    // `free` is turned into a slot number before TakeSeat changes the seats it points into.
    if (mate != clan->members.end() &&
        TakeSeat(server, *mate, id, static_cast<uint32_t>(free - seats.begin()) + 1, news) == 0) {
      server.Push(COLOSSUS, SLOTS_CHANGED, news);
    }
    // One mate at most for each call, whether or not somebody was found.
    return;
  }
}

void Swap(GameServer& server, const ProtoSwapPartySlotCmd& request, ProtoSlotsChanged& answer) {
  // The player may move only himself. TakeSeat writes the changed squads straight into the answer,
  // and its return value becomes the result.
  answer.set_result(request.target_id() != server.Player()
                        ? static_cast<int>(CANT_MOVE_OTHERS)
                        : TakeSeat(server, server.Player(), request.party_id(), request.slot_id(), answer));
  // With party 0 he has only given up his seat, and nobody follows him then.
  if (answer.result() == 0 && request.party_id()) {
    constexpr std::chrono::seconds MATE_THINKS(6);
    // Only the server goes into the lambda: the request and the answer belong to this call, and
    // the mate comes later.
    server.Later(MATE_THINKS, [&server] { BringMate(server); });
  }
}

void BuySeat(GameServer& server, const ProtoBuyPartySlotCmd& request, ProtoSlotsChanged& answer) {
  Squads* squads = OwnSquads(server);
  const auto party = squads ? squads->seats.find(request.party_id()) : decltype(squads->seats.end())();
  const auto& rows = practice::Content(server).Tables().colossus_slots_info();
  if (!squads || party == squads->seats.end()) {
    answer.set_result(NO_SUCH_PARTY);
  } else if (party->second.size() >= static_cast<size_t>(rows.size())) {
    answer.set_result(TOO_MANY_SLOTS);
  } else {
    // The row is picked by the number of seats there are: a squad of three pays by the row with
    // index 3, that of the fourth seat. The test above keeps the index within the table. The clan
    // pays, and it exists whenever there are squads.
    answer.set_result(Pay(*practice::OwnClan(server), rows[static_cast<int>(party->second.size())].price()));
  }
  if (answer.result() == 0) {
    // Added only once the payment has succeeded, and empty until somebody takes it.
    party->second.push_back(0);
    *answer.add_parties_changed() = TellParty(server, party->first, party->second);
  }
}

void BuySquad(GameServer& server, ProtoSlotsChanged& answer) {
  Squads* squads = OwnSquads(server);
  const auto& rows = practice::Content(server).Tables().colossus_parties_info();
  // The first squad in the table that the clan doesn't have yet. Without a clan no row fits, so
  // the answer is TOO_MANY_PARTIES and neither the clan nor the squads are touched.
  const auto next = std::ranges::find_if(
      rows, [&](const auto& row) { return squads && !squads->seats.contains(row.party_id()); });
  answer.set_result(next == rows.end() ? static_cast<int>(TOO_MANY_PARTIES)
                                       : Pay(*practice::OwnClan(server), next->price()));
  if (answer.result() == 0) {
    auto& seats = squads->seats[next->party_id()];
    // Three empty places, as many as the first squad starts with.
    seats.resize(3);
    *answer.add_parties_changed() = TellParty(server, next->party_id(), seats);
  }
}

// Dolls

void TellDolls(GameServer& server, ProtoGetAvailDollsAns& answer) {
  if (practice::OwnClan(server)) {
    for (const auto& row : practice::Content(server).Tables().dolls_info()) {
      auto& doll = *answer.add_dolls();
      *doll.mutable_doll() = Person(server, row.user_info().user_id());
      doll.set_chosen(row.user_info().user_id() == server.Remembered<Squads>().doll);
    }
  }
}

void SelectDoll(GameServer& server, const ProtoUserDollSelectCmd& request, ProtoSlotsChanged& answer) {
  // An unknown doll leaves the earlier choice in place.
  if (practice::FindRow<dic::DollsInfoDic>(server, request.doll_id())) {
    server.Remembered<Squads>().doll = request.doll_id();
  } else {
    answer.set_result(DOLL_NOT_AVAILABLE);
  }
}

void TellClothes(GameServer& server, const ProtoGetDollSlotsCmd& request, ProtoStackableChangesAns& answer) {
  server.Remembered<Items>().TellAll(*answer.mutable_changes(),
                                     practice::WearerOf(server, request.user_id(), request.doll_id()));
}

/// Of everybody in the clan.
void TellDressed(GameServer& server, ProtoGetDollArtsAns& answer) {
  const practice::Clan* clan = practice::OwnClan(server);
  // Runs over a copy of the members, or over an empty list without a clan.
  for (const uint64_t member : clan ? clan->members : std::vector<uint64_t>()) {
    auto& owner = *answer.add_dolls_owners();
    owner.set_owner_id(member);
    for (const auto& row : practice::Content(server).Tables().dolls_info()) {
      auto& doll = *owner.add_dolls();
      // Has to be set before the loop below, which reads the doll's id back from here.
      doll.set_doll_id(row.user_info().user_id());
      for (const Item* item :
           server.Remembered<Items>().Worn(practice::WearerOf(server, member, doll.doll_id()))) {
        *doll.add_artifacts() = item->info;
      }
    }
  }
}

/// All of it goes back into the golem's chest.
void TakeOff(GameServer& server, const ProtoTakeOffDollArtsCmd& request, ProtoStackableChangesAns& answer) {
  const practice::Clan* clan = practice::OwnClan(server);
  auto& items = server.Remembered<Items>();
  // One may undress his own dolls, and the head of the clan those of everybody.
  if (!clan || (request.owner_id() != server.Player() && clan->Head() != server.Player())) {
    answer.set_error_code(protocol::main::PERMISSION_DENIED);
    return;
  }
  // The ids are gathered before anything moves, since moving changes what Worn finds. It also
  // gives the full number for HasRoom, so either all of it is taken off or nothing is.
  std::vector<uint64_t> worn;
  for (const uint64_t doll : request.doll_ids()) {
    for (const Item* item : items.Worn(practice::WearerOf(server, request.owner_id(), doll))) {
      worn.push_back(item->info.art_id());
    }
  }
  const uint64_t golem = practice::GolemOf(server);
  if (!items.HasRoom(static_cast<uint32_t>(worn.size()), golem)) {
    answer.set_error_code(protocol::main::EMPTY_SLOT_NOT_FOUND);
    return;
  }
  for (const uint64_t item : worn) {
    // A free slot is looked for anew for each item, because the one before has just taken the last
    // one found.
    items.Move(item, {Place::SLOT, items.FreeSlot(golem), golem});
  }
}

void Dress(GameServer& server, const ProtoDollItemFromGolemCmd& request, ProtoStackableChangesAns& answer) {
  auto& items = server.Remembered<Items>();
  const uint64_t golem = practice::GolemOf(server);
  const Item* item = items.Find(request.artifact_id());
  // The item has to lie in the golem's own chest; one that is worn or kept elsewhere counts as not
  // found.
  if (!golem || !item || item->place.kind != Place::SLOT || item->place.owner != golem) {
    answer.set_error_code(protocol::main::ARTIFACT_NOT_FOUND);
    return;
  }
  const auto& kind = practice::GetRow<dic::ArtikulDic>(server, item->info.artikul_id());
  const auto& slots = practice::GetRow<dic::ArtikulTypeDic>(server, kind.type_id()).possible_slots();
  // Three conditions: the item is made for dolls, the target is a doll, and the slot is one of
  // those that the item's type allows.
  if (!(kind.flags() & dic::ArtikulDic::DOLL_ITEM) || !practice::IsDoll(request.doll_id()) ||
      std::ranges::count(slots, static_cast<int>(request.to_slot_id())) == 0) {
    answer.set_error_code(protocol::main::PERMISSION_DENIED);
    return;
  }
  // The doll's id itself becomes the owner, which is what WearerOf gives for the player's dolls.
  items.Move(request.artifact_id(), {Place::SLOT, request.to_slot_id(), request.doll_id()});
  items.Tell(*answer.mutable_changes(), request.doll_id());
}

void Undress(GameServer& server, const ProtoDollItemToGolemCmd& request, ProtoStackableChangesAns& answer) {
  auto& items = server.Remembered<Items>();
  const uint64_t golem = practice::GolemOf(server);
  const Place place{Place::SLOT, request.to_slot_id(), golem};
  const Item* item = items.Find(request.artifact_id());
  // Here the client names the slot, unlike in TakeOff, so it has to be checked against the bounds
  // of the golem's chest.
  const bool isInChest = place.slot >= Items::FIRST_IN_CHEST && place.slot <= items.LastSlot(golem);
  // The order matters: `item` is looked into only after the test for null, and the target slot is
  // searched only once it is known to lie in the chest. A slot that is taken gives
  // EMPTY_SLOT_NOT_FOUND.
  answer.set_error_code(!golem || !isInChest                            ? protocol::main::PERMISSION_DENIED
                        : !item || !practice::IsDoll(item->place.owner) ? protocol::main::ARTIFACT_NOT_FOUND
                        : items.Find(place)                             ? protocol::main::EMPTY_SLOT_NOT_FOUND
                                                                        : protocol::main::SUCCESS);
  if (answer.error_code() == protocol::main::SUCCESS) {
    items.Move(request.artifact_id(), place);
    items.Tell(*answer.mutable_changes(), golem);
  }
}

void TellSkills(GameServer& server, const ProtoGetDollsSkillsCmd& request, ProtoGetDollsSkillsAns& answer) {
  for (const uint64_t id : request.doll_ids()) {
    auto& doll = *answer.add_doll_skills();
    doll.set_doll_id(id);
    const auto numbers = practice::OwnNumbersOfDoll(server, id);
    // The doll's own numbers and those of its clothes are told apart and not added up here.
    doll.mutable_skills()->mutable_character()->mutable_absolute()->Add(numbers.begin(), numbers.end());
    *doll.mutable_skills()->mutable_items() = server.Remembered<Items>().Numbers(id);
    // Calling this marks the field as present, though it stays empty.
    doll.mutable_skills()->mutable_medals();
  }
}

void TellSpells(GameServer& server, const ProtoGetDollSpellsInfoCmd& request,
                protocol::school::ProtoGetSchoolInfoAns& answer) {
  for (const uint32_t spell : practice::GetRow<dic::DollsInfoDic>(server, request.doll_id()).spell_ids()) {
    auto& told = *answer.add_spells();
    told.set_i_spell_id(spell);
    told.set_i_level(1);
  }
}

const practice::PlayerScript ANSWERS([](GameServer& server) {
  // Wrapped in a lambda because Schedule returns its message, which lets the pushes use it too.
  server.On(COLOSSUS, GET_SCHEDULE,
            [](GameServer& game, ProtoGetScheduleAns& answer) { answer = Schedule(game); });
  server.On(COLOSSUS, GET_COLOSSUS_INFO, TellColossi);
  server.On(COLOSSUS, GET_PARTY_INFO, TellParties);
  server.On(COLOSSUS, SWAP_PARTY_SLOT, Swap);
  server.On(COLOSSUS, BUY_PARTY_SLOT, BuySeat);
  server.On(COLOSSUS, BUY_PARTY, BuySquad);
  server.On(COLOSSUS, GET_AVAIL_DOLLS, TellDolls);
  server.On(COLOSSUS, USER_DOLL_SELECT, SelectDoll);
  server.On(COLOSSUS, GET_DOLL_SLOTS, TellClothes);
  server.On(COLOSSUS, DOLL_ITEM_FROM_GOLEM, Dress);
  server.On(COLOSSUS, DOLL_ITEM_TO_GOLEM, Undress);
  server.On(COLOSSUS, GET_DOLL_ARTS, TellDressed);
  server.On(COLOSSUS, TAKE_OFF_DOLL_ARTS, TakeOff);
  server.On(COLOSSUS, GET_DOLLS_SKILLS, TellSkills);
  server.On(COLOSSUS, GET_DOLL_SPELLS_INFO, TellSpells);
});

}  // namespace

namespace practice {

uint64_t HolderOf(GameServer& server, uint32_t colossus) {
  const auto& holders = server.Remembered<Season>().holders;
  // What has changed hands comes first, and a stored 0 counts as well: such a colossus belongs to
  // nobody.
  if (const auto found = holders.find(colossus); found != holders.end()) {
    return found->second;
  }
  const Clan* own = OwnClan(server);
  // The first holders: colossus 1 belongs to the player's clan, whichever that is at the moment,
  // or to FIRST_CLAN without one. Colossus 4 has no holder, and colossus 2, for example, belongs
  // to FIRST_CLAN + 2.
  return colossus == 1 ? (own ? own->Id() : FIRST_CLAN) : (colossus == 4 ? 0 : FIRST_CLAN + colossus);
}

void GiveColossus(GameServer& server, uint32_t colossus, uint64_t clan) {
  server.Remembered<Season>().holders[colossus] = clan;
  server.Push(COLOSSUS, SCHEDULE_CHANGED, Schedule(server));
}

bool IsFoughtFor(GameServer& server, uint32_t colossus) {
  const auto& season = server.Remembered<Season>();
  // The phases run on during the break, so the step has to be tested too: at step 20 colossus 2 is
  // in phase 1, yet nobody fights for it.
  return season.step < SEASON && PhaseOf(season, colossus) != 0;
}

// The player comes first, then his mates in the order of their seats, without the empty ones:
// seats of 7, 0 and the player give the player and 7. Without a seat or a clan the list is empty.
std::vector<uint64_t> SquadOfPlayer(GameServer& server) {
  const Squads* squads = OwnSquads(server);
  for (const auto& [id, seats] : squads ? squads->seats : decltype(squads->seats)()) {
    if (std::ranges::count(seats, server.Player())) {
      std::vector<uint64_t> squad{server.Player()};
      std::ranges::copy_if(seats, std::back_inserter(squad),
                           [&](uint64_t user) { return user && user != server.Player(); });
      return squad;
    }
  }
  return {};
}

uint64_t DollOf(GameServer& server, uint64_t user) {
  // The others don't choose: the id settles which of three dolls a person has, so it stays the
  // same. For user 11 the remainder is 2, which gives DOLLS + 3.
  return user == server.Player() ? server.Remembered<Squads>().doll : DOLLS + 1 + user % 3;
}

std::vector<uint32_t> OwnNumbersOfDoll(GameServer& server, uint64_t doll) {
  const auto& row = GetRow<dic::DollsInfoDic>(server, doll);
  auto numbers = OwnNumbers(row.user_info().level());
  // Adds the doll's skills to the numbers of its level, place by place. It stops at the shorter
  // list, so numbers without a skill stay as they are.
  std::ranges::transform(row.user_skills(), numbers, numbers.begin(), std::plus());
  return numbers;
}

uint64_t WearerOf(GameServer& server, uint64_t user, uint64_t doll) {
  constexpr uint64_t MATES = 10'000'000;
  // Dolls are shared by all, so the clothes of others need owners of their own. The third doll of
  // user 12 becomes 10,000,000 + 120 + 3 = 10,000,123. The last digit tells the dolls apart as
  // long as their numbers stay below 10.
  return user == server.Player() ? doll : MATES + user * 10 + (doll - DOLLS);
}

bool IsDressed(GameServer& server, uint64_t user) {
  // One item on one of his dolls is enough, whether or not it is the doll he fights as.
  return std::ranges::any_of(Content(server).Tables().dolls_info(), [&](const auto& row) {
    return !server.Remembered<Items>().Worn(WearerOf(server, user, row.user_info().user_id())).empty();
  });
}

}  // namespace practice
