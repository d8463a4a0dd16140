#pragma once

#include "engine/Shared.h"

namespace protocol::dic {
class Dictionaries;
}

/// A row of the static data, empty if there is none. It keeps its tables in memory, so it may be held while
/// newer ones arrive. Whether a row is another one now is told by the object, not by its content.
template <class T>
using Row = Shared<const T>;

/// All tables of one data file.
using Dicts = Row<protocol::dic::Dictionaries>;

/// What a row consists of, to be held like the row: `PartOf(option, option->base_option())`.
template <class T, class Part>
Row<Part> PartOf(const Row<T>& row, const Part& part) {
  return Row<Part>(row, &part);
}
