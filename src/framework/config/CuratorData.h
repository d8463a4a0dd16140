#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Event.h"
#include "engine/text/Uri.h"

/// The boot data: which game server this client talks to, and what the boot service saw of the client.
struct CuratorData {
  /// "CuratorData: Endpoint: ..., ClientIp: ..., Country: ..., Server: ..."
  std::string ToString() const;

  Uri Endpoint;
  std::string ClientIp = "not-set";
  std::string Country = "not-set";
  std::string Server = "not-set";
};

/// Holds the boot data for the whole client. A move to another server replaces it.
class ICuratorDataProvider {
 public:
  virtual ~ICuratorDataProvider() = default;

  /// The data is known.
  Event<ICuratorDataProvider&> CompleteEvent;

  /// None until known.
  virtual const CuratorData* Data() const = 0;
  virtual void SetData(CuratorData data) = 0;
  /// Keeps the data for the next starts.
  virtual void Commit() = 0;
  /// The player's id as outside services know it: 12345 on server s1 is "12345_s1".
  virtual std::string GetUserId(uint64_t userId) const = 0;
};
