/*
 * Looks up rows of the static data by id, code or flag. Tables described by a SortedTable are
 * searched by halving through Halve, those with two keys through HalveOrScan, and the others row
 * by row through Scan or Select. A miss mostly gives null, but some lookups return a placeholder
 * row instead, and a few of these write it into the shared tables so that the next call finds it.
 * Halving relies on strictly ascending keys, which FindUnsorted checks and Insert preserves.
 * Unless a method tests for it, the tables passed in must not be null.
 */
#include "data/tables/DictExt.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>

#include "framework/Collections.h"
#include "framework/Debug.h"
#include "protocol/Dic.pb.h"

using namespace protocol::dic;

namespace {

// Stands in the picture or icon address of placeholder rows, where a real row has its asset.
constexpr const char* NOT_FOUND_ENTITY = "NOT_FOUND_ENTITY";

// This protobuf container holds pointers to its rows. Adding or swapping rows moves the pointers
// and not the rows, so the address of a row handed out earlier stays good while a placeholder is
// inserted.
template <class T>
using Table = google::protobuf::RepeatedPtrField<T>;

/// A table whose rows ascend by their key, so that it is searched by halving.
template <class T, class GetKey>
struct SortedTable {
  // T and GetKey are deduced from the arguments, which is why the definitions below name neither.
  constexpr SortedTable(std::string_view name, const Table<T>& (Dictionaries::*rows)() const, GetKey key)
      : Name(name), Rows(rows), Key(key) {}

  // The name that FindUnsorted reports.
  std::string_view Name;
  // A pointer to the getter and not to the rows, so one constant serves any set of tables,
  // including a newer one.
  const Table<T>& (Dictionaries::*Rows)() const;
  // Called through std::invoke, so it may be a getter of the row or a free function such as
  // OptionId that reaches into a nested message.
  GetKey Key;
};

template <class T>
uint32_t OptionId(const T& row) {
  // If the nested message isn't set, protobuf returns its default instance, so the id reads as its
  // default instead of failing.
  return row.base_option().option_id();
}
template <class T>
uint32_t PaymentOptionId(const T& row) {
  // These rows keep the base option one message deeper, inside their payment option.
  return OptionId(row.payment_option());
}
uint64_t UserId(const DollsInfoDic& row) { return row.user_info().user_id(); }

// Each table from here on must ascend by the key given, without duplicates, or Halve may miss
// rows. A table added here also has to be added to the list in FindUnsorted, otherwise its
// disorder goes unreported.
constexpr SortedTable ARTIKULS{"artikuls", &Dictionaries::artikuls, &ArtikulDic::artikul_id};
constexpr SortedTable ARTIKUL_TYPES{"artikul_types", &Dictionaries::artikul_types, &ArtikulTypeDic::type_id};
constexpr SortedTable APRS{"aprs", &Dictionaries::aprs, &AprDic::apr_id};
constexpr SortedTable COLLECTIONS{"collections", &Dictionaries::collections, &CollectionsDic::collection_id};
constexpr SortedTable THEME_RATING_KINDS{"theme_rating_kinds", &Dictionaries::theme_rating_kinds,
                                         &ThemeRatingKindDic::kind_id};
constexpr SortedTable ANNOUNCEMENTS{"announcements", &Dictionaries::announcements,
                                    &AnnouncementsDic::announcement_id};
// The key isn't a field of the row itself but of its base option, hence the free function in place
// of a getter.
constexpr SortedTable ARTIKUL_OPTIONS{"artikul_options", &Dictionaries::artikul_options,
                                      OptionId<ArtikulOptionsDic>};
constexpr SortedTable ARTIKUL_TYPE_FILTERS{"artikul_type_filters", &Dictionaries::artikul_type_filters,
                                           &ArtikulTypeFilters::filter_id};
constexpr SortedTable CLAN_RESTRICTIONS{"clan_restrictions", &Dictionaries::clan_restrictions,
                                        &ClanRestrictionDic::restriction_id};
constexpr SortedTable CRAFT_SCHEMES{"craft_schemes", &Dictionaries::craft_schemes,
                                    &CraftSchemeDic::scheme_id};
constexpr SortedTable DAILY_GOALS{"daily_goals", &Dictionaries::daily_goals, &DailyGoalDic::quest_id};
constexpr SortedTable DAILY_QUESTS{"daily_quests", &Dictionaries::daily_quests, &DailyQuestsDic::quest_id};
constexpr SortedTable DIAMOND_OPTIONS{"diamond_options", &Dictionaries::diamond_options,
                                      PaymentOptionId<DiamondOptionsDic>};
constexpr SortedTable DISCOUNTS{"discounts", &Dictionaries::discounts, &DiscountsDic::discount_id};
// Keyed by the artikul that the row belongs to, so there can be one row per artikul.
constexpr SortedTable DISMANTLE_INFO{"dismantle_info", &Dictionaries::dismantle_info,
                                     &ArtikulDismantleInfoDic::artikul_id};
constexpr SortedTable DOLL_SKILLS{"doll_skills", &Dictionaries::doll_skills, &DollSkillDic::skill_id};
constexpr SortedTable EFFECTS{"effects", &Dictionaries::effects, &EffectDic::effect_id};
constexpr SortedTable GAME_EVENTS{"game_events", &Dictionaries::game_events, &GameEventDic::event_id};
constexpr SortedTable MARKET_OPTIONS{"market_options", &Dictionaries::market_options,
                                     OptionId<MarketOptionsDic>};
constexpr SortedTable MEDALS{"medals", &Dictionaries::medals, &MedalDic::medal_id};
constexpr SortedTable MODIFIERS{"modifiers", &Dictionaries::modifiers, &ModifierDic::modifier_id};
// Sorted by the single monster, not by the main monster of its horde. A search by the main monster
// therefore has to go through all rows.
constexpr SortedTable MONSTER_HORDES{"monster_hordes", &Dictionaries::monster_hordes,
                                     &MonsterHordesDic::monster_id};
constexpr SortedTable MONSTERS{"monsters", &Dictionaries::monsters, &MonsterDic::monster_id};
constexpr SortedTable NEW_RESOURCE_OPTIONS{"new_resource_options", &Dictionaries::new_resource_options,
                                           PaymentOptionId<NewResourceOptionsDic>};
constexpr SortedTable REQUIREMENTS{"requirements", &Dictionaries::requirements,
                                   &RequirementDic::requirement_id};
constexpr SortedTable SPELLS{"spells", &Dictionaries::spells, &SpellDic::spell_id};
constexpr SortedTable THEME_DUEL_EVENT{"theme_duel_event", &Dictionaries::theme_duel_event,
                                       &ThemeDuelDic::id};
constexpr SortedTable TRIGGERS{"triggers", &Dictionaries::triggers, &TriggerDic::trigger_id};
constexpr SortedTable USER_BUILDING_VIEWS{"user_building_views", &Dictionaries::user_building_views,
                                          &UserBuildingViewsDic::building_view_id};

template <class T, class GetKey>
Row<T> Halve(const Dicts& dicts, const SortedTable<T, GetKey>& table, uint64_t key) {
  // Keys are compared as 64 bits, so tables with 32-bit and 64-bit ids share this code. The braces
  // forbid narrowing: a table with a signed key wouldn't compile, which keeps the order of
  // comparison the same as the order of the rows.
  const T* row = BinarySearch(((*dicts).*table.Rows)(), key,
                              [&](const T& found) { return uint64_t{std::invoke(table.Key, found)}; });
  // Null means not found. In a table that is out of order, it can also mean that the halving went
  // past the row.
  return row ? PartOf(dicts, *row) : nullptr;
}

/// A negative value equals no unsigned key of 32 bits.
template <class GetKey, class Value>
auto Is(GetKey key, Value value) {
  // Key and value are captured by copy, because the condition outlives this call. A string_view
  // still refers to the caller's characters, which is enough as the conditions are used up within
  // the lookup.
  return [=](const auto& row) {
    if constexpr (std::same_as<Value, std::string_view>) {
      return std::invoke(key, row) == value;
    } else {
      // Both sides are widened first. Compared as 32-bit numbers, -1 would turn into 4294967295
      // and could match a row with that id.
      return static_cast<int64_t>(std::invoke(key, row)) == static_cast<int64_t>(value);
    }
  };
}

/// The first row that meets all conditions.
template <class T, class... Conditions>
Row<T> Scan(const Dicts& dicts, const Table<T>& (Dictionaries::*table)() const, Conditions... conditions) {
  // Rows are tried in table order, so of several matches the first one wins. The cost grows with
  // the table.
  for (const T& row : ((*dicts).*table)()) {
    // Conditions are tested from left to right and stop at the first that fails. With no
    // conditions at all the expression is true, so the call returns the first row of the table, or
    // null if the table is empty.
    if ((conditions(row) && ...)) {
      return PartOf(dicts, row);
    }
  }
  return {};
}

/// Of a table with two keys, whose rows mostly ascend by them: the first row of both. Where that isn't so, or
/// there is none, every row is looked at.
template <class T, class A, class B>
Row<T> HalveOrScan(const Dicts& dicts, const Table<T>& (Dictionaries::*table)() const, A first, uint32_t a,
                   B second, uint32_t b) {
  // Pairs compare by the first key and then by the second: (7, 2) comes before (7, 3), and that
  // before (8, 1).
  const auto key = [&](const T& row) { return std::pair(std::invoke(first, row), std::invoke(second, row)); };
  const Table<T>& rows = ((*dicts).*table)();
  const auto found = std::ranges::lower_bound(rows, std::pair(a, b), {}, key);
  // In rows that are out of order lower_bound may stop at a wrong place, so the row found is
  // compared with both keys before it is used. The price is that a pair which doesn't exist costs
  // a full pass on each call.
  return found != rows.end() && key(*found) == std::pair(a, b)
             ? PartOf(dicts, *found)
             : Scan(dicts, table, Is(first, a), Is(second, b));
}

template <class T, class Condition>
std::vector<Row<T>> Select(const Dicts& dicts, const Table<T>& (Dictionaries::*table)() const,
                           Condition condition) {
  // The result keeps the order of the table and is empty if nothing matches. It never holds null,
  // which SortedBy relies on when it reads the keys.
  std::vector<Row<T>> rows;
  for (const T& row : ((*dicts).*table)()) {
    if (condition(row)) {
      rows.push_back(PartOf(dicts, row));
    }
  }
  return rows;
}

template <class T, class Key>
std::vector<Row<T>> SortedBy(Key key, std::vector<Row<T>> rows) {
  // Ascending. The sort is stable, so rows with equal keys stay in the order of the table.
  std::ranges::stable_sort(rows, {}, [=](const Row<T>& row) { return std::invoke(key, *row); });
  return rows;
}

/// For placeholders only.
Dictionaries& Writable(const Dicts& dicts) { return const_cast<Dictionaries&>(*dicts); }

/// A new row at the place of its key.
template <class T, class GetKey>
T& Insert(const Dicts& dicts, const SortedTable<T, GetKey>& table, Table<T>* (Dictionaries::*rows)(),
          uint64_t key) {
  // The new row comes back blank. The caller must set its key before the table is searched again,
  // since a blank key in the middle breaks the ascending order.
  Table<T>& all = *(Writable(dicts).*rows)();
  const auto place = std::ranges::lower_bound(
      all, key, {}, [&](const T& row) { return uint64_t{std::invoke(table.Key, row)}; });
  // Taken as a number before Add, because growing the container can invalidate the iterator.
  const int index = static_cast<int>(place - all.begin());
  all.Add();
  // Add puts the row at the end, and the swaps carry it down to its place while the others keep
  // their order. With keys 3, 5, 9 and a new 7 the index is 2, the row starts at 3, and one swap
  // gives 3, 5, 7, 9.
  for (int i = all.size() - 1; i > index; --i) {
    all.SwapElements(i, i - 1);
  }
  return all[index];
}

// Builds a row on its own, outside the tables. Title, description and tooltip all get the same
// message with the id in it, so the missing skill can be recognised wherever one of these texts is
// shown.
UserSkillDic UnknownSkill(int32_t id) {
  UserSkillDic row;
  // A negative id wraps around here; the message below keeps it as it was given.
  row.set_skill_id(static_cast<uint32_t>(id));
  for (const auto text :
       {UserSkillDic::TITLE, UserSkillDic::DESCRIPTION, UserSkillDic::TOOL_TIP_FORMATTED_TITLE_WHIT_VALUE}) {
    auto& message = *row.add_messages();
    message.set_content_string_id(text);
    message.set_message(fmt::format("Not Found UserSkillDic id: {}", id));
  }
  return row;
}

}  // namespace

// Null only for id 0, which stands for no artikul and isn't logged. Any other unknown id gets a
// placeholder with a title, description and picture, so callers with a real id needn't test the
// result.
Row<ArtikulDic> DictExt::GetArtikul(const Dicts& dicts, uint32_t artikulId) {
  if (!artikulId) {
    return {};
  }
  if (auto row = Halve(dicts, ARTIKULS, artikulId)) {
    return row;
  }
  LogGetWarning(artikulId, "Artikuls");
  // The placeholder goes into the shared table at its sorted place. Later calls find it by
  // halving, so the warning appears once per id until other tables are in use. As the table may
  // grow here, iterators into it don't survive the call.
  ArtikulDic& row = Insert(dicts, ARTIKULS, &Dictionaries::mutable_artikuls, artikulId);
  row.set_artikul_id(artikulId);
  row.set_title(fmt::format("NotFoundArtikulDic({})", artikulId));
  row.set_description("Contact support to solve this problem");
  row.set_picture_url(NOT_FOUND_ENTITY);
  return PartOf(dicts, row);
}

// Works as GetArtikul does: null for 0, and for an unknown id a stored placeholder that is logged
// once.
Row<ArtikulTypeDic> DictExt::GetArtikulType(const Dicts& dicts, uint32_t typeId) {
  if (!typeId) {
    return {};
  }
  if (auto row = Halve(dicts, ARTIKUL_TYPES, typeId)) {
    return row;
  }
  LogGetWarning(typeId, "ArtikulTypes");
  ArtikulTypeDic& row = Insert(dicts, ARTIKUL_TYPES, &Dictionaries::mutable_artikul_types, typeId);
  // The key comes first, as the inserted row is blank until then.
  row.set_type_id(typeId);
  row.set_title(fmt::format("NotFoundArtikulType({})", typeId));
  row.set_icon_url(NOT_FOUND_ENTITY);
  return PartOf(dicts, row);
}

Row<ItemQualityDic> DictExt::GetItemQuality(const Dicts& dicts, uint32_t qualityId) {
  // Looked up before the test for 0, so a row with id 0 would be found.
  if (auto row = Scan(dicts, &Dictionaries::item_qualities, Is(&ItemQualityDic::quality_id, qualityId))) {
    return row;
  }
  LogGetWarning(qualityId, "ItemQualities");
  // Without such a row 0 gives null, and since nothing is stored the warning is repeated on the
  // next call.
  if (!qualityId) {
    return {};
  }
  // Appending at the end is enough here, because this table is scanned and needs no order.
  ItemQualityDic& row = *Writable(dicts).add_item_qualities();
  row.set_quality_id(qualityId);
  row.set_title(fmt::format("NotFoundQualityDic({})", qualityId));
  return PartOf(dicts, row);
}

Row<SlotArtikulTypesDic> DictExt::GetArtikulTypesBySlotId(const Dicts& dicts, int32_t slotId) {
  // The slot id is signed; a negative one matches no unsigned key, so it gives null.
  return Scan(dicts, &Dictionaries::slot_artikul_types, Is(&SlotArtikulTypesDic::slot_id, slotId));
}

Row<UserSlotsDic> DictExt::GetUserSlotsDic(const Dicts& dicts, uint32_t slotId) {
  return Scan(dicts, &Dictionaries::user_slots, Is(&UserSlotsDic::slot_id, slotId));
}

Row<ModifierDic> DictExt::GetModifier(const Dicts& dicts, uint32_t modifierId) {
  // No placeholder and no warning: an unknown id is simply null, and the caller has to test for
  // it. The same holds for the other lookups that only return Halve or Scan.
  return Halve(dicts, MODIFIERS, modifierId);
}

Row<ArtikulDismantleInfoDic> DictExt::GetDismantleInfoDic(const Dicts& dicts, uint32_t artikulId) {
  return Halve(dicts, DISMANTLE_INFO, artikulId);
}

Row<CraftSchemeDic> DictExt::GetCraftSchemeDic(const Dicts& dicts, uint32_t schemeId) {
  return Halve(dicts, CRAFT_SCHEMES, schemeId);
}

Row<ProfessionDic> DictExt::GetProfessionDic(const Dicts& dicts, uint32_t professionId) {
  return Scan(dicts, &Dictionaries::professions, Is(&ProfessionDic::profession_id, professionId));
}

Row<ArtikulTypeFilters> DictExt::GetArtikulTypeFiltersByFilterId(const Dicts& dicts, uint32_t filterId) {
  return Halve(dicts, ARTIKUL_TYPE_FILTERS, filterId);
}

std::vector<Row<ArtikulTypeFilters>> DictExt::GetArtikulTypeFiltersByFilterType(const Dicts& dicts,
                                                                                uint32_t filterTypes) {
  // The argument is a mask, and one common bit is enough: a mask of 6 takes rows of type 2 or 4
  // but not of type 1. A mask of 0 takes none.
  return Select(dicts, &Dictionaries::artikul_type_filters,
                [=](const ArtikulTypeFilters& row) { return row.filter_type() & filterTypes; });
}

std::vector<Row<ArtikulTypeMetaFilterDic>> DictExt::GetAllArtikulTypeMetaFilterByType(const Dicts& dicts,
                                                                                      uint32_t filterTypes) {
  // The same test by mask as for the plain filters, on the table of meta filters.
  return Select(dicts, &Dictionaries::artikul_type_meta_filters,
                [=](const ArtikulTypeMetaFilterDic& row) { return row.filter_type() & filterTypes; });
}

Row<ArtikulMenuActionDic> DictExt::GetArtikulMenuActionDic(const Dicts& dicts, uint32_t actionId) {
  // May be called before there are any tables; the answer is then null, as for an unknown action.
  return dicts ? Scan(dicts, &Dictionaries::artikul_menu_actions,
                      Is(&ArtikulMenuActionDic::action_id, actionId))
               : nullptr;
}

Row<ArtikulTypeMenuActionDic> DictExt::GetArtikulTypeMenuActionDic(const Dicts& dicts, uint32_t actionId,
                                                                   uint32_t typeId) {
  // An action counts only together with its artikul type, so both keys must match. Null tables
  // give null.
  return dicts ? Scan(dicts, &Dictionaries::artikul_type_menu_actions,
                      Is(&ArtikulTypeMenuActionDic::action_id, actionId),
                      Is(&ArtikulTypeMenuActionDic::type_id, typeId))
               : nullptr;
}

Row<SpellDic> DictExt::GetSpell(const Dicts& dicts, uint32_t spellId) {
  return Halve(dicts, SPELLS, spellId);
}

Row<SpellLevelDic> DictExt::GetSpellLevelDic(const Dicts& dicts, uint32_t spellId, uint32_t level) {
  // The spell id has to come first, because the halving expects rows grouped by spell and
  // ascending by level within it.
  return HalveOrScan(dicts, &Dictionaries::spell_levels, &SpellLevelDic::spell_id, spellId,
                     &SpellLevelDic::level, level);
}

Row<EffectDic> DictExt::GetEffect(const Dicts& dicts, uint32_t effectId) {
  return Halve(dicts, EFFECTS, effectId);
}

Row<EffectLevelDic> DictExt::GetEffectLevelDic(const Dicts& dicts, uint32_t effectId, uint32_t level) {
  // Laid out like the spell levels: by effect, then by level. If rows are out of order the lookup
  // still works, only slower.
  return HalveOrScan(dicts, &Dictionaries::effect_levels, &EffectLevelDic::effect_id, effectId,
                     &EffectLevelDic::level, level);
}

// Null only if neither table has a row to offer. The type is widened before 1 is added, so the
// largest 32-bit value doesn't overflow; type 0 looks for a row with 1.
Row<CombatTypeGemSetsDic> DictExt::GetGemsSetByCombatType(const Dicts& dicts, int32_t combatType) {
  // The table counts from 1.
  if (auto row = Scan(dicts, &Dictionaries::combat_gem_sets,
                      Is(&CombatTypeGemSetsDic::combat_type, int64_t{combatType} + 1))) {
    return row;
  }
  // No condition is given, so this is the first row of the default table.
  return Scan(dicts, &Dictionaries::combat_gem_default_animations);
}

// The set may be null, as when GetGemsSetByCombatType found nothing; the default is then used. The
// default also steps in when the set has an id that this table lacks.
Row<GameFieldGemSetsDic> DictExt::GetGameFiledGems(const Dicts& dicts,
                                                   const Row<CombatTypeGemSetsDic>& gemsSet) {
  const auto& sets = dicts->game_field_gems();
  if (gemsSet) {
    if (auto row = Scan(dicts, &Dictionaries::game_field_gems,
                        Is(&GameFieldGemSetsDic::set_id, gemsSet->set_id()))) {
      return row;
    }
  }
  // Searched from the end: if several rows are marked as default, the last one counts. Without any
  // mark the result is null.
  const auto found = std::find_if(sets.rbegin(), sets.rend(), std::mem_fn(&GameFieldGemSetsDic::is_default));
  return found != sets.rend() ? PartOf(dicts, *found) : nullptr;
}

Row<StoneDic> DictExt::GetStoneDic(const Dicts& dicts, uint32_t stoneId) {
  return Scan(dicts, &Dictionaries::stones, Is(&StoneDic::stone_id, stoneId));
}

Row<PointsForMonsterDic> DictExt::GetPointPointsForMonsterDic(const Dicts& dicts, int32_t hzId) {
  return Scan(dicts, &Dictionaries::points_for_monsters, Is(&PointsForMonsterDic::hz_id, hzId));
}

Row<AprDic> DictExt::GetApr(const Dicts& dicts, uint32_t aprId) {
  // Unlike the artikuls, 0 isn't singled out: it is looked up, logged and answered like any other
  // unknown id.
  if (auto row = Halve(dicts, APRS, aprId)) {
    return row;
  }
  LogGetWarning(aprId, "Aprs");
  // This placeholder belongs to the caller and isn't stored in the table. Each miss therefore logs
  // again and makes a new row, so two results for the same id aren't the same object.
  auto row = std::make_shared<AprDic>();
  row->set_apr_id(aprId);
  row->set_title(fmt::format("NotFoundAprDic({})", aprId));
  return row;
}

Row<AprMarkersDic> DictExt::GetAprMarker(const Dicts& dicts, uint32_t markerId) {
  return Scan(dicts, &Dictionaries::apr_markers, Is(&AprMarkersDic::marker_id, markerId));
}

Row<CultDic> DictExt::GetCult(const Dicts& dicts, uint32_t cultId) {
  // 0 means that there is no cult, so the table isn't searched at all.
  return cultId ? Scan(dicts, &Dictionaries::cults, Is(&CultDic::cult_id, cultId)) : nullptr;
}

Row<GenderDic> DictExt::GetGenderDic(const Dicts& dicts, uint32_t genderId) {
  // As with cults, 0 gives null without a search.
  return genderId ? Scan(dicts, &Dictionaries::genders, Is(&GenderDic::gender_id, genderId)) : nullptr;
}

// The result is never null: an unknown id gets a row whose texts say that it wasn't found.
Row<UserSkillDic> DictExt::GetUserSkillDic(const Dicts& dicts, int32_t skillId) {
  if (auto row = Scan(dicts, &Dictionaries::user_skills, Is(&UserSkillDic::skill_id, skillId))) {
    return row;
  }
  if (skillId < 0) {
    // No row can have such an id, so it isn't looked for again.
    static const auto unknown = std::make_shared<UserSkillDic>(UnknownSkill(skillId));
    return unknown;
  }
  // Appended at the end, which is fine for a table that is only scanned. It carries the id asked
  // for, so the next call with that id finds it and adds no second one.
  UserSkillDic& row = *Writable(dicts).add_user_skills();
  row = UnknownSkill(skillId);
  return PartOf(dicts, row);
}

Row<UserLevelDic> DictExt::GetUserLevelDic(const Dicts& dicts, uint32_t level) {
  return Scan(dicts, &Dictionaries::user_levels, Is(&UserLevelDic::level, level));
}

Row<UserLevelsDiffShoppingDic> DictExt::GetShoppingDiff(const Dicts& dicts, uint32_t level) {
  return Scan(dicts, &Dictionaries::user_levels_diff_shopping, Is(&UserLevelsDiffShoppingDic::level, level));
}

Row<ExperienceDic> DictExt::GetExperienceDic(const Dicts& dicts, int32_t expId) {
  // An unknown id falls back to the last row of the table, whatever its id is. Callers that need
  // an exact match must compare exp_id themselves.
  if (auto row = Scan(dicts, &Dictionaries::experiences, Is(&ExperienceDic::exp_id, expId))) {
    return row;
  }
  const auto& all = dicts->experiences();
  // Only an empty table leads to null.
  return all.empty() ? nullptr : PartOf(dicts, *all.rbegin());
}

Row<UserMenuActionDic> DictExt::GetUserMenuActionDic(const Dicts& dicts, uint32_t actionId) {
  // Null tables are allowed here and give null.
  return dicts ? Scan(dicts, &Dictionaries::user_menu_actions, Is(&UserMenuActionDic::action_id, actionId))
               : nullptr;
}

Row<ResourcesDic> DictExt::GetResourcesDic(const Dicts& dicts, uint32_t resourceId) {
  return Scan(dicts, &Dictionaries::resources, Is(&ResourcesDic::resource_id, resourceId));
}

Row<RequirementDic> DictExt::GetRequirementDic(const Dicts& dicts, uint32_t requirementId) {
  return Halve(dicts, REQUIREMENTS, requirementId);
}

Row<TriggerDic> DictExt::GetTriggerDic(const Dicts& dicts, uint32_t triggerId) {
  return Halve(dicts, TRIGGERS, triggerId);
}

Row<RewardDic> DictExt::GetRewardDic(const Dicts& dicts, uint32_t rewardId) {
  return Scan(dicts, &Dictionaries::rewards, Is(&RewardDic::reward_id, rewardId));
}

Row<BonusDic> DictExt::GetBonusDic(const Dicts& dicts, uint32_t bonusId) {
  return Scan(dicts, &Dictionaries::bonuses, Is(&BonusDic::bonus_id, bonusId));
}

Row<MedalDic> DictExt::GetMedalDic(const Dicts& dicts, uint32_t medalId) {
  // 0 stands for no medal and skips the search.
  return medalId ? Halve(dicts, MEDALS, medalId) : nullptr;
}

Row<MedalCategoryDic> DictExt::GetMedalCategory(const Dicts& dicts, uint32_t categoryId) {
  return Scan(dicts, &Dictionaries::medal_categories, Is(&MedalCategoryDic::category_id, categoryId));
}

Row<MedalTypeDic> DictExt::GetMedalType(const Dicts& dicts, uint32_t typeId) {
  return Scan(dicts, &Dictionaries::medal_types, Is(&MedalTypeDic::type_id, typeId));
}

Row<MedalRanks> DictExt::GetMedalRank(const Dicts& dicts, uint32_t rankId) {
  return Scan(dicts, &Dictionaries::medal_ranks, Is(&MedalRanks::rank_id, rankId));
}

Row<BattleBonusMedal> DictExt::GetBattleBonusMedal(const Dicts& dicts, uint32_t medalId) {
  return Scan(dicts, &Dictionaries::battle_bonus_medals, Is(&BattleBonusMedal::medal_id, medalId));
}

Row<CollectionsDic> DictExt::GetCollectionsDic(const Dicts& dicts, uint32_t collectionId) {
  if (auto row = Halve(dicts, COLLECTIONS, collectionId)) {
    return row;
  }
  // A miss gives a fresh row that holds nothing but the id. It is neither stored nor logged, and
  // it is never null, so a caller can't tell a missing collection from an empty one by testing the
  // pointer.
  auto row = std::make_shared<CollectionsDic>();
  row->set_collection_id(collectionId);
  return row;
}

Row<CollectionRanksInfoDic> DictExt::GetCollectionRankInfoDic(const Dicts& dicts, uint32_t rank) {
  return Scan(dicts, &Dictionaries::collection_rank_info, Is(&CollectionRanksInfoDic::rank, rank));
}

Row<RatingTypesDic> DictExt::GetRatingTypeDic(const Dicts& dicts, uint32_t typeId) {
  return Scan(dicts, &Dictionaries::rating_types, Is(&RatingTypesDic::type_id, typeId));
}

Row<RatingKindTypeDic> DictExt::GetRatingKindDic(const Dicts& dicts, int32_t kindTypeId) {
  return Scan(dicts, &Dictionaries::rating_kind_types, Is(&RatingKindTypeDic::kind_type_id, kindTypeId));
}

Row<UserRatingKindDic> DictExt::GetUserRatingKindDic(const Dicts& dicts, uint32_t kindId) {
  // Here 0 gives null at once; the clan and cult kinds below are searched for 0 like for any other
  // id.
  return kindId ? Scan(dicts, &Dictionaries::user_rating_kinds, Is(&UserRatingKindDic::kind_id, kindId))
                : nullptr;
}

Row<ClanRatingKindDic> DictExt::GetClanRatingKindDic(const Dicts& dicts, uint32_t kindId) {
  return Scan(dicts, &Dictionaries::clan_rating_kinds, Is(&ClanRatingKindDic::kind_id, kindId));
}

Row<CultRatingKindDic> DictExt::GetCultRatingKindDic(const Dicts& dicts, uint32_t kindId) {
  return Scan(dicts, &Dictionaries::cult_rating_kinds, Is(&CultRatingKindDic::kind_id, kindId));
}

std::vector<Row<RatingPrizeDic>> DictExt::GetUserPrizesByKindId(const Dicts& dicts, uint32_t kindId) {
  // Prizes come with the lowest starting place first. If two rows start at the same place, the one
  // that stands earlier in the table stays ahead. A kind without prizes gives an empty list.
  return SortedBy(&RatingPrizeDic::place_lower_bound,
                  Select(dicts, &Dictionaries::user_rating_prizes, Is(&RatingPrizeDic::kind_id, kindId)));
}

std::vector<Row<RatingPrizeDic>> DictExt::GetClanPrizesByKindId(const Dicts& dicts, uint32_t kindId) {
  // Clans have a table of their own with the same row type, so the kinds of users and clans don't
  // mix.
  return SortedBy(&RatingPrizeDic::place_lower_bound,
                  Select(dicts, &Dictionaries::clan_rating_prizes, Is(&RatingPrizeDic::kind_id, kindId)));
}

Row<IsleInfoDic> DictExt::GetIsleInfoDicByIsleId(const Dicts& dicts, uint32_t isleId) {
  return Scan(dicts, &Dictionaries::isle_set, Is(&IsleInfoDic::isle_id, isleId));
}

Row<IsleInfoDic> DictExt::GetIsleInfoDicByUserId(const Dicts& dicts, uint64_t userId) {
  // The same table as for the isle id, searched by its owner with a 64-bit id. If an owner had
  // several isles, the first one would be returned.
  return Scan(dicts, &Dictionaries::isle_set, Is(&IsleInfoDic::owner_id, userId));
}

Row<IsleDecorationsDic> DictExt::GetIsleDecorationsDic(const Dicts& dicts, uint32_t decorationId) {
  return Scan(dicts, &Dictionaries::isle_decor_info, Is(&IsleDecorationsDic::decoration_id, decorationId));
}

Row<IsleAnimationsDic> DictExt::GetIsleAnimationDic(const Dicts& dicts, uint32_t animationId) {
  return Scan(dicts, &Dictionaries::isle_animations, Is(&IsleAnimationsDic::animation_id, animationId));
}

Row<UserBuildingTypeDic> DictExt::GetUserBuildingTypeDic(const Dicts& dicts, int32_t typeId) {
  return Scan(dicts, &Dictionaries::user_building_types, Is(&UserBuildingTypeDic::type_id, typeId));
}

Row<UserBuildingLevelDic> DictExt::GetUserBuildingLevelDic(const Dicts& dicts, int32_t typeId,
                                                           uint32_t level) {
  // Levels repeat from type to type, so the level alone wouldn't name a row.
  return Scan(dicts, &Dictionaries::user_building_levels, Is(&UserBuildingLevelDic::type_id, typeId),
              Is(&UserBuildingLevelDic::level, level));
}

Row<UserBuildingViewsDic> DictExt::GetUserBuildingViewsDic(const Dicts& dicts, uint32_t buildingViewId) {
  return Halve(dicts, USER_BUILDING_VIEWS, buildingViewId);
}

Row<TreeLevelDic> DictExt::GetTreeLevelDic(const Dicts& dicts, uint32_t level) {
  return Scan(dicts, &Dictionaries::tree_levels, Is(&TreeLevelDic::level, level));
}

Row<ArenaLevelDic> DictExt::GetArenaLevelDic(const Dicts& dicts, uint32_t level) {
  return Scan(dicts, &Dictionaries::arena_levels, Is(&ArenaLevelDic::level, level));
}

Row<ShopLevelDic> DictExt::GetShopLevelDic(const Dicts& dicts, uint32_t level) {
  return Scan(dicts, &Dictionaries::shop_levels, Is(&ShopLevelDic::level, level));
}

Row<CaveLevelDic> DictExt::GetCaveLevel(const Dicts& dicts, uint32_t level) {
  return Scan(dicts, &Dictionaries::cave_levels, Is(&CaveLevelDic::level, level));
}

Row<ClanCultDic> DictExt::GetClanCult(const Dicts& dicts, uint32_t clanCultId) {
  // 0 means no clan cult and gives null without a search.
  return clanCultId ? Scan(dicts, &Dictionaries::clan_cults, Is(&ClanCultDic::clan_cult_id, clanCultId))
                    : nullptr;
}

Row<ClanBuildingTypeDic> DictExt::GetClanBuildingTypeDic(const Dicts& dicts, uint32_t typeId) {
  return Scan(dicts, &Dictionaries::clan_building_types, Is(&ClanBuildingTypeDic::type_id, typeId));
}

Row<ClanBuildingLevelDic> DictExt::GetClanBuildingLevel(const Dicts& dicts, uint32_t typeId, uint32_t level) {
  // Both type and level must match; a level that this type lacks gives null and not the nearest
  // lower one.
  return Scan(dicts, &Dictionaries::clan_building_levels, Is(&ClanBuildingLevelDic::type_id, typeId),
              Is(&ClanBuildingLevelDic::level, level));
}

Row<ClanBuildingViewDic> DictExt::GetClanBuildingView(const Dicts& dicts, uint32_t typeId, uint32_t level,
                                                      uint32_t cultId) {
  // The look depends on the cult as well, and all three keys must match exactly. There is no
  // fallback to a view of another cult, so the caller has to cope with null.
  return Scan(dicts, &Dictionaries::clan_building_views, Is(&ClanBuildingViewDic::type_id, typeId),
              Is(&ClanBuildingViewDic::level, level), Is(&ClanBuildingViewDic::cult_id, cultId));
}

Row<ZigguratLevelDic> DictExt::GetZigguratLevelDic(const Dicts& dicts, uint32_t level) {
  return Scan(dicts, &Dictionaries::ziggurat_levels, Is(&ZigguratLevelDic::level, level));
}

Row<ClanLeagueDic> DictExt::GetClanLeagueDic(const Dicts& dicts, uint32_t leagueId) {
  return Scan(dicts, &Dictionaries::clan_leagues, Is(&ClanLeagueDic::league_id, leagueId));
}

Row<ClanRestrictionDic> DictExt::GetClanRestriction(const Dicts& dicts, uint32_t restrictionId) {
  return Halve(dicts, CLAN_RESTRICTIONS, restrictionId);
}

Row<ClanSeasonDic> DictExt::GetClanSeasonDic(const Dicts& dicts, uint32_t seasonId) {
  return Scan(dicts, &Dictionaries::clan_seasons, Is(&ClanSeasonDic::season_id, seasonId));
}

Row<SeasonLeagueDic> DictExt::GetSeasonLeagueDic(const Dicts& dicts, uint32_t seasonId, uint32_t leagueId) {
  // A league appears in several seasons, so the season is part of the key.
  return Scan(dicts, &Dictionaries::season_leagues, Is(&SeasonLeagueDic::season_id, seasonId),
              Is(&SeasonLeagueDic::league_id, leagueId));
}

std::vector<Row<SeasonLeagueRewardsDic>> DictExt::GetSeasonLeagueRewardsSorted(const Dicts& dicts,
                                                                               uint32_t leagueId) {
  // Only the league is compared, not the season. The rows are then ordered by their starting
  // place, best place first.
  return SortedBy(
      &SeasonLeagueRewardsDic::place_lower_bound,
      Select(dicts, &Dictionaries::season_rewards, Is(&SeasonLeagueRewardsDic::league_id, leagueId)));
}

Row<GreatRewardSets> DictExt::GetGreatRewardSet(const Dicts& dicts, uint32_t greatSetId) {
  return Scan(dicts, &Dictionaries::great_reward_sets, Is(&GreatRewardSets::great_set_id, greatSetId));
}

Row<MonsterDic> DictExt::GetMonsterDic(const Dicts& dicts, uint32_t monsterId) {
  return Halve(dicts, MONSTERS, monsterId);
}

Row<HordeDic> DictExt::TryGetHordeDic(const Dicts& dicts, uint32_t mainMonsterId) {
  // Finds the horde itself by its main monster, while the next method finds the entry of a single
  // monster in a horde.
  return Scan(dicts, &Dictionaries::hordes_info, Is(&HordeDic::main_monster_id, mainMonsterId));
}

Row<MonsterHordesDic> DictExt::GetHordeMonsterDic(const Dicts& dicts, uint32_t monsterId) {
  return Halve(dicts, MONSTER_HORDES, monsterId);
}

std::vector<Row<MonsterHordesDic>> DictExt::GetHordeMonstersByMainMonsterIdSorted(const Dicts& dicts,
                                                                                  uint32_t mainMonsterId) {
  // The table is sorted by monster_id, which is no help here. All rows are read, those of this
  // main monster are kept, and they are then put in the order of their position.
  return SortedBy(&MonsterHordesDic::position, Select(dicts, &Dictionaries::monster_hordes,
                                                      Is(&MonsterHordesDic::main_monster_id, mainMonsterId)));
}

Row<BossTypeDic> DictExt::GetBossTypeDic(const Dicts& dicts, int32_t typeId) {
  return Scan(dicts, &Dictionaries::boss_types, Is(&BossTypeDic::type_id, typeId));
}

Row<BossGroupDic> DictExt::GetBossGroupDic(const Dicts& dicts, uint32_t groupId) {
  return Scan(dicts, &Dictionaries::boss_groups, Is(&BossGroupDic::group_id, groupId));
}

Row<BossCategoryDic> DictExt::GetBossCategoryDic(const Dicts& dicts, int32_t categoryId) {
  return Scan(dicts, &Dictionaries::boss_categories, Is(&BossCategoryDic::category_id, categoryId));
}

Row<DuelTypesDict> DictExt::GetDuelTypeDic(const Dicts& dicts, uint32_t typeId) {
  return Scan(dicts, &Dictionaries::duel_types, Is(&DuelTypesDict::type_id, typeId));
}

std::vector<Row<DuelUserStateFlags>> DictExt::GetDuelUserStateFlags(const Dicts& dicts, int32_t flags) {
  // The argument is a mask, so one call can return rows for several states, in the order of the
  // table. With 0 the result is empty.
  return Select(dicts, &Dictionaries::duel_user_states,
                [=](const DuelUserStateFlags& row) { return (row.flag() & flags) > 0; });
}

Row<TournamentDic> DictExt::GetTournamentDic(const Dicts& dicts, uint32_t type) {
  return Scan(dicts, &Dictionaries::tournaments, Is(&TournamentDic::type, type));
}

Row<BlitzTournamentsDic> DictExt::GetBlitzTournamentsDic(const Dicts& dicts, uint32_t typeId) {
  return Scan(dicts, &Dictionaries::blitz_tournaments, Is(&BlitzTournamentsDic::type_id, typeId));
}

Row<ColossusDic> DictExt::GetColossusDic(const Dicts& dicts, uint32_t colossusId) {
  return Scan(dicts, &Dictionaries::colossus, Is(&ColossusDic::colossus_id, colossusId));
}

Row<DollsInfoDic> DictExt::GetDollInfoDic(const Dicts& dicts, uint64_t userId) {
  // The user id sits in a nested message and has 64 bits. Both sides are widened in Is without
  // losing any of them.
  return Scan(dicts, &Dictionaries::dolls_info, Is(UserId, userId));
}

Row<DollSkillDic> DictExt::GetDollSkillDic(const Dicts& dicts, uint32_t skillId) {
  return Halve(dicts, DOLL_SKILLS, skillId);
}

Row<ColossusPartiesInfoDic> DictExt::GetPartyInfoDic(const Dicts& dicts, uint32_t partyId) {
  return Scan(dicts, &Dictionaries::colossus_parties_info, Is(&ColossusPartiesInfoDic::party_id, partyId));
}

int DictExt::GetPortalStagesCount(const Dicts& dicts, uint32_t portalId) {
  // Counts the rows that belong to the portal, so an unknown portal has 0 stages.
  return static_cast<int>(std::ranges::count(dicts->portal_stages(), portalId, &PortalStageDic::portal_id));
}

Row<AccountDic> DictExt::GetAccountDic(const Dicts& dicts, uint32_t accountId) {
  return Scan(dicts, &Dictionaries::accounts, Is(&AccountDic::account_id, accountId));
}

std::vector<Row<UserAccountLevelsDic>> DictExt::GetUserAccountLevels(const Dicts& dicts, uint32_t accountId) {
  // The account id is held in the nested levels message, hence a condition of its own. The list is
  // in table order and isn't sorted by level.
  return Select(dicts, &Dictionaries::user_account_levels,
                [=](const UserAccountLevelsDic& row) { return row.levels().account_id() == accountId; });
}

std::vector<Row<ClanAccountLevelsDic>> DictExt::GetClanAccountLevels(const Dicts& dicts, uint32_t accountId) {
  // The same selection on the clans' table, whose rows nest their levels in the same way.
  return Select(dicts, &Dictionaries::clan_account_levels,
                [=](const ClanAccountLevelsDic& row) { return row.levels().account_id() == accountId; });
}

// Never null. The table is expected to matter only by its first row; without one the caller gets a
// new row with all fields at their protobuf defaults, which isn't stored.
Row<BattleAccountCoefs> DictExt::GetBattleAccountCoeffsDic(const Dicts& dicts) {
  if (auto row = Scan(dicts, &Dictionaries::battle_account_coefs)) {
    return row;
  }
  return std::make_shared<BattleAccountCoefs>();
}

Row<AccountOptionsDic> DictExt::GetAccountOptionsDicByOptionId(const Dicts& dicts, uint32_t optionId) {
  // Matches the option's own id, so there is at most one result, while the next method lists the
  // options that grant a given account.
  return Scan(dicts, &Dictionaries::account_options, Is(OptionId<AccountOptionsDic>, optionId));
}

std::vector<Row<AccountOptionsDic>> DictExt::TryGetAccountOptionsDicByAccountId(const Dicts& dicts,
                                                                                uint32_t accountId) {
  // Several options can lead to the same account; they are returned in table order, and an empty
  // list means that there are none.
  return Select(dicts, &Dictionaries::account_options,
                [=](const AccountOptionsDic& row) { return row.account_profit().account_id() == accountId; });
}

Row<DiamondOptionsDic> DictExt::TryGetDiamondOptionsDic(const Dicts& dicts, uint32_t optionId) {
  return Halve(dicts, DIAMOND_OPTIONS, optionId);
}

Row<NewResourceOptionsDic> DictExt::TryGetNewResourceOptionsDic(const Dicts& dicts, uint32_t optionId) {
  return Halve(dicts, NEW_RESOURCE_OPTIONS, optionId);
}

Row<CrystalEnergyOptionsDic> DictExt::TryGetCrystalEnergyOptionsDic(const Dicts& dicts, uint32_t optionId) {
  // The key is as deeply nested as that of the diamond options, but this table has no SortedTable,
  // so its rows may stand in any order.
  return Scan(dicts, &Dictionaries::crystal_energy_options,
              Is(PaymentOptionId<CrystalEnergyOptionsDic>, optionId));
}

Row<ColossusFragmentsOptionsDic> DictExt::TryGetColossusFragmentsOptionsDic(const Dicts& dicts,
                                                                            uint32_t optionId) {
  return Scan(dicts, &Dictionaries::colossus_fragments_options,
              Is(PaymentOptionId<ColossusFragmentsOptionsDic>, optionId));
}

Row<ArtikulOptionsDic> DictExt::TryGetArtikulOptionsDic(const Dicts& dicts, uint32_t optionId) {
  return Halve(dicts, ARTIKUL_OPTIONS, optionId);
}

Row<MarketOptionsDic> DictExt::TryGetMarketOptionsDic(const Dicts& dicts, uint32_t optionId) {
  return Halve(dicts, MARKET_OPTIONS, optionId);
}

Row<EndlessPaymentOptionListOptionDic> DictExt::TryGetEndlessPaymentOptionDicByOptionId(const Dicts& dicts,
                                                                                        uint32_t optionId) {
  // The option id lies in the base option of the row itself, not in a payment option.
  return Scan(dicts, &Dictionaries::endless__payment_options_list_options,
              Is(OptionId<EndlessPaymentOptionListOptionDic>, optionId));
}

Row<ServiceOptionsDic> DictExt::GetServiceOptionDic(const Dicts& dicts, uint32_t serviceId) {
  // 0 stands for no service and gives null without a search.
  return serviceId
             ? Scan(dicts, &Dictionaries::service_options, Is(&ServiceOptionsDic::service_id, serviceId))
             : nullptr;
}

Row<OptionTypesDic> DictExt::GetOptionTypesDic(const Dicts& dicts, uint32_t optionType) {
  return Scan(dicts, &Dictionaries::option_types, Is(&OptionTypesDic::option_type, optionType));
}

Row<OptionStickerDic> DictExt::GetOptionStickerDic(const Dicts& dicts, uint32_t stickerId) {
  // An option without a sticker has 0 here and gets null.
  return stickerId
             ? Scan(dicts, &Dictionaries::options_stickers, Is(&OptionStickerDic::sticker_id, stickerId))
             : nullptr;
}

Row<DiscountsDic> DictExt::GetDiscountsDic(const Dicts& dicts, uint32_t discountId) {
  return Halve(dicts, DISCOUNTS, discountId);
}

Row<PromotionsDic> DictExt::GetPromotionsDic(const Dicts& dicts, uint32_t promoId) {
  return Scan(dicts, &Dictionaries::promotions, Is(&PromotionsDic::promo_id, promoId));
}

Row<PaymentBonusesDic> DictExt::GetPaymentBonusDic(const Dicts& dicts, uint32_t payBonusId) {
  return Scan(dicts, &Dictionaries::payment_bonuses, Is(&PaymentBonusesDic::pay_bonus_id, payBonusId));
}

Row<CurrenciesDic> DictExt::GetCurrenciesDic(const Dicts& dicts, uint32_t currencyId) {
  // Compares the numeric id; the overload below takes the currency's code instead.
  return Scan(dicts, &Dictionaries::currencies, Is(&CurrenciesDic::currency_id, currencyId));
}

Row<CurrenciesDic> DictExt::GetCurrenciesDic(const Dicts& dicts, std::string_view currencyCode) {
  // The code must match exactly, including upper and lower case: "usd" doesn't find a row with
  // "USD".
  return Scan(dicts, &Dictionaries::currencies, Is(&CurrenciesDic::currency_code, currencyCode));
}

Row<EventTypeDic> DictExt::GetEventTypeDic(const Dicts& dicts, uint32_t eventId) {
  return Scan(dicts, &Dictionaries::event_types, Is(&EventTypeDic::event_id, eventId));
}

Row<EventCategoriesDic> DictExt::GetEventCategoriesDic(const Dicts& dicts, int32_t categoryId) {
  return Scan(dicts, &Dictionaries::event_categories, Is(&EventCategoriesDic::category_id, categoryId));
}

Row<EventTypeActionDic> DictExt::GetEventTypeActionDic(const Dicts& dicts, uint32_t eventId,
                                                       uint32_t actionId) {
  // One action can belong to several events, so the row is found by the pair of ids.
  return Scan(dicts, &Dictionaries::event_type_actions, Is(&EventTypeActionDic::event_id, eventId),
              Is(&EventTypeActionDic::action_id, actionId));
}

Row<EventActionDic> DictExt::GetEventActionDic(const Dicts& dicts, uint32_t actionId) {
  return Scan(dicts, &Dictionaries::event_actions, Is(&EventActionDic::action_id, actionId));
}

Row<EventTagDic> DictExt::GetEventTagDic(const Dicts& dicts, uint32_t tagId) {
  return Scan(dicts, &Dictionaries::event_tags, Is(&EventTagDic::tag_id, tagId));
}

Row<GameEventDic> DictExt::TryGetGameEventDic(const Dicts& dicts, uint32_t eventId) {
  return Halve(dicts, GAME_EVENTS, eventId);
}

Row<ThemeDuelDic> DictExt::TryGetThemeDuelDic(const Dicts& dicts, uint64_t id) {
  // The id is 64 bits wide and goes to Halve without loss. 0 gives null without a search.
  return id ? Halve(dicts, THEME_DUEL_EVENT, id) : nullptr;
}

Row<AnnouncementsDic> DictExt::TryGetAnnouncementsDic(const Dicts& dicts, uint64_t announcementId) {
  // Treated like the theme duels: a 64-bit id, with 0 for none.
  return announcementId ? Halve(dicts, ANNOUNCEMENTS, announcementId) : nullptr;
}

Row<DailyQuestsDic> DictExt::TryGetDailyQuestsDic(const Dicts& dicts, uint32_t questId) {
  return Halve(dicts, DAILY_QUESTS, questId);
}

Row<DailyGoalDic> DictExt::TryGetDailyGoalDic(const Dicts& dicts, uint32_t questId) {
  return Halve(dicts, DAILY_GOALS, questId);
}

Row<DailyQuestCategoriesDic> DictExt::GetDailyQuestCategoriesDic(const Dicts& dicts, uint32_t categoryId) {
  return Scan(dicts, &Dictionaries::daily_quest_categories,
              Is(&DailyQuestCategoriesDic::category_id, categoryId));
}

Row<SocialGiftDic> DictExt::GetGiftDic(const Dicts& dicts, uint32_t giftId) {
  return Scan(dicts, &Dictionaries::social_gifts, Is(&SocialGiftDic::gift_id, giftId));
}

Row<SlotMachineSymbolDic> DictExt::GetSlotMachineSymbolDic(const Dicts& dicts, int64_t symbolId) {
  return Scan(dicts, &Dictionaries::slot_machine_symbols, Is(&SlotMachineSymbolDic::symbol_id, symbolId));
}

Row<UIElementsDic> DictExt::GetUIElementsDic(const Dicts& dicts, int32_t elementId) {
  return Scan(dicts, &Dictionaries::ui_elements, Is(&UIElementsDic::element_id, elementId));
}

std::string DictExt::GetUIResourceAssetId(const Dicts& dicts, std::string_view key) {
  // Null tables and an empty key are answered before the scan, which would read through the
  // pointer.
  if (!dicts || key.empty()) {
    return {};
  }
  const auto row = Scan(dicts, &Dictionaries::ui_resources, Is(&UIResourceDic::key, key));
  // The text is returned as a copy of its own. An empty result covers null tables, an empty key,
  // an unknown key and a row without an asset id, and the caller can't tell these apart.
  return row ? row->asset_id() : std::string();
}

Row<ScriptsConstsDic> DictExt::TryGetScriptsConstDic(const Dicts& dicts, std::string_view key) {
  // In contrast to the assets above the tables must exist here, since the scan reads through them
  // at once.
  return Scan(dicts, &Dictionaries::scripts_consts, Is(&ScriptsConstsDic::key, key));
}

Row<TutorialUIPointerDic> DictExt::GetTutorialUIPointerDic(const Dicts& dicts, uint32_t pointerId) {
  return Scan(dicts, &Dictionaries::tutorial_ui_pointers, Is(&TutorialUIPointerDic::pointer_id, pointerId));
}

Row<ChatRoomDic> DictExt::GetChatRoomDic(const Dicts& dicts, int32_t type) {
  return Scan(dicts, &Dictionaries::chat_rooms, Is(&ChatRoomDic::type, type));
}

Row<ChatRoomDic> DictExt::GetDefaultChatRoomDic(const Dicts& dicts) {
  // The getter itself serves as the condition, so the first room that is marked as default is
  // returned, or null if none is.
  return Scan(dicts, &Dictionaries::chat_rooms, std::mem_fn(&ChatRoomDic::default_room));
}

Row<ChatBanDic> DictExt::GetChatBanDic(const Dicts& dicts, uint32_t banId) {
  return Scan(dicts, &Dictionaries::chat_bans, Is(&ChatBanDic::ban_id, banId));
}

Row<LocalNotificationDic> DictExt::GetLocalNotificationDic(const Dicts& dicts, int32_t notificationId) {
  return Scan(dicts, &Dictionaries::local_notification,
              Is(&LocalNotificationDic::notification_id, notificationId));
}

Row<LocalNotificationScheduleDic> DictExt::GetLocalNotificationScheduleDic(const Dicts& dicts,
                                                                           uint32_t scheduleId) {
  return Scan(dicts, &Dictionaries::local_notifications_schedule,
              Is(&LocalNotificationScheduleDic::schedule_id, scheduleId));
}

Row<NotificationGroupDic> DictExt::GetNotificationGroupDic(const Dicts& dicts, uint32_t groupId) {
  return Scan(dicts, &Dictionaries::notifications_groups, Is(&NotificationGroupDic::group_id, groupId));
}

Row<NotificationCategoryDic> DictExt::GetNotificationCategoryDic(const Dicts& dicts, uint32_t categoryId) {
  return Scan(dicts, &Dictionaries::notifications_categories,
              Is(&NotificationCategoryDic::category_id, categoryId));
}

// Shared by the lookups that report a miss. The message names the table first and the id second,
// the reverse of the parameters' order.
void DictExt::LogGetWarning(uint32_t id, std::string_view table) {
  Debug::LogWarning("[Dictionaries]>> {0}  with id: {1}  NOT FOUND", table, id);
}

// Returns the names of the tables in which halving may miss rows. The views point to string
// literals, so they stay valid after the tables are gone.
std::vector<std::string_view> DictExt::FindUnsorted(const Dictionaries& tables) {
  std::vector<std::string_view> unsorted;
  const auto check = [&](const auto& table) {
    // Widened exactly as in Halve, so that the check and the search agree on what ascending means.
    const auto key = [&](const auto& row) { return uint64_t{std::invoke(table.Key, row)}; };
    const auto& rows = (tables.*table.Rows)();
    // Looks for two neighbours where the left key is greater than or equal to the right one. Keys
    // 3, 5, 4 are reported, and so are 3, 5, 5, because a duplicate leaves it open which row is
    // found. Empty tables and those with one row pass.
    if (std::ranges::adjacent_find(rows, std::greater_equal(), key) != rows.end()) {
      unsorted.push_back(table.Name);
    }
  };
  // The tables differ in type and can't go through a common array, so they are passed as a
  // parameter pack and checked one after another, in the order listed.
  const auto checkAll = [&](const auto&... all) { (check(all), ...); };
  // Has to name every SortedTable above. Tables with two keys aren't listed, since HalveOrScan
  // copes with rows that are out of order.
  checkAll(ARTIKULS, ARTIKUL_TYPES, APRS, COLLECTIONS, THEME_RATING_KINDS, ANNOUNCEMENTS, ARTIKUL_OPTIONS,
           ARTIKUL_TYPE_FILTERS, CLAN_RESTRICTIONS, CRAFT_SCHEMES, DAILY_GOALS, DAILY_QUESTS, DIAMOND_OPTIONS,
           DISCOUNTS, DISMANTLE_INFO, DOLL_SKILLS, EFFECTS, GAME_EVENTS, MARKET_OPTIONS, MEDALS, MODIFIERS,
           MONSTER_HORDES, MONSTERS, NEW_RESOURCE_OPTIONS, REQUIREMENTS, SPELLS, THEME_DUEL_EVENT, TRIGGERS,
           USER_BUILDING_VIEWS);
  return unsorted;
}
