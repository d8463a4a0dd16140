#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A regular expression over UTF-8 text; `\w` and its like know all alphabets. A text on which an expression
/// takes unreasonably long counts as one that doesn't match.
class Pattern {
 public:
  enum class Case { EXACT, IGNORED };

  /// Throws `std::invalid_argument` for an expression that can't be read.
  explicit Pattern(std::string_view expression, Case letters = Case::EXACT);

  /// The places in the searched text; group 0 is all of it, and one that took no part is empty.
  struct Match {
    size_t begin;
    std::vector<std::string_view> groups;
    size_t End() const { return begin + groups[0].size(); }
  };

  bool IsMatch(std::string_view text) const { return Find(text).has_value(); }
  std::optional<Match> Find(std::string_view text, size_t from = 0) const;
  std::vector<Match> FindAll(std::string_view text) const;
  std::string Replace(std::string_view text,
                      const std::function<std::string(const Match&)>& replacement) const;

 private:
  std::shared_ptr<void> _code;
};
