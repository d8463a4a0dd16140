/*
 * Keeps the grid of stones and shows its changes: adding, destroying and clearing write the cells
 * at once, while the pooled stones move to their places afterwards. Awake prepares the skin and
 * the collider, and InitField builds the pools and fits the board, so both must have run before
 * stones are added. A destruction empties cells, pushes the neighbours, lets the columns fall and
 * gives the time to wait. Lit glows are kept in a list until HideHint returns them, which new
 * stones, a press, a clearing and the end of the fight bring about.
 */
#include "combat/field/GameFieldComponent.h"

#include "combat/core/GameOverData.h"
#include "combat/field/FieldHints.h"
#include "combat/panels/SpellFieldFigure.h"
#include "data/player/UserSettings.h"
#include "engine/draw/WorldClip.h"
#include "engine/Rounding.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Collider.h"
#include "engine/ui/Input.h"
#include "framework/Debug.h"
#include "protocol/ModCombat.pb.h"

namespace {

/// Between the bursts of two stones.
constexpr float DESTROY_STEP = 0.05f;
/// A stone begins to fall the later the higher it lies.
constexpr float FALL_STEP = 0.05f;
constexpr float BLACKOUT_DURATION = 0.2f;
/// Between two stones that turn grey.
constexpr float GREY_STEP = 0.1f;
/// The result lies over the field.
constexpr float WIN_FADE_DURATION = 0.6f;
constexpr float REHEARSAL_SECONDS = 0.5f;
/// A stone that is held at the field's edge may reach over it by so much.
constexpr float CLIP_MARGIN = 5;

template <class T>
void Hide(const Ref<T>& pooled) {
  // Only switches off; AddStone and Glow switch their objects on again after taking them from the
  // pool.
  pooled->GetObject().SetActive(false);
}

template <class T>
Ref<ObjectPool<T>> NewPool(Ref<T> original, SceneObject& parent) {
  return Make<SceneObjectPoolRestricted<T>>(std::move(original), parent, &Hide<T>);
}

FieldCell CellOf(const protocol::combat::CellInfo& cell) {
  return {cell.coordinate().x(), cell.coordinate().y()};
}

}  // namespace

void GameFieldComponent::Awake() {
  for (size_t i = 0; i < _ownStones.Count(); ++i) {
    _stoneSkin->AddOwn(_ownStones[i]);
  }
  _collider = Get<BoxCollider>();
  // SetIsInteractive may have been called before there was a collider, so its value is applied
  // here.
  _collider->SetEnabled(_isInteractive);
}

void GameFieldComponent::InitField(const GameFieldGamesData& fieldData, const Ref<UserSettings>& settings,
                                   float swapDuration) {
  BaseGameFieldComponent::InitField(fieldData, settings, swapDuration);
  const auto& mode = *_animationsConfig;
  // One setting decides both the kind of burst and whether the neighbours of a burst are pushed.
  _arePushed = settings->CombatAnimationsEnabled;
  const Ref<IStoneParticles> burst =
      _arePushed ? Ref<IStoneParticles>(mode.AnimatedParticles.Original()) : mode.OldParticles.Original();
  _particlesPool = NewPool(burst, *mode.Parent);
  _stonePool = NewPool(_stoneTemplate.Original(), *_stoneParent);
  // Without this template there is no pool, and Glow then gives 0 and shows nothing.
  if (_stoneGlow) {
    _stoneGlowPool = NewPool(_stoneGlow.Original(), *_glowParent);
  }

  const Vector2 size =
      Vector2{static_cast<float>(ColNum()), static_cast<float>(RowNum())} * GameFieldInfo::CellSize;
  // Stones are centred on whole multiples of the cell size, so the field begins half a cell to the
  // left of and below the origin. With 6 columns its middle lies at -0.5 + 3 = 2.5 cells.
  const Vector2 corner{-GameFieldInfo::HalfCellSize, -GameFieldInfo::HalfCellSize};
  _collider->SetSize(size);
  _collider->SetOffset(corner + size / 2);
  const Vector2 margin{CLIP_MARGIN, CLIP_MARGIN};
  _clip->SetArea(Rect::Between(corner - margin, corner + size + margin));
  _board->SetCells(static_cast<int32_t>(ColNum()), static_cast<int32_t>(RowNum()));
  Rehearse(burst);
}

void GameFieldComponent::Rehearse(const Ref<IStoneParticles>& burst) {
  // Counts through the enum's numbers, so a kind of stone has to lie between RED and THEME to be
  // rehearsed.
  for (int i = protocol::combat::RED; i <= protocol::combat::THEME; ++i) {
    const auto type = static_cast<protocol::combat::StonesTypes>(i);
    const auto stone = _stoneTemplate.Make(_rehearsal.Get());
    stone->SetSkin(_stoneSkin);
    stone->SetStoneType(type);
    CopyOf(burst, _rehearsal.Get())->SpawnParticles(type, *_stoneSkin);
  }
  DelayedCall(REHEARSAL_SECONDS, [this] { _rehearsal->DestroyChildren(); }).Link(*this);
}

// New stones.

Ref<StoneComponent> GameFieldComponent::AddStone(const protocol::combat::CellInfo& cell) {
  const auto stone = _stonePool->Get();
  const FieldCell at = CellOf(cell);
  stone->SetSkin(_stoneSkin);
  stone->SetStoneType(cell.stone_id());
  stone->GetObject().SetActive(true);
  stone->Init();
  stone->SetPos(at.col, at.row);
  // The new stone takes the cell and the old one comes out in one step. If a change names a cell
  // twice, the later stone stays and the earlier one returns to the pool.
  if (const auto before = std::exchange(StoneAt(at), stone)) {
    before->ReturnToPool();
  }
  return stone;
}

template <class F>
void GameFieldComponent::AddStones(const Cells& cells, F show) {
  int outside = 0;
  for (int i = 0; i < cells.size(); ++i) {
    // AddStone writes to the cell without a check of its own. The index handed on is that of the
    // list, so a cell left out still uses up its step of time.
    if (IsInField(CellOf(cells[i]))) {
      show(AddStone(cells[i]), i);
    } else {
      ++outside;
    }
  }
  if (outside > 0) {
    Debug::LogWarning("{0} of {1} new stones lie outside of the field", outside, cells.size());
  }
  HideHint();
}

void GameFieldComponent::ShowAddStones(const Cells& cells, float duration) {
  // Spreads the delay for ADD over the stones: of ten, the first starts at once and the last after
  // nine tenths of it. The lower bound of 1 avoids a division by zero for an empty list.
  const float step = GameFieldGamesData::GetAnimationDelayByFieldChangeType(protocol::combat::ADD) /
                     static_cast<float>(std::max(cells.size(), 1));
  AddStones(cells, [&](const Ref<StoneComponent>& stone, int index) {
    stone->GetObject().SetLocalPosition(stone->IdlePosition() + Vector3{0, _startStoneSpawnY, 0});
    stone->Fall(duration, step * static_cast<float>(index));
  });
}

void GameFieldComponent::ShowAddStonesFromCenter(const Cells& cells, float duration) {
  const Vector3 center = _fieldBlockSpriteRenderer->GetObject().LocalPosition();
  AddStones(cells, [&](const Ref<StoneComponent>& stone, int) {
    stone->GetObject().SetLocalPosition(center);
    Tween::LocalMove(stone, stone->IdlePosition(), duration);
    // The mirror of ShowClearFieldToCenter: a stone starts with the turn and alpha at which a
    // cleared one ends, and goes to rest from there.
    stone->GetObject().SetLocalRotation(-_clearCenterRotate);
    Tween::LocalRotate(stone, 0, duration);
    stone->DoFade(_clearCenterFade, 0);
    stone->DoFade(1, duration);
  });
}

// Stones that go.

Task<> GameFieldComponent::ShowDestroyStones(std::vector<Ref<StoneComponent>> stones, float destroyDuration,
                                             float shiftDuration) {
  // By the time the wait begins, the cells are changed and the event has fired. The wait covers
  // the fall alone and is 0 if no stone moves, however long the bursts take.
  co_await Seconds(DestroyStones(stones, destroyDuration, shiftDuration));
}

float GameFieldComponent::DestroyStones(const std::vector<Ref<StoneComponent>>& stones, float destroyDuration,
                                        float shiftDuration) {
  float delay = 0;
  for (const auto& stone : stones) {
    // The server may name one twice.
    if (TryGetStoneComponentByCoords(stone->Col(), stone->Row()) == stone) {
      // Emptied right away, so that a second mention of the stone fails the check above and
      // LetFall sees a gap here.
      StoneAt({stone->Col(), stone->Row()}) = nullptr;
      const auto particles = _particlesPool->Get();
      // The field is dark in the opponent's turn.
      particles->SetOwn(!_fieldBlackoutVisible);
      stone->ShowDestroyAnimation(destroyDuration, delay, particles);
    }
    // A skipped duplicate uses up its step too: in the list A, A, B the stone B bursts after 0.1
    // seconds.
    delay += DESTROY_STEP;
  }
  if (_arePushed) {
    // Has to come before LetFall, while the remaining stones still have the rows in which the
    // burst met them.
    PushNeighbours(stones);
  }
  // The fall sets in after a quarter of the burst: at 0.4 seconds for a burst, after 0.1.
  const float seconds = LetFall(destroyDuration / 4, shiftDuration);
  // Listeners find the grid in its final state, though the stones are still on their way down.
  OnStoneDestroyed();
  return seconds;
}

void GameFieldComponent::PushNeighbours(const std::vector<Ref<StoneComponent>>& destroyed) {
  std::vector<FieldCell> sources;
  for (const auto& stone : destroyed) {
    sources.push_back({stone->Col(), stone->Row()});
  }
  // Empty cells are among these, the ones just destroyed included, hence the check for null.
  for (const auto& stone : AllStones()) {
    if (stone) {
      stone->Impact(sources);
    }
  }
}

float GameFieldComponent::LetFall(float delay, float duration) {
  float seconds = 0;
  const auto columns = static_cast<int32_t>(ColNum());
  const auto rows = static_cast<int32_t>(RowNum());
  for (int32_t column = 0; column < columns; ++column) {
    // The lowest row of this column not yet taken. Stones in rows 0, 2 and 3 end in 0, 1 and 2:
    // the first stays, and each of the others moves down by one.
    int32_t free = 0;
    for (int32_t row = 0; row < rows; ++row) {
      const auto stone = TryGetStoneComponentByCoords(column, row);
      if (!stone) {
        continue;
      }
      if (free < row) {
        // Rows are visited upwards, so the cell at `free` is empty whenever it lies below `row`,
        // and no stone is overwritten.
        StoneAt({column, row}) = nullptr;
        StoneAt({column, free}) = stone;
        stone->SetPos(column, free);
        // Uses the row that the stone leaves: with a delay of 0.1, one from row 2 waits 0.2
        // seconds.
        const float wait = delay + FALL_STEP * static_cast<float>(row);
        stone->Fall(duration, wait);
        // The last one counts, also if one further left starts later.
        seconds = wait + duration;
      }
      ++free;
    }
  }
  return seconds;
}

void GameFieldComponent::ShowClearFieldToCenter(float duration) {
  HideHint();
  const Vector3 center = _fieldBlockSpriteRenderer->GetObject().LocalPosition();
  for (int32_t column = 0; column < static_cast<int32_t>(ColNum()); ++column) {
    for (int32_t row = 0; row < static_cast<int32_t>(RowNum()); ++row) {
      // The cell is free at once, so new stones can be laid while the old ones still fly; those
      // return to the pool on arrival.
      const auto stone = std::exchange(StoneAt({column, row}), {});
      if (!stone) {
        continue;
      }
      // A fall or fade still running would pull against the tweens that follow.
      Tween::KillAll(stone->GetObject());
      Tween::LocalRotate(stone, -_clearCenterRotate, duration, Turn::ADDED);
      stone->DoFade(_clearCenterFade, duration);
      Tween::LocalMove(stone, center, duration).OnComplete([stone = stone.Get()] { stone->ReturnToPool(); });
    }
  }
}

void GameFieldComponent::ShowSwapStones(int32_t fromColumn, int32_t fromRow, int32_t toColumn, int32_t toRow,
                                        float duration) {
  const auto from = TryGetStoneComponentByCoords(fromColumn, fromRow);
  const auto to = TryGetStoneComponentByCoords(toColumn, toRow);
  if (from && to) {
    SwapStones(from, to, duration);
  } else {
    Debug::LogWarning("There are no two stones to swap at {0},{1} and {2},{3}", fromColumn, fromRow, toColumn,
                      toRow);
  }
}

void GameFieldComponent::ShowEndAnimation(const GameOverData& gameOver) {
  // A win fades all stones together; otherwise they turn grey one after another in a routine of
  // its own.
  if (gameOver.IsWin) {
    FadeStones();
  } else {
    StartRoutine(GreyStones());
  }
  HideHint();
  // Fires as the animation begins, not when it is over.
  OnGameOver();
}

void GameFieldComponent::FadeStones() {
  for (const auto& stone : AllStones()) {
    if (stone) {
      stone->DoFade(0, WIN_FADE_DURATION);
    }
  }
}

Task<> GameFieldComponent::GreyStones() {
  // Goes from the top row down, each from left to right. Empty cells cost no time, so a full field
  // of 6 by 6 takes 36 steps, or 3.6 seconds.
  for (auto row = static_cast<int32_t>(RowNum()) - 1; row >= 0; --row) {
    for (int32_t column = 0; column < static_cast<int32_t>(ColNum()); ++column) {
      // Looked up anew after each wait, since the grid may have changed in the meantime.
      if (const auto stone = TryGetStoneComponentByCoords(column, row)) {
        stone->SetGrayscale(1);
        co_await Seconds(GREY_STEP);
      }
    }
  }
}

// Hints.

float GameFieldComponent::Glow(const StoneComponent& stone, bool isGoal) {
  if (!_stoneGlowPool) {
    return 0;
  }
  const auto glow = _stoneGlowPool->Get();
  glow->GetObject().SetActive(true);
  // The place in the world, because glow and stone hang under different parents.
  glow->GetObject().SetPosition(stone.GetObject().Position());
  // Switches off both marks, so that only the one chosen by Glow below is seen.
  glow->StopGlow();
  _activeGlows.push_back(glow);
  return glow->Glow(isGoal);
}

void GameFieldComponent::ShowTurnHint(const StoneComponent& from, const StoneComponent& to) {
  if (_turnHint) {
    _turnHint->Move(from.Col(), from.Row(), to.Col(), to.Row());
    _turnHint->SetVisible(true);
  }
}

void GameFieldComponent::HideHint() {
  for (const auto& glow : _activeGlows) {
    glow->StopGlow();
    glow->ReturnToPool();
  }
  // Without this the next call would return the same glows to the pool a second time.
  _activeGlows.clear();
  if (_turnHint) {
    _turnHint->SetVisible(false);
  }
}

// What the player may do.

void GameFieldComponent::HandlePressDown(IPlayerInput& input) {
  BaseGameFieldComponent::HandlePressDown(input);
  HideHint();
}

void GameFieldComponent::SetIsInteractive(bool value) {
  if (value == _isInteractive) {
    return;
  }
  _isInteractive = value;
  if (_collider) {
    _collider->SetEnabled(value);
  }
  if (!value) {
    StopHandlePlayerInput();
  }
  // Comes last, so that listeners already read the new state.
  OnInteractiveChanged();
}

void GameFieldComponent::SetFieldBlackoutVisible(bool value) {
  if (value == _fieldBlackoutVisible) {
    return;
  }
  _fieldBlackoutVisible = value;
  SpriteRenderer& shade = *_fieldBlockSpriteRenderer;
  shade.GetObject().SetActive(true);
  // A darkening that still waits for its delay would otherwise come after a clearing that was
  // asked for later.
  Tween::KillAll(shade);
  // Darkening waits 0.2 seconds before it starts, clearing starts at once. The shade stays active
  // at alpha 0.
  Tween::Alpha(shade, value ? 1.0f : 0.0f, BLACKOUT_DURATION)
      .Delay(value ? BLACKOUT_DURATION : 0)
      .Ease(Ease::OUT_QUAD);
}

void GameFieldComponent::SetEnableFollowFieldEffectFigureOnPointer(bool value) {
  _isFigureFollowing = value;
  // At zero the figure stays visible although the pointer is outside; the first cell it reaches
  // ends that.
  _inBoundsCount = 0;
  // A finger that has left the field may not move again before it is put on it.
  _spellfieldFigure->GetObject().SetActive(true);
}

void GameFieldComponent::Update() {
  const Vector2 pointer = Input::Get().PointerPosition();
  // The position is stored only inside the field, so a resting pointer is passed over there but
  // examined again each frame outside.
  if (!_isFigureFollowing || pointer == _lastMousePosition) {
    return;
  }
  const Vector2 local = FromScreen(pointer) / GameFieldInfo::CellSize;
  // Cells are centred on whole numbers, so rounding finds them: 2.4 gives column 2, -0.4 gives 0,
  // and -0.6 gives -1, which is outside.
  const FieldCell cell{ToWhole<int32_t>(RoundToEven(local.x)), ToWhole<int32_t>(RoundToEven(local.y))};
  const bool isInside = IsInField(cell);
  SceneObject& figure = _spellfieldFigure->GetObject();
  // Until the pointer has first come in, the figure waits where it was put.
  figure.SetActive(isInside || _inBoundsCount == 0);
  if (isInside) {
    ++_inBoundsCount;
    figure.SetLocalPosition(Vector3{static_cast<float>(cell.col), static_cast<float>(cell.row), 0} *
                            GameFieldInfo::CellSize);
    _lastMousePosition = pointer;
  }
}

COMPONENT(GameFieldComponent);
