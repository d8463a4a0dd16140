#pragma once

#include "framework/AbstractViewMediator.h"
#include "player/registration/RegisterController.h"
#include "player/registration/RegistrationView.h"

/// Shows what there is to choose, and takes the choices over.
class RegisterMediator final
    : public AbstractCozyViewMediator<RegisterModel, RegisterEvents, RegisterController, RegistrationView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<RegistrationView>& view) override;
  void AddRewards();

  void HandleInitEvent();
  void HandleGeneratedEvent();
  void HandleReadiness();
  void HandleInvalidNickErrorEvent(const std::vector<std::string>& variants,
                                   protocol::auth2::RegisterCmd_Result result);
  void HandleForegroundClickEvent();
  void HandleCultChanged(const Row<protocol::dic::CultDic>& cult);
  void HandleGenderClicked(GenderListElement& element);
  void SelectGender(const Ref<GenderListElementArgs>& gender);
  void HandleNickChanged(const std::string& nick);
  void AskForNick();
  /// Takes the name for refused, even if it was before.
  void ShowNickError(const char* key);

  Ref<GenderListElementArgs> _selectedArgs;
  /// Stays when the cult changes, as far as the next one has so many looks.
  int _genderIndex = 0;
};
