#pragma once

#include "data/contests/TournamentData.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "ui/tabs/TabBarItemData.h"

class BackTime;
namespace protocol::blitz_tournaments {
enum TournamentStates : int;
class ProtoGetTournamentInfoAns_TournamentInfo;
class ProtoGetTournamentListAns;
class ProtoHealthChangedEvt;
class ProtoStateChangedEvt;
}  // namespace protocol::blitz_tournaments

/// The kinds of quick tournaments, and the one for which the player waits or in which he fights.
class BlitzTournamentModel final : public AbstractModel {
 public:
  using Info = protocol::blitz_tournaments::ProtoGetTournamentInfoAns_TournamentInfo;

  explicit BlitzTournamentModel(Ref<UserData> user);
  ~BlitzTournamentModel() override;

  /// In the order in which they are shown.
  std::vector<Ref<BlitzTournamentData>> BlitzTournaments;
  void PopulateTournaments(const protocol::blitz_tournaments::ProtoGetTournamentListAns& answer,
                           const Dicts& dicts);

  /// None if he has nothing to do with any.
  const Shared<Info>& TournamentInfo() const { return _info; }
  void SetTournamentInfo(Shared<Info> info);
  /// Until the next state of the tournament.
  const Ref<BackTime>& NextStateBackTime() const { return _nextStateBackTime; }
  void SetBackTime(uint32_t milliseconds);
  /// Stays the same until another one is named; none before that.
  const Ref<BlitzTournamentData>& CurrentTournament() const { return _currentTournament; }

  /// He waits for others to come.
  bool InQueue = false;
  /// He waits or fights: no window lets him go.
  bool UIBlocked = false;
  protocol::blitz_tournaments::TournamentStates TournamentState{};

  /// The only tab of both windows.
  const std::vector<Ref<TabBarItemData<>>> TabBarData;
  static std::string GetCurrentRoundLocalization(uint32_t currentRound);

 private:
  Shared<Info> _info;
  Ref<BackTime> _nextStateBackTime;
  Ref<BlitzTournamentData> _currentTournament;
};

class BlitzTournamentEvents final : public AbstractMVCEvents {
 public:
  /// With a record; without one only `BlockUIEvent` comes.
  Event<> TournamentInfoReceived;
  Event<> TournamentListReceived;
  Event<> JoinedQueueEvent;
  Event<> LeftQueueEvent;
  Event<const Shared<protocol::blitz_tournaments::ProtoStateChangedEvt>&> StateChangedEvent;
  Event<uint32_t> FightersCountChangedEvent;
  /// Also if nothing has changed.
  Event<bool> BlockUIEvent;
  Event<const Shared<protocol::blitz_tournaments::ProtoHealthChangedEvt>&> HealthChangedEvent;
};
