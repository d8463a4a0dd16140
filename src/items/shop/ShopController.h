#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "items/shop/ShopModel.h"

namespace protocol {
class AccountInfo;
}
namespace protocol::shop {
class ProtoArtifactBuyedEvt;
class ProtoArtifactMovedEvt;
}  // namespace protocol::shop

/// Keeps what a shop offers as the server tells it. That of the player's own shop also puts in, takes back
/// and buys, from others' shops too: what was paid for comes, whichever window has closed by then.
class ShopController final : public AbstractController<ShopModel, ShopEvents> {
 public:
  using AbstractController::AbstractController;

  /// Initialised once they have come.
  void RequestShopItems();

  /// Into the place that the player has pressed last, else into the first free one of either kind.
  void MoveItemToLastSelectedOrFirstEmpty(const Ref<ArtifactData>& item, bool toVellMarket);

  // Where to, is asked first: `equip` is a free place on the player, else there is room for it in his chest.

  void TakeoffArtifactFromShop(Ref<ArtifactData> shopItem, bool equip);
  void BuyArtifactFromAnotherShop(Ref<ArtifactData> shopItem, bool equip);

 private:
  void HandleRun() override;
  void RequestFirstData() override { RequestShopItems(); }
  void HandleShopItems(AnswerToken<protocol::shop::ProtoGetShopItemsInfoAns>& token);
  void HandleBuildingStateChanged(uint32_t buildingType);
  void HandleAccountChanged(const Shared<protocol::AccountInfo>& account);
  void OnArtifactBuyed(const Shared<protocol::shop::ProtoArtifactBuyedEvt>& news);
  void OnArtifactMoved(const Shared<protocol::shop::ProtoArtifactMovedEvt>& news);

  Task<> PutIn(uint64_t artifactId, int slot);
  Task<> TakeBack(Ref<ArtifactData> shopItem, bool equip);
  Task<> Buy(Ref<ArtifactData> shopItem, bool equip);
};
