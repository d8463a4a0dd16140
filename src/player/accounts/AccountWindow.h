#pragma once

#include "data/tables/Row.h"
#include "ui/windows/ClosableBaseWindow.h"

class AbstractBacktimeView;
class AccountDataDecorator;
class AccountsController;
class ButtonWithCost;
class GameRawImage;
class Text;
namespace protocol::dic {
class AccountOptionsDic;
}

/// For how long an account can be had, and for what.
class OptionBuyButtonItem final : public Component {
 public:
  using Option = Row<protocol::dic::AccountOptionsDic>;

  void SetOptionData(Option option);

  Event<const Option&> ClickEvent;

 private:
  void HandleClick() { ClickEvent(_option); }

  Authored<Text> _optionName{"_optionName"};
  Authored<ButtonWithCost> _button{"_button"};
  Option _option;
};

class AccountWindowArgs final : public BaseWindowArgs {
 public:
  AccountWindowArgs(Ref<AccountsController> controller, Ref<AccountDataDecorator> account);
  ~AccountWindowArgs() override;

  const Ref<AccountsController> Controller;
  const Ref<AccountDataDecorator> Account;
};

/// A premium account: what it gives, how long the player still has it, and for how long more he can.
class AccountWindow final : public ClosableBaseWindow<AccountWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Accounts/AccountWindow";

 private:
  void OnShow(AccountWindowArgs& args) override;
  void OnClose() override;
  void HandleAccountChanged(const Ref<AccountDataDecorator>& account);
  void ShowActivation();
  void HandleOptionClick(const OptionBuyButtonItem::Option& option);

  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _clarificationDescription{"_clarificationDescription"};
  Authored<SceneObject> _activeBlock{"_activeBlock"};
  Authored<AbstractBacktimeView> _activeBacktime{"_activeBacktime"};
  Authored<Text> _actionTitle{"_actionTitle"};
  Template<OptionBuyButtonItem> _optionViewTemplate{"_optionViewTemplate"};
  Authored<SceneObject> _optionsContainer{"_optionsContainer"};
  Authored<GameRawImage> _image{"_image"};
  Authored<GameRawImage> _saleRibbon{"_saleRibbon"};
};
