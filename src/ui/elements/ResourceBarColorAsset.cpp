/*
 * Finds the look for a colour by comparing it with the key of the records.
 */
#include "ui/elements/ResourceBarColorAsset.h"

const ResourceColorElement* ResourceBarColorAsset::GetColor(ResourceBarColor color) const {
  return _colorElements.Find([color](const auto& element) { return element.ResourceBarColor == color; });
}

COMPONENT(ResourceBarColorAsset);
