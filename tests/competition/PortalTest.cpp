/*
 * Checks the portal event from two sides. The model tests hand messages straight to a PortalsModel
 * over small given dictionaries, with no server at all. The others run a whole game against a
 * practice server, register the player first, and then work through windows, taps and the
 * controller. They mostly watch over order and repetition: what is asked first, what is sent once
 * despite two presses, and what must vanish when the portal closes. Answers that replace the
 * server's usual ones have to be set before the step that asks for them.
 */
#include "competition/portals/PortalCombat.h"
#include "competition/portals/Portals.h"
#include "competition/portals/PortalsDialogs.h"
#include "competition/portals/PortalsMyBets.h"
#include "competition/portals/PortalsView.h"
#include "competition/portals/PortalsWindow.h"
#include "competition/shop/EventShopView.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "framework/bus/PortalsScope.h"
#include "framework/EventBus.h"
#include "framework/time/BackTime.h"
#include "items/menu/ItemMenu.h"
#include "practice/items/Items.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModPortal.pb.h"
#include "session/inventory/InventoryModel.h"
#include "session/managers/InventoryManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/protocol/Read.h"
#include "tests/session/WholeGame.h"

using namespace protocol::portal;
using protocol::consts::PORTAL;
using testing::ElementsAre;

namespace {

struct PortalModelTest : testing::Test {
  TestEngine test;
  Ref<SmallGame> game = SmallGame::Run();
  // Portal 1 names stage 9 before stage 4, yet the tests below expect 4 to be its first stage and
  // 9 its second. A model that kept the order of the list would fail them.
  Ref<GivenDicts> dicts = Make<GivenDicts>(R"(
    portals { portal_id: 1 } portals { portal_id: 2 }
    portal_stages { portal_id: 1 stage_id: 9 } portal_stages { portal_id: 1 stage_id: 4 } portal_stages { portal_id: 2 stage_id: 6 })");
  Ref<PortalsModel> model;

  // The dictionaries join the game before the model is made from it. Every test starts in portal 1
  // with a player who is not yet registered there.
  void SetUp() override {
    game->Add<IDictProvider>(dicts);
    model = Make<PortalsModel>(UserData::Create(Read<protocol::UserInfo>("user_id: 1"), *dicts), game);
    model->SetPortalInfo(Read<PortalInfo>("portal_id: 1"));
  }
  // The game is reached through a static instance, which would otherwise outlast the test.
  void TearDown() override { Game::SetInstance({}); }
};

TEST_F(PortalModelTest, TheSealTellsWhatEnds) {
  // One model goes through all the rows, so each starts from what the last one left. Times come in
  // milliseconds and are kept in seconds. PAUSE sets only the stage's time, FINAL sets both, and
  // TURNED_OFF brings none and leaves the 9 and 9 as they were. That is why the last row still
  // expects 9 for the portal.
  const struct {
    const char* seal;
    float stage;
    float portal;
  } cases[] = {
      {"state: PAUSE backtimer: 5000", 5, 0},
      {"state: FINAL backtimer: 9000", 9, 9},
      {"state: TURNED_OFF", 9, 9},
      {"state: PAUSE backtimer: 500", 0.5, 9},
  };
  for (const auto& [seal, stage, portal] : cases) {
    model->SetPortalStageInfo(Read<PortalStageInfo>("stage_id: 4 seal { " + std::string(seal) + " }"));
    EXPECT_FLOAT_EQ(model->StageBackTime()->Backtime(), stage) << seal;
    EXPECT_FLOAT_EQ(model->PortalBackTime()->Backtime(), portal) << seal;
  }
}

TEST_F(PortalModelTest, AStageMayOpenBeforeItsCountdownHasRunOut) {
  model->SetPortalStageInfo(Read<PortalStageInfo>("stage_id: 9 seal { state: PAUSE backtimer: 5000 }"));
  EXPECT_TRUE(model->IsStageAwaited());
  // No time has passed since the 5 seconds were set, so it is the state of the seal that ends the
  // waiting and not the clock.
  model->SetPortalStageInfo(Read<PortalStageInfo>("stage_id: 9 seal { state: TURNED_OFF }"));
  EXPECT_FALSE(model->IsStageAwaited());
}

// Registration, balance and the right to fight belong to one portal. Hearing of the same portal
// again keeps them, and hearing of another drops them even if nobody said that the first had
// closed.
TEST_F(PortalModelTest, AnotherPortalDoesNotKnowThePlayer) {
  model->SetUserInfo(Read<PortalUserInfo>("balance: 5 stage_id: 9"));
  model->SetPortalStageInfo(Read<PortalStageInfo>("stage_id: 9"));
  EXPECT_TRUE(model->IsCombatAvailable());
  EXPECT_EQ(model->PrevPortalStageDic()->stage_id(), 4u);
  model->SetPortalInfo(Read<PortalInfo>("portal_id: 1"));
  EXPECT_TRUE(model->IsRegistered()) << "the same one, told again";
  // The news that the first one has closed was lost.
  model->SetPortalInfo(Read<PortalInfo>("portal_id: 2"));
  EXPECT_FALSE(model->IsRegistered());
  EXPECT_FALSE(model->IsCombatAvailable());
  EXPECT_EQ(model->Balance(), 0u);
}

TEST_F(PortalModelTest, BetsStandUnderTheirStages) {
  PortalsMyBetsModel bets(model, {});
  // Groups stand in the order in which their stages first turn up: 9, 77, 4. Bet 4 joins bet 1 in
  // the group of stage 9 instead of opening a new one. Stage 77 is in no portal, so it keeps its
  // bet under the number 0.
  bets.PopulateHistory({Read<BetHistoryRow>("id: 1 stage_id: 9"), Read<BetHistoryRow>("id: 2 stage_id: 77"),
                        Read<BetHistoryRow>("id: 3 stage_id: 4"), Read<BetHistoryRow>("id: 4 stage_id: 9")});
  std::vector<std::string> seen;
  for (const auto& stage : bets.History()) {
    seen.push_back(std::to_string(stage.Number) + ":");
    for (const auto& bet : stage.MyBets) {
      seen.back() += " " + std::to_string(bet->id());
    }
  }
  EXPECT_THAT(seen, ElementsAre("2: 1 4", "0: 2", "1: 3"))
      << "by their places in the portal, in the server's order";
}

/// Lumi has registered, and looks at the portal.
struct PortalTest : WholeGame {
  // The request alone is not enough: the model knows of the registration only after the answer,
  // and the tests build on that.
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    portals = ::Game::Instance()->Get<Portals>();
    portals->Controller()->RegisterUser();
    ASSERT_TRUE(test.RunUntil([&] { return portals->Model()->IsRegistered(); }));
  }
  // Keeps the window for the helpers that search in it, so it has to be called before Pick or
  // Chest.
  void Open(PortalsTargets target) {
    portals->ShowWindow(target, WindowOpenReasonSource::DefaultSource);
    window = IApp::Instance().PopupController().GetLastWindow<PortalsWindow>();
  }
  bool Sees(const std::string& text) {
    return test.RunUntil([&] { return static_cast<bool>(Finger::FindText(text)); });
  }
  /// Of all three.
  void Pick() {
    // The rows exist only after the list of bets has come, and this word on them shows that it
    // has.
    ASSERT_TRUE(Sees("Loses"));
    for (const auto& row : window->GetObject().AllBelow<UserInPortalTotalizatorListElement>()) {
      finger.Tap(*row->GetObject().AllBelow<SelectedButton>().front());
    }
  }

  Ref<Portals> portals;
  Ref<PortalsWindow> window;
  Finger finger{test};
};

TEST_F(PortalTest, TwoQuickBetsPayOnce) {
  Open(PortalsTargets::Totalizator);
  Pick();
  finger.Tap("Place the bet");
  ASSERT_TRUE(Sees("Yes"));
  finger.Tap("Yes");
  // The button may already be gone after the first answer, which is just as good. It is pressed
  // again only if it can still be found.
  if (const auto again = Finger::FindText("Place the bet")) {
    finger.Tap(*again);
  }
  ASSERT_TRUE(Sees("Bet no. 1"));
  EXPECT_EQ(Count(PORTAL, DO_BET), 1);
}

TEST_F(PortalTest, ARefusedBetCanBePickedAnew) {
  Open(PortalsTargets::Totalizator);
  Pick();
  server.OnForNow(PORTAL, DO_BET, "error_code: -3");
  finger.Tap("Place the bet");
  ASSERT_TRUE(Sees("Yes"));
  finger.Tap("Yes");
  // A refused bet must leave its row unlocked, or the player could not choose again.
  const auto row = window->GetBelow<UserInPortalTotalizatorListElement>();
  EXPECT_TRUE(test.RunUntil([&] { return !row->Args()->Locked; }));
}

TEST_F(PortalTest, WhoStepsThroughTwiceIsInOnce) {
  Open(PortalsTargets::Rating);
  portals->Controller()->RegisterUser();
  // One request is from SetUp and one from here. The half second after it lets the second answer
  // be handled before the tab is opened, where being in twice would show as a second request for
  // the list.
  ASSERT_TRUE(test.RunUntil([&] { return Count(PORTAL, REGISTER_USER) == 2; }));
  test.Advance(0.5);
  finger.Tap("Bets");
  ASSERT_TRUE(Sees("Loses"));
  EXPECT_EQ(Count(PORTAL, GET_BET_LIST), 1);
}

TEST_F(PortalTest, WhoComesBackFromATabSeesTheStageAsItIsNow) {
  Open(PortalsTargets::None);
  ASSERT_TRUE(Sees("Stage 1 of 3"));
  finger.Tap("Rating");
  // Handed straight to the service while another tab is in front, so the stage changes unseen and
  // must be right on the way back.
  portals->Controller()->PortalsService()->OnProtoPortalStageInfoChangedEvt(
      Read<ProtoPortalStageInfoChangedEvt>("info { stage_id: 2 balance: 17 }"));
  finger.Tap(*window->PortalsView().LeftButton);
  EXPECT_TRUE(Sees("Stage 2 of 3"));
}

TEST_F(PortalTest, WhoeverHearsOfThePlayersNewChancesStillSeesTheOldOnes) {
  portals->Controller()->GetCurrentMonster();
  const auto model = portals->Model();
  ASSERT_TRUE(test.RunUntil([&] { return bool(model->Monster()); }));
  // The first 100 is the chance before the news. The second is read when the player's info is
  // announced, with the monster still as it was, and the 20 comes only with the monster's own
  // event. A listener to the first event can thus still compare old with new.
  std::vector<uint32_t> seen{model->Monster()->DropChance()};
  const auto look = Callback<void()>([&] { seen.push_back(model->Monster()->DropChance()); });
  portals->Events()->UserInfoChangedEvent += look;
  portals->Events()->CurrentMonsterChangedEvent += look;
  server.Push(PORTAL, USER_INFO_CHANGED, *Read<ProtoPortalUserInfoChangedEvt>("info { drop_chance: 20 }"));
  ASSERT_TRUE(test.RunUntil([&] { return seen.size() == 3; }));
  EXPECT_THAT(seen, ElementsAre(100, 100, 20));
  // The callback refers to variables of this test, so it must not stay behind once they are gone.
  portals->Events()->UserInfoChangedEvent -= look;
  portals->Events()->CurrentMonsterChangedEvent -= look;
}

TEST_F(PortalTest, AFightIsJoinedBeforeAnythingElseIsAsked) {
  ASSERT_TRUE(PortalCombat::TryRun(::Game::Instance(), {}));
  ASSERT_TRUE(test.RunFastUntil([&] { return Count(PORTAL, GET_MONSTER_INFO) > 0; }));
  std::vector<int> asked;
  for (const auto& command : server.Received()) {
    // Command numbers are compared together with their module, since a number means something only
    // within it. Only the module is noted, so the two portal requests may come in either order as
    // long as joining the fight precedes them.
    const bool isOfPortal = command.id == GET_STAGE_INFO || command.id == GET_MONSTER_INFO;
    if (command.module == PORTAL ? isOfPortal
                                 : command.module == protocol::consts::STONE_GAME &&
                                       command.id == protocol::combat::JOIN_TO_COMBAT) {
      asked.push_back(command.module);
    }
  }
  EXPECT_THAT(asked, ElementsAre(protocol::consts::STONE_GAME, PORTAL, PORTAL));
}

TEST_F(PortalTest, TwoQuickPressesExplainThePrizeOnce) {
  Open(PortalsTargets::None);
  test.Advance(0.5);
  portals->Controller()->GetJackpotInfo();
  portals->Controller()->GetJackpotInfo();
  // Both requests do go out. It is the second answer that must not open another window.
  ASSERT_TRUE(test.RunUntil([&] { return Count(PORTAL, GET_JACKPOT_INFO) == 2; }));
  test.Advance(0.5);
  EXPECT_EQ(IApp::Instance().PopupController().GetWindows<PortalsInfoWindow>().size(), 1u);
}

TEST_F(PortalTest, ARefusedListTellsWhy) {
  // The last row is no error: the list arrives but holds a single player, and is met with the same
  // words as the refusal for too few.
  const std::pair<const char*, const char*> cases[] = {
      {"error_code: -1", "No bets are taken now."},
      {"error_code: -2", "Bets open as soon as there are 3 players."},
      {"list { bets { user_info { user_id: 40 } } }", "Bets open as soon as there are 3 players."},
  };
  for (const auto& [answer, text] : cases) {
    server.OnForNow(PORTAL, GET_BET_LIST, answer);
    Open(PortalsTargets::Totalizator);
    EXPECT_TRUE(Sees(text)) << answer;
    IApp::Instance().PopupController().CloseAllForce();
  }
}

/// The shop is open, and Lumi looks at its chest for 60 embers.
struct PortalShopTest : PortalTest {
  void SetUp() override {
    PortalTest::SetUp();
    Open(PortalsTargets::Shop);
    ASSERT_TRUE(test.RunUntil([&] { return static_cast<bool>(Chest()); }));
  }
  // The chest is known by its price alone. While the cards are not there yet the result is empty,
  // which lets SetUp wait for it.
  Ref<EventShopItemView> Chest() const {
    const auto cards = window->GetObject().AllBelow<EventShopItemView>();
    const auto chest =
        std::ranges::find_if(cards, [](const auto& card) { return card->Cost().Value() == 60; });
    return chest == cards.end() ? Ref<EventShopItemView>() : *chest;
  }
  // Sets the balance first and waits until the model has it, because the purchase is judged by
  // what the client knows. The chest is looked up after that, in case the cards were drawn anew.
  // Whether anything was bought is left to the caller.
  void Buy(uint64_t embers) {
    ProtoPortalUserInfoChangedEvt news;
    news.mutable_info()->set_balance(embers);
    server.Push(PORTAL, USER_INFO_CHANGED, news);
    ASSERT_TRUE(test.RunUntil([&] { return portals->Model()->Balance() == embers; }));
    const auto chest = Chest();
    ItemMenu::GetElements({{protocol::dic::ArtikulMenuActionDic::BUY_ACTION}}, *chest).front()->Press(*chest);
  }
};

TEST_F(PortalShopTest, ThingsCostWhatThePlayerHasWon) {
  int64_t told = 0;
  EventBus::Instance().PortalsScope->BuyItemEvent +=
      Callback<void(const PortalsScope::BuyItemEventArgs&)>([&](const auto& args) { told += args.Amount; });
  // One ember short of the price of 60: the player is told so, and nothing may be sent to the
  // server.
  Buy(59);
  EXPECT_TRUE(Sees("Not enough embers"));
  EXPECT_EQ(Count(PORTAL, BUY_STORE_ARTIFACT_ITEM), 0);
  finger.Tap("OK");
  server.OnForNow(PORTAL, BUY_STORE_ARTIFACT_ITEM, "");
  Buy(60);
  ASSERT_TRUE(test.RunUntil([&] { return told > 0; }));
  // The amounts of all the events are summed, so 60 also means that the purchase was not announced
  // twice.
  EXPECT_EQ(told, 60);
  EXPECT_EQ(Count(PORTAL, BUY_STORE_ARTIFACT_ITEM), 1);
}

TEST_F(PortalShopTest, NothingIsBoughtOnceItHasClosed) {
  // Fills the bag to the last slot on the server's side. The client has to hear of it before the
  // purchase, or it would see room and not ask for more.
  server.Do([&] {
    auto& items = server.Remembered<practice::Items>();
    while (items.HasRoom(1)) {
      items.Give(1, 1);
    }
    items.TellRest();
  });
  const auto inventory = ::Game::Instance()->Get<InventoryManager>()->Model();
  ASSERT_TRUE(test.RunUntil([&] { return inventory->EmptySlotsNum(InvetoryScope::ALL) == 0; }));
  Buy(60);
  ASSERT_TRUE(Sees("More room"));
  server.Push(PORTAL, EVENT_DONE);
  ASSERT_TRUE(test.RunUntil([&] { return !portals->Model()->HasPortal(); }));
  // Leaves time for a late purchase or a dialog that closes slowly. Looking at once would prove
  // little.
  test.Advance(1);
  EXPECT_FALSE(Finger::FindText("More room"));
  EXPECT_EQ(Count(PORTAL, BUY_STORE_ARTIFACT_ITEM), 0);
}

TEST_F(PortalTest, ClosedBehindALostLineItLeavesNoWindow) {
  Open(PortalsTargets::None);
  // Set before the line is cut, so that the client meets the refusal when it asks about the portal
  // again. The window has to go although no news of the closing ever came.
  server.OnForNow(PORTAL, GET_PORTAL_INFO, "error_code: PORTAL_NOT_AVAIL");
  server.Cut();
  EXPECT_TRUE(
      test.RunUntil([] { return !IApp::Instance().PopupController().HasOpenWindow<PortalsWindow>(); }));
  EXPECT_FALSE(portals->Model()->HasPortal());
}

}  // namespace
