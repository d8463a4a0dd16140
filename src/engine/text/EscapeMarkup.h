#pragma once

#include <string>
#include <string_view>

/// Makes a text show as it stands where tags are read, whatever its writer put into it: for nicks, clan texts
/// and players' chat lines inside of rich texts.
std::string EscapeMarkup(std::string_view text);
