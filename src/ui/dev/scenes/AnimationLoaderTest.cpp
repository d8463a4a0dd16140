/*
 * Shows one animation in a test scene, fitted to the room there is. Load asks the resources for it
 * and Show takes a finished one; both end in HandleLoaded, which chooses between world and canvas
 * by the object's tag, fits either the object or the camera, and starts it. The places are held
 * weakly, since they may vanish while a load is under way. OnDestroy takes the animation down and
 * gives the resource back.
 */
#include "ui/dev/scenes/AnimationLoaderTest.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/Debug.h"
#include "resources/animated/SkeletalUiButtonAnimation.h"
#include "resources/animations/GameAnimationTags.h"
#include "resources/GameResourcesManager.h"
#include "ui/dev/scenes/TestCameraController.h"

COMPONENT(AnimationLoaderTest);

namespace {

/// Where a scene may want to be told what failed.
Ref<Text> DebugText() {
  // Searches the whole world at each call and may find nothing, so callers have to test the
  // result.
  for (const auto& text : World::Get().Root().AllBelow<Text>()) {
    if (text->GetObject().Name() == "DebugText") {
      return text;
    }
  }
  return {};
}

/// How much larger the content is than the room, at least 1.
float Excess(Vector2 content, Vector2 room) {
  // Content of 400 by 300 in a room of 200 by 200 gives 2, the larger of the two ratios. The 1 in
  // the list keeps small content from being enlarged.
  return std::max({1.0f, content.x / room.x, content.y / room.y});
}

}  // namespace

void AnimationLoaderTest::Load(const std::string& url, SceneObject& world, SceneObject& canvas,
                               bool isPanning) {
  // The fields are set before the request, because HandleLoaded reads them when the answer comes.
  _url = url;
  _world = Weak<SceneObject>(&world);
  _canvas = Weak<SceneObject>(&canvas);
  _isPanning = isPanning;
  GameResourcesManager::GetAnimation(url, {this, &AnimationLoaderTest::HandleLoaded},
                                     {this, &AnimationLoaderTest::HandleFailed}, true);
}

// Leaves _url alone, so an animation that came only this way isn't released to the resources in
// OnDestroy.
void AnimationLoaderTest::Show(const Ref<IGameAnimation>& animation, SceneObject& world, SceneObject& canvas,
                               bool isPanning) {
  _world = Weak<SceneObject>(&world);
  _canvas = Weak<SceneObject>(&canvas);
  _isPanning = isPanning;
  HandleLoaded(animation, "test template");
}

void AnimationLoaderTest::HandleFailed(const std::string& url) {
  const std::string message = "Animation loader test: failed load resource " + url;
  if (const auto text = DebugText()) {
    text->SetText(message);
  } else {
    Debug::LogError(message);
  }
}

void AnimationLoaderTest::HandleLoaded(const Ref<IGameAnimation>& animation, const std::string& url) {
  SceneObject& shown = animation->GetComponent().GetObject();
  // Strong references for the length of this method; each is empty if its object is already gone.
  const Ref<SceneObject> world = _world;
  const Ref<SceneObject> canvas = _canvas;
  // The answer can come after this component or one of the places has gone. Nobody would take care
  // of the new object then, so it is destroyed before anything is attached to it.
  if (!IsAlive() || !world || !canvas) {
    shown.Destroy();
    return;
  }
  // Removes the message of an earlier failure.
  if (const auto text = DebugText()) {
    text->SetText("");
  }
  Debug::Log(" Animation loader test : success load resource {}", url);
  _animation = animation;
  animation->CompleteEvent += {this, &AnimationLoaderTest::HandleCompleted};

  const bool isButton = shown.Tag() == GameAnimationTags::TAG_SKELETAL_UI_BUTTON;
  const bool isOnCanvas = isButton || shown.Tag() == GameAnimationTags::TAG_SKELETAL_UI_SIMPLE;
  shown.SetParent(isOnCanvas ? canvas.Get() : world.Get(), SceneObject::Keep::LOCAL);
  if (const Ref<Camera> camera = Camera::Main()) {
    auto panning = camera->Get<TestCameraController>();
    // The controller is added once per camera and found again by later animations. Panning is set
    // each time, so one that doesn't want it switches off what an earlier one switched on.
    if (!panning) {
      panning = camera->GetObject().Add<TestCameraController>();
      panning->SetContent(*canvas);
    }
    panning->SetEnabled(_isPanning);
    // An object on the canvas is scaled itself, so only one in the world moves the camera.
    if (!isOnCanvas) {
      FitCamera(shown);
    }
  }
  if (isOnCanvas) {
    FitToCanvas(shown);
  }
  // A button gets its demo mode in place of plain playing. If the tag promises a button but the
  // component is missing, the animation plays like the others.
  if (const auto button = isButton ? shown.Get<SkeletalUiButtonAnimation>() : nullptr) {
    button->SetDemoMode(true);
  } else {
    animation->Play(true);
  }
}

// While panning, the content keeps its own size and only goes to its anchor.
void AnimationLoaderTest::FitToCanvas(SceneObject& shown) const {
  if (_isPanning) {
    shown.GetRect().SetAnchoredPosition({0, 0});
    return;
  }
  const auto content = shown.Get<IBoundsProvider>();
  if (!content) {
    return;
  }
  const Rect bounds = content->Bounds();
  const Rect room = Ref<SceneObject>(_canvas)->GetRect().LocalRect();
  // The bounds are in the object's own units, so they are scaled before the comparison. With scale
  // 2, a width of 300 takes 600; a room of 400 gives an excess of 1.5 and a new scale of 1.33, at
  // which the width is 400.
  const float scale = shown.LocalScale().x / Excess(bounds.Size() * shown.LocalScale().x, room.Size());
  shown.SetLocalScale(scale);
  // The middle of the bounds needn't be the object's origin: if it lies at 50 and the scale is
  // 0.5, the object moves 25 back from the middle of the room.
  shown.SetLocalPosition(room.Center() - bounds.Center() * scale);
}

// Needs a main camera, which the caller has checked, and a living canvas. The object stays as it
// is; only the view changes.
void AnimationLoaderTest::FitCamera(const SceneObject& shown) const {
  Camera& camera = *Camera::Main();
  const ScreenSize screen = Device::Get().Screen();
  const Vector2 size{static_cast<float>(screen.width), static_cast<float>(screen.height)};
  const float z = camera.GetObject().Position().z;
  const auto renderer = shown.Get<Renderer>();
  if (_isPanning || !renderer) {
    // The orthographic size is half the height of the view: 540 for a screen of 1080 pixels, which
    // makes a unit one pixel.
    camera.SetOrthographicSize(size.y / 2);
    camera.GetObject().SetPosition({Vector2(shown.Position()), z});
    return;
  }
  // At its natural size a unit of the world is a pixel, like those of the container.
  const Rect bounds = renderer->WorldBounds();
  const Rect room = Ref<SceneObject>(_canvas)->GetRect().WorldRect();
  const float zoom = Excess(bounds.Size(), room.Size());
  camera.SetOrthographicSize(size.y / 2 * zoom);
  // The room may lie off the middle of the screen, and the camera moves the other way to make up
  // for it. With a screen 1000 wide, the room's middle at 600, zoom 2 and content around 0, the
  // camera goes to -200, and the content appears at 600.
  camera.GetObject().SetPosition({bounds.Center() - (room.Center() - size / 2) * zoom, z});
}

void AnimationLoaderTest::OnDestroy() {
  // The handler is taken off before the object is destroyed, so that no completion reaches a
  // component on its way out.
  if (const auto animation = std::exchange(_animation, {})) {
    animation->CompleteEvent -= {this, &AnimationLoaderTest::HandleCompleted};
    animation->GetComponent().GetObject().Destroy();
  }
  // Comes last, when the object made from the resource has been told to go. Only Load sets the
  // url.
  if (!_url.empty()) {
    GameResourcesManager::ReleaseAnimation(_url);
  }
}
