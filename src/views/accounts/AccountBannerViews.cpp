/*
 * Shows one kind of account in a banner, with its texts, picture, remaining time and state. The
 * constructors fix the account id and the separator; Start looks the account up, subscribes to
 * changes and clicks, and draws through Show, which runs again whenever that account changes.
 */
#include "views/accounts/AccountBannerViews.h"

#include "data/rows/DicPlayerExt.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/TimeUtils.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/managers/AccountsManager.h"
#include "ui/assets/GameImage.h"
#include "ui/progress/BacktimeView.h"

using protocol::dic::AccountDic;

COMPONENT(BattleAccountBannerView);
COMPONENT(BattleAccountBannerViewLong);
COMPONENT(ManufactureAccountBannerView);
COMPONENT(TradeAccountBannerView);

BattleAccountBannerView::BattleAccountBannerView(const char* separator)
    : AbstractAccountBannerView(AccountDic::BATTLE_ACCOUNT, separator) {}
ManufactureAccountBannerView::ManufactureAccountBannerView()
    : AbstractAccountBannerView(AccountDic::MANUFACTURE_ACCOUNT, " ") {}
// The trade banner goes by the id MARKET_ACCOUNT.
TradeAccountBannerView::TradeAccountBannerView()
    : AbstractAccountBannerView(AccountDic::MARKET_ACCOUNT, " ") {}

void AbstractAccountBannerView::Start() {
  const auto accounts = Game::Find<AccountsManager>();
  if (accounts && accounts->Model()) {
    _data = accounts->Model()->TryGetAccount(_accountId);
  }
  // Without the manager, its model or the account, the banner hides before it subscribes to
  // anything. The handlers and Show therefore rely on _data being set, and the code below on
  // accounts being there.
  if (!_data) {
    GetObject().SetActive(false);
    return;
  }
  // Set before Show passes a time to the view. It captures a copy of the separator rather than the
  // banner; with " " the text is the label, a space and the formatted time.
  _backtimeView->FormatBackTimeCallback = [separator = _separator](float seconds) {
    return GameLocalization::GetValue("ACCOUNT/ACTIVE_BACKTIME") + separator + TimeUtils::Format(seconds);
  };
  Listen(accounts->Events(), &AccountsEvents::AccountChangedEvent,
         {this, &AbstractAccountBannerView::HandleAccountChanged});
  for (const auto& button : _buttons.All()) {
    Listen(button, &Button::ClickedEvent, {this, &AbstractAccountBannerView::HandleButtonClick});
  }
  Show();
}

void AbstractAccountBannerView::HandleAccountChanged(const Ref<AccountDataDecorator>& account) {
  // The event reports changes of other accounts too; this picks out the banner's own by identity.
  if (account == _data) {
    Show();
  }
}

void AbstractAccountBannerView::HandleButtonClick() {
  Game::Instance()->Get<AccountsManager>()->ShowAccountWindow(_data);
}

void AbstractAccountBannerView::Show() {
  const auto& row = *_data->AccountDic();
  const auto account = _data->Account();
  _title->SetText(AccountDicExt::GetTitleInBanner(row));
  _description->SetText(AccountDicExt::GetDescriptionInBanner(row));
  // The account itself may be missing although its _data exists; an empty BackTime then replaces
  // whatever time was shown before.
  _backtimeView->SetBackTime(account ? account->BackTime() : Ref<BackTime>());
  SetCurrentState(_data->IsExpired() ? AccountState::NOT_ACTIVE : AccountState::ACTIVE);
  // Zeroed first, because protobuf's Parse leaves the value alone when the name is unknown; the
  // picture is then looked up for the enum's zero value.
  AccountDic::ContentResource picture{};
  AccountDic::ContentResource_Parse(*_backroundContentResource, &picture);
  _image->SetAssetId(AssetOrNone([&] { return AccountDicExt::GetContentResourceAssetId(row, picture); }));
}
