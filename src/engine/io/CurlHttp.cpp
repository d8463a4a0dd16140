/*
 * Carries HTTP transfers with libcurl on one background thread. `Start` builds a `Transfer` on the
 * caller's thread and files it with `Loop`, whose thread adds its handle to the shared multi
 * handle, moves all of them on and collects the answer through the two callbacks. An end, whether
 * good, failed or aborted, passes through `Loop::End`, which forgets the transfer and hands the
 * answer to `Finish`. The mutex guards the map and the waiting list; once added, a handle is
 * touched by the loop's thread alone, and other threads only file, flag, look up and wake.
 */
#include "engine/io/CurlHttp.h"

// Tells the types of single and many transfers apart.
#define CURL_STRICTER
#include <curl/curl.h>

#include <atomic>
#include <cmath>
#include <map>
#include <mutex>
#include <thread>

#include "engine/text/Uri.h"

namespace {

/// As many as browsers allow themselves. Each is a connection, and the time-outs count from its start.
constexpr int MAX_PER_SERVER = 6;

// The first two overloads differ only because `CURL_STRICTER` makes `CURL` and `CURLM` separate
// types; as plain `void` they would clash.
struct FreeCurl {
  void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
  void operator()(CURLM* handle) const { curl_multi_cleanup(handle); }
  void operator()(curl_slist* list) const { curl_slist_free_all(list); }
  void operator()(curl_mime* mime) const { curl_mime_free(mime); }
};
template <class T>
using Owned = std::unique_ptr<T, FreeCurl>;

std::string Escaped(CURL* handle, const std::string& text) {
  char* escaped = curl_easy_escape(handle, text.data(), static_cast<int>(text.size()));
  std::string copy = escaped ? escaped : "";
  curl_free(escaped);
  return copy;
}

/// One request on its way.
class Transfer {
 public:
  Transfer(int64_t id, const HttpMessage& message, const std::string& certificates);

  CURL* Handle() const { return _handle.get(); }
  int64_t Id() const { return _id; }
  const std::string& Server() const { return _server; }
  int64_t ReceivedBytes() const { return _received; }
  HttpAnswer TakeAnswer(CURLcode result);

  // Set by any thread, read by the loop's. `isUnderWay` belongs to the loop's thread and means
  // that the handle is added and counted.
  std::atomic<bool> isAborted = false;
  bool isUnderWay = false;

 private:
  void SetBody();
  static size_t TakeHeader(char* data, size_t, size_t size, void* self);
  static size_t TakeBody(char* data, size_t, size_t size, void* self);

  int64_t _id;
  std::string _server;
  // A copy of its own, since libcurl reads the body from here while sending: it must neither
  // change nor move after `SetBody`.
  HttpMessage _message;
  Owned<CURL> _handle{curl_easy_init()};
  Owned<curl_slist> _headers;
  Owned<curl_mime> _form;
  HttpAnswer _answer;
  std::atomic<int64_t> _received = 0;
  char _error[CURL_ERROR_SIZE] = "";
};

Transfer::Transfer(int64_t id, const HttpMessage& message, const std::string& certificates)
    : _id(id), _message(message) {
  if (const auto uri = Uri::Parse(message.url)) {
    _server = uri->host + ":" + std::to_string(uri->port);
  }
  CURL* handle = _handle.get();
  // libcurl keeps this bare pointer, here and for the callbacks, so a `Transfer` must stay where
  // it was made.
  curl_easy_setopt(handle, CURLOPT_PRIVATE, this);
  curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, _error);
  curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
  // Otherwise a time-out waits until a dead name server is given up, and all other transfers with it.
  curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
  curl_easy_setopt(handle, CURLOPT_URL, _message.url.c_str());
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 10L);
  // What was asked for under a certificate is not answered without one.
  curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR,
                   _message.url.starts_with("http:") ? "http,https" : "https");
  if (!certificates.empty()) {
    curl_easy_setopt(handle, CURLOPT_CAINFO, certificates.c_str());
  }
  // Rounds up, so that 0.0004 s becomes 1 ms and not 0, which would lift the limit.
  const auto inMillis = [](double seconds) { return static_cast<long>(std::ceil(seconds * 1000)); };
  // 0 would mean the library's own 300 s.
  curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS,
                   _message.connectTimeout > 0 ? inMillis(_message.connectTimeout) : 1L << 30);
  curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, inMillis(_message.timeout));
  for (const auto& [name, value] : _message.headers) {
    // A line end would begin a header of its own.
    if ((name + value).find_first_of("\r\n") == std::string::npos) {
      // `Name;` sends a header without a value; `Name:` would tell libcurl to leave that header
      // out.
      const std::string line = value.empty() ? name + ";" : name + ": " + value;
      _headers.reset(curl_slist_append(_headers.release(), line.c_str()));
    }
  }
  // Comes before the list is handed over: `SetBody` may add the first entry, and with it a new
  // head.
  SetBody();
  curl_easy_setopt(handle, CURLOPT_HTTPHEADER, _headers.get());
  curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, TakeHeader);
  curl_easy_setopt(handle, CURLOPT_HEADERDATA, this);
  curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, TakeBody);
  curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
}

void Transfer::SetBody() {
  CURL* handle = _handle.get();
  if (!_message.form.empty() && _message.isMultipart) {
    _form.reset(curl_mime_init(handle));
    for (const auto& [name, value] : _message.form) {
      curl_mimepart* part = curl_mime_addpart(_form.get());
      curl_mime_name(part, name.c_str());
      curl_mime_data(part, value.data(), value.size());
    }
    curl_easy_setopt(handle, CURLOPT_MIMEPOST, _form.get());
    return;
  }
  for (const auto& [name, value] : _message.form) {
    _message.body +=
        (_message.body.empty() ? "" : "&") + Escaped(handle, name) + "=" + Escaped(handle, value);
  }
  if (!_message.body.empty() || _message.method == "POST") {
    // Without this a long body waits for the server's leave, which some never give.
    _headers.reset(curl_slist_append(_headers.release(), "Expect:"));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_message.body.size()));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, _message.body.data());
  }
  // Replaces only the word in the request line: a `PUT` with a body still goes out the way a POST
  // does.
  if (_message.method != "POST" && _message.method != "GET") {
    curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, _message.method.c_str());
  }
}

// Called for each line. `HTTP/1.1 404 Not Found` has spaces at 8 and 12, so the text begins at 13.
// The status line is tested first, as its text may hold a colon; the empty line at the end matches
// neither case. Returning less than `size` would fail the transfer.
size_t Transfer::TakeHeader(char* data, size_t, size_t size, void* self) {
  HttpAnswer& answer = static_cast<Transfer*>(self)->_answer;
  std::string_view line(data, size);
  while (line.ends_with('\n') || line.ends_with('\r')) {
    line.remove_suffix(1);
  }
  const size_t colon = line.find(':');
  if (line.starts_with("HTTP/")) {
    // A redirection brings a second set.
    answer.headers.clear();
    const size_t status = line.find(' ');
    const size_t text = status == line.npos ? status : line.find(' ', status + 1);
    answer.statusText = text == line.npos ? "" : line.substr(text + 1);
  } else if (colon != line.npos) {
    const size_t begin = line.find_first_not_of(" \t", colon + 1);
    answer.headers.emplace_back(line.substr(0, colon), begin == line.npos ? "" : line.substr(begin));
  }
  return size;
}

// With a limit of 10 and 8 bytes held, 2 more are taken but 3 are refused. Returning 0 for them
// makes libcurl end the transfer with a write error, and `TakeAnswer` prefers the text set here.
size_t Transfer::TakeBody(char* data, size_t, size_t size, void* self) {
  auto* transfer = static_cast<Transfer*>(self);
  if (transfer->_answer.body.size() + size > transfer->_message.maxAnswerSize) {
    transfer->_answer.error = "the answer is too long";
    return 0;
  }
  transfer->_answer.body.append(data, size);
  transfer->_received = static_cast<int64_t>(transfer->_answer.body.size());
  return size;
}

// Call it once, as it moves the answer out. A 404 is still `CURLE_OK` and so `FINISHED`; a failure
// drops the headers and body received so far and keeps only state and text.
HttpAnswer Transfer::TakeAnswer(CURLcode result) {
  if (result == CURLE_OK) {
    long status = 0;
    curl_easy_getinfo(_handle.get(), CURLINFO_RESPONSE_CODE, &status);
    _answer.status = static_cast<int32_t>(status);
    _answer.state = HttpState::FINISHED;
    return std::move(_answer);
  }
  HttpAnswer answer{.state = HttpState::FAILED, .error = std::move(_answer.error)};
  if (result == CURLE_OPERATION_TIMEDOUT) {
    // Stays 0 until connection and TLS handshake are done, which tells the two time-outs apart.
    curl_off_t connected = 0;
    curl_easy_getinfo(_handle.get(), CURLINFO_PRETRANSFER_TIME_T, &connected);
    answer.state = connected > 0 ? HttpState::TIMED_OUT : HttpState::CONNECTION_TIMED_OUT;
  }
  if (answer.error.empty()) {
    answer.error = _error[0] ? _error : curl_easy_strerror(result);
  }
  return answer;
}

}  // namespace

/// The thread that moves the transfers on.
class CurlHttp::Loop {
 public:
  explicit Loop(CurlHttp& http)
      : _http(http), _thread([this](std::stop_token stop) { Run(std::move(stop)); }) {}
  ~Loop() {
    // The stop is asked for first, so that the woken loop sees it; otherwise it could sleep for up
    // to 60 s.
    _thread.request_stop();
    Wake();
  }

  void Add(std::shared_ptr<Transfer> transfer) {
    {
      std::lock_guard lock(_mutex);
      _waiting.push_back(transfer->Id());
      _transfers[transfer->Id()] = std::move(transfer);
    }
    Wake();
  }
  std::shared_ptr<Transfer> Find(int64_t id) {
    std::lock_guard lock(_mutex);
    const auto found = _transfers.find(id);
    return found == _transfers.end() ? nullptr : found->second;
  }
  // May be called from any thread. A wake that comes before the loop sleeps makes its next poll
  // return at once, so it isn't lost.
  void Wake() { curl_multi_wakeup(_multi.get()); }

 private:
  void Run(std::stop_token stop) {
    while (!stop.stop_requested()) {
      BeginWaiting();
      EndAborted();
      int running = 0;
      curl_multi_perform(_multi.get(), &running);
      int left = 0;
      while (CURLMsg* message = curl_multi_info_read(_multi.get(), &left)) {
        if (message->msg == CURLMSG_DONE) {
          // The message goes with the handle.
          const CURLcode result = message->data.result;
          Transfer* transfer = nullptr;
          curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
          // The answer is taken before `End` erases the transfer, perhaps as its last owner.
          End(transfer->Id(), transfer->TakeAnswer(result));
        }
      }
      curl_multi_poll(_multi.get(), nullptr, 0, 60'000, nullptr);
    }
    for (const auto& [id, transfer] : _transfers) {
      curl_multi_remove_handle(_multi.get(), transfer->Handle());
    }
  }
  // Of 8 transfers to one server, 6 begin and 2 keep their place in the list, while later ones to
  // other servers pass them. An id without a transfer was aborted before its turn.
  void BeginWaiting() {
    std::lock_guard lock(_mutex);
    std::erase_if(_waiting, [this](int64_t id) {
      const auto found = _transfers.find(id);
      if (found == _transfers.end()) {
        return true;
      }
      Transfer& transfer = *found->second;
      int& underWay = _underWay[transfer.Server()];
      if (underWay < MAX_PER_SERVER) {
        ++underWay;
        transfer.isUnderWay = true;
        curl_multi_add_handle(_multi.get(), transfer.Handle());
      }
      return transfer.isUnderWay;
    });
  }
  // Ids are collected first: `End` takes the same mutex, which can't be locked twice, and erases
  // from the map being walked.
  void EndAborted() {
    std::vector<int64_t> aborted;
    {
      std::lock_guard lock(_mutex);
      for (const auto& [id, transfer] : _transfers) {
        if (transfer->isAborted) {
          aborted.push_back(id);
        }
      }
    }
    for (int64_t id : aborted) {
      End(id, {.state = HttpState::ABORTED});
    }
  }
  void End(int64_t id, HttpAnswer answer) {
    {
      std::lock_guard lock(_mutex);
      const auto transfer = _transfers.find(id);
      if (transfer->second->isUnderWay) {
        curl_multi_remove_handle(_multi.get(), transfer->second->Handle());
        --_underWay[transfer->second->Server()];
      }
      _transfers.erase(transfer);
    }
    // The next one takes its place.
    Wake();
    _http.Finish(id, std::move(answer));
  }

  CurlHttp& _http;
  Owned<CURLM> _multi{curl_multi_init()};
  std::mutex _mutex;
  std::map<int64_t, std::shared_ptr<Transfer>> _transfers;
  std::vector<int64_t> _waiting;
  std::map<std::string, int> _underWay;
  // Last, so that it starts after the other members exist and is joined before they are destroyed.
  std::jthread _thread;
};

CurlHttp::CurlHttp(std::filesystem::path trustedCertificates)
    : _certificates(std::move(trustedCertificates)), _loop(std::make_unique<Loop>(*this)) {}
CurlHttp::~CurlHttp() = default;

void CurlHttp::Start(int64_t id, const HttpMessage& message) {
  _loop->Add(std::make_shared<Transfer>(id, message, _certificates));
}

// Only raises a flag: the multi handle may be used by one thread at a time, so the loop does the
// removal.
void CurlHttp::Abort(int64_t id) {
  if (const auto transfer = _loop->Find(id)) {
    transfer->isAborted = true;
    _loop->Wake();
  }
}

int64_t CurlHttp::ReceivedBytes(int64_t id) const {
  const auto transfer = _loop->Find(id);
  return transfer ? transfer->ReceivedBytes() : 0;
}
