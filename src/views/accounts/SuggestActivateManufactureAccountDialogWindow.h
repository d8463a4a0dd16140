#pragma once

#include "ui/windows/BaseDialogWindow.h"

class AccountDataDecorator;
class GameRawImage;

class SuggestActivateManufactureAccountDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  explicit SuggestActivateManufactureAccountDialogWindowArgs(Ref<AccountDataDecorator> account);
  ~SuggestActivateManufactureAccountDialogWindowArgs() override;

  const Ref<AccountDataDecorator> AccountDataDecorator;
};

/// Tells who has no craft account what the helper would do for him.
class SuggestActivateManufactureAccountDialogWindow final
    : public BaseDialogWindow<SuggestActivateManufactureAccountDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID =
      "Prefabs/UI/Windows/Accounts/SuggestActivateManufactureAccountDialogWindow";

  /// With a button that opens the account's window.
  static void Show(const Ref<AccountDataDecorator>& account);

 private:
  void HandleContent() override;

  Authored<GameRawImage> _image{"_image"};
};
