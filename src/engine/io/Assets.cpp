/*
 * Turns names into paths, where a replacement goes before the folder; the lookup is done at each
 * read, so a replacement counts from the next read on.
 */
#include "engine/io/Assets.h"

#include "engine/io/WholeFile.h"
#include "engine/Log.h"

std::filesystem::path Assets::PathOf(std::string_view name) const {
  const auto replaced = _replaced.find(name);
  return replaced == _replaced.end() ? _folder / name : replaced->second;
}

std::optional<std::string> Assets::Read(std::string_view name) const { return WholeFile::Read(PathOf(name)); }

void Assets::WarnUnreadable(const std::string& path) const {
  Log::Warning("The settings " + path + " are missing or can't be read; the defaults count");
}
