#pragma once

#include "framework/app/IGame.h"

/// The running game, for views, items and rows, which are given none: `Game::Instance()->Get<BankManager>()`.
/// A manager, and whatever it makes, uses the game that it was made for: while a new one starts, this still
/// names the old one.
///
/// In a class that has a member `Game`, write `::Game::Instance()`.
class Game {
 public:
  /// None before the first one. It stays when it is over, until there is another.
  static Ref<IGame> Instance();
  /// One of its managers; none without a game, or if this game lacks it.
  template <class T>
  static Ref<T> Find() {
    const Ref<IGame> game = Instance();
    return game ? game->Get<T>() : Ref<T>();
  }
  /// For whoever starts games.
  static void SetInstance(Ref<IGame> game);
};
