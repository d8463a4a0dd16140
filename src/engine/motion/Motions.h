#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/AuthoredEvent.h"
#include "engine/scene/AuthoredRecords.h"
#include "engine/ui/RectTransform.h"

/// What a prepared motion changes of its target; NONE only takes its time.
enum class MotionKind : uint8_t { NONE, MOVE, SCALE, ROTATE, ALPHA };

/// Motions that a template prepares and that start at a word:
///
///     <Stack with="Motions">
///       <Picture name="medal" picture="duel/crest"/>
///       <ParticleGraphic name="sparks" style="sparks" starts="false"/>
///       <Record field="_steps" trigger="Start" change="scale" target="#medal" from="0" to="1" seconds="0.4"
///               ease="outBack" done="#sparks.Play"/>
///       <Record field="_steps" trigger="Finish" change="alpha" target="#medal" to="0"/>
///     </Stack>
///
///     _motions->Trigger("Start");
///
/// All steps of a trigger start together, each after its delay. Another trigger ends what still runs. With
/// `starts="Idle"` that one comes by itself.
class Motions final : public Component {
 public:
  /// False if no step listens to it.
  bool Trigger(std::string_view trigger);
  void StopAll();

  void Start() override;
  void OnDestroy() override { StopAll(); }

 private:
  struct Step {
    Authored<std::string> trigger{"trigger"};
    Authored<SceneObject> target{"target", Field::MAY_MISS};
    Authored<MotionKind> change{"change", MotionKind::NONE};
    /// Places count from where the target rests, angles in x; unset, it begins with what it finds.
    Authored<Vector2> from{"from", {UNSET, UNSET}};
    Authored<Vector2> to{"to"};
    Authored<float> delay{"delay", 0};
    Authored<float> seconds{"seconds", 0.3f};
    Authored<Ease> ease{"ease", DEFAULT_EASE};
    /// -1: endless, back and forth.
    Authored<int> loops{"loops", 1};
    AuthoredEvent<> doneEvent{"done"};
  };

  Tween Begin(const Step& step);
  Vector2 RestOf(SceneObject& target);

  AuthoredRecords<Step> _steps{"_steps"};
  Authored<std::string> _starts{"_starts"};
  std::vector<Tween> _running;
  /// Where targets stood before the first motion moved them.
  std::vector<std::pair<const SceneObject*, Vector2>> _rests;
};
