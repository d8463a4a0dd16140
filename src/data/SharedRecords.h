#pragma once

#include <google/protobuf/repeated_field.h>

#include <vector>

#include "engine/Shared.h"

/// The records of a message's list, each to be held on its own; they keep the message.
template <class Message, class T>
std::vector<Shared<T>> ShareRecords(const Shared<Message>& message,
                                    google::protobuf::RepeatedPtrField<T>& records) {
  std::vector<Shared<T>> shared;
  shared.reserve(static_cast<size_t>(records.size()));
  for (T& record : records) {
    shared.push_back(Shared<T>(message, &record));
  }
  return shared;
}
