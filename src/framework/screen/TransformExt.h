/*
 * Moves one edge of a rectangle by writing both corners back with a single coordinate changed.
 * Left and bottom lie in `OffsetMin`, right and top in `OffsetMax`.
 */
#pragma once

#include "engine/ui/RectTransform.h"

/// Offsets of single edges from the anchors, counted inward.
namespace TransformExt {

inline void SetLeft(RectTransform& rect, float value) {
  rect.SetOffsets({value, rect.OffsetMin().y}, rect.OffsetMax());
}
inline void SetBottom(RectTransform& rect, float value) {
  rect.SetOffsets({rect.OffsetMin().x, value}, rect.OffsetMax());
}
inline void SetRight(RectTransform& rect, float value) {
  // Inward from the right is towards smaller x, hence the minus: 20 gives an `OffsetMax().x` of
  // -20.
  rect.SetOffsets(rect.OffsetMin(), {-value, rect.OffsetMax().y});
}
inline void SetTop(RectTransform& rect, float value) {
  rect.SetOffsets(rect.OffsetMin(), {rect.OffsetMax().x, -value});
}

}  // namespace TransformExt
