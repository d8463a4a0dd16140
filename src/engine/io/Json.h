#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <limits>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

class JsonFields;

/// A record that names its members, one line each, for reading and writing alike:
/// `void Fields(JsonFields& json) { json("Endpoint", endpoint); json("Server", server); }`
template <class T>
concept JsonRecord = requires(T record, JsonFields& json) {
  record.Fields(json);
};

/// The members of one JSON object: written in the order in which they are named, without blanks. When
/// reading, missing ones keep their value and unknown ones are ignored.
///
/// A member is a truth value, number, enum, text, record, `std::optional` (none is null) or `std::vector` of
/// these.
class JsonFields {
 public:
  template <class T>
  void operator()(std::string_view name, T& value) {
    if (_to) {
      WriteName(name);
      Write(*_to, value);
    } else if (const nlohmann::json* member = Find(name)) {
      Read(*member, value);
    }
  }

  template <class T>
  static void Write(std::string& to, const T& value);
  /// Throws if the value is of another kind or doesn't fit.
  template <class T>
  static void Read(const nlohmann::json& from, T& value);

 private:
  explicit JsonFields(std::string* to) : _to(to) {}
  explicit JsonFields(const nlohmann::json* from);

  void WriteName(std::string_view name);
  const nlohmann::json* Find(std::string_view name) const;

  static void WriteText(std::string& to, std::string_view text);
  static void WriteNumber(std::string& to, float value);
  static void WriteNumber(std::string& to, double value);
  static bool IsNull(const nlohmann::json& from);
  static bool ReadBool(const nlohmann::json& from);
  static std::string ReadText(const nlohmann::json& from);
  static double ReadReal(const nlohmann::json& from);
  static int64_t ReadInteger(const nlohmann::json& from, int64_t least, uint64_t most);
  static void ReadList(const nlohmann::json& from, const std::function<void(const nlohmann::json&)>& read);

  std::string* _to = nullptr;
  const nlohmann::json* _from = nullptr;
  bool _isFirst = true;
};

namespace detail {

template <class T>
constexpr bool IS_OPTIONAL = false;
template <class T>
constexpr bool IS_OPTIONAL<std::optional<T>> = true;
template <class T>
constexpr bool IS_LIST = false;
template <class T>
constexpr bool IS_LIST<std::vector<T>> = true;

/// Calls `read` with the text's root; false if the text is no JSON or `read` finds a value that it can't
/// take.
bool ReadJsonText(std::string_view text, const std::function<void(const nlohmann::json&)>& read);

}  // namespace detail

/// The JSON text of a record or of a list of them.
template <class T>
std::string ToJson(const T& value) {
  std::string text;
  JsonFields::Write(text, value);
  return text;
}

/// Reads over what `value` holds. False, and `value` as it was, if the text can't be read.
template <class T>
bool FromJson(std::string_view text, T& value) {
  T read = value;
  if (!detail::ReadJsonText(text, [&](const nlohmann::json& root) { JsonFields::Read(root, read); })) {
    return false;
  }
  value = std::move(read);
  return true;
}

template <class T>
void JsonFields::Write(std::string& to, const T& value) {
  if constexpr (JsonRecord<T>) {
    to += '{';
    JsonFields fields(&to);
    T copy = value;
    copy.Fields(fields);
    to += '}';
  } else if constexpr (detail::IS_OPTIONAL<T>) {
    value ? Write(to, *value) : static_cast<void>(to += "null");
  } else if constexpr (detail::IS_LIST<T>) {
    to += '[';
    for (size_t i = 0; i < value.size(); ++i) {
      to += i ? "," : "";
      Write<typename T::value_type>(to, value[i]);
    }
    to += ']';
  } else if constexpr (std::is_same_v<T, bool>) {
    to += value ? "true" : "false";
  } else if constexpr (std::is_enum_v<T>) {
    Write(to, static_cast<std::underlying_type_t<T>>(value));
  } else if constexpr (std::is_integral_v<T>) {
    to += std::to_string(value);
  } else if constexpr (std::is_floating_point_v<T>) {
    WriteNumber(to, value);
  } else {
    WriteText(to, value);
  }
}

template <class T>
void JsonFields::Read(const nlohmann::json& from, T& value) {
  if constexpr (detail::IS_OPTIONAL<T>) {
    if (IsNull(from)) {
      value.reset();
    } else {
      Read(from, value.emplace());
    }
  } else if (IsNull(from)) {
    value = T();
  } else if constexpr (JsonRecord<T>) {
    JsonFields fields(&from);
    value.Fields(fields);
  } else if constexpr (detail::IS_LIST<T>) {
    value.clear();
    ReadList(from, [&](const nlohmann::json& item) {
      typename T::value_type read{};
      Read(item, read);
      value.push_back(std::move(read));
    });
  } else if constexpr (std::is_same_v<T, bool>) {
    value = ReadBool(from);
  } else if constexpr (std::is_enum_v<T>) {
    std::underlying_type_t<T> number = 0;
    Read(from, number);
    value = static_cast<T>(number);
  } else if constexpr (std::is_integral_v<T>) {
    value = static_cast<T>(ReadInteger(from, static_cast<int64_t>(std::numeric_limits<T>::min()),
                                       static_cast<uint64_t>(std::numeric_limits<T>::max())));
  } else if constexpr (std::is_floating_point_v<T>) {
    value = static_cast<T>(ReadReal(from));
  } else {
    value = ReadText(from);
  }
}
