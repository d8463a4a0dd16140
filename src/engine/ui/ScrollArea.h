#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/AuthoredEvent.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/ScrollMotion.h"

class Scrollbar;

/// A window onto a larger content, which the finger pulls; it swings on and springs back at the ends. The
/// content is its first child unless `_content` names another object below.
class ScrollArea : public Component, public IDragHandler, public IWheelHandler {
 public:
  /// x from 0 at the left to 1 at the right, y from 0 at the bottom to 1 at the top.
  Vector2 NormalizedPosition() const;
  void SetNormalizedPosition(Vector2 position);
  float HorizontalPosition() const { return NormalizedPosition().x; }
  void SetHorizontalPosition(float x);
  float VerticalPosition() const { return NormalizedPosition().y; }
  void SetVerticalPosition(float y);

  RectTransform& Content() const;
  /// How much room there is to see the content in.
  Vector2 ViewSize() const;
  void SetContent(SceneObject* content);
  bool IsHorizontal() const { return _horizontal; }
  void StopMovement();

  void OnPotentialDrag(PointerData& data) override;
  void OnBeginDrag(PointerData& data) override;
  void OnDrag(PointerData& data) override;
  void OnEndDrag(PointerData& data) override;
  bool TakesDrag(const PointerData& data) const override;
  void OnWheel(PointerData& data, float x, float y) override;
  void Awake() override;
  void LateUpdate() override;

  /// The content has moved; with the new normalised position.
  AuthoredEvent<Vector2> ScrolledEvent{"scrolled"};

 private:
  bool HasContent() const;
  /// By how much the content is larger than the view.
  Vector2 Hidden() const;
  void HangContent();
  void ReadContent();
  void MoveContent(Vector2 place);
  void ShowEnds();
  /// Before it is painted: else what has just grown would be seen beyond the edges.
  void HandleResized();

  Authored<SceneObject> _content{"_content", Field::MAY_MISS};
  Authored<bool> _horizontal{"_horizontal", false};
  Authored<bool> _vertical{"_vertical", true};
  Authored<Scrollbar> _horizontalBar{"_horizontalBar", Field::MAY_MISS};
  Authored<Scrollbar> _verticalBar{"_verticalBar", Field::MAY_MISS};
  /// The look of the bar that it gets if it has none of its own.
  Authored<std::string> _thumb{"_thumb", "thumb"};
  ScrollMotion _x;
  ScrollMotion _y;
  bool _isHung = false;
};
