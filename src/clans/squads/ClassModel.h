#pragma once

#include <map>

#include "data/skills/Skills.h"
#include "session/school/SchoolSpellData.h"
#include "session/season/WorldAxisModel.h"
#include "ui/filters/FilterListElement.h"
#include "views/players/EquipmentView.h"

class ArtifactCache;
class IUserInfoWrapper;
namespace protocol::main {
class ProtoGetUserSkillsAns;
class UserArtifact;
}  // namespace protocol::main
namespace protocol::school {
class ProtoGetSchoolInfoAns;
}

/// The classes in which the player may fight for the colossi. Each is a doll, which he dresses.
class ClassModel final : public AbstractModel {
 public:
  using Doll = ::WorldAxisModel::Doll;
  using Spells = std::vector<Ref<SchoolSpellData>>;
  struct DollData {
    Ref<::UserData> UserData;
    Doll Dic;
    SkillCollection Skills;
    /// It may wear something else than when its skills were told.
    bool IsDirty = true;
  };

  /// `golem`: to whom belongs what the dolls wear; none without one.
  ClassModel(Ref<UserData> user, Ref<::WorldAxisModel> worldAxisModel, Ref<IUserInfoWrapper> users,
             Ref<ArtifactCache> artifacts, Ref<UserData> golem);
  ~ClassModel() override;

  const Dicts& Dict() const { return _worldAxisModel->Dict(); }
  const Ref<::WorldAxisModel>& WorldAxisModel() const { return _worldAxisModel; }
  const std::vector<DollData>& Dolls() const { return _dolls; }
  /// Null for an unknown one.
  DollData* FindDoll(uint64_t dollId);
  std::vector<SubFilterListElement::SubFilterData> SubFilterData() const;

  /// The one that is shown; 0 for none.
  uint64_t ShownDollId = 0;
  /// What it wears, with all its places.
  const BaseEquipmentView::Artifacts& ArtifactsBySlotId() const { return _artifacts; }
  void ClearArtifacts();
  void SetArtifact(int32_t slotId, const Shared<protocol::ArtifactInfo>& artifact);

  void SetSkills(DollData& doll, const protocol::main::ProtoGetUserSkillsAns& answer);

  /// Null before the server has told them.
  const Spells* SpellsOf(uint64_t dollId) const;
  void PopulateSpells(const Shared<protocol::school::ProtoGetSchoolInfoAns>& answer, uint64_t dollId);

 private:
  const Ref<::WorldAxisModel> _worldAxisModel;
  const Ref<ArtifactCache> _cache;
  const Ref<UserData> _golem;
  std::vector<DollData> _dolls;
  BaseEquipmentView::Artifacts _artifacts;
  std::map<uint64_t, Spells> _spells;
};

class ClassEvents final : public AbstractMVCEvents {
 public:
  explicit ClassEvents(Ref<::WorldAxisEvents> worldAxisEvents)
      : WorldAxisEvents(std::move(worldAxisEvents)) {}

  const Ref<::WorldAxisEvents> WorldAxisEvents;

  /// Of the doll that is shown.
  Event<> SlotsChangedEvent;
  /// With the doll's id.
  Event<uint64_t> DollSpellsRequestedEvent;
  Event<uint64_t> DollSkillsRequestedEvent;
};
