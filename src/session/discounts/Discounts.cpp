/*
 * Offers the discounts to the session while the feature runs. The controller runs before the
 * provider gets the model, so the coefficients have been read by then.
 */
#include "session/discounts/Discounts.h"

#include "data/player/UserData.h"
#include "framework/app/GameManagers.h"
#include "session/user/UserManager.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<DiscountsManager, Discounts>("DiscountsManager");

}  // namespace

void Discounts::Start() {
  const auto user = Game()->Get<UserManager>()->User();
  _feature.Build(Make<DiscountsModel>(user, Game()->Get<IDictProvider>()));
  _feature.Controller->Run();
  Listen(user, &UserData::OnUserLevelChangedEvent, {this, &Discounts::ResolveDiscountsProvider});
  // The event tells only of later level changes; this settles the present level.
  ResolveDiscountsProvider();
  ReportReady();
}

void Discounts::ResolveDiscountsProvider() {
  const bool isAllowed = AllowShowDiscounts(*_feature.Model->User());
  Provider()->SetProviderImplementation(isAllowed ? Ref<IDiscountsProvider>(_feature.Model)
                                                  : Ref<IDiscountsProvider>());
}

// The provider lets go of the model before the feature ends.
void Discounts::End() {
  Provider()->Dispose();
  _feature.End();
}
