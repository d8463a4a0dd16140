#pragma once

#include "engine/Geometry.h"
#include "engine/scene/Authored.h"
#include "engine/ui/RectTransform.h"

class Painter;

/// Something drawn into the rectangle of its canvas object, above the object's look and behind its children.
class Graphic : public Component {
 public:
  Color GetColor() const { return _color; }
  void SetColor(Color color);
  float Alpha() const { return _color.Get().a; }
  void SetAlpha(float alpha) { SetColor(GetColor().WithAlpha(alpha)); }
  /// From 0, coloured, to 1, grey.
  float Grey() const { return _grey; }
  void SetGrey(float grey);

  /// Whether it stops the pointer, also at alpha 0.
  bool TakesHits() const { return _hits; }
  void SetTakesHits(bool takesHits) { _hits = takesHits; }

  /// How much room it would like; unset if it fits any. The height is asked for the width that it got.
  virtual float PreferredWidth() const { return UNSET; }
  virtual float PreferredHeight([[maybe_unused]] float width) const { return UNSET; }

  virtual void Draw(Painter& painter) = 0;

  void OnEnable() override;
  void OnDisable() override;

 protected:
  explicit Graphic(bool takesHits) : _hits("_hits", takesHits) {}
  ~Graphic() override = default;

  /// Its look has changed; its size hasn't.
  void MarkForDrawing();
  /// It may need another size.
  void MarkForLayout();

 private:
  Authored<Color> _color{"_color", WHITE};
  Authored<float> _grey{"_grey", 0};
  Authored<bool> _hits;
};
