#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Event.h"
#include "engine/Service.h"
#include "engine/Task.h"

enum class HttpState { INITIAL, PROCESSING, FINISHED, FAILED, ABORTED, CONNECTION_TIMED_OUT, TIMED_OUT };

using HttpFields = std::vector<std::pair<std::string, std::string>>;

/// What is sent.
struct HttpMessage {
  std::string method = "GET";
  std::string url;
  HttpFields headers;
  std::string body;
  /// A form takes the place of the body, its fields in this order.
  HttpFields form;
  /// Sends the form as multipart/form-data instead of URL-encoded.
  bool isMultipart = false;
  /// In seconds; 0 waits for ever.
  double connectTimeout = 20;
  double timeout = 0;
  /// A longer answer fails.
  size_t maxAnswerSize = size_t{256} << 20;
};

/// What came back. Everything but `state` and `error` is only there in state `FINISHED`, whatever the status.
struct HttpAnswer {
  HttpState state = HttpState::INITIAL;
  int32_t status = 0;
  std::string statusText;
  HttpFields headers;
  std::string body;
  std::string error;

  bool IsSuccess() const { return state == HttpState::FINISHED && status >= 200 && status < 300; }
  /// By name, whatever its case; none if the answer has no such header.
  std::optional<std::string> Header(std::string_view name) const;
};

/// One question to a web server and its answer. It lives until its end even if nobody holds it.
class HttpRequest final : public Object {
 public:
  explicit HttpRequest(std::string url, std::string method = "GET") {
    message.url = std::move(url);
    message.method = std::move(method);
  }

  /// What the next `Send` takes.
  HttpMessage message;

  /// Does nothing while it is under way; may be called again afterwards, also from the handler of
  /// `DoneEvent`.
  void Send();
  /// Ends it with `ABORTED`, which is told like any other end.
  void Abort();

  HttpState State() const { return _answer.state; }
  bool IsDone() const { return State() > HttpState::PROCESSING; }
  const HttpAnswer& Answer() const { return _answer; }
  /// Bytes of the answer's body so far.
  int64_t ReceivedBytes() const;

  /// Raised once for each `Send`, never inside it, whatever the end was.
  Event<HttpRequest&> DoneEvent;

  /// For coroutines: sends it and waits for the end, after the handlers of `DoneEvent`. Stopping the routine
  /// aborts it.
  Task<> Fetch();
  /// The answer's body, which is gone from there.
  std::string TakeBody() { return std::move(_answer.body); }

 private:
  friend class Http;
  void Finish(HttpAnswer answer);

  HttpAnswer _answer;
  int64_t _id = 0;
  bool _isAborted = false;
  Event<> _overEvent;
};

/// Carries requests. The real one is `CurlHttp`; tests answer by a script.
class Http : public Service<Http> {
 public:
  virtual ~Http();

  /// How many requests are under way.
  size_t UnderWayCount() const { return _underWay.size(); }

 protected:
  /// Begins a transfer. It ends in exactly one call of `Finish` with this id, from any thread.
  virtual void Start(int64_t id, const HttpMessage& message) = 0;
  /// Asks a transfer to end soon. It may be over already.
  virtual void Abort(int64_t id) = 0;
  virtual int64_t ReceivedBytes(int64_t id) const = 0;

  void Finish(int64_t id, HttpAnswer answer);

 private:
  friend class HttpRequest;
  std::map<int64_t, Ref<HttpRequest>> _underWay;
};
