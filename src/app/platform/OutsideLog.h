#pragma once

#include <filesystem>

#include "engine/Task.h"
#include "framework/EventProperties.h"

/// What the analytics services of others would be told, a line each in "outside.log" in the data folder:
/// `amplitude [gifts] gift_send {"gift_id":7}`. Each start begins it anew. Nobody waits for the disk.
class OutsideLog final : public Object {
 public:
  static OutsideLog& Get();
  OutsideLog();
  /// Writes the rest.
  void Dispose() override;

  void Add(std::string_view service, std::string_view what, const EventProperties& properties);

 private:
  Task<> Write();

  const std::filesystem::path _file;
  std::string _waiting;
  Ref<Routine> _writing;
};
