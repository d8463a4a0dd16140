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

/// What a callback calls, compared by value: target, member function and bound values.
template <class R, class... Args>
class CallbackBody {
 public:
  virtual ~CallbackBody() = default;
  virtual R Invoke(Args... args) const = 0;
  virtual bool Equals(const CallbackBody& other) const = 0;

  int32_t count = 1;
};

/// The object and the code that a member function pointer names, whichever class it was named through.
struct MethodKey {
  const void* target = nullptr;
  std::ptrdiff_t code = 0;

  template <class C, class Method>
  static MethodKey Of(const C* target, Method method) {
    // The Itanium C++ ABI: the code (or the place in the table of virtual functions), then what to add to the
    // object.
    std::ptrdiff_t words[2] = {};
    static_assert(sizeof(method) == sizeof(words));
    std::memcpy(words, &method, sizeof(words));
    return {reinterpret_cast<const char*>(target) + words[1], words[0]};
  }
  bool operator==(const MethodKey&) const = default;
};

/// Bodies of one class of bound values compare with each other, whatever class their method belongs to.
template <class Bound, class R, class... Args>
class BoundBody : public CallbackBody<R, Args...> {
 public:
  BoundBody(MethodKey key, Bound bound) : _key(key), _bound(std::move(bound)) {}
  bool Equals(const CallbackBody<R, Args...>& other) const override {
    auto* same = dynamic_cast<const BoundBody*>(&other);
    return same && same->_key == _key && same->_bound == _bound;
  }

 protected:
  MethodKey _key;
  Bound _bound;
};

/// A bound value is kept as the method takes it, so that 1 equals `size_t{1}` and a text any other of the
/// same letters.
template <class Bound, class Param, class Value = std::remove_cvref_t<Param>>
using KeptAs =
    std::conditional_t<std::same_as<Value, std::string_view>, std::string,
                       std::conditional_t<std::convertible_to<Bound, Value> && std::copyable<Value> &&
                                              std::equality_comparable<Value> && !std::is_pointer_v<Value>,
                                          Value, Bound>>;

template <class C, class Method, class Bound, class R, class... Args>
class MethodBody final : public BoundBody<Bound, R, Args...> {
 public:
  MethodBody(Ref<C> target, Method method, Bound bound)
      : BoundBody<Bound, R, Args...>(MethodKey::Of(target.Get(), method), std::move(bound)),
        _target(std::move(target)),
        _method(method) {}
  R Invoke(Args... args) const override {
    return std::apply(
        [&](const auto&... bound) {
          if constexpr (std::is_invocable_v<Method, C&, decltype(bound)...>) {
            return static_cast<R>(std::invoke(_method, *_target, bound...));
          } else {
            return static_cast<R>(std::invoke(_method, *_target, args..., bound...));
          }
        },
        this->_bound);
  }

 private:
  Ref<C> _target;
  Method _method;
};

template <class F, class R, class... Args>
class FunctionBody final : public CallbackBody<R, Args...> {
 public:
  explicit FunctionBody(F function) : _function(std::move(function)) {}
  R Invoke(Args... args) const override { return static_cast<R>(std::invoke(_function, args...)); }
  bool Equals(const CallbackBody<R, Args...>& other) const override {
    if constexpr (std::is_pointer_v<F>) {
      auto* same = dynamic_cast<const FunctionBody*>(&other);
      return same && same->_function == _function;
    } else {
      return this == &other;
    }
  }

 private:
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
class Callback<R(Args...)> {
  using Body = detail::CallbackBody<R, Args...>;

 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  template <class T, class C, class Result, class... Params, class... Bound>
  requires std::convertible_to<T*, C*> Callback(T* target, Result (C::*method)(Params...), Bound... bound)
      : _body(MakeBody<std::tuple<Params...>>(Ref<C>(target), method, std::index_sequence_for<Bound...>(),
                                              std::move(bound)...)) {}
  template <class T, class C, class Result, class... Params, class... Bound>
  requires std::convertible_to<T*, const C*> Callback(T* target, Result (C::*method)(Params...) const,
                                                      Bound... bound)
      : _body(MakeBody<std::tuple<Params...>>(Ref<const C>(target), method,
                                              std::index_sequence_for<Bound...>(), std::move(bound)...)) {}
  template <class T, class Method, class... Bound>
  requires std::is_member_function_pointer_v<Method> Callback(const Ref<T>& target, Method method,
                                                              Bound... bound)
      : Callback(target.Get(), method, bound...) {}
  template <class F>
  requires(std::invocable<F&, Args...> && !std::derived_from<std::remove_cvref_t<F>, Callback>)
      Callback(F function)
      : _body(new detail::FunctionBody<F, R, Args...>(std::move(function))) {}

  Callback(const Callback& other) : _body(other._body) {
    if (_body) {
      ++_body->count;
    }
  }
  Callback(Callback&& other) noexcept : _body(std::exchange(other._body, nullptr)) {}
  Callback& operator=(Callback other) noexcept {
    std::swap(_body, other._body);
    return *this;
  }
  ~Callback() {
    if (_body && --_body->count == 0) {
      delete _body;
    }
  }

  /// An empty callback does nothing.
  R operator()(Args... args) const {
    if (!_body) {
      return R();
    }
    Callback alive = *this;
    return alive._body->Invoke(std::forward<Args>(args)...);
  }
  explicit operator bool() const { return _body; }
  friend bool operator==(const Callback& a, const Callback& b) {
    return a._body == b._body || (a._body && b._body && a._body->Equals(*b._body));
  }

 private:
  template <class Params, class C, class Method, size_t... I, class... Bound>
  static Body* MakeBody(Ref<C> target, Method method, std::index_sequence<I...>, Bound... bound) {
    constexpr size_t FIRST = std::tuple_size_v<Params> - sizeof...(Bound);
    using Values = std::tuple<detail::KeptAs<Bound, std::tuple_element_t<FIRST + I, Params>>...>;
    return new detail::MethodBody<C, Method, Values, R, Args...>(std::move(target), method,
                                                                 Values(std::move(bound)...));
  }

  Body* _body = nullptr;
};
