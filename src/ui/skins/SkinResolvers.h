#pragma once

#include "engine/scene/Authored.h"
#include "framework/screen/FlickerFixer.h"

class IAssetsProvider;
enum class WrapMode : uint8_t;

/// Gives the graphic of its object the picture of the same name from one of the world's evening styles, when
/// it starts and whenever it is told to.
class AbstractSkinResolver : public Component, public ISkinResolver {
 public:
  enum class AssetsProviderName { None, CloudsEvening, MiscEvening };

  void Resolve() final;
  void Start() override { Resolve(); }

 protected:
  virtual void Apply(IAssetsProvider& provider) = 0;

 private:
  Authored<AssetsProviderName> _providerName{"_providerName", AssetsProviderName::None};
};

class ImageSkinResolver final : public AbstractSkinResolver {
  void Apply(IAssetsProvider& provider) override;
};

class SpriteSkinResolver final : public AbstractSkinResolver {
  void Apply(IAssetsProvider& provider) override;
};

/// For textures; they go on beyond their edges as the first one did.
class RawImageSkinResolver final : public AbstractSkinResolver {
  void Apply(IAssetsProvider& provider) override;

  /// Of the texture that was there first.
  std::string _cachedTextureName;
  std::optional<std::pair<WrapMode, WrapMode>> _wrapMode;
};
