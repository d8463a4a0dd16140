/*
 * Hands out rising fetch numbers; 0 stays free for "none started".
 */
#include "data/caches/AbstractCache.h"

int64_t NextCacheOperation() {
  static int64_t index = 0;
  return ++index;
}
