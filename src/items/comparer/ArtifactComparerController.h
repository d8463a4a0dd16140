#pragma once

#include "data/skills/Skills.h"
#include "framework/AbstractController.h"
#include "items/comparer/ArtifactComparerModel.h"

class InventoryBaseEvents;

/// A skill of one of two items, and how it does against the other one's.
struct ComparedSkillData : SkillData {
  enum class ComparisonResult { NotCompared, Equals, Less, Greater };

  ComparisonResult CompareResult = ComparisonResult::NotCompared;
  /// Whether the player lets it count.
  bool SkillEnabled = true;
  std::string DebugString;
};

/// Weighs all that a hero could wear: how strong it would make him, as one number. The strongest thing for
/// each place gets its crown.
class ArtifactComparerController final
    : public AbstractController<ArtifactComparerModel, ArtifactComparerEvents> {
 public:
  ArtifactComparerController(Ref<ArtifactComparerModel> model, Ref<ArtifactComparerEvents> events,
                             Ref<InventoryBaseEvents> inventoryEvents);
  ~ArtifactComparerController() override;

  /// Forgets what the last one was compared with.
  void SetTargetArtifact(const Ref<ArtifactData>& artifact);
  void SetSkillEnable(int32_t skillId, bool enabled);

  struct Comparison {
    std::vector<ComparedSkillData> Target;
    /// The same skills, position by position; empty without a candidate.
    std::vector<ComparedSkillData> Candidate;
  };
  /// The target's skills, and its candidate's. Skills that both lack are left out.
  Comparison Compare();

 private:
  class Scales;

  void HandleRun() override;
  void RecalculateArtifactsPower();
  void RecalculateTargetArtifactPowerIfNeeded();
  void HandleInventoryChanged() { Events()->InventoryChangedEvent(); }

  const Ref<InventoryBaseEvents> _inventoryEvents;
};
