#pragma once

#include "combat/core/AbstractCombat.h"
#include "combat/core/CombatEvents.h"
#include "combat/core/CombatModel.h"
#include "framework/time/BackTime.h"

namespace protocol::tournaments {
class ProtoCurrentTnmCombatCompleteEvt;
class ProtoFinalTnmCombatCompleteEvt;
}  // namespace protocol::tournaments

/// A round of a cup. It waits unseen until the server calls, and ends when the cup says so, without a result
/// of its own: the cup's windows tell it.
class CupCombat : public AbstractCombat {
 public:
  using AbstractCombat::AbstractCombat;

  /// The server has yet to call.
  bool IsWaiting() const;
};

class CupCombatModel : public CombatModel {
 public:
  using CombatModel::CombatModel;

  /// 0 if there is none, as before the fight is joined.
  uint64_t OpponentId() const;

  /// Of the battle that the cup has told of last, whoever fought in it.
  uint64_t LoserId = 0;
  uint64_t WinnerId = 0;
};

class CupCombatEvents : public CombatEvents {
 public:
  /// A battle of the cup is over, this one or another.
  Event<const Shared<protocol::tournaments::ProtoCurrentTnmCombatCompleteEvt>&> CurrentBattleCompletedEvent;
  Event<const Shared<protocol::tournaments::ProtoFinalTnmCombatCompleteEvt>&> FinalBattleCompletedEvent;
};

/// The fights of one cup, `T`, of which one at most waits for its call.
template <class T>
class CupRounds {
 public:
  /// None if one waits already.
  Ref<T> Await(const Ref<IGame>& game, const Ref<UserData>& user) {
    return IsWaiting() ? Ref<T>() : Run(Make<T>(game, user, user, Ref<BackTime>()));
  }
  /// One that the server runs already: `user` fights in it. None if it can't be shown.
  Ref<T> Enter(const Ref<IGame>& game, const Ref<UserData>& loggedUser, const Ref<UserData>& user) {
    CallOff();
    return Run(Make<T>(game, loggedUser, user, Make<BackTime>(0.0f)));
  }
  /// The player is out, or there is no cup any more.
  void CallOff() {
    if (IsWaiting()) {
      _latest.Lock()->Leave();
    }
  }
  bool IsWaiting() const {
    const Ref<T> latest = _latest.Lock();
    return latest && latest->IsWaiting();
  }

 private:
  Ref<T> Run(const Ref<T>& round) {
    _latest = round;
    return RunOrLeave(round) ? round : Ref<T>();
  }

  Weak<T> _latest;
};
