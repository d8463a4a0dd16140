#pragma once

#include "ui/windows/BaseDialogWindow.h"
#include "views/items/ArtifactView.h"

class NumpadView;
class SliderWithButtons;

/// Both parts of a stack, of which one is chosen: the number that is typed is meant for that.
class SplitArtifactView final : public Component {
 public:
  enum class ArtifactSelection { Left, Right };

  void SetData(const Ref<ArtifactData>& artifact);
  ArtifactSelection CurrentSelection() const { return _currentSelection; }

  void Awake() override;

 private:
  void Select(ArtifactSelection selection);

  Authored<ArtifactView> _leftArtifactView{"_leftArtifactView"};
  Authored<ArtifactView> _rightArtifactView{"_rightArtifactView"};
  Authored<SceneObject> _leftArtifactViewSelector{"_leftArtifactViewSelector"};
  Authored<SceneObject> _rightArtifactViewSelector{"_rightArtifactViewSelector"};
  ArtifactSelection _currentSelection = ArtifactSelection::Right;
};

class ConfirmSplitArtifactWindowArgs final : public BaseDialogWindowArgs {
 public:
  Ref<::ArtifactData> ArtifactData;
};

/// Asks how to make two stacks of one: by a slider, or by a number for the chosen part.
class ConfirmSplitArtifactWindow final : public BaseDialogWindow<ConfirmSplitArtifactWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/ConfirmSplitArtifactWindow";

  /// `split` gets the size of the left part. The stack has two things at least.
  static Ref<ConfirmSplitArtifactWindow> Show(const Ref<ArtifactData>& artifact,
                                              Callback<void(uint32_t)> split);

 protected:
  void HandleContent() override;

 private:
  void HandleTyped(int value);
  void HandleSliderChanged(int value);
  void CloseGone() { Close(WindowCloseReason::unknown); }

  Authored<SplitArtifactView> _artifactView{"_artifactView"};
  Authored<SliderWithButtons> _slider{"_slider"};
  Authored<NumpadView> _numpad{"_numpad"};
};
