/*
 * Holds the model, events and controller of one boss, and finds out what to tell listeners by
 * comparing state and health before and after a write.
 */
#include "clans/bosses/BossInstance.h"

#include "protocol/ModBoss.pb.h"

namespace boss {

BossInstance::BossInstance(Ref<BossInstanceModel> model) : _model(std::move(model)) {}

void BossInstance::OnMade() {
  _controller = Make<BossInstanceController>(_model, _events);
  _controller->Run();
}

void BossInstance::SetInstanceInfo(Shared<protocol::boss::InstanceInfo> value) {
  // Both old values must be read before the new record replaces them.
  const uint64_t health = CurrentHealth();
  const auto state = _model->CurrentState();
  _model->SetInstanceInfo(std::move(value));
  if (state != _model->CurrentState()) {
    _events->InstanceStateChangedEvent();
  }
  if (health != CurrentHealth()) {
    _events->HealthChangedEvent();
  }
}

void BossInstance::SetCurrentHealth(uint64_t value) {
  if (value != CurrentHealth()) {
    _model->SetCurrentHealth(value);
    _events->HealthChangedEvent();
  }
}

void BossInstance::Dispose() {
  // Taken out of the field first, so a second call finds nothing to end.
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
}

}  // namespace boss
