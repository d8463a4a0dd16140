/*
 * Lets snow fall at the press of a button and keeps the choice in local properties. Start restores
 * the stored choice and attaches the handlers. StartSnow and StopSnow set the flags, store them
 * through Save and drive the view; while it snows, Update hands it the camera's steps.
 */
#include "player/snow/SnowFxController.h"

#include <cmath>

#include "data/player/UserSettings.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/draw/Camera.h"
#include "framework/app/Game.h"
#include "framework/bus/UiScope.h"
#include "framework/EventBus.h"

COMPONENT(SnowFxController);

void SnowFxController::Start() {
  const auto game = Game::Instance();
  // If this ends early, `_userSettings` and `_fxLocalProps` stay unset. Update does not reach them
  // then, because `_fxEnabled` stays false.
  if (!game || !DictExt::GetBoolParameter(game->Get<IDictProvider>()->D(), "enable_ny_skin")) {
    GetObject().SetActive(false);
    return;
  }
  using Props = LocalProps;
  _userSettings = game->Get<IUserSettings>();
  _fxLocalProps = Make<LocalProps>("FxLocalProps")->Load();
  int64_t isOn = 0;
  int64_t isWindy = 0;
  _fxLocalProps->TryGetProp(Props::Scopes::User, Props::Names::IsShowNYSnowFx, isOn);
  _fxLocalProps->TryGetProp(Props::Scopes::User, Props::Names::IsShowNYWindy, isWindy);
  Listen(_button, &Button::ClickedEvent, {this, &SnowFxController::HandleClicked});
  Listen(_longTap, &LongTap::LongTapEvent, {this, &SnowFxController::HandleLongTapped});
  if (isOn > 0) {
    StartSnow(isWindy > 0);
  }
  _buttonParticles->SetActive(!_fxEnabled);
}

void SnowFxController::StartSnow(bool windy) {
  _fxEnabled = true;
  _windy = windy;
  // Save reads the fields, so both must be set before it.
  Save();
  _fxView->Show(windy);
  _buttonParticles->SetActive(false);
  EventBus::Instance().UiScope->FxActivatedEvent.Publish([&](auto& args) {
    args.FxName = "snow";
    args.LongTapped = windy;
  });
}

void SnowFxController::StopSnow() {
  _fxEnabled = false;
  _windy = false;
  Save();
  _fxView->Hide();
  _buttonParticles->SetActive(true);
}

void SnowFxController::Save() {
  _fxLocalProps->SetProp(LocalProps::Scopes::User, LocalProps::Names::IsShowNYSnowFx, int64_t{_fxEnabled})
      ->SetProp(LocalProps::Scopes::User, LocalProps::Names::IsShowNYWindy, int64_t{_windy})
      ->Commit();
}

void SnowFxController::HandleClicked() {
  if (_fxEnabled) {
    StopSnow();
  } else {
    StartSnow(false);
  }
}

void SnowFxController::HandleLongTapped() {
  // While snow falls a long press changes nothing: to get wind, the player first stops the calm
  // snow with a click.
  if (!_fxEnabled) {
    StartSnow(true);
  }
}

void SnowFxController::Update() {
  // Longer steps are jumps to another part of the sky.
  constexpr float JUMP = 500;
  const auto camera = Camera::Main();
  if (!camera || !_fxEnabled) {
    return;
  }
  const Vector3 position = camera->GetObject().Position();
  // The position is taken before the setting is checked, so that movement with animations off does
  // not add up to one large step later.
  const Vector3 step = position - std::exchange(_cameraPosition, position);
  const auto settings = _userSettings->Settings();
  const bool isAnimated = settings && settings->WorldMovementAnimationsEnabled;
  if (isAnimated && std::hypot(step.x, step.y, step.z) < JUMP) {
    _fxView->OnCameraMoved(step);
  }
}
