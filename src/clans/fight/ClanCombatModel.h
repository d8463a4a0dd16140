#pragma once

#include <array>

#include "clans/wars/IClanWars.h"
#include "combat/core/CombatEvents.h"
#include "combat/core/CombatModel.h"
#include "combat/core/CombatSpellData.h"

namespace world {
class ClanData;
}
namespace protocol::clanWar {
enum ClanWarFinishReasons : int;
}

using ClanCombatPlayer = TeamCombatPlayer;

class ClanCombatSpellData final : public CombatSpellData {
 public:
  using CombatSpellData::CombatSpellData;

  std::string AnimationAssetId() const override;
};

class ClanCombatEventData final : public CombatEventData {
 public:
  using CombatEventData::CombatEventData;

  std::string AnimationAssetId() const override;
};

class ClanCombatEvents final : public TeamCombatEvents {
 public:
  /// A new round: they have gone to the end of their rows.
  Event<const Players&> PlayersMoved;
  /// The player has watched, and fights from now on.
  Event<> Joint;
};

namespace clans {

/// How a fight of two clans has ended, for those who have stood in front then. Either may be none.
class GameOverData final : public ::GameOverData {
 public:
  GameOverData();

  /// Unknown if the fight itself has ended, else that of the war.
  protocol::clanWar::ClanWarFinishReasons Reason;
  Ref<CombatPlayer> MyPlayer;
  Ref<CombatPlayer> EnemyPlayer;
};

}  // namespace clans

/// Two rows of fighters, of which the first ones fight. Each round they go to the end.
class ClanCombatModel final : public TeamCombatModel {
 public:
  using Fighters = std::vector<Ref<CombatPlayer>>;

  ClanCombatModel(Ref<CombatDependencies> dependencies, Ref<BackTime> awaitCombatBackTime,
                  Ref<UserData> loggedUser, Ref<UserData> user);

  /// The player only watches.
  bool IsViewMode = false;
  /// He has asked to step in.
  bool IsJoinProcess = false;
  /// Until the end of the whole fight; none before it is joined.
  Ref<BackTime> GlobalTimeout;

  /// None if the clan isn't at war.
  Shared<IClanWars::ActiveWar> ActiveWar() const;
  /// It is fought right now.
  bool IsWarActive() const;
  void RequestUpdateActiveWar();
  uint32_t JointRequirementId() const;
  bool JoinAvail() const;

  /// Who fights for his clan while the player watches, if anybody does; else the player, until he has fallen.
  Ref<CombatPlayer> MyPlayer() const override;
  bool IsWatched() const override { return IsViewMode; }
  Ref<CombatPlayer> AddPlayer(const Shared<protocol::combat::PlayerInfo>& playerInfo) override;
  Ref<CombatPlayer> RemovePlayer(uint64_t userId) override;
  /// Nobody's turn is the player's while he watches.
  protocol::combat::TurnStates GetTurnState(uint64_t userId) const override;
  bool GetSpellsEnabled(uint64_t userId) const override;
  Fighters GetTeamPlayersContains(uint32_t side) const override { return PlayersOf(IsOwnSide(side)); }
  Fighters GetTeamPlayersNotContains(uint32_t side) const override { return PlayersOf(!IsOwnSide(side)); }
  /// Nothing, as long as there is a war to go on with.
  Shared<protocol::ResourceSet> GetNextCombatCost() const override;

  /// In the order in which they fight.
  const Fighters& PlayersOf(bool isOwn) const { return _rows[isOwn]; }
  /// Whose side it is; none if only its fighters could tell.
  Ref<world::ClanData> ClanOf(bool isOwn) const;
  bool IsOwn(const CombatPlayer& player) const { return IsOwnSide(player.Side()); }
  /// Who stands in front, or has fallen as the last of his side; none before there was anybody.
  Ref<CombatPlayer> FighterOf(bool isOwn) const;
  const Ref<CombatPlayer>& EnemyGolem() const { return _enemyGolem; }
  /// A new round begins. Those who have gone to the end, the own one first.
  Fighters MovePlayers();

 protected:
  Ref<CombatPlayer> CreatePlayer(const Shared<protocol::combat::PlayerInfo>& playerInfo) override;
  Ref<CombatEventData> CreateCombatEventData(Row<protocol::dic::CombatEventDic> row) override;

 private:
  bool IsOwnSide(uint32_t side) const;

  std::array<Fighters, 2> _rows;
  std::array<Ref<CombatPlayer>, 2> _last;
  Ref<CombatPlayer> _enemyGolem;
};
