#include "app/AppParts.h"

AppParts& AppParts::Get() {
  static AppParts parts;
  return parts;
}
