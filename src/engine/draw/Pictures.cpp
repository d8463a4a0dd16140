#include "engine/draw/Pictures.h"

#include <algorithm>

#include "engine/draw/PictureSource.h"
#include "engine/io/Assets.h"
#include "engine/Log.h"

namespace {

/// Names of files are plain letters; a sign from beyond them is an emoji.
bool IsEmoji(std::string_view name) {
  return std::any_of(name.begin(), name.end(), [](char letter) { return letter & 0x80; });
}

/// A name may come from the server's data and must not lead out of the pictures' folder.
bool IsSafe(std::string_view name) { return !name.starts_with('/') && name.find("..") == name.npos; }

}  // namespace

Ref<Sprite> Pictures::Find(std::string_view name) {
  if (name.empty()) {
    return {};
  }
  auto found = _pictures.find(name);
  if (found == _pictures.end()) {
    // A missing one is kept too, so that it is told and looked for only once.
    found = _pictures.emplace(name, Load(std::string(name))).first;
  }
  return found->second;
}

void Pictures::Add(std::string_view name, Ref<Sprite> picture) {
  _pictures.insert_or_assign(std::string(name), std::move(picture));
}

Ref<Sprite> Pictures::Load(const std::string& name) {
  Ref<Texture> texture;
  if (IsEmoji(name)) {
    if (auto source = PictureSource::OfEmoji(name)) {
      texture = Texture::Of(std::move(source));
      texture->SetName(name);
    }
  } else if (IsSafe(name)) {
    for (const char* ending : {".svg", ".png"}) {
      if (const auto bytes = Assets::Get().Read("pictures/" + name + ending)) {
        auto source = PictureSource::ReadLater(*bytes);
        texture = source ? Texture::Of(std::move(source)) : Texture::Read(*bytes, name);
        if (!texture) {
          return {};
        }
        texture->SetName(name);
        return Make<Sprite>(name, texture);
      }
    }
  }
  if (!texture) {
    Log::Warning("There is no picture " + name);
    return {};
  }
  return Make<Sprite>(name, texture);
}

std::optional<Ref<Sprite>> detail::FromText<Ref<Sprite>>::Read(std::string_view text) {
  Ref<Sprite> sprite = Pictures::Get().Find(text);
  return sprite || text.empty() ? std::optional(sprite) : std::nullopt;
}
