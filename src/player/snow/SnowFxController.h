#pragma once

#include "engine/ui/Button.h"
#include "framework/components/LongTap.h"
#include "framework/LocalProps.h"
#include "player/snow/SnowFxView.h"

class IUserSettings;

/// The button that lets it snow, as long as it is winter in the game. A long press brings wind. The player's
/// choice stays on the device.
class SnowFxController final : public Component {
 public:
  void Start() override;
  void Update() override;

 private:
  void StartSnow(bool windy);
  void StopSnow();
  void Save();
  void HandleClicked();
  void HandleLongTapped();

  Authored<SnowFxView> _fxView{"_fxView"};
  Authored<Button> _button{"_button"};
  Authored<LongTap> _longTap{"_longTap"};
  /// Invites to press it while there is no snow.
  Authored<SceneObject> _buttonParticles{"_buttonParticles"};
  Ref<IUserSettings> _userSettings;
  Ref<LocalProps> _fxLocalProps;
  Vector3 _cameraPosition;
  bool _fxEnabled = false;
  bool _windy = false;
};
