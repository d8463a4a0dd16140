/*
 * Looks up the address in the running game's static tables and hands it on to be opened.
 */
#include "session/links/OpenPage.h"

#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/ExternAppMethods.h"
#include "framework/app/Game.h"

void OpenPage(std::string_view parameter) {
  ExternAppMethods::OpenURL(
      DictExt::GetStringParameter(Game::Instance()->Get<IDictProvider>()->D(), parameter));
}
