#pragma once

#include <map>
#include <vector>

#include "framework/AbstractMVCEvents.h"
#include "framework/OwnedModel.h"
#include "session/looks/AprData.h"
#include "session/looks/AprDicGroup.h"

class IDiscountHandler;
class IGame;
namespace protocol::dic {
class MedalCategoryDic;
}

namespace aprs {

/// All looks of one player, his own or another's.
class AprsModel final : public OwnedModel {
 public:
  using AprDatas = std::vector<Ref<AprData>>;

  AprsModel(Ref<UserData> user, Ref<UserData> loggedUser, Ref<IGame> game, Ref<IDictProvider> dictProvider,
            Ref<aprs::AprDicGroupStorage> aprDicGroupStorage);
  ~AprsModel() override;
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }
  const Ref<IDictProvider>& DictProvider() const { return _dictProvider; }
  const Ref<aprs::AprDicGroupStorage>& AprDicGroupStorage() const { return _aprDicGroupStorage; }

  /// One look stands under each of its medals.
  const std::map<uint32_t, Ref<AprData>>& AprDataByMedalId() const { return _aprDataByMedalId; }
  /// Those with a look in them, in the order in which players see them.
  const std::vector<Row<protocol::dic::MedalCategoryDic>>& VisibleCategories() const {
    return _visibleCategories;
  }
  const AprDatas& VisibleAprs(uint32_t categoryId) const { return _visibleAprs.at(categoryId); }
  AprDatas AllVisibleAprs() const;

  /// Builds everything anew, for a player who has these medals.
  void SetMedals(const std::vector<Shared<protocol::main::MedalInfo>>& medalInfos);
  /// The one in which the player appears so; empty if there is none.
  Ref<AprData> TryGetAprDataByAprId(uint32_t aprId) const;
  /// Otherwise the look that this medal brings, as if the player had none of it.
  Ref<AprData> TryGetAprDataByAprId(uint32_t medalId, uint32_t aprId) const;

  /// Shows the discounts on looks; none for another player's.
  Ref<IDiscountHandler> DiscountHandler;
  /// Purchases under way: meanwhile no other one begins.
  int32_t BuyProcessCount = 0;

 private:
  Ref<IGame> _game;
  Ref<IDictProvider> _dictProvider;
  Ref<aprs::AprDicGroupStorage> _aprDicGroupStorage;
  std::map<uint32_t, Ref<AprData>> _aprDataByMedalId;
  std::vector<Row<protocol::dic::MedalCategoryDic>> _visibleCategories;
  std::map<uint32_t, AprDatas> _visibleAprs;
};

class AprsEvents final : public AbstractMVCEvents {
 public:
  /// The player has got or lost this medal.
  Event<const Ref<AprData>&, uint32_t> AprChangedEvent;
  /// Another gender or cult: every look may be another one.
  Event<> OwnerChangedEvent;
  /// Prices may be others.
  Event<> DictProviderChanged;
};

}  // namespace aprs
