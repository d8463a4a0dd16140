#include "player/linking/ProgressSaverController.h"

#include "app/managers/ConfigurationManager.h"
#include "app/signin/PlatformSigninManager.h"
#include "data/login/AuthData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "net/errors/ExpectedErrorsHandler.h"
#include "net/errors/LoginErrors.h"
#include "player/linking/VellmoraSiteHelper.h"
#include "player/nick/ExistNickResolverWindow.h"
#include "protocol/Common.pb.h"
#include "protocol/ModAuth2.pb.h"

using protocol::auth2::Provider;
using Self = ProgressSaverController;

void ProgressSaverModel::Dispose() {
  _game = nullptr;
  AbstractModel::Dispose();
}

std::string ProgressSaverModel::PlatformNick() const {
  return _game->Application().Get<PlatformSigninManager>()->CurrentProvider().Nick();
}

const std::string& ProgressSaverModel::Email() const { return _game->Login().AuthData()->Email; }
void ProgressSaverModel::SetEmail(std::string email) { _game->Login().AuthData()->Email = std::move(email); }
bool ProgressSaverModel::IsEmailActivated() const {
  return _game->Application().Get<ConfigurationManager>()->Provider().LaunchAppVars().email_activated;
}

bool ProgressSaverModel::IsLinkedTo(Provider provider) const {
  return std::ranges::any_of(User()->RefAccounts, [&](const auto& account) {
    return account->ref_id() == static_cast<uint32_t>(provider);
  });
}

ProgressSaverController::ProgressSaverController(Ref<ProgressSaverModel> model,
                                                 Ref<ProgressSaverEvents> events,
                                                 Ref<::AccountLinker> accountLinker)
    : AbstractController(std::move(model), std::move(events)),
      _accountLinker(std::move(accountLinker)),
      _siteHelper(Make<VellmoraSiteHelper>()) {}
ProgressSaverController::~ProgressSaverController() = default;

void Self::HandleRun() {
  const auto events = _accountLinker->Events();
  Listen(events, &AccountLinkerEvents::SigninTargetProviderStartedEvent, {this, &Self::HandleSigninStarted});
  Listen(events, &AccountLinkerEvents::SigninTargetProviderFailedEvent, {this, &Self::HandleSigninFailed});
  Listen(events, &AccountLinkerEvents::InvalidNickErrorEvent, {this, &Self::HandleInvalidNick});
  Listen(events, &AccountLinkerEvents::LinkageProcessSuccessEvent, {this, &Self::HandleLinked});
  Listen(events, &AccountLinkerEvents::SetUserSuccessEvent, {this, &Self::HandleLinked});
  Listen(_siteHelper, &VellmoraSiteHelper::SetEmailCompleteEvent, {this, &Self::HandleEmailSet});
  Listen(_siteHelper, &VellmoraSiteHelper::SetEmailErrorEvent, {this, &Self::HandleEmailError});
  CompleteInit();
}

void Self::HandleLinked() {
  if (std::exchange(_isSigningIn, false)) {
    Events()->ProgressSavedSuccessEvent();
  }
}

// The platform's account wants another nick

void Self::HandleInvalidNick(const std::string& nick, uint32_t aprId,
                             const std::vector<std::string>& variants) {
  _nickWindow = ExistNickResolverWindow::Show(nick, variants, {this, &Self::HandleNickSelected, aprId});
  _nickWindow->onClose += {this, &Self::HandleNickWindowClosed};
}

void Self::HandleNickSelected(const std::string& nick, uint32_t aprId) {
  _nickWindow = nullptr;
  _accountLinker->StartRegisterProcess(nick, aprId);
}

void Self::HandleNickWindowClosed() {
  if (std::exchange(_nickWindow, {})) {
    _accountLinker->FailSigninToTargetProvider();
  }
}

// An e-mail address and other sites

void Self::SetEmailAndPassword(const std::string& email, const std::string& password) {
  const std::string before = Model()->Email();
  // First, since the site may answer inside the call.
  Model()->SetEmail(email);
  if (!_siteHelper->TrySetEmailAndPass(email, password)) {
    Model()->SetEmail(before);
  }
}

void Self::HandleEmailSet() {
  const auto account = std::make_shared<protocol::RefAccountInfo>();
  account->set_ref_id(protocol::auth2::ZENTHRA_FULL);
  account->set_ref_nick("temp_for_this_session");
  Model()->User()->RefAccounts.push_back(account);
  Events()->SetEmailPasswordSuccessEvent();
  Events()->ProgressSavedSuccessEvent();
}

void Self::HandleEmailError(int32_t code) {
  Model()->SetEmail({});
  ExpectedErrorsHandler::HandleErrorChain(code, ExpectedSetEmailErrors());
  Events()->SetEmailPasswordFailedEvent();
}

void Self::InvokeOAuth(Provider provider) {
  VellmoraSiteHelper::InvokeOAuth(
      DictExt::GetStringParameter(Model()->Game()->Get<IDictProvider>()->D(), "site_url"), provider);
}
