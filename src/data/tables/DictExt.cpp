#include "data/tables/DictExt.h"

#include <fmt/format.h>

#include <algorithm>
#include <concepts>
#include <functional>
#include <ranges>
#include <stdexcept>

#include "framework/Collections.h"
#include "framework/Debug.h"
#include "protocol/Dic.pb.h"

using namespace protocol::dic;

namespace {

constexpr const char* NOT_FOUND_ENTITY = "NOT_FOUND_ENTITY";

template <class T>
using Table = google::protobuf::RepeatedPtrField<T>;

/// The number that tells a table's rows apart: mostly their first, or that of a record with which they begin.
template <class T>
constexpr int KEY = 1;
template <>
constexpr int KEY<ArtikulMenuActionDic> = ArtikulMenuActionDic::kActionIdFieldNumber;
template <>
constexpr int KEY<MonsterHordesDic> = MonsterHordesDic::kMonsterIdFieldNumber;
template <>
constexpr int KEY<ServiceOptionsDic> = ServiceOptionsDic::kServiceIdFieldNumber;
template <>
constexpr int KEY<UserMenuActionDic> = UserMenuActionDic::kActionIdFieldNumber;

int64_t Number(const google::protobuf::Message& record, const google::protobuf::FieldDescriptor& field) {
  using Field = google::protobuf::FieldDescriptor;
  const google::protobuf::Reflection& read = *record.GetReflection();
  switch (field.cpp_type()) {
    case Field::CPPTYPE_UINT32:
      return read.GetUInt32(record, &field);
    case Field::CPPTYPE_UINT64:
      return static_cast<int64_t>(read.GetUInt64(record, &field));
    case Field::CPPTYPE_INT32:
      return read.GetInt32(record, &field);
    case Field::CPPTYPE_INT64:
      return read.GetInt64(record, &field);
    case Field::CPPTYPE_ENUM:
      return read.GetEnumValue(record, &field);
    case Field::CPPTYPE_MESSAGE: {
      const google::protobuf::Message& first = read.GetMessage(record, &field);
      return Number(first, *first.GetDescriptor()->FindFieldByNumber(1));
    }
    default:
      throw std::logic_error(field.full_name() + " is no number");
  }
}

template <class T>
int64_t KeyOf(const T& row) {
  static const auto& field = *T::descriptor()->FindFieldByNumber(KEY<T>);
  return Number(row, field);
}

/// The first table with such rows.
template <class T>
const google::protobuf::FieldDescriptor& TableOf() {
  static const auto& found = [&]() -> const google::protobuf::FieldDescriptor& {
    const google::protobuf::Descriptor& tables = *Dictionaries::descriptor();
    for (int i = 0;; ++i) {
      if (tables.field(i)->message_type() == T::descriptor()) {
        return *tables.field(i);
      }
    }
  }();
  return found;
}
template <class T>
auto Rows(const Dictionaries& tables) {
  const auto& read = *tables.GetReflection();
  const auto& table = TableOf<T>();
  return std::views::iota(0, read.FieldSize(tables, &table)) | std::views::transform([&](int i) -> const T& {
           return static_cast<const T&>(read.GetRepeatedMessage(tables, &table, i));
         });
}

template <class... T>
struct Types {};
/// Their tables are large and ascend by their key, so that they are searched by halving.
using Ascending =
    Types<ArtikulDic, ArtikulTypeDic, AprDic, CollectionsDic, ThemeRatingKindDic, AnnouncementsDic,
          ArtikulOptionsDic, ArtikulTypeFilters, ClanRestrictionDic, CraftSchemeDic, DailyGoalDic,
          DailyQuestsDic, DiamondOptionsDic, DiscountsDic, ArtikulDismantleInfoDic, DollSkillDic, EffectDic,
          GameEventDic, MarketOptionsDic, MedalDic, ModifierDic, MonsterHordesDic, MonsterDic,
          NewResourceOptionsDic, RequirementDic, SpellDic, ThemeDuelDic, TriggerDic, UserBuildingViewsDic>;
template <class T, class... All>
constexpr bool IsOneOf(Types<All...>) {
  return (std::same_as<T, All> || ...);
}

/// The row with this id: `Find<SpellDic>(dicts, spellId)`. A negative one is that of no row.
template <class T>
Row<T> Find(const Dicts& dicts, int64_t id) {
  const auto rows = Rows<T>(*dicts);
  const T* row = nullptr;
  if constexpr (IsOneOf<T>(Ascending())) {
    row = BinarySearch(rows, id, KeyOf<T>);
  } else if (const auto found = std::ranges::find(rows, id, KeyOf<T>); found != rows.end()) {
    row = &*found;
  }
  return row ? PartOf(dicts, *row) : nullptr;
}

/// A negative value equals no unsigned key of 32 bits.
template <class GetKey, class Value>
auto Is(GetKey key, Value value) {
  return [=](const auto& row) {
    if constexpr (std::same_as<Value, std::string_view>) {
      return std::invoke(key, row) == value;
    } else {
      return static_cast<int64_t>(std::invoke(key, row)) == static_cast<int64_t>(value);
    }
  };
}

/// The first row that meets all conditions.
template <class T, class... Conditions>
Row<T> Scan(const Dicts& dicts, const Table<T>& (Dictionaries::*table)() const, Conditions... conditions) {
  for (const T& row : ((*dicts).*table)()) {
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
  const auto key = [&](const T& row) { return std::pair(std::invoke(first, row), std::invoke(second, row)); };
  const Table<T>& rows = ((*dicts).*table)();
  const auto found = std::ranges::lower_bound(rows, std::pair(a, b), {}, key);
  return found != rows.end() && key(*found) == std::pair(a, b)
             ? PartOf(dicts, *found)
             : Scan(dicts, table, Is(first, a), Is(second, b));
}

template <class T, class Condition>
std::vector<Row<T>> Select(const Dicts& dicts, const Table<T>& (Dictionaries::*table)() const,
                           Condition condition) {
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
  std::ranges::stable_sort(rows, {}, [=](const Row<T>& row) { return std::invoke(key, *row); });
  return rows;
}

/// For placeholders only.
Dictionaries& Writable(const Dicts& dicts) { return const_cast<Dictionaries&>(*dicts); }

/// A new row at the place of its key.
template <class T>
T& Insert(Table<T>& rows, int64_t id) {
  const auto index = static_cast<int>(std::ranges::lower_bound(rows, id, {}, KeyOf<T>) - rows.begin());
  rows.Add();
  for (int i = rows.size() - 1; i > index; --i) {
    rows.SwapElements(i, i - 1);
  }
  return rows[index];
}

UserSkillDic UnknownSkill(int32_t id) {
  UserSkillDic row;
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

namespace DictExt {

Row<ArtikulDic> GetArtikul(const Dicts& dicts, uint32_t artikulId) {
  if (!artikulId) {
    return {};
  }
  if (auto row = Find<ArtikulDic>(dicts, artikulId)) {
    return row;
  }
  LogGetWarning(artikulId, "Artikuls");
  ArtikulDic& row = Insert(*Writable(dicts).mutable_artikuls(), artikulId);
  row.set_artikul_id(artikulId);
  row.set_title(fmt::format("NotFoundArtikulDic({})", artikulId));
  row.set_description("Contact support to solve this problem");
  row.set_picture_url(NOT_FOUND_ENTITY);
  return PartOf(dicts, row);
}

Row<ArtikulTypeDic> GetArtikulType(const Dicts& dicts, uint32_t typeId) {
  if (!typeId) {
    return {};
  }
  if (auto row = Find<ArtikulTypeDic>(dicts, typeId)) {
    return row;
  }
  LogGetWarning(typeId, "ArtikulTypes");
  ArtikulTypeDic& row = Insert(*Writable(dicts).mutable_artikul_types(), typeId);
  row.set_type_id(typeId);
  row.set_title(fmt::format("NotFoundArtikulType({})", typeId));
  row.set_icon_url(NOT_FOUND_ENTITY);
  return PartOf(dicts, row);
}

Row<ItemQualityDic> GetItemQuality(const Dicts& dicts, uint32_t qualityId) {
  if (auto row = Find<ItemQualityDic>(dicts, qualityId)) {
    return row;
  }
  LogGetWarning(qualityId, "ItemQualities");
  if (!qualityId) {
    return {};
  }
  ItemQualityDic& row = *Writable(dicts).add_item_qualities();
  row.set_quality_id(qualityId);
  row.set_title(fmt::format("NotFoundQualityDic({})", qualityId));
  return PartOf(dicts, row);
}

Row<SlotArtikulTypesDic> GetArtikulTypesBySlotId(const Dicts& dicts, int32_t id) {
  return Find<SlotArtikulTypesDic>(dicts, id);
}
Row<UserSlotsDic> GetUserSlotsDic(const Dicts& dicts, uint32_t id) { return Find<UserSlotsDic>(dicts, id); }
Row<ModifierDic> GetModifier(const Dicts& dicts, uint32_t id) { return Find<ModifierDic>(dicts, id); }
Row<ArtikulDismantleInfoDic> GetDismantleInfoDic(const Dicts& dicts, uint32_t id) {
  return Find<ArtikulDismantleInfoDic>(dicts, id);
}
Row<CraftSchemeDic> GetCraftSchemeDic(const Dicts& dicts, uint32_t id) {
  return Find<CraftSchemeDic>(dicts, id);
}
Row<ProfessionDic> GetProfessionDic(const Dicts& dicts, uint32_t id) {
  return Find<ProfessionDic>(dicts, id);
}
Row<ArtikulTypeFilters> GetArtikulTypeFiltersByFilterId(const Dicts& dicts, uint32_t id) {
  return Find<ArtikulTypeFilters>(dicts, id);
}

std::vector<Row<ArtikulTypeFilters>> GetArtikulTypeFiltersByFilterType(const Dicts& dicts,
                                                                       uint32_t filterTypes) {
  return Select(dicts, &Dictionaries::artikul_type_filters,
                [=](const ArtikulTypeFilters& row) { return row.filter_type() & filterTypes; });
}

std::vector<Row<ArtikulTypeMetaFilterDic>> GetAllArtikulTypeMetaFilterByType(const Dicts& dicts,
                                                                             uint32_t filterTypes) {
  return Select(dicts, &Dictionaries::artikul_type_meta_filters,
                [=](const ArtikulTypeMetaFilterDic& row) { return row.filter_type() & filterTypes; });
}

Row<ArtikulMenuActionDic> GetArtikulMenuActionDic(const Dicts& dicts, uint32_t actionId) {
  return dicts ? Find<ArtikulMenuActionDic>(dicts, actionId) : nullptr;
}

Row<ArtikulTypeMenuActionDic> GetArtikulTypeMenuActionDic(const Dicts& dicts, uint32_t actionId,
                                                          uint32_t typeId) {
  return dicts ? Scan(dicts, &Dictionaries::artikul_type_menu_actions,
                      Is(&ArtikulTypeMenuActionDic::action_id, actionId),
                      Is(&ArtikulTypeMenuActionDic::type_id, typeId))
               : nullptr;
}

Row<SpellDic> GetSpell(const Dicts& dicts, uint32_t id) { return Find<SpellDic>(dicts, id); }

Row<SpellLevelDic> GetSpellLevelDic(const Dicts& dicts, uint32_t spellId, uint32_t level) {
  return HalveOrScan(dicts, &Dictionaries::spell_levels, &SpellLevelDic::spell_id, spellId,
                     &SpellLevelDic::level, level);
}

Row<EffectDic> GetEffect(const Dicts& dicts, uint32_t id) { return Find<EffectDic>(dicts, id); }

Row<EffectLevelDic> GetEffectLevelDic(const Dicts& dicts, uint32_t effectId, uint32_t level) {
  return HalveOrScan(dicts, &Dictionaries::effect_levels, &EffectLevelDic::effect_id, effectId,
                     &EffectLevelDic::level, level);
}

Row<CombatTypeGemSetsDic> GetGemsSetByCombatType(const Dicts& dicts, int32_t combatType) {
  // The table counts from 1.
  if (auto row = Find<CombatTypeGemSetsDic>(dicts, int64_t{combatType} + 1)) {
    return row;
  }
  return Scan(dicts, &Dictionaries::combat_gem_default_animations);
}

Row<GameFieldGemSetsDic> GetGameFiledGems(const Dicts& dicts, const Row<CombatTypeGemSetsDic>& gemsSet) {
  const auto& sets = dicts->game_field_gems();
  if (gemsSet) {
    if (auto row = Find<GameFieldGemSetsDic>(dicts, gemsSet->set_id())) {
      return row;
    }
  }
  const auto found = std::find_if(sets.rbegin(), sets.rend(), std::mem_fn(&GameFieldGemSetsDic::is_default));
  return found != sets.rend() ? PartOf(dicts, *found) : nullptr;
}

Row<StoneDic> GetStoneDic(const Dicts& dicts, uint32_t id) { return Find<StoneDic>(dicts, id); }
Row<PointsForMonsterDic> GetPointPointsForMonsterDic(const Dicts& dicts, int32_t id) {
  return Find<PointsForMonsterDic>(dicts, id);
}

Row<AprDic> GetApr(const Dicts& dicts, uint32_t aprId) {
  if (auto row = Find<AprDic>(dicts, aprId)) {
    return row;
  }
  LogGetWarning(aprId, "Aprs");
  auto row = std::make_shared<AprDic>();
  row->set_apr_id(aprId);
  row->set_title(fmt::format("NotFoundAprDic({})", aprId));
  return row;
}

Row<AprMarkersDic> GetAprMarker(const Dicts& dicts, uint32_t id) { return Find<AprMarkersDic>(dicts, id); }

Row<CultDic> GetCult(const Dicts& dicts, uint32_t cultId) {
  return cultId ? Find<CultDic>(dicts, cultId) : nullptr;
}

Row<GenderDic> GetGenderDic(const Dicts& dicts, uint32_t genderId) {
  return genderId ? Find<GenderDic>(dicts, genderId) : nullptr;
}

Row<UserSkillDic> GetUserSkillDic(const Dicts& dicts, int32_t skillId) {
  if (auto row = Find<UserSkillDic>(dicts, skillId)) {
    return row;
  }
  if (skillId < 0) {
    // No row can have such an id, so it isn't looked for again.
    static const auto unknown = std::make_shared<UserSkillDic>(UnknownSkill(skillId));
    return unknown;
  }
  UserSkillDic& row = *Writable(dicts).add_user_skills();
  row = UnknownSkill(skillId);
  return PartOf(dicts, row);
}

Row<UserLevelDic> GetUserLevelDic(const Dicts& dicts, uint32_t id) { return Find<UserLevelDic>(dicts, id); }
Row<UserLevelsDiffShoppingDic> GetShoppingDiff(const Dicts& dicts, uint32_t id) {
  return Find<UserLevelsDiffShoppingDic>(dicts, id);
}

Row<ExperienceDic> GetExperienceDic(const Dicts& dicts, int32_t expId) {
  if (auto row = Find<ExperienceDic>(dicts, expId)) {
    return row;
  }
  const auto& all = dicts->experiences();
  return all.empty() ? nullptr : PartOf(dicts, *all.rbegin());
}

Row<UserMenuActionDic> GetUserMenuActionDic(const Dicts& dicts, uint32_t actionId) {
  return dicts ? Find<UserMenuActionDic>(dicts, actionId) : nullptr;
}

Row<ResourcesDic> GetResourcesDic(const Dicts& dicts, uint32_t id) { return Find<ResourcesDic>(dicts, id); }
Row<RequirementDic> GetRequirementDic(const Dicts& dicts, uint32_t id) {
  return Find<RequirementDic>(dicts, id);
}
Row<TriggerDic> GetTriggerDic(const Dicts& dicts, uint32_t id) { return Find<TriggerDic>(dicts, id); }
Row<RewardDic> GetRewardDic(const Dicts& dicts, uint32_t id) { return Find<RewardDic>(dicts, id); }
Row<BonusDic> GetBonusDic(const Dicts& dicts, uint32_t id) { return Find<BonusDic>(dicts, id); }

Row<MedalDic> GetMedalDic(const Dicts& dicts, uint32_t medalId) {
  return medalId ? Find<MedalDic>(dicts, medalId) : nullptr;
}

Row<MedalCategoryDic> GetMedalCategory(const Dicts& dicts, uint32_t id) {
  return Find<MedalCategoryDic>(dicts, id);
}
Row<MedalTypeDic> GetMedalType(const Dicts& dicts, uint32_t id) { return Find<MedalTypeDic>(dicts, id); }
Row<MedalRanks> GetMedalRank(const Dicts& dicts, uint32_t id) { return Find<MedalRanks>(dicts, id); }
Row<BattleBonusMedal> GetBattleBonusMedal(const Dicts& dicts, uint32_t id) {
  return Find<BattleBonusMedal>(dicts, id);
}

Row<CollectionsDic> GetCollectionsDic(const Dicts& dicts, uint32_t collectionId) {
  if (auto row = Find<CollectionsDic>(dicts, collectionId)) {
    return row;
  }
  auto row = std::make_shared<CollectionsDic>();
  row->set_collection_id(collectionId);
  return row;
}

Row<CollectionRanksInfoDic> GetCollectionRankInfoDic(const Dicts& dicts, uint32_t id) {
  return Find<CollectionRanksInfoDic>(dicts, id);
}
Row<RatingTypesDic> GetRatingTypeDic(const Dicts& dicts, uint32_t id) {
  return Find<RatingTypesDic>(dicts, id);
}
Row<RatingKindTypeDic> GetRatingKindDic(const Dicts& dicts, int32_t id) {
  return Find<RatingKindTypeDic>(dicts, id);
}

Row<UserRatingKindDic> GetUserRatingKindDic(const Dicts& dicts, uint32_t kindId) {
  return kindId ? Find<UserRatingKindDic>(dicts, kindId) : nullptr;
}

Row<ClanRatingKindDic> GetClanRatingKindDic(const Dicts& dicts, uint32_t id) {
  return Find<ClanRatingKindDic>(dicts, id);
}
Row<CultRatingKindDic> GetCultRatingKindDic(const Dicts& dicts, uint32_t id) {
  return Find<CultRatingKindDic>(dicts, id);
}

std::vector<Row<RatingPrizeDic>> GetUserPrizesByKindId(const Dicts& dicts, uint32_t kindId) {
  return SortedBy(&RatingPrizeDic::place_lower_bound,
                  Select(dicts, &Dictionaries::user_rating_prizes, Is(&RatingPrizeDic::kind_id, kindId)));
}

std::vector<Row<RatingPrizeDic>> GetClanPrizesByKindId(const Dicts& dicts, uint32_t kindId) {
  return SortedBy(&RatingPrizeDic::place_lower_bound,
                  Select(dicts, &Dictionaries::clan_rating_prizes, Is(&RatingPrizeDic::kind_id, kindId)));
}

Row<IsleInfoDic> GetIsleInfoDicByIsleId(const Dicts& dicts, uint32_t id) {
  return Find<IsleInfoDic>(dicts, id);
}

Row<IsleInfoDic> GetIsleInfoDicByUserId(const Dicts& dicts, uint64_t userId) {
  return Scan(dicts, &Dictionaries::isle_set, Is(&IsleInfoDic::owner_id, userId));
}

Row<IsleDecorationsDic> GetIsleDecorationsDic(const Dicts& dicts, uint32_t id) {
  return Find<IsleDecorationsDic>(dicts, id);
}
Row<IsleAnimationsDic> GetIsleAnimationDic(const Dicts& dicts, uint32_t id) {
  return Find<IsleAnimationsDic>(dicts, id);
}
Row<UserBuildingTypeDic> GetUserBuildingTypeDic(const Dicts& dicts, int32_t id) {
  return Find<UserBuildingTypeDic>(dicts, id);
}

Row<UserBuildingLevelDic> GetUserBuildingLevelDic(const Dicts& dicts, int32_t typeId, uint32_t level) {
  return Scan(dicts, &Dictionaries::user_building_levels, Is(&UserBuildingLevelDic::type_id, typeId),
              Is(&UserBuildingLevelDic::level, level));
}

Row<UserBuildingViewsDic> GetUserBuildingViewsDic(const Dicts& dicts, uint32_t id) {
  return Find<UserBuildingViewsDic>(dicts, id);
}
Row<TreeLevelDic> GetTreeLevelDic(const Dicts& dicts, uint32_t id) { return Find<TreeLevelDic>(dicts, id); }
Row<ArenaLevelDic> GetArenaLevelDic(const Dicts& dicts, uint32_t id) {
  return Find<ArenaLevelDic>(dicts, id);
}
Row<ShopLevelDic> GetShopLevelDic(const Dicts& dicts, uint32_t id) { return Find<ShopLevelDic>(dicts, id); }
Row<CaveLevelDic> GetCaveLevel(const Dicts& dicts, uint32_t id) { return Find<CaveLevelDic>(dicts, id); }

Row<ClanCultDic> GetClanCult(const Dicts& dicts, uint32_t clanCultId) {
  return clanCultId ? Find<ClanCultDic>(dicts, clanCultId) : nullptr;
}

Row<ClanBuildingTypeDic> GetClanBuildingTypeDic(const Dicts& dicts, uint32_t id) {
  return Find<ClanBuildingTypeDic>(dicts, id);
}

Row<ClanBuildingLevelDic> GetClanBuildingLevel(const Dicts& dicts, uint32_t typeId, uint32_t level) {
  return Scan(dicts, &Dictionaries::clan_building_levels, Is(&ClanBuildingLevelDic::type_id, typeId),
              Is(&ClanBuildingLevelDic::level, level));
}

Row<ClanBuildingViewDic> GetClanBuildingView(const Dicts& dicts, uint32_t typeId, uint32_t level,
                                             uint32_t cultId) {
  return Scan(dicts, &Dictionaries::clan_building_views, Is(&ClanBuildingViewDic::type_id, typeId),
              Is(&ClanBuildingViewDic::level, level), Is(&ClanBuildingViewDic::cult_id, cultId));
}

Row<ZigguratLevelDic> GetZigguratLevelDic(const Dicts& dicts, uint32_t id) {
  return Find<ZigguratLevelDic>(dicts, id);
}
Row<ClanLeagueDic> GetClanLeagueDic(const Dicts& dicts, uint32_t id) {
  return Find<ClanLeagueDic>(dicts, id);
}
Row<ClanRestrictionDic> GetClanRestriction(const Dicts& dicts, uint32_t id) {
  return Find<ClanRestrictionDic>(dicts, id);
}
Row<ClanSeasonDic> GetClanSeasonDic(const Dicts& dicts, uint32_t id) {
  return Find<ClanSeasonDic>(dicts, id);
}

Row<SeasonLeagueDic> GetSeasonLeagueDic(const Dicts& dicts, uint32_t seasonId, uint32_t leagueId) {
  return Scan(dicts, &Dictionaries::season_leagues, Is(&SeasonLeagueDic::season_id, seasonId),
              Is(&SeasonLeagueDic::league_id, leagueId));
}

std::vector<Row<SeasonLeagueRewardsDic>> GetSeasonLeagueRewardsSorted(const Dicts& dicts, uint32_t leagueId) {
  return SortedBy(
      &SeasonLeagueRewardsDic::place_lower_bound,
      Select(dicts, &Dictionaries::season_rewards, Is(&SeasonLeagueRewardsDic::league_id, leagueId)));
}

Row<GreatRewardSets> GetGreatRewardSet(const Dicts& dicts, uint32_t id) {
  return Find<GreatRewardSets>(dicts, id);
}
Row<MonsterDic> GetMonsterDic(const Dicts& dicts, uint32_t id) { return Find<MonsterDic>(dicts, id); }
Row<HordeDic> TryGetHordeDic(const Dicts& dicts, uint32_t id) { return Find<HordeDic>(dicts, id); }
Row<MonsterHordesDic> GetHordeMonsterDic(const Dicts& dicts, uint32_t id) {
  return Find<MonsterHordesDic>(dicts, id);
}

std::vector<Row<MonsterHordesDic>> GetHordeMonstersByMainMonsterIdSorted(const Dicts& dicts,
                                                                         uint32_t mainMonsterId) {
  return SortedBy(&MonsterHordesDic::position, Select(dicts, &Dictionaries::monster_hordes,
                                                      Is(&MonsterHordesDic::main_monster_id, mainMonsterId)));
}

Row<BossTypeDic> GetBossTypeDic(const Dicts& dicts, int32_t id) { return Find<BossTypeDic>(dicts, id); }
Row<BossGroupDic> GetBossGroupDic(const Dicts& dicts, uint32_t id) { return Find<BossGroupDic>(dicts, id); }
Row<BossCategoryDic> GetBossCategoryDic(const Dicts& dicts, int32_t id) {
  return Find<BossCategoryDic>(dicts, id);
}
Row<DuelTypesDict> GetDuelTypeDic(const Dicts& dicts, uint32_t id) { return Find<DuelTypesDict>(dicts, id); }

std::vector<Row<DuelUserStateFlags>> GetDuelUserStateFlags(const Dicts& dicts, int32_t flags) {
  return Select(dicts, &Dictionaries::duel_user_states,
                [=](const DuelUserStateFlags& row) { return (row.flag() & flags) > 0; });
}

Row<TournamentDic> GetTournamentDic(const Dicts& dicts, uint32_t id) {
  return Find<TournamentDic>(dicts, id);
}
Row<BlitzTournamentsDic> GetBlitzTournamentsDic(const Dicts& dicts, uint32_t id) {
  return Find<BlitzTournamentsDic>(dicts, id);
}
Row<ColossusDic> GetColossusDic(const Dicts& dicts, uint32_t id) { return Find<ColossusDic>(dicts, id); }
Row<DollsInfoDic> GetDollInfoDic(const Dicts& dicts, uint64_t id) { return Find<DollsInfoDic>(dicts, id); }
Row<DollSkillDic> GetDollSkillDic(const Dicts& dicts, uint32_t id) { return Find<DollSkillDic>(dicts, id); }
Row<ColossusPartiesInfoDic> GetPartyInfoDic(const Dicts& dicts, uint32_t id) {
  return Find<ColossusPartiesInfoDic>(dicts, id);
}

int GetPortalStagesCount(const Dicts& dicts, uint32_t portalId) {
  return static_cast<int>(std::ranges::count(dicts->portal_stages(), portalId, &PortalStageDic::portal_id));
}

Row<AccountDic> GetAccountDic(const Dicts& dicts, uint32_t id) { return Find<AccountDic>(dicts, id); }

std::vector<Row<UserAccountLevelsDic>> GetUserAccountLevels(const Dicts& dicts, uint32_t accountId) {
  return Select(dicts, &Dictionaries::user_account_levels,
                [=](const UserAccountLevelsDic& row) { return row.levels().account_id() == accountId; });
}

std::vector<Row<ClanAccountLevelsDic>> GetClanAccountLevels(const Dicts& dicts, uint32_t accountId) {
  return Select(dicts, &Dictionaries::clan_account_levels,
                [=](const ClanAccountLevelsDic& row) { return row.levels().account_id() == accountId; });
}

Row<BattleAccountCoefs> GetBattleAccountCoeffsDic(const Dicts& dicts) {
  if (auto row = Scan(dicts, &Dictionaries::battle_account_coefs)) {
    return row;
  }
  return std::make_shared<BattleAccountCoefs>();
}

Row<AccountOptionsDic> GetAccountOptionsDicByOptionId(const Dicts& dicts, uint32_t id) {
  return Find<AccountOptionsDic>(dicts, id);
}

std::vector<Row<AccountOptionsDic>> TryGetAccountOptionsDicByAccountId(const Dicts& dicts,
                                                                       uint32_t accountId) {
  return Select(dicts, &Dictionaries::account_options,
                [=](const AccountOptionsDic& row) { return row.account_profit().account_id() == accountId; });
}

Row<DiamondOptionsDic> TryGetDiamondOptionsDic(const Dicts& dicts, uint32_t id) {
  return Find<DiamondOptionsDic>(dicts, id);
}
Row<NewResourceOptionsDic> TryGetNewResourceOptionsDic(const Dicts& dicts, uint32_t id) {
  return Find<NewResourceOptionsDic>(dicts, id);
}
Row<CrystalEnergyOptionsDic> TryGetCrystalEnergyOptionsDic(const Dicts& dicts, uint32_t id) {
  return Find<CrystalEnergyOptionsDic>(dicts, id);
}
Row<ColossusFragmentsOptionsDic> TryGetColossusFragmentsOptionsDic(const Dicts& dicts, uint32_t id) {
  return Find<ColossusFragmentsOptionsDic>(dicts, id);
}
Row<ArtikulOptionsDic> TryGetArtikulOptionsDic(const Dicts& dicts, uint32_t id) {
  return Find<ArtikulOptionsDic>(dicts, id);
}
Row<MarketOptionsDic> TryGetMarketOptionsDic(const Dicts& dicts, uint32_t id) {
  return Find<MarketOptionsDic>(dicts, id);
}
Row<EndlessPaymentOptionListOptionDic> TryGetEndlessPaymentOptionDicByOptionId(const Dicts& dicts,
                                                                               uint32_t id) {
  return Find<EndlessPaymentOptionListOptionDic>(dicts, id);
}

Row<ServiceOptionsDic> GetServiceOptionDic(const Dicts& dicts, uint32_t serviceId) {
  return serviceId ? Find<ServiceOptionsDic>(dicts, serviceId) : nullptr;
}

Row<OptionTypesDic> GetOptionTypesDic(const Dicts& dicts, uint32_t id) {
  return Find<OptionTypesDic>(dicts, id);
}

Row<OptionStickerDic> GetOptionStickerDic(const Dicts& dicts, uint32_t stickerId) {
  return stickerId ? Find<OptionStickerDic>(dicts, stickerId) : nullptr;
}

Row<DiscountsDic> GetDiscountsDic(const Dicts& dicts, uint32_t id) { return Find<DiscountsDic>(dicts, id); }
Row<PromotionsDic> GetPromotionsDic(const Dicts& dicts, uint32_t id) {
  return Find<PromotionsDic>(dicts, id);
}
Row<PaymentBonusesDic> GetPaymentBonusDic(const Dicts& dicts, uint32_t id) {
  return Find<PaymentBonusesDic>(dicts, id);
}
Row<CurrenciesDic> GetCurrenciesDic(const Dicts& dicts, uint32_t id) {
  return Find<CurrenciesDic>(dicts, id);
}

Row<CurrenciesDic> GetCurrenciesDic(const Dicts& dicts, std::string_view currencyCode) {
  return Scan(dicts, &Dictionaries::currencies, Is(&CurrenciesDic::currency_code, currencyCode));
}

Row<EventTypeDic> GetEventTypeDic(const Dicts& dicts, uint32_t id) { return Find<EventTypeDic>(dicts, id); }
Row<EventCategoriesDic> GetEventCategoriesDic(const Dicts& dicts, int32_t id) {
  return Find<EventCategoriesDic>(dicts, id);
}

Row<EventTypeActionDic> GetEventTypeActionDic(const Dicts& dicts, uint32_t eventId, uint32_t actionId) {
  return Scan(dicts, &Dictionaries::event_type_actions, Is(&EventTypeActionDic::event_id, eventId),
              Is(&EventTypeActionDic::action_id, actionId));
}

Row<EventActionDic> GetEventActionDic(const Dicts& dicts, uint32_t id) {
  return Find<EventActionDic>(dicts, id);
}
Row<EventTagDic> GetEventTagDic(const Dicts& dicts, uint32_t id) { return Find<EventTagDic>(dicts, id); }
Row<GameEventDic> TryGetGameEventDic(const Dicts& dicts, uint32_t id) {
  return Find<GameEventDic>(dicts, id);
}

Row<ThemeDuelDic> TryGetThemeDuelDic(const Dicts& dicts, uint64_t id) {
  return id ? Find<ThemeDuelDic>(dicts, id) : nullptr;
}

Row<AnnouncementsDic> TryGetAnnouncementsDic(const Dicts& dicts, uint64_t announcementId) {
  return announcementId ? Find<AnnouncementsDic>(dicts, announcementId) : nullptr;
}

Row<DailyQuestsDic> TryGetDailyQuestsDic(const Dicts& dicts, uint32_t id) {
  return Find<DailyQuestsDic>(dicts, id);
}
Row<DailyGoalDic> TryGetDailyGoalDic(const Dicts& dicts, uint32_t id) {
  return Find<DailyGoalDic>(dicts, id);
}
Row<DailyQuestCategoriesDic> GetDailyQuestCategoriesDic(const Dicts& dicts, uint32_t id) {
  return Find<DailyQuestCategoriesDic>(dicts, id);
}
Row<SocialGiftDic> GetGiftDic(const Dicts& dicts, uint32_t id) { return Find<SocialGiftDic>(dicts, id); }
Row<SlotMachineSymbolDic> GetSlotMachineSymbolDic(const Dicts& dicts, int64_t id) {
  return Find<SlotMachineSymbolDic>(dicts, id);
}
Row<UIElementsDic> GetUIElementsDic(const Dicts& dicts, int32_t id) { return Find<UIElementsDic>(dicts, id); }

std::string GetUIResourceAssetId(const Dicts& dicts, std::string_view key) {
  if (!dicts || key.empty()) {
    return {};
  }
  const auto row = Scan(dicts, &Dictionaries::ui_resources, Is(&UIResourceDic::key, key));
  return row ? row->asset_id() : std::string();
}

Row<ScriptsConstsDic> TryGetScriptsConstDic(const Dicts& dicts, std::string_view key) {
  return Scan(dicts, &Dictionaries::scripts_consts, Is(&ScriptsConstsDic::key, key));
}

Row<TutorialUIPointerDic> GetTutorialUIPointerDic(const Dicts& dicts, uint32_t id) {
  return Find<TutorialUIPointerDic>(dicts, id);
}
Row<ChatRoomDic> GetChatRoomDic(const Dicts& dicts, int32_t id) { return Find<ChatRoomDic>(dicts, id); }

Row<ChatRoomDic> GetDefaultChatRoomDic(const Dicts& dicts) {
  return Scan(dicts, &Dictionaries::chat_rooms, std::mem_fn(&ChatRoomDic::default_room));
}

Row<ChatBanDic> GetChatBanDic(const Dicts& dicts, uint32_t id) { return Find<ChatBanDic>(dicts, id); }
Row<LocalNotificationDic> GetLocalNotificationDic(const Dicts& dicts, int32_t id) {
  return Find<LocalNotificationDic>(dicts, id);
}
Row<LocalNotificationScheduleDic> GetLocalNotificationScheduleDic(const Dicts& dicts, uint32_t id) {
  return Find<LocalNotificationScheduleDic>(dicts, id);
}
Row<NotificationGroupDic> GetNotificationGroupDic(const Dicts& dicts, uint32_t id) {
  return Find<NotificationGroupDic>(dicts, id);
}
Row<NotificationCategoryDic> GetNotificationCategoryDic(const Dicts& dicts, uint32_t id) {
  return Find<NotificationCategoryDic>(dicts, id);
}

void LogGetWarning(uint32_t id, std::string_view table) {
  Debug::LogWarning("[Dictionaries]>> {0}  with id: {1}  NOT FOUND", table, id);
}

std::vector<std::string_view> FindUnsorted(const Dictionaries& tables) {
  std::vector<std::string_view> unsorted;
  const auto check = [&]<class T>(Types<T>) {
    const auto rows = Rows<T>(tables);
    if (std::ranges::adjacent_find(rows, std::greater_equal(), KeyOf<T>) != rows.end()) {
      unsorted.push_back(TableOf<T>().name());
    }
  };
  [&]<class... T>(Types<T...>) { (check(Types<T>()), ...); }(Ascending());
  return unsorted;
}

}  // namespace DictExt
