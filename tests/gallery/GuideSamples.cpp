#include "engine/scene/Authored.h"
#include "ui/guide/GraphicPointerView.h"
#include "ui/guide/MessageBubbleView.h"
#include "ui/guide/ShapePointer.h"

namespace samples {

/// The first fight: the guide speaks, the hand shows the move, and only what matters is lit.
class LessonSample final : public Component {
 public:
  void Start() override {
    _shapePointer->Show({{_holes.Get()[0], {45, 98}, {181, 630}}, {_holes.Get()[1], {456, 295}, {725, 215}}});
    _messageBubble->Init({.State = MessageBubbleState::LEFT,
                          .Text = "Slide the skull down! Skulls in a row, and your rival will feel it.",
                          .NormalizedX = 0.5f,
                          .NormalizedY = 0.95f,
                          .Size = Vector2{556, 135}});
    _pointerView->SetGraphicPointer("canvas/hand");
    _pointerView->Init({GraphicPointerAnimation::swipe_down, {-10, 260}});
  }

 private:
  Authored<ShapePointer> _shapePointer{"_shapePointer"};
  Authored<GraphicPointerView> _pointerView{"_pointerView"};
  Authored<MessageBubbleView> _messageBubble{"_messageBubble"};
  Authored<std::vector<Ref<Sprite>>> _holes{"_holes"};
};

}  // namespace samples

COMPONENT(samples::LessonSample);
