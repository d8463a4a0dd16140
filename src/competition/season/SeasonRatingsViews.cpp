/*
 * Fills the rating rows and runs the two rating tabs, which work alike. On setup a tab shows the
 * rows that the model still has, or waits if there are none, and asks the server for new ones in
 * either case. The answer's event leads to ShowRating, which sets the own row and the list.
 */
#include "competition/season/SeasonRatingsViews.h"

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "session/managers/ClansManager.h"

COMPONENT(ClanSeasonRatingsListElement);
COMPONENT(UserSeasonRatingsListElement);
COMPONENT(ClanSeasonRatingsScrollView);
COMPONENT(UserSeasonRatingsScrollView);
COMPONENT(ClanRatingsView);
COMPONENT(UserRatingsView);

void ClanSeasonRatingsListElement::ApplyArgs() {
  const auto& args = *Args();
  _clan->SetClan(args.ClanData);
  _clan->SetPlace(static_cast<uint32_t>(args.Place), args.IsMine);
  // Comes after SetPlace, so that the prepared text has the last word: place 101 under a limit of
  // 100 has to read "100+".
  _clan->Place().SetText(args.PlaceText);
  _scores->Show(args.Scores);
}

void UserSeasonRatingsListElement::ApplyArgs() {
  const auto& args = *Args();
  _player->SetUser(args.UserData);
  _player->SetPlace(static_cast<uint32_t>(args.Place), args.IsMine);
  _player->Place().SetText(args.PlaceText);
  _scores->Show(args.Scores);
}

void ClanRatingsViewMediator::SetupView(const Ref<ClanRatingsView>& view) {
  Listen(Events(), &RatingsEvents::ClanRatingsRequestedEvent, {this, &ClanRatingsViewMediator::ShowRating});
  Listen(view, &ClanRatingsView::onClick, {this, &ClanRatingsViewMediator::HandleRowClicked});
  // Sorting changes only the order of the list, so the own row isn't set again.
  Listen(view->Categories(), &SortCategoryTable::SortedEvent, {this, &ClanRatingsViewMediator::ShowList});
  // Has to come before ShowRating, since ShowList sorts the rows through these categories.
  view->Categories().Init(Model()->ClanSortCategories());
  if (Model()->Clans().Rows.empty()) {
    view->AwaitRows();
  } else {
    ShowRating();
  }
  // Asked for even if rows are shown already, as those may be from an earlier visit.
  Controller()->GetClansRatings();
}

void ClanRatingsViewMediator::ShowRating() {
  View()->ShowOwn(Model()->Clans().Own);
  ShowList();
}

void ClanRatingsViewMediator::HandleRowClicked(const Ref<ClanSeasonRatingsListElementArgs>& row) {
  Game::Instance()->Get<ClansManager>()->ShowClanInfoPopupWindow(row->ClanData);
}

// Goes the same way as the clans' tab, except that it listens to no clicks on rows.
void UserRatingsViewMediator::SetupView(const Ref<UserRatingsView>& view) {
  Listen(Events(), &RatingsEvents::UserRatingsRequestedEvent, {this, &UserRatingsViewMediator::ShowRating});
  Listen(view->Categories(), &SortCategoryTable::SortedEvent, {this, &UserRatingsViewMediator::ShowList});
  view->Categories().Init(Model()->UserSortCategories());
  if (Model()->Users().Rows.empty()) {
    view->AwaitRows();
  } else {
    ShowRating();
  }
  Controller()->GetUsersRatings();
}

void UserRatingsViewMediator::ShowRating() {
  View()->ShowOwn(Model()->Users().Own);
  ShowList();
}
