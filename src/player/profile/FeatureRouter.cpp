/*
 * Opens the game's windows on behalf of code that knows only `GameFeatureRouterManager`. Some
 * requests are answered here with arguments for the popup controller, and others are passed on to
 * `FeatureWindows` or to another manager. Two static initialisers at the end put it to use: one
 * registers the class as the manager, the other gives `GameTable` a way to open the player's own
 * profile.
 */
#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "items/auction/AuchanWindow.h"
#include "items/craft/CraftWindow.h"
#include "items/market/MarketWindow.h"
#include "player/profile/UserInfoWindow.h"
#include "protocol/Consts.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/FeatureWindows.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/GameTable.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

namespace {

/// The body of `GameFeatureRouterManager`. What stands in folders above is a call into them.
class FeatureRouter final : public GameFeatureRouterManager {
 public:
  using GameFeatureRouterManager::GameFeatureRouterManager;

  void ShowAccountsListWindow() override { Game()->Get<AccountsManager>()->ShowAccountsListWindow(); }
  void ShowAuchan() override {
    IApp::Instance().PopupController().Show<AuchanWindow>(Make<AuchanWindowArgs>());
  }
  void ShowClanIsleBuildings(Ref<UserData> user) override {
    // Passed on through `FeatureWindows`, so this file needs no include of the window's own
    // header.
    FeatureWindows::Get().ShowClanIsleBuildings(std::move(user));
  }
  void ShowClanSpells(Ref<UserData> user) override { FeatureWindows::Get().ShowClanSpells(std::move(user)); }
  void ShowCraft(uint32_t schemeId) override {
    // The limit comes from the static data, so it can change without a change of code.
    const int32_t minLevel = DictExt::GetIntParameter(Game()->Get<IDictProvider>()->D(),
                                                      "craft_restriction_min_user_level_for_visit");
    // Compared as signed 64-bit numbers, so a negative limit lets everybody in. In unsigned 32-bit
    // arithmetic -1 would turn into 4294967295 and shut everybody out. A level equal to the limit
    // passes: with a limit of 10, level 9 gets the alert and level 10 the window.
    if (static_cast<int64_t>(Game()->Get<UserManager>()->User()->Level()) < minLevel) {
      const auto alert = Make<AlertArgs>();
      alert->Description =
          StringExt::Replacer(GameLocalization::GetValue("CRAFT/VISIT/RESTRICTION_DESCRIPTION"),
                              {{"min_user_Level", std::to_string(minLevel)}});
      Alert::Show(alert);
      // The alert takes the place of the window, and the scheme asked for is not remembered.
      return;
    }
    const auto args = Make<CraftWindowArgs>();
    args->SchemeId = schemeId;
    IApp::Instance().PopupController().Show<CraftWindow>(args);
  }
  void ShowGifts(Ref<UserData> user) override { FeatureWindows::Get().ShowGifts(std::move(user)); }
  void ShowMarketWindow(uint32_t artikulId) override {
    const auto args = Make<MarketWindowArgs>();
    args->ArtikulId = artikulId;
    IApp::Instance().PopupController().Show<MarketWindow>(args);
  }
  void ShowMyShopBuilding() override {
    // The player's own isle may not be there yet; then the request does nothing.
    if (const auto isle = Game()->Get<WorldManager>()->Model()->OwnUserIsle) {
      isle->TryOpenBuildingByType(protocol::consts::BUILDING_SHOP);
    }
  }
  void ShowRatingWindow(Ref<RatingWindowArgs> args) override {
    FeatureWindows::Get().ShowRatingWindow(std::move(args));
  }
  void ShowUserRating(int32_t type) override { FeatureWindows::Get().ShowUserRating(type); }
  void ShowUserWindow(Ref<UserInfoWindowArgs> args) override {
    auto& windows = IApp::Instance().PopupController();
    for (const auto& window : windows.GetWindows<UserInfoWindow>()) {
      // One window for each player: asking again for somebody whose profile is open brings that
      // window forward, while another player gets a window of his own. Users are matched by the
      // object they refer to.
      if (window->WindowArgs()->User == args->User) {
        windows.BringWindowToFront(*window);
        // The new arguments are dropped when an open window is reused, so a wish to edit has to be
        // handed over separately.
        if (args->IsForEditing) {
          window->Edit();
        }
        return;
      }
    }
    windows.Show<UserInfoWindow>(args);
  }
  // Wraps the user in default arguments and goes through the overload above, so it too reuses an
  // open window.
  void ShowUserWindow(const Ref<UserData>& user) override { ShowUserWindow(Make<UserInfoWindowArgs>(user)); }
  void ShowVortexWindow() override { FeatureWindows::Get().ShowVortexWindow(); }
};

// Runs before the game starts, so that the manager can be made by its type when a game needs it.
const bool IS_KNOWN = GameManagers::Add<GameFeatureRouterManager, FeatureRouter>("GameFeatureRouterManager");

// The assignment is what matters here; the constant only gives it a place to run during static
// initialisation.
const bool IS_DONE(GameTable::Get().ShowOwnUserWindow = [] {
  // Looked up at each call, because no game exists yet when the function is stored, and a restart
  // may bring another one.
  const auto game = Game::Instance();
  game->Get<GameFeatureRouterManager>()->ShowUserWindow(game->Get<UserManager>()->User());
});

}  // namespace
