#pragma once

#include "session/isles/UserIsle.h"
#include "world/sky/IIslePart.h"

namespace world {

/// What a component is that shows something of an isle of one kind; a mediator leads it as long as the isle
/// is there.
template <class TIsle>
class IslePartOf : public IIslePart {
 public:
  void ShowIsle(const Ref<IIsle>& isle) final {
    if (const auto own = As<TIsle>(isle); own && !own->IsDisposed()) {
      _mediator = MakeMediator(*own);
    }
  }
  void HideIsle() final {
    if (const auto mediator = std::exchange(_mediator, {})) {
      mediator->Dispose();
    }
  }

 protected:
  /// `Dispose` ends it.
  virtual Ref<Object> MakeMediator(const TIsle& isle) = 0;

 private:
  Ref<Object> _mediator;
};

/// Of a player's isle.
using UserIslePart = IslePartOf<UserIsle>;

}  // namespace world
