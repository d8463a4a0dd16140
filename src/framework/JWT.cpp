/*
 * Decodes the header and payload of a JSON web token and reports its times; beside that it makes
 * MD5 digests of text. `TryParse` calls `TakePart` twice on one view, which each call shortens
 * from the front, so the header has to be taken before the payload. What follows the second point,
 * the signature, stays in the view undecoded.
 */
#include "framework/JWT.h"

#include <fmt/format.h>
#include <openssl/evp.h>

#include <algorithm>

#include "engine/io/Compression.h"
#include "engine/io/Json.h"
#include "engine/text/Format.h"
#include "framework/text/TimeUtils.h"

namespace {

/// Cuts off the part before the next point and decodes it.
std::optional<std::string> TakePart(std::string_view& token) {
  const size_t end = token.find('.');
  if (end == token.npos) {
    return std::nullopt;
  }
  std::string part(token.substr(0, end));
  token.remove_prefix(end + 1);
  // The token's alphabet is base64url; `FromBase64` gets the common letters and the padding: 6
  // letters get two "=", 7 get one, 8 none.
  std::ranges::replace(part, '-', '+');
  std::ranges::replace(part, '_', '/');
  // One letter too many can't be mended, and is found by the decoder.
  part.append(part.size() % 4 > 1 ? 4 - part.size() % 4 : 0, '=');
  return FromBase64(part);
}

std::string MomentText(int64_t seconds) {
  return FormatDate(seconds * 1000) + " " + FormatDate(seconds * 1000, "zzz");
}

// Takes no field, so that the header only has to be readable.
struct AnyRecord {
  void Fields(JsonFields&) {}
};

}  // namespace

void JWT::JWTContent::Fields(JsonFields& json) {
  json("iat", iat);
  json("exp", exp);
  json("sub", sub);
}

std::optional<JWT> JWT::TryParse(std::string_view token) {
  const auto header = TakePart(token);
  const auto payload = TakePart(token);
  JWT jwt;
  AnyRecord anyHeader;
  if (!header || !FromJson(*header, anyHeader) || !payload || !FromJson(*payload, jwt._content)) {
    return std::nullopt;
  }
  // Up to the year 9999, so that times can be added.
  constexpr int64_t LATEST = 253'402'300'799;
  // Negative times become 0. The two aren't compared, so an `exp` before `iat` stays and makes
  // `Duration` negative.
  jwt._content.iat = std::clamp<int64_t>(jwt._content.iat, 0, LATEST);
  jwt._content.exp = std::clamp<int64_t>(jwt._content.exp, 0, LATEST);
  return jwt;
}

int64_t JWT::GetBackTime() const { return _content.exp - TimeUtils::UnixTimestamp(); }

std::string JWT::ToString() const {
  return fmt::format(
      "\n=======JWT INFO=======\nIAT: {}\nEXP: {}\nDURATION: {}\nBACKTIME: {}\n=========================",
      MomentText(_content.iat), MomentText(_content.exp), FormatSpan(Duration() * 1000),
      IsExpired() ? "!EXPIRED!" : FormatSpan(GetBackTime() * 1000));
}

std::string CryptoUtils::CreateMD5(std::string_view input) {
  std::string ascii;
  for (const char c : input) {
    const auto byte = static_cast<unsigned char>(c);
    // Bytes from 0x80 to 0xBF, which continue a UTF-8 letter, add nothing: "é" is C3 A9 and
    // becomes a single "?".
    if (byte < 0x80) {
      ascii += c;
    } else if (byte >= 0xC0) {
      // The rare letters beyond 16 bits count as two.
      ascii += byte >= 0xF0 ? "??" : "?";
    }
  }
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  EVP_Digest(ascii.data(), ascii.size(), digest, &size, EVP_md5(), nullptr);
  return fmt::format("{:02X}", fmt::join(digest, digest + size, ""));
}
