#pragma once

#include "data/contests/TournamentData.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "ui/tabs/TabBarItemData.h"

class BackTime;
class IGame;
namespace protocol {
class ResourceSet;
}
namespace protocol::tournaments {
enum UserTNMStatus : int;
class Fighter;
class ProtoBetChangedEvt;
class ProtoBetChangedOnPlayerEvt;
class ProtoCurrentTnmCombatCompleteEvt;
class ProtoGetTournamentListAns;
class ProtoHealtChangedEvt;
class ProtoStateChangedEvt;
class StateInfo;
class TournamentHistory;
}  // namespace protocol::tournaments

/// The gladiators' tournaments, and the player's part in one of them.
class TournamentsModel final : public AbstractModel {
 public:
  TournamentsModel(Ref<UserData> user, Ref<IGame> game);
  ~TournamentsModel() override;
  void Dispose() override;

  const Dicts& Dict() const;

  /// In the order in which the server tells them.
  const std::vector<Ref<TournamentData>>& Tournaments() const { return _tournaments; }
  /// None if the server tells of no such.
  Ref<TournamentData> TournamentByType(uint32_t typeId) const;
  Ref<TournamentData> CurrentTournament() const { return TournamentByType(CurrentTournamentType); }
  /// `active`: the one in which the player takes part, if there is one.
  void PopulateTournaments(const Shared<protocol::tournaments::ProtoGetTournamentListAns>& answer,
                           const protocol::tournaments::TournamentInfo* active);
  void SetStateInfo(const protocol::tournaments::ProtoStateChangedEvt& message);
  /// While stakes are taken the server tells only them, not what they make of the player.
  static void UpdateOwnStatus(protocol::tournaments::TournamentInfo& info);

  /// That of the player's own; null if he doesn't fight.
  const protocol::tournaments::Fighter* FindOwn(const protocol::tournaments::StateInfo& state) const;

  /// The last one that was asked for; none before that.
  const Shared<protocol::tournaments::TournamentHistory>& History() const { return _history; }
  uint32_t HistoryTournamentTypeId() const { return _historyTournamentTypeId; }
  void PopulateHistory(Shared<protocol::tournaments::TournamentHistory> history, uint32_t typeId);

  /// What his stake makes of the player: "Gladiator".
  std::string GetPlayerStatusLocalization(uint32_t typeId) const;
  static std::string GetCurrentRoundLocalization(uint32_t round);

  /// The player is bound to the present tournament.
  bool UIBlocked = false;
  /// The one in which he takes part, or that he looks at.
  uint32_t CurrentTournamentType = 0;
  /// 0 without one.
  uint32_t ArenaLevel() const;
  /// By how much it raises prizes.
  float PrizeCoef = 0;
  protocol::tournaments::UserTNMStatus PlayerStatus{};
  /// Until the present tournament's next state.
  Ref<BackTime> NextStateBacktime;
  /// The only tab of all three windows.
  const std::vector<Ref<TabBarItemData<>>> TabBarData;

 private:
  Ref<IGame> _game;
  std::vector<Ref<TournamentData>> _tournaments;
  Shared<protocol::tournaments::TournamentHistory> _history;
  uint32_t _historyTournamentTypeId = 0;
};

class TournamentsEvents final : public AbstractMVCEvents {
 public:
  /// All tournaments are new objects.
  Event<> TournamentsListRequestedEvent;
  Event<> PlayerBetAddedEvent;
  /// On this gladiator.
  Event<uint64_t> PlayerBetOnPlayerSetEvent;
  /// Also if nothing has changed.
  Event<bool> UIBlockedChangedEvent;
  Event<> HistoryRequestedEvent;
  Event<const Shared<protocol::tournaments::ProtoBetChangedEvt>&> BetChangedEvent;
  Event<const Shared<protocol::tournaments::ProtoBetChangedOnPlayerEvt>&> BetChangedOnPlayerEvent;
  Event<const Shared<protocol::tournaments::ProtoHealtChangedEvt>&> HealthChangedEvent;
  Event<const Shared<protocol::tournaments::ProtoStateChangedEvt>&> StateChangedEvent;
  Event<const Shared<protocol::tournaments::ProtoCurrentTnmCombatCompleteEvt>&> CurrentCombatCompleteEvent;
};
