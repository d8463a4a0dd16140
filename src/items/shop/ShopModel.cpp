/*
 * Holds a shop's places in one array and translates between its indexes and the server's slot ids.
 * The array keeps its size for life, while the ids shift with the shop's level, so UpdateShopLevel
 * has to run before an answer for a new level is read. What the server sends passes through
 * FromServerId and Decorate into a place. What the player puts in takes the other way, from
 * ReserveSlot through ToServerId.
 */
#include "items/shop/ShopModel.h"

#include <algorithm>
#include <utility>

#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModShop.pb.h"
#include "session/isles/UserIsle.h"

using protocol::shop::UserArtifactWithPrice;

ShopModel::ShopModel(Ref<UserData> loggedUser, Ref<UserData> owner, Ref<world::UserIsle> isle,
                     Ref<const IDictProvider> provider)
    : OwnedModel(std::move(owner), std::move(loggedUser)),
      _provider(std::move(provider)),
      _userIsle(std::move(isle)) {
  const Dicts& dicts = _provider->D();
  const auto& levels = dicts->shop_levels();
  // The last row is taken for the highest level, so the table has to be in ascending order.
  _maxNormalSlots = levels.empty() ? 0 : static_cast<int>(levels.rbegin()->items_count());
  // A negative parameter would turn into a huge size in the resize below.
  _vellMarketSlots = std::max(0, DictExt::GetIntParameter(dicts, "market_extra_slots_num"));
  _artifacts.resize(static_cast<size_t>(_maxNormalSlots + _vellMarketSlots));
  UpdateShopLevel();
}
// Defined here, where the types that the header just declares are complete.
ShopModel::~ShopModel() = default;

int ShopModel::OpenSlots() const {
  // The cap keeps open places from running into the extra ones. Without a row for the level none
  // are open.
  return _shopLevelDic ? std::min(static_cast<int>(_shopLevelDic->items_count()), _maxNormalSlots) : 0;
}

uint32_t ShopModel::LevelOfSlot(int slot) const {
  const Dicts dicts = _provider->D();
  const auto& levels = dicts->shop_levels();
  // Finds the first level with more places than the index. With 2, 4 and 6 places, slot 4 belongs
  // to the third level, as 4 > 4 fails. 0 means that no level opens it.
  const auto found = std::ranges::find_if(
      levels, [slot](const auto& level) { return static_cast<int>(level.items_count()) > slot; });
  return found == levels.end() ? 0 : found->level();
}

void ShopModel::UpdateShopLevel() {
  const uint32_t level = _userIsle->Model()->GetBuildingLevel(protocol::consts::BUILDING_SHOP);
  _shopLevelDic = DictExt::GetShopLevelDic(_provider->D(), level);
}

bool ShopModel::IsFree(int slot) const {
  const auto& place = _artifacts[static_cast<size_t>(slot)];
  // A reserved place counts as taken although nothing lies there yet.
  return !place.Artifact && !place.IsReserved;
}
int ShopModel::FirstEmpty(int first, int count) const {
  for (int slot = first; slot < first + count; ++slot) {
    if (IsFree(slot)) {
      return slot;
    }
  }
  return -1;
}

int ShopModel::ReserveSlot(bool isExtra) {
  // Reset even if the place turns out to be taken, so one press serves for one move at most.
  int slot = std::exchange(LastSelectedSlotId, -1);
  if (slot < 0 || !IsFree(slot)) {
    // Without a trade account the count is 0, so the search ends at once with -1.
    slot = isExtra ? FirstEmpty(_maxNormalSlots, _hasTradeAccount ? _vellMarketSlots : 0)
                   : FirstEmpty(0, OpenSlots());
  }
  if (slot >= 0) {
    _artifacts[static_cast<size_t>(slot)].IsReserved = true;
  }
  return slot;
}

uint32_t ShopModel::ToServerId(int slot) const {
  // With 10 normal places of which 4 are open, slot 3 becomes 4 and slot 10, the first extra one,
  // becomes 10 - 10 + 4 + 1 = 5. Ids are unique just for open and extra places: the closed slot 4
  // would give 5 as well.
  return static_cast<uint32_t>(slot < _maxNormalSlots ? slot + 1 : slot - _maxNormalSlots + OpenSlots() + 1);
}

void ShopModel::UpdateItems(const Shared<protocol::shop::ProtoGetShopItemsInfoAns>& answer) {
  _hasTradeAccount = answer->user_has_market_account();
  // Built aside, because Decorate still searches the old places for objects to keep. Places that
  // the answer doesn't name end up free, and reservations are dropped.
  std::vector<ShopArtifactDataDecorator> artifacts(_artifacts.size());
  for (const auto& place : ShareRecords(answer, *answer->mutable_artifacts())) {
    if (const int slot = FromServerId(place->artifact().slot_id()); slot >= 0) {
      artifacts[static_cast<size_t>(slot)] = Decorate(place);
    }
  }
  _artifacts = std::move(artifacts);
}

void ShopModel::AddArtifact(const Shared<UserArtifactWithPrice>& place) {
  if (const int slot = FromServerId(place->artifact().slot_id()); slot >= 0) {
    // Replaces the whole place, which also ends its reservation.
    _artifacts[static_cast<size_t>(slot)] = Decorate(place);
  }
}

Ref<ArtifactData> ShopModel::RemoveArtifactById(uint64_t artifactId) {
  const auto found = std::ranges::find_if(_artifacts, [artifactId](const auto& place) {
    return place.Artifact && place.Artifact->ArtifactId() == artifactId;
  });
  if (found == _artifacts.end()) {
    return {};
  }
  const auto artifact = std::exchange(*found, {}).Artifact;
  // Whoever still holds this object, such as a menu or a waiting purchase, can see by it that the
  // item is gone.
  artifact->SlotType = InventorySlotType::UNKNOWN;
  return artifact;
}

int ShopModel::FromServerId(uint32_t id) const {
  const auto open = static_cast<uint32_t>(OpenSlots());
  // The reverse of ToServerId. With 4 open of 10 and 3 extra places, ids 1 to 7 are valid, and 5
  // gives 5 - 4 - 1 + 10 = 10. Zero is refused first, since id - 1 would wrap around.
  if (id == 0 || id > open + static_cast<uint32_t>(_vellMarketSlots)) {
    return -1;
  }
  return static_cast<int>(id <= open ? id - 1 : id - open - 1 + static_cast<uint32_t>(_maxNormalSlots));
}

ShopArtifactDataDecorator ShopModel::Decorate(const Shared<UserArtifactWithPrice>& place) const {
  if (!place->artifact().has_artifact()) {
    return {};
  }
  const Shared<protocol::ArtifactInfo> info(place, place->mutable_artifact()->mutable_artifact());
  const auto known = std::ranges::find_if(_artifacts, [&](const auto& other) {
    return other.Artifact && other.Artifact->ArtifactId() == info->art_id();
  });
  ShopArtifactDataDecorator decorated;
  if (known != _artifacts.end()) {
    // Whatever shows it, such as its menu, goes on.
    decorated.Artifact = known->Artifact;
    // Owner and SlotType were set when the object was created. A removed item is no longer among
    // the places, so if it returns it gets a new object.
    decorated.Artifact->SetArtifactInfo(info);
  } else {
    decorated.Artifact = ArtifactData::Create(info, LoggedUser(), *_provider);
    decorated.Artifact->OwnerUser = User();
    decorated.Artifact->SlotType = InventorySlotType::SHOP;
  }
  // This is the server's id, not the index in the array.
  decorated.Artifact->SetSlotId(static_cast<int32_t>(place->artifact().slot_id()));
  // Without a price set for the sale, the item's own price stands in.
  decorated.Price = Money::FromResourceSet(place->has_price() ? place->price() : decorated.Artifact->Price());
  return decorated;
}
