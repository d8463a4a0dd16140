/*
 * Starts the whole game against the practice server to see that a billing provider which is silent
 * or can't be created doesn't keep the player out. The tests put their own factories into the
 * shared billing routes before Start, since the game picks its provider from there while it
 * starts, and take them out again afterwards. From then on they run the engine until the bank or
 * the billing has reached the expected state.
 */
#include "data/player/UserData.h"
#include "practice/server/Console.h"
#include "protocol/DicBank.pb.h"
#include "session/bank/BankModel.h"
#include "session/bank/PurchaseProcess.h"
#include "session/bank/UIAPBillingModel.h"
#include "session/billing/AbstractControllerFactory.h"
#include "session/managers/BankManager.h"
#include "session/managers/BillingManager.h"
#include "session/user/UserManager.h"
#include "tests/session/Till.h"
#include "tests/session/WholeGame.h"

using namespace bank;
using protocol::dic::OptionTypesDic;

namespace {

/// Never says whether it is there.
class SilentStore final : public AbstractBillingController {
 public:
  using AbstractBillingController::AbstractBillingController;
  void BuyOption(const Ref<BankOptionData>&) override {}

 private:
  void RefPayHandler(const Ref<BankOptionData>&, const Shared<protocol::services::RefPayEvt>&) override {}
};

class SilentStores final : public AbstractControllerFactory {
 public:
  Ref<AbstractBillingController> Create(const Ref<IAuthTokenSource>& tokens, const Ref<IGame>& game,
                                        const Ref<BillingEvents>& events,
                                        const Ref<CurrencyConverter>& converter) override {
    // Uses a real billing model, so that a test can hand it products later. The user is read right
    // here and has to exist when the store is created.
    const auto model = Make<UIAPBillingModel>(tokens, Make<DevPayloadPrefs>(), Make<Till>(), game,
                                              game->Get<UserManager>()->User());
    return Make<SilentStore>(converter, model, events);
  }
};

struct BillingTest : WholeGame {
  BillingTest() { BillingRoutes::Add(BillingProviderId::Uiap, std::make_unique<SilentStores>()); }
  // The routes outlast a test, so the factory is taken out again.
  ~BillingTest() override { BillingRoutes::Add(BillingProviderId::Uiap, nullptr); }

  // Runs the game until the bank lists an option of this type, and gives false if that doesn't
  // happen in time. It needs a game instance with its managers.
  bool GetsOffers(OptionTypesDic::OptionType type) {
    const auto model = ::Game::Instance()->Get<BankManager>()->BankModel();
    return test.RunUntil([&] { return !model->GetOptionsByType(type).empty(); });
  }
};

TEST_F(BillingTest, AStoreThatIsSilentHoldsNothingUpAndMayStillAnswer) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  EXPECT_TRUE(HasLogged("The store doesn't answer"));
  // Options paid with the game's own resources don't depend on the store.
  EXPECT_TRUE(GetsOffers(OptionTypesDic::CRYSTAL_ENERGY));
  const auto bank = ::Game::Instance()->Get<BankManager>()->BankModel();
  EXPECT_TRUE(bank->GetOptionsByType(OptionTypesDic::DIAMOND).empty());

  const auto billing = ::Game::Instance()->Get<BillingManager>();
  // The late answer in two steps: first the products, whose id must be that of a diamond option,
  // then InitEvent, which says that the store is ready.
  dynamic_cast<UIAPBillingModel&>(*billing->Model())
      .SetValidProducts({{.Id = "111", .Price = "0.99", .Currency = "USD"}});
  billing->Events()->InitEvent();
  EXPECT_TRUE(GetsOffers(OptionTypesDic::DIAMOND));
}

/// What the factory does if the static data lack an address.
class ClosedWebBank final : public AbstractControllerFactory {
  Ref<AbstractBillingController> Create(const Ref<IAuthTokenSource>&, const Ref<IGame>&,
                                        const Ref<BillingEvents>&, const Ref<CurrencyConverter>&) override {
    throw std::runtime_error("It has no address");
  }
};

TEST_F(BillingTest, WhoHasChosenAWebBankThatHasGonePaysInTheStore) {
  // Route, saved choice and the server's open web bank all have to be in place before Start.
  BillingRoutes::Add(BillingProviderId::Zn, std::make_unique<ClosedWebBank>());
  Preferences::Get().SetInt(BillingManager::PREFERENCE, static_cast<int32_t>(BillingProviderId::Zn));
  practice::Obey(server, "webbank open");
  Start();
  Ref<BillingManager> billing;
  ASSERT_TRUE(test.RunUntil([&] {
    // There is no game instance at first, and the purchase process comes later still, so both are
    // checked on every turn.
    billing = ::Game::Instance() ? ::Game::Instance()->Get<BillingManager>() : nullptr;
    return billing && billing->PurchaseProcess();
  }));
  EXPECT_TRUE(dynamic_cast<DefaultPurchaseProcess*>(billing->PurchaseProcess().Get()))
      << "else he is asked where he wants to pay, though he has no choice";
  // The factory's exception ends up in the log and doesn't stop the start.
  EXPECT_TRUE(HasLogged("It has no address"));
  // The fixture's destructor takes out only the store's route, so this one is removed here.
  BillingRoutes::Add(BillingProviderId::Zn, nullptr);
}

}  // namespace
