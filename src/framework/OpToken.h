#pragma once

#include <any>
#include <concepts>
#include <string>
#include <variant>
#include <vector>

#include "engine/Callback.h"
#include "engine/Shared.h"
#include "framework/RequestOwner.h"

template <class TResult = void, class TFault = void>
class OpToken;

/// The usual token: a request to the game server, whose result is the answer message.
template <class Answer>
using AnswerToken = OpToken<Shared<Answer>>;

enum class OpTokenStatus { IDLE, PENDING, COMPLETE, FAILED, CANCELLED };

/// What a producer finds its token by: a command's number, a text or an object.
using OpTokenIndex = std::variant<std::monostate, int64_t, std::string, Ref<Object>>;

namespace detail {

/// A token on its way to a handler, which takes it as the type it was added for.
class PassedToken {
 public:
  explicit PassedToken(OpToken<>& token) : _token(token) {}
  template <class Token>
  requires std::derived_from<Token, OpToken<>>
  operator Token&() const { return static_cast<Token&>(_token); }

 private:
  OpToken<>& _token;
};

struct TokenHandler {
  Callback<void(PassedToken)> call;
  IRequestOwner* owner = nullptr;  // the call's target, if it is one
};

/// For the log, which is told only that there is a message or an object: it may hold what no log should show.
template <class T>
std::string TokenText(const T& value) {
  if constexpr (std::is_arithmetic_v<T>) {
    return std::to_string(value);
  } else if constexpr (std::convertible_to<T, std::string>) {
    return value;
  } else if constexpr (std::is_constructible_v<bool, const T&>) {
    return value ? "set" : "";
  } else {
    return {};
  }
}

}  // namespace detail

/// A handler of one kind of token: `{this, &PetsController::HandlePets}`, which receives the token unless it
/// does without; bound values come behind it. A handler that takes an `OpToken<>&` suits every token.
template <class Token>
class OpTokenHandler : public detail::TokenHandler {
 public:
  OpTokenHandler() = default;
  explicit OpTokenHandler(const detail::TokenHandler& other) : detail::TokenHandler(other) {}
  template <class T, class Method, class... Bound>
  requires(std::is_invocable_v<Method, T&, Token&, const Bound&...> ||
           std::is_invocable_v<Method, T&, const Bound&...>)
      OpTokenHandler(T* target, Method method, Bound... bound) {
    call = {target, method, std::move(bound)...};
    if constexpr (std::convertible_to<T*, IRequestOwner*>) {
      owner = target;
    } else {
      owner = dynamic_cast<IRequestOwner*>(target);
    }
  }
  template <class T, class Method, class... Bound>
  OpTokenHandler(const Ref<T>& target, Method method, Bound... bound)
      : OpTokenHandler(target.Get(), method, std::move(bound)...) {}
  template <class F>
  requires std::is_invocable_v<F&, Token&> OpTokenHandler(F function) {
    call = [function = std::move(function)](detail::PassedToken token) mutable {
      function(static_cast<Token&>(token));
    };
  }
};

/// What all tokens have in common, whatever their result.
///
/// A token stands for an operation under way. Its producer completes or fails it, its consumer may cancel it;
/// each outcome calls the handlers once and drops them. A result handler added after the outcome runs at
/// once, also on a failed or cancelled token, so it asks for `COMPLETE` where that can happen.
template <>
class OpToken<void, void> : public Object {
 public:
  using Handler = OpTokenHandler<OpToken>;

  explicit OpToken(OpTokenIndex index = {}) : _index(std::move(index)) {}

  const OpTokenIndex& Index() const { return _index; }
  OpTokenStatus Status() const { return _status; }
  bool IsIdle() const { return _status == OpTokenStatus::IDLE; }
  bool IsPending() const { return _status == OpTokenStatus::PENDING; }
  bool IsFinished() const { return _status > OpTokenStatus::PENDING; }
  /// Lost with the connection, or disposed before its outcome. It stays pending, and no handler will ever
  /// run.
  bool IsDropped() const { return _isDropped; }

  const std::any& CustomData() const { return _customData; }
  Ref<OpToken> SetCustomData(std::any data);

  Ref<OpToken> AddResultHandler(const Handler& handler, std::any customData = {});
  /// Runs when the operation fails or is cancelled.
  Ref<OpToken> AddFaultHandler(const Handler& handler);
  void RemoveResultHandler(const Handler& handler);
  void RemoveFaultHandler(const Handler& handler);
  void SetCancelHandler(const Handler& handler) { _cancelHandler = handler; }

  /// The producer starts the work.
  void Run();
  void Cancel() { Finish(OpTokenStatus::CANCELLED); }
  /// Ends the token silently, without an outcome; only who awaits it in a coroutine is told, later.
  void Dispose() override;
  /// The connection is lost: ends the token silently; the owners of its handlers are told later.
  void Drop();

  std::string ToString() const;

 protected:
  void Finish(OpTokenStatus status);
  virtual std::string ResultText() const { return {}; }
  virtual std::string FaultText() const { return {}; }

 private:
  using Handlers = std::vector<detail::TokenHandler>;

  OpTokenIndex _index;
  std::any _customData;
  Handlers _resultHandlers;
  Handlers _faultHandlers;
  detail::TokenHandler _cancelHandler;
  OpTokenStatus _status = OpTokenStatus::IDLE;
  bool _isDropped = false;
};

/// A token with a result, and with a fault where the operation can tell why it failed.
template <class TResult, class TFault>
class OpToken : public OpToken<> {
  using FaultValue = std::conditional_t<std::is_void_v<TFault>, std::monostate, TFault>;

 public:
  using Handler = OpTokenHandler<OpToken>;
  using OpToken<>::OpToken;

  const TResult& Result() const { return _result; }
  const FaultValue& Fault() const { return _fault; }

  void Complete(TResult result) {
    _result = std::move(result);
    Finish(OpTokenStatus::COMPLETE);
  }
  void Fail(FaultValue fault = {}) {
    _fault = std::move(fault);
    Finish(OpTokenStatus::FAILED);
  }
  void Dispose() override {
    _fault = {};
    _result = {};
    OpToken<>::Dispose();
  }

  Ref<OpToken> SetCustomData(std::any data) {
    Ref<OpToken> alive(this);
    OpToken<>::SetCustomData(std::move(data));
    return alive;
  }
  Ref<OpToken> AddResultHandler(const Handler& handler, std::any customData = {}) {
    Ref<OpToken> alive(this);
    OpToken<>::AddResultHandler(OpToken<>::Handler(handler), std::move(customData));
    return alive;
  }
  Ref<OpToken> AddFaultHandler(const Handler& handler) {
    Ref<OpToken> alive(this);
    OpToken<>::AddFaultHandler(OpToken<>::Handler(handler));
    return alive;
  }
  Ref<OpToken> AddHandlers(const Handler& result, const Handler& fault) {
    return AddResultHandler(result)->AddFaultHandler(fault);
  }
  void RemoveResultHandler(const Handler& handler) {
    OpToken<>::RemoveResultHandler(OpToken<>::Handler(handler));
  }
  void RemoveFaultHandler(const Handler& handler) {
    OpToken<>::RemoveFaultHandler(OpToken<>::Handler(handler));
  }
  void SetCancelHandler(const Handler& handler) { OpToken<>::SetCancelHandler(OpToken<>::Handler(handler)); }

 protected:
  std::string ResultText() const override { return detail::TokenText(_result); }
  std::string FaultText() const override { return detail::TokenText(_fault); }

 private:
  TResult _result{};
  FaultValue _fault{};
};
