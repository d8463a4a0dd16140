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
  _controller = Own(Make<RatingController>(Make<RatingModel>(Game::Instance()->Get<UserManager>()->User()),
                                           Make<RatingEvents>()));
  _controller->Run();
  const auto pages = Own(Make<TabPages>());
  pages->Add(RatingKindTypeDic::USER, {this, &RatingWindow::ShowUsers});
  pages->Add(RatingKindTypeDic::CLAN, {this, &RatingWindow::ShowClans});
  pages->Add(RatingKindTypeDic::CULT, {this, &RatingWindow::ShowCults});
  pages->Init(_tabBar, _controller->Model()->GetTabBarData(), args.KindType);
}

Ref<IHideableMediator> RatingWindow::ShowUsers() { return ShowKind(_users, RatingKindTypeDic::USER); }
Ref<IHideableMediator> RatingWindow::ShowClans() { return ShowKind(_clans, RatingKindTypeDic::CLAN); }
Ref<IHideableMediator> RatingWindow::ShowCults() { return ShowKind(_cults, RatingKindTypeDic::CULT); }

template <class TMediator>
Ref<IHideableMediator> RatingWindow::ShowKind(Ref<TMediator>& mediator, int kind) {
  if (!mediator) {
    const uint32_t first = kind == WindowArgs()->KindType ? WindowArgs()->KindId : 0;
    mediator = Make<TMediator>(_controller->Model(), _controller->Events(), _controller, first);
  }
  mediator->SetView(_rating);
  return mediator;
}

namespace {

void Show(Ref<RatingWindowArgs> args) {
  IApp::Instance().PopupController().Show<RatingWindow>(args ? args : Make<RatingWindowArgs>());
}

const bool IS_OPENED(FeatureWindows::Get().ShowRatingWindow = Show);
const bool IS_OPENED_AT(FeatureWindows::Get().ShowUserRating = [](int32_t type) {
  Show(Make<RatingWindowArgs>(static_cast<uint32_t>(type)));
});

}  // namespace
