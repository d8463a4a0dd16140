/*
 * Writes the boot data as one line of text, with the endpoint in its own form.
 */
#include "framework/config/CuratorData.h"

#include <fmt/format.h>

std::string CuratorData::ToString() const {
  return fmt::format("CuratorData: Endpoint: {}, ClientIp: {}, Country: {}, Server: {}", Endpoint.ToString(),
                     ClientIp, Country, Server);
}
