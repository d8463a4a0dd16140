#pragma once

#include "competition/tournaments/TournamentCombat.h"
#include "competition/tournaments/TournamentsModel.h"
#include "framework/AbstractController.h"
#include "net/services/TournamentsService.h"

/// Places stakes and bets, follows the tournaments for their windows, and leads gladiators to their fights
/// and viewers to those of others.
class TournamentsController final : public AbstractController<TournamentsModel, TournamentsEvents> {
 public:
  TournamentsController(Ref<TournamentsModel> model, Ref<TournamentsEvents> events, Ref<IGame> game);
  ~TournamentsController() override;

  void GetTournamentsList();
  void GetTournamentHistory(uint32_t tournamentTypeId);
  /// The player's own stake, or more of it.
  void AddBet(uint32_t tournamentTypeId, const protocol::ResourceSet& bet);
  /// A viewer's choice.
  void SetBet(uint32_t tournamentTypeId, uint64_t gladiatorUserId);
  void LeaveTournament();
  void WatchCombat(const Ref<UserData>& gladiator);

  // For windows, as long as they are open: what happens to all tournaments, and in the player's own.
  void Subscribe();
  void Unsubscribe();
  void SubscribeToParticipantEvents();
  void UnsubscribeFromParticipantEvents();

  /// The server runs his fight already.
  void ReconnectToCombat();

  void Dispose() override;

 private:
  void HandleRun() override;
  void HandleLoggedInAgain() override;

  void BlockUI(bool block);
  void HandleTournamentState(const protocol::tournaments::StateInfo& state);
  /// Neither he nor anybody else has been called to this round.
  bool IsRoundAwaited(const protocol::tournaments::StateInfo& state) const;
  /// No fight will come any more.
  bool IsPlayerOut(const protocol::tournaments::StateInfo& state) const;

  void HandleList(AnswerToken<protocol::tournaments::ProtoGetTournamentListAns>& token);
  void HandleHistory(AnswerToken<protocol::tournaments::ProtoGetHistoryAns>& token,
                     uint32_t tournamentTypeId);
  void HandleBetAdded(AnswerToken<protocol::tournaments::ProtoAddBetAns>& token, uint32_t tournamentTypeId,
                      const Shared<protocol::ResourceSet>& bet);
  void HandleBetSet(AnswerToken<protocol::tournaments::ProtoSetBetAns>& token);
  void HandleLeft(AnswerToken<protocol::tournaments::ProtoLeaveTournamentAns>& token);

  void HandleBetChanged(const Shared<protocol::tournaments::ProtoBetChangedEvt>& message);
  void HandleStateChanged(const Shared<protocol::tournaments::ProtoStateChangedEvt>& message);
  void HandleFinalCombatComplete(
      const Shared<protocol::tournaments::ProtoFinalTnmCombatCompleteEvt>& message);

  Ref<IGame> _game;
  Ref<TournamentsService> _service;
  Subscriptions _general;
  Subscriptions _participant;
  bool _subscribed = false;
  bool _participantSubscribed = false;
  CupRounds<TournamentCombat> _rounds;
};
