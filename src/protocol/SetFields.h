#pragma once

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include <vector>

namespace protocol {

// Calls visit(message, field) for every field that is set in the message or in one within it.
template <class Visit>
void ForEachSetField(google::protobuf::Message& message, const Visit& visit) {
  using google::protobuf::FieldDescriptor;
  const google::protobuf::Reflection& reflection = *message.GetReflection();
  std::vector<const FieldDescriptor*> fields;
  reflection.ListFields(message, &fields);
  for (const FieldDescriptor* field : fields) {
    if (field->cpp_type() != FieldDescriptor::CPPTYPE_MESSAGE) {
      visit(message, *field);
    } else if (!field->is_repeated()) {
      ForEachSetField(*reflection.MutableMessage(&message, field), visit);
    } else {
      for (int i = 0; i < reflection.FieldSize(message, field); ++i)
        ForEachSetField(*reflection.MutableRepeatedMessage(&message, field, i), visit);
    }
  }
}

}  // namespace protocol
