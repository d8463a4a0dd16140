#pragma once

#include "framework/app/Feature.h"
#include "items/assistants/ManufactureAssistController.h"

/// Takes things apart on the server and keeps what comes of them.
class ManufactureAssistant final : public BaseAssistant {
 public:
  explicit ManufactureAssistant(Ref<UserData> user) : _user(std::move(user)) {}

  /// None before he runs.
  const Ref<ManufactureAssistController>& Controller() const { return _feature.Controller; }
  bool HoldsItems() const override;

 private:
  void HandleRun(const protocol::AssistantStatus& status) override;
  void HandleStop() override { _feature.End(); }

  const Ref<UserData> _user;
  Feature<ManufactureAssistModel, ManufactureAssistantEvents, ManufactureAssistController> _feature;
};
