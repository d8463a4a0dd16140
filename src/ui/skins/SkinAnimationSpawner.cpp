/*
 * When it starts, makes and plays the animation whose record matches the season switch, under the
 * parent named in that record. It does nothing unless the GameTable is running, and leaves the
 * place empty if no record matches.
 */
#include "engine/scene/AuthoredRecords.h"
#include "resources/animations/FigureAnimation.h"
#include "ui/GameTable.h"

namespace {

struct SkinAnimationElement {
  Authored<bool> NewYear{"_newYear", false};
  ::Template<GameSkeletalUiAnimation> Template{"_template"};
  Authored<SceneObject> Parent{"_parent"};
};

}  // namespace

/// Shows the seasonal or the ordinary animation of a place on the screen.
class SkinAnimationSpawner final : public Component {
 public:
  void Start() override {
    if (!GameTable::Get().IsRunning()) {
      return;
    }
    // A missing parameter counts as off, so the ordinary animation is chosen.
    const bool isNewYear = GameTable::Get().GetBoolParameter("enable_ny_skin").value_or(false);
    const auto* element =
        _animationElements.Find([&](const auto& candidate) { return candidate.NewYear == isNewYear; });
    if (element) {
      _animation = element->Template.Make(element->Parent.Get());
      _animation->Play(true);
    }
  }
  void OnDestroy() override {
    // The animation hangs under the record's parent, which need not be below this object, so it is
    // destroyed explicitly. Start may have made none.
    if (_animation) {
      _animation->GetObject().Destroy();
    }
  }

 private:
  AuthoredRecords<SkinAnimationElement> _animationElements{"_animationElements"};
  Ref<GameSkeletalUiAnimation> _animation;
};

COMPONENT(SkinAnimationSpawner);
