/*
 * Takes addresses apart and puts them together with libcurl's URL functions, and encodes or
 * decodes single values. Parse fills a Uri from a curl handle, ToString goes the opposite way, and
 * ResolveLink has curl apply a link to a base. Every call works on a handle of its own, freed at
 * its end. An unreadable address or a failed conversion gives none or an empty string.
 */
#include "engine/text/Uri.h"

#include <curl/curl.h>
#include <curl/urlapi.h>

#include <charconv>
#include <memory>

namespace {

using Handle = std::unique_ptr<CURLU, decltype(&curl_url_cleanup)>;

Handle NewHandle() { return {curl_url(), &curl_url_cleanup}; }

// A part that the address lacks is an error to curl and reads as "" here.
std::string Get(const Handle& handle, CURLUPart part, unsigned flags = 0) {
  char* text = nullptr;
  if (curl_url_get(handle.get(), part, &text, flags) != CURLUE_OK) {
    return {};
  }
  // curl allocated the text; the returned string is built before the owner frees it.
  const std::unique_ptr<char, decltype(&curl_free)> owner(text, &curl_free);
  return text;
}

// For a scheme without a known port curl gives no text, and the port stays 0.
int PortOf(const Handle& handle) {
  const std::string text = Get(handle, CURLUPART_PORT, CURLU_DEFAULT_PORT);
  int port = 0;
  std::from_chars(text.data(), text.data() + text.size(), port);
  return port;
}

// Only ASCII letters change, whatever the locale; the bytes of other UTF-8 characters stay.
std::string ToLower(std::string text) {
  for (char& letter : text) {
    letter = letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + ('a' - 'A')) : letter;
  }
  return text;
}

}  // namespace

std::optional<Uri> Uri::Parse(std::string_view text) {
  const Handle handle = NewHandle();
  const std::string copy(text);
  // Text behind a zero byte would be cut off unseen.
  if (copy.find('\0') != copy.npos ||
      curl_url_set(handle.get(), CURLUPART_URL, copy.c_str(), CURLU_NON_SUPPORT_SCHEME) != CURLUE_OK) {
    return std::nullopt;
  }
  Uri uri{.scheme = ToLower(Get(handle, CURLUPART_SCHEME)),
          .host = ToLower(Get(handle, CURLUPART_HOST)),
          .port = PortOf(handle),
          .path = Get(handle, CURLUPART_PATH),
          .query = Get(handle, CURLUPART_QUERY)};
  return uri.host.empty() ? std::nullopt : std::optional(std::move(uri));
}

// "[::1]" has five characters; the three from the second on are "::1".
std::string Uri::SocketHost() const { return host.starts_with('[') ? host.substr(1, host.size() - 2) : host; }

bool Uri::IsLoopback() const { return host == "localhost" || host == "127.0.0.1" || host == "[::1]"; }
bool Uri::IsPrivate() const { return scheme == "https" || (scheme == "http" && IsLoopback()); }

std::string Uri::ToString() const {
  const Handle handle = NewHandle();
  curl_url_set(handle.get(), CURLUPART_SCHEME, scheme.c_str(), CURLU_NON_SUPPORT_SCHEME);
  curl_url_set(handle.get(), CURLUPART_HOST, host.c_str(), 0);
  if (port) {
    curl_url_set(handle.get(), CURLUPART_PORT, std::to_string(port).c_str(), 0);
  }
  curl_url_set(handle.get(), CURLUPART_PATH, path.c_str(), 0);
  if (!query.empty()) {
    curl_url_set(handle.get(), CURLUPART_QUERY, query.c_str(), 0);
  }
  // Leaves out the port that Parse filled in if it is the scheme's usual one, such as 443 for
  // https.
  return Get(handle, CURLUPART_URL, CURLU_NO_DEFAULT_PORT | CURLU_NON_SUPPORT_SCHEME);
}

std::string ResolveLink(const std::string& base, const std::string& link) {
  const Handle handle = NewHandle();
  const bool isAddress =
      curl_url_set(handle.get(), CURLUPART_URL, base.c_str(), 0) == CURLUE_OK &&
      curl_url_set(handle.get(), CURLUPART_URL, link.c_str(), CURLU_URLENCODE) == CURLUE_OK;
  return isAddress ? Get(handle, CURLUPART_URL) : std::string();
}

// For an empty text curl would read on to the next zero byte.

std::string UrlEncode(std::string_view text) {
  if (text.empty()) {
    return {};
  }
  const std::unique_ptr<char, decltype(&curl_free)> encoded(
      curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), &curl_free);
  return encoded ? std::string(encoded.get()) : std::string();
}

std::string UrlDecode(std::string_view text) {
  if (text.empty()) {
    return {};
  }
  int length = 0;
  const std::unique_ptr<char, decltype(&curl_free)> decoded(
      curl_easy_unescape(nullptr, text.data(), static_cast<int>(text.size()), &length), &curl_free);
  // The length counts, not a closing zero, since "%00" decodes to a zero byte.
  return decoded ? std::string(decoded.get(), static_cast<size_t>(length)) : std::string();
}
