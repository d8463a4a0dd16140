/*
 * Keeps an owned item in step with its record. SetArtifactInfo takes a record, derives the skills,
 * modifiers and remaining lifetime from it, and then raises the change event; most getters read
 * the record directly. Setters pass their events through Raise, which calls the listeners at once
 * or, while a Batch lives, stores the change in one list shared by all items. The last Batch to
 * end empties that list.
 */
#include "data/items/ArtifactData.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "engine/EnumNames.h"
#include "engine/Log.h"
#include "engine/Rounding.h"
#include "engine/text/CultureInfo.h"
#include "framework/Collections.h"
#include "framework/cost/MoneyUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/Names.h"
#include "ui/IGuideTarget.h"

using namespace protocol::consts;
using protocol::ResourceSet;

namespace {

// A change is an item and a pointer to one of its event members. The Ref keeps the item alive
// until its event is raised.
struct BatchState {
  using Change = std::pair<Ref<ArtifactData>, Event<> ArtifactData::*>;
  int depth = 0;
  std::vector<Change> changes;
};
BatchState& CurrentBatch() {
  static BatchState batch;
  return batch;
}

}  // namespace

ArtifactData::Batch::Batch() { ++CurrentBatch().depth; }
ArtifactData::Batch::~Batch() {
  // Batches can nest: with two open, the end of the inner one takes the depth from 2 to 1 and
  // raises nothing; the outer one reaches 0 and raises all.
  if (--CurrentBatch().depth > 0) {
    return;
  }
  // The list is taken out before the first listener runs. The depth is 0 by now, so a change made
  // by a listener is raised at once, and a batch it opens fills a new list instead of the one in
  // this loop.
  for (const auto& [artifact, event] : std::exchange(CurrentBatch().changes, {})) {
    // Guarded one by one, so that a listener that throws neither stops the events after it nor
    // lets an exception leave the destructor.
    Guarded([&] { ((*artifact).*event)(); });
  }
}

void ArtifactData::Raise(Event<> ArtifactData::*changed) {
  BatchState& batch = CurrentBatch();
  if (batch.depth == 0) {
    (this->*changed)();
    return;
  }
  const auto isSame = [&](const BatchState::Change& change) {
    return change.first == this && change.second == changed;
  };
  // An event without listeners at this moment isn't stored, so one who subscribes later in the
  // batch isn't told of this change. The same event of the same item is stored once, at its first
  // place: fresh set to true and back to false still gives one event.
  if (!(this->*changed).IsEmpty() && std::none_of(batch.changes.rbegin(), batch.changes.rend(), isSame)) {
    batch.changes.emplace_back(this, changed);
  }
}

// The countdown exists from the start and is only ever reset, not replaced, so a view may hold on
// to it.
ArtifactData::ArtifactData() : _lifeDurationTime(Make<BackTime>(0.0f)) {}
ArtifactData::~ArtifactData() = default;

Ref<ArtifactData> ArtifactData::Create(Shared<protocol::ArtifactInfo> artifactInfo, Ref<UserData> loggedUser,
                                       const IDictProvider& provider) {
  // The id is read here, before the record is moved away below.
  auto artifact = ArtikulData::Create<ArtifactData>(artifactInfo->artikul_id(), provider);
  artifact->LoggedUser = std::move(loggedUser);
  artifact->SetArtifactInfo(std::move(artifactInfo));
  return artifact;
}

Ref<ArtifactData> ArtifactData::CreateEmpty() { return Make<ArtifactData>(); }

void ArtifactData::SetArtifactInfo(Shared<protocol::ArtifactInfo> value) {
  _artifactInfo = std::move(value);
  if (_artifactInfo) {
    UpdateSkills();
    UpdateLifetime();
  }
  // Comes after the updates, so that listeners already see the new skills and lifetime. It is
  // raised for an empty record too, which leaves the derived values as they were.
  Raise(&ArtifactData::ArtifactInfoChangedEvent);
}

void ArtifactData::UpdateSkills() {
  const Dicts dicts = CurrentDicts();
  if (!dicts) {
    return;
  }
  // Starts anew from the record, so that repeated calls don't add the modifiers up.
  UserSkills = SkillCollection(_artifactInfo->skills().user_skills());
  google::protobuf::RepeatedPtrField<protocol::SpellModifierInfo> records;
  for (const uint32_t modifierId : _artifactInfo->modifiers()) {
    auto& record = *records.Add();
    record.set_modifier_id(modifierId);
    record.set_artikul_id(_artifactInfo->artikul_id());
    if (const auto modifier = DictExt::GetModifier(dicts, modifierId)) {
      // Only the relative part counts here. An id that the tables lack adds nothing to the skills,
      // but its record still goes to ParseModifiers.
      UserSkills = UserSkills + SkillCollection(modifier->user_skills()).GetRelative();
    }
  }
  _modifiers = ModifierData::ParseModifiers(dicts, records);
}

void ArtifactData::UpdateLifetime() {
  // With 3600 seconds in two records in a row, the countdown runs on; a following 1800 starts it
  // again from there. An item that isn't temporary is set to 0 each time.
  const auto seconds = IsTemp() ? static_cast<float>(ArtSkill(ART_SKILL_LIFE_DURATION)) : 0;
  // A record that says the same as the last one was made when that was.
  if (!IsTemp() || seconds != _lifeDurationTime->OriginalValue()) {
    _lifeDurationTime->SetBacktime(seconds);
  }
}

uint64_t ArtifactData::ArtifactId() const { return _artifactInfo ? _artifactInfo->art_id() : 0; }

double ArtifactData::ArtSkill(int skill) const {
  return _artifactInfo ? ValueAt(_artifactInfo->skills().art_skills(), skill) : 0;
}

int32_t ArtifactData::GetArtSkillValue(int skill) const { return ToWhole<int32_t>(ArtSkill(skill)); }

// Needs a record, and changes it in place without an event or an update of the derived values. The
// list grows if it must but never shrinks: with 3 entries, skill 5 makes it 6 long, with 0 at 3
// and 4.
void ArtifactData::SetArtSkillValue(int skill, int64_t value) {
  auto& skills = *_artifactInfo->mutable_skills()->mutable_art_skills();
  skills.Resize(std::max(skills.size(), skill + 1), 0);
  skills.Set(skill, static_cast<double>(value));
}

int32_t ArtifactData::StackLimit() const { return GetArtSkillValue(ART_SKILL_STACK_LIMIT); }
int32_t ArtifactData::CurrentDurability() const { return GetArtSkillValue(ART_SKILL_CURRENT_DURABILITY); }
int32_t ArtifactData::MaxDurability() const { return GetArtSkillValue(ART_SKILL_MAX_DURABILITY); }
int32_t ArtifactData::MinLevel() const { return GetArtSkillValue(ART_SKILL_MIN_LEVEL); }

int32_t ArtifactData::Cult() const { return ArtikulDic()->cult_id(); }
int32_t ArtifactData::Rank() const { return ArtikulDic()->rank_id(); }
std::string ArtifactData::TitleToLower() const { return CultureInfo::Current().ToLower(Title()); }

bool ArtifactData::IsRestorable() const {
  // Without a record both values are 0, so the answer is false.
  return CurrentDurability() <= 0 && GetArtSkillValue(ART_SKILL_BREAKDOWN_TTL) > 0;
}

bool ArtifactData::IsForgeable() const { return ArtikulDic()->regenable() && !IsRestorable(); }

bool ArtifactData::IsTempWithCriticalLifetime() const {
  const Dicts dicts = CurrentDicts();
  // The parameter is in milliseconds, the countdown in seconds: 60000 means less than 60 seconds
  // left. If the limit is above 0, an expired item counts as critical too.
  return IsTemp() && dicts &&
         _lifeDurationTime->Backtime() < DictExt::GetIntParameter(dicts, "temp_item_critical_ttl") / 1000.0f;
}

bool ArtifactData::IsTempWithExpiredLifetime() const {
  return IsTemp() && _lifeDurationTime->Backtime() <= 0;
}

ResourceSet ArtifactData::Price() const {
  return MoneyUtils::ExtractArtifactCost(_artifactInfo->skills().art_skills());
}

const ResourceSet& ArtifactData::SellPrice() const {
  // The default instance lives as long as the program, so a reference can be returned without a
  // record as well.
  return _artifactInfo ? _artifactInfo->sell_price() : ResourceSet::default_instance();
}

void ArtifactData::SetSellPrice(const ResourceSet& value) { *_artifactInfo->mutable_sell_price() = value; }

std::vector<ModifierData> ArtifactData::SpellsModifierData() const {
  std::vector<ModifierData> modifiers;
  // Reads backwards: spells A, B, C come out as C, B, A. Together with CommonModifierData this
  // splits the modifiers in two by whether they have a spell id.
  std::copy_if(_modifiers.rbegin(), _modifiers.rend(), std::back_inserter(modifiers),
               [](const ModifierData& modifier) { return modifier.SpellId() != 0; });
  return modifiers;
}

std::vector<ModifierData> ArtifactData::CommonModifierData() const {
  std::vector<ModifierData> modifiers;
  std::copy_if(_modifiers.rbegin(), _modifiers.rend(), std::back_inserter(modifiers),
               [](const ModifierData& modifier) { return modifier.SpellId() == 0; });
  return modifiers;
}

bool ArtifactData::IsGuideTarget(IGuideTarget& target) const {
  return target.CheckParams({ArtikulId(), TypeId()});
}

std::string ArtifactData::ToString() const {
  // An empty place has no kind, and Title() would need one.
  return fmt::format("ArtifactData[id: {}, Name: {}, SlotId: {}, SlotType: {}]", ArtifactId(),
                     Artikul() ? Title() : "", _slotId, protocol::ProgramName(EnumName(SlotType)));
}
