#pragma once

#include <string>

#include "engine/Geometry.h"
#include "framework/IAsyncLoadableContent.h"

/// Shows what an asset id of the static data names; "" shows nothing.
class IGameAssetContent {
 public:
  virtual const std::string& AssetId() const = 0;
  virtual void SetAssetId(const std::string& assetId) = 0;

 protected:
  ~IGameAssetContent() = default;
};

class IRectProvider {
 public:
  virtual Rect ContentRect() const = 0;

 protected:
  ~IRectProvider() = default;
};
