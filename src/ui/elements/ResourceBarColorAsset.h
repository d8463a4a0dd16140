#pragma once

#include "engine/scene/AuthoredRecords.h"
#include "ui/windows/BaseWindow.h"

struct ResourceColorElement {
  Authored<::ResourceBarColor> ResourceBarColor{"_resourceBarColor", {}};
  /// Of the bar's texts.
  Authored<::Color> Color{"_color", WHITE};
  /// Whether a cloud lies behind the bar.
  Authored<bool> ShowCloud{"_showCloud", false};
};

/// The looks of the resource bar, by what a window asks for.
class ResourceBarColorAsset final : public Component {
 public:
  /// None if it has none for this colour.
  const ResourceColorElement* GetColor(ResourceBarColor color) const;

 private:
  AuthoredRecords<ResourceColorElement> _colorElements{"_colorElements"};
};
