#pragma once

#include <string>

#include "engine/Event.h"
#include "engine/Geometry.h"

/// Content that arrives later.
class IAsyncLoadableContent {
 public:
  virtual bool IsReady() const = 0;

  Event<IAsyncLoadableContent&> ReadyEvent;

 protected:
  ~IAsyncLoadableContent() = default;
};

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
