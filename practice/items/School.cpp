// The mage school, where spells are learnt.

#include "practice/content/ContentServer.h"
#include "practice/items/Spells.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModSchool.pb.h"

using namespace protocol::school;
using practice::GameServer;
using practice::Hero;
using practice::Purse;
using practice::Spellbook;
using protocol::consts::SCHOOL;
using protocol::dic::SpellLevelDic;

namespace practice {

// Past the beginning he knows spells 1 and 2 at their first level; a newcomer knows none.
Spellbook::Spellbook(GameServer& server) {
  if (!server.Remembered<Hero>().IsNewcomer()) {
    levels = {{1, 1}, {2, 1}};
  }
}

// Holds each spell that this person could learn at the school, with 0 for those he doesn't know
// yet. A missing spell therefore means something else than 0: `NextLevel` refuses the one and
// offers level 1 for the other.
std::map<uint32_t, uint32_t> SpellsOf(GameServer& server, uint64_t id) {
  const uint32_t cult = Person(server, id).cult_id();
  std::map<uint32_t, uint32_t> spells;
  for (const auto& row : Content(server).Tables().spells()) {
    const auto* first = FindRow<SpellLevelDic>(server, row.spell_id(), 1);
    // Clans have theirs, and the vortex lends its own.
    const bool isTaught = first && first->requirement_id() != 0;
    // A cult of 0 leaves the spell open to everybody.
    if (!isTaught || (row.cult_id() && row.cult_id() != cult)) {
      continue;
    }
    if (Hero::IsPlayer(id)) {
      // Looked up with `find`, so that asking about a spell doesn't add it to the kept book.
      const auto& levels = server.Remembered<Spellbook>(id).levels;
      const auto known = levels.find(row.spell_id());
      spells[row.spell_id()] = known == levels.end() ? 0 : known->second;
    } else {
      // Everybody else knows the spell of his cult, once he is no beginner.
      spells[row.spell_id()] = row.cult_id() && Person(server, id).level() >= 5 ? 1 : 0;
    }
  }
  return spells;
}

}  // namespace practice

namespace {

/// The counter of the hint that leads here.
constexpr int32_t SCHOOL_HINT = 944;
// Set by `Start` when `Meets` says no, apart from the codes that its answer defines itself.
constexpr int REQUIREMENTS_ARE_NOT_MET = -1000;

uint64_t OwnId(GameServer& server) { return server.Remembered<Hero>().info.user_id(); }

// The row of the level after the one he has: with spell 1 at level 1 it is the row of level 2.
// Null if the school doesn't teach him the spell, or if no higher level exists.
const SpellLevelDic* NextLevel(GameServer& server, uint32_t spell) {
  const auto spells = practice::SpellsOf(server, OwnId(server));
  const auto known = spells.find(spell);
  return known == spells.end() ? nullptr : practice::FindRow<SpellLevelDic>(server, spell, known->second + 1);
}

// The coefficient is the one that `SetPrices` writes for the sale on spells, so a requirement of
// 200 costs 160 while it runs at 0.8.
protocol::ResourceSet PriceOf(GameServer& server, const SpellLevelDic& level) {
  const auto& price = practice::GetRow<protocol::dic::RequirementDic>(server, level.requirement_id()).price();
  return practice::Share(price, practice::NumberParameter(server, "user_spells_learn_price_coef"));
}

void TellSchool(GameServer& server, const ProtoGetSchoolInfoCmd& request, ProtoGetSchoolInfoAns& answer) {
  for (const auto& [spell, level] : practice::SpellsOf(server, request.owner_id())) {
    auto& told = *answer.add_spells();
    told.set_i_spell_id(spell);
    told.set_i_level(level);
    // Only players have a book with timers. For others the time is left unset, as they learn
    // nothing.
    if (Hero::IsPlayer(request.owner_id())) {
      const uint64_t left = server.Remembered<Spellbook>(request.owner_id()).work[spell].Left();
      told.set_i_learn_backtimer(static_cast<uint32_t>(left));
    }
  }
}

// The school's events share these two fields, so one template fills them; callers add a time where
// the event has one.
template <class News>
News NewsOf(GameServer& server, uint32_t spell) {
  News news;
  news.set_spell_id(spell);
  news.set_user_id(OwnId(server));
  return news;
}

// Ends the learning, whether its time has run out or been bought off. A spell that was unknown
// enters `levels` as 0 and is raised to 1. The timer is emptied too, so that `Start` accepts the
// spell again for its next level.
void Finish(GameServer& server, uint32_t spell) {
  auto& book = server.Remembered<Spellbook>();
  book.work[spell] = {};
  ++book.levels[spell];
  Announce(server, SCHOOL, LEARN_SPELL_FINISHED, NewsOf<ProtoLearnSpellFinishedEvt>(server, spell));
}

const practice::PlayerKept<Spellbook> SPELLS("spells", [](practice::Fields& fields, Spellbook& book) {
  fields("levels", book.levels);
  // Work that is still under way has to end in `Finish` after a reload as well, or the level would
  // never be raised.
  fields("work", book.work, [&server = fields.server](uint32_t spell) { Finish(server, spell); });
  if (fields.IsReading()) {
    // Levels that the present tables no longer have are dropped, and the spell then counts as
    // unknown. Entries of 0 stay, since there is no row to look for.
    std::erase_if(book.levels, [&](const auto& known) {
      return known.second && !practice::FindRow<SpellLevelDic>(fields.server, known.first, known.second);
    });
  }
});

// Refuses in this order: nothing to learn, already learning this spell or too small a school,
// unmet requirements, and at last the payment. As `Pay` takes the price, no check may follow it.
void Start(GameServer& server, const ProtoStartLearnSpellCmd& request, ProtoStartLearnSpellAns& answer) {
  const uint32_t spell = request.spell_id();
  // A reference into the book: assigning to it below is what starts the work. Each spell has a
  // timer of its own, so learning one doesn't hold up another.
  auto& left = server.Remembered<Spellbook>().work[spell];
  const auto* level = NextLevel(server, spell);
  const auto& school = Building(server, OwnId(server), protocol::consts::BUILDING_SCHOOL);
  // `level` has to be tested first, as the last condition reads from it.
  if (!level || left.Left() || school.building_info().level() < level->min_school_level()) {
    answer.set_error_code(ProtoStartLearnSpellAns::SPELL_CANNOT_BE_UPGRADED);
  } else if (!practice::Meets(server, level->requirement_id())) {
    answer.set_error_code(REQUIREMENTS_ARE_NOT_MET);
  } else {
    answer.set_error_code(Pay(server.Remembered<Purse>(), PriceOf(server, *level)));
  }
  if (answer.error_code() == 0) {
    // Captures the spell's number and not the row, so the ending doesn't depend on a table that
    // may have changed meanwhile.
    left = server.After(std::chrono::milliseconds(level->learn_time()),
                        [&server, spell] { Finish(server, spell); });
    practice::ForgetHint(server, SCHOOL_HINT);
    answer.set_backtimer(left.Left());
    auto news = NewsOf<ProtoLearnSpellStartedEvt>(server, spell);
    news.set_backtimer(left.Left());
    server.PushBehind(SCHOOL, LEARN_SPELL_STARTED, news);
  }
}

// Works only on his own school and only while the spell is being learnt. `Hurry` gets the timer
// and the way to finish, so a completed spell goes through the same `Finish` as one that took its
// full time.
void Accelerate(GameServer& server, const ProtoAccelerateLearnSpellCmd& request,
                ProtoAccelerateLearnSpellAns& answer) {
  const uint32_t spell = request.spell_id();
  auto& work = server.Remembered<Spellbook>().work[spell];
  if (request.owner_id() != OwnId(server) || !work.Left()) {
    answer.set_error_code(ProtoAccelerateLearnSpellAns::ACTION_IMPOSSIBLE);
    return;
  }
  answer.set_error_code(Hurry(server, server.Remembered<Purse>(),
                              practice::NumberParameter(server, "money_real_to_time_rate"), work,
                              [&server, spell] { Finish(server, spell); }));
  if (answer.error_code() != 0) {
    return;
  }
  auto news = NewsOf<ProtoLearnSpellAcceleratedEvt>(server, spell);
  // `work` still refers to the entry in the book, so this is the time after hurrying, and 0 if
  // `Finish` has emptied it.
  news.set_backtimer(work.Left());
  answer.set_backtimer(work.Left());
  server.PushBehind(SCHOOL, LEARN_SPELL_ACCELERATED, news);
}

// Does nothing if the spell isn't being learnt, and the empty answer doesn't say so. Only the
// event shows that it worked.
void Cancel(GameServer& server, const ProtoCancelLearnSpellCmd& request, protocol::ProtoEmptyAns&) {
  const uint32_t spell = request.spell_id();
  auto& work = server.Remembered<Spellbook>().work[spell];
  // Still the level being learnt, because `Finish` alone raises the one he has. Its price is the
  // base of what he gets back: of 100, a share of 0.5 returns 50.
  const auto* level = NextLevel(server, spell);
  if (level && work.Left()) {
    work = {};
    PayOut(
        server.Remembered<Purse>(),
        practice::Share(PriceOf(server, *level), practice::NumberParameter(server, "learn_cancel_recoil")));
    server.PushBehind(SCHOOL, LEARN_SPELL_CANCELED, NewsOf<ProtoLearnSpellCanceledEvt>(server, spell));
  }
}

const practice::PlayerScript SCHOOL_ANSWERS([](GameServer& server) {
  server.On(SCHOOL, GET_SCHOOL_INFO, TellSchool);
  server.On(SCHOOL, START_LEARN_SPELL, Start);
  server.On(SCHOOL, ACCELERATE_LEARN_SPELL, Accelerate);
  server.On(SCHOOL, CANCEL_LEARN_SPELL, Cancel);
});

}  // namespace
