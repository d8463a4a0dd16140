#include "framework/log/Secrets.h"

#include <algorithm>
#include <string_view>

namespace {

// Compared without case, "-" and "_"; a longer name ends with one of them: "bank_access_token".
constexpr std::string_view SECRET_NAMES[] = {"authkey",   "authorization", "email",     "jsonpayload",
                                             "otp",       "password",      "receipt",   "secret",
                                             "sessionid", "sid",           "signature", "token"};
constexpr std::string_view MASK = "***";
constexpr std::string_view BEARER = "Bearer ";

bool IsNamePart(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '-'; }

/// The name that ends right before `end`, which may be followed by a quote.
bool IsSecretName(std::string_view text, size_t end) {
  while (end > 0 && (text[end - 1] == '"' || text[end - 1] == '\'' || text[end - 1] == '\\')) {
    --end;
  }
  char name[16];
  size_t start = sizeof(name);
  while (end > 0 && start > 0 && IsNamePart(text[end - 1])) {
    const char c = text[--end];
    if (c != '_' && c != '-') {
      name[--start] = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    }
  }
  const std::string_view read(name + start, sizeof(name) - start);
  return std::ranges::any_of(SECRET_NAMES, [&](std::string_view secret) {
    // Short names only count whole: "sid" is a secret, "inside" is not.
    return secret.size() > 3 ? read.ends_with(secret) : read == secret;
  });
}

size_t EndOfValue(std::string_view text, size_t begin) {
  if (begin < text.size() && (text[begin] == '"' || text[begin] == '\'')) {
    for (size_t i = begin + 1; i < text.size(); ++i) {
      if (text[i] == '\\') {
        ++i;
      } else if (text[i] == text[begin]) {
        return i + 1;
      }
    }
    return text.size();
  }
  return std::min(text.find_first_of(" \t\r\n&;,\"'()[]{}<>", begin), text.size());
}

}  // namespace

void MaskSecrets(std::string& text, size_t begin) {
  for (size_t at = begin; (at = text.find_first_of("=:", at)) != text.npos; ++at) {
    if (!IsSecretName(std::string_view(text).substr(begin), at - begin)) {
      continue;
    }
    const size_t value = std::min(text.find_first_not_of(' ', at + 1), text.size());
    if (std::string_view(text).substr(value).starts_with(BEARER)) {
      continue;
    }
    const size_t end = EndOfValue(text, value);
    if (end > value) {
      text.replace(value, end - value, MASK);
    }
  }
  for (size_t at = begin; (at = text.find(BEARER, at)) != text.npos; at += BEARER.size()) {
    const size_t value = at + BEARER.size();
    text.replace(value, EndOfValue(text, value) - value, MASK);
  }
}
