#pragma once

#include <functional>
#include <string>

#include "framework/Debug.h"

namespace detail {

/// For the log: what a player would have read.
template <class T>
std::string ShownText(const T& value) {
  if constexpr (std::is_convertible_v<T, std::string>) {
    return " \"" + std::string(value) + '"';
  } else if constexpr (std::is_arithmetic_v<T>) {
    return ' ' + std::to_string(value);
  } else if constexpr (requires { value.Title + value.Description; }) {
    return " \"" + value.Title + "\" \"" + value.Description + '"';
  } else {
    return {};
  }
}

}  // namespace detail

/// A call into a folder above, which assigns the function when the application starts. Until then a call is
/// logged and answers with an empty value.
template <class Signature>
class UpperCall;

template <class R, class... Args>
class UpperCall<R(Args...)> {
 public:
  explicit UpperCall(const char* name) : _name(name) {}

  template <class F>
  requires std::is_invocable_r_v<R, F&, Args...> UpperCall& operator=(F function) {
    _function = std::move(function);
    return *this;
  }

  explicit operator bool() const { return static_cast<bool>(_function); }

  R operator()(Args... args) const {
    if (_function) {
      return _function(std::forward<Args>(args)...);
    }
    Debug::LogWarning("Nobody does this yet: {}{}", _name, (std::string() + ... + detail::ShownText(args)));
    return R();
  }

 private:
  const char* _name;
  std::function<R(Args...)> _function;
};
