/*
 * Sorts the offers of the store by price, by quality or by discount. Each order builds a tuple key
 * from the small helpers, and Order compares two keys part by part, so a later part counts only
 * when the earlier ones are equal. The last file lines hand the three orders to the sort control.
 */
#include "items/auction/AuchanArtifactComparers.h"

#include <tuple>

#include "framework/locale/GameLocalization.h"

using GameLocalization::GetValue;

namespace {

/// The dearer one first, so the amount counts backwards.
auto PriceOf(const AuchanArtifactData& item) { return std::tuple(item.CurrencyRank(), -item.Amount()); }
// Widened before the minus: an unsigned 3 would wrap to 4294967293 while 0 stayed 0, and the
// lowest quality would come first.
auto QualityOf(const AuchanArtifactData& item) { return std::tuple(-static_cast<int64_t>(item.Quality())); }
// Ends each key, so two different offers never compare as equal and their places don't depend on
// the sort.
auto IdOf(const AuchanArtifactData& item) { return std::tuple(item.ArtifactId()); }

// Needs only operator< of the key; keys where neither is less give 0.
template <class Key>
int Order(const Key& a, const Key& b) {
  return a < b ? -1 : b < a ? 1 : 0;
}

}  // namespace

namespace AuchanArtifactComparers {

int ByCost::Compare(const AuchanArtifactData& a, const AuchanArtifactData& b) const {
  const auto key = [](const auto& item) {
    return std::tuple_cat(PriceOf(item), QualityOf(item), IdOf(item));
  };
  return Order(key(a), key(b));
}
std::string ByCost::Title() const { return GetValue("AUCHAN/BY_PRICE"); }

int ByQuality::Compare(const AuchanArtifactData& a, const AuchanArtifactData& b) const {
  const auto key = [](const auto& item) {
    return std::tuple_cat(QualityOf(item), PriceOf(item), IdOf(item));
  };
  return Order(key(a), key(b));
}
std::string ByQuality::Title() const { return GetValue("AUCHAN/BY_QUALITY"); }

int ByDiscount::Compare(const AuchanArtifactData& a, const AuchanArtifactData& b) const {
  const auto key = [](const auto& item) {
    // False sorts before true, so the negation puts discounted items first.
    return std::tuple_cat(std::tuple(!item.IsDiscounted()), PriceOf(item), IdOf(item));
  };
  return Order(key(a), key(b));
}
std::string ByDiscount::Title() const { return GetValue("AUCHAN/BY_DISCOUNT"); }

}  // namespace AuchanArtifactComparers

std::vector<Ref<AuchanSortingFilter::Comparer>> AuchanSortingFilter::GetComparers() {
  return {Make<AuchanArtifactComparers::ByCost>(), Make<AuchanArtifactComparers::ByQuality>(),
          Make<AuchanArtifactComparers::ByDiscount>()};
}

COMPONENT(AuchanSortingFilter);
