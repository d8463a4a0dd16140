#pragma once

#include "ui/states/ComponentWithStates.h"
#include "views/accounts/AccountState.h"

class AbstractBacktimeView;
class AccountDataDecorator;
class Button;
class GameRawImage;
class Text;

/// A premium account on another window: what it gives, whether the player has it, and for how long still. A
/// press opens its own window. In a template:
///
///     <LiveAccountBanner account="TradeAccountBannerView" ground="green"/>
class AbstractAccountBannerView : public ComponentWithStates<AccountState> {
 public:
  void Start() override;

 protected:
  /// The separator stands between "Active for" and the time.
  AbstractAccountBannerView(uint32_t accountId, const char* separator)
      : _accountId(accountId), _separator(separator) {}

 private:
  void HandleAccountChanged(const Ref<AccountDataDecorator>& account);
  void HandleButtonClick();
  void Show();

  const uint32_t _accountId;
  const char* const _separator;
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<GameRawImage> _image{"_image"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  AuthoredList<Button> _buttons{"_buttons"};
  /// Which of the account's pictures it has, by its name in the static data's schema.
  Authored<std::string> _backroundContentResource{"_backroundContentResource", "BANNER_1"};
  Ref<AccountDataDecorator> _data;
};

class BattleAccountBannerView : public AbstractAccountBannerView {
 public:
  explicit BattleAccountBannerView(const char* separator = "\n");
};

/// As wide as a window, so all on one line.
class BattleAccountBannerViewLong final : public BattleAccountBannerView {
 public:
  BattleAccountBannerViewLong() : BattleAccountBannerView(" ") {}
};

class ManufactureAccountBannerView final : public AbstractAccountBannerView {
 public:
  ManufactureAccountBannerView();
};

class TradeAccountBannerView final : public AbstractAccountBannerView {
 public:
  TradeAccountBannerView();
};
