#pragma once

#include <string_view>

/// Shows the player a web page, whose address the static data has under this name.
void OpenPage(std::string_view parameter);
