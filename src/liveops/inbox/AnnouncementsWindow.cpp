/*
 * Fills the news popup with the texts and pictures of one row, and on a press of its button closes
 * it and follows the row's link.
 */
#include "liveops/inbox/AnnouncementsWindow.h"

#include "data/rows/DicLiveEventsExt.h"
#include "framework/app/IGame.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/links/IRouter.h"

void AnnouncementsWindow::OnShow(AnnouncementsWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  ShowNotification(*args.Notification);
  _activityButton->ClickedEvent += {this, &AnnouncementsWindow::HandleActivity};
}

void AnnouncementsWindow::ShowNotification(const protocol::dic::AnnouncementsDic& news) {
  _title->SetText(AnnouncementsDictExt::GetTitle(news));
  _description->SetText(AnnouncementsDictExt::GetDescription(news));
  _btnLabel->SetText(AnnouncementsDictExt::GetActivityBtnLabel(news));
  _background->SetAssetId(AssetOf(news, news.BACKGROUND));
  _image->SetAssetId(AssetOf(news, news.IMG));
}

void AnnouncementsWindow::HandleActivity() {
  // The link is copied and the router fetched before Close, so neither depends on the window's
  // arguments afterwards. With an empty link the button only closes the window.
  const std::string link = WindowArgs()->Notification->activity().uri();
  const auto router = WindowArgs()->Game->Get<IRouter>();
  Close(WindowCloseReason::button);
  if (router && !link.empty()) {
    router->FollowButton(link);
  }
}

COMPONENT(AnnouncementsWindow);
