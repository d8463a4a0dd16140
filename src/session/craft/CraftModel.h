#pragma once

#include <chrono>
#include <map>
#include <vector>

#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "session/craft/CraftSchemeData.h"

namespace protocol::craft {
class UserCraftSlotInfo;
class UserProfession;
}  // namespace protocol::craft
namespace protocol::dic {
class CraftSlotDic;
class ProfessionDic;
}  // namespace protocol::dic

class CraftEvents final : public AbstractMVCEvents {
 public:
  Event<> ProfessionRequestedEvent;
  Event<> SchemesRequestedEvent;
  Event<> CraftSlotsRequestedEvent;
  /// One recipe was added, used or removed.
  Event<> SchemeChangedEvent;
};

/// The workshop while its window is open: recipes, the places where things are made, and the player's
/// mastery.
class CraftModel final : public AbstractModel {
 public:
  using CraftSchemeInfo = CraftSchemeData::CraftSchemeInfo;
  using SlotInfo = Shared<protocol::craft::UserCraftSlotInfo>;
  using SlotRow = Row<protocol::dic::CraftSlotDic>;

  CraftModel(Ref<UserData> user, Ref<const IDictProvider> provider);
  ~CraftModel() override;

  // Recipes, those for the best things first.

  const std::vector<Ref<CraftSchemeData>>& CraftSchemes() const { return _craftSchemes; }
  void PopulateSchemes(const std::vector<Shared<protocol::craft::UserScheme>>& schemes);
  /// A new record of one; with a quantity of 0 it is gone.
  void ChangeScheme(const Shared<protocol::craft::UserScheme>& scheme);
  void RemoveScheme(uint32_t schemeId);
  /// The same object for each call.
  Ref<CraftSchemeInfo> GetSchemeInfo(uint32_t schemeId) const;

  // Mastery.

  void SetProfession(Shared<const protocol::craft::UserProfession> profession);
  /// Empty until it is known.
  const Shared<const protocol::craft::UserProfession>& Profession() const { return _profession; }
  const Row<protocol::dic::ProfessionDic>& ProfessionDic() const { return _professionDic; }

  // Places.

  /// All there are, in the order in which they are shown. The first one belongs to an account.
  const std::vector<SlotRow>& AllCraftSlots() const { return _allCraftSlots; }
  /// Those that the player may use.
  const std::vector<SlotInfo>& SlotInfos() const { return _slotInfos; }
  void SetCraftSlots(std::vector<SlotInfo> slots);
  /// Empty for one that is closed.
  SlotInfo FindSlotInfo(uint32_t slotId) const;
  /// What is left by now of a time that the latest slots told, in milliseconds.
  uint64_t TimeLeft(uint64_t told) const;
  /// Whether the rent of a place has run out since, by the last time that it was told.
  bool IsExpired(uint32_t slotId) const;
  /// In diamonds, for the work that is under way there; 0 if it can't be sped up.
  double SpeedupPrice(const protocol::craft::UserCraftSlotInfo& slot) const;

  void Dispose() override;

 private:
  const Ref<const IDictProvider> _provider;
  std::vector<Ref<CraftSchemeData>> _craftSchemes;
  mutable std::map<uint32_t, Ref<CraftSchemeInfo>> _schemeInfos;
  Shared<const protocol::craft::UserProfession> _profession;
  Row<protocol::dic::ProfessionDic> _professionDic;
  std::vector<SlotRow> _allCraftSlots;
  std::vector<SlotInfo> _slotInfos;
  std::map<uint32_t, uint64_t> _expirationTimes;
  std::chrono::steady_clock::time_point _originTime;
};

namespace CraftSlotExt {

/// Something is being made there, or waits to be taken.
bool IsFilled(const protocol::craft::UserCraftSlotInfo& slot);
/// Ready to be taken.
bool IsCompleted(const protocol::craft::UserCraftSlotInfo& slot);

}  // namespace CraftSlotExt
