#pragma once

#include <vector>

#include "data/cost/Money.h"
#include "data/tables/Row.h"
#include "framework/AbstractMVCEvents.h"
#include "framework/OwnedModel.h"

class ArtifactData;
class IDictProvider;
namespace protocol::dic {
class ShopLevelDic;
}
namespace protocol::shop {
class ProtoGetShopItemsInfoAns;
class UserArtifactWithPrice;
}  // namespace protocol::shop
namespace world {
class UserIsle;
}

class ShopEvents final : public AbstractMVCEvents {
 public:
  Event<> OnItemsUpdatedEvent;
};

/// A place of a shop, and what lies there.
struct ShopArtifactDataDecorator {
  /// None if it is free. An object of the shop's own: the inventory has another one for the same item, so
  /// that late news of the shop can't turn what the player carries into something on sale.
  Ref<ArtifactData> Artifact;
  Money Price;
  /// Something is on its way here.
  bool IsReserved = false;
};

/// What somebody sells in the shop on his isle. Its places count from 0: first as many as the highest level
/// has, of which those beyond the present level are closed; then the extra ones of a trade account.
class ShopModel final : public OwnedModel {
 public:
  ShopModel(Ref<UserData> loggedUser, Ref<UserData> owner, Ref<world::UserIsle> isle,
            Ref<const IDictProvider> provider);
  ~ShopModel() override;

  /// Who looks at it; the owner is the `User`.
  const Ref<world::UserIsle>& UserIsle() const { return _userIsle; }

  int MaxNormalSlots() const { return _maxNormalSlots; }
  int VellMarketSlots() const { return _vellMarketSlots; }
  /// So many of the normal ones are open.
  int OpenSlots() const;
  /// The building's level that opens a normal one.
  uint32_t LevelOfSlot(int slot) const;
  bool HasTradeAccount() const { return _hasTradeAccount; }
  const std::vector<ShopArtifactDataDecorator>& Artifacts() const { return _artifacts; }

  /// Keeps a free place for what goes there next, until the server tells of it: that which the owner has
  /// pressed last, once, else the first one of its kind. -1 if all are taken.
  int ReserveSlot(bool isExtra);
  /// Nothing comes there.
  void ReleaseSlot(int slot) { _artifacts[static_cast<size_t>(slot)].IsReserved = false; }
  /// The server counts the open ones from 1, and the extra ones behind them.
  uint32_t ToServerId(int slot) const;

  /// The building may have grown.
  void UpdateShopLevel();
  /// All places anew.
  void UpdateItems(const Shared<protocol::shop::ProtoGetShopItemsInfoAns>& answer);
  /// One place; without an item it is free now.
  void AddArtifact(const Shared<protocol::shop::UserArtifactWithPrice>& place);
  /// Returns it, if it was there. It no longer lies in a shop.
  Ref<ArtifactData> RemoveArtifactById(uint64_t artifactId);

  /// The free place that the owner has pressed last; -1 for none.
  int LastSelectedSlotId = -1;

 private:
  bool IsFree(int slot) const;
  int FirstEmpty(int first, int count) const;
  /// -1 for what isn't a place of this shop.
  int FromServerId(uint32_t id) const;
  ShopArtifactDataDecorator Decorate(const Shared<protocol::shop::UserArtifactWithPrice>& place) const;

  const Ref<const IDictProvider> _provider;
  Ref<world::UserIsle> _userIsle;
  Row<protocol::dic::ShopLevelDic> _shopLevelDic;
  int _maxNormalSlots;
  int _vellMarketSlots;
  bool _hasTradeAccount = false;
  std::vector<ShopArtifactDataDecorator> _artifacts;
};
