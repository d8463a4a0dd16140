#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "player/guide/GuideConfig.h"

namespace guide {

enum class DevGuideStepEditorToolViewStates { UNKNOWN, EDIT, NOT_AVAIL };

/// For developers: changes the layout of the step on the screen, and writes it out for the static data. The
/// panel can be pulled out of the way.
class DevGuideStepEditorToolView final : public ComponentWithStates<DevGuideStepEditorToolViewStates>,
                                         public IDragHandler {
 public:
  /// None while no step is shown.
  void SetGuideConfig(Ref<GuideConfig> config);

  void Awake() override;
  void OnBeginDrag(PointerData& data) override;
  void OnDrag(PointerData& data) override;

 private:
  void FillForm();
  /// A control has changed.
  void ReadForm();
  void HandleGetValuesButtonClickEvent();

  Authored<Text> _id{"_id"};
  Authored<DropDown> _aprLayout{"_aprLayout"};
  Authored<Slider> _messageBlockY{"_messageBlockY"};
  Authored<Slider> _messageBlockX{"_messageBlockX"};
  Authored<Toggle> _outlineToggle{"_outlineToggle"};
  Authored<DropDown> _shape{"_shape"};
  Authored<DropDown> _overlapType{"_overlapType"};
  Authored<Slider> _shadeAlpha{"_shadeAlpha"};
  Authored<SceneObject> _shadeAlphaRow{"_shadeAlphaRow"};
  Authored<Slider> _targetPointerScaleX{"_targetPointerScaleX"};
  Authored<Slider> _targetPointerScaleY{"_targetPointerScaleY"};
  Authored<Slider> _outlineScale{"_outlineScale"};
  Authored<TextField> _targetPointerOffsetX{"_targetPointerOffsetX"};
  Authored<TextField> _targetPointerOffsetY{"_targetPointerOffsetY"};
  Authored<DropDown> _graphicPointerId{"_graphicPointerId"};
  Authored<Slider> _angle{"_angle"};
  Authored<TextField> _offsetX{"_offsetX"};
  Authored<TextField> _offsetY{"_offsetY"};
  Authored<TextField> _scaleX{"_scaleX"};
  Authored<TextField> _scaleY{"_scaleY"};
  Authored<Button> _getValuesButton{"_getValuesButton"};
  Authored<TextField> _values{"_values"};
  Ref<GuideConfig> _guideConfig;
  Vector2 _grip;
};

}  // namespace guide
