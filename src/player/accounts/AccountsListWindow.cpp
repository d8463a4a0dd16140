/*
 * Lists the available premium accounts with the time left of each, and above them a running bank
 * promotion if there is one. The window makes one item per account; each item then follows the
 * account changes by itself and redraws its time. A press on an item goes to the accounts manager,
 * which opens the account's window. The promotion part works only while a bank runs.
 */
#include "player/accounts/AccountsListWindow.h"

#include "data/rows/DicBankExt.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "items/bank/Bank.h"
#include "player/accounts/AccountColor.h"
#include "protocol/DicBank.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/bank/PaymentBonus.h"
#include "session/managers/AccountsManager.h"
#include "ui/assets/GameImage.h"
#include "ui/progress/BacktimeView.h"

using protocol::dic::OptionTypesDic;

COMPONENT(AccountsListItemView);
COMPONENT(AccountsListWindow);

namespace {

std::string TimeLeft(float seconds) {
  return StringExt::Replacer(GameLocalization::GetValue("ACCOUNTS_LIST/ITEM/BACKTIME_TEXT"),
                             {{"backtime", TimeUtils::Format(seconds)}});
}

}  // namespace

void AccountsListItemView::Start() {
  // The buttons do the same as a press on the item itself.
  for (const auto& button : _buttons.All()) {
    Listen(button, &Button::ClickedEvent, {this, &AccountsListItemView::Select});
  }
}

void AccountsListItemView::SetData(Ref<AccountDataDecorator> data) {
  _data = std::move(data);
  SetAccountLook(GetObject(), "itemCard", *_data);
  SetAccountLook(*_ground, "art", *_data);
  _title->SetText(_data->Title());
  _image->SetAssetId(AssetOrNone(AccountDicExt::GetImageListItemAssetId, *_data->AccountDic()));
  const auto& sticker = _data->StickerDic();
  _saleRibbon->SetAssetId(sticker ? AssetOrNone(OptionStickerDicExt::GetSaleRibbon256AssetId, *sticker)
                                  : std::string());
  // Set before ShowTime, so that the first time shown already has this format.
  _backtimeView->FormatBackTimeCallback = TimeLeft;
  ShowTime();
  ListenToData(Game::Instance()->Get<AccountsManager>()->Events(), &AccountsEvents::AccountChangedEvent,
               {this, &AccountsListItemView::HandleAccountChanged});
}

void AccountsListItemView::ShowTime() {
  // An account that the player doesn't have may have no data; the countdown then gets an empty
  // time.
  const auto account = _data->Account();
  _backtimeView->SetBackTime(account ? account->BackTime() : Ref<BackTime>());
  SetCurrentState(_data->IsExpired() ? AccountState::NOT_ACTIVE : AccountState::ACTIVE);
}

void AccountsListItemView::HandleAccountChanged(const Ref<AccountDataDecorator>& account) {
  // Each item hears of every changed account and redraws only for one that its data includes.
  if (_data->Includes(*account)) {
    ShowTime();
  }
}

// The window doesn't open at once, as the manager first asks what is on sale.
void AccountsListItemView::Select() { Game::Instance()->Get<AccountsManager>()->ShowAccountWindow(_data); }

void AccountsListWindow::OnShow(AccountsListWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  for (const auto& account : Game::Instance()->Get<AccountsManager>()->Model()->AvailAccounts()) {
    _defaultListItemTemplate.Make(_itemsContainer.Get())->SetData(account);
  }
  if (const auto bank = Bank::Running()) {
    Listen(_promotion, &BankPromotionView::InfoButtonClickedEvent, &BankPromotionInfoWindow::Show);
    Listen(_promotion->Get<ComponentPointerClickHandler>(), &ComponentPointerClickHandler::OnClickEvent,
           {this, &AccountsListWindow::HandlePromotionClicked});
    // Listened to before the request below, so that its answer can't be missed. ShowPromotion runs
    // only on this event; until then the promotion stays as it was authored.
    Listen(bank->BankEvents(), &bank::BankEvents::ActivePromotionsReceivedEvent,
           {this, &AccountsListWindow::ShowPromotion});
    bank->BankController()->RequestActivePromotions();
  }
}

void AccountsListWindow::ShowPromotion() {
  const auto& running = Bank::Running()->BankModel()->ActivePromotions;
  // An empty list hides the promotion, and the first element is read only if there is one.
  _promotion->GetObject().SetActive(!running.empty());
  if (!running.empty()) {
    _promotion->SetPromotionsDic(running.front());
  }
}

void AccountsListWindow::HandlePromotionClicked() {
  const auto bank = Bank::Running();
  // A current payment bonus names the bank's tab to open; without one it is the tab of DIAMOND.
  const auto& bonus = bank->PaymentBonusModel()->CurrentPaymentBonusesDic;
  bank->ShowBankWindow(
      bonus ? static_cast<OptionTypesDic::OptionType>(bonus->tab_id()) : OptionTypesDic::DIAMOND,
      WindowOpenReasonSource::Accounts);
}
