#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <type_traits>

/// The names of an enum's members, read from the compiler, for templates and logs. Only members from 0 to 127
/// have one; the enum needs no table of its own.
namespace detail {

template <auto V>
constexpr std::string_view EnumMemberName() {
  // "... [V = Kind::MEMBER]", "... [V = (anonymous namespace)::Kind::MEMBER]" or "... [V = (Kind)7]"
  std::string_view text = __PRETTY_FUNCTION__;
  text.remove_prefix(text.find("V = ") + 4);
  text = text.substr(0, text.find(']'));
  text = text.substr(text.rfind(':') + 1);
  return text.find(')') == text.npos ? text : std::string_view();
}

template <class E, size_t... I>
constexpr auto EnumTable(std::index_sequence<I...>) {
  // One file with an empty table could give it to the whole program.
  static_assert((!EnumMemberName<static_cast<E>(I)>().empty() || ...),
                "the enum is only declared here: include what defines it");
  return std::array<std::string_view, sizeof...(I)>{EnumMemberName<static_cast<E>(I)>()...};
}

template <class E>
inline constexpr auto ENUM_TABLE = EnumTable<E>(std::make_index_sequence<128>());

}  // namespace detail

template <class E>
std::string_view EnumName(E value) {
  const auto index = static_cast<long long>(value);
  return index >= 0 && index < 128 ? detail::ENUM_TABLE<E>[static_cast<size_t>(index)] : std::string_view();
}

template <class E>
std::optional<E> EnumFromName(std::string_view name) {
  for (size_t i = 0; !name.empty() && i < 128; ++i) {
    if (detail::ENUM_TABLE<E>[i] == name) {
      return static_cast<E>(i);
    }
  }
  return std::nullopt;
}
