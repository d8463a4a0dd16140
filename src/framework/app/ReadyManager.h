#pragma once

#include "framework/app/IBaseManager.h"

/// Keeps the place of a manager that this build doesn't have: ready at once.
class ReadyManager final : public Object, public IBaseManager {
 public:
  explicit ReadyManager(std::string name) : _name(std::move(name)) {}

  void Init() override { InitCompleteEvent(*this); }
  void Deinit() override { DeinitCompleteEvent(*this); }
  std::string Name() const override { return _name; }

 private:
  const std::string _name;
};
