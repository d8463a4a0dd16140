/*
 * Turns the server's list of offers into sorted-out categories and an index by id.
 * PopulateDictionaries builds both aside, taking each item through Offer, and swaps them in at the
 * end. Offer looks up the previous index and updates the object found there, so views that hold it
 * keep a valid one. Update also works out the values that the sort orders compare.
 */
#include "items/auction/AuchanModel.h"

#include <algorithm>

#include "data/caches/ArtifactCache.h"
#include "data/items/ArtifactData.h"
#include "framework/time/BackTime.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModAuchan.pb.h"

using protocol::auchan::AuchanItem;

namespace {

// The position is the rank: ONYXES gives 1. A currency missing here gets 5, the same as a free
// item.
constexpr MoneyType CURRENCIES[] = {MoneyType::DIAMONDS, MoneyType::ONYXES, MoneyType::CRYSTALS,
                                    MoneyType::ENERGY, MoneyType::COLOSSUS_FRAGMENTS};

}  // namespace

AuchanArtifactData::AuchanArtifactData(Ref<ArtifactData> artifact, const Shared<AuchanItem>& item)
    : _artifact(std::move(artifact)), _artifactId(item->artifact().art_id()) {
  Update(item);
}
AuchanArtifactData::~AuchanArtifactData() = default;

// A record that is already there is overwritten in place, so that the adapter built on it stays
// the same object and shows the new values. Only the first info creates an adapter, and an offer
// without info drops both.
void AuchanArtifactData::Update(const Shared<AuchanItem>& item) {
  if (!item->has_action_info()) {
    _record = nullptr;
    _info = nullptr;
  } else if (_record) {
    *_record = item->action_info();
  } else {
    _record = Shared<protocol::auchan::ActionInfo>(item, item->mutable_action_info());
    _info = ActionInfoAdapter::Create(_record);
  }
  // Without action info protobuf returns its default message, so the time left is 0 and the
  // countdown goes away.
  const uint32_t left = item->action_info().remain_time();
  if (left == 0) {
    _backtime = nullptr;
  } else if (_backtime) {
    // The server counts in thousandths: 90500 becomes 90.5. The existing countdown is set anew
    // rather than replaced, for those who hold it.
    _backtime->SetBacktime(static_cast<float>(left) / 1000);
  } else {
    _backtime = Make<::BackTime>(static_cast<float>(left) / 1000);
  }

  const Money price = Money::FromResourceSet(item->artifact().sell_price());
  // Only the part with the lowest currency type counts for sorting; other parts of a mixed price
  // are ignored.
  const auto first = std::ranges::min_element(price.Parts(), {}, &Money::Part::Type);
  const bool isFree = first == price.Parts().end();
  _currencyRank = static_cast<int>(
      isFree ? std::size(CURRENCIES) : std::ranges::find(CURRENCIES, first->Type) - std::begin(CURRENCIES));
  _amount = isFree ? 0 : first->Value;
  _quality = _artifact->ArtikulDic()->quality_id();
}

bool AuchanArtifactData::IsDiscounted() const { return _info && _info->State() == protocol::auchan::NORMAL; }

AuchanModel::AuchanModel(Ref<UserData> user, Ref<ArtifactCache> artifacts, Ref<InventoryModel> inventory)
    : AbstractModel(std::move(user)), _artifacts(std::move(artifacts)), _inventory(std::move(inventory)) {}
AuchanModel::~AuchanModel() = default;

void AuchanModel::Dispose() {
  _categories.clear();
  _byId.clear();
  AbstractModel::Dispose();
}

Ref<AuchanArtifactData> AuchanModel::Offer(const Shared<AuchanItem>& item) const {
  const auto artifact =
      _artifacts->GetArtifact(Shared<protocol::ArtifactInfo>(item, item->mutable_artifact()), User());
  artifact->SlotType = InventorySlotType::AUCHAN;
  // Still finds the previous offer, because the index is replaced only after all items have passed
  // through here.
  const auto known = TryGetAuchanArtifact(artifact->ArtifactId());
  if (known) {
    known->Update(item);
  }
  return known ? known : Make<AuchanArtifactData>(artifact, item);
}

void AuchanModel::PopulateDictionaries(const std::vector<Shared<AuchanItem>>& items) {
  // Who shows an item hears of its new price once the whole offer is there.
  const ArtifactData::Batch batch;
  const auto& tabs = _inventory->GetAllArtikulTypeFilters();
  std::unordered_map<uint32_t, size_t> tabOfType;
  std::vector<AuchanArtifactCategoryData> categories;
  for (const auto& tab : tabs) {
    for (const uint32_t type : tab->AllArtikulTypes) {
      // The size is the index that this tab is about to get, so this must come before the
      // push_back. A type listed in two tabs stays with the first.
      tabOfType.emplace(type, categories.size());
    }
    categories.push_back({tab->Title(), {}});
  }
  std::unordered_map<uint64_t, Ref<AuchanArtifactData>> byId;
  for (const auto& item : items) {
    // Old news may still offer what the player has.
    if (_inventory->GetArtifactById(item->artifact().art_id())) {
      continue;
    }
    const auto offer = Offer(item);
    const auto tab = tabOfType.find(offer->Artifact()->TypeId());
    // An item whose type has no tab enters neither the categories nor the index, so it can't be
    // found by id either. Of two records with the same id only the first is listed.
    if (tab != tabOfType.end() && byId.emplace(offer->ArtifactId(), offer).second) {
      categories[tab->second].Items.push_back(offer);
    }
  }
  // Only after the items are placed, since removing a category shifts the indices in tabOfType.
  std::erase_if(categories, [](const auto& category) { return category.Items.empty(); });
  _categories = std::move(categories);
  _byId = std::move(byId);
}

Ref<AuchanArtifactData> AuchanModel::TryGetAuchanArtifact(uint64_t artifactId) const {
  const auto found = _byId.find(artifactId);
  return found == _byId.end() ? Ref<AuchanArtifactData>() : found->second;
}
