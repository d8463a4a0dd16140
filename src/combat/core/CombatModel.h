#pragma once

#include <map>
#include <vector>

#include "combat/core/CombatDependencies.h"
#include "combat/core/GameFieldGamesData.h"
#include "combat/core/GameOverData.h"
#include "framework/OwnedModel.h"
#include "session/combat/ICombat.h"

class BackTime;
enum class PlayLists;
enum class Scenes : int32_t;
namespace protocol::combat {
enum TurnStates : int;
class JoinToCombatInfo;
class ProtoSwitchTurnEvt;
}  // namespace protocol::combat
namespace protocol::dic {
class CombatEventDic;
}

/// A kind of event in a fight, such as a lucky turn.
class CombatEventData : public Object {
 public:
  explicit CombatEventData(Row<protocol::dic::CombatEventDic> eventDic) : EventDic(std::move(eventDic)) {}
  ~CombatEventData() override;

  /// "" if it has none.
  virtual std::string AnimationAssetId() const;

  const Row<protocol::dic::CombatEventDic> EventDic;
};

/// A fight as the client knows it. It stays whole when the fight is over: whoever is just being told
/// something may still read it.
class CombatModel : public OwnedModel {
 public:
  CombatModel(Ref<CombatDependencies> dependencies, Ref<BackTime> awaitCombatBackTime,
              Ref<UserData> loggedUser, Ref<UserData> user);
  ~CombatModel() override;

  void Dispose() override {}

  const Ref<CombatDependencies>& Dependencies() const { return _dependencies; }
  CombatStates GetState() const;

  /// None until the fight is joined.
  const Shared<protocol::combat::JoinToCombatInfo>& JoinToCombatInfo() const { return _joinToCombatInfo; }
  void SetJoinToCombatInfo(Shared<protocol::combat::JoinToCombatInfo> info);

  /// In the order in which they came.
  const std::vector<Ref<CombatPlayer>>& Players() const { return _players; }
  /// None if nobody has this id.
  Ref<CombatPlayer> TryGetPlayer(uint64_t userId) const;
  /// The fighter who is played on this device; none until the fight is joined.
  virtual Ref<CombatPlayer> MyPlayer() const;
  /// Nothing without him.
  std::vector<Ref<CombatSpellData>> MySpells() const;
  /// The player only looks on: there may be nobody yet on his side.
  virtual bool IsWatched() const { return false; }
  virtual Ref<CombatPlayer> AddPlayer(const Shared<protocol::combat::PlayerInfo>& playerInfo);
  /// The one that was removed, or none.
  virtual Ref<CombatPlayer> RemovePlayer(uint64_t userId);

  /// As seen by the player.
  virtual protocol::combat::TurnStates GetTurnState(uint64_t userId) const;
  bool IsMyTurn() const;
  /// Whether the player may cast while it is this one's turn.
  virtual bool GetSpellsEnabled(uint64_t userId) const;

  /// None if the fight itself has no such spell.
  Ref<CombatSpellData> TryGetEventSpell(const protocol::SpellKey& key) const;
  /// None if the static data lacks it.
  Ref<CombatEventData> GetCombatEvent(int32_t eventId);
  /// How the stones look.
  Row<protocol::dic::GameFieldGemSetsDic> GetGameFieldGemSetDic() const;
  /// What a fighter's items do to an effect of a spell.
  const std::vector<ModifierData>& ArtifactModifiers(uint64_t userId, uint32_t spellId,
                                                     uint32_t effectId) const;

  virtual int32_t SpellSlotsCount() const { return 10; }
  virtual int32_t ElixirsSlotsCount() const { return 10; }
  virtual PlayLists GetPlayList() const;
  /// None if no further fight is offered.
  virtual Shared<protocol::ResourceSet> GetNextCombatCost() const { return {}; }

  /// None until the fight is over.
  Ref<GameOverData> GameOver;
  /// How often the end was shown, and how often the rewards were confirmed.
  int32_t HandleGameOverCount = 0;
  int32_t RewardsGotCount = 0;
  GameFieldGamesData FieldData;
  /// Whose turn it is, and how long it takes.
  Shared<protocol::combat::ProtoSwitchTurnEvt> CurrentTurn;
  /// Until the server calls.
  Ref<BackTime> AwaitCombatBackTime;
  /// The server has to call first, however long that takes.
  bool IsAwaitingJump = false;
  /// From a swap until the server refuses it, or until the next turn.
  bool IsAwaitSwapStonesResponse = false;
  /// From the cast of a spell on the field until the field changes.
  bool IsAwaitFieldSpell = false;
  /// The one that is being aimed.
  Ref<CombatSpellData> CurrentSelectedSpell;
  /// The stones have left, and the next come from the middle.
  bool IsFieldCleared = false;
  /// They give way to `TargetScenes`, and come back when the fight is left.
  std::vector<Scenes> ScenesForUnload;
  bool AreScenesUnloaded = false;
  std::vector<Scenes> TargetScenes;

 protected:
  virtual Ref<CombatPlayer> CreatePlayer(const Shared<protocol::combat::PlayerInfo>& playerInfo);
  virtual Ref<CombatEventData> CreateCombatEventData(Row<protocol::dic::CombatEventDic> row);

 private:
  void AddArtifactModifiers(const CombatPlayer& player);

  /// By spell and effect.
  using Modifiers = std::map<std::pair<uint32_t, uint32_t>, std::vector<ModifierData>>;

  Ref<CombatDependencies> _dependencies;
  Shared<protocol::combat::JoinToCombatInfo> _joinToCombatInfo;
  std::vector<Ref<CombatPlayer>> _players;
  std::vector<Ref<CombatSpellData>> _eventSpells;
  std::map<uint64_t, Modifiers> _artifactModifiers;
  std::map<int32_t, Ref<CombatEventData>> _eventDatas;
};

/// For fights in which several players form a side.
class TeamCombatModel : public CombatModel {
 public:
  virtual std::vector<Ref<CombatPlayer>> GetTeamPlayersContains(uint32_t side) const;
  virtual std::vector<Ref<CombatPlayer>> GetTeamPlayersNotContains(uint32_t side) const;

 protected:
  using CombatModel::CombatModel;
};
