/*
 * Overwrites secret values in a text in place, in two passes. The first stops at each "=" or ":",
 * reads the name before it backwards and, if it is a secret's, masks the value behind it. The
 * second masks what follows "Bearer ", whatever name stands before it. Both leave it to EndOfValue
 * to find where a value stops.
 */
#include "framework/log/Secrets.h"

#include <algorithm>
#include <cctype>
#include <string_view>

namespace {

// Compared without case, "-" and "_"; a longer name ends with one of them: "bank_access_token".
constexpr std::string_view SECRET_NAMES[] = {"authkey",   "authorization", "email",     "jsonpayload",
                                             "otp",       "password",      "receipt",   "secret",
                                             "sessionid", "sid",           "signature", "token"};
constexpr std::string_view MASK = "***";
constexpr std::string_view BEARER = "Bearer ";

bool IsNamePart(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '-'; }

/// The name that ends before `end`; a quote may stand between.
bool IsSecretName(std::string_view text, size_t end) {
  // If nothing but spaces, quotes and backslashes precedes, npos + 1 gives 0 and the name stays
  // empty.
  end = text.substr(0, end).find_last_not_of(" \"'\\") + 1;
  // Filled from the back, so "Session-Id" becomes "sessionid". Of longer names the last 16
  // characters remain, which is enough for the suffix test; a new entry in SECRET_NAMES must not
  // be longer than that.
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
  // In a text within a text the quotes are escaped, too.
  const bool isEscaped = text.substr(begin).starts_with("\\\"");
  const size_t quote = begin + isEscaped;
  if (quote < text.size() && (text[quote] == '"' || text[quote] == '\'')) {
    for (size_t i = quote + 1; i < text.size(); ++i) {
      // In a plain quoted value a backslash protects the next character: "a\"b" ends at its last
      // quote. In an escaped one the next quote of the same kind ends it.
      if (text[i] == '\\' && !isEscaped) {
        ++i;
      } else if (text[i] == text[quote]) {
        return i + 1;
      }
    }
    // A quote that is never closed takes everything up to the end of the text.
    return text.size();
  }
  return std::min(text.find_first_of(" \t\r\n&;,\"'()[]{}<>", begin), text.size());
}

}  // namespace

void MaskSecrets(std::string& text, size_t begin) {
  for (size_t at = begin; (at = text.find_first_of("=:", at)) != text.npos; ++at) {
    if (text[at] == ':' && text[at + 1] == ':') {
      ++at;  // "OpToken::Cancel"
      continue;
    }
    if (!IsSecretName(std::string_view(text).substr(begin), at - begin)) {
      continue;
    }
    const size_t value = std::min(text.find_first_not_of(' ', at + 1), text.size());
    // Left to the second pass. An unquoted value ends at a space, so masking here would replace
    // the word "Bearer" and leave the token behind it readable.
    if (std::string_view(text).substr(value).starts_with(BEARER)) {
      continue;
    }
    const size_t end = EndOfValue(text, value);
    if (end > value) {
      // `token=abc&x=1` has its separator at 5 and its value from 6 to 9, and becomes
      // `token=***&x=1`. The search goes on behind the separator, and the mask contains none.
      text.replace(value, end - value, MASK);
    }
  }
  for (size_t at = begin; (at = text.find(BEARER, at)) != text.npos; at += BEARER.size()) {
    const size_t value = at + BEARER.size();
    text.replace(value, EndOfValue(text, value) - value, MASK);
  }
}
