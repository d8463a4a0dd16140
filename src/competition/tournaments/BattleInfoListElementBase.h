#pragma once

#include "competition/tournaments/PlayerBattleViewBase.h"

/// A battle of a bracket: two fighters, each a `V`, filled from a `T`.
template <std::derived_from<PlayerBattleViewBase> V, class T>
class BattleInfoListElementBase : public Component {
 public:
  using PlayerView = V;
  using Battle = T;

  V& Player1() const { return *_player1; }
  V& Player2() const { return *_player2; }

  virtual void Init(const T& info) = 0;
  /// None if he fights elsewhere. The first one counts.
  Ref<V> TryGetPlayerView(uint64_t userId) const {
    for (V* view : {_player1.Get(), _player2.Get()}) {
      if (view->UserId() == userId) {
        return Ref<V>(view);
      }
    }
    return {};
  }

  Event<V&> PlayerViewClickedEvent;

  // Who overrides it calls it too.
  void Awake() override {
    for (V* view : {_player1.Get(), _player2.Get()}) {
      Listen(*view, &PlayerBattleViewBase::ClickedEvent,
             {this, &BattleInfoListElementBase::HandlePlayerClicked});
    }
  }

 protected:
  virtual void HandlePlayerClicked(PlayerBattleViewBase& view) {
    PlayerViewClickedEvent(static_cast<V&>(view));
  }

 private:
  Authored<V> _player1{"_player1"};
  Authored<V> _player2{"_player2"};
};
