#pragma once

#include "session/isles/UserIsle.h"
#include "world/sky/IIslePart.h"

namespace world {

/// What a component is that shows something of a player's isle; a mediator leads it as long as the isle is
/// there.
class UserIslePart : public IIslePart {
 public:
  void ShowIsle(const Ref<IIsle>& isle) final {
    if (const auto userIsle = As<UserIsle>(isle); userIsle && !userIsle->IsDisposed()) {
      _mediator = MakeMediator(*userIsle);
    }
  }
  void HideIsle() final {
    if (const auto mediator = std::exchange(_mediator, {})) {
      mediator->Dispose();
    }
  }

 protected:
  /// `Dispose` ends it.
  virtual Ref<Object> MakeMediator(const UserIsle& isle) = 0;

 private:
  Ref<Object> _mediator;
};

}  // namespace world
