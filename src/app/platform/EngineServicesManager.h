/*
 * Declares a manager whose start runs as a routine, which it keeps in order to stop it midway.
 */
#pragma once

#include "engine/Task.h"
#include "framework/app/IBaseManager.h"

/// Starts the engine's online services.
class EngineServicesManager final : public Object, public IBaseManager {
 public:
  void Init() override;
  void Deinit() override;
  std::string Name() const override { return "EngineServicesManager"; }

 private:
  Task<> Start();

  Ref<Routine> _starting;
};
