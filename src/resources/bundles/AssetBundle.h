#pragma once

#include <string>
#include <vector>

#include "engine/Task.h"

/// A downloaded package of assets, in the order of its index.
///
/// The file is a zip archive whose "index.json" lists `{"kind", "name", "file", ...}` for each asset:
///
/// | kind | is | further members |
/// |---|---|---|
/// | `texture` | a `Texture` from a picture file | |
/// | `sprite` | a `Sprite` with a texture of its own | `pivot`; `outline`: `[[x, y], ...]`, what takes hits |
/// | `atlas` | a `SpriteAtlas` cut from one picture | `sprites`: `{"name", "rect", "pivot"}` |
/// | `textSprites` | a `TextSpriteSet`, the same for pictures in texts | `sprites` |
/// | `audio` | an `AudioClip` | |
/// | `figure` | a `Figure` | |
/// | `object` | a template in XML, read when it is asked for | `tag` |
class AssetBundle final : public Object {
 public:
  /// Unpacks on a worker, then makes the assets. Empty if the bytes are no bundle; the log tells why, with
  /// `name`.
  static Task<Ref<AssetBundle>> Read(std::shared_ptr<const std::string> bytes, std::string name);

  /// All assets of one class, in the bundle's order.
  template <class T>
  std::vector<Ref<T>> All() const {
    std::vector<Ref<T>> all;
    for (const Ref<Object>& asset : _assets) {
      if (auto match = As<T>(asset)) {
        all.push_back(std::move(match));
      }
    }
    return all;
  }

 private:
  std::vector<Ref<Object>> _assets;
};
