#pragma once

#include "framework/app/IBaseManager.h"

class EventBus;

/// Owns the bus on which everybody publishes news for the whole application.
class EventBusManager final : public Object, public IBaseManager {
 public:
  void Init() override;
  void Deinit() override;
  std::string Name() const override { return "EventBusManager"; }

  /// Empty before `Init` and after `Deinit`.
  const Ref<::EventBus>& EventBus() const { return _eventBus; }

 private:
  Ref<::EventBus> _eventBus;
};
