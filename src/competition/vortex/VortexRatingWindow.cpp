/*
 * Builds the vortex window and fills its vortex and prize tabs. OnShow makes one controller with
 * its model and events, gives it to the mediators of all five tabs, and runs it at the end. The
 * two tabs filled here share the helpers that price the way into the vortex and enter it; the
 * prize tab also narrows the model's prizes down to the type chosen in its filter.
 */
#include "competition/vortex/VortexRatingWindow.h"

#include <algorithm>

#include "competition/vortex/PrizeListElement.h"
#include "competition/vortex/VortexCombat.h"
#include "data/cost/Payer.h"
#include "data/rows/DicContestsExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/managers/FeatureWindows.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/user/UserManager.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

COMPONENT(VortexView);
COMPONENT(GreatPrizesView);
COMPONENT(vortex::RulesView);
COMPONENT(VortexRatingWindow);

namespace {

// The constant exists for the sake of its initializer, which stores the function in FeatureWindows
// at static initialization. Callers can then open the window without including its header.
const bool IS_DONE(FeatureWindows::Get().ShowVortexWindow = [] {
  IApp::Instance().PopupController().Show<VortexRatingWindow>(Make<VortexWindowArgs>());
});

void ShowCost(const VortexRatingModel& model, const ButtonWithCost& button) {
  const auto cost = model.GetPartyCombatCost();
  // Without a cost the button is switched off altogether, and no price is drawn.
  button.GetObject().SetActive(static_cast<bool>(cost));
  if (cost) {
    button.Price().Init(Game::Instance()->Get<UserManager>()->Payer(), Money::FromResourceSet(*cost));
  }
}
void EnterVortex() { VortexCombat::TryRunNew(Game::Instance()); }

}  // namespace

// The tabs

void VortexViewMediator::SetupView(const Ref<VortexView>& view) {
  ShowCost(*Model(), view->InVortexButton());
  Listen(view->InVortexButton(), &Button::ClickedEvent, EnterVortex);
}

void GreatPrizesViewMediator::SetupView(const Ref<GreatPrizesView>& view) {
  ShowCost(*Model(), view->InVortexButton());
  Listen(view->InVortexButton(), &Button::ClickedEvent, EnterVortex);
  Listen(view->FilterView(), &GenericFilterView::SelectedEvent, {this, &GreatPrizesViewMediator::ShowPrizes});
  view->FilterView().Init(PeriodsOf(Model()->Prizes(), Model()->Dict()));
  // Fills the first list; later ones come through SelectedEvent. The filter must have been given
  // its periods before, as ShowPrizes reads the selected value.
  ShowPrizes();
}

void GreatPrizesViewMediator::ShowPrizes() {
  const auto type = View()->FilterView().SelectedValue<uint32_t>();
  std::vector<PrizeListElement::PrizeRow> prizes;
  // Copying keeps the model's order, so the prizes of one type still run from the first place on.
  std::ranges::copy_if(Model()->Prizes(), std::back_inserter(prizes),
                       [&](const auto& prize) { return prize->type_id() == type; });
  const auto row = DictExt::GetRatingTypeDic(Model()->Dict(), type);
  // A type without a row gets an empty title, but its prizes are shown all the same.
  View()->Prizes().Show(prizes, row ? TextOf(*row, row->TITLE) : "");
}

// The window

void VortexRatingWindow::OnShow(VortexWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  // One controller serves all the tabs, so a change made through one of them reaches the others by
  // the shared model and events.
  const auto controller = Own(Make<VortexRatingController>(
      Make<VortexRatingModel>(Game::Instance()->Get<UserManager>()->User()), Make<VortexRatingEvents>()));
  Listen(_inRatingButton, &Button::ClickedEvent, {this, &VortexRatingWindow::ShowRating});
  const auto pages = Own(Make<TabPages>());
  // A tab's value stands in two places, here beside its mediator and below on its bar item. A new
  // tab needs both.
  pages->Add<VortexViewMediator>(VORTEX, _vortexTab, controller);
  pages->Add<GreatOnesViewMediator>(GREAT_ONES, _greatOnesTab, controller);
  pages->Add<GreatPrizesViewMediator>(GREAT_PRIZES, _greatPrizesTab, controller);
  pages->Add<VoteRewardsViewMediator>(VOTE_REWARDS, _voteRewardsTab, controller);
  pages->Add<RulesViewMediator>(RULES, _rulesTab, controller);
  pages->Init(_tabBarView,
              {Make<TabBarItemData<>>(GetValue("VORTEX/VORTEX"), VORTEX),
               Make<TabBarItemData<>>(GetValue("VORTEX/VOTING_FOR_GREAT"), GREAT_ONES),
               Make<TabBarItemData<>>(GetValue("VORTEX/REWARDS_GREAT"), GREAT_PRIZES),
               Make<TabBarItemData<>>(GetValue("VORTEX/VOTERS_REWARDS"), VOTE_REWARDS),
               Make<TabBarItemData<>>(GetValue("VORTEX/RULES"), RULES)},
              VORTEX);
  // Comes last, since it sends the request for the top. A tab set up after the answer has to read
  // the model itself, as VoteRewardsViewMediator does.
  controller->Run();
}

void VortexRatingWindow::ShowRating() {
  Game::Instance()->Get<GameFeatureRouterManager>()->ShowUserRating(protocol::rating::GREAT);
}
