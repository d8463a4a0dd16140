/*
 * Fits the common building logic to a clan: views depend on the cult id too, finishing early has
 * its own rate, and the treasury pays instead of the owner. The constructor finds the type's row,
 * which doesn't depend on the level, and OnMade then finds the rows that do. Where a row is
 * missing, the getters give empty text, zero or no price.
 */
#include "session/isles/ClanBuildingData.h"

#include "data/player/UserData.h"
#include "data/rows/DicIslesExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicIsles.pb.h"
#include "session/managers/ClansManager.h"

namespace world {

namespace {

/// That of a player without a clan, who can pay for nothing.
class EmptyTreasury final : public Object, public IBalanceSource {
 public:
  const Shared<const protocol::ResourceSet>& Money() const override { return _money; }

 private:
  // An empty set rather than a null pointer, so that readers of Money() can dereference it.
  const Shared<const protocol::ResourceSet> _money = std::make_shared<const protocol::ResourceSet>();
};

}  // namespace

Ref<ClanBuildingData> ClanBuildingData::Create(Shared<protocol::BuildingInfo> info, uint32_t cultId,
                                               const Dicts& dicts) {
  return Make<ClanBuildingData>(std::move(info), cultId, dicts);
}

// TypeUint() may be used among the initialisers because the base, which holds the record, is built
// first.
ClanBuildingData::ClanBuildingData(Shared<protocol::BuildingInfo> info, uint32_t cultId, const Dicts& dicts)
    : BaseBuildingData(std::move(info), dicts, "clan_money_real_to_time_rate"),
      _cultId(cultId),
      _typeDic(DictExt::GetClanBuildingTypeDic(dicts, TypeUint())) {}

ClanBuildingData::~ClanBuildingData() = default;

// The first lookup happens here, when this class's override can be reached; later ones follow from
// SetLevel and SetDictionaries.
void ClanBuildingData::OnMade() { ValidateLevelDependentProperties(); }

protocol::consts::ClanBuildingTypes ClanBuildingData::Type() const {
  return static_cast<protocol::consts::ClanBuildingTypes>(TypeUint());
}

void ClanBuildingData::ValidateLevelDependentProperties() {
  _viewDic = DictExt::GetClanBuildingView(Dictionaries(), TypeUint(), Level(), _cultId);
  _nextViewDic = DictExt::GetClanBuildingView(Dictionaries(), TypeUint(), Level() + 1, _cultId);
  // At level 3 this is the row of level 4. If there is none, UpgradeTime() gives 0 and BasePrice()
  // null.
  _nextLevelDic = DictExt::GetClanBuildingLevel(Dictionaries(), TypeUint(), Level() + 1);
}

std::string ClanBuildingData::Title() const {
  return _typeDic ? ClanBuildingTypeDicExt::GetTitle(*_typeDic) : "";
}

std::string ClanBuildingData::Description() const {
  return _typeDic ? ClanBuildingTypeDicExt::GetDescription(*_typeDic) : "";
}

std::string ClanBuildingData::UpgradeText() const {
  return _typeDic ? ClanBuildingTypeDicExt::GetHint(*_typeDic) : "";
}

std::string ClanBuildingData::IsleViewAssetId() const {
  return _viewDic ? ClanBuildingViewDicExt::GetIsleViewAssetId(*_viewDic) : "";
}

std::string ClanBuildingData::MiniatureAssetId() const {
  return _viewDic ? ClanBuildingViewDicExt::GetMiniatureAssetId(*_viewDic) : "";
}

uint64_t ClanBuildingData::UpgradeTime() const { return _nextLevelDic ? _nextLevelDic->upgrade_time() : 0; }

// Nothing is asked beyond the price, so the provider gets empty restrictions and materials.
Row<protocol::dic::RequirementDic> ClanBuildingData::UpgradeRequirements() const { return {}; }

const protocol::ResourceSet* ClanBuildingData::BasePrice() const {
  // An unset message field reads as an empty default, which would pass for a free upgrade, hence
  // the check. The pointer leads into the row, so don't keep it past the next lookup.
  return _nextLevelDic && _nextLevelDic->has_upgrade_price() ? &_nextLevelDic->upgrade_price() : nullptr;
}

// The given owner is ignored: the treasury comes from the running game's ClansManager, and an
// empty one stands in when there is none, so the result is never null.
Ref<IBalanceSource> ClanBuildingData::Purse(const Ref<UserData>&) const {
  const auto treasury = Game::Instance()->Get<ClansManager>()->Treasury();
  return treasury ? treasury : Make<EmptyTreasury>();
}

}  // namespace world
