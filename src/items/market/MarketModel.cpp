/*
 * Keeps the lots that the market window shows: the players' in a list sorted by title with an
 * index by artifact id, the guild's in a list of their own. The server's records pass through
 * TakeRecord, which reuses the lot object of a known id, so that lots can be compared by identity.
 * MakeOption builds guild lots from the tables and the bank; ScheduleOptions then fills two stacks
 * of times, from which RemoveExpiredElements and AddScheduledElements take what is due. Lots to
 * show beside another one are left in _extraArtifactsResult, which may be a seller's cached list
 * that later removals change too.
 */
#include "items/market/MarketModel.h"

#include <algorithm>

#include "data/caches/ArtifactCache.h"
#include "data/player/UserData.h"
#include "data/rows/DicBankExt.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/Random.h"
#include "engine/text/CultureInfo.h"
#include "framework/app/Game.h"
#include "framework/Debug.h"
#include "framework/time/BackTime.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModShop.pb.h"
#include "session/bank/BankModel.h"
#include "session/inventory/InventoryModel.h"
#include "session/managers/InventoryManager.h"
#include "session/requirements/RequirementsManager.h"

using protocol::dic::MarketOptionsDic;
using protocol::shop::ProtoGetMarketArtifactsAns;

namespace {

const std::string& SortKeyOf(const MarketLot& lot) { return lot->Lot->Name->SortKey; }

// The cast is unchecked, so this is only for lots out of _marketOptions, which MakeOption creates
// as MarketOptionData.
uint32_t OptionIdOf(const MarketLot& lot) {
  return static_cast<const MarketOptionData&>(*lot->Lot).BankOptionData->OptionId();
}

/// The last one ends first.
template <class Entry>
void SortStack(std::vector<Entry>& stack, Ref<BackTime> Entry::*end) {
  // Longest time first: ends in 300, 60 and 900 seconds become 900, 300, 60. The 60 is at the
  // back, where it is read and popped without moving the others.
  std::ranges::stable_sort(
      stack, [end](const Entry& a, const Entry& b) { return (a.*end)->Backtime() > (b.*end)->Backtime(); });
}

}  // namespace

std::optional<std::string> MarketOptionData::TryGetExtPrice() const {
  const auto& price = BankOptionData->ExtPrice;
  // A value of 0 or less means that there is no price in real money, and the views then show
  // Price() instead.
  return price.ExtPriceValue > 0 ? std::optional(price.ExtPriceString) : std::nullopt;
}

// Fills the guild's list from the tables at once, before the server has told any times;
// ScheduleOptions later takes out what hasn't started or has ended. The count of similar items is
// read through _game, since the parameter has been moved from by then, and that works because
// _game is declared before the count in the class.
MarketModel::MarketModel(Ref<UserData> user, Ref<ArtifactCache> artifacts, Ref<bank::BankModel> bank,
                         Ref<IGame> game)
    : AbstractModel(std::move(user)),
      _game(std::move(game)),
      _artifacts(std::move(artifacts)),
      _bank(std::move(bank)),
      _maxSimilarItemsCount(
          DictExt::GetIntParameter(_game->Get<IDictProvider>()->D(), "market_similar_items_count")) {
  const Dicts dicts = _game->Get<IDictProvider>()->D();
  for (const auto& row : dicts->market_options()) {
    if (const auto lot = MakeOption(PartOf(dicts, row))) {
      _marketOptions.push_back(lot);
    }
  }
}
MarketModel::~MarketModel() = default;

void MarketModel::Dispose() {
  _userLots.clear();
  _userLotsById.clear();
  _marketOptions.clear();
  _cachedOtherArtifacts.clear();
  _extraArtifactsResult = nullptr;
  _artifacts = nullptr;
  _bank = nullptr;
  _game = nullptr;
  AbstractModel::Dispose();
}

Shared<const MarketKindName> MarketModel::NameOf(const ArtifactData& artifact) {
  // Worked out for the first item of a kind, in the culture that is current then; later items of
  // the kind get the same object.
  auto& name = _names[artifact.ArtikulId()];
  if (!name) {
    const CultureInfo& culture = CultureInfo::Current();
    const std::string title = artifact.Title();
    name = std::make_shared<MarketKindName>(MarketKindName{culture.ToLower(title), culture.SortKey(title)});
  }
  return name;
}

// Lots of players

MarketLot MarketModel::FindUserLot(uint64_t artifactId) const {
  const auto found = _userLotsById.find(artifactId);
  return found == _userLotsById.end() ? MarketLot() : found->second;
}

// Puts the lot into _userLotsById but not into _userLots: the callers place it there in their own
// way. For a known id only the data inside the lot is replaced and its listeners are told, so
// whoever holds the lot still holds the right one.
std::pair<MarketLot, bool> MarketModel::TakeRecord(const Record& record) {
  auto& offer = *record->mutable_artifact();
  // Points into the record and shares its ownership, so the whole record lives as long as this
  // part of it is used.
  const Shared<protocol::ArtifactInfo> info(record, offer.mutable_artifact()->mutable_artifact());
  const auto artifact = _artifacts->GetArtifact(info, User());
  // An older record may still offer what he has bought: that stays his.
  const auto inventory = _game->Get<InventoryManager>()->Model();
  if (!inventory || !inventory->Holds(*artifact)) {
    artifact->SlotType = InventorySlotType::SHOP;
  }
  // An offer without a price of its own falls back on the artifact's.
  const Money price = Money::FromResourceSet(offer.has_price() ? offer.price() : artifact->Price());
  const auto data = Make<UserMarketLotData>(artifact, NameOf(*artifact), price);

  // An unknown id gets an empty entry here, which is how a new lot is told from an old one.
  MarketLot& lot = _userLotsById[artifact->ArtifactId()];
  const bool isNew = !lot;
  if (isNew) {
    lot = Make<MarketLotListElementArgs>(data);
  } else {
    lot->Lot = data;
    lot->CallDataChangedEvent();
  }
  return {lot, isNew};
}

void MarketModel::PopulateMarketArtifacts(const Shared<ProtoGetMarketArtifactsAns>& answer) {
  // Those that are still on sale stay the same objects, so that a chosen one stays chosen.
  _userLots.clear();
  // The sellers' lists may hold lots that the new answer no longer has.
  _cachedOtherArtifacts.clear();
  for (const Record& record : ShareRecords(answer, *answer->mutable_artifacts())) {
    _userLots.push_back(TakeRecord(record).first);
  }
  // The old index was needed until here, for TakeRecord to find the known lots. Built again from
  // the new list, it loses those that are gone. For an id that came twice emplace fails, and the
  // second entry of the same lot is erased.
  _userLotsById.clear();
  std::erase_if(_userLots,
                [&](const MarketLot& lot) { return !_userLotsById.emplace(lot->ArtifactId(), lot).second; });
  std::ranges::stable_sort(_userLots, {}, SortKeyOf);
}

MarketLotList MarketModel::AddArtifacts(const std::vector<Record>& records) {
  MarketLotList added;
  for (const Record& record : records) {
    const auto [lot, isNew] = TakeRecord(record);
    if (isNew) {
      // Needs _userLots sorted by the same key. The new lot goes behind those with an equal key,
      // as the stable sort would have put it.
      _userLots.insert(std::ranges::upper_bound(_userLots, SortKeyOf(lot), {}, SortKeyOf), lot);
      added.push_back(lot);
    }
  }
  return added;
}

MarketLotList MarketModel::RemoveArtifacts(const std::vector<uint64_t>& artifactIds) {
  MarketLotList removed;
  for (const uint64_t id : artifactIds) {
    // An unknown id, or one given twice, yields an empty node and is passed over.
    const auto node = _userLotsById.extract(id);
    if (!node) {
      continue;
    }
    removed.push_back(node.mapped());
    if (const auto cached = _cachedOtherArtifacts.extract(id)) {
      // One removal does for the whole seller, as his lots share this list. If it is also the
      // present _extraArtifactsResult, it shrinks there too.
      std::erase(*cached.mapped(), node.mapped());
    }
  }
  std::erase_if(_userLots, [&](const MarketLot& lot) { return std::ranges::count(removed, lot) > 0; });
  return removed;
}

// Lots of the guild

MarketLot MarketModel::MakeOption(const Row<MarketOptionsDic>& row) {
  // There is no lot without a bank, when the player doesn't meet the restrictions, when the bank
  // has no such option or when the row names no artifact. The first artifact of the row stands for
  // the offer.
  const auto option =
      _bank && RequirementsManager::CheckRestrictions(row->base_option().restrictions(), User())
          ? _bank->TryGetOption(row->base_option().option_id())
          : Ref<bank::BankOptionData>();
  if (!option || row->artifacts().empty()) {
    return {};
  }
  const auto tables = _game->Get<IDictProvider>();
  const auto artifact =
      ArtifactData::Create(std::make_shared<protocol::ArtifactInfo>(row->artifacts(0)), User(), *tables);
  artifact->SlotType = InventorySlotType::SHOP;
  artifact->OwnerUser = User();
  const auto lot = Make<MarketOptionData>(artifact, NameOf(*artifact), option);
  if (const auto sticker =
          row->sticker_id() ? DictExt::GetOptionStickerDic(tables->D(), row->sticker_id()) : nullptr) {
    lot->StickerAssetId = OptionStickerDicExt::GetMarketRibbonAssetId(*sticker);
  }
  return Make<MarketLotListElementArgs>(lot);
}

void MarketModel::RemoveOption(uint32_t optionId) {
  std::erase_if(_marketOptions, [&](const MarketLot& lot) { return OptionIdOf(lot) == optionId; });
}

void MarketModel::ScheduleOptions(const ProtoGetMarketArtifactsAns& answer) {
  _removeStackSorted.clear();
  _addStackSorted.clear();
  for (const auto& option : answer.options()) {
    // These times come in seconds.
    const MarketOptionWithBacktime timed{option.option_id(),
                                         Make<BackTime>(static_cast<float>(option.start_backtimer())),
                                         Make<BackTime>(static_cast<float>(option.end_backtimer()))};
    _removeStackSorted.push_back(timed);
    // The constructor may have listed it already, so one that starts later is taken out until
    // then. With start 60 and end 600 it leaves now, can come back through AddScheduledElements
    // after a minute and goes after ten; with start 0 it isn't touched here.
    if (option.start_backtimer() > 0) {
      _addStackSorted.push_back(timed);
      RemoveOption(timed.OptionId);
    }
  }
  SortStack(_removeStackSorted, &MarketOptionWithBacktime::EndBackTime);
  SortStack(_addStackSorted, &MarketOptionWithBacktime::StartBackTime);
  RemoveExpiredElements();
}

Ref<BackTime> MarketModel::NextEnd() const {
  return _removeStackSorted.empty() ? Ref<BackTime>() : _removeStackSorted.back().EndBackTime;
}
Ref<BackTime> MarketModel::NextStart() const {
  return _addStackSorted.empty() ? Ref<BackTime>() : _addStackSorted.back().StartBackTime;
}

void MarketModel::RemoveExpiredElements() {
  std::string removed;
  // The back is the soonest, so the first one with time left ends the loop, and several that are
  // due go in one call.
  while (!_removeStackSorted.empty() && NextEnd()->Backtime() <= 0) {
    const uint32_t optionId = _removeStackSorted.back().OptionId;
    _removeStackSorted.pop_back();
    RemoveOption(optionId);
    removed += (removed.empty() ? "" : ", ") + std::to_string(optionId);
  }
  if (!removed.empty()) {
    Debug::Log("Removed options: {0}", removed);
  }
}

void MarketModel::AddScheduledElements() {
  while (!_addStackSorted.empty() && NextStart()->Backtime() <= 0) {
    // The restrictions and the bank are asked again now. An option that fails is off the stack all
    // the same, so the loop comes to an end.
    const uint32_t optionId = _addStackSorted.back().OptionId;
    _addStackSorted.pop_back();
    const auto row = DictExt::TryGetMarketOptionsDic(_game->Get<IDictProvider>()->D(), optionId);
    if (const auto lot = row ? MakeOption(row) : MarketLot()) {
      _marketOptions.push_back(lot);
    }
  }
}

// Beside a lot

void MarketModel::EnableArtifactsFromCache(uint64_t artifactId) {
  // Throws for an id without a list, so ask ContainsInCache first. The list is shared, not copied.
  _extraArtifactsResult = _cachedOtherArtifacts.at(artifactId);
}

void MarketModel::CacheOtherArtifacts(uint64_t artifactId, std::vector<uint64_t> others) {
  // The lot itself goes in last. For lot 7 with the others 3, 9, 3, of which 9 is no longer on
  // sale, the list is 3, 7 and is stored under both ids. If 7 itself has gone, nothing is stored
  // under it.
  others.push_back(artifactId);
  const auto lots = std::make_shared<MarketLotList>();
  for (const uint64_t id : others) {
    const MarketLot lot = FindUserLot(id);
    if (lot && std::ranges::count(*lots, lot) == 0) {
      lots->push_back(lot);
    }
  }
  for (const MarketLot& lot : *lots) {
    _cachedOtherArtifacts[lot->ArtifactId()] = lots;
  }
}

void MarketModel::GetSimilarArtifacts(const MarketLotData& target, const MarketLotList& candidates) {
  // The target is in the result too if it is among the candidates. A new list is made, because the
  // present one may belong to a seller's cache.
  const auto lots = std::make_shared<MarketLotList>();
  std::ranges::copy_if(candidates, std::back_inserter(*lots), [&](const MarketLot& lot) {
    return lot->Lot->Artifact->TypeId() == target.Artifact->TypeId();
  });
  _extraArtifactsResult = lots;
}

void MarketModel::GetOptionsLots(const MarketLotData& target, const MarketLotList& candidates) {
  // One common set is enough: a target in sets 4 and 7 matches a lot in 7 and 12. A target without
  // sets matches nothing and gets lots of its type.
  const auto& sets = target.Artifact->ArtikulDic()->set_id();
  const auto lots = std::make_shared<MarketLotList>();
  std::ranges::copy_if(candidates, std::back_inserter(*lots), [&](const MarketLot& lot) {
    return std::ranges::any_of(lot->Lot->Artifact->ArtikulDic()->set_id(),
                               [&](uint32_t set) { return std::ranges::count(sets, set) > 0; });
  });
  if (lots->empty()) {
    GetSimilarArtifacts(target, candidates);
  } else {
    _extraArtifactsResult = lots;
  }
}

void MarketModel::GetRandomOptionsArtifacts(const MarketLotList& candidates) {
  const auto lots = std::make_shared<MarketLotList>(candidates);
  // A negative limit counts as 0; cast as it is, it would turn into a huge number and let all
  // candidates through.
  const auto count = std::min<size_t>(lots->size(), static_cast<size_t>(std::max(_maxSimilarItemsCount, 0)));
  for (size_t i = 0; i < count; ++i) {
    // A shuffle that stops early: place i gets one of the lots from i to the end, so no place is
    // drawn twice. With 10 candidates and a limit of 4 it draws from 10, 9, 8 and 7 lots.
    std::swap((*lots)[i],
              (*lots)[i + static_cast<size_t>(Random::Below(static_cast<int32_t>(lots->size() - i)))]);
  }
  lots->resize(count);
  _extraArtifactsResult = lots;
}
