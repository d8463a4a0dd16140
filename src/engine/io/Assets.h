#pragma once

#include <any>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/io/Json.h"
#include "engine/Service.h"

/// What the client ships with: the read-only files under assets/.
class Assets final : public Service<Assets> {
 public:
  explicit Assets(std::filesystem::path folder) : _folder(std::move(folder)) {}

  std::filesystem::path PathOf(std::string_view name) const;
  /// Has another file read in place of this one.
  void Replace(const std::string& name, std::filesystem::path file) { _replaced[name] = std::move(file); }
  /// The whole file; none if there is none.
  std::optional<std::string> Read(std::string_view name) const;

  /// The settings record in assets/<path>.json, the same object each time. Without a readable file it has its
  /// default values, and a warning says so.
  template <JsonRecord T>
  const T& Settings(const std::string& path) {
    std::any& settings = _settings[path];
    if (!std::any_cast<T>(&settings)) {
      ReadSettings(path, settings.emplace<T>());
    }
    return *std::any_cast<T>(&settings);
  }

 private:
  template <JsonRecord T>
  void ReadSettings(const std::string& path, T& settings) {
    const auto text = Read(path + ".json");
    if (!text || !FromJson(*text, settings)) {
      WarnUnreadable(path);
    }
  }
  void WarnUnreadable(const std::string& path) const;

  std::filesystem::path _folder;
  std::map<std::string, std::filesystem::path, std::less<>> _replaced;
  std::map<std::string, std::any> _settings;
};
