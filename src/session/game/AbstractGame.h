#pragma once

#include <string>
#include <vector>

#include "engine/Task.h"
#include "framework/app/GameManagers.h"

/// Starts its managers one after the other, each when the one before is ready, and ends them in reverse. It
/// is used once: a new session is a new game.
class AbstractGame : public IGame {
 public:
  explicit AbstractGame(Ref<IAuthDataProvider> login) : _login(std::move(login)) {}

  IApp& Application() const final { return *_application; }
  IAuthDataProvider& Login() const final { return *_login; }
  bool IsInit() const final { return _isInit; }
  bool IsDeInitProcess() const final { return _isDeInitProcess; }

  void Init(IApp& application) final;
  void Deinit() final;
  void Dispose() final;

  /// The manager that the start waits for; none before the start and after it.
  Ref<GameManager> Awaited() const;
  /// Lets the next one start, unless the start has gone on already. Whatever this one still reports counts no
  /// more.
  void GoOnWithout(const GameManager& manager);
  /// The start of a manager threw. Without a listener the game goes on without it.
  Event<GameManager&> StartFailedEvent;

 protected:
  /// A row of the list of managers, in the order of their start: its name and what keeps its place until the
  /// feature is built.
  struct Row {
    std::string Name;
    GameManagers::Maker StandIn;
  };
  template <class T>
  static Row StandIn(std::string name) {
    return {std::move(name), &GameManagers::MakeManager<T>};
  }

  virtual const std::vector<Row>& Rows() const = 0;
  /// Another kind of game has a row for this manager.
  virtual bool IsLeftOut(const std::string& name) const = 0;
  /// For the log.
  virtual std::string Name() const = 0;

 private:
  bool IsRunning() const { return _isInit && !_isDeInitProcess; }
  void MakeManagers();
  void StartNext();
  void HandleReady(IBaseManager& manager);
  Task<> Complete();
  void EndNext();
  void HandleEnded(IBaseManager& manager);
  void Finish();

  Ref<IApp> _application;
  Ref<IAuthDataProvider> _login;
  std::vector<Ref<GameManager>> _queue;
  /// How many managers have started and not ended yet.
  size_t _started = 0;
  bool _isInit = false;
  bool _isDeInitProcess = false;
  Ref<Routine> _completing;
};
