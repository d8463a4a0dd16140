/*
 * Declares the three orders of the store and the control that offers them. Each order compares two
 * items, negative meaning that the first one goes ahead, and names itself with a localized title.
 */
#pragma once

#include "items/auction/AuchanModel.h"
#include "ui/filters/SortControlView.h"

/// The orders of the auction store. Of equal prices the better item comes first.
namespace AuchanArtifactComparers {

using Comparer = AbstractGameDataComparer<AuchanArtifactData>;

class ByCost final : public Comparer {
 public:
  int Compare(const AuchanArtifactData& a, const AuchanArtifactData& b) const override;
  std::string Title() const override;
};

class ByQuality final : public Comparer {
 public:
  int Compare(const AuchanArtifactData& a, const AuchanArtifactData& b) const override;
  std::string Title() const override;
};

class ByDiscount final : public Comparer {
 public:
  int Compare(const AuchanArtifactData& a, const AuchanArtifactData& b) const override;
  std::string Title() const override;
};

}  // namespace AuchanArtifactComparers

// Supplies only the list of orders; the rest comes from the base control.
class AuchanSortingFilter final : public AbstractSortControlView<AuchanArtifactData> {
  std::vector<Ref<Comparer>> GetComparers() override;
};
