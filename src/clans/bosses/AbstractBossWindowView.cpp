/*
 * Makes a mediator whenever the page is enabled and disposes of it when the page is disabled or
 * destroyed.
 */
#include "clans/bosses/AbstractBossWindowView.h"

#include "engine/scene/ComponentClass.h"

COMPONENT_INTERFACE(boss::AbstractBossWindowView);

namespace boss {

void AbstractBossWindowView::OnEnable() {
  if (_instance) {
    _mediator = CreateMediator(*_instance);
    SetViewIfReady();
  }
}

void AbstractBossWindowView::Start() {
  _started = true;
  SetViewIfReady();
}

void AbstractBossWindowView::SetViewIfReady() {
  // If OnEnable comes before Start, Start hands over the view; at later showings OnEnable does so
  // itself.
  if (_started && _mediator) {
    _mediator->SetView(Ref<Object>(this));
  }
}

void AbstractBossWindowView::EndMediator() {
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

void AbstractBossWindowView::OnDestroy() {
  EndMediator();
  _instance = nullptr;
}

}  // namespace boss
