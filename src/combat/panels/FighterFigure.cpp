/*
 * Plays a fighter's moves and shows what blows cost. SetAssetId starts the idle loop, Play
 * interrupts it, and the end of a move leads back to it unless the fight is over. A view without
 * an animated figure is moved by tweens instead. Size and place are set once the asset is ready.
 */
#include "combat/panels/FighterFigure.h"

#include <algorithm>
#include <cstdlib>

#include "engine/motion/Tween.h"
#include "framework/text/StringUtils.h"

COMPONENT(FighterFigure);

namespace {

// Indexed by FighterMove, so the order must be that of the enum.
constexpr const char* NAMES[] = {"appear", "cast", "strike", "hit", "win", "lose"};
constexpr const char* IDLE = "idle";
/// What is free beside the field.
constexpr Vector2 ROOM{340, 389};

}  // namespace

void FighterFigure::Awake() {
  Listen(_view, &GameAssetView::ReadyEvent, {this, &FighterFigure::HandleReady});
  Listen(_view->GameAnimationView(), &GameAnimationView::AnimationCompleteEvent,
         {this, &FighterFigure::HandleMoveEnded});
}

void FighterFigure::SetAssetId(const std::string& assetId) {
  _isOver = false;
  _view->SetAssetId(assetId);
  _view->GameAnimationView().SetLoop(true);
  _view->GameAnimationView().PlayAnimation(IDLE);
}

void FighterFigure::Play(FighterMove move) {
  if (_isOver) {
    return;
  }
  // Set before the move starts, so that HandleMoveEnded finds it and doesn't return to idle.
  _isOver = move == FighterMove::WIN || move == FighterMove::LOSE;
  GameAnimationView& figure = _view->GameAnimationView();
  if (figure.AssetId().empty()) {
    Shake(move);
    return;
  }
  figure.SetLoop(move == FighterMove::WIN);
  figure.PlayAnimation(NAMES[static_cast<size_t>(move)]);
}

void FighterFigure::HandleMoveEnded() {
  if (!_isOver) {
    _view->GameAnimationView().SetLoop(true);
    _view->GameAnimationView().PlayAnimation(IDLE);
  }
}

/// Pictures have their middle on the place, whatever their size.
void FighterFigure::StandUp() {
  SceneObject& view = _view->GetObject();
  const float side = view.LocalScale().x < 0 ? -1.0f : 1.0f;
  // An earlier fit must not enter the measurement; only the sign, which is the facing, is kept.
  view.SetLocalScale({side, 1, 1});
  const Rect bounds = _view->Bounds();
  if (bounds.width <= 0 || bounds.height <= 0) {
    return;
  }
  // The fighter may stand nearer than usual.
  const float unit = GetObject().ToWorld().d;
  // Only shrinks. With a unit of 1, bounds of 680 by 389 give min(1, 0.5, 1), so the picture is
  // halved.
  const float fit = std::min({1.0f, ROOM.x * unit / bounds.width, ROOM.y * unit / bounds.height});
  view.SetLocalScale({side * fit, fit, 1});
  Vector3 place = view.LocalPosition();
  // Lifts the view by the distance from its origin to its lower edge: 200 at a fit of 0.5 gives
  // 100.
  place.y = (view.Position().y - bounds.y) / unit * fit;
  view.SetLocalPosition(place);
}

void FighterFigure::Shake(FighterMove move) {
  // Carries the fit as well as the facing: at a scale of -0.5 a hit pushes by 9, not 18.
  const float forward = _view->GetObject().LocalScale().x;
  if (move == FighterMove::HIT) {
    Tween::PunchPosition(_view, {-18 * forward, 0, 0}, 0.4f);
  } else if (move == FighterMove::STRIKE || move == FighterMove::CAST) {
    Tween::PunchPosition(_view, {36 * forward, 0, 0}, 0.5f, 2, 0.2f);
  } else if (move == FighterMove::WIN) {
    Tween::PunchPosition(_view, {0, 24, 0}, 0.8f, 3);
  } else if (move == FighterMove::LOSE) {
    Tween::LocalRotate(_view, 9 * forward, 0.6f);
  }
}

void FighterFigure::ShowHealthDelta(int64_t delta) {
  if (delta == 0) {
    return;
  }
  if (delta < 0) {
    // A fade left over from the last blow would otherwise hide the new mark too early.
    Tween::KillAll(_blow->GetObject());
    Tween::KillAll(*_blow);
    _blow->GetObject().SetActive(true);
    _blow->GetObject().SetLocalScale(0.4f);
    _blow->SetColor(WHITE);
    Tween::Scale(_blow, 1, 0.18f).Ease(Ease::OUT_BACK);
    Tween::Alpha(_blow, 0, 0.2f).Delay(0.25f);
  }
  const auto number = _number.Make(*this);
  number->SetColor(delta < 0 ? *_lossColor : *_gainColor);
  number->SetText((delta < 0 ? "−" : "+") +
                  StringUtils::GetNumberStringWithSpaces(static_cast<double>(std::abs(delta))));
  number->GetObject().SetLocalScale(0.4f);
  Tween::Scale(number, 1, 0.25f).Ease(Ease::OUT_BACK);
  Tween::LocalMoveY(number, number->GetObject().LocalPosition().y + 40, 1.2f);
  // A delay of 0.8 and a fade of 0.4 end together with the rise of 1.2, and then the number
  // removes itself.
  Tween::Alpha(number, 0, 0.4f).Delay(0.8f).OnComplete([number] { number->GetObject().Destroy(); });
}
