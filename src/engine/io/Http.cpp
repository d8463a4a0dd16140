/*
 * Files each sent request under a fresh id and brings its answer back to the main thread. `Send`
 * starts the transfer; `Http::Finish`, from whichever thread, posts the answer, and the main
 * thread takes the request out of the map and ends it. `DoneEvent` goes first, then the event that
 * `Fetch` waits for.
 */
#include "engine/io/Http.h"

#include <strings.h>

#include <algorithm>

#include "engine/Log.h"
#include "engine/MainThread.h"

std::optional<std::string> HttpAnswer::Header(std::string_view name) const {
  const auto found = std::find_if(headers.begin(), headers.end(), [&](const auto& header) {
    // Without the equal sizes, `Content` would match `Content-Type`.
    return header.first.size() == name.size() && !strncasecmp(header.first.data(), name.data(), name.size());
  });
  return found == headers.end() ? std::nullopt : std::optional(found->second);
}

void HttpRequest::Send() {
  if (State() == HttpState::PROCESSING) {
    return;
  }
  static int64_t lastId = 0;
  _id = ++lastId;
  _isAborted = false;
  _answer = {.state = HttpState::PROCESSING};
  Http& http = Http::Get();
  http._underWay[_id] = this;
  http.Start(_id, message);
}

void HttpRequest::Abort() {
  if (State() == HttpState::PROCESSING && !std::exchange(_isAborted, true)) {
    Http::Get().Abort(_id);
  }
}

int64_t HttpRequest::ReceivedBytes() const {
  return State() == HttpState::PROCESSING ? Http::Get().ReceivedBytes(_id)
                                          : static_cast<int64_t>(_answer.body.size());
}

void HttpRequest::Finish(HttpAnswer answer) {
  // It may have come back while the abort was on its way.
  _answer = _isAborted ? HttpAnswer{.state = HttpState::ABORTED} : std::move(answer);
  // Whoever awaits the request is told whatever a handler does.
  Guarded([this] { DoneEvent(*this); });
  _overEvent();
}

Task<> HttpRequest::Fetch() {
  // Aborts if the routine is destroyed while waiting; after a normal end `Abort` does nothing.
  struct Guard {
    HttpRequest& request;
    ~Guard() { request.Abort(); }
  } guard{*this};
  Send();
  // A handler may have sent it again.
  while (!IsDone()) {
    co_await Raised(_overEvent);
  }
}

Http::~Http() = default;

void Http::Finish(int64_t id, HttpAnswer answer) {
  MainThread::Post([id, answer = std::move(answer)]() mutable {
    // Taken out first, so that a handler may send again; `ended` holds the request until then.
    auto ended = Http::Get()._underWay.extract(id);
    if (ended) {
      ended.mapped()->Finish(std::move(answer));
    }
  });
}
