/*
 * Holds the one table, made at the first Get().
 */
#include "ui/GameTable.h"

GameTable& GameTable::Get() {
  static GameTable table;
  return table;
}
