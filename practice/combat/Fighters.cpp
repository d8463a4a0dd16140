/*
 * Turns stored records and dictionary rows into the fighters and spells that a Referee works with.
 * A fighter starts from the base numbers of OwnNumbers; a player, golem or doll gets additions to
 * them, a monster loses a little health, and SetNumbers then copies the list into the fighter.
 * Spells come from SpellOf, and lent ones and elixirs are altered afterwards. For a rival,
 * ToughnessOf works out how hard he is to be, and Toughen writes that over a finished fighter.
 */
#include "practice/combat/Fighters.h"

#include <algorithm>
#include <cstdlib>

#include "practice/clans/Clan.h"
#include "practice/items/Items.h"
#include "practice/items/Medals.h"
#include "practice/items/Spells.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/SkillBonus.h"

using namespace protocol::combat;

namespace practice {
namespace {

/// Monsters have numbers of their own among all fighters.
constexpr uint64_t FIRST_MONSTER = 1'000'000;

/// If it is one.
void AddElixir(GameServer& server, const protocol::ArtifactInfo& item, Referee::Fighter& fighter) {
  const auto& row = GetRow<protocol::dic::ArtikulDic>(server, item.artikul_id());
  if (row.type_id() != protocol::consts::ARTIKUL_ELIXIR) {
    return;
  }
  Referee::Spell spell = SpellOf(server, static_cast<uint32_t>(row.spell_id()), row.quality_id());
  // The article id in the key marks the spell as an elixir: Fights::Act takes one such item after
  // a cast, and Fights::PointAtMana leaves these spells out.
  spell.told.mutable_spell_key()->set_artikul_id(row.artikul_id());
  spell.told.set_cast_count(
      static_cast<int32_t>(item.skills().art_skills(protocol::consts::ART_SKILL_CURRENT_DURABILITY)));
  fighter.spells.push_back(std::move(spell));
}

// Appends in order, so a number's place in the list becomes its skill index, which Toughen relies
// on. The fighter must have no skills yet, or the indexes would shift.
void SetNumbers(const std::vector<uint32_t>& numbers, Referee::Fighter& fighter) {
  for (const uint32_t number : numbers) {
    fighter.info.add_user_skills()->set_absolute_value(static_cast<int32_t>(number));
  }
}

/// In the tower its numbers are a price, and how long it lasts.
Referee::Spell LentSpell(GameServer& server, uint32_t id, uint32_t level) {
  constexpr uint32_t MANA = 15;
  constexpr uint32_t REST = 3;
  Referee::Spell spell = SpellOf(server, id, level);
  // Wipes the level's own skills but keeps the length of the list, which must reach past both
  // indexes set below. Cells, damage and healing stay those of the level.
  std::ranges::fill(*spell.told.mutable_skills(), 0);
  spell.told.set_skills(protocol::consts::SKILL_MANA_PRICE, MANA);
  spell.told.set_skills(protocol::consts::SKILL_COOLDOWN, REST);
  return spell;
}

}  // namespace

Referee::Spell SpellOf(GameServer& server, uint32_t id, uint32_t level) {
  using protocol::dic::EffectLevelDic;
  const auto& row = GetRow<protocol::dic::SpellDic>(server, id);
  Referee::Spell spell;
  spell.told.mutable_spell_key()->set_spell_id(id);
  spell.told.set_level(level);
  for (const int64_t skill : GetRow<protocol::dic::SpellLevelDic>(server, id, level).spell_skills()) {
    spell.told.add_skills(static_cast<uint32_t>(skill));
  }
  for (const auto& cell : row.template_()) {
    spell.cells.push_back({static_cast<int>(cell.x()), static_cast<int>(cell.y())});
  }
  for (const uint32_t effect : row.effects()) {
    const auto& numbers = GetRow<EffectLevelDic>(server, effect, level).user_skills();
    // Each effect's health change is sorted by its sign: -4, -3 and 5 add 7 to the damage and 5 to
    // the healing.
    const int health = protocol::UnpackSkillBonus(numbers.at(Referee::HEALTH)).amount;
    (health < 0 ? spell.damage : spell.healing) += std::abs(health);
  }
  return spell;
}

Referee::Fighter FighterOf(GameServer& server, uint64_t id) {
  Referee::Fighter fighter;
  auto& info = *fighter.info.mutable_user_info();
  info = Person(server, id);
  fighter.info.set_user_type(Hero::IsPlayer(id) ? PLAYER : BOT);
  auto numbers = OwnNumbers(Hero::IsPlayer(id) ? server.Remembered<Hero>(id).Strength() : info.level());
  for (const auto& [spell, level] : SpellsOf(server, id)) {
    if (level) {
      fighter.spells.push_back(SpellOf(server, spell, level));
    }
  }
  for (const auto& [spell, level] : LentSpells(server, id)) {
    fighter.spells.push_back(LentSpell(server, spell, level));
  }
  if (Hero::IsPlayer(id)) {
    const auto& items = server.Remembered<Items>(id);
    for (const auto& added : {items.Numbers(), server.Remembered<Medals>(id).Numbers()}) {
      std::ranges::transform(numbers, added.absolute(), numbers.begin(), std::plus());
    }
    // This follows the additions, so that he starts with the raised maximum and not with what his
    // bare numbers gave.
    numbers[Referee::HEALTH] = numbers[Referee::MAX_HEALTH];
    for (const Item* item : items.All(Place::SLOT)) {
      AddElixir(server, item->info, fighter);
    }
  } else if (IsGolem(id) || IsDoll(id)) {
    const auto added = server.Remembered<Items>().Numbers(id);
    std::ranges::transform(numbers, added.absolute(), numbers.begin(), std::plus());
    numbers[Referee::HEALTH] = numbers[Referee::MAX_HEALTH];
  }
  SetNumbers(numbers, fighter);
  return fighter;
}

Referee::Fighter FighterOfMonster(GameServer& server, uint32_t monster) {
  constexpr uint32_t SPELL_LEVEL = 5;
  const auto& row = GetRow<protocol::dic::MonsterDic>(server, monster);
  Referee::Fighter fighter;
  fighter.info.set_user_type(MONSTER);
  auto& info = *fighter.info.mutable_user_info();
  info.set_user_id(FIRST_MONSTER + monster);
  info.set_level(row.level());
  info.set_apr_id(row.apr_id());
  info.set_cult_id(row.cult_id());
  for (const auto& text : row.messages()) {
    if (text.content_string_id() == protocol::dic::MonsterDic::TITLE) {
      info.set_nick(Translated(server, text.message()));
    }
  }
  // He has 5 health less than a player of his level.
  auto numbers = OwnNumbers(row.level());
  // Assigned from the right: a health of 45 becomes 40, and the maximum takes the same 40. The
  // numbers are unsigned, so the base must be at least 5.
  numbers[Referee::MAX_HEALTH] = numbers[Referee::HEALTH] -= 5;
  SetNumbers(numbers, fighter);
  if (row.level() >= SPELL_LEVEL) {
    fighter.spells = {SpellOf(server, 1, 1)};
  }
  return fighter;
}

// Level and victories set the damage, the level gap sets health, and looks depend on the gap but
// are capped by victories. An even rival of level 6 has 8 + 3 = 11 damage and 3 looks; against a
// player with 5 victories that is 3 + 8 * 25 / 100 = 5 damage and 2 looks.
Toughness ToughnessOf(int64_t victories, int levelsAbove, uint32_t level) {
  constexpr int FIRST_DAMAGE = 3;
  constexpr int LEARNT = 10;
  Toughness all{8 + static_cast<int>(level) / 2, 3};
  if (levelsAbove < -1) {
    all.looks = 1;
  } else if (levelsAbove == 2) {
    all.looks = 6;
    all.health = 1.2F;
  } else if (levelsAbove > 2) {
    all.looks = 12;
    all.health = 1.5F;
  }
  // Blow by blow harder, so that no fight is a wall for who has won the one before.
  const int learnt = static_cast<int>(std::min<int64_t>(victories, LEARNT));
  all.damage = FIRST_DAMAGE + (all.damage - FIRST_DAMAGE) * learnt * learnt / (LEARNT * LEARNT);
  all.looks = std::min(all.looks, learnt < 3 ? 1 : learnt < 9 ? 2 : all.looks);
  return all;
}

// Damage is replaced, but health is multiplied and cut to a whole number: 45 times 1.5 gives 67. A
// second call would therefore raise health again. The skills must already be filled.
void Toughen(Referee::Fighter& fighter, const Toughness& toughness) {
  auto& numbers = *fighter.info.mutable_user_skills();
  numbers[Referee::DAMAGE].set_absolute_value(toughness.damage);
  for (const auto number : {Referee::MAX_HEALTH, Referee::HEALTH}) {
    numbers[number].set_absolute_value(
        static_cast<int>(static_cast<float>(numbers[number].absolute_value()) * toughness.health));
  }
}

}  // namespace practice
