/*
 * Keeps the accounts' times and options current and tells the listeners through
 * AccountChangedEvent. News comes from the server, from the player's stored accounts, and from a
 * delayed call set for the next account to end. A purchase goes to the bank, after a dialog if the
 * account still runs. When the dictionaries change, a routine compares the account options with
 * those known before and may raise the notification count.
 */
#include "player/accounts/AccountsController.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/BankController.h"
#include "session/managers/BankManager.h"
#include "ui/windows/DialogWindow.h"

void AccountsController::HandleRun() {
  Listen(ServiceFactory::GetService<ServicesService>(), &ServicesService::AccountChangedEvent,
         {this, &AccountsController::HandleAccountChanged});
  Listen(Model()->User()->Accounts(), &AccountsStorage::AccountsChangedEvent,
         {this, &AccountsController::HandleAccountsKnown});
  Listen(Model()->Dictionaries, &IDictProvider::ChangedEvent,
         {this, &AccountsController::HandleDictsChanged});
  // Accounts that run already at the start need their end awaited too, without any news having
  // come.
  AwaitNextEnd();
}

void AccountsController::HandleStop() {
  StopComparing();
  if (const auto call = std::exchange(_nextEnd, {})) {
    call->Dispose();
  }
}

// Keeps at most one delayed call, for the running account that ends first. With 50 and 20 seconds
// left it waits for the one with 20; HandleEnded then calls this again and the one with 50 has its
// turn. If none runs, nothing is awaited.
void AccountsController::AwaitNextEnd() {
  Ref<AccountDataDecorator> next;
  for (const auto& account : Model()->AvailAccounts()) {
    if (!account->IsExpired() && (!next || *account->Account()->BackTime() < *next->Account()->BackTime())) {
      next = account;
    }
  }
  // The awaited account may have been prolonged or overtaken by another, so the old call goes even
  // if no new one follows.
  if (const auto call = std::exchange(_nextEnd, {})) {
    call->Dispose();
  }
  if (next) {
    _nextEnd = Make<BackTime::DelayedCall>(this, &AccountsController::HandleEnded, next);
    _nextEnd->SetDelay(next->Account()->BackTime());
  }
}

void AccountsController::HandleEnded(const Ref<AccountDataDecorator>& account) {
  AwaitNextEnd();
  TellChanged(account);
}

void AccountsController::HandleAccountChanged(const Shared<protocol::AccountInfo>& info) {
  const auto account = Model()->TryGetAccount(info->account_id());
  // Must be read before SetAccounts, as the comparison below tells by it whether the account got a
  // new AccountData or kept the one it had.
  const auto before = account ? account->Account() : Ref<AccountData>();
  google::protobuf::RepeatedPtrField<protocol::AccountInfo> changed;
  *changed.Add() = *info;
  Model()->User()->Accounts()->SetAccounts(changed);
  if (account && account->Account() == before) {
    // It lasts longer. Of one that begins he has heard already.
    HandleChanged(account);
  }
}

void AccountsController::HandleAccountsKnown() {
  for (const auto& account : Model()->SingleAccounts()) {
    const auto before = account->Account();
    // The result isn't needed. The call can give the decorator another AccountData, and the
    // comparison after it notices that.
    Model()->TryGetAccount(account->Id());
    if (account->Account() != before) {
      HandleChanged(account);
    }
  }
  // An account that has just begun may end before the one awaited so far.
  AwaitNextEnd();
}

void AccountsController::HandleLoggedInAgain() {
  if (const auto& browsed = Model()->CurrentBrowsedAccount) {
    HandleChanged(browsed);
  }
}

// While an account is browsed, listeners hear of the change only after the answer, when
// HandleOptions has renewed the Options they draw from. Otherwise no request is made and they hear
// at once.
void AccountsController::HandleChanged(const Ref<AccountDataDecorator>& account) {
  if (Model()->CurrentBrowsedAccount) {
    // What has just been bought may be on sale no longer.
    RequestAvailOptions()->AddResultHandler({this, &AccountsController::TellChanged, account});
  } else {
    TellChanged(account);
  }
}

void AccountsController::TellChanged(const Ref<AccountDataDecorator>& account) {
  Events()->AccountChangedEvent(account);
}

Ref<AccountsController::OptionsToken> AccountsController::RequestAvailOptions() {
  const auto token = AddRequestToken(ServiceFactory::GetService<ServicesService>()->GetAccountOptions());
  // Added before the token is handed out, so that handlers of the callers run after it.
  token->AddResultHandler({this, &AccountsController::HandleOptions});
  return token;
}

// Rebuilds the Options of each single account. An option must have a row in the dictionary, be on
// sale by the server's answer, and be known to the bank as an account option. With rows 11, 12 and
// 13, of which 12 and 13 are on sale and the bank knows only 12, just 12 remains. Without a bank
// all lists end up empty.
void AccountsController::HandleOptions(OptionsToken& token) {
  const auto& onSale = token.Result()->option_ids();
  const auto bank = Game::Instance()->Get<BankManager>()->BankModel();
  for (const auto& account : Model()->SingleAccounts()) {
    account->Options.clear();
    for (const auto& row :
         DictExt::TryGetAccountOptionsDicByAccountId(Model()->Dictionaries->D(), account->Id())) {
      const uint32_t id = row->base_option().option_id();
      const bool isOnSale = bank && std::ranges::find(onSale, id) != onSale.end();
      if (const auto option = isOnSale ? As<bank::AccountOptionData>(bank->TryGetOption(id)) : Option()) {
        account->Options.push_back(option);
      }
    }
    // Stable, so options of equal SortOrder keep the order of their dictionary rows.
    std::ranges::stable_sort(account->Options, {}, &bank::BankOptionData::SortOrder);
  }
}

// An account that has ended is bought without a question. For one that still runs, the dialog
// tells what the purchase adds and how long the account will last then.
void AccountsController::StartBuyAccount(const AccountDataDecorator& account, const Option& option) {
  if (account.IsExpired()) {
    BuyAccount(option);
    return;
  }
  const float added = TimeUtils::MsToSec(option->AccountOptionsDic->account_profit().duration());
  const float longest = TimeUtils::MsToSec(account.AccountDic()->max_duration());
  const float left = account.Account()->BackTime()->Backtime();
  // All three are in seconds here. With 30 days added, 50 left and a maximum of 90, the dialog
  // names 30 added and 80 in total. With 80 left the sum of 110 is too much, so it names 10 added
  // and 90 in total. A sum equal to the maximum still fits.
  const bool fits = added + left <= longest;
  const std::string title = AccountDicExt::GetTitle(*account.AccountDic());
  const auto args = Make<DialogWindowArgs>();
  args->Title = StringExt::Replacer(GameLocalization::GetValue("ACCOUNT/BUY_CONFIRM_DIALOG/TITLE"),
                                    {{"account_title", title}});
  args->Description =
      StringExt::Replacer(GameLocalization::GetValue(fits ? "ACCOUNT/BUY_CONFIRM_DIALOG/DESCRIPTION"
                                                          : "ACCOUNT/BUY_CONFIRM_DIALOG/DESCRIPTION_MAX"),
                          {{"account_title", title},
                           {"duration", TimeUtils::Format(fits ? added : std::max(longest - left, 0.0f))},
                           {"time", TimeUtils::Format(fits ? added + left : longest)}});
  // Only a press on this button buys; the option travels with the callback.
  args->Buttons = {{.Label = GameLocalization::GetValue("BUY"),
                    .ColorOfButton = DialogButtonsConfig::GREEN,
                    .ButtonCallback = {this, &AccountsController::BuyAccount, option}}};
  DialogWindow::Show(args);
}

void AccountsController::BuyAccount(const Option& option) {
  // The new time comes by itself.
  Game::Instance()->Get<BankManager>()->BankController()->BuyOption(option);
}

void AccountsController::StopComparing() {
  if (const auto comparing = std::exchange(_comparing, {})) {
    comparing->Stop();
  }
}

void AccountsController::HandleDictsChanged() {
  // A further change during the wait starts the wait again, so two comparisons never run side by
  // side.
  StopComparing();
  _comparing = Routine::Start(CompareOptions());
}

Task<> AccountsController::CompareOptions() {
  // Others come first, who show the new data.
  for (int frame = 0; frame < 4; ++frame) {
    co_await NextFrame();
  }
  // Fetched after the wait, so a change in those frames is seen.
  const auto& dicts = Model()->Dictionaries->D();
  auto& known = Model()->AccountOptions;
  bool areNew = false;
  std::vector<Row<protocol::dic::AccountOptionsDic>> options;
  for (const auto& option : dicts->account_options()) {
    options.push_back(PartOf(dicts, option));
    areNew |= std::ranges::any_of(known, [&](const auto& old) {
      return old->account_profit().account_id() == option.account_profit().account_id() &&
             old->base_option().option_id() != option.base_option().option_id();
    });
  }
  // Replaced only after the loop, which still compares with the old options.
  known = std::move(options);
  if (areNew) {
    SetNotificationsCount(1);
  }
}

void AccountsController::SetNotificationsCount(int32_t count) {
  // Stores the count and compares it with the old one in a single step; an equal count raises no
  // event.
  if (std::exchange(Model()->NotificationsCount, count) != count) {
    Events()->NotificationsCountChangedEvent(count);
  }
}
