/*
 * Fills the view of an account and the list of options for buying it. Init sets what stays the
 * same for the account and ends with ShowActivation, which can be called again by itself to
 * refresh the remaining time and the options. A click travels from the button through the item's
 * ClickEvent to the view, which asks the controller to start the purchase. While an option is
 * being processed, its button is disabled.
 */
#include "player/accounts/AccountView.h"

#include "data/cost/Payer.h"
#include "data/rows/DicBankExt.h"
#include "data/rows/DicOptionsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "framework/text/TimeUtils.h"
#include "items/bank/BankOptionView.h"
#include "player/accounts/AccountColor.h"
#include "player/accounts/AccountsController.h"
#include "protocol/DicBank.pb.h"
#include "protocol/DicOptions.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/user/UserManager.h"
#include "ui/assets/GameImage.h"
#include "ui/progress/BacktimeView.h"
#include "ui/states/ButtonWithCost.h"

COMPONENT(OptionBuyButtonItem);
COMPONENT(AccountView);

namespace {

// A positive external price decides it, even if the option has an in-game price too.
bool IsForRealMoney(const bank::BankOptionData& option) { return option.ExtPrice.ExtPriceValue > 0; }

// Real money takes the ready-made string; an in-game price is a number with its digits spaced. An
// option with neither gives an empty text.
std::string PriceText(const bank::BankOptionData& option) {
  return IsForRealMoney(option) ? option.ExtPrice.ExtPriceString
         : option.Price         ? StringUtils::GetNumberStringWithSpaces(option.Price->Value())
                                : std::string();
}

}  // namespace

void OptionBuyButtonItem::SetOptionData(Option option) {
  _option = std::move(option);
  _optionName->SetText(AccountOptionsDicExt::GetTitle(*_option->AccountOptionsDic));
  const bool isForRealMoney = IsForRealMoney(*_option);
  _buttonLabel->SetText(isForRealMoney ? PriceText(*_option) : GameLocalization::GetValue("BUY"));
  // The store asks for real money itself.
  _button->Price().Init(isForRealMoney ? Ref<Payer>() : Game::Instance()->Get<UserManager>()->Payer(),
                        isForRealMoney || !_option->Price ? Money() : *_option->Price);
  const auto& before = _option->ParentAccountOption;
  _saleLabel->GetObject().SetActive(bool(before));
  // The old price is formatted by its own kind, which need not be that of the current option.
  _saleLabel->SetText(before ? "<s>" + PriceText(*before) + "</s>" : std::string());
  _vipPointsView->SetPoints(_option->VipPointsInteger());
  ListenToData(_button, &Button::ClickedEvent, {this, &OptionBuyButtonItem::HandleClick});
  ListenToData(_option, &bank::BankOptionData::IsProcessingChangedEvent,
               {this, &OptionBuyButtonItem::ShowWhetherItIsOpen});
  // The event reports only later changes, so the present state has to be shown once by hand.
  ShowWhetherItIsOpen();
}

void OptionBuyButtonItem::ShowWhetherItIsOpen() { _button->SetInteractable(!_option->IsProcessing()); }

void AccountView::Init(Ref<AccountsController> controller, Ref<AccountDataDecorator> account) {
  _controller = std::move(controller);
  _account = std::move(account);
  const auto& row = *_account->AccountDic();
  // The duration is formatted once and put into both descriptions. It is stored in milliseconds: a
  // day, 86400000, becomes 86400 seconds before formatting.
  const auto withDuration =
      [duration = TimeUtils::Format(TimeUtils::MsToSec(row.max_duration()))](std::string text) {
        return StringExt::Replacer(std::move(text), {{"duration", duration}});
      };
  SetAccountLook(*_ground, "art", *_account);
  _title->SetText(_account->Title());
  _description->SetText(withDuration(AccountDicExt::GetDescription(row)));
  _clarificationDescription->SetText(withDuration(AccountDicExt::GetClarificationDescription(row)));
  _image->SetAssetId(AssetOrNone(AccountDicExt::GetFullImageAssetId, row));
  const auto& sticker = _account->StickerDic();
  // Without a sticker the asset id is empty, which replaces the ribbon of an account shown before.
  _saleRibbon->SetAssetId(sticker ? AssetOrNone(OptionStickerDicExt::GetSaleRibbon256AssetId, *sticker)
                                  : std::string());
  ShowActivation();
}

void AccountView::ShowActivation() {
  const bool isActive = !_account->IsExpired();
  _activeBlock->SetActive(isActive);
  // The account's own data is read only while it is active; an expired one gets an empty back
  // time.
  _activeBacktime->SetBackTime(isActive ? _account->Account()->BackTime() : Ref<BackTime>());
  _actionTitle->SetText(
      GameLocalization::GetValue(isActive ? "ACCOUNT/ACTION_TITLE/EXTEND" : "ACCOUNT/ACTION_TITLE/ACTIVATE"));
  // This runs again on each refresh, so the old items must go first or the options would be listed
  // twice. Each new item then gets its click handler exactly once.
  _optionsContainer->DestroyChildren();
  for (const auto& option : _account->Options) {
    const auto item = _optionViewTemplate.Make(_optionsContainer.Get());
    item->SetOptionData(option);
    item->ClickEvent += {this, &AccountView::HandleOptionClick};
  }
}

void AccountView::HandleOptionClick(const OptionBuyButtonItem::Option& option) {
  _controller->StartBuyAccount(*_account, option);
}
