#pragma once

#include <optional>

#include "engine/Task.h"
#include "framework/config/CuratorData.h"

class CuratorService;

namespace protocol::consts {
enum ClientPlatform : int;
}

/// Finds the boot data when the client starts: given by a link, stored by an earlier start, or asked of the
/// boot service. A service that doesn't answer is asked again, with a word to the player; if it stays away,
/// the configured server takes its place for this run.
class CuratorDataProvider final : public Object, public ICuratorDataProvider {
 public:
  static constexpr const char* CURATOR_BOOT_DATA_NAME = "CURATOR_BOOT_DATA";

  explicit CuratorDataProvider(CuratorData data) : _data(std::move(data)) {}
  /// `configured` is the server to fall back on; without one the service is asked until it answers.
  CuratorDataProvider(protocol::consts::ClientPlatform platform, Ref<CuratorService> service,
                      std::optional<Uri> configured);

  /// `CompleteEvent` follows, in this call or later.
  void Run();
  /// Ends the asking.
  void Stop();
  void Dispose() override;
  /// What the boot service says now, without keeping it; none if it can't be asked.
  Task<std::optional<CuratorData>> AskOnce();

  const CuratorData* Data() const override { return _data ? &*_data : nullptr; }
  void SetData(CuratorData data) override { _data = std::move(data); }
  void Commit() override;
  std::string GetUserId(uint64_t userId) const override;

 private:
  bool ReadStored();
  Task<> Ask();
  void Complete();

  protocol::consts::ClientPlatform _platform{};
  Ref<CuratorService> _service;
  std::optional<Uri> _configured;
  std::optional<CuratorData> _data;
  Ref<Routine> _asking;
};
