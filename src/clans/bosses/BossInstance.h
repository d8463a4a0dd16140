#pragma once

#include "clans/bosses/BossInstanceController.h"

namespace boss {

/// A boss on somebody's isle, with a feature of his own: `instance->Model()->MyTeam()`.
class BossInstance final : public Object {
 public:
  explicit BossInstance(Ref<BossInstanceModel> model);

  const Ref<BossInstanceModel>& Model() const { return _model; }
  const Ref<BossInstanceEvents>& Events() const { return _events; }
  const Ref<BossInstanceController>& Controller() const { return _controller; }

  // What differs afterwards is told of.

  void SetInstanceInfo(Shared<protocol::boss::InstanceInfo> value);
  uint64_t CurrentHealth() const { return _model->CurrentHealth(); }
  void SetCurrentHealth(uint64_t value);

  void Dispose() override;

 private:
  void OnMade() override;

  Ref<BossInstanceModel> _model;
  Ref<BossInstanceEvents> _events = Make<BossInstanceEvents>();
  Ref<BossInstanceController> _controller;
};

}  // namespace boss
