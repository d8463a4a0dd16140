#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/Text.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/states/ComponentWithStates.h"

enum class RewardsTabState { INACTIVE, HIGHLIGHTED, SELECTED };

/// A tab that steps out of its row when it is chosen, and stands in front of the others then. Its owner
/// listens to the button and decides which tab that is.
class RewardsTab : public ComponentWithStates<RewardsTabState>,
                   public IPointerEnterHandler,
                   public IPointerExitHandler {
 public:
  /// Where it stands once it is chosen, and where else. It has its place by now, which both have in common.
  void Init(Ref<SceneObject> activeParent, Ref<SceneObject> inactiveParent);

  bool Selected() const { return _selected; }
  void SetSelected(bool selected);
  /// Its line goes out.
  void TurnOff();

  ::Button& Button() const { return *_button; }
  Text& Title() const { return *_title; }
  CounterAutoHide& RedCounter() const { return *_redCounter; }
  Text& StatusText() const { return *_status; }

  void OnPointerEnter(PointerData& data) override;
  void OnPointerExit(PointerData& data) override;
  void OnDestroy() override;

 protected:
  void HandleCurrentStateChanged(RewardsTabState from, RewardsTabState to) override;

 private:
  Tween FadeLine(float alpha);
  void FadeSelector(float alpha);
  void StartGlowing();
  void Slide(bool isSelected);
  void ChangeParent();

  Authored<CanvasGroup> _selector{"_selector"};
  Authored<CanvasGroup> _lineSelector{"_lineSelector"};
  Authored<::Button> _button{"_button"};
  Authored<Text> _title{"_title"};
  Authored<CounterAutoHide> _redCounter{"_redCounter"};
  Authored<Text> _status{"_status"};

  Weak<SceneObject> _activeParent;
  Weak<SceneObject> _inactiveParent;
  float _startX = 0;
  bool _selected = false;
  Tween _lineTweener;
  Tween _selectorTweener;
  Tween _moveSequence;
};
