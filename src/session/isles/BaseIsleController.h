/*
 * Carries changes of an isle to those concerned: the current flag and disposal go out as events,
 * and new dictionaries go to each building, which keeps its own.
 */
#pragma once

#include "data/tables/IDictProvider.h"
#include "framework/AbstractController.h"
#include "session/isles/BaseBuildingData.h"

namespace world {

template <class M, class E>
class BaseIsleController : public AbstractController<M, E> {
 public:
  using AbstractController<M, E>::AbstractController;

  void SetIsCurrentIsle(bool isCurrent) {
    // Set before the event, so that listeners who read the model see the new value.
    this->Model()->IsCurrentIsle = isCurrent;
    this->Events()->IsCurrentChangedEvent();
  }
  void Dispose() override {
    if (const Ref<E> events = this->Events()) {
      events->DisposeEvent();
    }
    AbstractController<M, E>::Dispose();
  }

 protected:
  // An override in a derived class must call this one, or its buildings keep their old prices when
  // the dictionaries change.
  void HandleRun() override {
    this->Listen(this->Model()->DictProvider(), &IDictProvider::ChangedEvent,
                 {this, &BaseIsleController::HandleDictChanged});
  }

 private:
  /// A sale begins and ends in the middle of the game.
  void HandleDictChanged() {
    for (const auto& [type, building] : this->Model()->Buildings) {
      building->SetDictionaries(this->Model()->Dictionaries());
    }
  }
};

}  // namespace world
