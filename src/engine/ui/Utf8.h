#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// Steps through texts letter by letter. Places are bytes; invalid ones count as one letter each.
namespace utf8 {

/// Reads the letter at the place and moves behind it.
char32_t Next(std::string_view text, size_t& place);
std::string Encode(char32_t letter);
void Forward(std::string_view text, size_t& place);
void Back(std::string_view text, size_t& place);
/// To the beginning of the letter in which the place lies.
void StepBack(std::string_view text, size_t& place);
size_t Count(std::string_view text);
int Utf16Length(std::string_view text);
/// How many bytes hold at most so many UTF-16 units.
size_t Cut(std::string_view text, int utf16Units);

}  // namespace utf8
