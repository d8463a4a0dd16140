#pragma once

#include "player/accounts/AccountView.h"
#include "ui/elements/Labels.h"
#include "ui/progress/BacktimeView.h"
#include "views/rewards/RewardsTab.h"

class ClanAccount;

/// One of the accounts that a clan can have, and how long it still has it.
class ClanAccountTabView final : public RewardsTab {
 public:
  void SetAccount(Ref<ClanAccount> account);
  const Ref<ClanAccount>& Account() const { return _account; }
  void UpdateAccount();

 private:
  Authored<GameRawImage> _saleBadge{"_saleBadge"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Ref<ClanAccount> _account;
};

/// The accounts of which a clan has one at a time. Its head buys it, and all members gain.
class ClanAccountView final : public AbstractAccountView {
 public:
  void Init(Ref<AccountsController> controller, Ref<AccountDataDecorator> account) override;
  void ShowActivation() override;

 private:
  void HandleTabClicked(const Ref<ClanAccountTabView>& tab);
  void SelectTab(const Ref<ClanAccountTabView>& tab);
  void ShowBonuses(const ClanAccount& account);
  void ShowOptions();
  void HandleOptionClick(const OptionBuyButtonItem::Option& option);
  /// None if no account is active.
  Ref<ClanAccount> ActiveAccount() const;

  Authored<Text> _title{"_title"};
  Authored<Text> _activeAccountStatusField{"_activeAccountStatusField"};
  /// Those of further accounts than there are tabs aren't shown.
  AuthoredList<ClanAccountTabView> _tabs{"_tabs"};
  Authored<SceneObject> _activeTabsParent{"_activeTabsParent"};
  Authored<SceneObject> _inactiveTabsParent{"_inactiveTabsParent"};
  Authored<Text> _description{"_description"};
  Authored<Text> _clarificationDescription{"_clarificationDescription"};
  Authored<GameRawImage> _image{"_image"};
  /// What it brings.
  Authored<Text> _contentTitle{"_contentTitle"};
  Authored<SceneObject> _bonuses{"_bonuses"};
  Template<SimpleIconValue> _bonusTemplate{"_bonusTemplate"};
  Authored<SceneObject> _optionsContainer{"_optionsContainer"};
  Template<OptionBuyButtonItem> _optionViewTemplate{"_optionViewTemplate"};

  Ref<AccountsController> _controller;
  Ref<AccountDataDecorator> _accounts;
  Ref<ClanAccountTabView> _selectedTab;
};
