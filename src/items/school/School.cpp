/*
 * Starts the logged-in player's school, with that player as both owner and viewer. Without a user
 * it reports ready and builds nothing. Otherwise it is ready at InitEvent, awaited before Run.
 */
#include "items/school/School.h"

#include "data/player/UserData.h"
#include "framework/app/GameManagers.h"
#include "session/managers/DiscountsManager.h"
#include "session/user/UserManager.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<School>("SchoolManager");

}  // namespace

void School::Start() {
  const auto user = Game()->Get<UserManager>()->User();
  if (!user) {
    ReportReady();
    return;
  }
  _feature.Build(Make<SchoolModel>(user, user));
  _feature.Model->DiscountHandler = Game()->Get<DiscountsManager>();
  ReadyAt(_feature.Events, &SchoolEvents::InitEvent);
  _feature.Controller->Run();
}
