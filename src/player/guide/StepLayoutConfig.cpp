/*
 * Ties the fields of a step's layout to their names in the JSON. The nested parts belong to types
 * without a Fields method of their own here, so local records derive from them and add it, and Add
 * carries the values across. The strings are what stored layouts go by: a member can be renamed,
 * its string can't.
 */
#include "player/guide/StepLayoutConfig.h"

#include "engine/io/Json.h"

namespace guide {

namespace {

struct Point : Vector2 {
  void Fields(JsonFields& json) {
    json("x", x);
    json("y", y);
  }
};

/// A part of the layout, as the record `R` that derives from it writes it.
template <class R, class T>
void Add(JsonFields& json, std::string_view name, T& part) {
  // Fills the base from the part, which works as long as `R` stays an aggregate; a constructor of
  // its own would break it.
  R record{part};
  json(name, record);
  // Copies back only what belongs to `T`, so Target's own Scale is dropped here.
  part = record;
}

struct Bubble : MessageBubbleViewArgs {
  void Fields(JsonFields& json) {
    json("State", State);
    json("Text", Text);
    json("NormalizedX", NormalizedX);
    json("NormalizedY", NormalizedY);
  }
};

struct Target : TargetPointerConfig {
  void Fields(JsonFields& json) {
    json("Shape", Shape);
    json("OverlapType", OverlapType);
    Add<Point>(json, "Offset", Offset);
    json("Scale", Scale);
    json("ScaleX", ScaleX);
    json("ScaleY", ScaleY);
    json("ShadeAlpha", ShadeAlpha);
    json("OutlineDisabled", OutlineDisabled);
    json("OutlineScale", OutlineScale);
  }

  /// Of older layouts; nobody reads it.
  float Scale = 0;
};

struct Hand : GraphicPointerConfig {
  void Fields(JsonFields& json) {
    json("GraphicPointerId", GraphicPointerId);
    json("Angle", Angle);
    Add<Point>(json, "Offset", Offset);
    Add<Point>(json, "Scale", Scale);
  }
};

}  // namespace

void StepLayoutConfig::Fields(JsonFields& json) {
  json("Revision", Revision);
  json("AprId", AprId);
  json("AprLayout", AprLayout);
  Add<Bubble>(json, "BubbleMessageArgs", BubbleMessageArgs);
  json("BlockY", BlockY);
  json("BlockX", BlockX);
  Add<Target>(json, "TargetPointer", TargetPointer);
  Add<Hand>(json, "GraphicPointerConfig", GraphicPointerConfig);
}

}  // namespace guide
