/*
 * Writes, reads and compares messages. Writing serialises a copy cleared of zero floating-point
 * fields. Reading tries the plain parse first and only after a failure mends the texts by the
 * schema and parses again. Comparing relies on a deterministic serialisation.
 */
#include "protocol/Wire.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>
#include <google/protobuf/stubs/logging.h>
#include <google/protobuf/unknown_field_set.h>
#include <unicode/unistr.h>

#include <limits>
#include <memory>

#include "protocol/SetFields.h"

namespace protocol {
namespace {

using namespace google::protobuf;

// As deep as the runtime itself reads.
constexpr int MAX_DEPTH = 100;

// The way through UTF-16 and back is what puts U+FFFD in place of broken bytes; valid text comes
// out unchanged.
std::string ValidText(const std::string& text) {
  std::string valid;
  return icu::UnicodeString::fromUTF8(text).toUTF8String(valid);
}

// Walks the bytes by the schema, since the runtime drops a whole message for one broken text.
bool RepairTexts(const Descriptor& type, std::string& bytes, int depth = MAX_DEPTH) {
  UnknownFieldSet fields;
  if (depth == 0 || !fields.ParseFromString(bytes)) return false;
  for (int i = 0; i < fields.field_count(); ++i) {
    UnknownField& field = *fields.mutable_field(i);
    const FieldDescriptor* declared = type.FindFieldByNumber(field.number());
    // Undeclared fields and plain numbers are kept as they are. Packed number lists pass this line
    // but match neither type below, so they stay untouched too.
    if (!declared || field.type() != UnknownField::TYPE_LENGTH_DELIMITED) continue;
    // A reference into the field set, so mending works in place. Lengths are recomputed when the
    // set is serialised: a stray byte FF becomes the three bytes of U+FFFD, and every enclosing
    // message grows.
    std::string& content = *field.mutable_length_delimited();
    if (declared->type() == FieldDescriptor::TYPE_STRING) content = ValidText(content);
    if (declared->type() == FieldDescriptor::TYPE_MESSAGE &&
        !RepairTexts(*declared->message_type(), content, depth - 1))
      return false;
  }
  return fields.SerializeToString(&bytes);
}

// The same bytes for the same content: maps are written in the order of their keys.
std::string ComparedBytes(const Message& message) {
  std::string bytes;
  io::StringOutputStream stream(&bytes);
  io::CodedOutputStream output(&stream);
  output.SetSerializationDeterministic(true);
  message.SerializePartialToCodedStream(&output);
  // The stream enlarges the string ahead of need; Trim cuts the unused tail, which would otherwise
  // be compared as well.
  output.Trim();
  return bytes;
}

}  // namespace

std::string WriteMessage(const Message& message) {
  std::unique_ptr<Message> written(message.New());
  written->CopyFrom(message);
  ForEachSetField(*written, [](Message& owner, const FieldDescriptor& field) {
    const Reflection& reflection = *owner.GetReflection();
    // Comparing with 0 also holds for -0.0. Lists are ruled out first, because GetDouble and
    // GetFloat must not be called on a repeated field.
    const bool zero =
        !field.is_repeated() &&
        ((field.cpp_type() == FieldDescriptor::CPPTYPE_DOUBLE && reflection.GetDouble(owner, &field) == 0) ||
         (field.cpp_type() == FieldDescriptor::CPPTYPE_FLOAT && reflection.GetFloat(owner, &field) == 0));
    if (zero) reflection.ClearField(&owner, &field);
  });
  return written->SerializeAsString();
}

bool ReadMessage(std::string_view bytes, Message& message) {
  // The parser takes its size as an int, which a larger size would overflow in the cast below.
  if (bytes.size() > std::numeric_limits<int>::max()) return false;
  // The runtime would report on stderr the broken texts that are mended here.
  const LogSilencer silencer;
  if (message.ParseFromArray(bytes.data(), static_cast<int>(bytes.size()))) return true;
  std::string repaired(bytes);
  // ParseFromString clears the message first, so nothing left by the failed attempt mixes in.
  return RepairTexts(*message.GetDescriptor(), repaired) && message.ParseFromString(repaired);
}

// Cheap checks come first. The type must be compared too, since empty messages of two types both
// serialise to no bytes.
bool SameMessage(const Message& a, const Message& b) {
  return &a == &b || (a.GetDescriptor() == b.GetDescriptor() && a.ByteSizeLong() == b.ByteSizeLong() &&
                      ComparedBytes(a) == ComparedBytes(b));
}

}  // namespace protocol
