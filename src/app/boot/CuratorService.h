#pragma once

#include "engine/io/Http.h"
#include "engine/text/Uri.h"
#include "framework/OpToken.h"

class CultureInfo;
class JsonFields;

namespace protocol::consts {
enum ClientPlatform : int;
}

/// What the boot service answers.
struct BootAns {
  void Fields(JsonFields& json);

  std::string endpoint;
  std::string server;
  std::string client_ip;
  std::string country;
};

/// The boot service, which tells each client its game server.
class CuratorService final : public Object {
 public:
  /// The time-out in seconds.
  CuratorService(::Uri uri, double timeout) : _uri(std::move(uri)), _timeout(timeout) {}

  const ::Uri& Uri() const { return _uri; }

  /// The token fails with whatever came back in place of an answer.
  Ref<OpToken<BootAns, HttpAnswer>> Boot(protocol::consts::ClientPlatform platform,
                                         const CultureInfo& culture);

 private:
  using BootToken = OpToken<BootAns, HttpAnswer>;

  void HandleAnswer(HttpRequest& request, Ref<BootToken> token);

  const ::Uri _uri;
  const double _timeout;
};
