#include "player/accounts/AccountsController.h"

#include <algorithm>

#include "data/cost/Payer.h"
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
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"

void AccountsController::HandleRun() {
  Listen(ServiceFactory::GetService<ServicesService>(), &ServicesService::AccountChangedEvent,
         {this, &AccountsController::HandleAccountChanged});
  Listen(Model()->Dictionaries, &IDictProvider::ChangedEvent,
         {this, &AccountsController::HandleDictsChanged});
  AwaitNextEnd();
}

void AccountsController::HandleStop() {
  StopComparing();
  if (const auto call = std::exchange(_nextEnd, {})) {
    call->Dispose();
  }
}

void AccountsController::AwaitNextEnd() {
  Ref<AccountDataDecorator> next;
  for (const auto& account : Model()->AvailAccounts()) {
    if (!account->IsExpired() && (!next || *account->Account()->BackTime() < *next->Account()->BackTime())) {
      next = account;
    }
  }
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
  google::protobuf::RepeatedPtrField<protocol::AccountInfo> changed;
  *changed.Add() = *info;
  Model()->User()->Accounts()->SetAccounts(changed);
  const auto account = Model()->TryGetAccount(info->account_id());
  AwaitNextEnd();
  if (!account) {
    return;
  }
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
  token->AddResultHandler({this, &AccountsController::HandleOptions});
  return token;
}

void AccountsController::HandleOptions(OptionsToken& token) {
  const auto& onSale = token.Result()->option_ids();
  for (const auto& account : Model()->AvailAccounts()) {
    account->Options = DictExt::TryGetAccountOptionsDicByAccountId(Model()->Dictionaries->D(), account->Id());
    std::erase_if(account->Options, [&](const Option& option) {
      return std::ranges::find(onSale, option->base_option().option_id()) == onSale.end();
    });
    std::ranges::stable_sort(account->Options, {},
                             [](const Option& option) { return option->base_option().sort_order(); });
  }
}

void AccountsController::StartBuyAccount(const AccountDataDecorator& account, const Option& option) {
  if (account.IsExpired()) {
    BuyAccount(option);
    return;
  }
  const float added = TimeUtils::MsToSec(option->account_profit().duration());
  const float longest = TimeUtils::MsToSec(account.AccountDic()->max_duration());
  const float left = account.Account()->BackTime()->Backtime();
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
  args->Buttons = {{.Label = GameLocalization::GetValue("BUY"),
                    .ColorOfButton = DialogButtonsConfig::GREEN,
                    .ButtonCallback = {this, &AccountsController::BuyAccount, option}}};
  DialogWindow::Show(args);
}

void AccountsController::BuyAccount(const Option& option) {
  // The new time comes by itself.
  Game::Instance()->Get<UserManager>()->Payer()->Await(
      ServiceFactory::GetService<ServicesService>()->DoExchange(option->base_option().option_id()));
}

void AccountsController::StopComparing() {
  if (const auto comparing = std::exchange(_comparing, {})) {
    comparing->Stop();
  }
}

void AccountsController::HandleDictsChanged() {
  StopComparing();
  _comparing = Routine::Start(CompareOptions());
}

Task<> AccountsController::CompareOptions() {
  // Others come first, who show the new data.
  for (int frame = 0; frame < 4; ++frame) {
    co_await NextFrame();
  }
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
  known = std::move(options);
  if (areNew) {
    SetNotificationsCount(1);
  }
}

void AccountsController::SetNotificationsCount(int32_t count) {
  if (std::exchange(Model()->NotificationsCount, count) != count) {
    Events()->NotificationsCountChangedEvent(count);
  }
}
