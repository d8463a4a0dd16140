/*
 * Leads the camera from isle to isle and from level to level, and tells listeners of each step. A
 * flight runs through `Begin`, the engine of the target level, and a handler that ends in
 * `Complete`; `StopAnyMovement` is the other way out. Listeners may start or stop flights inside
 * any event, so each step compares `_movements` with the count it noted before and gives up if
 * they differ. `_movement` holds the kind of flight only while one is under way.
 */
#include "world/sky/WorldView.h"

#include "engine/draw/Pictures.h"
#include "engine/draw/Surface.h"
#include "engine/draw/WorldTint.h"
#include "engine/Engine.h"
#include "engine/motion/Motions.h"
#include "engine/ui/Image.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "ui/windows/PopupController.h"
#include "world/sky/CloudBGParallax.h"
#include "world/sky/CloudObjectsEngineController.h"
#include "world/sky/CloudsVerticalMovementAnimation.h"
#include "world/sky/CloudsWorldObjectEngine.h"
#include "world/sky/IsleEngine.h"

COMPONENT(world::WorldView);

namespace world {
namespace {

// From where the camera comes from, or from the isle that is flown to.
constexpr Vector3 FIRST_PLACE{0, 0, 20000};
constexpr Vector3 HOME_PLACE{-4000, 0, -8000};
constexpr Vector3 FAR_PLACE{-4000, 0, 8000};
constexpr Vector3 PLACE_AFTER_LEVEL{0, 0, 500};
// Added to the target's own place, with x of opposite sign for the two neighbours. A target at {0,
// 0, 500} gets them at {1910, 0, 2990} and {-2890, 0, 4400}.
constexpr Vector3 NEXT_PLACE{1910, 0, 2490};
constexpr Vector3 SECOND_PLACE{-2890, 0, 3900};
/// Before the very first flight, in seconds.
constexpr float FIRST_PAUSE = 0.4f;

/// One for the whole run, whatever games and scenes come and go.
struct Run final : Object {
  // Set by the first `MoveToIsle`, even if a listener then turns that flight elsewhere.
  bool hasFlown = false;
};

}  // namespace

WorldViewCalls& WorldViewCalls::Get() {
  static WorldViewCalls calls;
  return calls;
}

void WorldView::Start() {
  // They count from where the layout has put things.
  DelayedCall(0.1f, {this, &WorldView::StartMotions}).Link(*this);
  if (IApp::IsThere()) {
    PopupController& windows = IApp::Instance().PopupController();
    windows.OnChangeStateEvent += {this, &WorldView::HandleWindowsChanged};
    _windows = &windows;
    // Windows may be open already, so the present count is applied without waiting for a change.
    HandleWindowsChanged(windows.GetVisibleFullscreenWindowsCount());
  }
  _mediator = WorldViewCalls::Get().MakeMediator(Ref<WorldView>(this));
  WorldViewCalls::Get().MakeMainScreen(*this);
}

void WorldView::StartMotions() { _motions->Trigger("Start"); }

void WorldView::OnDestroy() {
  if (_windows) {
    _windows->OnChangeStateEvent -= {this, &WorldView::HandleWindowsChanged};
  }
  // The mediator goes before the flight is stopped, so it is already disposed of when
  // `MovCancelEvent` is raised.
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
  StopAnyMovement();
}

void WorldView::HandleWindowsChanged(int count) {
  _sky->SetEnabled(count == 0);
  for (const auto& part : _worldParts.All()) {
    part->SetActive(count == 0);
  }
}

bool WorldView::IsReady() const { return !Surface::IsThere() || !Surface::Get().IsWaitingForPictures(); }

// Levels other than `AXIS` and `CLAN`, `UNKNOWN` among them, fall to the user isles.
Ref<IsleEngine> WorldView::EngineOf(WorldLevel level) const {
  switch (level) {
    case WorldLevel::AXIS:
      return _axisIsles;
    case WorldLevel::CLAN:
      return _clanIsles;
    default:
      return _userIsles;
  }
}

// The state is complete before the event, so a listener can stop this flight or replace it. If the
// count goes from 4 to 5 here and a listener starts another flight, stopping makes it 6 and the
// new `Begin` 7; 5 differs from 7, and the outer caller must leave everything alone.
bool WorldView::Begin(WorldLevel level, WorldMovementTypes type) {
  _targetLevel = level;
  _movement = type;
  const int movement = ++_movements;
  _parallax->StartMove();
  MovStartEvent(type);
  return movement == _movements;
}

// Needs a movement under way, as `_movement` is read unchecked. It is emptied before the event, so
// a listener that flies on doesn't cancel a flight that has already arrived.
bool WorldView::Complete() {
  const WorldMovementTypes type = *std::exchange(_movement, {});
  const int movement = _movements;
  _parallax->StopMove();
  MovCompleteEvent(type);
  return movement == _movements;
}

void WorldView::StopAnyMovement() {
  if (!_movement) {
    return;
  }
  _movement.reset();
  // Raised here too, so that a step that was interrupted by a mere stop also notices it.
  ++_movements;
  // The first flight may still be in its pause, where the engine has nothing to cancel yet.
  _pause.Kill();
  EngineOf(_targetLevel)->CancelCurrentMovement();
  _parallax->StopMove();
  MovCancelEvent();
}

// `isles.target` must be set, the neighbours may be empty. The kind of flight follows from what
// the level shows: nothing yet, isles without the target, or the target itself. In the last case
// `place` doesn't matter, since `SetIsland` leaves an isle where it is.
void WorldView::MoveToIsle(WorldLevel level, const IsleNeighbours& isles) {
  Debug::Log("World2: move to isle: {0} next: {1}", isles.target->Id(),
             isles.next1 ? std::to_string(isles.next1->Id()) : "");
  StopAnyMovement();
  const auto engine = EngineOf(level);
  bool& hasFlown = Engine::Get().Single<Run>().hasFlown;
  WorldMovementTypes type = WorldMovementTypes::TO_ISLE_NEXT_VISIBLE;
  Vector3 place;
  if (engine->CurrentIsles().empty()) {
    type =
        hasFlown ? WorldMovementTypes::TO_ISLE_AFTER_LEVEL_CHANGES : WorldMovementTypes::TO_ISLE_HOME_INITIAL;
    place = hasFlown ? PLACE_AFTER_LEVEL : FIRST_PLACE;
  } else if (!engine->Find(isles.target)) {
    type = isles.isHome ? WorldMovementTypes::TO_ISLE_HOME : WorldMovementTypes::TO_ISLE_FAR;
    place = isles.isHome ? HOME_PLACE : FAR_PLACE;
  }
  hasFlown = true;
  if (!Begin(level, type)) {
    return;
  }
  // Stored only after `Begin` has succeeded; otherwise it would overwrite the isles of a flight
  // that a listener has begun.
  _isles = isles;
  engine->SetIsland(isles.target, place);
  if (type == WorldMovementTypes::TO_ISLE_HOME_INITIAL) {
    _pause = DelayedCall(FIRST_PAUSE, {this, &WorldView::Fly});
  } else {
    Fly();
  }
}

// Takes everything from members, because it also runs later, out of `_pause`.
void WorldView::Fly() {
  EngineOf(_targetLevel)->MoveToIsland(_isles.target, *_movement, {this, &WorldView::HandleArrived});
}

void WorldView::HandleArrived() {
  const IsleNeighbours isles = std::exchange(_isles, {});
  const auto engine = EngineOf(_targetLevel);
  const int movement = _movements;
  // A target disposed of during the flight isn't made current, but the flight still ends in the
  // usual way.
  if (!isles.target->IsDisposed()) {
    isles.target->SetIsCurrentIsle(true);
  }
  // Making the isle current may have led to another flight, whose isles must not be cleared here.
  if (movement != _movements) {
    return;
  }
  engine->ClearViewedIsles({isles.target, isles.next1, isles.next2});
  if (!Complete()) {
    return;
  }
  // The neighbours come only after `Complete`, so none are placed for an isle that a listener has
  // already left.
  const Vector3 place = engine->GetIslePosition(isles.target);
  if (isles.next1) {
    engine->SetIsland(isles.next1, place + NEXT_PLACE);
  }
  if (isles.next2) {
    engine->SetIsland(isles.next2, place + SECOND_PLACE);
  }
}

void WorldView::MoveToLevel(WorldLevel level, bool isImmediate) {
  StopAnyMovement();
  // The immediate change raises neither start nor completion, only `WorldLevelChangedEvent`.
  if (isImmediate) {
    WorldLevelChangedEvent(std::exchange(_currentWorldLevel, level), level);
  } else if (Begin(level, WorldMovementTypes::TO_LEVEL)) {
    // The order of the `WorldLevel` values is the order of height. `_currentWorldLevel` stays the
    // old level until the flight has arrived.
    const bool isUp = _currentWorldLevel < level;
    _sweep->Animate(isUp);
    EngineOf(level)->MoveVertically(isUp, {this, &WorldView::HandleLevelReached});
  }
}

void WorldView::HandleLevelReached() {
  const int movement = _movements;
  // Nearly always a listener goes on to an isle, and only there the flight ends: nobody is told of an arrival
  // in mid-air.
  const auto type = std::exchange(_movement, {});
  _parallax->StopMove();
  WorldLevelChangedEvent(std::exchange(_currentWorldLevel, _targetLevel), _targetLevel);
  // Nobody has moved on, so the kind is put back for `Complete` to report. While it was empty, a
  // listener's `MoveToIsle` raised no `MovCancelEvent`.
  if (movement == _movements) {
    _movement = type;
    Complete();
  }
}

void WorldView::Clear(WorldLevel level) { EngineOf(level)->Clear(); }

void WorldView::SetCloudsAtlas(const Ref<SpriteAtlas>& atlas) {
  _clouds->UpdateSprites(atlas);
  _sweep->SetAtlas(atlas);
  // An empty atlas counts as none: white tint and lights off.
  const bool isStyled = atlas && atlas->Count() > 0;
  _islesTint->SetColor(isStyled ? *_styledTint : WHITE);
  for (const auto& engine : {_userIsles.Get(), _clanIsles.Get(), _axisIsles.Get()}) {
    engine->SetLit(isStyled);
  }
  for (const auto& picture : _styledPictures.All()) {
    picture->SetSprite(StyledPicture(atlas, picture->GetSprite()));
  }
}

// An empty picture gives an empty result, without a search in either place.
Ref<Sprite> StyledPicture(const Ref<SpriteAtlas>& atlas, const Ref<Sprite>& picture) {
  const Ref<Sprite> styled = atlas && picture ? atlas->Find(picture->Name()) : Ref<Sprite>();
  return styled || !picture ? styled : Pictures::Get().Find(picture->Name());
}

}  // namespace world
