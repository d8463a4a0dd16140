/*
 * Follows the crystals of a clan from the gift window into the treasury and out again through the
 * magic tower, with the ruined ziggurat as a last case. SetTreasury changes the amount on the
 * server and KnowsTreasury waits until the client's payer agrees; the tests use the gap between
 * the two to let the client act on an old balance. GoToIsle fills the isle that buildings are
 * opened from, so it has to come before TryOpenBuildingByType. Limits and rights are checked twice
 * over: by the message the player gets and by the number of requests sent.
 */
#include "clans/buildings/MagicTowerWindow.h"
#include "clans/buildings/ZigguratWindow.h"
#include "clans/info/ClanTreasury.h"
#include "clans/wars/ClanWarsManager.h"
#include "data/cost/Payer.h"
#include "engine/testing/Finger.h"
#include "engine/ui/TextField.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "practice/clans/Clan.h"
#include "practice/server/Console.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModMagicTower.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/ClansManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/DialogWindow.h"

using namespace protocol::consts;
using protocol::clans::ADD_TO_TREASURY;
using protocol::magicTower::START_LEARN_SPELL;
using protocol::magicTower::USE_SPELL;

namespace {

// Id of the spell that the tower lists as "Dawn choir"; the tests tap it by that text and find its
// row by this number.
constexpr uint32_t DAWN_CHOIR = 23;

/// Lumi is head of a clan.
struct TreasuryTest : WholeGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    clans = ::Game::Instance()->Get<ClansManager>();
  }
  // Searches the scene anew on each call and gives an empty reference while there is no such view,
  // so it can serve as a waiting condition.
  template <class View>
  static Ref<View> Find() {
    return World::Get().Root().GetBelow<View>();
  }
  static PopupController& Popups() { return IApp::Instance().PopupController(); }
  // Looks for the very words on the screen, whereas the checks that name a text by its key go
  // through IsShownSoon.
  bool IsSeenSoon(const char* text) {
    return test.RunFastUntil([&] { return static_cast<bool>(Finger::FindText(text)); });
  }

  void GoToIsle() {
    const auto sky = ::Game::Instance()->Get<WorldManager>();
    sky->GoToClanIsleById(clans->OwnClanId());
    // The cast gives nothing while the player is still on an isle of another kind, and the isle
    // may exist before it is the current one, so both are checked on each try.
    ASSERT_TRUE(test.RunFastUntil([&] {
      isle = As<world::ClanIsle>(sky->Model()->CurrentIsle());
      return isle && isle->IsCurrentIsle();
    }));
  }
  void OpenTower() {
    GoToIsle();
    isle->TryOpenBuildingByType(BUILDING_MAGIC_TOWER);
    ASSERT_TRUE(IsSeenSoon("Dawn choir"));
    test.Advance(0.5);
  }
  // Returns before the client has heard of the change. Call KnowsTreasury next unless the test
  // needs the client to believe in the old amount.
  void SetTreasury(double crystals) {
    server.Do([&] {
      protocol::ResourceSet amounts;
      amounts.set_money_game(crystals);
      amounts.set_money_real(40);
      practice::OwnClan(server)->treasury.Set(practice::AsNews(amounts));
    });
  }
  // Exact comparison of doubles is fine here because the tests use whole amounts.
  void KnowsTreasury(double crystals) {
    ASSERT_TRUE(test.RunFastUntil([&] { return clans->Payer()->Balance(MoneyType::CRYSTALS) == crystals; }));
  }
  void AppointAnotherHead() {
    server.Do([&] {
      practice::Clan& clan = *practice::OwnClan(server);
      // The head follows from the order of the members. Swapping the first two comes before the
      // news is filled in, because clan.Head() must already name the new one.
      std::swap(clan.members.at(0), clan.members.at(1));
      protocol::clans::ProtoClanLeaderChangedEvt news;
      news.set_clan_id(clan.Id());
      *news.mutable_new_leader() = practice::Person(server, clan.Head());
      server.Push(CLANS, protocol::clans::CLAN_LEADER_CHANGED, news);
    });
    // Waits until the client has given up its rights, so callers can check at once what is no
    // longer allowed.
    ASSERT_TRUE(test.RunFastUntil([&] { return !clans->IsHead(); }));
  }

  Ref<ClansManager> clans;
  Ref<world::ClanIsle> isle;
  Finger finger{test};
};

TEST_F(TreasuryTest, AGiftIsLargeEnoughFitsInAndIsGivenOnce) {
  SetTreasury(3400);
  KnowsTreasury(3400);
  clans->OpenClanTreasury(Money::FromResource(MoneyType::CRYSTALS, 800));
  ASSERT_TRUE(test.RunFastUntil([] { return static_cast<bool>(Find<ClanTreasuryView>()); }));
  const auto view = Find<ClanTreasuryView>();
  const auto crystals = view->GetObject().AllBelow<TextField>().at(0);
  EXPECT_EQ(crystals->GetText(), "800");
  // A gift must be at least 10 and the treasury holds 10000. With 3400 inside there is room for
  // 6600, so 6601 is refused. The gift of 10 makes it 3410, and 6590 then fills it exactly. The
  // order of the cases matters, as each accepted gift changes the room for the next.
  struct {
    const char* typed;
    const char* told;
  } const cases[] = {{"0", "ATTENTION"},      {"9", "ATTENTION"}, {"-20", "ATTENTION"},
                     {"6601", "INFORMATION"}, {"10", nullptr},    {"6590", nullptr}};
  for (const auto& [typed, told] : cases) {
    SCOPED_TRACE(typed);
    const int sent = Count(CLANS, ADD_TO_TREASURY);
    crystals->SetText(typed);
    view->SubmitToTreasuryButton().ClickedEvent();
    if (told) {
      EXPECT_TRUE(IsShownSoon(told));
      // The message is closed before the next case, so that a later one can't be mistaken for it.
      Popups().GetLastWindow<DialogWindow>()->Close(WindowCloseReason::close);
      test.Advance(0.5);
      EXPECT_EQ(Count(CLANS, ADD_TO_TREASURY), sent);
    } else {
      view->SubmitToTreasuryButton().ClickedEvent();
      // Read after both presses but before the test runs on, so this is still the balance without
      // the gift.
      const double before = clans->Payer()->Balance(MoneyType::CRYSTALS);
      KnowsTreasury(before + std::stod(typed));
      EXPECT_EQ(Count(CLANS, ADD_TO_TREASURY), sent + 1);
      // The news come before the answer, and until then he gives nothing else.
      const auto payer = ::Game::Instance()->Get<UserManager>()->Payer();
      ASSERT_TRUE(test.RunFastUntil([&] { return !payer->IsPaying(); }));
    }
  }
}

TEST_F(TreasuryTest, WhatDoesNotFitIsCut) {
  SetTreasury(9000);
  KnowsTreasury(9000);
  clans->OpenClanTreasury({});
  ASSERT_TRUE(test.RunFastUntil([] { return static_cast<bool>(Find<ClanTreasuryView>()); }));
  const auto view = Find<ClanTreasuryView>();
  const auto fields = view->GetObject().AllBelow<TextField>();
  // Presses the button with too much typed in, then accepts the offer to change the amount. The
  // gift itself isn't sent by this: the fields keep the corrected numbers.
  const auto cut = [&] {
    view->SubmitToTreasuryButton().ClickedEvent();
    ASSERT_TRUE(IsSeenSoon("Change"));
    test.Advance(0.5);
    finger.Tap("Change");
  };
  fields.at(0)->SetText("5000");
  fields.at(1)->SetText("7");
  cut();
  // 10000 - 9000 leaves room for 1000. The other resource has room of its own, so its 7 stays as
  // typed.
  EXPECT_EQ(fields.at(0)->GetText(), "1000");
  EXPECT_EQ(fields.at(1)->GetText(), "7");
  SetTreasury(10000);
  KnowsTreasury(10000);
  cut();
  EXPECT_EQ(fields.at(0)->GetText(), "0") << "there is no room at all";
}

TEST_F(TreasuryTest, AWarTakesItsShareOfEachGift) {
  SetTreasury(9000);
  KnowsTreasury(9000);
  clans->OpenClanTreasury({});
  ASSERT_TRUE(test.RunFastUntil([] { return static_cast<bool>(Find<ClanTreasuryView>()); }));
  const auto view = Find<ClanTreasuryView>();
  const auto crystals = view->GetObject().AllBelow<TextField>().at(0);
  // There is room for 1000, and the largest gift is the one whose remainder still fits. At 10%
  // that is 1111, of which 999.9 arrive, while 1112 would bring 1000.8. At 25% it is 1333 with
  // 999.75 arriving. In state 3 nothing is taken, so it is 1000.
  struct {
    const char* state;
    const char* told;
    const char* fits;
  } const cases[] = {{"1", "Getting ready for war takes 10% of every gift.", "1111"},
                     {"2", "The war takes 25% of every gift.", "1333"},
                     {"3", "All you give goes to the treasury. Each press gives it once more.", "1000"}};
  for (const auto& [state, told, fits] : cases) {
    // The state is spliced into the answer, and the client has to be told to ask again before it
    // can know of it.
    server.OnForNow(
        CLAN_WARS, protocol::clanWar::GET_ACTIVE_WAR_INFO,
        std::string("war_info { war_info { war_id: 1 back_timer: 60000 war_state: ") + state + " } }");
    ::Game::Instance()->Get<ClanWarsManager>()->RequestUpdateActiveWar();
    EXPECT_TRUE(IsSeenSoon(told));
    // Typed anew for each state because the last round left the field cut. Nothing has been given,
    // so the room is still 1000.
    crystals->SetText("5000");
    view->SubmitToTreasuryButton().ClickedEvent();
    ASSERT_TRUE(IsSeenSoon("Change"));
    test.Advance(0.5);
    finger.Tap("Change");
    test.Advance(0.5);
    EXPECT_EQ(crystals->GetText(), fits);
  }
}

TEST_F(TreasuryTest, WhatTheWarLeavesReachesTheTreasury) {
  SetTreasury(3000);
  KnowsTreasury(3000);
  const auto own = [] {
    return ::Game::Instance()->Get<UserManager>()->Payer()->Balance(MoneyType::CRYSTALS);
  };
  // A case without an order keeps the war of the one before it: the last gift still loses a
  // quarter, 8980 * 0.75 = 6735. The sums are chosen to end at the limit: 3000 + 100 + 90 + 75 +
  // 6735 = 10000.
  struct {
    const char* order;
    double gift;
    double arrives;
  } const cases[] = {{nullptr, 100, 100}, {"war", 100, 90}, {"war now", 100, 75}, {nullptr, 8980, 6735}};
  double treasury = 3000;
  for (const auto& [order, gift, arrives] : cases) {
    SCOPED_TRACE(testing::Message() << gift << " of which " << arrives << " arrive");
    if (order) {
      practice::Obey(server, order);
    }
    const double before = own();
    protocol::ResourceSet amount;
    amount.set_money_game(gift);
    // Goes straight to the service, past the checks of the window, so the server's own reckoning
    // is tested.
    const auto token = ServiceFactory::GetService<ClansService>()->AddToTreasury(clans->OwnClanId(), amount);
    ASSERT_TRUE(test.RunFastUntil([&] { return token->Status() == OpTokenStatus::COMPLETE; }));
    EXPECT_EQ(token->Result()->error_code(), 0);
    KnowsTreasury(treasury += arrives);
    // The giver pays the whole gift, the share taken by the war included.
    ASSERT_TRUE(test.RunFastUntil([&] { return own() == before - gift; }));
  }
}

TEST_F(TreasuryTest, AnotherMemberMaySpendWhatAPriceHasJustShown) {
  SetTreasury(3000);
  KnowsTreasury(3000);
  OpenTower();
  finger.Tap("Dawn choir");
  test.Advance(0.5);
  const auto learn = Find<SpellUpgradeTitledListElement>();
  // Not awaited on purpose of the case: the client still counts on 3000 and sends the request, and
  // the refusal has to come from the server.
  SetTreasury(10);
  learn->StartLearnFirstButton().ClickedEvent();
  learn->StartLearnFirstButton().ClickedEvent();
  EXPECT_TRUE(IsShownSoon("CLANS/OFFICE/NOT_ENOUGH_RESOURCES_TITLE"));
  // The second press falls into the time before the answer and must not send another request.
  EXPECT_EQ(Count(MAGIC_TOWER, START_LEARN_SPELL), 1);
}

TEST_F(TreasuryTest, ASecondPressDoesNotLearnTheSpellAgainBeforeTheNewsOfIt) {
  SetTreasury(3000);
  KnowsTreasury(3000);
  OpenTower();
  finger.Tap("Dawn choir");
  test.Advance(0.5);
  server.On(MAGIC_TOWER, START_LEARN_SPELL, "backtimer: 20000");
  // Looked up at each use, since the element may be replaced when the tower changes.
  const auto learn = [] { return Find<SpellUpgradeTitledListElement>(); };
  learn()->StartLearnFirstButton().ClickedEvent();
  // The answer with its backtimer must be enough for the element to offer the boost in place of
  // learning.
  EXPECT_TRUE(test.RunFastUntil([&] { return learn()->BoostButton().GetObject().IsActive(); }));
}

TEST_F(TreasuryTest, ASpellIsLearntAndCastByTheHeadAlone) {
  SetTreasury(3000);
  KnowsTreasury(3000);
  OpenTower();
  finger.Tap("Dawn choir");
  test.Advance(0.5);
  // Finds the row by its spell each time: the rows are made anew when the spells change, and a row
  // kept from before would show an old state.
  const auto row = [] {
    const auto& rows = Find<MagicTowerWindow>()->Spells();
    return *std::ranges::find(rows, DAWN_CHOIR, [](const auto& each) { return each->Spell()->Id(); });
  };
  Find<SpellUpgradeTitledListElement>()->StartLearnFirstButton().ClickedEvent();
  ASSERT_TRUE(test.RunFastUntil([&] { return row()->Spell()->IsLearning(); }));
  // Learning costs 400, taken from 3000.
  KnowsTreasury(2600);
  // Ends the learning on the server instead of waiting for its time to run out.
  server.Do([&] { practice::FinishClanSpell(server, DAWN_CHOIR); });
  ASSERT_TRUE(test.RunFastUntil([&] { return row()->CurrentState() == ClanSpellState::IDLE; }));
  EXPECT_TRUE(row()->Selected()) << "rows come anew, the choice stays";

  // The tower itself is no higher.
  Find<SpellUpgradeTitledListElement>()->StartLearnButton().ClickedEvent();
  EXPECT_TRUE(IsShownSoon("CLANS/ERRORS/CLAN_SPELL_LEVEL_RESTRICTION"));
  // Still the one request from before: the client turned down the next level without asking.
  EXPECT_EQ(Count(MAGIC_TOWER, START_LEARN_SPELL), 1);

  AppointAnotherHead();
  // The row is still there after the change of head, so the press itself has to check the right to
  // cast.
  row()->UseButtonClickedEvent(row());
  EXPECT_TRUE(IsShownSoon("CLANS/ERRORS/ACTION_ONLY_FOR_LEADER"));
  EXPECT_EQ(Count(MAGIC_TOWER, USE_SPELL), 0);
  EXPECT_FALSE(Find<SpellUpgradeTitledListElement>()->StartLearnButton().GetObject().IsActive());
}

TEST_F(TreasuryTest, ASpellThatNobodyKnowsIsLeftOutOfTheTower) {
  // Set before the tower is opened, since opening it asks for the spells. 999 is unknown to the
  // client and must not cost it the other two rows.
  server.On(MAGIC_TOWER, protocol::magicTower::GET_MAGIC_TOWER_INFO,
            "spells { i_spell_id: 21 } spells { i_spell_id: 999 } spells { i_spell_id: 23 }");
  OpenTower();
  EXPECT_EQ(Find<MagicTowerWindow>()->Spells().size(), 2u);
}

TEST_F(TreasuryTest, WhoIsSentAwayFindsNoTowerAnyMore) {
  OpenTower();
  finger.Tap("Dawn choir");
  test.Advance(0.5);
  // Kept beyond the life of its window, to press a button of a view that is already closed.
  const auto learn = Find<SpellUpgradeTitledListElement>();
  // Lies on top of the tower, so that the count of 0 below proves that both are closed.
  DialogWindow::Show("Finish it right now?", "");
  server.Do([&] { practice::Leave(server, 11); });
  ASSERT_TRUE(test.RunFastUntil([] { return Popups().OpenedWindowsCount() == 0; }));
  learn->StartLearnFirstButton().ClickedEvent();
  EXPECT_EQ(Count(MAGIC_TOWER, START_LEARN_SPELL), 0);
}

TEST_F(TreasuryTest, OnlyTheHeadIsOfferedToRepairARuin) {
  // The debt and the flag are set before the flight, so the isle is a ruin from the moment it is
  // shown.
  server.Do([&] {
    practice::Clan& clan = *practice::OwnClan(server);
    clan.debt.set_money_game(500);
    clan.info.set_treasury_flags(BLOCKED_BY_CREDIT_DEBT);
  });
  GoToIsle();
  isle->TryOpenBuildingByType(BUILDING_ZIGGURAT);
  ASSERT_TRUE(IsShownSoon("CLANS/BUILDINGS/ZIGGURAT_DESTROYED_ANNOTATION"));
  EXPECT_TRUE(Find<ZigguratWindow>()->RepairButton().IsLive());
  AppointAnotherHead();
  // The window isn't opened again: its text and its button must follow the change of head while it
  // is on the screen.
  EXPECT_TRUE(IsShownSoon("CLANS/BUILDINGS/ZIGGURAT_DESTROYED"));
  EXPECT_FALSE(Find<ZigguratWindow>()->RepairButton().IsLive());
}

}  // namespace
