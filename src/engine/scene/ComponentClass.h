#pragma once

#include <concepts>
#include <cstddef>
#include <new>
#include <string_view>

class Component;

/// What templates and the world know of a class of components, or of an interface that components implement.
class ComponentClass {
 public:
  std::string_view name;
  size_t size = 0;
  /// Constructs one in the given memory; none for an interface.
  Component* (*construct)(void* memory) = nullptr;
  /// The component as a pointer to this very class, or none.
  void* (*cast)(Component* component) = nullptr;
  bool hasUpdate = false;
  bool hasLateUpdate = false;

  /// The class that a template's element names: "ChatWindow", or "chat.ChatWindow" if several namespaces have
  /// one. None if there is none or the name is not enough.
  static const ComponentClass* Find(std::string_view name);
};

/// Defined in T's own source file by `COMPONENT(T)` or `COMPONENT_INTERFACE(T)`, so that it also serves where
/// T is only declared.
template <class T>
const ComponentClass& ClassOf();

namespace detail {

struct ComponentRegistration {
  explicit ComponentRegistration(const ComponentClass& componentClass);
};

// A hook counts as overridden unless the very one of Component is found; a private override can't be named at
// all.
template <class T, class Base>
concept KeepsUpdate = requires {
  { &T::Update } -> std::same_as<void (Base::*)()>;
};
template <class T, class Base>
concept KeepsLateUpdate = requires {
  { &T::LateUpdate } -> std::same_as<void (Base::*)()>;
};

template <class T, class Base>
ComponentClass DescribeComponent(std::string_view name) {
  return {name,
          sizeof(T),
          [](void* memory) -> Base* { return new (memory) T; },
          [](Base* component) -> void* { return dynamic_cast<T*>(component); },
          !KeepsUpdate<T, Base>,
          !KeepsLateUpdate<T, Base>};
}

}  // namespace detail

/// Makes a component class known to templates under its name. Stands once, in the class's own source file,
/// outside of any namespace; a class in a namespace is written with it: `COMPONENT(chat::ChatWindow)`.
#define COMPONENT(T)                                                                          \
  template <>                                                                                 \
  const ComponentClass& ClassOf<T>() {                                                        \
    static const ComponentClass componentClass = detail::DescribeComponent<T, Component>(#T); \
    return componentClass;                                                                    \
  }                                                                                           \
  COMPONENT_REGISTRATION(T, __COUNTER__)
#define COMPONENT_REGISTRATION(T, N) COMPONENT_REGISTRATION_(T, N)
#define COMPONENT_REGISTRATION_(T, N) \
  static const detail::ComponentRegistration componentRegistration##N(ClassOf<T>())

/// Lets authored fields refer to components by an interface.
#define COMPONENT_INTERFACE(T)                                       \
  template <>                                                        \
  const ComponentClass& ClassOf<T>() {                               \
    static const ComponentClass componentClass{                      \
        #T,    0,    nullptr, [](Component* component) -> void* { return dynamic_cast<T*>(component); }, \
        false, false};                                               \
    return componentClass;                                           \
  }                                                                  \
  static_assert(true)
