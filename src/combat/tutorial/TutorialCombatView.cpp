/*
 * Shows the first fight with its hints and its own ending. While the view is enabled, the other
 * listed parts are active too. It registers with the tutorial manager, marks the two cells of a
 * swap on request and clears them at a press on the field. At the end a result animation plays in
 * place of a game-over window.
 */
#include "combat/tutorial/TutorialCombatView.h"

#include "framework/app/Game.h"
#include "resources/animated/InIdleOutSkeletalAnimation.h"
#include "session/managers/ITutorialManager.h"
#include "ui/assets/GameAssetView.h"

COMPONENT(TurnHintCell);
COMPONENT(TutorialCombatSpellButton);
COMPONENT(TutorialCombatView);

// The alpha is set anew each time, so a cell hidden in mid-pulse starts again at 0.35. It takes
// 0.6 seconds up to 1 and as long back.
void TurnHintCell::OnEnable() {
  _mark->SetAlpha(0.35f);
  _pulse =
      Tween::Alpha(_mark, 1, 0.6f).Ease(Ease::IN_OUT_SINE).Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
}

void TutorialCombatSpellButton::HandleEnabledChanged() {
  CombatSpellButtonV2::HandleEnabledChanged();
  _clickOnSpellint->SetActive(IsUsable());
}

void TutorialCombatView::OnEnable() { SetOtherPartsActive(true); }
void TutorialCombatView::OnDisable() { SetOtherPartsActive(false); }

void TutorialCombatView::SetOtherPartsActive(bool isActive) {
  for (const auto& part : _otherViewParts.All()) {
    // A part may have been destroyed before this view is disabled.
    if (part->IsAlive()) {
      part->SetActive(isActive);
    }
  }
}

void TutorialCombatView::Start() {
  Listen(GameField(), &GameFieldComponent::OnMouseDownEvent, {this, &TutorialCombatView::HideHint});
  if (const auto tutorial = ::Game::Find<ITutorialManager>()) {
    tutorial->SetCombatView(Ref<OneOnOneCombatView>(this));
  }
}

void TutorialCombatView::OnDestroy() {
  OneOnOneCombatView::OnDestroy();
  if (_resultAnimation && _resultAnimation->IsAlive()) {
    _resultAnimation->GetObject().Destroy();
  }
}

void TutorialCombatView::ShowTurnHint(FieldCell from, FieldCell to) {
  for (const FieldCell cell : {from, to}) {
    // The hint cells lie row by row, unlike the story's field: with six columns, column 3 in row 4
    // is cell 27. An index past the list is skipped.
    const auto index = static_cast<size_t>(cell.col) + GameField().ColNum() * static_cast<size_t>(cell.row);
    if (index < _turnHintCells.All().size()) {
      _turnHintCells.All()[index]->SetActive(true);
    }
  }
}

void TutorialCombatView::HideHint() {
  OneOnOneCombatView::HideHint();
  for (const auto& cell : _turnHintCells.All()) {
    cell->SetActive(false);
  }
}

Ref<CombatGameOverView> TutorialCombatView::ShowGameOverView(const Ref<GameOverData>&,
                                                             const Ref<CombatModel>&) {
  for (ICombatSpellDisplay* display : {&SpellsDisplay(), &ElixirDisplay()}) {
    As<Component>(Ref<ICombatSpellDisplay>(display))->GetObject().SetActive(false);
  }
  if (const auto result = ResultAnimation()) {
    result->GetObject().SetActive(true);
    result->StartAnimation();
  }
  // No window is handed back, so callers must cope with an empty reference.
  return {};
}

Ref<InIdleOutSkeletalAnimation> TutorialCombatView::ResultAnimation() const {
  return Ref<InIdleOutSkeletalAnimation>(_resultAnimation.Get());
}

// The opponent's figure falls whichever view is passed in. Looping is turned off first, so that it
// falls once.
void TutorialCombatView::ShowOpponentDeath(ICombatPLayerView&) {
  auto& figure = _opponentView->GameAnimationView();
  figure.SetLoop(false);
  figure.PlayAnimation("dead");
}
