#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <tuple>
#include <typeinfo>
#include <vector>

#include "engine/scene/ComponentClass.h"
#include "engine/scene/FromText.h"

class SceneObject;

namespace detail {

/// How a value travels from an event to an operation; views of texts travel as texts.
template <class T>
struct Carried {
  using Type = std::remove_cvref_t<T>;
};
template <class T>
requires std::is_same_v<std::remove_cvref_t<T>, std::string_view>
struct Carried<T> {
  using Type = std::string;
};

/// An operation of a component class that templates can name.
struct Operation {
  const ComponentClass* componentClass;
  std::string_view name;
  std::vector<const std::type_info*> parameters;
  /// Calls it with pointers to one value for each parameter.
  void (*invoke)(void* target, const void* const* values);
  /// The constant that a template gives in place of the event's arguments; none if it can't be read.
  std::shared_ptr<const void> (*readConstant)(std::string_view text);

  /// The first component of the object that has an operation of this name, and that.
  static const Operation* Find(const SceneObject& object, std::string_view name);
  /// Whether it can take the first of these arguments, or a constant.
  bool Takes(const std::vector<const std::type_info*>& arguments) const;
};

template <class T, auto Method, class... Params>
Operation DescribeOperation(const ComponentClass& componentClass, std::string_view name) {
  using Values = std::tuple<typename Carried<Params>::Type...>;
  return {&componentClass,
          name,
          {&typeid(typename Carried<Params>::Type)...},
          [](void* target, const void* const* values) {
            [&]<size_t... I>(std::index_sequence<I...>) {
              (static_cast<T*>(target)->*Method)(
                  *static_cast<const std::tuple_element_t<I, Values>*>(values[I])...);
            }
            (std::index_sequence_for<Params...>());
          },
          [](std::string_view text) -> std::shared_ptr<const void> {
            if constexpr (sizeof...(Params) == 1) {
              using Value = std::tuple_element_t<0, Values>;
              if constexpr (AuthoredValue<Value>) {
                if (auto value = FromText<Value>::Read(text)) {
                  return std::make_shared<Value>(std::move(*value));
                }
              }
            }
            return nullptr;
          }};
}

struct OperationRegistration {
  explicit OperationRegistration(Operation operation);

  template <class T, auto Method>
  static OperationRegistration Of(std::string_view name) {
    return []<class C, class R, class... Params>(R (C::*)(Params...), std::string_view text) {
      return OperationRegistration(DescribeOperation<T, Method, Params...>(ClassOf<T>(), text));
    }(Method, name);
  }
};

}  // namespace detail

/// Lets templates call a public operation of a component class when an event is raised. Stands beside
/// `COMPONENT(T)`: `OPERATION(SwitchActivation, SetActive);` allows `clicked="#panel.SetActive(false)"`.
#define OPERATION(T, Method) OPERATION_REGISTRATION(T, Method, __COUNTER__)
#define OPERATION_REGISTRATION(T, Method, N) OPERATION_REGISTRATION_(T, Method, N)
#define OPERATION_REGISTRATION_(T, Method, N)                           \
  static const detail::OperationRegistration operationRegistration##N = \
      detail::OperationRegistration::Of<T, &T::Method>(#Method)
