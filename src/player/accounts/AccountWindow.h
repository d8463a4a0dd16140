#pragma once

#include "ui/windows/ClosableBaseWindow.h"

class AbstractBacktimeView;
class AccountDataDecorator;
class GameRawImage;
class Text;

class AccountWindowArgs final : public BaseWindowArgs {
 public:
  explicit AccountWindowArgs(Ref<AccountDataDecorator> account);

  const Ref<AccountDataDecorator> Account;
};

/// A premium account: what it gives, and how long the player still has it.
class AccountWindow final : public ClosableBaseWindow<AccountWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Accounts/AccountWindow";

 private:
  void OnShow(AccountWindowArgs& args) override;
  void HandleAccountChanged(const Ref<AccountDataDecorator>& account);
  void ShowActivation();

  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _clarificationDescription{"_clarificationDescription"};
  Authored<SceneObject> _activeBlock{"_activeBlock"};
  Authored<AbstractBacktimeView> _activeBacktime{"_activeBacktime"};
  Authored<GameRawImage> _image{"_image"};
  Authored<GameRawImage> _saleRibbon{"_saleRibbon"};
};
