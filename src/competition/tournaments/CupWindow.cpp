/*
 * Opens a web page of rules, whose address is looked up in the dictionary under the given
 * parameter name.
 */
#include "competition/tournaments/CupWindow.h"

#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/ExternAppMethods.h"
#include "framework/app/Game.h"

void ShowRules(const char* urlParameter) {
  ExternAppMethods::OpenURL(
      DictExt::GetStringParameter(Game::Instance()->Get<IDictProvider>()->D(), urlParameter));
}
