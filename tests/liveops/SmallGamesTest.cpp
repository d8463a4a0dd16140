/*
 * Tests the slot machines: how many spins the button offers, where a result and the prizes go, and
 * which combinations win at a level. Wheels plays a whole game, in which the tests change the
 * model directly or hold back the server's answers to catch the moment between a spin and its
 * result. The model test needs no server and fills a SmallGamesModel from given rows.
 */
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "liveops/smallgames/SmallGames.h"
#include "liveops/smallgames/SmallGamesWindow.h"
#include "practice/items/Items.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicSmallGames.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSmallGames.pb.h"
#include "session/managers/ArtifactDropManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/session/WholeGame.h"

using namespace protocol::consts;
using protocol::small_games::DIAMOND_MACHINE;
using protocol::small_games::LAUNCH_WHEELS_DIAMOND;
using protocol::small_games::ONYX_MACHINE;
using protocol::small_games::ProtoRegisterVisitAns;

namespace {

class Wheels : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    games = As<SmallGames>(::Game::Find<SmallGamesManager>());
    // Three free spins for each of the two machines. Tests that count them rely on this start.
    ASSERT_TRUE(test.RunUntil([&] { return games->Model()->TotalFreeAttempts() == 6; }));
  }

  Ref<SmallGamesWindow> Open(protocol::small_games::SlotMachineType type = DIAMOND_MACHINE) {
    games->ShowSmallGamesWindow(type);
    test.Advance(0.5);
    return IApp::Instance().PopupController().GetLastWindow<SmallGamesWindow>();
  }
  // Looks the button up in the window that is open now, so Open() must come first, and the
  // reference lasts no longer than that window.
  SpinButtonView& Button() {
    return IApp::Instance().PopupController().GetLastWindow<SmallGamesWindow>()->SpinButtonView();
  }

  Ref<SmallGames> games;
  Finger finger{test};
};

TEST_F(Wheels, BuyAsManySpinsAsTheMachineAllows) {
  // Free spins would set the number on the button themselves, so they are taken away before the
  // window opens, and the next one is put off by the timer.
  games->Model()->Machine(DIAMOND_MACHINE).FreeAttempts = 0;
  games->Model()->Machine(DIAMOND_MACHINE).FreeSpinBacktime->SetBacktime(60);
  Open();
  const auto rows = GivenDicts::Read(
      "slot_machine { step_ranges { lower_bound: 1 upper_bound: 10 step: 1 }"
      " step_ranges { lower_bound: 10 upper_bound: 100 step: 10 } }");
  // The button's number before one press, the label that is pressed, and the number after it. The
  // label is compared with the text on the button, so the minus must be the same character and not
  // a hyphen.
  struct Case {
    uint32_t before;
    const char* button;
    uint32_t after;
  };
  // Where two ranges meet, the first one counts.
  const Case cases[] = {{9, "+", 10},  {10, "+", 11}, {20, "+", 30}, {100, "+", 100},
                        {20, "−", 10}, {5, "−", 4},   {1, "−", 1},   {150, "−", 90}};
  // The number stays within 1 and 100, the ends of the ranges. 150 is first brought down to 100
  // and then loses a step of 10, which gives 90. At 10 both ranges fit, and the first one's step
  // of 1 leads to 11.
  for (const Case& each : cases) {
    // The third press asks for a number.
    const auto button = CopyOf(Ref<SpinButtonView>(&Button()), &Button().GetObject());
    button->Init(PartOf(rows, rows->slot_machine(0)));
    button->SetAttemptsCount(each.before);
    for (const auto& part : button->GetObject().AllBelow<::Button>()) {
      if (part->GetObject().GetBelow<Text>()->GetText() == each.button) {
        part->Click();
      }
    }
    EXPECT_EQ(button->AttemptsCount(), each.after) << each.before << each.button;
    // The copy goes before the next case makes its own.
    button->GetObject().Destroy();
  }
}

/// More free spins than the machine sells at once are shown as its most, and don't set themselves for ever.
TEST_F(Wheels, ShowMoreFreeSpinsThanTheyHaveNumbersFor) {
  // Set before the window opens, because the button takes its number from the model then.
  games->Model()->Machine(DIAMOND_MACHINE).FreeAttempts = 12;
  Open();
  EXPECT_EQ(Button().AttemptsCount(), 10u);
}

TEST_F(Wheels, GiveTheResultToTheMachineThatWasSpun) {
  Open();
  server.SetFaults({.isHolding = true});
  finger.Tap(Button().SpinButton());
  // The spin must be on its way before the player changes machines, or it wouldn't be clear which
  // one was spun.
  ASSERT_TRUE(test.RunUntil([&] { return Count(SMALL_GAME, LAUNCH_WHEELS_DIAMOND) == 1; }));
  finger.Tap("Onyxes");
  test.Advance(0.5);
  EXPECT_FALSE(Button().SpinButton().IsInteractable()) << "one spin at a time";
  server.Release();
  EXPECT_TRUE(test.RunUntil([&] { return Button().SpinButton().IsInteractable(); }));
  // The spin took one of the three from the machine it began on, though the other one is on view.
  EXPECT_EQ(games->Model()->Machine(DIAMOND_MACHINE).FreeAttempts, 2u);
  EXPECT_EQ(games->Model()->Machine(ONYX_MACHINE).FreeAttempts, 3u);
}

TEST_F(Wheels, KeepTheirPrizesApartFromOtherLoot) {
  server.Do([&] {
    auto& items = server.Remembered<practice::Items>();
    items.Give(21, 1, {practice::Place::DROP, protocol::main::EVENT_DROP});
    items.Give(51, 2, {practice::Place::DROP, protocol::main::SLOT_MACHINE});
  });
  const auto drops = ::Game::Find<ArtifactDropManager>()->Controller();
  drops->RequestGetLastDrop(protocol::main::EVENT_DROP);
  ASSERT_TRUE(test.RunUntil([&] { return !drops->GetDrop(protocol::main::EVENT_DROP).empty(); }));
  // The event's loot has arrived by now, and none of it may be among the wheels' prizes.
  EXPECT_TRUE(games->Model()->ArtifactsWithSortOrders.empty());
  games->Controller()->RequestLastDrop();
  // A reference to the model's own list, so the wait below sees it fill.
  const auto& stored = games->Model()->ArtifactsWithSortOrders;
  ASSERT_TRUE(test.RunUntil([&] { return stored.size() == 1; }));
  EXPECT_EQ(stored[0].Artifact->ArtikulId(), 51u);
}

/// A new level adds its rows. A later row of the same number takes the earlier one's place.
TEST(SmallGamesModel, KnowsWhatWinsAtThePlayersLevel) {
  TestEngine test;
  // Combination 1 comes twice, and only the later row has slot_1. Number 2 begins at level 13,
  // while number 3 ends at level 12.
  const auto dicts = Make<GivenDicts>(
      "slot_machine_combinations { machine_id: ONYX_MACHINE combination_id: 1 max_level: 12 }"
      "slot_machine_combinations { machine_id: ONYX_MACHINE combination_id: 2 min_level: 13 max_level: 13 }"
      "slot_machine_combinations { machine_id: ONYX_MACHINE combination_id: 3 min_level: 12 max_level: 12 }"
      "slot_machine_combinations { machine_id: ONYX_MACHINE combination_id: 1 max_level: 99 slot_1: 6 }");
  const auto game = SmallGame::Run();
  game->Add<IDictProvider>(dicts);
  const auto info = std::make_shared<protocol::UserInfo>();
  info->set_level(12);
  const auto user = UserData::Create(info, *dicts);
  SmallGamesModel model(game, user);
  // Raises the same model to a level and lists its combinations as number/slot_1. What earlier
  // calls have added stays, so the order of the calls matters.
  const auto rowsAt = [&](uint32_t level) {
    user->SetLevel(level);
    model.PopulateModel(std::make_shared<ProtoRegisterVisitAns>());
    std::string rows;
    for (const auto& row : model.Machine(ONYX_MACHINE).WinCombinations) {
      rows += std::to_string(row->combination_id()) + "/" + std::to_string(row->slot_1()) + " ";
    }
    return rows;
  };
  // The later row for 1 stands where the earlier one stood, ahead of 3. A slot that isn't given
  // reads as 0.
  EXPECT_EQ(rowsAt(12), "1/6 3/0 ");
  // Number 3 was added at level 12 and stays, though its own range is over; 2 comes behind it.
  EXPECT_EQ(rowsAt(13), "1/6 3/0 2/0 ");
  ::Game::SetInstance({});
}

}  // namespace
