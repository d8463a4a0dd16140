/*
 * Picks the way to pay and builds the objects for it. `Start` has `SetupMvc` read the stored
 * choice, try the web bank if the login data allow it, and otherwise take the store. Then it runs
 * the controller and waits for its `InitEvent` or for the timeout. `MakeController` makes
 * `_events` along with the controller, so both belong to the same try. Without a controller the
 * start is over at once.
 */
#include "session/managers/BillingManager.h"

#include "app/managers/ConfigurationManager.h"
#include "data/login/AuthData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/io/Preferences.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/config/IPlatformConfigurationProvider.h"
#include "framework/Debug.h"
#include "session/bank/AbstractBillingModel.h"
#include "session/bank/CurrencyConverter.h"
#include "session/bank/PurchaseProcess.h"
#include "session/billing/AbstractControllerFactory.h"
#include "session/tokens/TokensManager.h"

using namespace bank;

namespace {

// Initialising this constant is what registers the manager, so no other code here has to call for
// it.
const bool IS_KNOWN = GameManagers::Add<BillingManager>("BillingManager");

/// So long the start waits for a store, in seconds. One that answers later still brings its offers.
constexpr float STORE_TIMEOUT = 3;

// The id's number is the index, so the names must follow the numbering of the enum from 0.
std::string ToString(BillingProviderId id) {
  constexpr const char* NAMES[] = {"Unknown", "Zn", "Uiap", "Hms"};
  return NAMES[static_cast<size_t>(id)];
}

}  // namespace

BillingManager::~BillingManager() = default;

void BillingManager::Start() {
  SetupMvc();
  if (!_controller) {
    ReportReady();
    return;
  }
  // Set before `Run`, as is the timer, so that an answer within that call counts too.
  ReadyAt(_events, &BillingEvents::InitEvent);
  _timeout = DelayedCall(STORE_TIMEOUT, {this, &BillingManager::HandleTimeout}).RealTime();
  _controller->Run();
}

// An answer doesn't stop the timer. If the store is there after 1 second, this still runs at 3,
// logs nothing and calls `ReportReady` all the same.
void BillingManager::HandleTimeout() {
  if (!_controller->IsInit()) {
    Debug::LogWarning("The store doesn't answer: the game goes on without it");
  }
  ReportReady();
}

void BillingManager::SetupMvc() {
  bool isWebBankAvailable = Game()->Login().AuthData()->IsPayvoraAvail;
  const auto id = static_cast<BillingProviderId>(
      Preferences::Get().GetInt(PREFERENCE, static_cast<int32_t>(BillingProviderId::Uiap)));
  Debug::Log("BillingManager BillingProviderId: {0} ZnBankAvail: {1}", ToString(id),
             isWebBankAvailable ? "True" : "False");
  if (isWebBankAvailable && id == BillingProviderId::Zn) {
    try {
      _controller = MakeController(
          BillingProviderId::Zn,
          Game()->Application().Get<TokensManager>()->GetTokenProvider(TokenScopeConstants::BANK));
    } catch (const std::exception& error) {
      // It has no address. Its player could never choose anew: he pays in the store, without being asked.
      Debug::LogError(error.what());
      // Leads to `DefaultPurchaseProcess` below.
      isWebBankAvailable = false;
    }
  }
  // Reached with the store as the choice, with the web bank not available, without a route for it,
  // or after an error.
  if (!_controller) {
    const auto& configuration = Game()->Application().Get<ConfigurationManager>()->Provider();
    _controller =
        MakeController(BillingProviderId::Uiap,
                       Make<FixedTokenSource>(configuration.LaunchAppVars().zn_services_auth_token));
  }
  if (!_controller) {
    return;
  }
  _model = _controller->Model();
  if (isWebBankAvailable) {
    const auto requirementId =
        DictExt::GetIntParameter(Game()->Get<IDictProvider>()->D(), "payvora_availability_requirement_id");
    _purchaseProcess = Make<bank::PurchaseProcess>(requirementId, Game(), _controller);
  } else {
    _purchaseProcess = Make<DefaultPurchaseProcess>(_controller);
  }
}

Ref<AbstractBillingController> BillingManager::MakeController(BillingProviderId id,
                                                              const Ref<IAuthTokenSource>& tokens) {
  // Looked up before `_events` is made, so an id without a route leaves that field as it was.
  auto* factory = BillingRoutes::Find(id);
  if (!factory) {
    return {};
  }
  const auto& configuration = Game()->Application().Get<ConfigurationManager>()->Provider();
  const auto rates = Make<CurrencyConverterInfoLoader>(configuration.Config().CdnUri,
                                                       configuration.LaunchAppVars().currency_converter_path);
  _events = Make<BillingEvents>();
  return factory->Create(tokens, Game(), _events, Make<CurrencyConverter>(rates));
}

void BillingManager::End() {
  // Comes first, because `HandleTimeout` uses `_controller` without a check.
  _timeout.Kill();
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
  _model = nullptr;
  _events = nullptr;
  _purchaseProcess = nullptr;
}
