/*
 * Loads a figure when its name is first asked for, trying SVG before JSON, and keeps the outcome.
 * A failure is kept as an empty reference, so it is neither read nor logged again.
 */
#include "engine/motion/Figures.h"

#include "engine/io/Assets.h"
#include "engine/Log.h"

Ref<Figure> Figures::Find(std::string_view name) {
  auto found = _figures.find(name);
  if (found != _figures.end()) {
    return found->second;
  }
  const std::string path = "animations/" + std::string(name);
  auto bytes = Assets::Get().Read(path + ".svg");
  if (!bytes) {
    bytes = Assets::Get().Read(path + ".json");
  }
  if (!bytes) {
    Log::Warning("There is no figure '" + std::string(name) + "'");
  }
  return _figures[std::string(name)] = bytes ? Figure::Read(std::move(*bytes), name) : Ref<Figure>();
}

std::optional<Ref<Figure>> detail::FromText<Ref<Figure>>::Read(std::string_view text) {
  auto figure = Figures::Get().Find(text);
  // An empty text may stand for no figure, while a name that leads to none is an error.
  return figure || text.empty() ? std::optional(figure) : std::nullopt;
}
