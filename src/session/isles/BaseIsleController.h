#pragma once

#include "framework/AbstractController.h"

namespace world {

template <class M, class E>
class BaseIsleController : public AbstractController<M, E> {
 public:
  using AbstractController<M, E>::AbstractController;

  void SetIsCurrentIsle(bool isCurrent) {
    this->Model()->IsCurrentIsle = isCurrent;
    this->Events()->IsCurrentChangedEvent();
  }
  void Dispose() override {
    if (const Ref<E> events = this->Events()) {
      events->DisposeEvent();
    }
    AbstractController<M, E>::Dispose();
  }
};

}  // namespace world
