/*
 * Switches clipping on and off through the style of its object, and asks for a new painting only,
 * not for a layout.
 */
#include "engine/ui/RectMask.h"

#include "engine/ui/Canvases.h"
#include "engine/ui/RectTransform.h"

void RectMask::SetSoftness(Vector2 softness) {
  _softness = softness;
  OnEnable();
}

void RectMask::OnEnable() {
  GetRect().Style().clips = true;
  GetRect().Style().softness = _softness;
  Canvases::MarkForPainting();
}

void RectMask::OnDisable() {
  GetRect().Style().clips = false;
  Canvases::MarkForPainting();
}

COMPONENT(RectMask);
