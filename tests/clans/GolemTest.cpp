/*
 * Tests the clan's golem in a running game: gifts to its chest, the menu of its things, and the
 * window that tells how a war stands. The golem tests change the practice server and wait until
 * the client has caught up, whereas the war tests mostly write into the client's war model and
 * raise its event themselves. A recurring question is who may act, so several tests hand the
 * leadership to another member halfway and look again.
 */
#include "clans/golem/GolemDialogs.h"
#include "clans/golem/GolemInfoWindow.h"
#include "clans/golem/GolemInventory.h"
#include "clans/golem/WarStatusWindow.h"
#include "clans/wars/ClanWarsManager.h"
#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "engine/testing/Finger.h"
#include "items/inventory/InventoryConfirmBuySlotWindow.h"
#include "items/menu/ItemMenu.h"
#include "practice/clans/Clan.h"
#include "practice/items/Items.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/Names.h"
#include "session/clans/ClansModel.h"
#include "session/inventory/InventoryController.h"
#include "session/isles/WorldModel.h"
#include "session/managers/ClansManager.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/WorldManager.h"
#include "tests/session/WholeGame.h"

using namespace protocol::consts;
using namespace protocol::clanWar;
using practice::Items;
using practice::Place;
using protocol::clans::PUT_USER_ITEM_TO_GOLEM;

namespace {

constexpr uint64_t OWN_CLAN = practice::FIRST_CLAN;
// The golem is the owner of its things under an id of its own, derived from the clan's. The client
// must arrive at the same one.
constexpr uint64_t GOLEM = practice::GOLEMS + OWN_CLAN;
// A slot in the bag, whereas `MASK` below is the kind of item that lies in it.
constexpr int32_t MASK_IN_BAG = 60;
constexpr uint32_t MASK = 62;

/// Lumi is head of a clan, has a party mask in her bag, and the golem a warm heart.
struct GolemTest : WholeGame {
  // Called by the tests themselves and not from `SetUp`, so that a test can prepare the server's
  // answers before the login.
  void Begin() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    game = ::Game::Instance();
    golem = As<GolemInventory>(game->Get<GolemInventoryManager>());
    clans = game->Get<ClansManager>();
  }
  // Tells what lies in that slot now, and nothing once the mask has left it. To follow the mask
  // itself, keep the result.
  Ref<ArtifactData> Mask() const {
    return game->Get<InventoryManager>()->Model()->GetArtifactBySlotId(MASK_IN_BAG);
  }
  void FillChest() {
    server.Do([this] {
      auto& items = server.Remembered<Items>();
      // Gives until the server finds no more room, so the size of the chest needn't be known here.
      // The client has to see it full as well before a test goes on.
      while (items.HasRoom(1, GOLEM)) {
        items.Give(MASK, 1, {Place::SLOT, 0, GOLEM});
      }
    });
    ASSERT_TRUE(test.RunFastUntil([&] { return golem->Model()->EmptySlotsNum(InvetoryScope::CHEST) == 0; }));
  }
  void AppointAnotherHead() {
    server.Do([this] {
      practice::Clan& clan = *practice::OwnClan(server);
      // The first member is the head. The swap changes the server's clan, and the event tells the
      // client, which is awaited before anything is checked.
      std::swap(clan.members.at(0), clan.members.at(1));
      protocol::clans::ProtoClanLeaderChangedEvt news;
      news.set_clan_id(clan.Id());
      *news.mutable_new_leader() = practice::Person(server, clan.Head());
      server.Push(CLANS, protocol::clans::CLAN_LEADER_CHANGED, news);
    });
    ASSERT_TRUE(test.RunFastUntil([&] { return !clans->IsHead(); }));
  }
  Ref<world::ClanIsle> GoTo(uint64_t clan) {
    const auto sky = game->Get<WorldManager>();
    sky->GoToClanIsleById(clan);
    const auto isle = [&] { return As<world::ClanIsle>(sky->Model()->CurrentIsle()); };
    // The isle left behind may still be the current one for a while, and an isle of another kind
    // gives nothing, so both the id and the arrival are checked.
    const bool isThere =
        test.RunFastUntil([&] { return isle() && isle()->Id() == clan && isle()->IsCurrentIsle(); });
    // An `ASSERT` can't be used in a function that returns a value. After a failure the caller may
    // get nothing, or the wrong isle.
    EXPECT_TRUE(isThere);
    return isle();
  }
  static PopupController& Popups() { return IApp::Instance().PopupController(); }
  int Gifts() const { return Count(CLANS, PUT_USER_ITEM_TO_GOLEM); }

  Ref<IGame> game;
  Ref<GolemInventory> golem;
  Ref<ClansManager> clans;
  Finger finger{test};
};

TEST_F(GolemTest, AGiftToAFullChestWaitsForAPlaceThatTheHeadBuys) {
  Begin();
  FillChest();
  // Kept, because `Mask()` gives nothing once the item has moved, and the checks below follow the
  // item itself.
  const auto mask = Mask();
  Routine::Start(golem->Controller()->MoveItemToChest(mask));
  // The second attempt comes while the first still waits for an answer. It must neither open a
  // second question nor send a second gift.
  Routine::Start(golem->Controller()->MoveItemToChest(mask));
  EXPECT_EQ(Popups().GetWindows<InventoryConfirmBuySlotWindow>().size(), 1u);
  test.Advance(0.5);
  finger.Tap("Buy");
  ASSERT_TRUE(test.RunFastUntil([&] { return golem->Model()->Holds(*mask); }));
  // The place just bought: the chest was full, so no other was free. The item also changes its
  // owner to the golem.
  EXPECT_EQ(mask->SlotId(), 87);
  EXPECT_EQ(mask->OwnerUser, golem->Model()->GolemUserData());
  EXPECT_FALSE(Mask());
  EXPECT_EQ(Gifts(), 1);

  // What is gone by the time of the answer isn't sent, and nothing is paid.
  server.Do([this] { server.Remembered<Items>().Give(MASK, 1, {Place::SLOT, MASK_IN_BAG}); });
  ASSERT_TRUE(test.RunFastUntil([&] { return static_cast<bool>(Mask()); }));
  Routine::Start(golem->Controller()->MoveItemToChest(Mask()));
  // The mask vanishes while the question is open. The client must know of it before "Buy" is
  // pressed, or this would test something else.
  server.Do([this] {
    auto& items = server.Remembered<Items>();
    items.Take(items.Find({Place::SLOT, MASK_IN_BAG})->info.art_id());
  });
  ASSERT_TRUE(test.RunFastUntil([&] { return !Mask(); }));
  finger.Tap("Buy");
  test.Advance(1);
  // Still the one purchase and the one gift from the first half.
  EXPECT_EQ(Count(SERVICE, protocol::services::BUY_GOLEM_SLOTS), 1);
  EXPECT_EQ(Gifts(), 1);

  // The chest is full again, since the mask took the bought place. A member can't buy another, so
  // he is told that there is no room instead of being asked. The mask is gone, hence the item from
  // slot 57.
  AppointAnotherHead();
  Routine::Start(
      golem->Controller()->MoveItemToChest(game->Get<InventoryManager>()->Model()->GetArtifactBySlotId(57)));
  EXPECT_TRUE(Popups().HasOpenWindow<NoFreeSlotsDialogWindow>());
}

/// A doll's things have the golem as owner, and slots with the same numbers.
TEST_F(GolemTest, OnlyTheGolemsOwnThingsAreOfferedAsHis) {
  Begin();
  Routine::Start(golem->Controller()->MoveItemToChest(Mask()));
  ASSERT_TRUE(test.RunFastUntil([&] { return !golem->Model()->ChestArtifacts().empty(); }));
  GoTo(OWN_CLAN)->TryOpenBuildingByType(BUILDING_GOLEM);
  const auto view = World::Get().Root().GetBelow<GolemEquipmentView>()->GetBelow<ArtifactView>();
  // Puts the item into the one view and lists the menu's actions by name, in the order they are
  // offered, so a changed order fails too.
  const auto offered = [&](const Ref<ArtifactData>& item) {
    view->SetData(item);
    std::string names;
    for (const auto& element : ItemMenu::GetElements({}, *view)) {
      names += protocol::ProgramName(element->ActionId()) + " ";
    }
    return names;
  };
  const auto chest = golem->Model()->ChestArtifacts().front();
  const auto heart = golem->Model()->GetArtifactBySlotId(5);
  // A twin of the heart with the same owner and the same slot number. Apart from its id it differs
  // in the slot type, and by that the menu has to tell that it isn't worn by the golem.
  const auto record = std::make_shared<protocol::ArtifactInfo>(*heart->ArtifactInfo());
  record->set_art_id(4711);
  const auto dolls = ArtifactData::Create(record, heart->LoggedUser, *game->Get<IDictProvider>());
  dolls->OwnerUser = heart->OwnerUser;
  dolls->SlotType = InventorySlotType::USER;
  dolls->SetSlotId(5);

  // What lies in the chest can be put on, what is worn can be taken off, and the doll's thing can
  // just be looked at.
  EXPECT_EQ(offered(chest), "DismantleAction InfoAction SellAction ReforgeAction Compare EquipToGolem ");
  EXPECT_EQ(offered(heart), "DismantleAction InfoAction UnequipAction SellAction Compare ");
  EXPECT_EQ(offered(dolls), "InfoAction ");
  // The same item in the same view: the menu must go by who leads at the moment it is made.
  // Selling, reforging and equipping are gone for a member.
  AppointAnotherHead();
  EXPECT_EQ(offered(chest), "DismantleAction InfoAction Compare ");
}

TEST_F(GolemTest, IsFoundOnTheIsleOnceHeIsThere) {
  // Set before the login, because the isle is already asked about during it. This answer speaks of
  // clan 1001, so the golem of the player's clan can't be found yet.
  server.OnForNow(CLAN_ISLAND, protocol::clanIsle::GET_CLAN_ISLE_INFO,
                  "clan_isle_info { clan_info { clan_id: 1001 title: 'Dawn' } clan_owner_info { user_id: 1 "
                  "clan_info { clan_id: 1001 } } }");
  Begin();
  EXPECT_FALSE(golem->InventoryController());
  server.Heal();
  GoTo(OWN_CLAN + 1);
  EXPECT_FALSE(golem->InventoryController()) << "that is another one's";
  GoTo(OWN_CLAN);
  // The inventory comes some time after the arrival. A highest slot above zero shows that it has
  // been filled and not merely created.
  ASSERT_TRUE(test.RunFastUntil([&] { return golem->Model() && golem->Model()->HighestSlot() > 0; }));
  EXPECT_EQ(clans->Model()->GolemUserData()->UserId(), GOLEM);

  // With the clan the golem goes as well, and its controller must not linger.
  server.Do([this] { practice::Leave(server); });
  EXPECT_TRUE(test.RunFastUntil([&] { return !golem->InventoryController(); }));
}

struct WarStatusTest : GolemTest {
  /// Of the player's clan, as the server would tell it.
  void SetWar(uint64_t attacker, uint64_t defender, ClanWarStates state,
              uint32_t milliseconds = 600'000) const {
    // Writes the war straight into the client's model, without the server. The event has to follow
    // the update, because whoever hears it reads the model.
    const auto wars = game->Get<ClanWarsManager>();
    const auto war = std::make_shared<ClanWarsModel::ActiveWar>();
    auto& info = *war->mutable_war_info();
    info.mutable_attacker_info()->set_clan_id(attacker);
    info.mutable_defender_info()->set_clan_id(defender);
    info.set_war_state(state);
    info.set_back_timer(milliseconds);
    info.set_acceleraton_time_left(90'000);
    info.set_initial_preparation_time(60'000);
    wars->Model()->UpdateActiveWar(war);
    wars->Events()->WarStateChangedEvent();
  }
  static Ref<WarStatusWindow> Window() { return Popups().GetLastWindow<WarStatusWindow>(); }
  void Open(uint64_t clan) {
    // Whatever is open from an earlier isle goes first, as the windows are then looked up by being
    // the last of their kind.
    Popups().CloseAllForce();
    GoTo(clan)->TryOpenBuildingByType(BUILDING_GOLEM);
    Popups().GetLastWindow<GolemInfoWindow>()->WarStatusButton().ClickEvent(
        Popups().GetLastWindow<GolemInfoWindow>()->WarStatusButton());
    ASSERT_TRUE(Window());
  }
};

TEST_F(WarStatusTest, TheSideOfThePlayersClanDecidesWhatCanBeDone) {
  Begin();
  constexpr uint64_t ENEMY = OWN_CLAN + 1;
  constexpr uint64_t OTHER = OWN_CLAN + 2;
  using State = WarStatusState;
  struct Case {
    uint64_t golemOf;
    uint64_t attacker;
    ClanWarStates state;
    uint32_t milliseconds;
    State shown;
    const char* says;
  };
  // In the first four rows the player looks at his own golem, then at the enemy's, and last at
  // that of a clan outside the war. Who attacks decides: a defender's side may pay, an attacker
  // may not. The 59'000 lies just below the preparation time of 60'000 that `SetWar` gives.
  const Case cases[] = {
      {OWN_CLAN, OWN_CLAN, WAR_STATE_PREPAIR, 600'000, State::ADD_BOTTOM_ANNOTATION, "sooner"},
      {OWN_CLAN, OWN_CLAN, WAR_STATE_ACCELERATED, 59'000, State::HIDE_ALL, "about to begin"},
      {OWN_CLAN, ENEMY, WAR_STATE_PREPAIR, 600'000, State::ALL_ENABLED, "Pay"},
      {OWN_CLAN, ENEMY, WAR_STATE_ACCELERATED, 59'000, State::ALL_ENABLED, "Accelerations: 2"},
      {ENEMY, OWN_CLAN, WAR_STATE_PREPAIR, 600'000, State::ADD_BOTTOM_ANNOTATION, "sooner"},
      {ENEMY, ENEMY, WAR_STATE_PREPAIR, 600'000, State::ALL_ENABLED, "Pay"},
      {ENEMY, ENEMY, WAR_STATE_ACTIVE, 600'000, State::COMBAT, ""},
      {OTHER, OWN_CLAN, WAR_STATE_PREPAIR, 600'000, State::HIDE_ALL, "another clan"},
  };
  uint64_t at = 0;
  for (const Case& each : cases) {
    SCOPED_TRACE(testing::Message() << "golem of " << each.golemOf << ", attacker " << each.attacker
                                    << ", state " << each.state);
    // Opens a window when the golem differs from the row before; `at` starts at 0, so the first
    // row opens one too. Between rows with the same golem the window stays, and has to follow the
    // war by the event alone.
    if (std::exchange(at, each.golemOf) != each.golemOf) {
      Open(each.golemOf);
    }
    // The player's clan takes part in every row: if it doesn't attack, it defends against the
    // attacker, and otherwise the enemy defends.
    SetWar(each.attacker, each.attacker == OWN_CLAN ? ENEMY : OWN_CLAN, each.state, each.milliseconds);
    const auto& panel = Window()->WarStatusView();
    EXPECT_TRUE(panel.GetObject().IsActive());
    EXPECT_EQ(panel.CurrentState(), each.shown);
    // An empty text is found in anything, so the combat row checks the state alone.
    EXPECT_THAT(panel.StatusAnnotation().GetText(), testing::HasSubstr(each.says));
  }
  // A war that was bought off counts as peace for the window: one panel goes and the other takes
  // its place.
  SetWar(OWN_CLAN, ENEMY, WAR_STATE_PAYED_OFF);
  EXPECT_FALSE(Window()->WarStatusView().GetObject().IsActive());
  EXPECT_TRUE(Window()->TruceStatusView().GetObject().IsActive());
}

TEST_F(WarStatusTest, AWarThatComesWhileAnotherWindowLiesOverItCanBeBoughtOff) {
  Begin();
  Open(OWN_CLAN);
  // Stands in for another window lying on top. The news of the war comes while this one is
  // inactive.
  Window()->GetObject().SetActive(false);
  SetWar(OWN_CLAN + 1, OWN_CLAN, WAR_STATE_PREPAIR);
  Window()->GetObject().SetActive(true);
  const ButtonWithCost& button = Window()->WarStatusView().ActionButton();
  EXPECT_TRUE(button.GetObject().IsActive());
  // Being visible isn't enough: the button must also have someone listening, or a press would do
  // nothing.
  EXPECT_FALSE(button.ClickedEvent.IsEmpty());
}

TEST_F(WarStatusTest, TheFirstObstacleToAWarIsNamed) {
  Begin();
  Open(OWN_CLAN);
  const auto wars = game->Get<ClanWarsManager>();
  const auto least =
      static_cast<uint32_t>(DictExt::GetLongParameter(wars->Model()->Dict(), "min_left_time_to_join"));
  const auto status = [&] { return Window()->TruceStatusView().StatusTitle().GetText(); };
  const auto setSeason = [&](uint32_t milliseconds) {
    ProtoGetCurrentSeasonInfoAns answer;
    // Zero leaves the season out of the answer altogether, which is how the end of the season is
    // told.
    if (milliseconds) {
      answer.mutable_current_season()->set_season_id(1);
      answer.mutable_current_season()->set_backtimer(milliseconds);
    }
    wars->Model()->PopulateSeasonInfo(answer);
    wars->Events()->SeasonChangedEvent();
  };
  // Both times are set against the limit from the tables: 5000 above it a war can still be joined,
  // 1000 below it the season goes on but there is too little of it left.
  setSeason(least + 5000);
  EXPECT_EQ(status(), "The clan is at peace");
  setSeason(least - 1000);
  EXPECT_EQ(status(), "No wars for now");
  setSeason(0);
  EXPECT_EQ(status(), "The season is over");
}

TEST_F(WarStatusTest, TwoQuickPressesPayForOneShield) {
  Begin();
  Open(OWN_CLAN);
  test.Advance(0.5);
  auto& button = Window()->TruceStatusView().ShieldButton();
  const auto isle = As<world::ClanIsle>(game->Get<WorldManager>()->Model()->CurrentIsle())->Model();
  // Raises the click directly, twice in a row with no time between, so that nothing can have come
  // back from the server before the second.
  button.ClickedEvent();
  button.ClickedEvent();
  ASSERT_TRUE(test.RunFastUntil([&] { return isle->GolemHasShield(); }));
  EXPECT_EQ(Count(CLAN_WARS, TAKE_OUT_GOLEM), 1);
  // The balance after a single payment; a second one would show here even if the count of requests
  // didn't.
  EXPECT_EQ(clans->Payer()->Balance(MoneyType::CRYSTALS), 3100);

  AppointAnotherHead();
  // Makes the window look again at who may act. The button is still the one from above, so the
  // same window has to notice the change.
  game->Get<ClanWarsManager>()->Events()->SeasonChangedEvent();
  EXPECT_FALSE(button.IsInteractable());
}

}  // namespace
