#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/config/CuratorData.h"

/// Reads the game server out of a link such as
/// "scheme://connect.app?endpoint=tls%3A%2F%2Fhost%3A7443&server=s1".
///
/// Any page can open such a link, and the client shows its login to the server, so only the listed hosts
/// count. None, and a line in the log, for a link that can't be followed; none for any other link.
std::optional<CuratorData> ReadConnectLink(std::string_view link,
                                           const std::vector<std::string>& allowedHosts);
