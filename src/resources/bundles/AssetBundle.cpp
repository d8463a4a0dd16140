#include "resources/bundles/AssetBundle.h"

#include <algorithm>
#include <nlohmann/json.hpp>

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

constexpr std::string_view INDEX = "index.json";

Vector2 PivotOf(const Json& entry) {
  const auto pivot = entry.value("pivot", std::vector<float>{0.5f, 0.5f});
  return pivot.size() == 2 ? Vector2{pivot[0], pivot[1]} : Vector2{0.5f, 0.5f};
}

Ref<Object> MakeSprite(const Json& entry, const std::string& name, const std::string& bytes) {
  auto texture = Texture::Read(bytes, name);
  return texture
             ? Make<Sprite>(name, texture, Rect{0, 0, texture->Size().x, texture->Size().y}, PivotOf(entry))
             : Ref<Sprite>();
}

Ref<SpriteAtlas> MakeAtlas(const Json& entry, const std::string& name, const std::string& bytes) {
  auto texture = Texture::Read(bytes, name);
  if (!texture) {
    return {};
  }
  auto atlas = Make<SpriteAtlas>(name);
  for (const Json& sprite : entry.at("sprites")) {
    const auto rect = sprite.at("rect").get<std::array<float, 4>>();
    atlas->Add(Make<Sprite>(sprite.at("name").get<std::string>(), texture,
                            Rect{rect[0], rect[1], rect[2], rect[3]}, PivotOf(sprite)));
  }
  return atlas;
}

Ref<Object> MakeAsset(const Json& entry, const std::string& name, const std::string& bytes) {
  const auto kind = entry.at("kind").get<std::string>();
  if (kind == "texture") {
    return Texture::Read(bytes, name);
  }
  if (kind == "sprite") {
    return MakeSprite(entry, name, bytes);
  }
  if (kind == "atlas") {
    return MakeAtlas(entry, name, bytes);
  }
  if (kind == "textSprites") {
    auto atlas = MakeAtlas(entry, name, bytes);
    return atlas ? Make<TextSpriteSet>(atlas) : Ref<TextSpriteSet>();
  }
  if (kind == "audio") {
    return AudioClip::Read(bytes, name);
  }
  if (kind == "figure") {
    return Figure::Read(bytes, name);
  }
  if (kind == "object") {
    auto object = Templates::Get().Parse(bytes, name);
    if (object) {
      object->SetTag(entry.value("tag", object->Tag()));
    }
    return object;
  }
  throw std::runtime_error("there is no kind '" + kind + "'");
}

}  // namespace

Task<Ref<AssetBundle>> AssetBundle::Read(std::string bytes, std::string name) {
  auto unpacking = Workers::Get().Run([bytes = std::move(bytes)] { return Unzip(bytes); });
  const std::optional<std::vector<ZipEntry>> files = co_await unpacking;
  const auto find = [&](std::string_view file) -> const std::string& {
    const auto found =
        std::find_if(files->begin(), files->end(), [&](const auto& entry) { return entry.name == file; });
    if (found == files->end()) {
      throw std::runtime_error("it lacks '" + std::string(file) + "'");
    }
    return found->bytes;
  };
  if (!files) {
    Debug::LogWarning("The bundle '{0}' can't be unpacked", name);
    co_return nullptr;
  }
  try {
    auto bundle = Make<AssetBundle>();
    const Json index = Json::parse(find(INDEX));
    for (const Json& entry : index) {
      const auto asset = entry.at("name").get<std::string>();
      if (auto made = MakeAsset(entry, asset, find(entry.at("file").get<std::string>()))) {
        bundle->_assets.push_back(std::move(made));
      }
    }
    co_return bundle;
  } catch (const std::exception& exception) {
    Debug::LogWarning("The bundle '{0}' is damaged: {1}", name, exception.what());
  }
  co_return nullptr;
}
