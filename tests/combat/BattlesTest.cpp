/*
 * Tests the battles button of the main screen and the window that it opens, inside the whole game.
 * Two managers are replaced by ones whose answers a test sets by hand; it then raises their change
 * events, and button and window must follow. Enter comes first, as it makes the button and hands
 * it to the BattlesManager, and Open presses that button.
 */
#include "combat/battles/Battles.h"
#include "combat/battles/BattlesWindow.h"
#include "data/player/UserData.h"
#include "engine/scene/Templates.h"
#include "engine/testing/Finger.h"
#include "framework/app/GameManagers.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/combat/CombatManager.h"
#include "session/managers/BossManager.h"
#include "session/managers/ThemeDuelStateManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/PopupController.h"

using protocol::combat::PUT_JOIN_REQUEST;
using protocol::consts::STONE_GAME;

namespace {

// The count is a plain field. Setting it tells nobody, so a test raises
// NotificationCountChangedEvent afterwards.
struct Bosses final : BossManager {
  using BossManager::BossManager;
  int32_t NotificationCount() const override { return count; }
  int32_t count = 0;
};

struct ThemeDuels final : ThemeDuelStateManager {
  using ThemeDuelStateManager::ThemeDuelStateManager;
  Shared<const protocol::dic::ThemeDuelDic> CurrentThemeDuel() const override { return current; }
  // Null means that no duel is on. As with the bosses, a change is only noticed after
  // CurrentThemeDuelChanged.
  Shared<const protocol::dic::ThemeDuelDic> current;
};

/// The main screen's button, and the window behind it.
class BattlesTest : public WholeGame {
 protected:
  BattlesTest() {
    // The makers are replaced before Start, so that the game is built with these managers.
    GameManagers::Add<BossManager, Bosses>("BossManager");
    GameManagers::Add<ThemeDuelStateManager, ThemeDuels>("ThemeDuelStateManager");
  }
  // The makers are shared by all games of the process, so the next test must find the former ones.
  ~BattlesTest() override { GameManagers::Bodies() = _bodies; }

  void Enter() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    game = ::Game::Instance();
    // The test makes its own copy of the button and gives it to the manager as its view, so it can
    // press it and read its counter directly.
    button = CopyOf(Templates::Get().Find<IndexButtonBasic>("Templates/IndexButton"),
                    &IApp::Instance().TopLayer());
    game->Get<BattlesManager>()->SetView(button);
    user = game->Get<UserManager>()->User();
  }
  void Open() {
    button->ClickEvent(*button);
    test.Advance(0.5);
  }
  static Ref<BattlesWindow> Window() {
    return IApp::Instance().PopupController().GetLastWindow<BattlesWindow>();
  }
  // Null if the window has no button of this type. It needs an open window.
  static Ref<BattlesWndButton> ButtonOf(ItemButtonTypes type) {
    for (const auto& each : Window()->Buttons()) {
      if (each->Type() == type) {
        return each;
      }
    }
    return {};
  }
  // Changes the energy on the server and leaves the other amounts as they are, then waits until
  // the news has reached the client's user.
  void SetEnergy(double energy) {
    server.Do([&] {
      auto& purse = server.Remembered<practice::Purse>();
      auto amounts = purse.Amounts();
      amounts.set_energy(energy);
      purse.Set(practice::AsNews(amounts));
    });
    EXPECT_TRUE(test.RunUntil([&] { return user->Money()->energy() == energy; }));
  }
  Ref<ICombat> Fight() const { return game->Get<CombatManager>()->CurrentCombat(); }

  // It is copied before the constructor's body replaces two makers, because members are
  // initialized first.
  const std::map<std::string, GameManagers::Maker> _bodies = GameManagers::Bodies();
  Finger finger{test};
  Ref<IGame> game;
  Ref<UserData> user;
  Ref<IndexButtonBasic> button;
};

TEST_F(BattlesTest, TheButtonTellsOfWhatIsNewUntilItIsPressed) {
  Enter();
  const auto& counter = button->Counter();
  EXPECT_EQ(counter.Value(), 0);
  user->SetLevel(6);
  // Reaching level 6 adds nothing to the counter, while the change to 3 adds one. Pressing the
  // button sets it back to zero.
  EXPECT_EQ(counter.Value(), 0);
  user->SetLevel(3);
  EXPECT_EQ(counter.Value(), 1);
  Open();
  EXPECT_EQ(counter.Value(), 0);
  EXPECT_TRUE(Window());

  const auto bosses = game->Get<Bosses>();
  bosses->count = 2;
  bosses->NotificationCountChangedEvent();
  // Two bosses count as one piece of news on the main button, while the window's own button shows
  // the 2.
  EXPECT_EQ(counter.Value(), 1);
  EXPECT_EQ(ButtonOf(ItemButtonTypes::Boss)->Counter().Value(), 2);
  bosses->count = 0;
  bosses->NotificationCountChangedEvent();
  // The news stays although no boss is left: only a press clears it.
  EXPECT_EQ(counter.Value(), 1);
}

TEST_F(BattlesTest, AFightIsSearchedFromTheWindow) {
  Enter();
  Open();
  SetEnergy(0);
  finger.Tap("Fight");
  EXPECT_TRUE(Window()) << "without energy it stays";
  EXPECT_FALSE(Fight());
  // What is missing is offered above it.
  IApp::Instance().PopupController().CloseAllForce();
  Open();

  SetEnergy(50);
  finger.Tap("Fight");
  EXPECT_FALSE(Window());
  // Exactly one request also proves that the tap without energy sent none.
  EXPECT_TRUE(test.RunUntil([&] { return Count(STONE_GAME, PUT_JOIN_REQUEST) == 1; }));
  Fight()->Leave();
}

TEST_F(BattlesTest, TheWindowShowsWhatThereIsNow) {
  // The counter is set before Enter, so the player already has it when the game starts.
  server.Do([&] {
    constexpr int32_t LEVEL = 900;
    server.Remembered<practice::Counters>(practice::Hero::LUMI).totals[LEVEL] = 2;
  });
  Enter();
  Open();
  // Marshal and ThemeDuel take turns: one is live while the other isn't, depending on whether
  // there is a current duel.
  EXPECT_TRUE(ButtonOf(ItemButtonTypes::Marshal)->IsLive());
  EXPECT_FALSE(ButtonOf(ItemButtonTypes::ThemeDuel)->IsLive());
  const auto duels = game->Get<ThemeDuels>();
  const auto row = std::make_shared<protocol::dic::ThemeDuelDic>();
  // The window takes the duel's title from the message with the TITLE id, so the row needs one.
  auto& title = *row->add_messages();
  title.set_content_string_id(protocol::dic::ThemeDuelDic::TITLE);
  title.set_message("Lantern Night");
  duels->current = row;
  duels->CurrentThemeDuelChanged();
  EXPECT_FALSE(ButtonOf(ItemButtonTypes::Marshal)->IsLive());
  EXPECT_TRUE(ButtonOf(ItemButtonTypes::ThemeDuel)->IsLive());
  EXPECT_TRUE(Finger::FindText("Lantern Night"));
  duels->current = {};
  duels->CurrentThemeDuelChanged();
  EXPECT_TRUE(ButtonOf(ItemButtonTypes::Marshal)->IsLive());

  // Tapping a locked entry tells the level that it needs.
  finger.Tap("Vortex");
  EXPECT_TRUE(IsShownSoon("This opens at level 7.")) << "it is locked";
}

}  // namespace
