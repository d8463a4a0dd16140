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

  uint64_t CurrentHealth() const { return _model->CurrentHealth(); }
  /// Another one is told of.
  void SetCurrentHealth(uint64_t value);

  void Dispose() override;

 private:
  Ref<BossInstanceModel> _model;
  Ref<BossInstanceEvents> _events;
  Ref<BossInstanceController> _controller;
};

}  // namespace boss
