#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "framework/AbstractViewMediator.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "player/linking/ProgressSaverController.h"
#include "player/linking/SignInVariants.h"
#include "ui/tabs/TabBar.h"

enum class AccountLinkerViewStates { UNKNOWN, GET_CODE, SET_CODE, SIGNIN };

/// The menu's page that keeps the player's progress and brings it to another device.
class AccountLinkerView final : public ComponentWithStates<AccountLinkerViewStates> {
 public:
  using States = AccountLinkerViewStates;

  ::TabBar& TabBar() const { return *_tabBar; }
  /// One that stands alone needs no tab.
  void ShowTabs(const std::vector<Ref<TabBarItemData<States>>>& tabs);
  Button& SetCodeBtn() const { return *_setCodeBtn; }
  TextField& CodeInputField() const { return *_codeInputField; }
  ComponentPointerClickHandler& HowGetCodeTextField() const { return *_howGetCodeTextField; }
  Button& CodeGetButton() const { return *_codeGetButton; }
  Text& CodeGetDescription() const { return *_codeGetDescription; }
  ::SignInVariants& SignInVariants() const { return *_signinVariantsView; }
  /// Where the player is signed in; empty for nowhere.
  void SetPlatformNick(const std::string& nick);

 private:
  Authored<SceneObject> _tabs{"_tabs"};
  Authored<::TabBar> _tabBar{"_tabBar"};
  Authored<Button> _setCodeBtn{"_setCodeBtn"};
  Authored<TextField> _codeInputField{"_codeInputField"};
  Authored<ComponentPointerClickHandler> _howGetCodeTextField{"_howGetCodeTextField"};
  Authored<Button> _codeGetButton{"_codeGetButton"};
  Authored<Text> _codeGetDescription{"_codeGetDescription"};
  Authored<::SignInVariants> _signinVariantsView{"_signinVariantsView"};
  Authored<Text> _platformNick{"_platformNick"};
  Authored<SceneObject> _platformNickPlate{"_platformNickPlate"};
};

/// Codes, and the platform's account.
class AccountLinkerViewMediator final
    : public AbstractCozyViewMediator<AccountLinkerModel, AccountLinkerEvents, AccountLinkerController,
                                      AccountLinkerView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

  void Dispose() override;

 private:
  void SetupView(const Ref<AccountLinkerView>& view) override;
  void ShowTab();
  void ShowBusy(bool isBusy);
  void ShowCode(const std::string& code);
  void HandleSetCode();
  void HandleGetCode() { Controller()->RequestGetCode(); }
  void HandleSignin() { Controller()->RequestSigninToTargetProvider(); }
  void HandleSetCodeError();
  void HandleSetCodeLost(const std::string& code) { View()->CodeInputField().SetText(code); }
  void OpenPageHowGetCodeFromWebSite();
  bool IsEmailActivated() const;
};

/// What of the account is safe already, and the ways of other sites.
class ProgressSaverViewMediator final
    : public AbstractCozyViewMediator<ProgressSaverModel, ProgressSaverEvents, ProgressSaverController,
                                      AccountLinkerView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<AccountLinkerView>& view) override;
  void UpdateSignState();
  void HandleSave();
  void HandleOAuth(protocol::auth2::Provider provider) { Controller()->InvokeOAuth(provider); }
  void HandleEmailSet();
};
