#pragma once

#include <vector>

#include "engine/ui/ScrollGrid.h"

class ArtifactData;

/// Items that wait to be taken, as many as there are:
///
///     <RewardStorageScrollView field="_scrollView" grow="1" height="0" spacing="12">
///       <Template field="_cell"><ItemView size="94"/></Template>
///     </RewardStorageScrollView>
class RewardStorageScrollView final : public ScrollGrid {
 public:
  using Items = std::vector<Ref<ArtifactData>>;

  /// Others than before are shown from the first one on.
  void SetItems(Items items);

 private:
  Ref<CellHolder> CreateCellHolder() override;
  void UpdateCellHolder(CellHolder& cell) override;

  Items _items;
};
