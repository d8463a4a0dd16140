#pragma once

#include "app/signin/AbstractPlatformSigninProvider.h"
#include "framework/app/IBaseManager.h"

class IApp;

using PlatformSigninProviderCallback = Callback<void(IPlatformSigninProvider&)>;

/// Decides with which account the player logs in: the device's quick account if it has been used here, else
/// the platform's account if the player can be signed in there, else a new quick account.
class PlatformSigninManager final : public Object, public IBaseManager {
 public:
  explicit PlatformSigninManager(IApp& application) : _application(application) {}

  void Init() override;
  void Deinit() override;
  std::string Name() const override { return "PlatformSigninManager"; }

  IPlatformSigninProvider& CurrentProvider() const { return *_currentProvider; }
  IPlatformSigninProvider& TargetProvider() const { return *_targetProvider; }
  bool IsTargetSignin() const { return _currentProvider && _currentProvider == _targetProvider; }

  /// Signs in to the platform's account. The callback gets the provider that is then in use: the default one
  /// if that failed. A later request takes the place of one under way.
  void SigninToTargetProvider(PlatformSigninProviderCallback callback);
  /// After each login and registration: keeps the quick account's record, or forgets it if the player uses
  /// the platform's account.
  void Commit(Ref<SigninRecord> record);
  void ResetToDefaultProvider();

 private:
  Task<> Start();
  Task<> OfferToGoOn();
  Task<> SigninToTarget();
  void CompleteSignin(Ref<IPlatformSigninProvider> provider);

  IApp& _application;
  Ref<IPlatformSigninProvider> _currentProvider;
  Ref<IPlatformSigninProvider> _targetProvider;
  Ref<IPlatformSigninProvider> _defaultProvider;
  PlatformSigninProviderCallback _callbackForTry;
};
