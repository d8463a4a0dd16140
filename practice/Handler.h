#pragma once

#include <google/protobuf/message.h>

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "protocol/Wire.h"

namespace practice {

/// Turns the bytes of a request into those of its answer.
using Handler = std::function<std::string(std::string_view request)>;

namespace detail {

template <class F, class Request, class Answer>
Handler MakeHandler(F handler, void (F::*)(const Request&, Answer&) const) {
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
Handler MakeHandler(F handler, void (F::*)(Answer&) const) {
  return [handler = std::move(handler)](std::string_view) {
    Answer answer;
    handler(answer);
    return protocol::WriteMessage(answer);
  };
}

}  // namespace detail

/// From a lambda whose parameters name the messages.
template <class F>
Handler MakeHandler(F handler) {
  return detail::MakeHandler(std::move(handler), &F::operator());
}

}  // namespace practice
