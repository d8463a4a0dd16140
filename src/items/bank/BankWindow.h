#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/bank/BankOptionsListView.h"
#include "session/bank/BankController.h"
#include "ui/tabs/TabBar.h"
#include "ui/windows/ClosableBaseWindow.h"

class BankWindowArgs final : public BaseWindowArgs {
 public:
  explicit BankWindowArgs(bank::BankOptionData::Type optionType) : OptionType(optionType) {
    IsResourceBarInteractive = false;
  }

  /// The tab that is selected first lists these.
  bank::BankOptionData::Type OptionType;
};

/// All that the bank sells, by tabs.
class BankWindow final : public ClosableBaseWindow<BankWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Bank/BankWindow";

  ::TabBar& TabBar() const { return *_tabBar; }
  ::BankOptionsListView& BankOptionsListView() const { return *_bankOptionsListView; }
  /// Goes to the tab that lists these, now or as soon as there are tabs. Without such a tab it stays.
  void Select(bank::BankOptionData::Type optionType);
  /// Waits for the first answer about what is on sale.
  void ShowPreloader(bool isShown) { _preloader->SetActive(isShown); }

 private:
  void OnShow(BankWindowArgs& args) override;

  Authored<::TabBar> _tabBar{"_tabBar"};
  Authored<::BankOptionsListView> _bankOptionsListView{"_bankOptionsListView"};
  Authored<SceneObject> _preloader{"_preloader"};
};

class BankViewMediator final
    : public AbstractCozyViewMediator<bank::BankModel, bank::BankEvents, bank::BankController, BankWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;
  void Dispose() override;

 private:
  void SetupView(const Ref<BankWindow>& view) override;
  TabBar::Records GetCurrentTabs() const;
  void ShowTabs();
  void RedrawCurrentTab();
  /// Once an offer has run out, the server tells what is on sale now.
  Task<> CheckBackTimers();
  void StopChecking();
  void RequestAvailableOptions() { Controller()->RequestAvailableOptions(); }
  void HandleTabChanged();
  /// The server may allow films again, which pay for what was hidden.
  void HandleFilms();
  void HandlePurchaseStatus(const Ref<bank::BankOptionData>& option);
  void HandleBuy(BankOptionView& card) { Controller()->BuyOption(card.BankOptionData()); }
  void HandleFaq(BankOptionView& card);

  /// 0 before the first one.
  uint32_t _shownTabId = 0;
  Ref<Routine> _checkBackTimersRoutine;
};
