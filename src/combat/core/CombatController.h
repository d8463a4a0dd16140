#pragma once

#include <vector>

#include "combat/core/CombatEvents.h"
#include "combat/core/CombatModel.h"
#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "net/services/ICombatService.h"

class Conveyor;
class ConveyorItem;
class IFieldChange;
class OpenSwap;

/// Talks to the server for a fight: asks for it, waits, joins, turns what is pushed into changes of the model
/// and into events, and sends what the player does.
///
/// A mode replaces steps: all of them are virtual. Its services stand behind the core's in its constructor.
class CombatController : public AbstractController<CombatModel, CombatEvents> {
 public:
  using CombatPlayers = std::vector<Ref<CombatPlayer>>;
  using SkillsChanges = std::vector<Shared<protocol::combat::ProtoSkillsChangedEvt>>;

  CombatController(Ref<CombatModel> model, Ref<CombatEvents> events, Ref<ICombatService> service);
  ~CombatController() override;

  /// Ends everything, and leaves model and events to those who are just being told something.
  void Dispose() override;

  // The player.

  virtual void Swap(int32_t fromColumn, int32_t fromRow, int32_t toColumn, int32_t toRow);
  /// None, or the selected one again, selects none.
  void SelectSpell(const Ref<CombatSpellData>& spell);
  virtual void SpellCalled(const SpellTarget& target);

  // The screen.

  /// The scene is there: joins the fight.
  virtual void NotifyShowViewProcessComplete();
  /// Nothing more is played after what is under way.
  void PauseConv();
  /// False if it is paused, unless `force`.
  bool TryPlayConv(bool force);
  // Each tries to show the result.
  void NotifyAllAnimationComplete() { TryAppendGameOverToCombatEvents(); }
  void NotifyTurnTimeout() { TryAppendGameOverToCombatEvents(); }

  /// The field still changes, or is about to.
  bool IsShowing() const;
  /// My turn, nothing sent or selected that the server has yet to answer, all stones at rest.
  bool IsFieldOpen() const;

 protected:
  const Ref<ICombatService>& CombatService() const { return _service; }
  void Leave();
  /// For the tables of errors, which end the fight.
  Callback<void()> LeaveCallback();

  /// Listens to a push until the stop, or until `StopHearing`. Such pushes belong to the fight that is
  /// joined.
  template <class Source, class Owner, class AnyEvent>
  void Hear(Source&& source, AnyEvent Owner::*event, typename AnyEvent::Handler handler) {
    if (!IsDisposed()) {
      _hearing.Listen(source, event, std::move(handler));
    }
  }
  void StopHearing() { _hearing.Clear(); }

  // How a fight begins.

  void HandleRun() override;
  void HandleStop() override;
  /// Asks the server for a new fight. Not `RequestFirstData`, which is repeated after a login: this pays.
  virtual void RequestFight() = 0;
  /// For a `RequestFight` that asks for nothing, as in a cup's round, which begins when the server says so.
  /// It waits unseen, however long that takes, and the player may fight others meanwhile: their calls and
  /// their end are none of its own. Its call ends a fight that shows no more than its result. During any
  /// other it is lost, and the round runs without him.
  void WaitForCall();
  /// The usual answer to that: waits as long as the server says.
  void HandleFightRequested(uint64_t timeOutMilliseconds);
  /// Waits for the server's call; without time left, shows the fight at once.
  virtual void HandleAwait(const Ref<BackTime>& backTime);
  /// The server calls, however long that takes.
  void StartAwaitJumpToCombatEvent();
  void PrepareView();
  /// If the server is silent for too long behind the countdown, the player is told, and a new line brings
  /// back the fight or the world. Until the scene is asked for, or the fight is joined.
  void ExpectServer(double countdown = 0);
  /// The answer to the join, whichever module's. What goes wrong in it ends the fight.
  void HandleJoined(int32_t errorCode, const Shared<protocol::combat::JoinToCombatInfo>& info);
  /// True if it was an error, which has ended the fight.
  virtual bool TryHandleJoinError(int32_t errorCode);
  void SetJoinToCombatInfo(Shared<protocol::combat::JoinToCombatInfo> info);
  virtual void HandleJoinToCombatInfoChanged();
  /// What happens once in a fight that was joined.
  void ValidateInit();
  virtual void AddCombatServiceEventsHandlers();
  virtual void RemoveCombatServiceEventsHandlers() { StopHearing(); }

  // What the server tells.

  virtual void HandleSwitchTurn(const Shared<protocol::combat::ProtoSwitchTurnEvt>& message);
  void SwitchTurn(uint64_t userId);
  void AddFieldChange(const std::vector<Ref<IFieldChange>>& changes);
  virtual bool IsOtherPlayer(const protocol::combat::ProtoPlayerActionEvt& action) const;
  /// The spells whose cooldown was set.
  virtual std::vector<Ref<CombatSpellData>> HandleCoolDowns(
      const protocol::combat::ProtoSpellCoolDownChangedEvt& cooldowns);
  void SetSkillsChanges(const SkillsChanges& changes);
  virtual void HandleShowHintServiceEvent(const Shared<protocol::combat::ProtoShowHintEvt>& message);
  virtual void HandleChatServiceEvent(const Shared<protocol::combat::ProtoChatEvt>& message);

  // How it ends.

  virtual void HandleTerminated(const Shared<protocol::combat::ProtoCombatTerminatedEvt>& message);
  virtual void HandleGameOver(const Shared<protocol::combat::ProtoCombatCompleteEvt>& message);
  /// What every kind of result has in common.
  void SetGameOver(const Ref<GameOverData>& gameOver);
  virtual void HandleSetDrop(const GameOverData& gameOver);
  virtual void HandleGameOverInfoChanged(const GameOverData& gameOver);
  bool TryAppendGameOverToCombatEvents();
  virtual void HandleRewardsGot();

 private:
  Task<> AwaitServer(double countdown);
  void StopExpecting();
  void HandleJoinToCombatService(OpToken<>& token);
  void HandleJumpToCombat();
  /// Several fights may wait, and only one is called.
  bool TryTakeCall();
  void AddInitialField();
  void AppendSwap(const Shared<protocol::Point>& from, const Shared<protocol::Point>& to);
  /// Somebody's move is about to be shown: an own swap that waits for its answer comes after another's.
  void MakeWayFor(uint64_t userId);
  void TakeBack(OpenSwap& swap);
  void HandleSwapAnswer(AnswerToken<protocol::ProtoDefaultAns>& token, const Ref<OpenSwap>& swap);
  void HandleSpellAnswer(AnswerToken<protocol::ProtoDefaultAns>& token, const Ref<CombatSpellData>& spell);
  void HandleFieldChanged(const Shared<protocol::combat::ProtoFieldChangedEvt>& message);
  void HandlePlayersAction(const Shared<protocol::combat::ProtoPlayerActionEvt>& message);
  void HandleCombatEvents(const Shared<protocol::combat::ProtoCombatEventsEvt>& message);
  void HandleEffectsChanged(const Shared<protocol::combat::ProtoEffectsChangedEvt>& message);
  Ref<CombatPlayer> HandleEffects(const protocol::combat::ProtoEffectsChangedEvt& message);
  void HandleSkillsChanged(const Shared<protocol::combat::ProtoSkillsChangedEvt>& message);
  void HandleCooldownChanged(const Shared<protocol::combat::ProtoSpellCoolDownChangedEvt>& message);
  void HandleSpellApplied(const Shared<protocol::combat::ProtoSpellAppliedEvt>& message);
  void HandleBalanceChanged();
  void HandleItem(const Ref<ConveyorItem>& item);
  void HandleQueueEmpty();

  Ref<ICombatService> _service;
  Ref<Conveyor> _conveyor;
  Ref<OpenSwap> _openSwap;
  Subscriptions _hearing;
  /// While the server is to call.
  Subscriptions _awaitingJump;
  Ref<Routine> _expecting;
  bool _isUnseen = false;
};

/// A mode's controller on top of `Base`, with its own model and events:
/// `class ArenaCombatController : public ModeController<CombatController, ArenaCombatModel>`.
template <class Base, class M, class E = CombatEvents>
class ModeController : public Base {
 public:
  template <class... Services>
  ModeController(Ref<M> model, Ref<E> events, Services&&... services)
      : Base(std::move(model), std::move(events), std::forward<Services>(services)...) {}

  Ref<M> Model() const { return Ref<M>(static_cast<M*>(Base::Model().Get())); }
  Ref<E> Events() const { return Ref<E>(static_cast<E*>(Base::Events().Get())); }
};
