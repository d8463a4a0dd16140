#pragma once

#include <map>

#include "data/tables/Row.h"
#include "engine/draw/Sprite.h"
#include "engine/Event.h"
#include "ui/skins/IAssetsProvider.h"

namespace protocol::dic {
class AssetDic;
}

namespace world {

/// One of the world's styles: the pictures that the client ships with, or an atlas from the content server.
class AssetsProvider final : public Object, public IAssetsProvider {
 public:
  explicit AssetsProvider(std::string name) : _name(std::move(name)) {}
  ~AssetsProvider() override;

  const std::string& Name() const { return _name; }
  /// An atlas without pictures stands for those that the client ships with.
  Ref<SpriteAtlas> GetSprites() const override;
  /// The same object each time.
  Ref<Texture> TryGetTexture(const std::string& name) override;

  /// Takes the place of the present pictures once it is there; an empty one is `ResetToDefault`. While one is
  /// on its way, another isn't taken.
  void SetAsset(const Row<protocol::dic::AssetDic>& asset);
  void ResetToDefault();
  bool IsLoading() const { return _isLoading; }
  /// Whether its pictures are none of those that the client ships with, or won't be.
  bool HasAsset() const { return static_cast<bool>(_asset); }
  /// Afterwards its calls throw.
  void Dispose() override;

  Event<const Ref<SpriteAtlas>&> ChangedEvent;

 private:
  void HandleReady(const Ref<SpriteAtlas>& atlas, const std::string& url);
  void HandleFailed(const std::string& url);
  void SetAtlas(Ref<SpriteAtlas> atlas);
  void Release();
  void ThrowIfDisposed() const;

  std::string _name;
  Row<protocol::dic::AssetDic> _asset;
  Ref<SpriteAtlas> _default = Make<SpriteAtlas>();
  Ref<SpriteAtlas> _atlas = _default;
  /// Cut out of the present atlas.
  std::map<std::string, Ref<Texture>> _textures;
  bool _isLoading = false;
  bool _isDisposed = false;
};

}  // namespace world
