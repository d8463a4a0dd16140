#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>

namespace detail {

void LogUndone(std::string_view name, const std::string& shown);

/// For the log: what a player would have read. Most arguments are of classes that only the folders above
/// know.
template <class T>
std::string ShownText(const T& value) {
  if constexpr (std::is_arithmetic_v<T>) {
    return ' ' + std::to_string(value);
  } else if constexpr (requires { std::string_view(value); }) {
    return " \"" + std::string(std::string_view(value)) + '"';
  } else if constexpr (requires { value.Title + value.Description; }) {
    return " \"" + value.Title + "\" \"" + value.Description + '"';
  } else {
    return {};
  }
}

}  // namespace detail

/// A call into a folder above, the only way up. It stands in a table of calls:
///
///     struct FeatureCalls {
///       static FeatureCalls& Get();
///       UpperCall<void(uint64_t userId)> GoToUserIsle{"FeatureCalls::GoToUserIsle"};
///     };
///
/// Whoever can do it fills in the line, in the own source file and before `main`, or when the object is made
/// that does it:
///
///     const bool IS_DONE(FeatureCalls::Get().GoToUserIsle = GoToUserIsle);
///
/// Until then a call is logged and answers with an empty value. One that may be asked before there is a game
/// names its answer and keeps quiet: `UpperCall<bool()> IsRunning{"GameTable::IsRunning", false};`
/// `./test framework Undone` prints the lines that nobody fills in.
template <class Signature>
class UpperCall;

template <class R, class... Args>
class UpperCall<R(Args...)> {
  using Answer = std::conditional_t<std::is_void_v<R>, std::nullptr_t, R>;

 public:
  explicit UpperCall(const char* name) : _name(name) {}
  UpperCall(const char* name, Answer answer)
      : _name(name),
        _function([answer = std::move(answer)](const Args&...) -> R { return static_cast<R>(answer); }) {}

  template <class F>
  requires std::is_invocable_r_v<R, F&, Args...> UpperCall& operator=(F function) {
    _function = std::move(function);
    _isDone = true;
    return *this;
  }

  /// Whether somebody has filled it in.
  explicit operator bool() const { return _isDone; }

  R operator()(Args... args) const {
    if (_function) {
      return _function(std::forward<Args>(args)...);
    }
    detail::LogUndone(_name, (std::string() + ... + detail::ShownText(args)));
    return R();
  }

 private:
  const char* _name;
  std::function<R(Args...)> _function;
  bool _isDone = false;
};
