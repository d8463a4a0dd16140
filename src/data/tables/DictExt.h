/*
 * Looks up rows of the static tables by id, level, code or name, through free functions that take
 * the tables on each call and return one row, a list or a plain value. What a key without a row
 * gives differs: an empty answer by default, but for some tables a placeholder, the last row,
 * defaults or an exception. Some placeholders are added to the tables, so a lookup can change the
 * data despite its const reference. Answers can be chained: the gem set of a kind of fight goes
 * straight into the lookup of its gems, even when empty. Lookups rely on ascending keys, which the
 * last function checks.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/tables/Row.h"

namespace protocol {
// The bare name is enough to declare a function that returns this class by value. Code that
// defines or calls `GetResourceSetParameter` needs the full class.
class ResourceSet;
}
namespace protocol::dic {
// Names alone are enough to declare functions that return `Row<T>` or a vector of rows; code that
// reads the fields of a row needs the full class as well. `Dicts` and `Dictionaries` aren't in
// this list, since they come in through the include above. The using directive in `DictExt` is
// what lets the declarations there drop the `protocol::dic` prefix.
class AccountDic;
class AccountOptionsDic;
class AnnouncementsDic;
class AprDic;
class AprMarkersDic;
class ArenaLevelDic;
class ArtikulDic;
class ArtikulDismantleInfoDic;
class ArtikulMenuActionDic;
class ArtikulOptionsDic;
class ArtikulTypeDic;
class ArtikulTypeFilters;
class ArtikulTypeMenuActionDic;
class ArtikulTypeMetaFilterDic;
class BattleAccountCoefs;
class BattleBonusMedal;
class BlitzTournamentsDic;
class BonusDic;
class BossCategoryDic;
class BossGroupDic;
class BossTypeDic;
class CaveLevelDic;
class ChatBanDic;
class ChatRoomDic;
class ClanAccountLevelsDic;
class ClanBuildingLevelDic;
class ClanBuildingTypeDic;
class ClanBuildingViewDic;
class ClanCultDic;
class ClanLeagueDic;
class ClanRatingKindDic;
class ClanRestrictionDic;
class ClanSeasonDic;
class CollectionRanksInfoDic;
class CollectionsDic;
class ColossusDic;
class ColossusFragmentsOptionsDic;
class ColossusPartiesInfoDic;
class CombatTypeGemSetsDic;
class CraftSchemeDic;
class CrystalEnergyOptionsDic;
class CultDic;
class CultRatingKindDic;
class CurrenciesDic;
class DailyGoalDic;
class DailyQuestCategoriesDic;
class DailyQuestsDic;
class DiamondOptionsDic;
class DiscountsDic;
class DollSkillDic;
class DollsInfoDic;
class DuelTypesDict;
class DuelUserStateFlags;
class EffectDic;
class EffectLevelDic;
class EndlessPaymentOptionListOptionDic;
class EventActionDic;
class EventCategoriesDic;
class EventTagDic;
class EventTypeActionDic;
class EventTypeDic;
class ExperienceDic;
class GameEventDic;
class GameFieldGemSetsDic;
class GenderDic;
class GreatRewardSets;
class HordeDic;
class IsleAnimationsDic;
class IsleDecorationsDic;
class IsleInfoDic;
class ItemQualityDic;
class LocalNotificationDic;
class LocalNotificationScheduleDic;
class MarketOptionsDic;
class MedalCategoryDic;
class MedalDic;
class MedalRanks;
class MedalTypeDic;
class ModifierDic;
class MonsterDic;
class MonsterHordesDic;
class NewResourceOptionsDic;
class NotificationCategoryDic;
class NotificationGroupDic;
class OptionStickerDic;
class OptionTypesDic;
class PaymentBonusesDic;
class PointsForMonsterDic;
class PortalStageDic;
class ProfessionDic;
class PromotionsDic;
class RatingKindTypeDic;
class RatingPrizeDic;
class RatingTypesDic;
class RequirementDic;
class ResourcesDic;
class RewardDic;
class ScriptsConstsDic;
class SeasonLeagueDic;
class SeasonLeagueRewardsDic;
class ServiceOptionsDic;
class ShopLevelDic;
class SlotArtikulTypesDic;
class SlotMachineSymbolDic;
class SocialGiftDic;
class SpellDic;
class SpellLevelDic;
class StoneDic;
class ThemeDuelDic;
class TournamentDic;
class TreeLevelDic;
class TriggerDic;
class TutorialUIPointerDic;
class UIElementsDic;
class UIResourceDic;
class UserAccountLevelsDic;
class UserBuildingLevelDic;
class UserBuildingTypeDic;
class UserBuildingViewsDic;
class UserLevelDic;
class UserLevelsDiffShoppingDic;
class UserMenuActionDic;
class UserRatingKindDic;
class UserSkillDic;
class UserSlotsDic;
class ZigguratLevelDic;
}  // namespace protocol::dic

/// Finds rows of the static data by their keys: `DictExt::GetSpell(provider->D(), spellId)`. Without such a
/// row the answer is empty, unless it says otherwise. Texts and pictures of a row: data/rows.
///
/// A placeholder joins its table, so look nothing up while you walk through the table of items, of their
/// types and qualities, or of skills.
namespace DictExt {

using namespace protocol::dic;

// Named parameters.

/// "" if it is missing.
std::string GetStringParameter(const Dicts& dicts, std::string_view name);
/// Of these four, what is missing or no such value reads 0 or false.
int32_t GetIntParameter(const Dicts& dicts, std::string_view name);
// Needed for values beyond the range of `GetIntParameter`: 3000000000 is over 2147483647, the
// largest `int32_t`, but fits here.
int64_t GetLongParameter(const Dicts& dicts, std::string_view name);
// A missing parameter and a stored 0 give the same answer, so check the result before dividing by
// it.
double GetDoubleParameter(const Dicts& dicts, std::string_view name);
// A missing switch reads as off. A feature that has to stay on without its parameter can't rely on
// this answer alone.
bool GetBoolParameter(const Dicts& dicts, std::string_view name);
/// These two throw if it is missing.
protocol::ResourceSet GetResourceSetParameter(const Dicts& dicts, std::string_view name);
// Since a missing parameter throws, an empty vector never stands for one. The caller has to be
// ready for the exception instead.
std::vector<int32_t> GetArrayParameter(const Dicts& dicts, std::string_view name);

// Items and what is made of them.
/// A placeholder for an unknown id, empty for 0; so are the next two.
Row<ArtikulDic> GetArtikul(const Dicts& dicts, uint32_t artikulId);
// An answer that isn't empty doesn't prove that the type exists. Mind negative numbers too: -1
// turns into 4294967295 as a `uint32_t`, which isn't 0, so it gets a placeholder rather than an
// empty row if the table lacks that id.
Row<ArtikulTypeDic> GetArtikulType(const Dicts& dicts, uint32_t typeId);
// Can add a row just as the two lookups above can. While walking one of these tables, collect the
// ids first and look them up after the loop, or the table may grow under the iterator.
Row<ItemQualityDic> GetItemQuality(const Dicts& dicts, uint32_t qualityId);
// The slot id is signed here but unsigned in `GetUserSlotsDic`. A negative value stays negative in
// this call and becomes a huge id in the other one.
Row<SlotArtikulTypesDic> GetArtikulTypesBySlotId(const Dicts& dicts, int32_t slotId);
Row<UserSlotsDic> GetUserSlotsDic(const Dicts& dicts, uint32_t slotId);
Row<ModifierDic> GetModifier(const Dicts& dicts, uint32_t modifierId);
// The key is the id of the item, so the id given to `GetArtikul` fits here as it is. Unlike that
// lookup, this one gives an empty row if the item has no entry.
Row<ArtikulDismantleInfoDic> GetDismantleInfoDic(const Dicts& dicts, uint32_t artikulId);
Row<CraftSchemeDic> GetCraftSchemeDic(const Dicts& dicts, uint32_t schemeId);
Row<ProfessionDic> GetProfessionDic(const Dicts& dicts, uint32_t professionId);
// Takes the id of one filter, while the next function takes a mask. There 5 means the bits 1 and
// 4, so a row with type 4 fits and one with type 2 doesn't; here 5 is simply the row with id 5.
Row<ArtikulTypeFilters> GetArtikulTypeFiltersByFilterId(const Dicts& dicts, uint32_t filterId);
/// With one of these bits.
std::vector<Row<ArtikulTypeFilters>> GetArtikulTypeFiltersByFilterType(const Dicts& dicts,
                                                                       uint32_t filterTypes);
// The list is returned by value, so the caller can sort or shorten it without changing the order
// of the table.
std::vector<Row<ArtikulTypeMetaFilterDic>> GetAllArtikulTypeMetaFilterByType(const Dicts& dicts,
                                                                             uint32_t filterTypes);
Row<ArtikulMenuActionDic> GetArtikulMenuActionDic(const Dicts& dicts, uint32_t actionId);
// The action comes before the type. Both are `uint32_t`, so swapped arguments compile and look for
// another row.
Row<ArtikulTypeMenuActionDic> GetArtikulTypeMenuActionDic(const Dicts& dicts, uint32_t actionId,
                                                          uint32_t typeId);

// Spells, effects and the field.
Row<SpellDic> GetSpell(const Dicts& dicts, uint32_t spellId);
// The key is the pair of spell and level, in this order: 7, 3 asks for level 3 of spell 7, while
// 3, 7 asks for level 7 of spell 3. The compiler can't tell them apart.
Row<SpellLevelDic> GetSpellLevelDic(const Dicts& dicts, uint32_t spellId, uint32_t level);
Row<EffectDic> GetEffect(const Dicts& dicts, uint32_t effectId);
// An effect that `GetEffect` finds can still lack the level asked for, so check this answer
// separately.
Row<EffectLevelDic> GetEffectLevelDic(const Dicts& dicts, uint32_t effectId, uint32_t level);
/// By `protocol::combat::CombatTypes`; that of all other fights if this kind has none.
Row<CombatTypeGemSetsDic> GetGemsSetByCombatType(const Dicts& dicts, int32_t combatType);
/// The default ones without a set.
Row<GameFieldGemSetsDic> GetGameFiledGems(const Dicts& dicts, const Row<CombatTypeGemSetsDic>& gemsSet);
Row<StoneDic> GetStoneDic(const Dicts& dicts, uint32_t stoneId);
Row<PointsForMonsterDic> GetPointPointsForMonsterDic(const Dicts& dicts, int32_t hzId);

// Players.
/// A new placeholder for each call with an unknown id.
Row<AprDic> GetApr(const Dicts& dicts, uint32_t aprId);
// Follows the general rule again: an unknown marker gives an empty row, not a placeholder as in
// `GetApr`.
Row<AprMarkersDic> GetAprMarker(const Dicts& dicts, uint32_t markerId);
Row<CultDic> GetCult(const Dicts& dicts, uint32_t cultId);
Row<GenderDic> GetGenderDic(const Dicts& dicts, uint32_t genderId);
/// A placeholder for an unknown id.
Row<UserSkillDic> GetUserSkillDic(const Dicts& dicts, int32_t skillId);
// The level itself is the key. If the table ends at level 60, asking for 61 gives an empty row, so
// code that looks ahead to the next level needs a check at the top.
Row<UserLevelDic> GetUserLevelDic(const Dicts& dicts, uint32_t level);
Row<UserLevelsDiffShoppingDic> GetShoppingDiff(const Dicts& dicts, uint32_t level);
/// The last one for an unknown id.
Row<ExperienceDic> GetExperienceDic(const Dicts& dicts, int32_t expId);
// An unknown id is visible here as an empty row. With `GetExperienceDic` just above it isn't,
// because the row that comes back may belong to another id.
Row<UserMenuActionDic> GetUserMenuActionDic(const Dicts& dicts, uint32_t actionId);
Row<ResourcesDic> GetResourcesDic(const Dicts& dicts, uint32_t resourceId);
Row<RequirementDic> GetRequirementDic(const Dicts& dicts, uint32_t requirementId);
Row<TriggerDic> GetTriggerDic(const Dicts& dicts, uint32_t triggerId);
Row<RewardDic> GetRewardDic(const Dicts& dicts, uint32_t rewardId);
Row<BonusDic> GetBonusDic(const Dicts& dicts, uint32_t bonusId);
Row<MedalDic> GetMedalDic(const Dicts& dicts, uint32_t medalId);
Row<MedalCategoryDic> GetMedalCategory(const Dicts& dicts, uint32_t categoryId);
Row<MedalTypeDic> GetMedalType(const Dicts& dicts, uint32_t typeId);
Row<MedalRanks> GetMedalRank(const Dicts& dicts, uint32_t rankId);
Row<BattleBonusMedal> GetBattleBonusMedal(const Dicts& dicts, uint32_t medalId);
/// An empty row for an unknown id.
Row<CollectionsDic> GetCollectionsDic(const Dicts& dicts, uint32_t collectionId);
Row<CollectionRanksInfoDic> GetCollectionRankInfoDic(const Dicts& dicts, uint32_t rank);

// Ratings.
Row<RatingTypesDic> GetRatingTypeDic(const Dicts& dicts, uint32_t typeId);
Row<RatingKindTypeDic> GetRatingKindDic(const Dicts& dicts, int32_t kindTypeId);
// Kinds of users, clans and cults are looked up in three separate functions with different row
// types, but each takes a plain `uint32_t`. The same number can name a different kind in each, so
// keep track of which sort of rating an id came from.
Row<UserRatingKindDic> GetUserRatingKindDic(const Dicts& dicts, uint32_t kindId);
Row<ClanRatingKindDic> GetClanRatingKindDic(const Dicts& dicts, uint32_t kindId);
Row<CultRatingKindDic> GetCultRatingKindDic(const Dicts& dicts, uint32_t kindId);
/// From the first place on.
std::vector<Row<RatingPrizeDic>> GetUserPrizesByKindId(const Dicts& dicts, uint32_t kindId);
// Returns the same row type as `GetUserPrizesByKindId`, so neither the argument nor the result
// reveals a mix-up of user and clan kinds. A kind without prizes gives an empty list; check that
// before taking the first element.
std::vector<Row<RatingPrizeDic>> GetClanPrizesByKindId(const Dicts& dicts, uint32_t kindId);

// Isles and their buildings.
Row<IsleInfoDic> GetIsleInfoDicByIsleId(const Dicts& dicts, uint32_t isleId);
// User ids have 64 bits, unlike isle ids. Don't pass one through a `uint32_t` on the way:
// 4294967297 would turn into 1 and find the isle of another user or none.
Row<IsleInfoDic> GetIsleInfoDicByUserId(const Dicts& dicts, uint64_t userId);
Row<IsleDecorationsDic> GetIsleDecorationsDic(const Dicts& dicts, uint32_t decorationId);
Row<IsleAnimationsDic> GetIsleAnimationDic(const Dicts& dicts, uint32_t animationId);
Row<UserBuildingTypeDic> GetUserBuildingTypeDic(const Dicts& dicts, int32_t typeId);
// Type and level form the key together, so a known building type still gives an empty row for a
// level that it doesn't have.
Row<UserBuildingLevelDic> GetUserBuildingLevelDic(const Dicts& dicts, int32_t typeId, uint32_t level);
Row<UserBuildingViewsDic> GetUserBuildingViewsDic(const Dicts& dicts, uint32_t buildingViewId);
Row<TreeLevelDic> GetTreeLevelDic(const Dicts& dicts, uint32_t level);
Row<ArenaLevelDic> GetArenaLevelDic(const Dicts& dicts, uint32_t level);
Row<ShopLevelDic> GetShopLevelDic(const Dicts& dicts, uint32_t level);
Row<CaveLevelDic> GetCaveLevel(const Dicts& dicts, uint32_t level);

// Clans.
Row<ClanCultDic> GetClanCult(const Dicts& dicts, uint32_t clanCultId);
Row<ClanBuildingTypeDic> GetClanBuildingTypeDic(const Dicts& dicts, uint32_t typeId);
Row<ClanBuildingLevelDic> GetClanBuildingLevel(const Dicts& dicts, uint32_t typeId, uint32_t level);
// All three parts have to match, in the order type, level, cult. `GetClanBuildingLevel` takes the
// first two in the same order.
Row<ClanBuildingViewDic> GetClanBuildingView(const Dicts& dicts, uint32_t typeId, uint32_t level,
                                             uint32_t cultId);
Row<ZigguratLevelDic> GetZigguratLevelDic(const Dicts& dicts, uint32_t level);
Row<ClanLeagueDic> GetClanLeagueDic(const Dicts& dicts, uint32_t leagueId);
Row<ClanRestrictionDic> GetClanRestriction(const Dicts& dicts, uint32_t restrictionId);
Row<ClanSeasonDic> GetClanSeasonDic(const Dicts& dicts, uint32_t seasonId);
// The season comes first. The reward list that follows takes only the league, so it mixes seasons:
// with places 1 and 2 in two seasons, both first places come before both second ones. Select the
// season afterwards if only one is wanted.
Row<SeasonLeagueDic> GetSeasonLeagueDic(const Dicts& dicts, uint32_t seasonId, uint32_t leagueId);
/// Of all seasons, from the first place on.
std::vector<Row<SeasonLeagueRewardsDic>> GetSeasonLeagueRewardsSorted(const Dicts& dicts, uint32_t leagueId);
Row<GreatRewardSets> GetGreatRewardSet(const Dicts& dicts, uint32_t greatSetId);

// Monsters and contests.
Row<MonsterDic> GetMonsterDic(const Dicts& dicts, uint32_t monsterId);
Row<HordeDic> TryGetHordeDic(const Dicts& dicts, uint32_t mainMonsterId);
// Takes the id of a member of a horde, whereas `TryGetHordeDic` and the sorted list below take
// that of its main monster.
Row<MonsterHordesDic> GetHordeMonsterDic(const Dicts& dicts, uint32_t monsterId);
/// By their position.
std::vector<Row<MonsterHordesDic>> GetHordeMonstersByMainMonsterIdSorted(const Dicts& dicts,
                                                                         uint32_t mainMonsterId);
Row<BossTypeDic> GetBossTypeDic(const Dicts& dicts, int32_t typeId);
Row<BossGroupDic> GetBossGroupDic(const Dicts& dicts, uint32_t groupId);
Row<BossCategoryDic> GetBossCategoryDic(const Dicts& dicts, int32_t categoryId);
Row<DuelTypesDict> GetDuelTypeDic(const Dicts& dicts, uint32_t typeId);
/// With one of these bits.
std::vector<Row<DuelUserStateFlags>> GetDuelUserStateFlags(const Dicts& dicts, int32_t flags);
Row<TournamentDic> GetTournamentDic(const Dicts& dicts, uint32_t type);
Row<BlitzTournamentsDic> GetBlitzTournamentsDic(const Dicts& dicts, uint32_t typeId);
Row<ColossusDic> GetColossusDic(const Dicts& dicts, uint32_t colossusId);
// The key is the 64-bit id of a user, not that of a doll.
Row<DollsInfoDic> GetDollInfoDic(const Dicts& dicts, uint64_t userId);
Row<DollSkillDic> GetDollSkillDic(const Dicts& dicts, uint32_t skillId);
Row<ColossusPartiesInfoDic> GetPartyInfoDic(const Dicts& dicts, uint32_t partyId);
// Gives a bare number, so it can't report an unknown portal with an empty row as its neighbours
// do.
int GetPortalStagesCount(const Dicts& dicts, uint32_t portalId);

// Accounts, the bank and markets.
Row<AccountDic> GetAccountDic(const Dicts& dicts, uint32_t accountId);
// Takes no level and returns a list, from which the caller picks. An account without levels gives
// an empty vector, so check it before `front()` or `back()`.
std::vector<Row<UserAccountLevelsDic>> GetUserAccountLevels(const Dicts& dicts, uint32_t accountId);
std::vector<Row<ClanAccountLevelsDic>> GetClanAccountLevels(const Dicts& dicts, uint32_t accountId);
/// All 0 if the table is empty.
Row<BattleAccountCoefs> GetBattleAccountCoeffsDic(const Dicts& dicts);
// Finds one option by its own id; the next function starts from the account and can return
// several.
Row<AccountOptionsDic> GetAccountOptionsDicByOptionId(const Dicts& dicts, uint32_t optionId);
std::vector<Row<AccountOptionsDic>> TryGetAccountOptionsDicByAccountId(const Dicts& dicts,
                                                                       uint32_t accountId);
// The prefix `TryGet` makes no difference to the answer: a missing row is empty for the plain
// `Get` lookups too, unless their comment says otherwise, so both need the check. An empty answer
// here means only that this table lacks the option; the tables of the other kinds are searched by
// their own functions.
Row<DiamondOptionsDic> TryGetDiamondOptionsDic(const Dicts& dicts, uint32_t optionId);
Row<NewResourceOptionsDic> TryGetNewResourceOptionsDic(const Dicts& dicts, uint32_t optionId);
Row<CrystalEnergyOptionsDic> TryGetCrystalEnergyOptionsDic(const Dicts& dicts, uint32_t optionId);
Row<ColossusFragmentsOptionsDic> TryGetColossusFragmentsOptionsDic(const Dicts& dicts, uint32_t optionId);
Row<ArtikulOptionsDic> TryGetArtikulOptionsDic(const Dicts& dicts, uint32_t optionId);
Row<MarketOptionsDic> TryGetMarketOptionsDic(const Dicts& dicts, uint32_t optionId);
Row<EndlessPaymentOptionListOptionDic> TryGetEndlessPaymentOptionDicByOptionId(const Dicts& dicts,
                                                                               uint32_t optionId);
Row<ServiceOptionsDic> GetServiceOptionDic(const Dicts& dicts, uint32_t serviceId);
Row<OptionTypesDic> GetOptionTypesDic(const Dicts& dicts, uint32_t optionType);
Row<OptionStickerDic> GetOptionStickerDic(const Dicts& dicts, uint32_t stickerId);
Row<DiscountsDic> GetDiscountsDic(const Dicts& dicts, uint32_t discountId);
Row<PromotionsDic> GetPromotionsDic(const Dicts& dicts, uint32_t promoId);
Row<PaymentBonusesDic> GetPaymentBonusDic(const Dicts& dicts, uint32_t payBonusId);
Row<CurrenciesDic> GetCurrenciesDic(const Dicts& dicts, uint32_t currencyId);
// The type of the argument picks the overload. An id kept as text, such as "12", is looked up here
// as a code and not as the number 12.
Row<CurrenciesDic> GetCurrenciesDic(const Dicts& dicts, std::string_view currencyCode);

// Events, quests and small games.
Row<EventTypeDic> GetEventTypeDic(const Dicts& dicts, uint32_t eventId);
Row<EventCategoriesDic> GetEventCategoriesDic(const Dicts& dicts, int32_t categoryId);
// The event comes first and the action second, while `GetArtikulTypeMenuActionDic` starts with the
// action. Mind this when copying a call from one to the other.
Row<EventTypeActionDic> GetEventTypeActionDic(const Dicts& dicts, uint32_t eventId, uint32_t actionId);
Row<EventActionDic> GetEventActionDic(const Dicts& dicts, uint32_t actionId);
Row<EventTagDic> GetEventTagDic(const Dicts& dicts, uint32_t tagId);
Row<GameEventDic> TryGetGameEventDic(const Dicts& dicts, uint32_t eventId);
// This id and that of an announcement have 64 bits, unlike the other ids of this group that are
// `uint32_t`. Storing them in a narrower variable would cut off the upper half.
Row<ThemeDuelDic> TryGetThemeDuelDic(const Dicts& dicts, uint64_t id);
Row<AnnouncementsDic> TryGetAnnouncementsDic(const Dicts& dicts, uint64_t announcementId);
Row<DailyQuestsDic> TryGetDailyQuestsDic(const Dicts& dicts, uint32_t questId);
// Goals are found by the id of a quest, so one id serves both this call and
// `TryGetDailyQuestsDic`. Either answer can be empty without the other being so.
Row<DailyGoalDic> TryGetDailyGoalDic(const Dicts& dicts, uint32_t questId);
Row<DailyQuestCategoriesDic> GetDailyQuestCategoriesDic(const Dicts& dicts, uint32_t categoryId);
Row<SocialGiftDic> GetGiftDic(const Dicts& dicts, uint32_t giftId);
Row<SlotMachineSymbolDic> GetSlotMachineSymbolDic(const Dicts& dicts, int64_t symbolId);

// The interface.
Row<UIElementsDic> GetUIElementsDic(const Dicts& dicts, int32_t elementId);
/// "" if there is none.
std::string GetUIResourceAssetId(const Dicts& dicts, std::string_view key);
// Returns the whole row, so a missing key shows as an empty row. `GetUIResourceAssetId` returns
// only text, where a missing key and an empty text look alike.
Row<ScriptsConstsDic> TryGetScriptsConstDic(const Dicts& dicts, std::string_view key);
Row<TutorialUIPointerDic> GetTutorialUIPointerDic(const Dicts& dicts, uint32_t pointerId);
Row<ChatRoomDic> GetChatRoomDic(const Dicts& dicts, int32_t type);
// Needs no key, but the answer still has to be checked: without a default room it is empty.
Row<ChatRoomDic> GetDefaultChatRoomDic(const Dicts& dicts);
Row<ChatBanDic> GetChatBanDic(const Dicts& dicts, uint32_t banId);
Row<LocalNotificationDic> GetLocalNotificationDic(const Dicts& dicts, int32_t notificationId);
Row<LocalNotificationScheduleDic> GetLocalNotificationScheduleDic(const Dicts& dicts, uint32_t scheduleId);
Row<NotificationGroupDic> GetNotificationGroupDic(const Dicts& dicts, uint32_t groupId);
Row<NotificationCategoryDic> GetNotificationCategoryDic(const Dicts& dicts, uint32_t categoryId);

/// Warns that a table lacks a row.
void LogGetWarning(uint32_t id, std::string_view table);
/// The tables in which rows can't be found for sure, since their keys don't ascend.
std::vector<std::string_view> FindUnsorted(const protocol::dic::Dictionaries& tables);

}  // namespace DictExt
