#pragma once

#include "ui/windows/ClosableBaseWindow.h"

class AbstractBacktimeView;
class AccountDataDecorator;
class AccountsController;
class ButtonWithCost;
class GameRawImage;
class Text;
class VipPointsView;
namespace bank {
class AccountOptionData;
}

/// For how long an account can be had, and for what.
class OptionBuyButtonItem final : public Component {
 public:
  using Option = Ref<bank::AccountOptionData>;

  void SetOptionData(Option option);

  Event<const Option&> ClickEvent;

 private:
  void HandleClick() { ClickEvent(_option); }
  void ShowWhetherItIsOpen();

  Authored<Text> _optionName{"_optionName"};
  Authored<ButtonWithCost> _button{"_button"};
  /// What it costs in real money, or only "Buy" beside the price.
  Authored<Text> _buttonLabel{"_buttonLabel"};
  /// What it cost before.
  Authored<Text> _saleLabel{"_saleLabel"};
  Authored<VipPointsView> _vipPointsView{"_vipPointsView"};
  Option _option;
};

/// A premium account: what it gives, how long the player still has it, and for how long more he can.
class AccountView final : public Component {
 public:
  void Init(Ref<AccountsController> controller, Ref<AccountDataDecorator> account);
  /// What the player has of it now.
  void ShowActivation();

 private:
  void HandleOptionClick(const OptionBuyButtonItem::Option& option);

  Authored<SceneObject> _ground{"_ground"};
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
  Ref<AccountsController> _controller;
  Ref<AccountDataDecorator> _account;
};

class AccountWindowArgs final : public BaseWindowArgs {
 public:
  AccountWindowArgs(Ref<AccountsController> controller, Ref<AccountDataDecorator> account);
  ~AccountWindowArgs() override;

  const Ref<AccountsController> Controller;
  const Ref<AccountDataDecorator> Account;
};

/// The window of one account. If somebody works for the player while he has it, that one is here too.
class AccountWindow final : public ClosableBaseWindow<AccountWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Accounts/AccountWindow";

 private:
  void OnShow(AccountWindowArgs& args) override;
  void OnClose() override;
  void HandleAccountChanged(const Ref<AccountDataDecorator>& account);
  void ShowView();
  /// Also without the account, as long as he holds something of the player's.
  bool HasAssistant() const;

  Authored<SceneObject> _viewContainer{"_viewContainer"};
  Template<AccountView> _defaultViewTemplate{"_defaultViewTemplate"};
  /// Beside the assistant.
  Template<AccountView> _manufactureViewTemplate{"_manufactureViewTemplate"};
  Ref<AccountView> _view;
  bool _showsAssistant = false;
};
