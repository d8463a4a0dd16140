/*
 * Keeps the season's dolls, what the shown one wears, and the spells of those dolls for which they
 * have been told. The dolls and the keys of the slot map are fixed on construction, so later
 * updates fill known places and add no new ones. The controller writes here, and the view reads
 * after an event.
 */
#include "clans/squads/ClassModel.h"

#include <algorithm>

#include "data/caches/ArtifactCache.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "data/items/ArtifactData.h"
#include "data/player/ProtoCastExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicColossusExt.h"
#include "data/SharedRecords.h"
#include "protocol/Common.pb.h"
#include "protocol/DicColossus.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSchool.pb.h"

ClassModel::ClassModel(Ref<UserData> user, Ref<::WorldAxisModel> worldAxisModel, Ref<IUserInfoWrapper> users,
                       Ref<ArtifactCache> artifacts, Ref<UserData> golem)
    : AbstractModel(std::move(user)),
      _worldAxisModel(std::move(worldAxisModel)),
      _cache(std::move(artifacts)),
      _golem(std::move(golem)) {
  for (const auto& doll : _worldAxisModel->AvaliableDolls) {
    // The user info is copied, so the cache gets a record apart from the season's.
    _dolls.push_back(
        {.UserData = users->GetData(std::make_shared<protocol::UserInfo>(doll->user_info())), .Dic = doll});
  }
  // Gives the slot map its keys; without them SetArtifact would ignore every slot.
  ClearArtifacts();
}
ClassModel::~ClassModel() = default;

// The pointer leads into the vector, which no longer grows after construction, so it holds as long
// as the model does.
ClassModel::DollData* ClassModel::FindDoll(uint64_t dollId) {
  const auto found =
      std::ranges::find(_dolls, dollId, [](const auto& doll) { return doll.UserData->UserId(); });
  return found == _dolls.end() ? nullptr : &*found;
}

std::vector<SubFilterListElement::SubFilterData> ClassModel::SubFilterData() const {
  std::vector<SubFilterListElement::SubFilterData> filters;
  for (const auto& doll : _dolls) {
    // Data has to be exactly a uint64_t, since the view reads it back with any_cast.
    filters.push_back({.IconAssetId = DollInfoDicExt::GetFilterIcon(*doll.Dic),
                       .Label = DollInfoDicExt::GetTitle(*doll.Dic),
                       .Data = doll.UserData->UserId()});
  }
  return filters;
}

void ClassModel::ClearArtifacts() {
  using enum EquipmentSlotIds;
  // Places are emptied, not erased, so the view also hears of those with nothing in them.
  for (const auto slot : {RIGHT_HAND, LEFT_HAND, ARMOR, RING, AMULET, RELIC, TALISMAN, PET, SIGN_OF_STRENGTH,
                          VESTMENT, SCABBARD, TROPHY}) {
    _artifacts[static_cast<int32_t>(slot)] = {};
  }
}

void ClassModel::SetArtifact(int32_t slotId, const Shared<protocol::ArtifactInfo>& info) {
  const auto place = _artifacts.find(slotId);
  if (place == _artifacts.end()) {
    return;
  }
  // Emptied first, so a change without an item leaves the slot bare.
  place->second = {};
  if (info) {
    const auto artifact = _cache->GetArtifact(info, _golem);
    artifact->SlotType = InventorySlotType::USER;
    // The unequip action later reads this slot off the item.
    artifact->SetSlotId(slotId);
    place->second = artifact;
  }
}

void ClassModel::SetSkills(DollData& doll, const protocol::main::ProtoGetUserSkillsAns& answer) {
  doll.UserData->SetRawUserSkills(ProtoGetUserSkillsAnsExt::ToSkillChangedEvt(answer));
  // Computed from the raw skills set just above, so the order matters.
  doll.Skills = UserSkillUtils::GetUserSkills(doll.UserData->SkillsData().TotalAbsoluteSkills());
  doll.IsDirty = false;
}

const ClassModel::Spells* ClassModel::SpellsOf(uint64_t dollId) const {
  const auto found = _spells.find(dollId);
  // A doll told to have no spells gets an empty list here, not null, and so isn't asked about
  // again.
  return found == _spells.end() ? nullptr : &found->second;
}

void ClassModel::PopulateSpells(const Shared<protocol::school::ProtoGetSchoolInfoAns>& answer,
                                uint64_t dollId) {
  Spells& spells = _spells[dollId];
  // A second answer for the same doll replaces the first instead of adding to it.
  spells.clear();
  for (const auto& spell : ShareRecords(answer, *answer->mutable_spells())) {
    spells.push_back(Make<SchoolSpellData>(spell, Dict()));
  }
}
