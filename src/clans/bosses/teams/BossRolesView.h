/*
 * Pairs a ring of spells with the details of one of them. The mediator keeps both in step: it
 * passes the selected id to the ring and the matching data to the view. With no spells to show,
 * the page stays in its empty state.
 */
#pragma once

#include "clans/bosses/BossWindow.h"
#include "ui/assets/GameAssetView.h"
#include "ui/lists/GenericList.h"
#include "views/info/SpellItem.h"
#include "views/spells/SpellDescriptionGroup.h"

namespace boss {

/// Spells in a circle, the first one on top. One is always selected.
class BossSpellsRing final : public GenericList<GenericListArgs<SpellItemArgs>, SpellItem> {
 public:
  void Init(const GenericListArgs<SpellItemArgs>& args) override;
  // Marks the element with this id and unmarks the others, so a single call also clears the
  // earlier selection.
  void Select(uint32_t spellId);

 private:
  // Distance of each spell from the centre, in the units of its anchored position.
  Authored<float> _radius{"_radius"};
};

/// The spell that each cult brings along.
class BossRolesView final : public AbstractBossWindowView {
 public:
  BossPossibleEmptyWindowStateController& StateController() const { return *_stateController; }
  BossSpellsRing& Spells() const { return *_spells; }
  /// `boss` looks on.
  void ShowBoss(const BossInfo& boss) { _avatar->SetAssetId(boss.FigureAssetId()); }
  // The names and icons come from cultSpell, the description from spell, so both must be of the
  // same spell.
  void ShowSpell(const BossCultSpellData& cultSpell, const SpellData& spell);

 private:
  Ref<IViewMediator<>> CreateMediator(const BossInstance& instance) override;

  Authored<BossPossibleEmptyWindowStateController> _stateController{"_stateController"};
  Authored<BossSpellsRing> _spells{"_spells"};
  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  Authored<Text> _cultTitle{"_cultTitle"};
  Authored<GameRawImage> _cultIcon{"_cultIcon"};
  Authored<Text> _spellTitle{"_spellTitle"};
  Authored<GameImage> _spellIcon{"_spellIcon"};
  Authored<SpellDescriptionGroup> _spellDescription{"_spellDescription"};
};

class BossRolesViewMediator final : public BossWindowViewMediator<BossRolesView> {
 public:
  using BossWindowViewMediator<BossRolesView>::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BossRolesView>& view) override;
  /// At least 1, however few helpers of that cult there are.
  uint32_t LevelOf(const BossCultSpellData& spell) const;
  void HandleClicked(const Ref<SpellItemArgs>& item);
  void Select(const BossCultSpellData& spell);
};

}  // namespace boss
