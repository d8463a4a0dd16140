#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

namespace chat {

/// Puts the values in the place of a translated text's "$(keys)$". What players have written into a value
/// stays as it is.
std::string FillText(std::string_view text,
                     std::initializer_list<std::pair<std::string_view, std::string_view>> values);

}  // namespace chat
