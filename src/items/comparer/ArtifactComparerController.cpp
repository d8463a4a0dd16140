/*
 * Weighs items by the skills that the player has enabled and marks the strongest for each set of
 * slots. `Scales` captures the hero's skills and the weights, then writes power figures into the
 * items. Changes to the inventory, the skills or the selection rerun this for all comparable
 * items, then for a target from elsewhere, and announce the new powers last. `Compare` weighs the
 * target and the candidate afresh and turns their figures into two parallel lists.
 */
#include "items/comparer/ArtifactComparerController.h"

#include <unordered_map>
#include <unordered_set>

#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/inventory/InventoryBaseModel.h"
#include "session/inventory/InventoryEvents.h"

namespace {

int64_t AbsoluteOf(const SkillCollection& skills, int32_t id) {
  // A skill that is missing counts as 0.
  const SkillData* skill = skills.Find(id);
  return skill ? skill->AbsoluteValue : 0;
}

/// Products are cut off as single-precision numbers, as everywhere in the game.
int64_t Scaled(int64_t value, float by) { return static_cast<int64_t>(static_cast<float>(value) * by); }

}  // namespace

/// What the hero has at this moment, by which any number of items can be weighed.
class ArtifactComparerController::Scales {
 public:
  // Keeps a reference to the inventory and a snapshot of the skills, so an instance is meant for
  // one calculation and must not outlive the model.
  explicit Scales(const ArtifactComparerModel& model) : _inventory(*model.InventoryModel()) {
    const UserSkillsData& skills = model.User()->SkillsData();
    // The items' part includes what is worn now, which is why `Weigh` subtracts the worn item
    // again.
    _hero = skills.CharacterSkills() + skills.MedalSkills() + skills.ItemsSkills();
    for (const int32_t id : model.EnabledSkillIds) {
      // Only enabled skills get an entry; for the others `Weigh` arrives at a power of 0.
      _weights[id] = DictExt::GetUserSkillDic(_inventory.Dictionaries()->D(), id)->item_cmp_coeff();
    }
  }

  /// Percentages are worth what they would add to this hero, with the item in the place of what he wears
  /// there.
  void Weigh(ArtifactData& artifact) const {
    const bool isRelative = artifact.UserSkills.HasAnyRelative();
    // Only percentages depend on the worn item, so the search is skipped for items without them.
    const auto worn = isRelative ? WornInPlaceOf(artifact) : Ref<ArtifactData>();
    artifact.PowerNormalizedTotal = 0;
    for (const auto& [id, skill] : artifact.UserSkills) {
      const auto weight = _weights.find(id);
      int64_t power = 0;
      if (weight != _weights.end()) {
        power = skill.AbsoluteValue;
        if (skill.RelativeValue != 0) {
          // Say the hero has 1000, the item gives 50 and 10 %, and the worn one gives 100. The
          // total is 1000 + 50 - 100 = 950, its 10 % are 95, and the power is 50 + 95 = 145. With
          // a weight of 2 that normalizes to 290.
          const int64_t total =
              AbsoluteOf(_hero, id) + skill.AbsoluteValue - (worn ? AbsoluteOf(worn->UserSkills, id) : 0);
          power += Scaled(total * skill.RelativeValue, 0.01f);
        }
      }
      // The test for 0 also guards the iterator: a skill without a weight has a power of 0, so
      // `weight->second` is read only when the entry exists.
      const int64_t normalized = power == 0 ? 0 : Scaled(power, weight->second);
      // Written for disabled skills too, so that a figure from an earlier weighing is replaced by
      // 0.
      artifact.Power[id].AbsoluteValue = power;
      artifact.PowerNormalized[id].AbsoluteValue = normalized;
      artifact.PowerNormalizedTotal += normalized;
    }
  }

 private:
  Ref<ArtifactData> WornInPlaceOf(const ArtifactData& artifact) const {
    // The first slot with something in it decides, in the order of the dictionary. Empty slots are
    // passed over, and the result is empty if all of them are.
    for (const uint32_t slotId : artifact.ArtikulTypeDic()->possible_slots()) {
      if (const auto worn = _inventory.GetArtifactBySlotId(static_cast<int32_t>(slotId))) {
        return worn;
      }
    }
    return {};
  }

  const InventoryBaseModel& _inventory;
  SkillCollection _hero;
  /// Of the skills that count.
  std::unordered_map<int32_t, float> _weights;
};

ArtifactComparerController::ArtifactComparerController(Ref<ArtifactComparerModel> model,
                                                       Ref<ArtifactComparerEvents> events,
                                                       Ref<InventoryBaseEvents> inventoryEvents)
    : AbstractController(std::move(model), std::move(events)), _inventoryEvents(std::move(inventoryEvents)) {}
ArtifactComparerController::~ArtifactComparerController() = default;

void ArtifactComparerController::HandleRun() {
  using Self = ArtifactComparerController;
  Listen(_inventoryEvents, &InventoryBaseEvents::InventoryChangedEvent,
         {this, &Self::HandleInventoryChanged});
  Listen(_inventoryEvents, &InventoryBaseEvents::ArtifactReforgedEvent,
         {this, &Self::RecalculateArtifactsPower});
  Listen(_inventoryEvents, &InventoryBaseEvents::InitEvent, {this, &Self::RecalculateArtifactsPower});
  Listen(_inventoryEvents, &InventoryBaseEvents::NewEquipEvent, {this, &Self::RecalculateArtifactsPower});
  // The hero's skills enter into every percentage, so items change in worth even when the
  // inventory stays the same.
  Listen(Model()->User(), &UserData::UserSkillsChangedEvent, {this, &Self::RecalculateArtifactsPower});
}

void ArtifactComparerController::RecalculateArtifactsPower() {
  const auto items = Model()->InventoryModel()->GetComparableItems();
  // One snapshot serves the whole run, so all items are measured against the same hero.
  const Scales scales(*Model());
  /// By the places where it can be worn: ",1,2,".
  std::vector<std::pair<std::string, Ref<ArtifactData>>> bests;
  std::unordered_map<uint32_t, std::string> places;
  for (const auto& item : items) {
    scales.Weigh(*item);
    // The slot string is built once per type and shared by its items.
    const auto [place, isNew] = places.try_emplace(item->TypeId());
    if (isNew) {
      // Between commas, so that slot 11 isn't found to be slot 1.
      place->second = "," + item->PossibleSlotsString() + ",";
    }
    const std::string& own = place->second;
    // The first item with a new set of slots opens an entry for it and is its best for now.
    if (std::ranges::find(bests, own, &decltype(bests)::value_type::first) == bests.end()) {
      bests.emplace_back(own, item);
    }
    for (auto& [slots, best] : bests) {
      // What fits both hands is also measured against what fits only one.
      if (best->PowerNormalizedTotal < item->PowerNormalizedTotal && own.find(slots) != own.npos) {
        best = item;
      }
    }
  }
  // One item can be the best of several sets, and the set keeps it once. The pointers stay valid
  // because `items` and `bests` hold the references.
  std::unordered_set<const ArtifactData*> crowned;
  for (const auto& [slots, best] : bests) {
    crowned.insert(best.Get());
  }
  {
    // The inner block ends the batch before the target is weighed and the event is raised.
    const ArtifactData::Batch batch;
    for (const auto& item : items) {
      // Set on all items, not just the winners, so that a former best loses its mark.
      item->SetIsMostPowerful(crowned.contains(item.Get()));
    }
  }
  RecalculateTargetArtifactPowerIfNeeded();
  Events()->PowersChangedEvent();
}

void ArtifactComparerController::RecalculateTargetArtifactPowerIfNeeded() {
  const auto model = Model();
  const auto& target = model->TargetArtifact;
  // An own item from the user's slots is taken as weighed along with the inventory; any other
  // target needs its own weighing. Without a target nothing happens.
  const bool isOwn =
      target && target->SlotType == InventorySlotType::USER && target->OwnerUser == model->User();
  if (target && !isOwn) {
    Scales(*model).Weigh(*target);
  }
}

void ArtifactComparerController::SetTargetArtifact(const Ref<ArtifactData>& artifact) {
  Model()->TargetArtifact = artifact;
  // The candidate was chosen for the former target. Until a new one is set, `Compare` reports the
  // skills as not compared.
  Model()->ComparableArtifact = nullptr;
  // Comes before the event, so that listeners find current figures.
  RecalculateTargetArtifactPowerIfNeeded();
  Events()->TargetArtifactChangedEvent();
}

void ArtifactComparerController::SetSkillEnable(int32_t skillId, bool enabled) {
  if (enabled) {
    Model()->EnabledSkillIds.insert(skillId);
  } else {
    Model()->EnabledSkillIds.erase(skillId);
  }
  // Has to follow the change of the set, from which `Scales` reads its weights.
  RecalculateArtifactsPower();
  Events()->SelectedSkillsChangedEvent();
}

// Needs a target; the candidate may be null.
ArtifactComparerController::Comparison ArtifactComparerController::Compare() {
  using enum ComparedSkillData::ComparisonResult;
  const auto model = Model();
  const auto& target = model->TargetArtifact;
  const auto& candidate = model->ComparableArtifact;
  if (candidate) {
    // Both are weighed on the same scales, so their figures can be compared directly.
    const Scales scales(*model);
    scales.Weigh(*target);
    scales.Weigh(*candidate);
  }
  Comparison comparison;
  for (const auto& [id, skill] : target->UserSkills) {
    const bool isEnabled = model->EnabledSkillIds.contains(id);
    const SkillData* found = candidate ? candidate->UserSkills.Find(id) : nullptr;
    // A skill that the candidate lacks becomes a zero entry with the same id, which keeps the two
    // lists in step.
    const SkillData other = found ? *found : SkillData{.Id = id};
    if (skill.IsZero() && other.IsZero()) {
      continue;
    }
    if (!candidate) {
      comparison.Target.push_back({skill, NotCompared, isEnabled, {}});
      continue;
    }
    // Compares the weighted figures, not the displayed values. A disabled skill has 0 on both
    // sides and so comes out as equal.
    const int64_t mine = AbsoluteOf(target->PowerNormalized, id);
    const int64_t others = AbsoluteOf(candidate->PowerNormalized, id);
    const auto add = [&](std::vector<ComparedSkillData>& list, const SkillData& data, int64_t a, int64_t b) {
      list.push_back({data,
                      a > b   ? Greater
                      : a < b ? Less
                              : Equals,
                      isEnabled, model->DebugMode ? "(" + std::to_string(a) + ")" : ""});
    };
    // The figures change places in the second call: 290 against 200 gives `Greater` for the target
    // and `Less` for the candidate.
    add(comparison.Target, skill, mine, others);
    add(comparison.Candidate, other, others, mine);
  }
  return comparison;
}
