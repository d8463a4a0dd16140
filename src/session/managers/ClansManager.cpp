/*
 * Answers questions about the player's clan from a `ClansModel`, and finds cults and hands in the
 * static data. `Start` builds the model if there is a player, and `End` disposes of it. The
 * getters about the own clan check for the model on each call, so before the start, after the end
 * or without a player they give 0, false or an empty value. The cult lookups need no model, only
 * the `IDictProvider`.
 */
#include "session/managers/ClansManager.h"

#include <algorithm>

#include "data/caches/CacheManager.h"
#include "data/clans/ClanData.h"
#include "data/rows/DicIslesExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "framework/users/ClanInfoExt.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "session/clans/ClansModel.h"
#include "session/user/UserManager.h"

using protocol::consts::CLAN_LEFT_HAND;
using protocol::consts::CLAN_RIGHT_HAND;

ClansManager::~ClansManager() = default;

void ClansManager::BuildModel() {
  const auto player = Game()->Get<UserManager>();
  // A game in a test may go without.
  if (const auto user = player ? player->User() : Ref<UserData>()) {
    // The cache of users may be missing too; the model then gets an empty reference in its place.
    const auto caches = Game()->Get<CacheManager>();
    _model = Make<ClansModel>(user, Game()->Get<IDictProvider>(),
                              caches ? Ref<IUserInfoWrapper>(caches->UsersBasic()) : Ref<IUserInfoWrapper>());
  }
}

void ClansManager::Start() {
  BuildModel();
  ReportReady();
}

void ClansManager::End() {
  if (const auto model = std::exchange(_model, {})) {
    model->Dispose();
  }
}

uint64_t ClansManager::OwnClanId() const { return _model ? _model->OwnClanId() : 0; }
bool ClansManager::IsHead() const { return _model && _model->IsHead(); }

// 0 stands both for no model and for no information about the isle.
uint32_t ClansManager::ZigguratLevel() const {
  const auto isle = _model ? _model->TryGetOwnClanIsleInfo() : Shared<ClansModel::IsleInformation>();
  return isle ? ClanInfoExt::GetBuildingLevel(*isle, protocol::consts::BUILDING_ZIGGURAT) : 0;
}
uint32_t ClansManager::LeagueId() const {
  const auto isle = _model ? _model->TryGetOwnClanIsleInfo() : Shared<ClansModel::IsleInformation>();
  return isle ? isle->clan_info().league_info().league_id() : 0;
}

Ref<IBalanceSource> ClansManager::Treasury() const {
  return _model ? Ref<IBalanceSource>(_model->Treasury()) : Ref<IBalanceSource>();
}
Ref<BalancePayer> ClansManager::Payer() const { return _model ? _model->Payer() : Ref<BalancePayer>(); }
// Returns a copy, so a caller's changes don't reach the treasury; `ForgetCreditDebt` is the way to
// clear the debt.
protocol::ResourceSet ClansManager::CreditDebt() const {
  const auto treasury = _model ? _model->Treasury() : Ref<TreasuryData>();
  return treasury ? *treasury->CreditDebt() : protocol::ResourceSet();
}
void ClansManager::ForgetCreditDebt() {
  if (const auto treasury = _model ? _model->Treasury() : Ref<TreasuryData>()) {
    treasury->RepayCreditDebt();
  }
}

Dicts ClansManager::Dict() const { return Game()->Get<IDictProvider>()->D(); }

// The flags decide what is looked up: for a fraction the cult only tells which hand's icon to
// take, otherwise the icon is the cult's own. Cult 5 of a fraction thus gives the icon of the left
// hand.
std::string ClansManager::GetClanCultAssetId(uint32_t cultId, uint32_t clanFlags) const {
  if (world::ClanData::GetIsFraction(clanFlags)) {
    const auto hand = DictExt::GetClanCult(
        Dict(), world::ClanData::IsPartOfLeftHandClan(cultId) ? CLAN_LEFT_HAND : CLAN_RIGHT_HAND);
    return hand ? ClanCultDicExt::GetIcon64AssetId(*hand) : "";
  }
  const auto cult = DictExt::GetCult(Dict(), cultId);
  return cult ? CultDicExt::GetIcon64AssetId(*cult) : "";
}

// An id that equals one of the two hand constants is taken as a hand, before it is tried as a
// cult.
std::vector<Row<protocol::dic::CultDic>> ClansManager::GetCultsByClan(uint32_t clanCultId) const {
  const Dicts dicts = Dict();
  std::vector<Row<protocol::dic::CultDic>> cults;
  if (clanCultId == CLAN_LEFT_HAND || clanCultId == CLAN_RIGHT_HAND) {
    for (const auto& cult : dicts->cults()) {
      // Keeps a cult if its side is the wanted one. For the right hand, cult 2 gives false ==
      // false and stays, while cult 5 gives true == false and is left out.
      if (world::ClanData::IsPartOfLeftHandClan(cult.cult_id()) == (clanCultId == CLAN_LEFT_HAND)) {
        cults.push_back(PartOf(dicts, cult));
      }
    }
  } else if (const auto cult = DictExt::GetCult(dicts, clanCultId)) {
    cults.push_back(cult);
  }
  return cults;
}

Row<protocol::dic::ClanCultDic> ClansManager::GetFractionByCult(const protocol::dic::CultDic& cult) const {
  return DictExt::GetClanCult(
      Dict(), world::ClanData::IsPartOfLeftHandClan(cult.cult_id()) ? CLAN_LEFT_HAND : CLAN_RIGHT_HAND);
}
