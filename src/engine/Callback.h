#pragma once

#include <concepts>
#include <cstring>
#include <functional>
#include <string>
#include <string_view>
#include <tuple>
#include <typeinfo>

#include "engine/Object.h"

namespace detail {

/// The object and the code that a callback calls, whichever class the method was named through.
struct CallbackKey {
  const void* target = nullptr;
  std::ptrdiff_t code = 0;

  template <class C, class Method>
  static CallbackKey Of(const C* target, Method method) {
    // The Itanium C++ ABI: the code (or the place in the table of virtual functions), then what to add to the
    // object.
    std::ptrdiff_t words[2] = {};
    static_assert(sizeof(method) == sizeof(words));
    std::memcpy(words, &method, sizeof(words));
    return {reinterpret_cast<const char*>(target) + words[1], words[0]};
  }
  bool operator==(const CallbackKey&) const = default;
};

/// What callbacks that are copies of each other share.
class CallbackBody {
 public:
  explicit CallbackBody(CallbackKey calledKey) : key(calledKey) {}
  virtual ~CallbackBody() = default;
  /// Whether another one with the same key also hands on the same bound values.
  virtual bool HasSameValues(const CallbackBody&) const { return true; }

  const CallbackKey key;
  int32_t count = 1;
};

/// All that callbacks of every signature have in common, so that the compiler meets it once.
class AnyCallback {
 public:
  AnyCallback() = default;
  AnyCallback(const AnyCallback& other) : _body(other._body) {
    if (_body) {
      ++_body->count;
    }
  }
  AnyCallback(AnyCallback&& other) noexcept : _body(std::exchange(other._body, nullptr)) {}
  AnyCallback& operator=(AnyCallback other) noexcept {
    std::swap(_body, other._body);
    return *this;
  }
  ~AnyCallback() {
    if (_body && --_body->count == 0) {
      Free(_body);
    }
  }

  const CallbackBody* Body() const { return _body; }
  explicit operator bool() const { return _body; }
  friend bool operator==(const AnyCallback& a, const AnyCallback& b) {
    return a._body == b._body ||
           (a._body && b._body && a._body->key == b._body->key && a._body->HasSameValues(*b._body));
  }

 protected:
  explicit AnyCallback(CallbackBody* body) : _body(body) {}

 private:
  // Apart, since the compiler warns of uses after the end that can't happen.
  static void Free(CallbackBody* body);

  CallbackBody* _body = nullptr;
};

template <class R, class... Args>
class CallableBody : public CallbackBody {
 public:
  using CallbackBody::CallbackBody;
  virtual R Invoke(Args... args) const = 0;
};

/// A bound value is kept as the method takes it, so that 1 equals `size_t{1}` and a text any other of the
/// same letters.
template <class Bound, class Param, class Value = std::remove_cvref_t<Param>>
using KeptAs =
    std::conditional_t<std::same_as<Value, std::string_view>, std::string,
                       std::conditional_t<std::convertible_to<Bound, Value> && std::copyable<Value> &&
                                              std::equality_comparable<Value> && !std::is_pointer_v<Value>,
                                          Value, Bound>>;

/// Hands on the call's arguments, if the method takes them, and the bound values.
template <class R, class C, class Method, class Values, class... Args>
R InvokeMethod(C& target, Method method, const Values& values, Args&... args) {
  return std::apply(
      [&](const auto&... value) {
        if constexpr (std::is_invocable_v<Method, C&, decltype(value)...>) {
          return static_cast<R>(std::invoke(method, target, value...));
        } else {
          return static_cast<R>(std::invoke(method, target, args..., value...));
        }
      },
      values);
}

template <class C, class Method, class R, class... Args>
class MethodBody final : public CallableBody<R, Args...> {
 public:
  MethodBody(Ref<C> target, Method method)
      : CallableBody<R, Args...>(CallbackKey::Of(target.Get(), method)),
        _target(std::move(target)),
        _method(method) {}
  R Invoke(Args... args) const override { return InvokeMethod<R>(*_target, _method, std::tuple(), args...); }

 private:
  Ref<C> _target;
  Method _method;
};

template <class C, class Method, class Values, class R, class... Args>
class BoundMethodBody final : public CallableBody<R, Args...> {
 public:
  BoundMethodBody(Ref<C> target, Method method, Values values)
      : CallableBody<R, Args...>(CallbackKey::Of(target.Get(), method)),
        _target(std::move(target)),
        _method(method),
        _values(std::move(values)) {}
  R Invoke(Args... args) const override { return InvokeMethod<R>(*_target, _method, _values, args...); }
  bool HasSameValues(const CallbackBody& other) const override {
    auto* same = dynamic_cast<const BoundMethodBody*>(&other);
    return same && same->_values == _values;
  }

 private:
  Ref<C> _target;
  Method _method;
  Values _values;
};

template <class F, class R, class... Args>
class FunctionBody final : public CallableBody<R, Args...> {
 public:
  explicit FunctionBody(F function)
      : CallableBody<R, Args...>(KeyOf(function, this)), _function(std::move(function)) {}
  R Invoke(Args... args) const override { return static_cast<R>(std::invoke(_function, args...)); }

 private:
  static CallbackKey KeyOf(const F& function, const void* self) {
    if constexpr (std::is_pointer_v<F>) {
      return {nullptr, reinterpret_cast<std::ptrdiff_t>(function)};
    } else {
      return {self};
    }
  }
  mutable F _function;
};

}  // namespace detail

/// Something to call later, comparable: `{this, &TabBar::Select, i}` equals another one with the same target,
/// member function and bound values, and hands the bound values on behind the call's own arguments. A member
/// function may also do without the call's arguments. The callback keeps its target alive. A lambda equals
/// only copies of the callback that was made from it.
template <class Signature>
class Callback;

template <class R, class... Args>
class Callback<R(Args...)> : public detail::AnyCallback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  template <class T, class C, class Result, class... Params, class... Bound>
  requires std::convertible_to<T*, C*> Callback(T* target, Result (C::*method)(Params...), Bound... bound)
      : AnyCallback(MakeBody<std::tuple<Params...>>(
            Ref<C>(target), method, std::index_sequence_for<Bound...>(), std::move(bound)...)) {}
  template <class T, class C, class Result, class... Params, class... Bound>
  requires std::convertible_to<T*, const C*> Callback(T* target, Result (C::*method)(Params...) const,
                                                      Bound... bound)
      : AnyCallback(MakeBody<std::tuple<Params...>>(
            Ref<const C>(target), method, std::index_sequence_for<Bound...>(), std::move(bound)...)) {}
  template <class T, class Method, class... Bound>
  requires std::is_member_function_pointer_v<Method> Callback(const Ref<T>& target, Method method,
                                                              Bound... bound)
      : Callback(target.Get(), method, bound...) {}
  template <class F>
  requires(std::invocable<F&, Args...> && !std::derived_from<std::remove_cvref_t<F>, Callback>)
      Callback(F function)
      : AnyCallback(new detail::FunctionBody<F, R, Args...>(std::move(function))) {}

  /// An empty callback does nothing.
  R operator()(Args... args) const {
    // It may be replaced while it runs.
    const Callback alive = *this;
    return alive ? Call(alive, std::forward<Args>(args)...) : R();
  }

  /// For events, which hold their handlers, and know them to have this signature.
  static R Call(const AnyCallback& held, Args... args) {
    return static_cast<const detail::CallableBody<R, Args...>*>(held.Body())
        ->Invoke(std::forward<Args>(args)...);
  }

 private:
  template <class Params, class C, class Method, size_t... I, class... Bound>
  static detail::CallbackBody* MakeBody(Ref<C> target, Method method, std::index_sequence<I...>,
                                        Bound... bound) {
    if constexpr (sizeof...(Bound) == 0) {
      return new detail::MethodBody<C, Method, R, Args...>(std::move(target), method);
    } else {
      constexpr size_t FIRST = std::tuple_size_v<Params> - sizeof...(Bound);
      using Values = std::tuple<detail::KeptAs<Bound, std::tuple_element_t<FIRST + I, Params>>...>;
      return new detail::BoundMethodBody<C, Method, Values, R, Args...>(std::move(target), method,
                                                                        Values(std::move(bound)...));
    }
  }
};
