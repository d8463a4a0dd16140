/*
 * Opens the rating window with one page each for players, clans and cults. Opening builds a
 * controller with a new model, lets the pages share it and the one view, and starts on the tab
 * that the arguments name. Other code reaches the window through hooks in FeatureWindows, set at
 * the end.
 */
#include "competition/ratings/RatingWindow.h"

#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "protocol/DicContests.pb.h"
#include "session/managers/FeatureWindows.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

COMPONENT(RatingWindow);

using protocol::dic::RatingKindTypeDic;

RatingWindowArgs::RatingWindowArgs(uint32_t kindId) : KindType(RatingKindTypeDic::USER), KindId(kindId) {}

void RatingWindow::OnShow(RatingWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto controller = Own(Make<RatingController>(
      Make<RatingModel>(Game::Instance()->Get<UserManager>()->User()), Make<RatingEvents>()));
  controller->Run();
  // Only one of them begins with the ranking that the window was opened for.
  const auto firstOf = [&](int kind) { return kind == args.KindType ? args.KindId : 0; };
  const auto pages = Own(Make<TabPages>());
  pages->Add<UsersRatingViewMediator>(RatingKindTypeDic::USER, _rating, controller,
                                      firstOf(RatingKindTypeDic::USER));
  pages->Add<ClansRatingViewMediator>(RatingKindTypeDic::CLAN, _rating, controller,
                                      firstOf(RatingKindTypeDic::CLAN));
  pages->Add<CultsRatingViewMediator>(RatingKindTypeDic::CULT, _rating, controller,
                                      firstOf(RatingKindTypeDic::CULT));
  // Comes after the pages are added, as it picks the one to begin with by its kind.
  pages->Init(_tabBar, controller->Model()->GetTabBarData(), args.KindType);
}

namespace {

// Null arguments stand for the default: players, first ranking.
void Show(Ref<RatingWindowArgs> args) {
  IApp::Instance().PopupController().Show<RatingWindow>(args ? args : Make<RatingWindowArgs>());
}

// The constants exist for their initialisers, which set the hooks at program start.
const bool IS_OPENED(FeatureWindows::Get().ShowRatingWindow = Show);
const bool IS_OPENED_AT(FeatureWindows::Get().ShowUserRating = [](int32_t type) {
  Show(Make<RatingWindowArgs>(static_cast<uint32_t>(type)));
});

}  // namespace
