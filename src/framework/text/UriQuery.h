#pragma once

#include <map>
#include <string>
#include <string_view>

/// The query of a web address being put together: "name1=value1&name2=value2". Names and values are taken as
/// they are; whoever fills it escapes what needs it.
class UriQuery {
 public:
  UriQuery() = default;
  /// Begins with an address's own query.
  explicit UriQuery(std::string_view query);

  UriQuery& Add(std::string_view name, std::string_view value);
  const std::string& ToString() const { return _text; }

  /// A query's values by their names, as they are written. A query that names one twice is reported, and read
  /// as empty: nobody knows which one is meant.
  static std::map<std::string, std::string> ToDictionary(std::string_view query);

 private:
  std::string _text;
};
