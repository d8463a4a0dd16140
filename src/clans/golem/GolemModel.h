#pragma once

#include "clans/golem/GolemInventoryModel.h"
#include "data/skills/Skills.h"
#include "framework/AbstractMVCEvents.h"
#include "world/clan/ClanIsle.h"

class IGame;

/// A clan's golem, as his isle shows him. `User()` is who plays.
class GolemModel final : public AbstractModel {
 public:
  GolemModel(Ref<IGame> game, Ref<UserData> user, Ref<world::ClanIsle> isle);
  ~GolemModel() override;

  const Ref<IGame>& Game() const { return _game; }
  const Ref<world::ClanIsle>& ClanIsle() const { return _isle; }
  /// The golem as a player.
  const Ref<UserData>& GolemUserData() const { return _golem; }
  /// Of the player's own clan.
  bool IsOwn() const { return _isOwn; }
  /// What he wears. The own golem's is that of the whole game.
  const Ref<GolemInventoryModel>& InventoryModel() const { return _inventory; }
  /// The player leads his clan.
  bool HeadUser() const;

  /// Nothing until they are asked for.
  SkillCollection GolemSkills;

 private:
  Ref<IGame> _game;
  Ref<world::ClanIsle> _isle;
  Ref<UserData> _golem;
  bool _isOwn;
  Ref<GolemInventoryModel> _inventory;
};

class GolemEvents final : public AbstractMVCEvents {
 public:
  /// What he wears is known.
  Event<> GolemUserInfoRequestedEvent;
  Event<> GolemSkillsRequestedEvent;
};
