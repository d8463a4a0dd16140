/*
 * Keeps the operations that classes register and calls them for events. Find matches a name
 * against an object's components, and a Wire later invokes the operation it holds on its target.
 */
#include "engine/scene/Operation.h"

#include <algorithm>
#include <deque>

#include "engine/scene/AuthoredEvent.h"
#include "engine/scene/Component.h"

namespace detail {
namespace {

// A deque keeps its elements in place when one is added at the end, so pointers from Find stay
// valid.
std::deque<Operation>& Operations() {
  static std::deque<Operation> operations;
  return operations;
}

}  // namespace

OperationRegistration::OperationRegistration(Operation operation) {
  Operations().push_back(std::move(operation));
}

const Operation* Operation::Find(const SceneObject& object, std::string_view name) {
  for (Component* component : object.Components()) {
    for (const Operation& operation : Operations()) {
      if (operation.name == name && operation.componentClass->cast(component)) {
        return &operation;
      }
    }
  }
  return nullptr;
}

bool Operation::Takes(const std::vector<const std::type_info*>& arguments) const {
  // Surplus arguments of the event are ignored.
  return parameters.size() <= arguments.size() &&
         std::equal(parameters.begin(), parameters.end(), arguments.begin(),
                    [](const auto* a, const auto* b) { return *a == *b; });
}

void Wire::Call(const void* const* values) const {
  if (void* alive = target.Get()) {
    // The operation expects an array of pointers, so the constant is passed as an array of one.
    const void* const given = constant.get();
    operation->invoke(alive, constant ? &given : values);
  }
}

}  // namespace detail
