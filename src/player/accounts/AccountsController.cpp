#include "player/accounts/AccountsController.h"

#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"

void AccountsController::HandleRun() {
  Listen(ServiceFactory::GetService<ServicesService>(), &ServicesService::AccountChangedEvent,
         {this, &AccountsController::HandleAccountChanged});
  Listen(Model()->Dictionaries, &IDictProvider::ChangedEvent,
         {this, &AccountsController::HandleDictsChanged});
}

void AccountsController::HandleStop() {
  if (const auto comparing = std::exchange(_comparing, {})) {
    comparing->Stop();
  }
}

void AccountsController::HandleAccountChanged(const Shared<protocol::AccountInfo>& info) {
  google::protobuf::RepeatedPtrField<protocol::AccountInfo> changed;
  *changed.Add() = *info;
  Model()->User()->Accounts()->SetAccounts(changed);
  if (const auto account = Model()->TryGetAccount(info->account_id())) {
    Events()->AccountChangedEvent(account);
  }
}

void AccountsController::HandleDictsChanged() {
  HandleStop();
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
