/*
 * Puts scenes of world objects below a parent and sets them in motion. ShowScene loads a scene's
 * template by name and copies it; SceneSample uses it for a whole scene and IslePlace for an isle,
 * which it then changes by its own fields. Sway, Drift and Isle start endless tweens in Start,
 * from the position and size their object has at that moment.
 */
#include "tests/gallery/SceneSamples.h"

#include "engine/draw/Pictures.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/io/WholeFile.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Templates.h"
#include "engine/ui/RectTransform.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/elements/IndexButtonBasic.h"

// Scenes made of world objects, as the sky and the duels will be. Their templates are in
// tests/gallery/scenes.
namespace samples {

Ref<SceneObject> ShowScene(const std::string& name, SceneObject& parent) {
  const std::string path = "tests/gallery/scenes/" + name + ".xml";
  // The file is read and defined once per path; later calls copy the template that is already
  // there. The name must be that of a file in the folder.
  if (!Templates::Get().FindObject(path)) {
    Templates::Get().Define(path, WholeFile::Read(path).value_or(""));
  }
  return Templates::Get().FindObject(path)->Copy(&parent);
}

class SceneSample final : public Component {
 public:
  void Start() override {
    // One count for each button, in the order AllBelow gives them: the third button gets 3, the
    // tenth 2. A scene may have at most ten such buttons.
    static constexpr int COUNTS[] = {0, 1, 3, 0, 0, 0, 0, 0, 0, 2};
    const auto buttons = ShowScene(_scene, GetObject())->AllBelow<IndexButtonBasic>();
    for (size_t i = 0; i < buttons.size(); ++i) {
      buttons[i]->Counter().SetValue(COUNTS[i]);
    }
  }

 private:
  Authored<std::string> _scene{"_scene"};
};

/// Moves, turns or grows its object that far and back again, without end.
class Sway final : public Component {
 public:
  void Start() override {
    // A reference, not a copy: whatever is read through it later shows the changes made in
    // between.
    const SceneObject& object = GetObject();
    const Vector3 grown = object.LocalScale() + Vector3(*_grow);
    const auto run = [](const Tween& tween) {
      // One way takes half of _seconds, so there and back takes _seconds: with the default of 4,
      // two seconds each way. A motion whose field is zero is left out.
      tween.Ease(Ease::IN_OUT_SINE).Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
    };
    if (*_move != Vector2{}) {
      run(Tween::LocalMove(*this, object.LocalPosition() + Vector3(*_move), _seconds / 2));
    }
    if (*_grow != Vector2{}) {
      run(Tween::Scale(*this, grown, _seconds / 2));
    }
    if (_turn != 0) {
      // Turned back first, so that the swing is even on both sides of the authored rotation. The
      // next line reads the changed value: from 10 with _turn 5, the object starts at 5 and turns
      // to 5 + 2 * 5 = 15.
      GetObject().SetLocalRotation(object.LocalRotation() - _turn);
      run(Tween::LocalRotate(*this, object.LocalRotation() + 2 * _turn, _seconds / 2));
    }
  }

 private:
  Authored<Vector2> _move{"_move"};
  Authored<Vector2> _grow{"_grow"};
  Authored<float> _turn{"_turn", 0};
  Authored<float> _seconds{"_seconds", 4};
};

/// Lets a row of clouds pass to the left; after one of its pictures it begins again, which nobody sees.
class Drift final : public Component {
 public:
  void Start() override {
    // The width of one picture as scaled, which is also how far the row moves before it jumps
    // back. A sprite 8 wide at scale 2 moves 16, and with _speed 4 that takes 4 seconds. The
    // easing must be linear, or the pace would change at each jump. _speed can't be 0, as it
    // divides the width.
    const float width = Get<SpriteRenderer>()->GetSprite()->Size().x * GetObject().LocalScale().x;
    Tween::LocalMoveX(*this, GetObject().LocalPosition().x - width, width / _speed)
        .Ease(Ease::LINEAR)
        .Loops(Tween::ENDLESS);
  }

 private:
  Authored<float> _speed{"_speed"};
};

class Isle final : public Component {
 public:
  void Start() override {
    // One of the two copies follows the other through the opening.
    const float height = _water->GetRect().Style().height / 2;
    // With a height of 200, the water starts at 100 and sinks to 0, where the second copy looks
    // like the first did at the start, so the jump back doesn't show.
    _water->GetRect().SetAnchoredPosition({0, height});
    Tween::AnchoredMoveY(_water, 0, 1.6f).Ease(Ease::LINEAR).Loops(Tween::ENDLESS);
  }
  // Hides the part of that name; a name not in the list changes nothing.
  void Leave(const std::string& part) {
    for (const auto& [name, object] : {std::pair{"monster", _monster.Get()},
                                       {"school", _school.Get()},
                                       {"shop", _shop.Get()},
                                       {"cave", _cave.Get()}}) {
      if (part == name) {
        object->SetActive(false);
      }
    }
  }
  // Works in one direction: by day it just turns the lights off and doesn't take back a tint. Each
  // call for the evening starts new tweens, so it is meant to be called once per isle.
  void SetEvening(bool isEvening) {
    _lights->SetActive(isEvening);
    if (!isEvening) {
      return;
    }
    for (const auto& sprite : GetObject().AllBelow<SpriteRenderer>(true)) {
      // Sprites with a material of their own keep their colour.
      if (!sprite->GetMaterial()) {
        sprite->SetColor({0.78f, 0.62f, 0.74f, 1});
      }
    }
    for (const auto& light : _lights->AllBelow<SpriteRenderer>()) {
      // The time grows with the place among the siblings, 0.9 seconds for the first and 1.2 for
      // the fourth, so the lights drift out of step and don't blink together.
      Tween::Alpha(light, 0.75f, 0.9f + 0.1f * static_cast<float>(light->GetObject().SiblingIndex()))
          .Ease(Ease::IN_OUT_SINE)
          .Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
    }
  }
  SpriteRenderer& Crown() const { return *_crown; }

 private:
  Authored<SceneObject> _water{"_water"};
  Authored<SpriteRenderer> _crown{"_crown"};
  Authored<SceneObject> _monster{"_monster"};
  Authored<SceneObject> _school{"_school"};
  Authored<SceneObject> _shop{"_shop"};
  Authored<SceneObject> _cave{"_cave"};
  Authored<SceneObject> _lights{"_lights"};
};

/// Where an isle stands, and how it looks.
class IslePlace final : public Component {
 public:
  void Awake() override {
    // The isle is a fresh copy, so these changes don't reach other places that show the same
    // scene.
    const auto isle = ShowScene("Isle", GetObject())->Get<Isle>();
    for (const std::string& part : *_without) {
      isle->Leave(part);
    }
    if (_isYoung) {
      isle->Crown().SetSprite(Pictures::Get().Find("sky/tree-crown"));
    }
    isle->SetEvening(_isEvening);
  }

 private:
  Authored<bool> _isEvening{"_isEvening", false};
  Authored<bool> _isYoung{"_isYoung", false};
  Authored<std::vector<std::string>> _without{"_without", {}};
};

}  // namespace samples

COMPONENT(samples::SceneSample);
COMPONENT(samples::Sway);
COMPONENT(samples::Drift);
COMPONENT(samples::Isle);
COMPONENT(samples::IslePlace);
