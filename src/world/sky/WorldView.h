#pragma once

#include <optional>

#include "engine/Event.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "framework/IAsyncLoadableContent.h"
#include "framework/UpperCall.h"
#include "session/isles/IIsle.h"
#include "session/isles/WorldMovementTypes.h"

class Image;
class Motions;
class PopupController;
class Sprite;
class SpriteAtlas;
class WorldTint;
namespace protocol::consts {
enum Resources : int;
}

namespace world {

class CloudBGParallax;
class CloudObjectsEngineController;
class CloudsWorldObjectEngine;
class CloudsVerticalMovementAnimation;
class IsleEngine;
class WorldView;

/// Where to fly, and what is seen from there.
struct IsleNeighbours {
  Ref<IIsle> target;
  Ref<IIsle> next1 = {};
  Ref<IIsle> next2 = {};
  /// The player's own isle, or that of the own clan.
  bool isHome = false;
};

/// What stands for a picture in a look of the sky: the atlas's picture of the same name, or else our own.
Ref<Sprite> StyledPicture(const Ref<SpriteAtlas>& atlas, const Ref<Sprite>& picture);

/// What the view asks of the running game, which a test or the gallery may lack.
struct WorldViewCalls {
  static WorldViewCalls& Get();

  /// Makes what leads the view and keeps it until the view goes, which then calls `Dispose`.
  UpperCall<Ref<Object>(const Ref<WorldView>&)> MakeMediator{"WorldViewCalls::MakeMediator", nullptr};
  /// Lays what the player uses over the sky, as a part of its scene.
  UpperCall<void(const WorldView&)> MakeMainScreen{"WorldViewCalls::MakeMainScreen", nullptr};
  /// The player's setting; asked before each flight.
  UpperCall<bool()> AreFlightsAnimated{"WorldViewCalls::AreFlightsAnimated", true};
  /// Something that the player has picked flies from here on the screen into his purse.
  UpperCall<void(protocol::consts::Resources, Vector2 from)> FlyToPurse{"WorldViewCalls::FlyToPurse",
                                                                        nullptr};
};

/// The sky with its clouds and isles, the root of the scene "WorldScene". It knows nothing of whose isles
/// they are; its mediator tells where to fly.
class WorldView final : public Component, public IAsyncLoadableContent {
 public:
  WorldLevel CurrentWorldLevel() const { return _currentWorldLevel; }

  /// Flies to an isle of a level, and puts its neighbours beside it. Ends whatever flight was under way.
  void MoveToIsle(WorldLevel level, const IsleNeighbours& isles);
  /// Shows another level, at once or by a flight up or down. `WorldLevelChangedEvent` tells when it is there
  /// and waits for a first isle to fly to.
  void MoveToLevel(WorldLevel level, bool isImmediate);
  void StopAnyMovement();
  bool IsMoving() const { return _movement.has_value(); }
  /// Takes all isles of a level away.
  void Clear(WorldLevel level);
  /// The look of clouds and sky. Without an atlas, or where it lacks a picture, it is our own.
  void SetCloudsAtlas(const Ref<SpriteAtlas>& atlas);

  /// A flight begins. A listener may fly elsewhere.
  Event<WorldMovementTypes> MovStartEvent;
  /// It has arrived. Each start ends in this one or in the next.
  Event<WorldMovementTypes> MovCompleteEvent;
  Event<> MovCancelEvent;
  /// From, to.
  Event<WorldLevel, WorldLevel> WorldLevelChangedEvent;

  /// What is in the sky has been drawn; a flight before that would pass empty places.
  bool IsReady() const override;

  void Start() override;
  void OnDestroy() override;

 private:
  Ref<IsleEngine> EngineOf(WorldLevel level) const;
  /// Both are false if a listener has begun another movement.
  bool Begin(WorldLevel level, WorldMovementTypes type);
  bool Complete();
  void StartMotions();
  void Fly();
  void HandleArrived();
  void HandleLevelReached();
  void HandleWindowsChanged(int count);

  Authored<CloudObjectsEngineController> _sky{"_sky"};
  Authored<CloudsWorldObjectEngine> _clouds{"_clouds"};
  Authored<CloudsVerticalMovementAnimation> _sweep{"_sweep"};
  Authored<IsleEngine> _userIsles{"_userIsles"};
  Authored<IsleEngine> _clanIsles{"_clanIsles"};
  Authored<IsleEngine> _axisIsles{"_axisIsles"};
  Authored<CloudBGParallax> _parallax{"_parallax"};
  /// What always moves in it starts at the word "Start".
  Authored<Motions> _motions{"_motions"};
  /// The light on the isles; `_styledTint` comes with an atlas.
  Authored<WorldTint> _islesTint{"_islesTint"};
  Authored<Color> _styledTint{"_styledTint"};
  /// Those that change with the clouds' look.
  AuthoredList<Image> _styledPictures{"_styledPictures"};
  /// Hidden while a window covers all of the screen.
  AuthoredList<SceneObject> _worldParts{"_worldParts"};

  WorldLevel _currentWorldLevel = WorldLevel::UNKNOWN;
  WorldLevel _targetLevel = WorldLevel::UNKNOWN;
  Ref<Object> _mediator;
  std::optional<WorldMovementTypes> _movement;
  /// Counts movements, to notice when a listener begins another.
  int _movements = 0;
  IsleNeighbours _isles;
  Tween _pause;
  Weak<PopupController> _windows;
};

}  // namespace world
