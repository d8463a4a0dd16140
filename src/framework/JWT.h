#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

class JsonFields;

/// The claims of a JSON web token. Nobody checks its signature here: the server does.
class JWT {
 public:
  struct JWTContent {
    void Fields(JsonFields& json);

    /// Issued and expires at, in seconds since 1970.
    int64_t iat = 0;
    int64_t exp = 0;
    /// The account's id where it was signed in.
    std::string sub;
  };

  /// None if it can't be decoded.
  static std::optional<JWT> TryParse(std::string_view token);

  const JWTContent& Content() const { return _content; }
  /// All in seconds; what is left is negative after the end.
  int64_t Duration() const { return _content.exp - _content.iat; }
  int64_t GetBackTime() const;
  bool IsExpired() const { return GetBackTime() <= 0; }

  /// Its times, for the log.
  std::string ToString() const;

 private:
  JWTContent _content;
};

namespace CryptoUtils {

/// 32 hexadecimal digits in capitals. What isn't ASCII counts as "?".
std::string CreateMD5(std::string_view input);

}  // namespace CryptoUtils
