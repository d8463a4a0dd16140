/*
 * Declares the window for the helper's rewards and its arguments, which carry the controller that
 * it reads from and sends its buttons to.
 */
#pragma once

#include "ui/windows/ClosableBaseWindow.h"

class ManufactureAssistController;

class ManufactureAssistantRewardStorageWindowArgs final : public BaseWindowArgs {
 public:
  explicit ManufactureAssistantRewardStorageWindowArgs(Ref<ManufactureAssistController> controller);
  ~ManufactureAssistantRewardStorageWindowArgs() override;

  // Must not be none, since OnShow uses it unchecked. The reference keeps the controller alive as
  // long as the arguments are.
  const Ref<ManufactureAssistController> Controller;
};

/// What has come of the things that the helper has taken apart.
class ManufactureAssistantRewardStorageWindow final
    : public WindowWhitCloseButton<ManufactureAssistantRewardStorageWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID =
      "Prefabs/UI/Windows/Assistants/Manufacture/ManufactureAssistantRewardStorageWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(ManufactureAssistantRewardStorageWindowArgs& args) override;
  void HandleSortValueChanged(bool isSorted);
  void RenderItems();
};
