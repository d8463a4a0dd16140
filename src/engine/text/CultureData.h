#pragma once

#include <unicode/coll.h>
#include <unicode/locid.h>

#include <memory>
#include <string>

#include "engine/text/CultureInfo.h"

struct CultureInfo::Data {
  /// Whose month names and patterns it uses.
  icu::Locale locale;
  std::string name;
  std::string twoLetterName;
  std::string decimalSeparator;
  std::string groupSeparator;
  std::shared_ptr<const icu::Collator> order;
};
