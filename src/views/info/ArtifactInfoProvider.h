#pragma once

#include "data/info/InformationProvider.h"
#include "data/items/ArtifactData.h"

/// Tells of an item, or of a kind of item, for windows and tooltips:
/// `Make<ArtifactInfoProvider>(item->OwnerUser, user, item)`. The comparer asks for single rows, to lay two
/// items side by side.
class ArtifactInfoProvider : public AbstractUserInformationProvider {
 public:
  static constexpr Color GREEN_COLOR = {0x49 / 255.f, 0xCB / 255.f, 0x4E / 255.f, 1};
  static constexpr Color RED_COLOR = {0xFE / 255.f, 0x11 / 255.f, 0x11 / 255.f, 1};

  /// `user` has the item.
  ArtifactInfoProvider(Ref<UserData> user, Ref<UserData> loggedUser, Ref<ArtifactData> artifact);
  ArtifactInfoProvider(Ref<UserData> user, Ref<UserData> loggedUser, Ref<ArtikulData> artikul);
  ~ArtifactInfoProvider() override;

  /// None if it tells of a kind.
  const Ref<ArtifactData>& Artifact() const { return _artifact; }
  const Ref<ArtikulData>& Artikul() const { return _artikul; }

  InformationRows GetRows() const override;

  // Groups without their titles; empty if there is nothing to tell.

  InformationRows GetArtikulProps() const;
  InformationRows GetArtifactProps() const;
  InformationRows GetSpellProps() const;
  InformationRows GetSpellDescription() const;
  InformationRows GetUserSkills() const;
  InformationRows GetSpellMods() const;
  /// What the item adds in percent to the skills of whoever wears it. `GetRows` leaves them out.
  InformationRows GetUserSkillsMods() const;

  // Single rows; none if there is nothing to tell.

  Ref<CommonRow> GetArtifactLevelRow() const;
  Ref<CommonRow> GetArtifactDurabilityRow() const;
  Ref<CommonRow> GetArtifactPriceRow() const;
  Ref<CommonRow> GetArtifactSellableRow() const;
  Ref<CommonRow> GetArtifactRepairableRow() const;
  /// A broken item that may still be restored.
  Ref<CommonRow> GetArtifactLifetimeDescriptionRow() const;
  Ref<CommonRow> GetArtifactLifetimeRow() const;

  Color UserSkillValuesColor = WHITE;

 private:
  const Ref<ArtifactData> _artifact;
  const Ref<ArtikulData> _artikul;
};

/// The same without the collections that the item belongs to.
class ToolTipArtifactInfoProvider final : public ArtifactInfoProvider {
 public:
  using ArtifactInfoProvider::ArtifactInfoProvider;
};
