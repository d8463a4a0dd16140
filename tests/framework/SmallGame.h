#pragma once

#include "framework/app/Game.h"
#include "framework/app/IApp.h"

/// A running game with only the managers that a test gives it.
class SmallGame final : public IGame {
 public:
  static Ref<SmallGame> Run() {
    const auto game = Make<SmallGame>();
    Game::SetInstance(game);
    return game;
  }

  /// `T` is what others ask for: `game->Add<IDictProvider>(Make<MyTables>())`.
  template <class T>
  void Add(const Ref<T>& manager) {
    _managers.Set<T>(manager);
  }

  IApp& Application() const override { return IApp::Instance(); }
  IAuthDataProvider& Login() const override { return *login; }
  bool IsInit() const override { return true; }
  bool IsDeInitProcess() const override { return false; }
  void Init(IApp&) override {}
  void Deinit() override {}

  /// For managers that ask who is logged in.
  Ref<IAuthDataProvider> login;
};
