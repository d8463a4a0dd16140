/*
 * Fills the scrolling list of possible artifacts. SetArtifacts wraps each item and gives the first
 * of every run of one type the type's name and the run's length; ApplyArgs shows a heading
 * wherever a name is set.
 */
#include "items/comparer/PossibleArtifacts.h"

#include <algorithm>

#include "data/rows/DicItemsExt.h"
#include "engine/text/CultureInfo.h"
#include "protocol/DicItems.pb.h"

void ArtifactComparerPossibleArtifactView::Awake() {
  _artifactView->SetArgs({.ViewOptions = ArtifactViewOptions::EnableIsEquippedIcon});
}

void ArtifactComparerPossibleArtifactView::ApplyArgs() {
  const PossibleArtifact& possible = *Args();
  _artifactView->SetData(possible.Artifact);
  const bool isFirst = !possible.GroupTitle.empty();
  _heading->GetObject().SetActive(isFirst);
  // No gap above the very first group.
  _gap->SetActive(isFirst && possible.index > 0);
  if (isFirst) {
    _label->SetText(CultureInfo::Current().ToUpper(possible.GroupTitle));
    _count->SetText(std::to_string(possible.GroupCount));
    // It may reach over the next of its type, but not over the next type's name.
    _heading->SetIgnoresLayout(possible.GroupCount > 1);
  }
}

void PossibleArtifactsList::SetArtifacts(const std::vector<Ref<ArtifactData>>& artifacts) {
  const auto shown = [](const auto& possible) { return possible->Artifact; };
  // The same items in the same order keep their entries, and with them their selection.
  if (std::ranges::equal(Data(), artifacts, {}, shown)) {
    return;
  }
  std::vector<Ref<PossibleArtifact>> items;
  Ref<PossibleArtifact> first;
  for (const auto& artifact : artifacts) {
    const auto& possible = items.emplace_back(Make<PossibleArtifact>(artifact));
    possible->index = static_cast<int>(items.size()) - 1;
    // Compares with the first of the current run only, so types must come in blocks: A, A, B gives
    // counts 2, 0 and 1.
    if (!first || first->Artifact->TypeId() != artifact->TypeId()) {
      first = possible;
      first->GroupTitle = ArtikulTypeDicExt::GetTitle(*artifact->ArtikulTypeDic());
    }
    ++first->GroupCount;
  }
  SetItems(items);
}

void PossibleArtifactsList::Mark(const Ref<ArtifactData>& chosen) {
  for (const auto& possible : Data()) {
    // With nothing chosen, this deselects all.
    possible->SetSelected(chosen && possible->Artifact == chosen);
  }
}

COMPONENT(ArtifactComparerPossibleArtifactView);
COMPONENT(PossibleArtifactsList);
