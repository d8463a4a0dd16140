/*
 * Swaps each opening angle bracket for a tag, copying other bytes.
 */
#include "engine/text/EscapeMarkup.h"

std::string EscapeMarkup(std::string_view text) {
  std::string escaped;
  for (const char letter : text) {
    letter == '<' ? escaped += "<lt/>" : escaped += letter;
  }
  return escaped;
}
