#pragma once

#include <google/protobuf/repeated_field.h>

#include "combat/core/GameFieldGamesData.h"
#include "combat/field/BaseGameFieldComponent.h"
#include "combat/field/StoneParticles.h"
#include "engine/scene/AuthoredRecords.h"

class BoxCollider;
class FieldBoard;
class GameOverData;
class SpellFieldFigure;
class StoneGlow;
class TurnHint;
class WorldClip;
namespace protocol::combat {
class CellInfo;
}

/// How stones burst, as the player has chosen it.
struct CombatAnimationsMode {
  Template<StoneParticles> AnimatedParticles{"_animatedParticles"};
  Template<StoneParticlesOld> OldParticles{"_oldParticles"};
  Authored<SceneObject> Parent{"_parent"};
};

/// The stones of a fight. The row 0 lies at the bottom. Times are seconds.
class GameFieldComponent final : public BaseGameFieldComponent {
 public:
  using Cells = google::protobuf::RepeatedPtrField<protocol::combat::CellInfo>;

  void InitField(const GameFieldGamesData& fieldData, const Ref<UserSettings>& settings,
                 float swapDuration) override;
  StoneSkinProvider& StoneSkin() const { return *_stoneSkin; }
  ::SpellFieldFigure& SpellFieldFigure() const { return *_spellfieldFigure; }

  // What happens to the stones. Cells outside of the field are left out, with one warning for each change.

  void ShowAddStones(const Cells& cells, float duration);
  void ShowAddStonesFromCenter(const Cells& cells, float duration);
  /// Ends when the last stone has fallen, never inside this call.
  Task<> ShowDestroyStones(std::vector<Ref<StoneComponent>> stones, float destroyDuration,
                           float shiftDuration);
  void ShowSwapStones(int32_t fromColumn, int32_t fromRow, int32_t toColumn, int32_t toRow, float duration);
  void ShowClearFieldToCenter(float duration);
  void ShowEndAnimation(const GameOverData& gameOver);

  // Hints. They go with the next press or new stone.

  /// Gives how long it glows, in seconds.
  float Glow(const StoneComponent& stone, bool isGoal);
  void ShowTurnHint(const StoneComponent& from, const StoneComponent& to);
  void HideHint();

  // What the player may do.

  bool IsInteractive() const { return _isInteractive; }
  /// A drag under way ends without a swap when it shuts.
  void SetIsInteractive(bool value);
  void HandlePressDown(IPlayerInput& input) override;
  void SetFieldBlackoutVisible(bool value);
  /// The figure of a spell follows the pointer over the cells.
  void SetEnableFollowFieldEffectFigureOnPointer(bool value);

  Event<> OnStoneDestroyed;
  Event<> OnGameOver;
  Event<> OnInteractiveChanged;

  void Awake() override;
  void Update() override;
  void OnDestroy() override { _stoneSkin->Dispose(); }

 private:
  /// Shows all kinds of stones and lets them burst, so that nothing has to wait for their pictures later.
  void Rehearse(const Ref<IStoneParticles>& burst);
  /// Those in the field, with its type, in its cell; what lay there before goes back.
  template <class F>
  void AddStones(const Cells& cells, F show);
  Ref<StoneComponent> AddStone(const protocol::combat::CellInfo& cell);
  /// Gives the seconds until the last one lies still.
  float DestroyStones(const std::vector<Ref<StoneComponent>>& stones, float destroyDuration,
                      float shiftDuration);
  float LetFall(float delay, float duration);
  void PushNeighbours(const std::vector<Ref<StoneComponent>>& destroyed);
  void FadeStones();
  Task<> GreyStones();

  Template<StoneComponent> _stoneTemplate{"_stoneTemplate"};
  Authored<SceneObject> _stoneParent{"_stoneParent"};
  Template<StoneGlow> _stoneGlow{"_stoneGlow", Field::MAY_MISS};
  Authored<SceneObject> _glowParent{"_glowParent", Field::MAY_MISS};
  Authored<TurnHint> _turnHint{"_turnHint", Field::MAY_MISS};
  Authored<FieldBoard> _board{"_board"};
  AuthoredRecords<StoneAppearanceRecord> _ownStones{"_ownStones"};
  /// Hidden by the board.
  Authored<SceneObject> _rehearsal{"_rehearsal"};
  Authored<WorldClip> _clip{"_clip"};
  /// Darkens the field; stands in its middle.
  Authored<SpriteRenderer> _fieldBlockSpriteRenderer{"_fieldBlockSpriteRenderer"};
  Authored<::SpellFieldFigure> _spellfieldFigure{"_spellfieldFigure"};
  AuthoredRecord<CombatAnimationsMode> _animationsConfig{"_animationsConfig"};
  /// How far above its cell a new stone begins to fall.
  Authored<float> _startStoneSpawnY{"_startStoneSpawnY", 600};
  /// How a stone looks that is drawn into the middle: degrees and alpha.
  Authored<float> _clearCenterRotate{"_clearCenterRotate", 90};
  Authored<float> _clearCenterFade{"_clearCenterFade", 0.5f};

  Ref<StoneSkinProvider> _stoneSkin = Make<StoneSkinProvider>();
  Ref<ObjectPool<StoneComponent>> _stonePool;
  Ref<ObjectPool<StoneGlow>> _stoneGlowPool;
  Ref<ObjectPool<IStoneParticles>> _particlesPool;
  std::vector<Ref<StoneGlow>> _activeGlows;
  /// Beside it: a counted reference would hold all of the field for ever.
  Weak<BoxCollider> _collider;
  Vector2 _lastMousePosition;
  int32_t _inBoundsCount = 0;
  bool _arePushed = false;
  bool _isInteractive = false;
  bool _isFigureFollowing = false;
  bool _fieldBlackoutVisible = false;
};
