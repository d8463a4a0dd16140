/*
 * Wraps handlers written for protobuf messages into ones that turn bytes into bytes. The signature
 * of `operator()` picks the overload: request and answer, or the answer alone. A `GameServer&` in
 * front is bound first, and what is left is matched again.
 */
#pragma once

#include <google/protobuf/message.h>

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

#include "protocol/Wire.h"

namespace practice {

class GameServer;

/// Turns the bytes of a request into those of its answer.
using Handler = std::function<std::string(std::string_view request)>;

namespace detail {

// The pointer to a const `operator()` reveals both types, so a `mutable` or generic lambda doesn't
// fit.
template <class F, class Request, class Answer>
Handler MakeHandler(GameServer&, F handler, void (F::*)(const Request&, Answer&) const) {
  return [handler = std::move(handler)](std::string_view bytes) {
    Request request;
    if (!protocol::ReadMessage(bytes, request)) {
      throw std::runtime_error("The request is no " + request.GetTypeName());
    }
    Answer answer;
    handler(request, answer);
    return protocol::WriteMessage(answer);
  };
}

template <class F, class Answer>
Handler MakeHandler(GameServer&, F handler, void (F::*)(Answer&) const) {
  return [handler = std::move(handler)](std::string_view) {
    Answer answer;
    handler(answer);
    return protocol::WriteMessage(answer);
  };
}

template <class F, class... Messages>
Handler MakeHandler(GameServer& server, F handler, void (F::*)(GameServer&, Messages...) const) {
  // `Messages` are themselves references, so the handler fills the caller's answer, not a copy.
  const auto bound = [&server, handler = std::move(handler)](Messages... messages) {
    handler(server, messages...);
  };
  return MakeHandler(server, bound, &decltype(bound)::operator());
}

}  // namespace detail

/// From a lambda or a function whose parameters name the messages.
template <class F>
Handler MakeHandler(GameServer& server, F handler) {
  if constexpr (std::is_function_v<std::remove_pointer_t<F>>) {
    // A plain function has no `operator()`; `std::function` lends it one with the same parameters.
    return MakeHandler(server, std::function(handler));
  } else {
    return detail::MakeHandler(server, std::move(handler), &F::operator());
  }
}

}  // namespace practice
