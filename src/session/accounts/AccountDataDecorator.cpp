/*
 * Joins the static rows of each kind of premium account with what the player has of it, and
 * derives prices, limits and coefficients from the two. Init() has to come first, because it fills
 * the rows that the getters read; the subclasses load rows of their own and hand the rest to the
 * base. After that IsExpired() chooses between paid and usual values.
 */
#include "session/accounts/AccountDataDecorator.h"

#include <algorithm>
#include <ranges>

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "protocol/Dic.pb.h"
#include "session/managers/ThemeDuelStateManager.h"

using namespace protocol::dic;
using protocol::ResourceSet;

namespace {

/// A bound of 0 leaves this side open; with both at 0 only a level of 0 counts.
bool CheckLevel(uint32_t level, const AccountDic::Levels& band) {
  // With a lower bound of 10 and an upper one of 0, level 12 passes and 9 fails. With 10 and 20,
  // both 10 and 20 still pass.
  if (!band.upper_bound()) {
    return band.lower_bound() ? level >= band.lower_bound() : level == 0;
  }
  return level >= band.lower_bound() && level <= band.upper_bound();
}

/// The last one counts.
template <class T>
Row<T> FindLevel(const std::vector<Row<T>>& rows, uint32_t level) {
  // Searched from the back, so that a later row overrides an earlier one where bands overlap: with
  // 1 to 10 followed by 5 to 20, level 7 gets the second.
  const auto reversed = rows | std::views::reverse;
  const auto found =
      std::ranges::find_if(reversed, [&](const auto& row) { return CheckLevel(level, row->levels()); });
  // No match gives an empty row, which callers have to test before they read from it.
  return found != reversed.end() ? *found : Row<T>();
}

std::string TitleOf(const Row<AccountDic>& row) {
  return row ? AccountDicExt::GetTitle(*row) : std::string();
}

}  // namespace

void AccountDataDecorator::Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts) {
  _accountDic = DictExt::GetAccountDic(dicts, id);
  if (!_accountDic) {
    // Without a row it is still an account that nobody has.
    const auto placeholder = std::make_shared<protocol::dic::AccountDic>();
    // The id must be carried over, as Id() reads it from the row and there is no other field for
    // it.
    placeholder->set_account_id(id);
    _accountDic = placeholder;
  }
  // Reads the sticker's id through the row, so it has to come after the placeholder is in place.
  _stickerDic = DictExt::GetOptionStickerDic(dicts, _accountDic->sticker_id());
  _account = accounts.TryGetAccount(id);
}

uint32_t AccountDataDecorator::Id() const { return _accountDic->account_id(); }

bool AccountDataDecorator::IsExpired() const {
  // Goes through the virtual Account() and not the field, so that a group is expired exactly when
  // none of its nested accounts is active.
  const auto account = Account();
  return !account || account->IsExpired();
}

const std::vector<Ref<ClanAccount>>& AccountDataDecorator::Nested() const {
  // Handed out by reference, so the empty list has to outlive the call.
  static const std::vector<Ref<ClanAccount>> none;
  return none;
}

bool AccountDataDecorator::Includes(const AccountDataDecorator& other) const {
  // Compares objects and not ids: another decorator made for the same account isn't included.
  return this == &other ||
         std::ranges::any_of(Nested(), [&](const auto& account) { return account.Get() == &other; });
}

std::string UserAccount::Title() const { return TitleOf(AccountDic()); }

void UserAccount::Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts) {
  _levels = DictExt::GetUserAccountLevels(dicts, id);
  AccountDataDecorator::Init(id, dicts, accounts);
}

// Fights

void BattleAccount::Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts) {
  UserAccount::Init(id, dicts, accounts);
  _coefs = DictExt::GetBattleAccountCoeffsDic(dicts);
}

// Chooses one of two price fields of the same row by the state of the account; the getters below
// only name the row and the pair. An empty row is caught before the field is read and gives an
// empty price.
template <class T>
BattleAccount::Price BattleAccount::PriceOf(const Row<T>& row, const ResourceSet& (T::*paid)() const,
                                            const ResourceSet& (T::*usual)() const) const {
  return row ? PartOf(row, ((*row).*(IsExpired() ? usual : paid))()) : Price();
}

BattleAccount::Price BattleAccount::GetArenaEqualCost(const UserData& user) const {
  return PriceOf(user.LevelDic, &UserLevelDic::arena_equal_battle_cost, &UserLevelDic::arena_equal_cost);
}
BattleAccount::Price BattleAccount::GetArenaLevelCost(const UserData& user) const {
  return PriceOf(user.LevelDic, &UserLevelDic::arena_level_battle_cost, &UserLevelDic::arena_level_cost);
}
BattleAccount::Price BattleAccount::GetPartyCombatCost(const UserData& user) const {
  return PriceOf(user.LevelDic, &UserLevelDic::party_combat_battle_cost, &UserLevelDic::party_combat_cost);
}
BattleAccount::Price BattleAccount::GetMonsterAttackCost(const Row<MonsterDic>& monster) const {
  return PriceOf(monster, &MonsterDic::attack_battle_price, &MonsterDic::attack_price);
}
BattleAccount::Price BattleAccount::GetMonsterAttackCost(const Row<MonsterHordesDic>& monster) const {
  return PriceOf(monster, &MonsterHordesDic::attack_battle_price, &MonsterHordesDic::attack_price);
}
BattleAccount::Price BattleAccount::GetMonsterKickCost(const Row<MonsterDic>& monster) const {
  return PriceOf(monster, &MonsterDic::kick_battle_price, &MonsterDic::kick_price);
}
BattleAccount::Price BattleAccount::GetCaveVisitPrice(const Row<CaveLevelDic>& level) const {
  return PriceOf(level, &CaveLevelDic::search_battle_price, &CaveLevelDic::search_price);
}

BattleAccount::Price BattleAccount::GetThemeDuelCombatPrice(const ThemeDuelStateManager& themeDuel) const {
  const auto usual = themeDuel.Price();
  const double factor = BattleAccountCoeffs().themeduel_equal_attack();
  // An expired account has a factor of 1 too, so its price is handed on just as the manager gave
  // it, with no rounding.
  if (!usual || factor == 1) {
    return usual;
  }
  // Multiplied in a copy, because the price of the event itself has to stay as it is.
  const auto price = std::make_shared<ResourceSet>(*usual);
  ResourceSetExt::Multiply(*price, factor);
  // Both roundings need the unrounded product, so the second copy is made before either. Money
  // goes up and the rest to the nearest: a price of 5 at a factor of 0.25 is 1.25, which becomes 2
  // in money_game or money_real but 1 in another currency.
  ResourceSet upwards = *price;
  ResourceSetExt::Ceil(upwards);
  ResourceSetExt::Round(*price);
  price->set_money_game(upwards.money_game());
  price->set_money_real(upwards.money_real());
  return price;
}

uint32_t BattleAccount::GetTurnTimeout(const UserData& user) const {
  const auto level = FindLevel(UserLevelAccountDics(), user.Level());
  return level ? level->turn_timeout() : 0;
}

const BattleAccountCoefs& BattleAccount::BattleAccountCoeffs() const {
  // Built at the first call and then shared by all battle accounts; a reference to it is returned,
  // so it can't be an ordinary local.
  static const BattleAccountCoefs usual = [] {
    BattleAccountCoefs coefs;
    coefs.set_trigger(1);
    coefs.set_rating(1);
    coefs.set_cave_visit(1);
    coefs.set_artifact_regen(1);
    coefs.set_artifact_repair(1);
    coefs.set_monster_attack(1);
    coefs.set_kick_monster(1);
    coefs.set_arena_level_attack(1);
    coefs.set_arena_equal_attack(1);
    coefs.set_buy_slots(1);
    coefs.set_monster_respawn(1);
    coefs.set_themeduel_equal_attack(1);
    return coefs;
  }();
  return IsExpired() ? usual : *_coefs;
}

// Trade

void TradeAccount::Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts) {
  UserAccount::Init(id, dicts, accounts);
  _increase = DictExt::GetDoubleParameter(dicts, "balance_limit");
}

std::shared_ptr<const ResourceSet> TradeAccount::GetBalanceLimit(const UserData& user) const {
  if (!user.LevelDic) {
    return {};
  }
  // A new set for each call, so adding to it below doesn't change the player's level row.
  const auto limit =
      std::make_shared<ResourceSet>(NullableResourceSetExt::ToResourceSet(user.LevelDic->balance_limit()));
  if (!IsExpired()) {
    // Multiply() changes its argument, and the plain limit is still needed for the sum, hence the
    // copy. The extra is rounded down: a limit of 1001 with an _increase of 0.5 gives 500.5, so
    // 500 is added and the result is 1501.
    ResourceSet more = *limit;
    ResourceSetExt::Add(*limit, ResourceSetExt::Floor(ResourceSetExt::Multiply(more, _increase)));
  }
  return limit;
}

// Clans

std::string ClanAccount::Title() const {
  return AccountDic() ? AccountDicExt::GetTitleInList(*AccountDic()) : std::string();
}

void ClanAccount::Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts) {
  _levels = DictExt::GetClanAccountLevels(dicts, id);
  AccountDataDecorator::Init(id, dicts, accounts);
}

Shared<const ResourceSet> ClanAccount::GetAutoIncomeCoeff(uint32_t zigguratLevel) const {
  const auto level = FindLevel(_levels, zigguratLevel);
  return level ? PartOf(level, level->auto_income_coeff()) : Shared<const ResourceSet>();
}

Shared<const ResourceSet> ClanAccount::GetJoinPriceCoeff(uint32_t zigguratLevel) const {
  const auto level = FindLevel(_levels, zigguratLevel);
  return level ? PartOf(level, level->join_coeff()) : Shared<const ResourceSet>();
}

ResourceSet ClanAccount::GetAutoIncome(uint32_t zigguratLevel) const {
  const auto coef = GetAutoIncomeCoeff(zigguratLevel);
  // Copied because Multiply() works in place and the coefficient belongs to the row. A coefficient
  // of 0.15 becomes 15.
  ResourceSet income = coef ? *coef : ResourceSet();
  return ResourceSetExt::Multiply(income, 100);
}

void ClanAccountGroup::Init(uint32_t id, const Dicts& dicts, AccountsStorage& accounts) {
  // Skips ClanAccount::Init(), so the group has no level rows of its own and its coefficient
  // getters find nothing; ask a nested account for those. Call it once for each object, since the
  // loop appends to _nested.
  AccountDataDecorator::Init(id, dicts, accounts);
  for (const auto& row : dicts->accounts()) {
    if (row.type_id() == AccountDic::CLAN) {
      _nested.push_back(Make<ClanAccount>());
      _nested.back()->Init(row.account_id(), dicts, accounts);
    }
  }
}

Ref<AccountData> ClanAccountGroup::Account() const {
  // Looked up at each call, so it follows a SetAccount() on a nested account. It is empty when the
  // player's clan accounts have all expired, not just when there are none.
  const auto active =
      std::ranges::find_if(_nested, [](const auto& account) { return !account->IsExpired(); });
  return active != _nested.end() ? (*active)->Account() : Ref<AccountData>();
}
