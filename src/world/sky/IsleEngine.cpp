/*
 * Keeps a pooled object for each isle in view and flies the camera to an isle or to another level.
 * SetIsland has to come before MoveToIsland, which takes its goal from the isle's object. Both
 * kinds of flight share one movement and one callback, so starting either cancels the one under
 * way.
 */
#include "world/sky/IsleEngine.h"

#include <algorithm>

#include "framework/Debug.h"
#include "world/sky/CloudObjectsEngineController.h"
#include "world/sky/WorldView.h"

COMPONENT(world::IsleEngine);

namespace world {
namespace {

/// Between two levels of the sky.
constexpr float VERTICAL_ALTITUDE = 500;

}  // namespace

void IsleEngine::OnInit() {
  _pool = Make<SceneObjectPool<IsleObject>>(_isle, GetObject());
  _pool->Warm(_ready);
}

Ref<IsleObject> IsleEngine::Find(const Ref<IIsle>& isle) const {
  const auto found = std::ranges::find_if(
      _isles, [&](const auto& object) { return isle && object->Isle()->Id() == isle->Id(); });
  return found == _isles.end() ? Ref<IsleObject>() : *found;
}

Vector3 IsleEngine::GetIslePosition(const Ref<IIsle>& isle) const {
  const auto object = Find(isle);
  return object ? object->GetObject().Position() : Vector3{};
}

void IsleEngine::SetIsland(const Ref<IIsle>& isle, Vector3 place) {
  auto object = Find(isle);
  if (object) {
    // An isle already shown stays where it is, shifts of the world included; the given place
    // counts for a new one only.
    place = object->GetObject().Position();
  } else {
    object = _pool->Get();
    _isles.push_back(object);
    object->SetLit(_isLit);
  }
  object->Show(isle, place);
}

void IsleEngine::MoveToIsland(const Ref<IIsle>& isle, WorldMovementTypes type, Callback<void()> arrived) {
  CancelCurrentMovement();
  const auto object = Find(isle);
  // The goal is fixed at the start, so the world must not be shifted before arrival. This comes
  // after CancelCurrentMovement, which lifts the block.
  Sky().SetBlockResetPositions(true);
  _arrived = std::move(arrived);
  _movement.Start(type, Sky().Camera(), object->CameraPlace(), WorldViewCalls::Get().AreFlightsAnimated(),
                  {this, &IsleEngine::HandleArrived});
}

void IsleEngine::HandleArrived() {
  _movement.Cancel();
  Sky().SetBlockResetPositions(false);
  // Does nothing while blocked, hence the order.
  Sky().ResetPositions();
  // The callback is taken out before it runs, so it can start another flight that stores its own.
  std::exchange(_arrived, {})();
}

void IsleEngine::MoveVertically(bool isUp, Callback<void()> arrived) {
  CancelCurrentMovement();
  _arrived = std::move(arrived);
  const Vector3 rise{0, isUp ? VERTICAL_ALTITUDE : -VERTICAL_ALTITUDE, 0};
  _movement.Start(WorldMovementTypes::TO_LEVEL, Sky().Camera(), Sky().Camera().GetObject().Position() + rise,
                  WorldViewCalls::Get().AreFlightsAnimated(), {this, &IsleEngine::HandleLevelReached, isUp});
}

void IsleEngine::HandleLevelReached(bool isUp) {
  _movement.Cancel();
  // A rise of 500 ends with the camera at -500, x and z at 0, as if it came into the next level
  // from below.
  Sky().Camera().GetObject().SetPosition({0, isUp ? -VERTICAL_ALTITUDE : VERTICAL_ALTITUDE, 0});
  std::exchange(_arrived, {})();
}

void IsleEngine::CancelCurrentMovement() {
  _movement.Cancel();
  // The callback of a cancelled flight is dropped without being called.
  _arrived = {};
  Sky().SetBlockResetPositions(false);
}

void IsleEngine::ClearViewedIsles(const std::vector<Ref<IIsle>>& validIsles) {
  // Goes through a copy, because the loop erases from the list itself.
  for (const auto& object : std::vector(_isles)) {
    if (std::ranges::find(validIsles, object->Isle()) == validIsles.end()) {
      Debug::Log("World2: clear isle: {0}", object->Isle()->Id());
      std::erase(_isles, object);
      object->Reset();
      object->GetObject().SetActive(false);
      _pool->Release(object);
    }
  }
}

void IsleEngine::SetLit(bool isLit) {
  _isLit = isLit;
  for (const auto& object : _isles) {
    object->SetLit(isLit);
  }
}

void IsleEngine::OnResetPositions(Vector3 shift) {
  for (const auto& object : _isles) {
    object->GetObject().SetPosition(object->GetObject().Position() + shift);
  }
}

}  // namespace world
