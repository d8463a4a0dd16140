#pragma once

#include "competition/tournaments/BlitzTournamentCombat.h"
#include "competition/tournaments/BlitzTournamentModel.h"
#include "framework/AbstractController.h"
#include "net/services/BlitzTournamentService.h"

/// Leads the player through a quick tournament: into its queue, to his fights, out of it. As long as he is in
/// one it hears what happens there.
class BlitzTournamentController final
    : public AbstractController<BlitzTournamentModel, BlitzTournamentEvents> {
 public:
  BlitzTournamentController(Ref<BlitzTournamentModel> model, Ref<BlitzTournamentEvents> events,
                            Ref<IGame> game);
  ~BlitzTournamentController() override;

  /// Then also asks how things stand.
  void GetTournamentList();
  void GetTournamentInfo();
  /// Takes the price. Who could lose his account is told to save it first.
  void JoinQueue(uint32_t tournamentType);
  void LeaveQueue();

  /// The server runs his fight already.
  void ReconnectToCombat();

  void Dispose() override;

 private:
  void HandleLoggedInAgain() override;

  void SubscribeToServiceEvents();
  void UnsubscribeFromServiceEvents();
  void BlockUI(bool block);
  void StartListeningForCombatStart();

  void GetTournamentListResultHandler(
      AnswerToken<protocol::blitz_tournaments::ProtoGetTournamentListAns>& token);
  void GetTournamentInfoResultHandler(
      AnswerToken<protocol::blitz_tournaments::ProtoGetTournamentInfoAns>& token);
  void JoinQueueResultHandler(AnswerToken<protocol::blitz_tournaments::ProtoJoinQueueAns>& token,
                              uint32_t tournamentType);
  void LeaveQueueResultHandler(AnswerToken<protocol::blitz_tournaments::ProtoLeaveQueueAns>& token);

  void StateChangedEventHandler(const Shared<protocol::blitz_tournaments::ProtoStateChangedEvt>& message);
  void FinalBattleCompleteEventHandler(
      const Shared<protocol::tournaments::ProtoFinalTnmCombatCompleteEvt>& message);
  void HealthChangedEventHandler(const Shared<protocol::blitz_tournaments::ProtoHealthChangedEvt>& message);
  void FightersCountChangedEventHandler(
      const Shared<protocol::blitz_tournaments::ProtoFighterCountChangedEvt>& message);

  Ref<IGame> _game;
  Ref<BlitzTournamentService> _blitzService;
  Subscriptions _listening;
  bool _listeningForService = false;
  CupRounds<BlitzTournamentCombat> _rounds;
};
