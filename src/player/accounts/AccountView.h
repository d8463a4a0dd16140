#pragma once

#include "engine/scene/Authored.h"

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

/// An account as its window shows it; what kind that is decides how.
class AbstractAccountView : public Component {
 public:
  virtual void Init(Ref<AccountsController> controller, Ref<AccountDataDecorator> account) = 0;
  /// What the player has of it now, and what is on sale.
  virtual void ShowActivation() = 0;
};

/// A premium account: what it gives, how long the player still has it, and for how long more he can.
class AccountView final : public AbstractAccountView {
 public:
  void Init(Ref<AccountsController> controller, Ref<AccountDataDecorator> account) override;
  void ShowActivation() override;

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
