#pragma once

#include "combat/core/CombatController.h"
#include "combat/scene/AbstractCombatView.h"
#include "framework/AbstractViewMediator.h"

namespace protocol::combat {
enum TerminateReason : int;
}
class LocalProps;
enum class Sounds;

/// Shows a fight and hands on what the player does in its scene. A mode replaces steps: all of them are
/// virtual.
class AbstractCombatViewMediator
    : public AbstractCozyViewMediator<CombatModel, CombatEvents, CombatController, AbstractCombatView> {
 public:
  AbstractCombatViewMediator(Ref<CombatModel> model, Ref<CombatEvents> events,
                             Ref<CombatController> controller);
  ~AbstractCombatViewMediator() override;

  /// Ends everything and empties nothing.
  void Dispose() override;

 protected:
  using GameOverViewRef = Ref<CombatGameOverView>;

  void SetupEvents(const Ref<CombatEvents>& events) override;
  /// Tells the controller, which then joins the fight: what a mode does before the base has to be there by
  /// then.
  void SetupView(const Ref<AbstractCombatView>& view) override;
  void ResetView(const Ref<AbstractCombatView>& view) override;

  /// The other scenes give way to the fight's.
  virtual void HandleRequestViewEvent();
  virtual Ref<CombatWaitingWindowComponent> ShowAwaitCombatWindow(const Ref<BackTime>& backTime);
  /// The fight was joined.
  virtual void HandleInitEvent();
  /// What is heard from then on, by `Listen`.
  virtual void AddGameProcessEventsHandlers();
  virtual void HandleTerminate(protocol::combat::TerminateReason reason);

  /// Each frame, and after what the player does: whether the field takes a swap.
  virtual void HandleFieldInteraction();
  virtual void HandleSelectedSpell(const Ref<CombatSpellData>& spell);
  virtual void HandleSpellAppliedEvent(const Ref<CombatPlayer>& owner, const Ref<CombatSpellData>& spell,
                                       const CombatEvents::Players& targets);
  virtual void HandleUserSkillsChangedEvent(const CombatEvents::Players& players);
  virtual void ValidateUserBalance(const Ref<CombatPlayer>& player);

  /// Shows the result.
  virtual void HandleGameOver();
  /// It can be seen now.
  virtual void HandleGameOverShown(const GameOverViewRef& gameOverView);
  /// The jingle for a win or a defeat.
  virtual void PlayResultSound();
  // True: something has to be done first, the fight stays. Else it was left.
  virtual bool HandleGameOverWindowCloseRequestEvent(const GameOverViewRef& gameOverView);
  virtual bool HandleGameOverWindowNextCombatRequestEvent(const GameOverViewRef& gameOverView);
  /// What follows a closed result, or the wish for another fight. Asked while this fight is whole, and called
  /// once it has been left: bind what it needs, not the fight. None: the scenes before it are all.
  virtual Callback<void()> WayBack() { return {}; }
  virtual Callback<void()> NextCombat() { return {}; }
  virtual void ChestButtonClickedEvent();

  Ref<CombatDependencies> Dependencies() const { return Model()->Dependencies(); }
  void PlaySound(Sounds sound) const;
  /// None if the scene shows him nowhere.
  Ref<ICombatPLayerView> PlayerView(const Ref<CombatPlayer>& player) const;
  /// Shared with a mode's own players of animations: the result waits for all of them.
  const Ref<CombatAnimationCounter>& AnimationCounter() const { return _animationCounter; }

 private:
  void HandleStartAwaitCombatEvent(const Ref<BackTime>& backTime);
  void CloseAwaitCombatWindow();
  void ShowOpening();
  void HideOpening();
  void HandleCombatTerminatedEvent(const Shared<protocol::combat::ProtoCombatTerminatedEvt>& message);
  /// Those of spells and events, while something still covers the scene.
  void LoadAnimations();
  void DefineStonesSkins();

  Task<> WatchField();
  void HandleCombatEventsEvent(const Ref<CombatFieldChangesConvItem>& item);
  void ShowDestroy(const Ref<IFieldChange>& change);
  Task<> PlayDestroy(std::vector<Ref<StoneComponent>> stones);
  Task<> PlayVfx(Ref<ICombatAnimationContent> effect, bool isMine);
  void ShowAdd(const CombatFieldChangesConvItem& item);
  void ShowClear(float duration);
  void ShowGameOver();
  void HandleAnimQueueCompleteEvent() { Controller()->NotifyAllAnimationComplete(); }

  void HandleSwitchTurnEvent(protocol::combat::TurnStates state);
  void HandleTurnStateTimeOutEvent();
  void HandleSwapEvent(const Ref<StoneComponent>& from, const Ref<StoneComponent>& to);
  void HandleDisplayHintEvent(const Shared<protocol::combat::ProtoShowHintEvt>& hint);
  void HandleSwapStonesErrorEvent(int32_t fromColumn, int32_t fromRow, int32_t toColumn, int32_t toRow);
  void HandleOnSpellClickEvent(const Ref<CombatSpellData>& spell);
  void HandleSelectedSpellChangedEvent(const Ref<CombatSpellData>& before, const Ref<CombatSpellData>& now);
  void HandleOnPointerUpOnSpellFieldFigure();
  void HandleSpellUsedEvent(const Ref<CombatSpellData>& spell);
  void HandleCooldownChangedEvent(const std::vector<Ref<CombatSpellData>>& spells);
  void HandleSkillWorkedEvent(const Shared<protocol::combat::ProtoCombatEventsEvt>& message);
  /// The player's, or a friend's.
  bool IsOwnSideOnTurn() const;
  void ShowCombatEvent(int32_t eventId, bool isLeft);
  void HandleCombatEventLoaded(ICombatAnimation::LoadToken& token, const Ref<CombatEventData>& event,
                               bool isLeft);
  void HandleEffectsChangedEvent(const CombatEvents::Players& players);

  /// What is being taken just now is waited for, and of what then still lies there the player is reminded.
  bool TryLeaveFor(const Callback<void()>& next);
  Task<> LeaveWithLoot(Callback<void()> next);
  bool CheckArtifactsInDrop() const;
  bool LeaveFor(const Callback<void()>& next);

  Ref<Routine> _watch;
  Ref<Routine> _leaving;
  /// Turns from the busy request for a fight to the first thing that shows it.
  Ref<SceneObject> _opening;
  Ref<CombatWaitingWindowComponent> _combatWaitingWindow;
  /// That window was there until now, so that nobody has seen the scene.
  bool _hasWaited = false;
  Ref<CombatGameOverView> _combatGameOverWindow;
  Ref<ICombatAnimation> _spellsAnimation;
  Ref<ICombatAnimation> _combatEventsAnimation;
  Ref<CombatAnimationCounter> _animationCounter;
  /// No clouds hide the field any more.
  bool _isSeen = false;
  bool _isDisposed = false;
};

/// For a scene with two fighters.
class OneOnOneCombatViewMediator : public AbstractCombatViewMediator {
 public:
  OneOnOneCombatViewMediator(Ref<CombatModel> model, Ref<CombatEvents> events,
                             Ref<CombatController> controller);
  ~OneOnOneCombatViewMediator() override;

  Ref<OneOnOneCombatView> View() const;

 protected:
  void SetupView(const Ref<AbstractCombatView>& view) override;
  void HandleInitEvent() override;
  void AddGameProcessEventsHandlers() override;
  void HandleGameOver() override;
  virtual void UpdateExperience();

 private:
  void HandleChatEvent(const Ref<CombatPlayer>& player, const std::string& text);
  void HandleSkillInfoVisibleLeft(bool isVisible);
  void ShowWhoseTurnItIs();

  /// Whether the player wants to see the skills, from one fight to the next.
  Ref<LocalProps> _localProps;
};

/// A mode's mediator on top of `Base`, with its own classes:
/// `class ArenaMediator : public ModeMediator<OneOnOneCombatViewMediator, ArenaModel, CombatEvents,
/// ArenaController>`.
template <class Base, class M, class E, class C, class V = OneOnOneCombatView>
class ModeMediator : public Base {
 public:
  ModeMediator(Ref<M> model, Ref<E> events, Ref<C> controller)
      : Base(std::move(model), std::move(events), std::move(controller)) {}

  /// Throws if the view is another mode's.
  void SetView(Ref<AbstractCombatView> view) override {
    if (view && !As<V>(view)) {
      throw std::bad_cast();
    }
    Base::SetView(std::move(view));
  }

  Ref<M> Model() const { return Ref<M>(static_cast<M*>(Base::Model().Get())); }
  Ref<E> Events() const { return Ref<E>(static_cast<E*>(Base::Events().Get())); }
  Ref<C> Controller() const { return Ref<C>(static_cast<C*>(Base::Controller().Get())); }
  Ref<V> View() const { return Ref<V>(static_cast<V*>(AbstractCombatViewMediator::View().Get())); }
};
