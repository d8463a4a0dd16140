#pragma once

#include <concepts>
#include <ranges>
#include <string_view>

#include "engine/Shared.h"

namespace google::protobuf {
class FieldDescriptor;
class Message;
}  // namespace google::protobuf

/// Puts values into the fields of a message, one after the other in the order of the schema. Numbers keep
/// their bits: a slot -1 fills an unsigned field with ones.
class RequestWriter {
 public:
  /// The message may be none if nothing is put. `command` names it in faults.
  explicit RequestWriter(google::protobuf::Message* message, std::string_view command = {})
      : _message(message), _command(command) {}

  template <class T>
  requires std::integral<T> || std::is_enum_v<T>
  void Put(T value) { AddNumber(NextField(), static_cast<int64_t>(value)); }
  void Put(std::string_view value) { AddText(NextField(), value); }
  void Put(const google::protobuf::Message& value) { AddMessage(NextField(), value); }
  /// None leaves the field unset.
  template <class T>
  void Put(const Shared<T>& value) {
    const auto& field = NextField();
    if (value) {
      AddMessage(field, *value);
    }
  }
  template <std::ranges::range Values>
  requires(!std::convertible_to<const Values&, std::string_view>) void Put(const Values& values) {
    const auto& field = NextField();
    for (const auto& value : values) {
      if constexpr (std::integral<std::remove_cvref_t<decltype(value)>>) {
        AddNumber(field, static_cast<int64_t>(value));
      } else {
        AddMessage(field, *value);
      }
    }
  }

 private:
  using Field = google::protobuf::FieldDescriptor;

  const Field& NextField();
  void AddNumber(const Field& field, int64_t value);
  void AddText(const Field& field, std::string_view value);
  void AddMessage(const Field& field, const google::protobuf::Message& value);

  google::protobuf::Message* _message;
  std::string_view _command;
  int _next = 0;
};
