/*
 * Shows the player's guide in two forms. GuideSample draws cut-outs over the scene, then places a
 * message bubble and a pointing hand from the values the scene gives it. StepEditorSample copies
 * the step editor from its template and loads the first tutorial step into it. Both set up a
 * practice world first and keep it for as long as they live.
 */
#include <optional>

#include "data/tables/DictExt.h"
#include "engine/scene/Templates.h"
#include "player/guide/DevGuideStepEditorToolView.h"
#include "protocol/Dic.pb.h"
#include "tests/gallery/PracticeGame.h"
#include "ui/guide/GraphicPointerView.h"
#include "ui/guide/MessageBubbleView.h"
#include "ui/guide/ShapePointer.h"

namespace samples {

/// The guide explains something: by holes that the sample names, or by one that closes in on a target.
class GuideSample final : public Component {
 public:
  void Start() override {
    _practice.emplace();
    if (_holes.Get().empty()) {
      // The box is 80 wide and 80 high and starts 40 before the target on both axes, so the target
      // is its centre: for (300, 200) it starts at (260, 160).
      _shapePointer->StartDraw({.Shape = TargetPointerShape::CIRCLE},
                               {_target->x - 40, _target->y - 40, 80, 80});
    } else {
      // Uses the first two sprites with fixed places and sizes, so a scene that names holes must
      // name at least two; further ones are ignored.
      _shapePointer->Show(
          {{_holes.Get()[0], {45, 98}, {181, 630}}, {_holes.Get()[1], {456, 295}, {725, 215}}});
    }
    _messageBubble->Init({.State = MessageBubbleState::LEFT,
                          .Text = _text,
                          .NormalizedX = _place->x,
                          .NormalizedY = _place->y,
                          .Size = Vector2{_width, 0}});
    // The hand's picture is chosen before Init receives the animation, the finger's point and the
    // angle.
    _pointerView->SetGraphicPointer("canvas/hand");
    _pointerView->Init({_animation, _finger, _angle});
  }

 private:
  Authored<ShapePointer> _shapePointer{"_shapePointer"};
  Authored<GraphicPointerView> _pointerView{"_pointerView"};
  Authored<MessageBubbleView> _messageBubble{"_messageBubble"};
  // Also decides the form: left empty, the circle around _target is drawn instead.
  Authored<std::vector<Ref<Sprite>>> _holes{"_holes", {}};
  Authored<Vector2> _target{"_target", {}};
  Authored<std::string> _text{"_text"};
  Authored<Vector2> _place{"_place"};
  Authored<float> _width{"_width", 420};
  Authored<GraphicPointerAnimation> _animation{"_animation", GraphicPointerAnimation::click};
  Authored<Vector2> _finger{"_finger"};
  Authored<float> _angle{"_angle", 0};
  std::optional<PracticeGame> _practice;
};

// The developers' editor for guide steps, with one step opened in it.
class StepEditorSample final : public Component {
 public:
  void Start() override {
    _practice.emplace();
    const Dicts dicts = _practice->dicts->D();
    // The copy is placed under this object. The results of FindObject and Get are used unchecked,
    // so the template must be defined and must carry the editor view.
    const auto editor = Templates::Get()
                            .FindObject("Templates/Guide/StepEditor")
                            ->Copy(&GetObject())
                            ->Get<guide::DevGuideStepEditorToolView>();
    // Takes the step at index 0, so the table may not be empty.
    editor->SetGuideConfig(Make<guide::GuideConfig>(PartOf(dicts, dicts->tutorial_steps(0))));
  }

 private:
  std::optional<PracticeGame> _practice;
};

}  // namespace samples

COMPONENT(samples::GuideSample);
COMPONENT(samples::StepEditorSample);
