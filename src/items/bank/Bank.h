#pragma once

#include "framework/AbstractViewMediator.h"
#include "session/bank/BankController.h"
#include "session/managers/BankManager.h"
#include "ui/elements/IndexButtonBasic.h"

/// The bank's button on the main screen: it tells of new offers.
class BankEntryPointViewMediator final
    : public AbstractCozyViewMediator<bank::BankModel, bank::BankEvents, bank::BankController,
                                      IndexButtonBasic> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<IndexButtonBasic>& button) override;
  void ShowCount(int32_t count);
  void HandleClicked();
};

/// The body of `BankManager`: it opens the windows.
class Bank final : public BankManager {
 public:
  using BankManager::BankManager;
  using BankManager::ShowBankWindow;

  /// That of the running game; none in one without payments, as in the tutorial.
  static Ref<BankManager> Running();

  void ShowBankWindow(protocol::dic::OptionTypesDic_OptionType optionType,
                      WindowOpenReasonSource source) override;
  void ShowBankOptionInfoWindow(const Ref<bank::BankOptionData>& option) override;
  void SetView(const Ref<IndexButtonBasic>& bankButton) override;

 private:
  void End() override;

  Ref<BankEntryPointViewMediator> _entryPoint;
};
