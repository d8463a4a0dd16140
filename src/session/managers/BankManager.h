#pragma once

#include "framework/app/GameManager.h"

class IndexButtonBasic;
enum class WindowOpenReasonSource;
namespace protocol::consts {
enum Resources : int;
}
namespace protocol::dic {
enum OptionTypesDic_OptionType : int;
}

class BankManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual void ShowBankWindow(protocol::dic::OptionTypesDic_OptionType, WindowOpenReasonSource) {
    NotBuilt(__func__);
  }
  /// Where the bank sells this resource.
  virtual void ShowBankWindow(protocol::consts::Resources, WindowOpenReasonSource) { NotBuilt(__func__); }
  /// The main screen's button for the bank, or none when it goes.
  virtual void SetView(const Ref<IndexButtonBasic>& /*bankButton*/) {}
};
