/*
 * Declares two portal dialogs, each as a pair of an arguments class that reads the model once and
 * a window that shows what it was given. Later changes of the model don't reach an open window
 * through its arguments.
 */
#pragma once

#include "ui/assets/GameImage.h"
#include "ui/windows/BaseDialogWindow.h"

class PortalsModel;

class NotEnoughPortalsScoreWindowArgs final : public BaseDialogWindowArgs {
 public:
  explicit NotEnoughPortalsScoreWindowArgs(const PortalsModel& model);
};

/// The player lacks the portal's currency for what he wants to buy.
class NotEnoughPortalsScoreWindow final : public BaseDialogWindow<NotEnoughPortalsScoreWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Portals/NotEnoughPortalsScoreWindow";

  void Awake() override;

 private:
  // The text in the arguments is already the finished message from the portal's row, so it is set
  // as it is.
  void HandleDescription() override { DescriptionField().SetText(WindowArgs()->Description); }
  void HandleOk() { Close(WindowCloseReason::button); }

  Authored<Button> _okButton{"_okButton"};
};

// Holds the counter as ready text, so the caller does the formatting and the window needs no
// knowledge of the sum's unit.
class PortalsInfoWindowArgs final : public BaseDialogWindowArgs {
 public:
  PortalsInfoWindowArgs(const PortalsModel& model, std::string description, std::string counterTitle,
                        std::string counterValue);

  std::string DecorIconAsset;
  std::string CounterTitle;
  std::string CounterValue;
};

/// Explains something about the portal, with the sum that it is about.
class PortalsInfoWindow final : public BaseDialogWindow<PortalsInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Portals/PortalsInfoWindow";

 private:
  void HandleDescription() override { DescriptionField().SetText(WindowArgs()->Description); }
  void HandleContent() override;

  Authored<GameRawImage> _decorIcon{"_decorIcon"};
  Authored<Text> _counterTitle{"_counterTitle"};
  Authored<Text> _counterValue{"_counterValue"};
};
