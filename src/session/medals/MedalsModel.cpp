/*
 * Holds one player's medals, arranged for lookup by id and for lists. `SetMedals` makes one
 * `MedalData` for each group of the static data and then enters what the player holds. The index
 * and both lists share these objects, so a rank added or removed shows in all of them.
 */
#include "session/medals/MedalsModel.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "framework/Debug.h"
#include "protocol/ModMain.pb.h"

namespace {

/// The value of a key that may be new; those before keep their place.
template <class T>
T& ValueOf(std::vector<std::pair<uint32_t, T>>& entries, uint32_t key) {
  // Keys 7, 3, 7 give two entries, 7 before 3. The reference holds only until another new key is
  // added to the same vector.
  const auto found = std::ranges::find(entries, key, &std::pair<uint32_t, T>::first);
  return found == entries.end() ? entries.emplace_back(key, T()).second : found->second;
}

}  // namespace

MedalsModel::MedalsModel(Ref<UserData> owner, Ref<UserData> loggedUser, Ref<::MedalDicGroupStorage> groups)
    : OwnedModel(std::move(owner), std::move(loggedUser)), _groups(std::move(groups)) {}
MedalsModel::~MedalsModel() = default;

void MedalsModel::Dispose() {
  _groups = nullptr;
  OwnedModel::Dispose();
}

void MedalsModel::SetMedals(const Infos& held) {
  _byMedalId.clear();
  _visibleMedals.clear();
  _visibleByCategory.clear();
  for (const auto& group : _groups->MedalDicGroups()) {
    const auto medal = MedalData::Create(group);
    // Each rank's id leads to the same object: a group with the ids 11, 12 and 13 has three keys
    // and one `MedalData`.
    for (const auto& [rank, wrapper] : group->MedalsByRank()) {
      _byMedalId[wrapper->Id()] = medal;
    }
    if (group->IsVisible()) {
      ValueOf(ValueOf(_visibleMedals, group->TypeId()), group->CategoryId()).push_back(medal);
    }
  }
  for (auto& [typeId, categories] : _visibleMedals) {
    for (auto& [categoryId, medals] : categories) {
      // Equal sort orders keep their place from the static data. Sorting comes before the copy
      // into the list across types, which takes over this order.
      std::ranges::stable_sort(medals, {}, [](const auto& medal) { return medal->SortOrder(); });
      auto& all = ValueOf(_visibleByCategory, categoryId);
      all.insert(all.end(), medals.begin(), medals.end());
    }
  }
  // Comes last, since the lookup needs the finished index.
  for (const auto& info : held) {
    if (const auto medal = GetMedalData(info->medal_id())) {
      medal->AddMedalInfo(info);
    }
  }
}

Ref<MedalData> MedalsModel::FindMedalData(uint32_t medalId) const {
  const auto found = _byMedalId.find(medalId);
  return found == _byMedalId.end() ? Ref<MedalData>() : found->second;
}

Ref<MedalData> MedalsModel::GetMedalData(uint32_t medalId) const {
  auto medal = FindMedalData(medalId);
  if (!medal) {
    Debug::LogWarning("The static data has no medal {0}", medalId);
  }
  return medal;
}

bool MedalsModel::HasMedal(uint32_t medalId) const {
  return std::ranges::any_of(User()->Medals, [&](const auto& own) { return own->medal_id() == medalId; });
}

bool MedalsModel::AddMedal(const Shared<protocol::main::MedalInfo>& medal) {
  if (const auto data = GetMedalData(medal->medal_id())) {
    data->AddMedalInfo(medal);
  }
  auto& owned = User()->Medals;
  const auto known =
      std::ranges::find(owned, medal->medal_id(), [](const auto& own) { return own->medal_id(); });
  // A record that is already held is replaced, as when its time changes, and doesn't count as new.
  if (known != owned.end()) {
    *known = medal;
    return false;
  }
  owned.push_back(medal);
  return true;
}

void MedalsModel::RemoveMedal(uint32_t medalId) {
  if (const auto medal = GetMedalData(medalId)) {
    medal->RemoveMedalById(medalId);
  }
}
