#pragma once

#include <string>
#include <vector>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class AnimationLoaderTest;
class Button;
class DropDown;
class GameSkeletalAnimation;
class JsonFields;
class TextField;
class Toggle;

/// The addresses that the animation viewer offers.
struct AnimationArrayStringData {
  void Fields(JsonFields& json);

  std::vector<std::string> VectorAnimations;
  std::vector<std::string> SkeletalAnimations;
};

/// The panel of the animation viewer, for artists: plays any animation by its name or address.
class AnimationTest final : public Component {
 public:
  void Start() override;

 private:
  void FillNames();
  void HandlePlay();
  void HandleStart();
  Ref<AnimationLoaderTest> MakeLoader();

  /// Plays what the scene itself has; off without it.
  Authored<Button> _startButton{"_startButton"};
  Template<GameSkeletalAnimation> _testTemplate{"_testTemplate", Field::MAY_MISS};
  Authored<Button> _playOnceButton{"_playOnceButton"};
  /// Vector or skeletal.
  Authored<DropDown> _typeDropdown{"_typeDropdown"};
  Authored<DropDown> _nameDropdown{"_nameDropdown"};
  Authored<TextField> _filterInput{"_filterInput"};
  Authored<TextField> _addressInput{"_addressInput"};
  Authored<Toggle> _panToggle{"_panToggle"};
  Authored<SceneObject> _canvasAnimations{"_canvasAnimations"};
  Authored<SceneObject> _worldAnimations{"_worldAnimations"};
  Template<AnimationLoaderTest> _loader{"_loader"};
  Weak<SceneObject> _currentLoader;
};
