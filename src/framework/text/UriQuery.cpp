/*
 * Puts queries together and takes them apart, with `Split` as the one reader for both the
 * constructor and `ToDictionary`.
 */
#include "framework/text/UriQuery.h"

#include <utility>
#include <vector>

#include "framework/Debug.h"

namespace {

// The views point into the text behind `query`, which has to outlive them. Empty names are left
// out, and only the first "=" parts name and value: "a=b=c&&d" gives a with "b=c", and d with an
// empty value.
std::vector<std::pair<std::string_view, std::string_view>> Split(std::string_view query) {
  std::vector<std::pair<std::string_view, std::string_view>> pairs;
  while (!query.empty()) {
    const std::string_view piece = query.substr(0, query.find('&'));
    // The last piece has no "&" behind it, so the step is capped at what is left.
    query.remove_prefix(std::min(piece.size() + 1, query.size()));
    const std::string_view name = piece.substr(0, piece.find('='));
    if (!name.empty()) {
      pairs.emplace_back(name, piece.substr(std::min(name.size() + 1, piece.size())));
    }
  }
  return pairs;
}

}  // namespace

UriQuery::UriQuery(std::string_view query) {
  for (const auto& [name, value] : Split(query)) {
    // Written anew instead of copied, so "d" turns into "d=".
    Add(name, value);
  }
}

UriQuery& UriQuery::Add(std::string_view name, std::string_view value) {
  _text += _text.empty() ? "" : "&";
  _text.append(name).append("=").append(value);
  return *this;
}

std::map<std::string, std::string> UriQuery::ToDictionary(std::string_view query) {
  std::map<std::string, std::string> values;
  for (const auto& [name, value] : Split(query)) {
    // `emplace` refuses a name that is already there, even if both values are equal.
    if (!values.emplace(name, value).second) {
      Debug::LogWarning("A link is ignored: it names \"{0}\" twice", name);
      return {};
    }
  }
  return values;
}
