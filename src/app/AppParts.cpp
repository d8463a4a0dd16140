/*
 * Holds the one AppParts, built on first use, even before `main`.
 */
#include "app/AppParts.h"

#include "framework/app/IBaseManager.h"

AppParts& AppParts::Get() {
  static AppParts parts;
  return parts;
}

Ref<IBaseManager> AppParts::AsManager(Object* object) { return dynamic_cast<IBaseManager*>(object); }
