/*
 * Builds a filled Dictionaries message through protobuf reflection, without naming a single table.
 * Make goes through the message's fields and adds rows to the repeated ones until each holds
 * enough bytes. Fill then gives a row its values, calling itself for nested messages. The values
 * come from the row number and the field's place alone, so two calls give equal data.
 */
#pragma once

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include "protocol/Dic.pb.h"

/// Static data as large as a full game's: every table, some 20 MB. Rows ascend by their first number.
class RealSizeData {
 public:
  // Singular fields of the message stay unset. A row type must have a field that Fill gives some
  // bytes, or the loop for its table would not end.
  static protocol::dic::Dictionaries Make() {
    protocol::dic::Dictionaries tables;
    const auto& reflection = *tables.GetReflection();
    const auto* type = tables.GetDescriptor();
    for (int i = 0; i < type->field_count(); ++i) {
      const auto* table = type->field(i);
      if (table->is_repeated()) {
        // The size is tested before a row is added, so the last row takes the table to the limit
        // or just past it. Rows count from 1, which keeps 0 from being a row's number.
        for (size_t size = 0, row = 1; size < TABLE_SIZE; ++row) {
          auto& added = *reflection.AddMessage(&tables, table);
          Fill(added, row, 0);
          size += added.ByteSizeLong();
        }
      }
    }
    return tables;
  }

 private:
  static constexpr size_t TABLE_SIZE = 108'000;

  // The row number goes down unchanged into nested messages, so their field number 1 holds the
  // same number as the row's own. In a oneof each member set clears the one before, and the last
  // declared stays.
  static void Fill(google::protobuf::Message& message, size_t row, int depth) {
    using google::protobuf::FieldDescriptor;
    const auto& reflection = *message.GetReflection();
    const auto* type = message.GetDescriptor();
    for (int i = 0; i < type->field_count(); ++i) {
      const auto* field = type->field(i);
      // Field number 1 is the ascending key. Another field gets a number from the row and its
      // index: in row 3 the field at index 2 gets 3 * 7 + 2 = 23.
      const size_t value = field->number() == 1 ? row : row * 7 + static_cast<size_t>(i);
      // A repeated field gets three equal entries, since the value doesn't depend on n.
      const int count = field->is_repeated() ? 3 : 1;
      for (int n = 0; n < count; ++n) {
        // Both methods are compiled for each type, so the value must have exactly the type they
        // take; hence the casts below.
        const auto set = [&](auto setOne, auto addOne, auto made) {
          field->is_repeated() ? (reflection.*addOne)(&message, field, made)
                               : (reflection.*setOne)(&message, field, made);
        };
        using R = google::protobuf::Reflection;
        switch (field->cpp_type()) {
          case FieldDescriptor::CPPTYPE_INT32:
            set(&R::SetInt32, &R::AddInt32, static_cast<int32_t>(value));
            break;
          case FieldDescriptor::CPPTYPE_INT64:
            set(&R::SetInt64, &R::AddInt64, static_cast<int64_t>(value));
            break;
          case FieldDescriptor::CPPTYPE_UINT32:
            set(&R::SetUInt32, &R::AddUInt32, static_cast<uint32_t>(value));
            break;
          case FieldDescriptor::CPPTYPE_UINT64:
            set(&R::SetUInt64, &R::AddUInt64, uint64_t{value});
            break;
          case FieldDescriptor::CPPTYPE_DOUBLE:
            set(&R::SetDouble, &R::AddDouble, static_cast<double>(value));
            break;
          case FieldDescriptor::CPPTYPE_FLOAT:
            set(&R::SetFloat, &R::AddFloat, static_cast<float>(value));
            break;
          case FieldDescriptor::CPPTYPE_BOOL:
            set(&R::SetBool, &R::AddBool, true);
            break;
          case FieldDescriptor::CPPTYPE_ENUM:
            set(&R::SetEnumValue, &R::AddEnumValue, 1);
            break;
          case FieldDescriptor::CPPTYPE_STRING:
            set(&R::SetString, &R::AddString, "Something to read " + std::to_string(value));
            break;
          case FieldDescriptor::CPPTYPE_MESSAGE:
            // Rows are filled at depth 0, their messages at 1 and those within at 2. Deeper ones
            // are left out, which also ends the recursion for a type that contains itself.
            if (depth < 2) {
              Fill(field->is_repeated() ? *reflection.AddMessage(&message, field)
                                        : *reflection.MutableMessage(&message, field),
                   row, depth + 1);
            }
        }
      }
    }
  }
};
