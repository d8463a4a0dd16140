/*
 * Tells the state of the clan's tower spells, and starts, hastens and cancels their learning and
 * casts them. All of it lives in the clan: one map holds the level and learning timer of each
 * spell, another the timers of the casts. Learning is paid for first, then a timer runs, and
 * FinishClanSpell is called at its end; a cast goes the same way and ends in ExpireClanSpell. A
 * success also pushes an event that names the spell. Timers decide what is allowed: a nonzero Left
 * means that the learning or the cast still goes on.
 */
#include <algorithm>

#include "practice/clans/Clan.h"
#include "practice/content/ContentServer.h"
#include "practice/Player.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModMagicTower.pb.h"
#include "protocol/ModSchool.pb.h"

// The tower of the player's clan, where spells are learnt for all members, and cast for a while.

using namespace protocol::magicTower;
using practice::Clan;
using practice::GameServer;
using protocol::consts::MAGIC_TOWER;
using protocol::dic::SpellDic;
using protocol::dic::SpellLevelDic;

namespace {

// One code for several refusals: the player has no say in the clan, the tower is too low, nothing
// is being learnt, or the spell is still cast.
constexpr int NOT_NOW = -1000;
constexpr int HIGHEST_LEVEL = -7;

// Null if the spell is unknown, if it isn't flagged for the tower, or if it has no such level.
// Callers can thus check all three at once.
const SpellLevelDic* LevelOf(GameServer& server, uint32_t spell, uint32_t level) {
  const auto* row = practice::FindRow<SpellDic>(server, spell);
  return row && row->flags() & SpellDic::MAGIC_TOWER ? practice::FindRow<SpellLevelDic>(server, spell, level)
                                                     : nullptr;
}

void TellTower(GameServer& server, const ProtoGetMagicTowerInfoCmd& request,
               protocol::school::ProtoGetSchoolInfoAns& answer) {
  const Clan* own = practice::OwnClan(server);
  // For a clan other than the player's own the answer stays empty.
  if (!own || own->Id() != request.clan_id()) {
    return;
  }
  for (const auto& row : practice::Content(server).Tables().spells()) {
    if (!(row.flags() & SpellDic::MAGIC_TOWER)) {
      continue;
    }
    // Each tower spell is told, even if the clan has nothing of it; then only its id is set. The
    // lookups use find, which adds no entries to the clan's maps.
    auto& told = *answer.add_spells();
    told.set_i_spell_id(row.spell_id());
    if (const auto known = own->spells.find(row.spell_id()); known != own->spells.end()) {
      told.set_i_level(known->second.level);
      told.set_i_learn_backtimer(static_cast<uint32_t>(known->second.timer.Left()));
      told.set_i_learn_price_coeff(1);
    }
    if (const auto cast = own->casts.find(row.spell_id()); cast != own->casts.end()) {
      told.set_i_action_backtimer(static_cast<uint32_t>(cast->second.Left()));
    }
  }
}

void Learn(GameServer& server, const ProtoStartLearnSpellCmd& request, ProtoStartLearnSpellAns& answer) {
  const uint32_t spell = request.spell_id();
  Clan* clan = practice::LedClan(server);
  // A spell can't rise above the tower: with a tower of level 3, a spell of level 2 may be learnt
  // on to 3, but one of level 3 is refused.
  if (!clan || clan->spells[spell].level >= clan->Level(protocol::consts::BUILDING_MAGIC_TOWER)) {
    answer.set_error_code(NOT_NOW);
    return;
  }
  const SpellLevelDic* level = LevelOf(server, spell, clan->spells[spell].level + 1);
  if (!level) {
    // There is no row for the next level. A spell that doesn't belong to the tower ends here too.
    answer.set_error_code(HIGHEST_LEVEL);
  } else if (std::ranges::any_of(clan->spells, [](const auto& each) { return each.second.timer.Left(); })) {
    // The clan learns one spell at a time, so a running timer of any spell is enough to refuse.
    answer.set_error_code(ProtoStartLearnSpellAns::LEARNING_ALREADY_STARTED);
  } else {
    answer.set_error_code(
        Pay(*clan, practice::Share(level->learn_price(),
                                   practice::NumberParameter(server, "clan_spells_learn_price_coef"))));
  }
  // There is no error only if the last branch was taken and paid, so level can't be null here.
  if (answer.error_code() == 0) {
    // The spell's number is copied into the callback, as the request won't be there any more when
    // the timer ends. The server is held by reference and has to outlive the timer.
    clan->spells[spell].timer = server.After(std::chrono::milliseconds(level->learn_time()),
                                             [&server, spell] { practice::FinishClanSpell(server, spell); });
    answer.set_backtimer(clan->spells[spell].timer.Left());
    ProtoLearnSpellStartedEvt news;
    news.set_spell_id(spell);
    news.set_back_timer(answer.backtimer());
    server.PushBehind(MAGIC_TOWER, LEARN_SPELL_STARTED, news);
  }
}

/// Each member may.
void Accelerate(GameServer& server, const ProtoAccelerateLearnSpellCmd& request,
                ProtoAccelerateLearnSpellAns& answer) {
  const uint32_t spell = request.spell_id();
  Clan* clan = practice::OwnClan(server);
  if (!clan || clan->Id() != request.clan_id() || !clan->spells[spell].timer.Left()) {
    answer.set_error_code(NOT_NOW);
    return;
  }
  // A reference into the clan's map, so that what Hurry does to the timer stays there, and Left
  // below reads the new remaining time. Hurry is given the same ending as Learn gave, so that a
  // hastened spell is finished in the same way.
  practice::Timer& work = clan->spells[spell].timer;
  answer.set_error_code(Hurry(server, clan->treasury,
                              practice::NumberParameter(server, "money_real_to_time_rate"), work,
                              [&server, spell] { practice::FinishClanSpell(server, spell); }));
  if (answer.error_code() != 0) {
    return;
  }
  answer.set_backtimer(work.Left());
  ProtoLearnSpellAcceleratedEvt news;
  news.set_spell_id(spell);
  news.set_remain_time(answer.backtimer());
  server.PushBehind(MAGIC_TOWER, LEARN_SPELL_ACCELERATED, news);
}

void Cancel(GameServer& server, const ProtoCancelLearnSpellCmd& request, protocol::ProtoEmptyAns&) {
  const uint32_t spell = request.spell_id();
  Clan* clan = practice::LedClan(server);
  // Learning is always for the level after the present one, so this is the row whose price Learn
  // took.
  const SpellLevelDic* level = clan ? LevelOf(server, spell, clan->spells[spell].level + 1) : nullptr;
  if (!level || !clan->spells[spell].timer.Left()) {
    return;
  }
  clan->spells[spell].timer = {};
  // Only part of what was paid comes back: the coefficient is the one used by Learn, times the
  // recoil. With 0.5 and 0.8, half of the price was paid and 0.4 of it is returned.
  PayOut(clan->treasury, practice::Share(level->learn_price(),
                                         practice::NumberParameter(server, "clan_spells_learn_price_coef") *
                                             practice::NumberParameter(server, "learn_cancel_recoil")));
  ProtoLearnSpellCanceledEvt news;
  news.set_spell_id(spell);
  server.PushBehind(MAGIC_TOWER, LEARN_SPELL_CANCELED, news);
}

void Cast(GameServer& server, const ProtoUseSpellCmd& request, protocol::ProtoDefaultAns& answer) {
  const uint32_t spell = request.spell_id();
  Clan* clan = practice::LedClan(server);
  // Here it is the present level and not the next one: what has no row for its present level can't
  // be cast.
  const SpellLevelDic* level = clan ? LevelOf(server, spell, clan->spells[spell].level) : nullptr;
  if (!level || clan->casts[spell].Left()) {
    answer.set_error_code(NOT_NOW);
    return;
  }
  protocol::ResourceSet price;
  // The skill holds hundredths, and the price is rounded down: 1250 gives 12.5 and so costs 12.
  price.set_money_game(
      std::floor(static_cast<double>(level->spell_skills(protocol::consts::SKILL_GAME_PRICE)) / 100));
  answer.set_error_code(Pay(*clan, price));
  if (answer.error_code() == 0) {
    // This skill is how long the cast lasts, in milliseconds. Until then Left isn't zero, and the
    // same spell can't be cast again.
    const std::chrono::milliseconds time(level->spell_skills(protocol::consts::SKILL_COOLDOWN));
    clan->casts[spell] = server.After(time, [&server, spell] { practice::ExpireClanSpell(server, spell); });
    ProtoSpellUsedEvt news;
    news.set_spell_id(spell);
    news.set_action_backtimer(static_cast<uint32_t>(clan->casts[spell].Left()));
    server.PushBehind(MAGIC_TOWER, SPELL_USED, news);
    practice::PutOffBattle(server);
  }
}

const practice::PlayerScript TOWER([](GameServer& server) {
  server.On(MAGIC_TOWER, GET_MAGIC_TOWER_INFO, TellTower);
  server.On(MAGIC_TOWER, START_LEARN_SPELL, Learn);
  server.On(MAGIC_TOWER, ACCELERATE_LEARN_SPELL, Accelerate);
  server.On(MAGIC_TOWER, CANCEL_LEARN_SPELL, Cancel);
  server.On(MAGIC_TOWER, USE_SPELL, Cast);
});

}  // namespace
