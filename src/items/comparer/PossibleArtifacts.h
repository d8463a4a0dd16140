#pragma once

#include "engine/ui/LayoutElement.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"
#include "views/items/ArtifactView.h"

/// Something that could take the place of the compared item.
class PossibleArtifact final : public SelectableListElementArgs<> {
 public:
  explicit PossibleArtifact(Ref<ArtifactData> artifact) : Artifact(std::move(artifact)) {}

  const Ref<ArtifactData> Artifact;
  /// The first of a type tells its name, and how many there are.
  std::string GroupTitle;
  int GroupCount = 0;
};

class ArtifactComparerPossibleArtifactView final : public SelectableListElement<PossibleArtifact> {
 public:
  void Awake() override;

 private:
  void ApplyArgs() override;

  Authored<ArtifactView> _artifactView{"_artifactView"};
  Authored<LayoutElement> _heading{"_heading"};
  Authored<Text> _label{"_label"};
  Authored<Text> _count{"_count"};
  /// Between a type and the next.
  Authored<SceneObject> _gap{"_gap"};
};

class PossibleArtifactsList final
    : public ScrollGenericBase<RowViewsHolder<ArtifactComparerPossibleArtifactView>> {
 public:
  /// In this order, those of a type together.
  void SetArtifacts(const std::vector<Ref<ArtifactData>>& artifacts);
  void Mark(const Ref<ArtifactData>& chosen);
};
