/*
 * Checks combat rewards, clan ratings, colossus treasuries, calls to combat and clan equipment,
 * and what happens to windows when the player leaves the clan. The rewards test needs nothing but
 * tables made by hand; the others run in a started game with a logged-in user. They act through a
 * controller, a finger on the screen or a message pushed by the server, then let time run until a
 * condition holds. Results are read from the model, from texts on the screen, from the log or from
 * the number of requests the server has received.
 */
#include <algorithm>

#include "competition/season/ClanEquipment.h"
#include "competition/season/ColossusCombatRewards.h"
#include "competition/season/ColossusTreasury.h"
#include "competition/season/SeasonRatingsViews.h"
#include "competition/vortex/VortexCombat.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "engine/testing/Finger.h"
#include "practice/clans/Clan.h"
#include "practice/server/Console.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/combat/CombatManager.h"
#include "session/managers/ClansManager.h"
#include "session/managers/WorldAxisManager.h"
#include "session/season/WorldAxisController.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/PopupController.h"

using namespace protocol::colossus;
using protocol::consts::COLOSSUS;
using protocol::consts::PARTY_COMBAT;

namespace {

/// Lumi, whose clan holds the first colossus.
struct SeasonColossus : WholeGame {
  // A failed login ends SetUp at the assertion, and GoogleTest then skips the test body, so no
  // test meets the two references while they are unset.
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    user = ::Game::Instance()->Get<UserManager>()->User();
    season = ::Game::Instance()->Get<WorldAxisManager>();
  }
  static bool IsRead(const char* text) { return static_cast<bool>(Finger::FindText(text)); }

  Ref<UserData> user;
  Ref<WorldAxisManager> season;
};

TEST(ColossusCombatRewards, AddWhatTheTaxLeavesOfTheTakeOff) {
  const auto tables = std::make_shared<protocol::dic::Dictionaries>();
  // Adds one named parameter to the tables. Lists are written as text too, and their fifth number
  // is the one read back below as colossus fragments.
  const auto add = [&](const char* name, const char* value) {
    auto& row = *tables->add_parameters();
    row.set_name(name);
    row.set_value(value);
  };
  add("colossus_scores", "[]");
  add("combat_win_reward", "[0,0,0,0,10]");
  add("combat_win_takeoff", "[0,0,0,0,7]");
  add("combat_win_takeoff_tax", "0.5");
  const ColossusCombatRewards rewards(tables);
  // Half of the take-off of 7 is 3.5; with the reward of 10 that makes 13.5, which ends up as 14.
  EXPECT_EQ(rewards.GetResources().colossus_fragments(), 14) << "halves go to the even neighbour";
  // The take-off itself is given in full, without the tax.
  EXPECT_EQ(rewards.CombatWinTakeOff().colossus_fragments(), 7);
  // An empty list of scores counts as 0 instead of failing.
  EXPECT_EQ(rewards.ColossusScore(), 0);
}

TEST_F(SeasonColossus, WhoStandsBehindTheLastShownPlaceLeavesTheList) {
  const auto model = Make<RatingsModel>(user);
  // Fills the model with 101 clans in order of place and puts the user's clan at the given one.
  // The others get ids from 5001 on, so that they can be told apart from it.
  const auto fill = [&](int ownPlace) {
    const auto answer = std::make_shared<ProtoGetSeasonRatingAns>();
    for (int place = 1; place <= 101; ++place) {
      auto& clan = *answer->add_rating();
      clan.mutable_clan_info()->set_clan_id(place == ownPlace ? user->ClanId() : 5000u + place);
      // Whole-number division gives neighbours equal scores: places 100 and 101 both have 950.
      // Only the order of the answer tells them apart.
      clan.add_scores(1000 - place / 2);
    }
    model->PopulateClanRatings(answer);
  };
  // At place 100 the own clan is still within the shown places, and all 101 rows stay.
  fill(100);
  EXPECT_EQ(model->Clans().Rows.size(), 101u);
  EXPECT_EQ(model->Clans().Own->PlaceText, "100");
  EXPECT_EQ(model->Clans().Own->Scores, (std::vector<int64_t>{950, 0})) << "nobody has told the second";
  // One place further back its row is taken out, which leaves 100, but the separate own entry
  // stays and reads "100+".
  fill(101);
  EXPECT_EQ(model->Clans().Rows.size(), 100u);
  EXPECT_EQ(model->Clans().Own->PlaceText, "100+");
}

TEST_F(SeasonColossus, AThirdPressOnAColumnBringsBackTheOldOrder) {
  season->ShowWorldAxisWindow();
  ASSERT_TRUE(test.RunUntil([] { return IsRead("Heroes"); }));
  Finger finger{test};
  finger.Tap("Clans");
  // Reads the place of the first row on the screen, or 0 as long as there are no rows, so it can
  // also be used to wait for the list.
  const auto firstPlace = [] {
    const auto rows = World::Get().Root().AllBelow<ClanSeasonRatingsListElement>();
    return rows.empty() ? 0 : rows.front()->Args()->Place;
  };
  ASSERT_TRUE(test.RunUntil([&] { return firstPlace() == 1; }));
  // The first press on a column sorts it from the lowest value up, which brings place 60 to the
  // top.
  finger.Tap("Points");
  EXPECT_EQ(firstPlace(), 60);
  // Another column begins with its own first press, whatever was pressed on the one before.
  finger.Tap("Victories");
  const int fewest = firstPlace();
  EXPECT_NE(fewest, 60);
  finger.Tap("Victories");
  EXPECT_NE(firstPlace(), fewest);
  // The third press leads back to the order by place, not to the sorting by points that was active
  // before this column.
  finger.Tap("Victories");
  EXPECT_EQ(firstPlace(), 1);
}

TEST_F(SeasonColossus, OnlyAHolderBuysAndOnlyWhatIsLeft) {
  // Runs a treasury controller for the colossus at this index and waits until its options have
  // arrived. The caller has to end the controller.
  const auto open = [&](size_t colossus) {
    const auto controller =
        Make<ColossusTreasuryController>(Make<ColossusTreasuryModel>(Make<ColossusInfoModel>(
                                             season->Model(), season->Model()->ColossusBattles[colossus])),
                                         Make<ColossusTreasuryEvents>());
    controller->Run();
    controller->GetTreasuryOptions();
    EXPECT_TRUE(test.RunUntil([&] { return !controller->Model()->GetOptions().empty(); }));
    return controller;
  };
  const auto foreign = open(2);
  // The clan doesn't hold this colossus, so the purchase is answered with a message.
  foreign->BuyTreasuryOption(foreign->Model()->GetOptions()[0]);
  EXPECT_TRUE(IsRead("Only the clan that holds this colossus can buy here, and it needs a golem."));
  foreign->End();
  IApp::Instance().PopupController().CloseAllForce();

  const auto own = open(0);
  const auto single = own->Model()->GetOptions()[2];
  ASSERT_EQ(single->Count(), 1u);
  own->BuyTreasuryOption(single);
  // No time passes between the two calls, so the second one comes while the first purchase is
  // still waiting for its answer.
  own->BuyTreasuryOption(single);
  // The option held here is the one that changes: the answer lowers its count from 1 to 0 in
  // place.
  ASSERT_TRUE(test.RunUntil([&] { return single->Count() == 0; }));
  EXPECT_EQ(Count(COLOSSUS, BUY_TREASURY_ITEM), 1) << "two quick presses buy once";
  own->BuyTreasuryOption(single);
  EXPECT_TRUE(IsRead("This is sold out. Choose something else."));
  own->End();
}

TEST_F(SeasonColossus, ACallToAColossusIsFollowedOnceAndNoOtherCall) {
  // Counts the log entries about the call. A rise shows that the client has received it, even if
  // it does nothing more.
  const auto heard = [&] {
    return std::ranges::count_if(
        test.log, [](const auto& entry) { return entry.text.find("JumpToCombat") != std::string::npos; });
  };
  const auto call = [&](protocol::combat::CombatTypes kind) {
    const auto before = heard();
    protocol::combat::ProtoJumpToCombatEvt news;
    news.set_combat_type(kind);
    server.Push(PARTY_COMBAT, protocol::combat::JUMP_TO_COMBAT, news);
    EXPECT_TRUE(test.RunUntil([&] { return heard() > before; }));
    // Gives a join request time to go out, so that an unchanged count really means that none was
    // sent.
    test.Advance(0.5);
  };
  const auto asked = [&] { return Count(PARTY_COMBAT, protocol::combat::PUT_JOIN_REQUEST); };
  // This PARTY_COMBAT is a kind of combat. The name without its namespace, as used in the counter
  // above, is the service.
  call(protocol::combat::PARTY_COMBAT);
  EXPECT_EQ(asked(), 0);
  // She has no seat, so the server refuses: that isn't repeated.
  call(protocol::combat::COLOSSUS_COMBAT);
  ASSERT_TRUE(test.RunUntil([&] { return asked() == 1; }));
  // The refused combat has to be gone before the next second can show whether the client tries
  // again.
  ASSERT_TRUE(test.RunUntil([] { return !::Game::Instance()->Get<CombatManager>()->CurrentCombat(); }));
  test.Advance(1);
  EXPECT_EQ(asked(), 1);

  // Another fight has to end by itself, and isn't followed by this one.
  ASSERT_TRUE(VortexCombat::TryRunNew(::Game::Instance()));
  // The second request belongs to the vortex itself. It has to be out before the call arrives, or
  // the two couldn't be told apart.
  ASSERT_TRUE(test.RunUntil([&] { return asked() == 2; }));
  call(protocol::combat::COLOSSUS_COMBAT);
  ::Game::Instance()->Get<CombatManager>()->CurrentCombat()->Leave();
  // After the vortex was left, the call that came during it must not be taken up late.
  test.Advance(1);
  EXPECT_EQ(asked(), 2) << "the vortex, and nothing else";
}

/// All windows hear of it, also those that the first of them has closed.
TEST_F(SeasonColossus, WhoIsSentAwayLosesSquadAndWindows) {
  season->ShowColossusInfoWindow(season->Model()->ColossusBattles.at(0));
  season->ShowClanEquipmentWindow(0);
  const auto clans = ::Game::Instance()->Get<ClansManager>();
  clans->ShowClanInfoWindow(clans->OwnClanId(), ClansManager::Tab::SQUAD);
  test.Advance(0.3);
  // Selected by hand, so that there is a party that leaving the clan has to clear.
  season->Model()->SelectedParty = DictExt::GetPartyInfoDic(season->Model()->Dict(), 1);
  ASSERT_TRUE(season->Model()->SelectedParty);
  server.Do([&] { practice::Leave(server, 11); });
  EXPECT_TRUE(test.RunUntil([] { return IApp::Instance().PopupController().OpenedWindowsCount() == 0; }));
  EXPECT_FALSE(season->Model()->SelectedParty);
  // An exception thrown while the windows close would not stop the test by itself, so the log is
  // searched for one.
  for (const auto& [kind, text, stack] : test.log) {
    EXPECT_NE(kind, Log::Kind::EXCEPTION) << text;
  }
}

TEST_F(SeasonColossus, WhoHasLeftTheClanStaysOutOfItsEquipment) {
  const auto controller = Make<ClanEquipmentController>(
      Make<ClanEquipmentModel>(user, Ref<UserData>(), season->Model()), Make<ClanEquipmentEvents>());
  // A reference to the model's own list, so the lookups below see each change to it.
  const auto& owners = controller->Model()->DollOwners();
  // Gives the owner with this user id or null. The plain pointer doesn't keep the owner alive once
  // the list is built anew.
  const auto find = [&](uint64_t id) {
    const auto found =
        std::ranges::find(owners, id, [](const auto& owner) { return owner->UserData->UserId(); });
    return found == owners.end() ? nullptr : found->Get();
  };
  controller->Run();
  ASSERT_TRUE(test.RunUntil([&] { return !owners.empty(); }));
  constexpr uint64_t MATE = 13;
  ASSERT_TRUE(find(MATE));
  EXPECT_EQ(find(MATE)->AllArtifacts().size(), 1u);
  EXPECT_EQ(find(user->UserId())->AllArtifacts().size(), 2u);

  // Only what this doll wears is taken off.
  controller->TakeOffArtifacts(user->UserId(), {practice::DOLLS + 2});
  controller->Model()->RemoveUser(MATE);
  // With the connection cut, the client has to recover and build its list again.
  server.Cut();
  // Held, so that its successor can't lie in the same place.
  const auto before = find(user->UserId());
  const Ref<Object> alive(before);
  // Another object under the same user id shows that the list was rebuilt and not merely left as
  // it was.
  ASSERT_TRUE(test.RunFastUntil([&] { return find(user->UserId()) && find(user->UserId()) != before; }));
  // The mate was removed before the cut and must not return with the new list.
  EXPECT_FALSE(find(MATE));
  EXPECT_EQ(find(user->UserId())->AllArtifacts().size(), 2u);
  controller->End();
}

}  // namespace
