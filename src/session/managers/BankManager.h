#pragma once

#include "framework/app/GameManager.h"

class IndexButtonBasic;
enum class WindowOpenReasonSource;
namespace bank {
class BankController;
class BankEvents;
class BankModel;
class BankOptionData;
class PaymentBonusController;
class PaymentBonusEvents;
class PaymentBonusModel;
}  // namespace bank
namespace protocol::consts {
enum Resources : int;
}
namespace protocol::dic {
enum OptionTypesDic_OptionType : int;
}

/// What the player can buy, and the one way to buy it:
/// `game->Get<BankManager>()->BankController()->BuyOption(option)`. None of its objects is there in a game
/// without payments, as in the tutorial. Its windows come from the folders above.
class BankManager : public GameManager {
 public:
  explicit BankManager(Ref<IGame> game);
  ~BankManager() override;

  const Ref<bank::BankModel>& BankModel() const { return _model; }
  const Ref<bank::BankEvents>& BankEvents() const { return _events; }
  const Ref<bank::BankController>& BankController() const { return _controller; }
  const Ref<bank::PaymentBonusModel>& PaymentBonusModel() const { return _bonusModel; }
  const Ref<bank::PaymentBonusEvents>& PaymentBonusEvents() const { return _bonusEvents; }
  const Ref<bank::PaymentBonusController>& PaymentBonusController() const { return _bonusController; }

  /// On the tab for these options.
  virtual void ShowBankWindow(protocol::dic::OptionTypesDic_OptionType, WindowOpenReasonSource) {
    NotBuilt(__func__);
  }
  /// Where it sells this resource.
  void ShowBankWindow(protocol::consts::Resources resource, WindowOpenReasonSource source);
  virtual void ShowBankOptionInfoWindow(const Ref<bank::BankOptionData>&) { NotBuilt(__func__); }
  /// The main screen's button for the bank, or none when it goes.
  virtual void SetView(const Ref<IndexButtonBasic>& /*bankButton*/) {}

 protected:
  void Start() override;
  void End() override;

 private:
  void HandleBonusKnown();

  Ref<bank::PaymentBonusModel> _bonusModel;
  Ref<bank::PaymentBonusEvents> _bonusEvents;
  Ref<bank::PaymentBonusController> _bonusController;
  Ref<bank::BankModel> _model;
  Ref<bank::BankEvents> _events;
  Ref<bank::BankController> _controller;
};
