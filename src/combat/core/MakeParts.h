/*
 * Builds the parts of a fight in the order in which they need each other, model and events, then
 * controller, then view mediator, registers them, and returns the model in its concrete type.
 */
#pragma once

#include "app/SceneAppManager.h"
#include "combat/core/AbstractCombat.h"
#include "combat/core/AbstractCombatViewMediator.h"

template <class M, class E, class C, class V, class... Services>
Ref<M> AbstractCombat::MakeParts(const CombatMode& mode, Ref<CombatDependencies> dependencies,
                                 Services&&... services) {
  const auto model = Make<M>(std::move(dependencies), _await, _loggedUser, _user);
  const auto events = Make<E>();
  const auto controller = Make<C>(model, events, std::forward<Services>(services)...);
  SetParts(mode, model, controller, Make<V>(model, events, controller));
  return model;
}
