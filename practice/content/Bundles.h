#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// The pictures, sounds and figures of the practice game, by what their ids say. The path is the id.
///
/// | id | is |
/// |---|---|
/// | `emoji/🐉` | a picture |
/// | `pictures/monsters/frost-wolf` | the client's own "pictures/monsters/frost-wolf.svg" |
/// | `atlas/red=🔴,green=🟢` | an atlas with these names |
/// | `views/evening` | the isles in the evening, put together from "pictures/sky/*.svg" |
/// | `stones/duel` | an atlas of "pictures/duel/stone-*.svg", each as `red`, `red_outline`, `red_glow` |
/// | `evening/sky` | an atlas of "pictures/sky/*-dusk.svg", each under the name of the day's picture |
/// | `textSprites/red=🔴` | pictures for texts |
/// | `sounds/hit` | the client's own "sounds/hit.ogg" |
/// | `figures/spirit` | its "animations/spirit.json" or ".svg", for the world |
/// | `canvas/spirit` | the same for the canvas |
namespace practice {

/// A `protocol::dic::AssetDic::Kind`; throws if there is nothing like that.
uint32_t AssetKind(std::string_view id);

/// The package at such a path; none if there is no such thing. `assets`: the client's own.
std::optional<std::string> MakeBundle(std::string_view path, const std::filesystem::path& assets);

}  // namespace practice
