#pragma once

#include "engine/Event.h"
#include "engine/Log.h"

/// An event with listeners from many features: one that throws is logged, and the others hear it all the
/// same.
template <class... Args>
class GuardedEvent final : public detail::EventOf<void(Args...)> {
  using Base = detail::EventOf<void(Args...)>;

 public:
  void operator()(Args... args) const {
    if (this->IsEmpty()) {
      return;
    }
    const typename Base::Raising handlers(*this);
    for (size_t i = 0; i < handlers.Count(); ++i) {
      Guarded([&] { Base::Handler::Call(handlers[i], args...); });
    }
  }
};
