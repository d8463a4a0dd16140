#include "player/accounts/AccountWindow.h"

#include "data/rows/DicBankExt.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "protocol/DicBank.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountDataDecorator.h"
#include "session/managers/AccountsManager.h"
#include "ui/assets/GameImage.h"
#include "ui/progress/BacktimeView.h"

COMPONENT(AccountWindow);

AccountWindowArgs::AccountWindowArgs(Ref<AccountDataDecorator> account) : Account(std::move(account)) {}

void AccountWindow::OnShow(AccountWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& row = *args.Account->AccountDic();
  const auto withDuration =
      [duration = TimeUtils::Format(TimeUtils::MsToSec(row.max_duration()))](std::string text) {
        return StringExt::Replacer(std::move(text), {{"duration", duration}});
      };
  _title->SetText(args.Account->Title());
  _description->SetText(withDuration(AccountDicExt::GetDescription(row)));
  _clarificationDescription->SetText(withDuration(AccountDicExt::GetClarificationDescription(row)));
  _image->SetAssetId(AccountDicExt::GetFullImageAssetId(row));
  const auto& sticker = args.Account->StickerDic();
  _saleRibbon->SetAssetId(sticker ? OptionStickerDicExt::GetSaleRibbon256AssetId(*sticker) : std::string());
  ShowActivation();
  Listen(Game::Instance()->Get<AccountsManager>()->Events(), &AccountsEvents::AccountChangedEvent,
         {this, &AccountWindow::HandleAccountChanged});
}

void AccountWindow::HandleAccountChanged(const Ref<AccountDataDecorator>& account) {
  if (account == WindowArgs()->Account) {
    ShowActivation();
  }
}

void AccountWindow::ShowActivation() {
  const auto& account = *WindowArgs()->Account;
  _activeBlock->SetActive(!account.IsExpired());
  _activeBacktime->SetBackTime(account.IsExpired() ? Ref<BackTime>() : account.Account()->BackTime());
}
