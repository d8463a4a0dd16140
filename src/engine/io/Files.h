#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Service.h"
#include "engine/Task.h"

/// The app's data folder. Names are relative to it, with "/" between folders; an absolute one or one with
/// ".." is refused like a file that can't be used. A failure is an answer, never a fault; the first of a row
/// is logged.
class Files final : public Service<Files> {
 public:
  explicit Files(std::filesystem::path folder);

  /// Reads a whole file on a worker: `auto bytes = co_await Files::Get().Read("a.bin");` None if it can't be
  /// read.
  Task<std::optional<std::string>> Read(std::string name);
  std::optional<std::string> ReadNow(std::string_view name) const;

  /// Makes the folders, writes beside and renames: whoever reads sees the old bytes or the new ones.
  bool Write(std::string_view name, std::string_view bytes);
  /// For a copy of what can be had again: on a worker, and without waiting for the disk.
  Task<bool> WriteCopy(std::string name, std::shared_ptr<const std::string> bytes);
  /// Adds the text and a line end, on the device when the call returns.
  bool AppendLine(std::string_view name, std::string_view text);
  bool Delete(std::string_view name);
  /// Replaces a file that is there already.
  bool Move(std::string_view from, std::string_view to);

  bool Exists(std::string_view name) const { return Size(name).has_value(); }
  std::optional<int64_t> Size(std::string_view name) const;
  /// The names of the files in a folder and below, as the other operations take them, in order.
  std::vector<std::string> List(std::string_view folder = {}) const;

  /// The full path, to show or to hand to a library; empty if the name is refused.
  std::filesystem::path PathOf(std::string_view name) const;

 private:
  /// True if there was no fault.
  bool Report(std::string_view fault, std::string_view name);

  std::filesystem::path _folder;
  bool _isFailing = false;
};
