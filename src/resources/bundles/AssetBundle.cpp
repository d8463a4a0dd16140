/*
 * Turns the bytes of a zip archive into asset objects in two stages. The constructor of Contents
 * runs on a worker, where it unpacks the files, parses the index and decodes the pictures. After
 * that MakeAssets goes through the index again and builds the objects from the maps which the
 * first stage has filled. Either stage throws on a fault, and AssetBundle::Read turns that into a
 * warning and an empty result.
 */
#include "resources/bundles/AssetBundle.h"

#include <array>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/draw/PictureSource.h"
#include "engine/draw/Sprite.h"
#include "engine/io/Compression.h"
#include "engine/io/Workers.h"
#include "engine/motion/Figure.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/sound/AudioClip.h"
#include "framework/Debug.h"
#include "resources/bundles/TextSpriteSet.h"

namespace {

using Json = nlohmann::json;

// Bounds the pictures of a bundle taken together: as many pixels as one square picture of the
// largest size. The cast comes before the multiplication, so the product is made in 64 bits.
constexpr int64_t MAX_PIXELS = int64_t{PictureSource::MAX_SIZE} * PictureSource::MAX_SIZE;

// Has to name each kind that reaches TextureOf in MakeAsset. A picture that wasn't decoded
// beforehand is absent from _pictures, and at() would throw there.
bool IsPicture(const Json& entry) {
  const auto kind = entry.at("kind").get<std::string>();
  return kind == "texture" || kind == "sprite" || kind == "atlas" || kind == "textSprites";
}

Vector2 PivotOf(const Json& entry) {
  // Without a pivot in the index the centre is taken.
  const auto pivot = entry.value("pivot", std::array<float, 2>{0.5f, 0.5f});
  return {pivot[0], pivot[1]};
}

/// Seen from the pivot, y up.
std::vector<Vector2> OutlineOf(const Json& entry) {
  std::vector<Vector2> outline;
  for (const auto& [x, y] : entry.value("outline", std::vector<std::array<float, 2>>())) {
    outline.push_back({x, y});
  }
  return outline;
}

/// Made on a worker, which does all that takes time; the objects are made afterwards. Either throws if the
/// bundle is damaged.
class Contents {
 public:
  explicit Contents(std::string_view bytes) {
    auto entries = Unzip(bytes);
    if (!entries) {
      throw std::runtime_error("it can't be unpacked");
    }
    for (auto& entry : *entries) {
      // If two entries have the same name, the first one stays, because emplace doesn't overwrite.
      _files.emplace(std::move(entry.name), std::make_shared<const std::string>(std::move(entry.bytes)));
    }
    _index = Json::parse(*File("index.json"));
    for (const Json& entry : _index) {
      if (IsPicture(entry)) {
        Decode(entry.at("file").get<std::string>());
      }
    }
  }

  std::vector<Ref<Object>> MakeAssets() {
    std::vector<Ref<Object>> assets;
    for (const Json& entry : _index) {
      const auto name = entry.at("name").get<std::string>();
      assets.push_back(MakeAsset(entry, name));
      // Some readers answer a fault with an empty reference instead of an exception. Here it
      // becomes one, so a single unreadable asset makes the whole bundle fail.
      if (!assets.back()) {
        throw std::runtime_error("'" + name + "' can't be read");
      }
    }
    return assets;
  }

 private:
  const std::shared_ptr<const std::string>& File(const std::string& name) const {
    const auto file = _files.find(name);
    return file != _files.end() ? file->second : throw std::runtime_error("it lacks '" + name + "'");
  }

  /// Several assets may show one picture.
  void Decode(const std::string& file) {
    // The lookup creates an empty slot for a new file. A filled one ends the call, so a picture is
    // decoded and counted once: two sprites on one picture of 1000 by 1000 add 1,000,000 pixels,
    // not 2,000,000.
    auto& picture = _pictures[file];
    if (picture) {
      return;
    }
    std::string fault;
    picture = PictureSource::Read(*File(file), fault);
    if (!picture) {
      throw std::runtime_error("the picture '" + file + "' can't be shown: " + fault);
    }
    _pixels += int64_t{picture->width} * picture->height;
    if (_pixels > MAX_PIXELS) {
      throw std::runtime_error("its pictures are too large");
    }
  }

  Ref<Texture> TextureOf(const Json& entry, const std::string& name) {
    const auto file = entry.at("file").get<std::string>();
    // The first asset that asks for a file creates the texture and gives it its name; later ones
    // share it under that name. The decoded picture is handed over in the process, so this cache
    // must be asked before _pictures.
    Ref<Texture>& texture = _textures[file];
    if (!texture) {
      texture = Texture::Of(std::move(_pictures.at(file)));
      texture->SetName(name);
    }
    return texture;
  }

  Ref<SpriteAtlas> MakeAtlas(const Json& entry, const std::string& name) {
    const auto texture = TextureOf(entry, name);
    auto atlas = Make<SpriteAtlas>(name);
    for (const Json& sprite : entry.at("sprites")) {
      const auto rect = sprite.at("rect").get<std::array<float, 4>>();
      atlas->Add(Make<Sprite>(sprite.at("name").get<std::string>(), texture,
                              Rect{rect[0], rect[1], rect[2], rect[3]}, PivotOf(sprite)));
    }
    return atlas;
  }

  Ref<Object> MakeAsset(const Json& entry, const std::string& name) {
    const auto kind = entry.at("kind").get<std::string>();
    if (kind == "texture") {
      return TextureOf(entry, name);
    }
    if (kind == "sprite") {
      const auto texture = TextureOf(entry, name);
      const Rect whole{0, 0, texture->Size().x, texture->Size().y};
      auto sprite = Make<Sprite>(name, texture, whole, PivotOf(entry));
      sprite->SetOutline(OutlineOf(entry));
      return sprite;
    }
    if (kind == "atlas") {
      return MakeAtlas(entry, name);
    }
    if (kind == "textSprites") {
      return Make<TextSpriteSet>(MakeAtlas(entry, name));
    }
    // The kinds from here on read the raw bytes. An entry without a file fails at this line, even
    // if its kind is unknown as well.
    const auto& bytes = File(entry.at("file").get<std::string>());
    if (kind == "audio") {
      return AudioClip::Read(bytes, name);
    }
    if (kind == "figure") {
      return Figure::Read(*bytes, name);
    }
    if (kind == "object") {
      auto object = Templates::Get().Parse(*bytes, name);
      if (object) {
        // A tag in the index wins over the template's own, which stays if the index has none.
        object->SetTag(entry.value("tag", object->Tag()));
      }
      return object;
    }
    throw std::runtime_error("there is no kind '" + kind + "'");
  }

  Json _index;
  std::map<std::string, std::shared_ptr<const std::string>> _files;
  // Filled by Decode under the file name and used up by TextureOf.
  std::map<std::string, std::unique_ptr<PictureSource>> _pictures;
  std::map<std::string, Ref<Texture>> _textures;
  int64_t _pixels = 0;
};

}  // namespace

// Both parameters are taken by value, as a coroutine may outlive its caller's arguments. The
// worker's function gets the bytes themselves and so keeps them alive while it unpacks.
Task<Ref<AssetBundle>> AssetBundle::Read(std::shared_ptr<const std::string> bytes, std::string name) {
  try {
    auto unpacking = Workers::Get().Run([bytes = std::move(bytes)] { return Contents(*bytes); });
    Contents contents = co_await unpacking;
    auto bundle = Make<AssetBundle>();
    // The assets are assigned only when all of them have been made, so no partly filled bundle is
    // ever returned.
    bundle->_assets = contents.MakeAssets();
    co_return bundle;
  } catch (const std::exception& exception) {
    Debug::LogWarning("The bundle '{0}' is damaged: {1}", name, exception.what());
  }
  co_return nullptr;
}
