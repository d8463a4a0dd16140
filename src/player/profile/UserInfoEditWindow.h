/*
 * Declares the window for changing cult, look and nick, with its arguments and its mediator. The
 * window receives the model and the controller from whoever opens it and hands both to the
 * mediator along with the authored view. From then on the mediator does the work, keeping a choice
 * of its own until the player pays.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "player/profile/CultGenderNickSettingsView.h"
#include "player/profile/UserInfoController.h"
#include "ui/windows/ClosableBaseWindow.h"

class ExistNickResolverWindow;

/// Lets the player try on cults and looks, and pay for one, or for another name.
class UserInfoEditViewMediator final
    : public AbstractCozyViewMediator<UserInfoModel, UserInfoEvents, UserInfoController,
                                      CultGenderNickSettingsView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

  void Dispose() override;

 private:
  void SetupView(const Ref<CultGenderNickSettingsView>& view) override;

  void ShowAvatar();
  void ShowCults();
  void ShowGenders();
  void HandleCult(const Ref<CultListElementArgs>& cult);
  void KeepCult(const Ref<CultListElementArgs>& cult);
  void HandleGender(GenderListElement& element);
  void TryOn();
  void AskToChangeCult();

  void ShowWhetherNickIsNew();
  void HandleChangeNick();
  void HandleGenerateNick();
  void HandleRequestEnded();
  void ShowNick(const std::string& nick);
  void OfferNicks(const std::string& source, const std::vector<std::string>& variants);
  void TakeNick(const std::string& nick);
  void HandleNoneTaken();

  // The gender and cult being tried on, not those the player has. SetupView starts them from his
  // present ones, clicks change them, and AskToChangeCult buys by them.
  uint32_t _gender = 0;
  uint32_t _cult = 0;
  // The window with free nicks while its answer is awaited, otherwise null.
  Ref<ExistNickResolverWindow> _offer;
};

class UserInfoEditWindowArgs final : public BaseWindowArgs {
 public:
  UserInfoEditWindowArgs(Ref<UserInfoModel> model, Ref<UserInfoController> controller)
      : Model(std::move(model)), Controller(std::move(controller)) {}

  // Shared with the opener, not copied, so a look selected here is seen by the profile too.
  const Ref<UserInfoModel> Model;
  const Ref<UserInfoController> Controller;
};

/// Opened from the own profile, whose model and controller it works on. It closes with it.
class UserInfoEditWindow final : public ClosableBaseWindow<UserInfoEditWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/UserInfo/UserInfoEditWindow";

 private:
  void OnShow(UserInfoEditWindowArgs& args) override;

  Authored<CultGenderNickSettingsView> _view{"_view"};
};
