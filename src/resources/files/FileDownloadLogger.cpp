/*
 * Writes lines about downloads into the debug log, all through `Log`, which drops them when
 * logging is off. The two coroutines first look up the host's addresses on a worker, so their
 * lines come later than the call. `Dispose` reaches a running `LogPing` through the cancellation
 * source they share.
 */
#include "resources/files/FileDownloadLogger.h"

#include <fmt/ranges.h>

#include "engine/io/HostLookup.h"
#include "engine/io/Workers.h"
#include "engine/text/Uri.h"
#include "framework/Debug.h"

namespace {

// Handed to each ping separately, so a host with three silent addresses takes about 4.5 s.
constexpr std::chrono::milliseconds PING_LIMIT{1500};

/// The standard names of what a content server answers in practice; others are shown as a number.
std::string StatusName(int status) {
  switch (status) {
    case 200:
      return "OK";
    case 206:
      return "PartialContent";
    case 301:
      return "MovedPermanently";
    case 302:
      return "Redirect";
    case 304:
      return "NotModified";
    case 400:
      return "BadRequest";
    case 401:
      return "Unauthorized";
    case 403:
      return "Forbidden";
    case 404:
      return "NotFound";
    case 408:
      return "RequestTimeout";
    case 410:
      return "Gone";
    case 429:
      return "TooManyRequests";
    case 500:
      return "InternalServerError";
    case 502:
      return "BadGateway";
    case 503:
      return "ServiceUnavailable";
    case 504:
      return "GatewayTimeout";
    default:
      return std::to_string(status);
  }
}

// The path "/a" with the query "v=2" gives "/a?v=2"; without a query no "?" is added.
std::string PathAndQuery(const Uri& uri) { return uri.query.empty() ? uri.path : uri.path + "?" + uri.query; }

}  // namespace

void FileDownloadLogger::Log(std::string_view name, std::string_view text) const {
  if (_enabled) {
    Debug::Log("DOWNLOAD_FILE *{0}* {1}", name, text);
  }
}

void FileDownloadLogger::LogDownload(const std::string& url, uint64_t bytes) const {
  // An address that can't be parsed is replaced by a default `Uri`, so the line is written all the
  // same.
  const Uri address = Uri::Parse(url).value_or(Uri());
  Log("Download", fmt::format("Host: {}, Path: {}, Bytes: {}", address.host, PathAndQuery(address), bytes));
}

// The strings are taken by value because the coroutine goes on after the caller's own are gone.
Task<> FileDownloadLogger::LogDownloadAttempt(std::string url, int index, std::string result, int httpCode) {
  if (!_enabled) {
    co_return;
  }
  const Uri address = Uri::Parse(url).value_or(Uri());
  std::vector<std::string> ips;
  try {
    auto lookup = Workers::Get().Run([host = address.SocketHost()] { return LookUpHost(host); });
    ips = co_await lookup;
  } catch (const std::exception&) {
    // A failed lookup drops the line and isn't passed on.
    co_return;
  }
  Log("Download Attempt",
      fmt::format("Host: {}, ip: [{}], Index: {}, Path: {}, Result: {}, HttpCode: {}", address.host,
                  fmt::join(ips, ","), index, PathAndQuery(address), result, StatusName(httpCode)));
}

Task<> FileDownloadLogger::LogPing(std::string url) {
  if (!_enabled) {
    co_return;
  }
  _pings = Make<CancellationSource>();
  // A reference of its own: `Dispose` empties `_pings`, and the loop must still see the
  // cancellation.
  const Ref<CancellationSource> pings = _pings;
  const Uri address = Uri::Parse(url).value_or(Uri());
  const std::string& host = address.host;
  try {
    auto lookup = Workers::Get().Run([host = address.SocketHost()] { return LookUpHost(host); });
    const std::vector<std::string> ips = co_await lookup;
    for (const std::string& ip : ips) {
      // Checked between pings only; one that has begun runs to its end and is logged.
      if (pings->IsCancelled()) {
        throw std::runtime_error("A task was canceled.");
      }
      auto ping = Workers::Get().Run([ip] { return PingAddress(ip, PING_LIMIT); });
      const auto time = co_await ping;
      Log("Ping", fmt::format("Host: {}, ip: [{}], isDone: {}, time: {}", host, fmt::join(ips, ","),
                              time ? "True" : "False", time ? time->count() : -1));
    }
  } catch (const std::exception& exception) {
    // A failed lookup ends here too, and is logged under the same word as a cancellation.
    Log("Ping", std::string("Canceled: ") + exception.what());
  }
}

void FileDownloadLogger::Dispose() {
  if (auto pings = std::exchange(_pings, {})) {
    pings->Cancel();
  }
}
