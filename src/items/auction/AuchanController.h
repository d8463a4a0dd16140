#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "items/auction/AuchanModel.h"

class InventoryController;
class Payer;
namespace protocol::auchan {
class ProtoGetAuchanItemsInfoAns;
}

/// Asks for the offer and buys from it. What was paid for is brought, and the player hears of a refusal, also
/// if the window has closed by then.
class AuchanController final : public AbstractController<AuchanModel, AuchanEvents> {
 public:
  AuchanController(Ref<AuchanModel> model, Ref<AuchanEvents> events, Ref<Payer> payer,
                   Ref<InventoryController> inventory);
  ~AuchanController() override;

  void GetAuchanItemsInfo();
  /// Nothing happens to items of other shops. `equip`: the player puts it on at once.
  void BuyAuchanItem(const Ref<ArtifactData>& item, bool equip);

 private:
  void RequestFirstData() override { GetAuchanItemsInfo(); }
  void HandleItemsInfo(AnswerToken<protocol::auchan::ProtoGetAuchanItemsInfoAns>& token);
  Task<> Buy(Ref<ArtifactData> item, bool equip);
  /// False if it is no refusal.
  bool TellRefusal(int32_t errorCode, const Ref<ArtifactData>& item);
  /// And he has no trade account.
  bool IsOnlyForTraders(const ArtifactData& item) const;
  void CountBought(const ArtifactData& item);

  const Ref<Payer> _payer;
  const Ref<InventoryController> _inventory;
};
