#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class ArtifactData;
class ArtifactView;
class Button;
class CounterAutoHide;
class IntegerValuePickerWindow;
class ManufactureAssistController;
class ManufactureAssistModel;
class Motions;
class ProgressBarWithTimer;
class Text;

/// The helper in the window of his account: what lies on his anvil, how far he is, and what he has to say.
class ManufactureViewInAccountView final : public Component {
 public:
  void Start() override;

 private:
  const ManufactureAssistModel& Model() const;
  void Show();
  void ShowWork();
  std::string Describe() const;

  void HandleAddButtonClick();
  void HandleDisassembleAllButtonClick();
  void HandleDisassemblePartButtonClick();
  void HandleCountSelected(IntegerValuePickerWindow&, int count, const Ref<ArtifactData>& artifact);
  /// Tells why he can't begin. False if he can.
  template <class Reason>
  bool Refuse(Reason reason);
  void ShowRewardsWindow();

  Authored<Text> _description{"_description"};
  Authored<Button> _disassembleAllButton{"_disassembleAllButton"};
  Authored<Text> _disassembleAllLabel{"_disassembleAllLabel"};
  Authored<Button> _disassemblePartButton{"_disassemblePartButton"};
  Authored<Button> _addButton{"_addButton"};
  Authored<ArtifactView> _artifactView{"_artifactView"};
  Authored<Button> _openRewardsButton{"_openRewardsButton"};
  Authored<CounterAutoHide> _dropCounter{"_dropCounter"};
  Authored<SceneObject> _warningWidget{"_warningWidget"};
  /// While he works.
  Authored<ProgressBarWithTimer> _backtimeView{"_backtimeView"};
  Authored<SceneObject> _sparks{"_sparks"};
  Authored<Motions> _hammer{"_hammer"};
  /// How long it would take.
  Authored<SceneObject> _estimate{"_estimate"};
  Authored<Text> _estimatedTime{"_estimatedTime"};
  Ref<ManufactureAssistController> _controller;
  bool _isHammering = false;
};
