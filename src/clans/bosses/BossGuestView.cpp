/*
 * Fills the window of a boss for a player who may not hunt him: his details, his health as it
 * changes, and the requirements of his category set against the player's own data.
 */
#include "clans/bosses/BossGuestView.h"

#include "data/player/UserData.h"
#include "protocol/Common.pb.h"
#include "protocol/DicBoss.pb.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "views/requirements/RequirementsView.h"

COMPONENT(boss::BossGuestView);

namespace boss {

Ref<IViewMediator<>> BossGuestView::CreateMediator(const BossInstance& instance) {
  return Make<BossGuestViewMediator>(instance.Model(), instance.Events(), instance.Controller());
}

void BossGuestViewMediator::SetupView(const Ref<BossGuestView>& view) {
  // Only the health is followed; the rest is filled once for each view that is set up.
  Listen(Events(), &BossInstanceEvents::HealthChangedEvent, {this, &BossGuestViewMediator::ShowHealth});
  view->BossInfoView().Show(*Model());
  view->RequirementsView().SetData(Make<RequirementsInfoProvider>(
      Model()->User(), Model()->User(), Model()->BossInfo()->BossCategoryDic->restrictions()));
}

}  // namespace boss
