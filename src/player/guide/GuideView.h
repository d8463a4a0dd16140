#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/CanvasGroup.h"
#include "player/guide/DevGuideStepEditorToolView.h"
#include "player/guide/GuideModel.h"
#include "ui/assets/GameAnimationView.h"
#include "ui/assets/GameAssetView.h"

namespace guide {

/// Older steps tell their text here, beside a portrait.
class Description final : public ComponentWithStates<AprLayout> {
 public:
  void Show(const GuideConfig& config);

 private:
  AuthoredList<Text> _descriptions{"_descriptions"};
  AuthoredList<GameAssetViewRawImage> _aprs{"_aprs"};
};

/// Shows one step over everything else: the shade with a hole at the target, the hand and what the guide
/// says.
///
/// It lies above all windows, since their buttons are targets too. So it is seen, and in the way, only while
/// a press on the target would reach it: no alert can end up below the shade, where nobody can close it.
class GuideView final : public Component {
 public:
  void Run(const GuideModel::Hint& hint);
  void Stop();
  /// The layout was edited.
  void Redraw();
  DevGuideStepEditorToolView& EditStepTool() const { return *_editStepTool; }

  /// The player has done what the step asks for.
  Event<const Ref<GuideConfig>&> ResolveCompleteEvent;

  void Start() override;
  void LateUpdate() override;
  void OnDestroy() override;

 private:
  void ShowText();
  void ShowPointer();
  void PlacePointer();
  bool IsTargetInReach() const;
  void HandleResolved(IGuideTarget&) { ResolveCompleteEvent(Ref<GuideConfig>(_hint.Config)); }
  void HandleShadeClicked();

  Authored<SceneObject> _content{"_content"};
  Authored<CanvasGroup> _group{"_group"};
  Authored<ShapePointer> _shapePointer{"_shapePointer"};
  Authored<GameAnimationView> _graphicPointer{"_graphicPointer"};
  Authored<Description> _description{"_description"};
  Authored<MessageBubbleView> _messageBubble{"_messageBubble"};
  Authored<DevGuideStepEditorToolView> _editStepTool{"_editStepTool"};
  Ref<Object> _mediator;
  GuideModel::Hint _hint;
};

}  // namespace guide
