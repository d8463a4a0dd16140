#pragma once

#include "data/medals/MedalData.h"
#include "framework/AbstractMVCEvents.h"
#include "framework/OwnedModel.h"

/// One player's medals. Every medal that the static data has is here, also those that he doesn't hold.
class MedalsModel final : public OwnedModel {
 public:
  using Medals = std::vector<Ref<MedalData>>;
  /// In the order in which they turn up in the static data.
  using MedalsByCategory = std::vector<std::pair<uint32_t, Medals>>;
  using MedalsByType = std::vector<std::pair<uint32_t, MedalsByCategory>>;
  using Infos = std::vector<Shared<protocol::main::MedalInfo>>;

  /// `owner`: whose medals they are. `loggedUser`: who looks at them.
  MedalsModel(Ref<UserData> owner, Ref<UserData> loggedUser, Ref<::MedalDicGroupStorage> groups);
  ~MedalsModel() override;
  void Dispose() override;

  const Ref<::MedalDicGroupStorage>& MedalDicGroupStorage() const { return _groups; }

  // Those that lists have, sorted within each category.

  const MedalsByType& VisibleMedals() const { return _visibleMedals; }
  const MedalsByCategory& AllVisibleMedalsByCategoryId() const { return _visibleByCategory; }
  /// By the id of any of its ranks; none for an unknown id.
  Ref<MedalData> GetMedalData(uint32_t medalId) const;
  /// The same without a warning.
  Ref<MedalData> FindMedalData(uint32_t medalId) const;
  bool HasMedal(uint32_t medalId) const;

  // ---- For the controller. What the static data doesn't know is left out, with a warning.

  /// All anew: who holds an older `MedalData` keeps it as it was.
  void SetMedals(const Infos& held);
  /// Whether the player hadn't got it yet.
  bool AddMedal(const Shared<protocol::main::MedalInfo>& medal);
  void RemoveMedal(uint32_t medalId);

  /// Purchases under way; meanwhile nothing else is to be bought.
  int32_t BuyProcessCount = 0;

 private:
  Ref<::MedalDicGroupStorage> _groups;
  std::unordered_map<uint32_t, Ref<MedalData>> _byMedalId;
  MedalsByType _visibleMedals;
  MedalsByCategory _visibleByCategory;
};

class MedalsEvents final : public AbstractMVCEvents {
 public:
  /// Something came: a rank, or more time for one. With its id.
  Event<const Ref<MedalData>&, uint32_t> MedalChangedEvent;
  /// The player hadn't got this one before.
  Event<const Shared<protocol::main::MedalInfo>&> MedalAddedEvent;
  Event<uint32_t> MedalRemovedEvent;
  Event<const Shared<protocol::main::MedalInfo>&> MedalBuyEvent;
};
