#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"

class Button;
class ScrollArea;

/// A scroll area with a button at each end, which turns a page towards it. This one lies; the derived ones
/// stand upright.
class ScrollWithButtons : public Component {
 public:
  void ScrollToEnd() { Scroll(true); }
  void ScrollToBeginning() { Scroll(false); }
  /// To be called after a change of the content: hides the buttons if all of it can be seen.
  void Invalidate();

  void Awake() override;
  void OnEnable() override;
  void Update() override;
  void OnDestroy() override;

 protected:
  /// How far the content is scrolled: 0 at the beginning, below 0 further on.
  virtual float AnchoredPositionAxis() const;
  virtual float GetRectAxis(Vector2 size) const { return size.x; }
  /// Scrolls to a share of the way, from 0 at the beginning to 1.
  virtual Tween DoMove(float scrollPosNormalized);

  bool IsAtBeginning() const;
  bool IsAtEnd() const;

  Authored<ScrollArea> _scrollRect{"_scrollRect"};
  Authored<Button> _scrollToBeginningButton{"_scrollToBeginningButton"};
  Authored<Button> _scrollToEndButton{"_scrollToEndButton"};

 private:
  /// How much of the content is out of sight; below 0 if there is room left.
  float Hidden() const;
  void Scroll(bool toEnd);
  Task<> ShowButtons();

  Tween _move;
  bool _isInvalid = false;
};

class ScrollWithButtonsVertical : public ScrollWithButtons {
 protected:
  float AnchoredPositionAxis() const override;
  float GetRectAxis(Vector2 size) const override { return size.y; }
  Tween DoMove(float scrollPosNormalized) override;
};

/// Shows one button at a time: onward until the end is reached, then back.
class ScrollWithButtonsObjectives final : public ScrollWithButtonsVertical {
 public:
  void Update() override;

 private:
  Authored<SceneObject> _buttonsParent{"_buttonsParent"};
};
