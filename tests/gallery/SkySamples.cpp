/*
 * Stages the world scene with three isles, by day or at dusk. The cameras already there are
 * switched off first, then the scene is copied in, its clouds are exchanged if asked, and the view
 * is moved to the first isle without animation. With _flightTo set, one more move follows, this
 * time animated.
 */
#include "engine/draw/Camera.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Templates.h"
#include "tests/world/OwnIsles.h"
#include "world/sky/WorldView.h"

namespace samples {

/// The sky of the game with isles without an owner, at rest or on a flight.
class SkySample final : public Component {
 public:
  void Start() override {
    // The list is copied, so that switching a camera off cannot change what the loop walks over.
    for (Camera* camera : std::vector(Camera::All())) {
      camera->SetEnabled(false);
    }
    const auto view =
        Templates::Get().FindObject("Scenes/WorldScene")->Copy(&GetObject())->Get<world::WorldView>();
    if (_isEvening) {
      const auto atlas = Make<SpriteAtlas>("evening");
      for (const std::string name : {"sky-day", "strip-a", "strip-b", "cloud-a", "cloud-b", "cloud-c"}) {
        // The dusk pictures go under the day names, which the view can keep using: strip-a shows
        // strip-a-dusk, while sky-day becomes sky-dusk.
        const std::string dusk = name == "sky-day" ? "sky-dusk" : name + "-dusk";
        atlas->Add(
            Make<Sprite>("sky/" + name, Ref<Texture>(&Pictures::Get().Find("sky/" + dusk)->Texture())));
      }
      view->SetCloudsAtlas(atlas);
    }
    auto& isAnimated = world::WorldViewCalls::Get().AreFlightsAnimated;
    isAnimated = [] { return false; };
    const std::vector<Ref<world::IIsle>> isles{Make<OwnIsle>(1), Make<OwnIsle>(2), Make<OwnIsle>(3)};
    view->MoveToLevel(world::WorldLevel::USER, true);
    view->MoveToIsle(world::WorldLevel::USER, {isles[0], isles[1], isles[2], true});
    // Zero means at rest; 1 or 2 picks the isle to fly to, and the list has no further ones.
    if (_flightTo > 0) {
      view->MoveToIsle(world::WorldLevel::USER, {isles[0], isles[1], isles[2], true});
      isAnimated = [] { return true; };
      view->MoveToIsle(world::WorldLevel::USER, {isles[static_cast<size_t>(_flightTo)], isles[0]});
    }
  }

 private:
  Authored<int> _flightTo{"_flightTo", 0};
  Authored<bool> _isEvening{"_isEvening", false};
};

}  // namespace samples

COMPONENT(samples::SkySample);
