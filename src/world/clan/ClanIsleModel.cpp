/*
 * Keeps the server's latest message about a clan's isle and derives the buildings, the golem's
 * recovery and the look from it. SetIsleInformation replaces message, buildings and recovery timer
 * together, and the getters work from these at each call. Whether the isle is the player's own is
 * asked of ClansManager, and the look comes from the clan's record, so neither waits for a new
 * message.
 */
#include "world/clan/ClanIsleModel.h"

#include "data/clans/ClanData.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicIslesExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "session/isles/ClanBuildingData.h"
#include "session/managers/ClansManager.h"

namespace world {

// The id is read from clanData before the member takes it over, since the base is initialised
// first.
ClanIsleModel::ClanIsleModel(Ref<UserData> loggedUser, Ref<world::ClanData> clanData,
                             Ref<IDictProvider> dictProvider, Ref<IGame> game)
    : BaseIsleModel(loggedUser, loggedUser, clanData->ClanId(), std::move(dictProvider), std::move(game)),
      _clanData(std::move(clanData)) {}

ClanIsleModel::~ClanIsleModel() = default;

bool ClanIsleModel::IsOwn() const {
  const auto clans = Game() ? Game()->Get<ClansManager>() : Ref<ClansManager>();
  return clans && clans->OwnClanId() == Id();
}

// IsOwn comes first: it has checked that there is a game and a manager, which are used here
// unchecked.
bool ClanIsleModel::IsHead() const { return IsOwn() && Game()->Get<ClansManager>()->IsHead(); }

void ClanIsleModel::SetIsleInformation(Shared<Information> information) {
  _information = std::move(information);
  Buildings.clear();
  for (auto& building : *_information->mutable_buildings()) {
    // Each building shares ownership of the whole message, so its entry lives on even when a newer
    // message replaces this one. If a type comes twice, the later entry stays.
    Buildings[building.type()] =
        ClanBuildingData::Create(Shared<protocol::BuildingInfo>(_information, &building),
                                 _information->clan_info().cult_id(), Dictionaries());
  }
  SetGolemRecoveryBacktime(_information->golem_recovery_backtimer());
}

void ClanIsleModel::SetGolemRecoveryBacktime(uint32_t milliseconds) {
  _golemRecoveryBacktime = Make<BackTime>(TimeUtils::MsToSec(milliseconds));
}

// Reckoned from the time left, so it turns false when that runs out, without anyone setting it.
bool ClanIsleModel::GolemHasShield() const {
  return _golemRecoveryBacktime && _golemRecoveryBacktime->Backtime() > 0;
}

Ref<ClanBuildingData> ClanIsleModel::GolemBuildingData() const {
  return As<ClanBuildingData>(GetBuilding(protocol::consts::BUILDING_GOLEM));
}

double ClanIsleModel::BuildingCancelRecoilCoeff() const {
  return DictExt::GetDoubleParameter(Dictionaries(), "clan_building_cancel_recoil");
}

protocol::ResourceSet ClanIsleModel::GetCancelImproveMoneyBack(uint32_t buildingType) const {
  const auto building = GetBuilding(buildingType);
  const auto price = building ? building->BuildPrice() : nullptr;
  protocol::ResourceSet back = price ? *price : protocol::ResourceSet();
  // Rounded down after multiplying: a price of 15 at a coefficient of 0.5 gives 7.5, so 7 comes
  // back.
  return ResourceSetExt::Floor(ResourceSetExt::Multiply(back, BuildingCancelRecoilCoeff()));
}

// The row for the clan's cult id goes first, then the clan's own row. That may be empty too, so
// callers check.
Row<protocol::dic::ClanCultDic> CultOfIsle(const ClanData& clan, const Dicts& dicts) {
  const auto cult = DictExt::GetClanCult(dicts, clan.ClanInfo()->cult_id());
  return cult ? cult : clan.ClanCultDic();
}

std::string ClanIsleModel::GetBgAssetId() const {
  const auto cult = CultOfIsle(*_clanData, Dictionaries());
  return cult ? ClanCultDicExt::GetIsleBgAssetId(*cult) : "";
}

std::string ClanIsleModel::GetGolemBubbleAssetId() const {
  const auto cult = CultOfIsle(*_clanData, Dictionaries());
  return cult ? ClanCultDicExt::GetGolemBubbleAssetId(*cult) : "";
}

}  // namespace world
