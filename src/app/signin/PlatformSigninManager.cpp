/*
 * Chooses between the quick account and the platform's account and announces the choice through
 * `CompleteSignin`. At the start a quick account with a token wins at once; otherwise the
 * platform's sign-in runs, with an offer to go on without it. Any outcome but success there leads
 * back to the quick account.
 */
#include "app/signin/PlatformSigninManager.h"

#include "app/AppParts.h"
#include "app/boot/StartProblem.h"
#include "app/signin/DefaultPlatformSigninProvider.h"
#include "app/signin/PlatformSigninProvider.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"

using SigninState = IPlatformSigninProvider::SigninState;

namespace {

/// The player may be typing a password, so a slow sign-in isn't ended without asking.
constexpr double PATIENCE = 15;

}  // namespace

void PlatformSigninManager::Init() {
  const auto platform = _application.Platform();
  _defaultProvider = Make<DefaultPlatformSigninProvider>(platform);
  _targetProvider = Make<PlatformSigninProvider>(_application.AppAppHolder(), platform);
  Routine::Start(Start());
}

Task<> PlatformSigninManager::Start() {
  // Set before the first wait, so that `CurrentProvider` has something to give in the meantime.
  _currentProvider = _defaultProvider;
  co_await _defaultProvider->UpdateSigninRecord();
  if (_defaultProvider->CurrentState() == SigninState::SIGNIN_SUCCESS) {
    CompleteSignin(_defaultProvider);
    co_return;
  }
  const auto offer = Routine::Start(OfferToGoOn());
  co_await SigninToTarget();
  // Without this the question would still come up after 15 seconds, and its answer would sign the
  // player out again.
  offer->Stop();
}

Task<> PlatformSigninManager::OfferToGoOn() {
  co_await RealSeconds(PATIENCE);
  const auto problem = Make<StartProblem>();
  co_await problem->Offer("START/SIGN_IN_SLOW", "START/PLAY_NOW");
  // Which ends the sign-in.
  _targetProvider->SignOut();
}

Task<> PlatformSigninManager::SigninToTarget() {
  // The local reference is compared after the wait, when `Deinit` may have cleared the field.
  const auto target = _currentProvider = _targetProvider;
  co_await target->UpdateSigninRecord();
  // Else the manager has ended meanwhile.
  if (target == _targetProvider) {
    // After a cancelled sign-in the state is `DEFAULT`, which falls back just as a failure does.
    CompleteSignin(target->CurrentState() == SigninState::SIGNIN_SUCCESS ? target : _defaultProvider);
  }
}

void PlatformSigninManager::CompleteSignin(Ref<IPlatformSigninProvider> provider) {
  _currentProvider = provider;
  // The callback is taken out before it runs, so it can request another sign-in without its new
  // callback being lost.
  std::exchange(_callbackForTry, {})(*provider);
  InitCompleteEvent(*this);
}

void PlatformSigninManager::SigninToTargetProvider(PlatformSigninProviderCallback callback) {
  _callbackForTry = std::move(callback);
  Routine::Start(SigninToTarget());
}

// Decides how the next start goes: a kept record with a token skips the platform's sign-in, a
// forgotten one lets it run again.
void PlatformSigninManager::Commit(Ref<SigninRecord> record) {
  if (_currentProvider == _defaultProvider) {
    _defaultProvider->SetSigninRecord(std::move(record));
    _defaultProvider->Commit();
  } else {
    _defaultProvider->Reset();
  }
}

void PlatformSigninManager::ResetToDefaultProvider() {
  if (_currentProvider) {
    _currentProvider->SignOut();
  }
  _currentProvider = _defaultProvider;
  Debug::Log("PlatformSigninManager RESET_TO_DEFAULT_PROVIDER");
}

void PlatformSigninManager::Deinit() {
  _callbackForTry = nullptr;
  _currentProvider = nullptr;
  // This makes a `SigninToTarget` that is still waiting end without announcing anything.
  _targetProvider = nullptr;
  _defaultProvider = nullptr;
  DeinitCompleteEvent(*this);
}

namespace {
// Initialized when the program loads, which registers the manager without a call from elsewhere.
const bool IS_KNOWN = AppParts::AddManager<PlatformSigninManager>(
    "PlatformSigninManager", [](IApp& app) { return Make<PlatformSigninManager>(app); });
}
