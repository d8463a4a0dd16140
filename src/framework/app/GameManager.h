#pragma once

#include "engine/Subscriptions.h"
#include "framework/app/IBaseManager.h"
#include "framework/app/IGame.h"

/// Owns a feature for as long as a game runs, and is its doorway for all others.
///
/// Two classes each. The first has what lower folders call, as virtual functions that only log their name; it
/// keeps the place until the feature is built:
///
///     class BankManager : public GameManager {
///      public:
///       using GameManager::GameManager;
///       virtual void ShowBankWindow() { NotBuilt(__func__); }
///     };
///
/// The second derives from it in the feature's own folder, and its source makes it known:
///
///     const bool IS_KNOWN = GameManagers::Add<BankManager, bank::Bank>("BankManager");
///
///     void Bank::Start() {
///       _feature.Build(Make<BankModel>(Game()->Get<UserManager>()->User()));
///       Listen(_feature.Events, &BankEvents::PaidEvent, {this, &Bank::HandlePaid});
///       ReadyAt(_feature.Events, &BankEvents::InitEvent);
///       _feature.Controller->Run();
///     }
///     void Bank::End() { _feature.End(); }
class GameManager : public Object, public IBaseManager {
 public:
  explicit GameManager(Ref<IGame> game) : _game(std::move(game)) {}

  void Init() final;
  void Deinit() final;
  std::string Name() const final { return _name; }

  /// The one that it was made for; `Game::Instance()` may still name another.
  const Ref<IGame>& Game() const { return _game; }

 protected:
  /// Earlier managers are ready: read what you need of them. Of later ones keep the manager itself, for
  /// later. Whatever reports ready is the last statement: the next managers start inside it, or the game has
  /// ended.
  virtual void Start() { ReportReady(); }
  virtual void End() {}

  /// Lets the next manager start. Only the first call counts, so one more answer does no harm.
  void ReportReady();
  template <class Source, class Owner, class AnyEvent>
  void ReadyAt(Source&& source, AnyEvent Owner::*event) {
    Listen(source, event, {this, &GameManager::ReportReady});
  }
  /// Subscribes until the end.
  template <class Source, class Owner, class AnyEvent>
  void Listen(Source&& source, AnyEvent Owner::*event, typename AnyEvent::Handler handler) {
    _subscriptions.Listen(source, event, std::move(handler));
  }

  /// For an `End` that takes longer: the game waits for `ReportEnded`.
  void EndLater() { _endsLater = true; }
  void ReportEnded();

  /// `End` and `Start` anew, when what the feature was built from has changed. Nobody is told.
  void Rebuild();

  /// Logs the call to a feature that is still to come.
  void NotBuilt(const char* call) const;

 private:
  friend class GameManagers;

  std::string _name;
  Ref<IGame> _game;
  Subscriptions _subscriptions;
  bool _isReady = false;
  bool _isOver = false;
  bool _endsLater = false;
};
