#pragma once

#include "engine/draw/Material.h"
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

  /// The shared one; what concerns this graphic alone belongs into its properties.
  const Ref<Material>& GetMaterial() const { return _material.Get(); }
  const MaterialProperties& Properties() const { return _properties; }
  void SetProperty(std::string_view name, MaterialProperties::Value value);

  /// Whether it stops the pointer, also at alpha 0.
  bool TakesHits() const { return _hits; }
  void SetTakesHits(bool takesHits) { _hits = takesHits; }

  /// How much room it would like; unset if it fits any. The height is asked for the width that it got.
  virtual float PreferredWidth() const { return UNSET; }
  virtual float PreferredHeight([[maybe_unused]] float width) const { return UNSET; }

  /// How far below the middle of its rectangle a single line of letters stands; unset if it is no such line.
  virtual float Baseline() const { return UNSET; }

  /// Where it fills a stack it takes the room that the others need, and asks for none itself.
  virtual bool IsBackdrop() const { return true; }
  /// Whether it can do with less width than it prefers.
  virtual bool Yields() const { return false; }

  /// Into the object's rectangle less its padding, seen from the pivot.
  virtual void Draw(Painter& painter) = 0;
  /// Draws it with its material and its grey, unless it is clear.
  void Paint(Painter& painter);

  /// Layout has given the object another size.
  virtual void OnResized() {}

  // Who overrides these calls them too.

  void OnEnable() override;
  void OnDisable() override;

 protected:
  explicit Graphic(bool takesHits) : _hits("_hits", takesHits) {}
  ~Graphic() override = default;

  Rect ContentRect() const;
  /// Its look has changed; its size hasn't.
  static void MarkForPainting();
  /// It may need another size.
  void MarkForLayout();

 private:
  Authored<Color> _color{"_color", WHITE};
  Authored<float> _grey{"_grey", 0};
  Authored<bool> _hits;
  Authored<Ref<Material>> _material{"_material"};
  MaterialProperties _properties;
};
