/*
 * Counts up from 0, so that each type's INDEX is a place of its own.
 */
#include "framework/app/TypeTable.h"

size_t TypeTable::NextIndex() {
  static size_t next = 0;
  return next++;
}
