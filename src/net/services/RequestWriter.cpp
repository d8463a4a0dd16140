/*
 * Fills a protobuf message through reflection, with no code for the single request types. Each Put
 * takes a field from NextField and hands it with the value to AddNumber, AddText or AddMessage,
 * which throw if the two don't fit. Fields are filled by position, so the order of the Put calls
 * must match the schema; two neighbouring number fields given in the wrong order go unnoticed.
 */
#include "net/services/RequestWriter.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include <stdexcept>

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {

// The runtime ends the process at a value of the wrong kind; a fault ends only the request.
void Require(bool isFitting, const FieldDescriptor& field) {
  if (!isFitting) {
    throw std::logic_error("No value for " + field.full_name());
  }
}

}  // namespace

// Counts fields as the schema declares them, not by their tag numbers. The index moves on even if
// the caller then puts nothing, so an empty Shared or list still uses up its field.
const FieldDescriptor& RequestWriter::NextField() {
  if (!_message || _next == _message->GetDescriptor()->field_count()) {
    throw std::logic_error(std::string(_command) + ": more values than " +
                           (_message ? _message->GetDescriptor()->full_name() : "no request") +
                           " has fields; its row stands in protocol/Exchanges.cpp");
  }
  return *_message->GetDescriptor()->field(_next++);
}

// Unsigned 64-bit values arrive as int64_t and are cast back with the same bits; -1 becomes
// 4294967295 in a uint32 field. A repeated field gets the value appended.
void RequestWriter::AddNumber(const FieldDescriptor& field, int64_t value) {
  const auto& reflection = *_message->GetReflection();
  const auto put = [&](auto set, auto add, auto number) {
    (reflection.*(field.is_repeated() ? add : set))(_message, &field, number);
  };
  using Reflection = google::protobuf::Reflection;
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32:
      return put(&Reflection::SetInt32, &Reflection::AddInt32, static_cast<int32_t>(value));
    case FieldDescriptor::CPPTYPE_INT64:
      return put(&Reflection::SetInt64, &Reflection::AddInt64, value);
    case FieldDescriptor::CPPTYPE_UINT32:
      return put(&Reflection::SetUInt32, &Reflection::AddUInt32, static_cast<uint32_t>(value));
    case FieldDescriptor::CPPTYPE_UINT64:
      return put(&Reflection::SetUInt64, &Reflection::AddUInt64, static_cast<uint64_t>(value));
    case FieldDescriptor::CPPTYPE_BOOL:
      return put(&Reflection::SetBool, &Reflection::AddBool, value != 0);
    case FieldDescriptor::CPPTYPE_ENUM:
      return put(&Reflection::SetEnumValue, &Reflection::AddEnumValue, static_cast<int>(value));
    default:
      Require(false, field);
  }
}

void RequestWriter::AddText(const FieldDescriptor& field, std::string_view value) {
  Require(field.cpp_type() == FieldDescriptor::CPPTYPE_STRING && !field.is_repeated(), field);
  _message->GetReflection()->SetString(_message, &field, std::string(value));
}

void RequestWriter::AddMessage(const FieldDescriptor& field, const Message& value) {
  // message_type() is null for a field that holds no message, so this comparison refuses wrong
  // kinds as well as wrong message types.
  Require(field.message_type() == value.GetDescriptor(), field);
  const auto& reflection = *_message->GetReflection();
  Message* target = field.is_repeated() ? reflection.AddMessage(_message, &field)
                                        : reflection.MutableMessage(_message, &field);
  target->CopyFrom(value);
}
