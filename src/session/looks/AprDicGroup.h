#pragma once

#include <map>
#include <vector>

#include "data/tables/DictWrappers.h"

namespace protocol::dic {
class MedalCategoryDic;
}

namespace aprs {

/// The medals that bring one look: the ranks of a collection, or a single medal.
class AprDicGroup final : public Object {
 public:
  ~AprDicGroup() override;

  /// The lowest rank first. Never empty.
  const std::map<uint32_t, Ref<MedalDicWrapper>>& MedalsByCollectionRank() const { return _medals; }
  /// Throws for a medal of another group.
  const Ref<MedalDicWrapper>& GetMedalDicById(uint32_t medalId) const;
  /// 0 for a medal that belongs to no collection.
  uint32_t CollectionId() const { return _collectionId; }
  uint32_t CategoryId() const;
  /// Whether players see it in their list.
  bool IsVisible() const;

  /// False for a second medal of the same rank, which is left out with a warning.
  bool AddMedal(const Ref<MedalDicWrapper>& medal, Row<protocol::dic::MedalCategoryDic> category);

 private:
  std::map<uint32_t, Ref<MedalDicWrapper>> _medals;
  Row<protocol::dic::MedalCategoryDic> _category;
  uint32_t _collectionId = 0;
};

/// All looks that the static data has.
class AprDicGroupStorage final : public Object {
 public:
  explicit AprDicGroupStorage(const IDictProvider& dictionaries) { Collect(dictionaries); }

  /// In the order of the table of medals.
  const std::vector<Ref<AprDicGroup>>& AprDicGroups() const { return _groups; }
  const std::map<uint32_t, Ref<AprDicGroup>>& AprDicGroupsByMedalId() const { return _groupsByMedalId; }
  /// The medals with a look that are sold for less than usual.
  const std::vector<Ref<MedalDicWrapper>>& MedalsWhitDiscount() const { return _medalsWhitDiscount; }

  /// Reads the tables, in place of what was read before.
  void Collect(const IDictProvider& dictionaries);

 private:
  std::vector<Ref<AprDicGroup>> _groups;
  std::map<uint32_t, Ref<AprDicGroup>> _groupsByMedalId;
  std::vector<Ref<MedalDicWrapper>> _medalsWhitDiscount;
};

}  // namespace aprs
