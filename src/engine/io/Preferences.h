#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

#include "engine/Service.h"

/// Small values that survive a restart, by key. Changes stay in memory until `Save`.
class Preferences final : public Service<Preferences> {
 public:
  /// Without a file they live in memory only, as tests want it.
  explicit Preferences(std::filesystem::path file = {});
  /// What could not be saved may find room by now.
  ~Preferences();

  std::string GetText(std::string_view key, std::string_view missing = {}) const;
  int32_t GetInt(std::string_view key, int32_t missing = 0) const;
  bool Has(std::string_view key) const;
  void SetText(std::string_view key, std::string_view value);
  void SetInt(std::string_view key, int32_t value);
  void Delete(std::string_view key);

  /// Writes them to the device now. A failure leaves the old file whole; the first of a row is logged.
  void Save();

 private:
  using Value = std::variant<int32_t, std::string>;

  void Load();
  void SetAside();

  std::filesystem::path _file;
  std::map<std::string, Value, std::less<>> _values;
  bool _isFailing = false;
};
