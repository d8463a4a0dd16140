/*
 * Hands the ids of windows, list by list, to the rehearsal while the game already runs. Each list
 * is awaited before the next begins, so the order of the lists is the order of readiness. Two
 * waits tie it to the start of the game: one for the controller of the popups, one for the view of
 * the main screen. Nothing is returned or kept here; what is prepared stays with the engine's and
 * the windows' own parts.
 */
#include "client/PreparedWindows.h"

#include "clans/bosses/BossListWindow.h"
#include "clans/bosses/BossWindow.h"
#include "clans/chat/ChatWindow.h"
#include "clans/golem/GolemWindow.h"
#include "clans/info/ClanInfoWindow.h"
#include "clans/office/ClanOfficeWindow.h"
#include "combat/battles/BattlesWindow.h"
#include "combat/scene/CombatWaitingWindow.h"
#include "competition/duels/DuelWindow.h"
#include "competition/portals/PortalsWindow.h"
#include "competition/ratings/RatingWindow.h"
#include "competition/season/ColossusInfoWindow.h"
#include "competition/season/WorldAxisOfficeWindow.h"
#include "competition/tournaments/BlitzTournamentWindow.h"
#include "competition/tournaments/TournamentsWindow.h"
#include "competition/vortex/VortexRatingWindow.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "framework/text/TimeUtils.h"
#include "items/bank/BankWindow.h"
#include "items/chest/InventoryChestWindow.h"
#include "items/endless/EndlessPaymentOptionsListWindow.h"
#include "items/market/MarketWindow.h"
#include "items/school/SchoolWindow2.h"
#include "items/shop/ShopWindow.h"
#include "items/shop/TradeAndCraftWindows.h"
#include "liveops/events/GdEventListWindow.h"
#include "liveops/events/GdEventWindow.h"
#include "liveops/inbox/GameEventsListWindow.h"
#include "liveops/quests/DailyQuestsWindow.h"
#include "liveops/smallgames/DailyRewardsWindow.h"
#include "liveops/smallgames/SmallGamesWindow.h"
#include "player/accounts/AccountsListWindow.h"
#include "player/linking/SavedProgress.h"
#include "player/menu/MenuSections.h"
#include "player/menu/MenuWindow.h"
#include "player/profile/UserInfoWindow.h"
#include "player/screen/UserInterfaceView.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"
#include "ui/windows/WindowRehearsal.h"
#include "views/discounts/DiscountsWindow.h"
#include "world/monsters/IsleMonsterInfoWindow2.h"

namespace {

/// Comes at once when the loading screen goes.
constexpr const char* MAIN_SCREEN = "Prefabs/UI/MainScreen";

}  // namespace

// Has to run as a routine beside the game, as it waits for objects that the scenes create in the
// meantime. Neither wait has a limit: if the object doesn't come, the task stays there and the
// later lists aren't reached, but the frames go on.
Task<> PrepareWindows() {
  // Looks again in each frame, so that the main screen's turn comes as early as it can.
  while (!World::Get().Find<PopupController>()) {
    co_await NextFrame();
  }
  // Awaited before the search for the view, so these two are through before any other window takes
  // time from the loading.
  co_await RehearseWindows({MAIN_SCREEN, SavedProgress::ASSET_RESOURCE_PATH});
  while (!World::Get().Root().GetBelow<UserInterfaceView>()) {
    // Half a second between two looks is enough here: what follows is only needed once somebody
    // can open windows, and the search needn't burden each frame.
    co_await Seconds(0.5f);
  }
  // The first date reads all about the device's time zone.
  TimeUtils::DateFormat(0, TimeUtils::TIMER_FORMAT_24);
  // The likeliest first.
  co_await RehearseWindows({BattlesWindow::WINDOW_ID, UserInfoWindow::WINDOW_ID,
                            UserInventoryChestWindow::WINDOW_ID, world::IsleMonsterInfoWindow2::WINDOW_ID,
                            CombatWaitingWindowComponent::WINDOW_ID, DialogWindow::WINDOW_ID,
                            MenuWindow::WINDOW_ID});
  // Comes right after the list that ends with the menu's own window. The sections name their
  // prefabs themselves, so a new section needs no entry here.
  co_await RehearseWindows(MenuSections::Prefabs());
  // The long tail, in one call. A window added here is prepared later than those above; one that
  // players open at once belongs in the earlier list.
  co_await RehearseWindows(
      {SchoolWindow2::WINDOW_ID, TradeOptionsWindow::WINDOW_ID, MarketWindow::WINDOW_ID,
       CraftOptionsWindow::WINDOW_ID, BankWindow::WINDOW_ID, GameEventsListWindow::WINDOW_ID,
       DailyQuestsWindow::WINDOW_ID, chat::ChatWindow::WINDOW_ID,
       // Read with the window they would take a long frame.
       "ClanOverviewPage", "ClanMembersPage", "ClanWarsPage", "ClanTreasuryPage", "ClanSquadPage",
       "ClanClassPage", ClanInfoWindow::WINDOW_ID, ClanOfficeWindow::WINDOW_ID, RatingWindow::WINDOW_ID,
       SmallGamesWindow::WINDOW_ID, DailyRewardsWindow::WINDOW_ID, liveevents::GdEventListWindow::WINDOW_ID,
       liveevents::GdEventWindow::WINDOW_ID, DiscountsWindow::WINDOW_ID, AccountsListWindow::WINDOW_ID,
       ShopWindow::WINDOW_ID, EndlessPaymentOptionsListWindow::WINDOW_ID, boss::BossListWindow::WINDOW_ID,
       TournamentsWindow::WINDOW_ID, BlitzTournamentWindow::WINDOW_ID, PortalsWindow::WINDOW_ID,
       WorldAxisOfficeWindow::WINDOW_ID, VortexRatingWindow::WINDOW_ID, DuelWindow::WINDOW_ID,
       boss::BossWindow::WINDOW_ID, GolemWindow::WINDOW_ID, ColossusInfoWindow::WINDOW_ID});
  // Reached only when the last list is through, since each call before it is awaited.
  Templates::Get().Rest();
}
