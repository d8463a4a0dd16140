#pragma once

#include <unordered_map>
#include <vector>

#include "data/sales/ActionInfoAdapter.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "session/inventory/InventoryModel.h"
#include "views/grid/CategoryGrid.h"

class BackTime;
namespace protocol::auchan {
class ActionInfo;
class AuchanItem;
}  // namespace protocol::auchan

class AuchanEvents final : public AbstractMVCEvents {
 public:
  Event<> OnAuchanItemsInfoRequestedEvent;
  Event<> OnAuchanItemBought;
};

/// An item on offer, and what it is sorted by.
class AuchanArtifactData final : public Object {
 public:
  AuchanArtifactData(Ref<ArtifactData> artifact, const Shared<protocol::auchan::AuchanItem>& item);
  ~AuchanArtifactData() override;

  const Ref<ArtifactData>& Artifact() const { return _artifact; }
  /// What it costs usually, and how many are left; none if it is always sold.
  const Ref<IActionInfo>& Info() const { return _info; }
  /// Until the offer ends; none if it has no end.
  const Ref<::BackTime>& Backtime() const { return _backtime; }

  /// A newer record of the same offer. Whoever shows it finds the change in the same objects.
  void Update(const Shared<protocol::auchan::AuchanItem>& item);

  /// The place of its price's currency in the order of currencies; what costs nothing comes last.
  int CurrencyRank() const { return _currencyRank; }
  double Amount() const { return _amount; }
  uint32_t Quality() const { return _quality; }
  bool IsDiscounted() const;
  uint64_t ArtifactId() const { return _artifactId; }

 private:
  const Ref<ArtifactData> _artifact;
  Shared<protocol::auchan::ActionInfo> _record;
  Ref<IActionInfo> _info;
  Ref<::BackTime> _backtime;
  int _currencyRank = 0;
  double _amount = 0;
  uint32_t _quality = 0;
  uint64_t _artifactId = 0;
};

using AuchanArtifactCategoryData = GridCategory<Ref<AuchanArtifactData>>;

/// What the auction store offers, while its window is open.
class AuchanModel final : public AbstractModel {
 public:
  AuchanModel(Ref<UserData> user, Ref<ArtifactCache> artifacts, Ref<InventoryModel> inventory);
  ~AuchanModel() override;
  void Dispose() override;

  /// In the order of the chest's tabs, without empty ones. Their items may be sorted in place.
  std::vector<AuchanArtifactCategoryData>& Categories() { return _categories; }
  /// The whole offer. What it has in common with the last one stays the same object.
  void PopulateDictionaries(const std::vector<Shared<protocol::auchan::AuchanItem>>& items);
  /// None if it isn't on offer.
  Ref<AuchanArtifactData> TryGetAuchanArtifact(uint64_t artifactId) const;

 private:
  Ref<AuchanArtifactData> Offer(const Shared<protocol::auchan::AuchanItem>& item) const;

  Ref<ArtifactCache> _artifacts;
  Ref<InventoryModel> _inventory;
  std::vector<AuchanArtifactCategoryData> _categories;
  std::unordered_map<uint64_t, Ref<AuchanArtifactData>> _byId;
};
