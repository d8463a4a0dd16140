/*
 * Holds what the workshop window shows: recipes, the player's mastery and the places for work. The
 * rows of the places are sorted once, in the constructor, while their records are replaced as a
 * whole by `SetCraftSlots`. That call also notes the moment, and `TimeLeft` subtracts what has
 * passed since, so no timer has to count down. Recipes go through `ChangeScheme`, which joins each
 * record with static data that `GetSchemeInfo` caches.
 */
#include "session/craft/CraftModel.h"

#include <algorithm>
#include <cmath>

#include "data/items/ArtikulData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModCraft.pb.h"

using protocol::craft::UserCraftSlotInfo;
using protocol::craft::UserScheme;

namespace {

/// The account's place, which has the highest number, then those that ask for the least.
std::vector<CraftModel::SlotRow> SortedSlots(const Dicts& dicts) {
  std::vector<CraftModel::SlotRow> rows;
  for (const auto& row : dicts->craft_slots()) {
    rows.push_back(PartOf(dicts, row));
  }
  std::ranges::stable_sort(rows, {}, [](const auto& row) { return row->requirement_id(); });
  // With places 1, 2 and 3 asking for requirements 30, 10 and 20, the sort gives 2, 3, 1, and the
  // rotation then brings 3 to the front: 3, 2, 1. An empty table has no highest place and skips
  // the rotation.
  const auto last = std::ranges::max_element(rows, {}, [](const auto& row) { return row->slot_id(); });
  if (last != rows.end()) {
    std::rotate(rows.begin(), last, last + 1);
  }
  return rows;
}

}  // namespace

CraftModel::CraftModel(Ref<UserData> user, Ref<const IDictProvider> provider)
    : AbstractModel(std::move(user)),
      _provider(std::move(provider)),
      _allCraftSlots(SortedSlots(_provider->D())) {}
CraftModel::~CraftModel() = default;

// Adding through `ChangeScheme` leaves out records with a quantity of 0 and recipes without a
// product, so the sort below can rely on `Artikul`. Of two records with the same id the later one
// counts. Recipes of equal quality keep the order in which they came.
void CraftModel::PopulateSchemes(const std::vector<Shared<UserScheme>>& schemes) {
  _craftSchemes.clear();
  for (const auto& scheme : schemes) {
    ChangeScheme(scheme);
  }
  std::ranges::stable_sort(_craftSchemes, std::greater(),
                           [](const auto& data) { return data->Info->Artikul->ArtikulDic()->quality_id(); });
}

void CraftModel::ChangeScheme(const Shared<UserScheme>& scheme) {
  const auto info = GetSchemeInfo(scheme->scheme_id());
  if (scheme->quantity() == 0 || !info->Artikul) {
    RemoveScheme(scheme->scheme_id());
    return;
  }
  const auto data = Make<CraftSchemeData>(scheme, info);
  // A known recipe gets a new object at its old position, so a change doesn't move it in the list.
  const auto found = std::ranges::find(_craftSchemes, scheme->scheme_id(), &CraftSchemeData::SchemeId);
  if (found == _craftSchemes.end()) {
    _craftSchemes.push_back(data);
  } else {
    *found = data;
  }
}

void CraftModel::RemoveScheme(uint32_t schemeId) {
  std::erase_if(_craftSchemes, [&](const auto& data) { return data->SchemeId() == schemeId; });
}

Ref<CraftModel::CraftSchemeInfo> CraftModel::GetSchemeInfo(uint32_t schemeId) const {
  // An unknown id is cached too, as an info whose `Dic` is empty.
  auto& info = _schemeInfos[schemeId];
  if (!info) {
    info = Make<CraftSchemeInfo>(*_provider, schemeId);
  }
  return info;
}

void CraftModel::SetProfession(Shared<const protocol::craft::UserProfession> profession) {
  _profession = std::move(profession);
  _professionDic = DictExt::GetProfessionDic(_provider->D(), _profession->profession_id());
}

void CraftModel::SetCraftSlots(std::vector<SlotInfo> slots) {
  _slotInfos = std::move(slots);
  for (const auto& slot : _slotInfos) {
    _expirationTimes[slot->slot_id()] = slot->expiration_time();
  }
  // The told times count from here, so this has to be set together with the records. The steady
  // clock ignores changes of the system time.
  _originTime = std::chrono::steady_clock::now();
}

CraftModel::SlotInfo CraftModel::FindSlotInfo(uint32_t slotId) const {
  const auto found = std::ranges::find(_slotInfos, slotId, [](const auto& slot) { return slot->slot_id(); });
  return found == _slotInfos.end() ? SlotInfo() : *found;
}

uint64_t CraftModel::TimeLeft(uint64_t told) const {
  const auto passed = std::chrono::steady_clock::now() - _originTime;
  // The minimum keeps the unsigned subtraction from wrapping: of 5000 told, 3000 are left after
  // 2000 ms and 0 after 7000 ms.
  return told - std::min(told, static_cast<uint64_t>(
                                   std::chrono::milliseconds(passed / std::chrono::milliseconds(1)).count()));
}

bool CraftModel::IsExpired(uint32_t slotId) const {
  const auto told = _expirationTimes.find(slotId);
  // A told time of 0 never counts as run out, nor does a place that was never told of.
  return told != _expirationTimes.end() && told->second > 0 && TimeLeft(told->second) == 0;
}

double CraftModel::SpeedupPrice(const UserCraftSlotInfo& slot) const {
  // The server reckons in single precision too.
  const auto rate = static_cast<float>(DictExt::GetDoubleParameter(_provider->D(), "speedup_rate"));
  // Each begun step of `rate` costs one, and an exact multiple costs one more: at a rate of 60000,
  // 90000 ms left cost 2 and 120000 ms cost 3. A rate of 0 or less gives 0 without dividing.
  return rate > 0 ? std::floor(static_cast<float>(TimeLeft(slot.craft_time_remain())) / rate) + 1 : 0;
}

void CraftModel::Dispose() {
  _craftSchemes.clear();
  _schemeInfos.clear();
  AbstractModel::Dispose();
}

// Both checks read the time as the record told it, not `TimeLeft`, so work that ends meanwhile
// counts as completed only with a new record.
bool CraftSlotExt::IsFilled(const UserCraftSlotInfo& slot) {
  return slot.craft_time_remain() > 0 || slot.artifacts_info_size() > 0;
}
bool CraftSlotExt::IsCompleted(const UserCraftSlotInfo& slot) {
  return slot.craft_time_remain() == 0 && slot.artifacts_info_size() > 0;
}
