/*
 * Plays the manufacture assistant through the whole game against the practice server, mostly by
 * comparing two accounts of the player's things. Seen() lists what the client's models hold,
 * True() what the server holds, both as the same kind of text, so that a lost, doubled or
 * misplaced item shows as a difference. The tests disturb the talk between the two sides: they cut
 * the line, send outdated news, let the account run out or take an item away. Since the client
 * catches up only after a while, they wait for a state with Soon() before they check the details.
 */
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "items/assistants/Assistants.h"
#include "items/assistants/ManufactureAssistController.h"
#include "practice/items/Items.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

using practice::Items;
using practice::Place;
using protocol::consts::CRAFT;
using protocol::main::MANUFACTURE;

namespace {

constexpr uint32_t CHEST = 52;
constexpr uint32_t WORKSHOP = 3;

/// The player has five chests in one pile and, unless a test ends it, the account.
class AssistantTest : public WholeGame {
 protected:
  // The helper and the inventory are fetched only once the player is in the game. The hour of
  // account is far longer than the tests need; one that wants it to end calls Pay again with less.
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    inventory = ::Game::Instance()->Get<InventoryManager>();
    helper = Assistants::Manufacture();
    ASSERT_TRUE(helper);
    Pay(std::chrono::hours(1));
  }

  /// From now on he has the account for so long.
  void Pay(std::chrono::milliseconds time) {
    server.Do([&] {
      // The server's end of the account comes from its own timer. The timer's action is empty, as
      // only the moment it stands for is needed here.
      auto& account = server.Remembered<practice::Accounts>().byType[WORKSHOP];
      account.id = WORKSHOP;
      account.end = server.After(time, [] {});
    });
    // The client gets the same account directly, with the time in milliseconds, so both sides
    // agree without waiting for news from the server.
    google::protobuf::RepeatedPtrField<protocol::AccountInfo> accounts;
    accounts.Add()->set_account_type(WORKSHOP);
    accounts[0].set_account_id(WORKSHOP);
    accounts[0].set_back_timer(time.count());
    ::Game::Instance()->Get<UserManager>()->User()->Accounts()->SetAccounts(accounts);
  }

  // Lets time fly until the condition holds and tells whether it did. Where a new connection has
  // to be made, RunUntil is used in its place.
  bool Soon(const std::function<bool()>& condition) { return test.RunFastUntil(condition); }
  ManufactureAssistModel& Model() const { return *helper->Model(); }
  // Looks the pile up anew at each call and gives an empty reference when the bag has none, which
  // the tests use to see that it has left or come back.
  Ref<ArtifactData> Chests() const {
    const auto& items = inventory->Model()->Artifacts();
    const auto found = std::ranges::find(items, CHEST, &ArtifactData::ArtikulId);
    return found == items.end() ? Ref<ArtifactData>() : *found;
  }

  /// All that the player has, by where he sees it: "bag", "anvil" or "rewards".
  using Things = std::multiset<std::string>;
  // Five pieces of item 17 in the bag become "bag 17 x5". Both sides must use this one format, or
  // equal things would compare as different.
  static std::string Describe(const char* where, uint64_t id, int count) {
    return where + std::string(" ") + std::to_string(id) + " x" + std::to_string(count);
  }
  // A multiset, so that an item shown twice in the same place counts twice. One that stands in two
  // places at once gives two entries and is noticed as well.
  Things Seen() const {
    Things things;
    const auto add = [&](const char* where, const ArtifactData& item) {
      things.insert(Describe(where, item.ArtifactId(), item.CurrentDurability()));
    };
    for (const auto& item : inventory->Model()->Artifacts()) {
      add("bag", *item);
    }
    if (Model().CurrentDismantledArtifact()) {
      add("anvil", *Model().CurrentDismantledArtifact());
    }
    for (const auto& item : Model().Drop()) {
      add("rewards", *item);
    }
    return things;
  }
  // The server's things are read inside Do, which must have finished before the result is
  // returned, as the work fills a local variable by reference.
  Things True() {
    Things things;
    const auto add = [&](const char* where, const std::vector<const practice::Item*>& items) {
      for (const auto* item : items) {
        // The cast gives a whole number, as on the client's side, so that the texts can be equal.
        things.insert(Describe(where, item->info.art_id(), static_cast<int>(item->Durability())));
      }
    };
    server.Do([&] {
      const auto& items = server.Remembered<Items>();
      add("bag", items.All(Place::SLOT));
      add("anvil", items.All(Place::ASSISTANT));
      add("rewards", items.InDrop(MANUFACTURE));
    });
    return things;
  }

  Ref<InventoryManager> inventory;
  Ref<ManufactureAssistController> helper;
};

// Walks one pile through the whole course and breaks the line at every step. After each break both
// sides must agree again, whether or not the server had carried out the command.
TEST_F(AssistantTest, ALostLineLosesNothing) {
  struct Step {
    const char* what;
    std::function<void()> take;
    int module;
    int command;
    /// If not, the server never hears of it, and the player may try again.
    bool isAnswerLost;
  };
  // Calls Chests() when the step is taken, not when the table is built, since the pile may be
  // another object by then.
  const auto put = [&] { EXPECT_TRUE(helper->TryPut(Chests())); };
  const auto takeAll = [&] { helper->TakeAll(); };
  using namespace protocol::craft;
  // The order matters, as each step starts from what the former left. A command that was never
  // heard changes nothing, so putting in is simply tried again, and the first taking back leaves
  // the pile in place for the dismantling.
  const Step steps[] = {
      {"put in, never heard", put, CRAFT, MANUFACTURE_PUT_ARTIFACT, false},
      {"put in", put, CRAFT, MANUFACTURE_PUT_ARTIFACT, true},
      {"taken back, never heard", [&] { helper->Take(); }, CRAFT, MANUFACTURE_TAKE_ARTIFACT, false},
      {"begun", [&] { helper->Dismantle(2); }, CRAFT, MANUFACTURE_DISMANTLE, true},
      {"rewards taken", takeAll, protocol::consts::MAIN, protocol::main::TAKE_ALL_DROP, true},
      {"taken back", [&] { helper->Take(); }, CRAFT, MANUFACTURE_TAKE_ARTIFACT, true},
  };
  for (const Step& step : steps) {
    SCOPED_TRACE(step.what);
    // There is nothing to take until the two pieces are done, so this step waits for the end of
    // the work first.
    if (step.command == protocol::main::TAKE_ALL_DROP) {
      ASSERT_TRUE(Soon([&] { return Model().IsFinish(); }));
    }
    // Counted before the step, so that the wait below ends with this step's command and not with
    // an earlier one of the same kind.
    const int before = Count(step.module, step.command);
    // The server must hold commands before the step is taken; otherwise its answer could be back
    // before the line is cut.
    server.SetFaults({.isHolding = true});
    step.take();
    ASSERT_TRUE(Soon([&] { return Count(step.module, step.command) > before; }));
    // The cut comes first: when the held command is then released, the server carries it out but
    // its answer has no line to travel on. Without the release the command stays undone.
    server.Do([&] {
      server.Cut();
      if (step.isAnswerLost) {
        server.Release();
      }
    });
    server.SetFaults({});
    // The client asks for the assistant's state after it has connected again. A question beyond
    // this count shows that it is back.
    const int known = Count(CRAFT, MANUFACTURE_GET_INFO);
    // With time that flies the new line would seem too slow.
    ASSERT_TRUE(test.RunUntil([&] { return Count(CRAFT, MANUFACTURE_GET_INFO) > known; }));
    EXPECT_TRUE(Soon([&] { return Seen() == True(); }))
        << testing::PrintToString(Seen()) << " in place of " << testing::PrintToString(True());
  }
  EXPECT_TRUE(Model().Drop().empty());
  ASSERT_TRUE(Chests());
  // Five chests less the two dismantled.
  EXPECT_EQ(Chests()->CurrentDurability(), 3);
}

TEST_F(AssistantTest, WhatWasToldBeforeAnAnswerMayBeOlder) {
  ASSERT_TRUE(helper->TryPut(Chests()));
  ASSERT_TRUE(Soon([&] { return Seen() == True(); }));
  // The news of a moment ago leave together with the answer, in front of it.
  server.Do([&] {
    // This handler stands in for the server's own, so nothing is really dismantled there. The
    // client hears FINISHED from the push and then ACTIVE from the answer, and neither is what the
    // server holds.
    server.On(CRAFT, protocol::craft::MANUFACTURE_DISMANTLE,
              [](practice::GameServer& game, const protocol::craft::ProtoManufactureDismantleCmd&,
                 protocol::craft::ProtoManufactureDismantleAns& answer) {
                game.Push(CRAFT, protocol::craft::MANUFACTURE_DISMANTLE_PROGRESS,
                          "status { state: FINISHED }");
                answer.mutable_status()->set_state(protocol::AssistantStatus::ACTIVE);
              });
  });
  helper->Dismantle(0);
  const int before = Count(CRAFT, protocol::craft::MANUFACTURE_GET_INFO);
  // Contradicting reports have to make the client ask for the state itself. That answer comes from
  // the server's untouched items, hence idle below.
  ASSERT_TRUE(Soon([&] { return Count(CRAFT, protocol::craft::MANUFACTURE_GET_INFO) > before; }));
  EXPECT_TRUE(Soon([&] { return Model().IsIdle(); })) << "as the server tells when it is asked";
  EXPECT_EQ(Seen(), True());
}

TEST_F(AssistantTest, OldNewsOfRewardsTakeNothingOutOfTheBag) {
  const auto chests = Chests();
  // The news names a pile that lies in the bag as a reward and as the thing on the anvil, both at
  // once.
  protocol::craft::ProtoManufactureGetInfoAns news;
  *news.add_reward_slots() = *chests->ArtifactInfo();
  *news.add_dismantle_slots() = *chests->ArtifactInfo();
  news.mutable_status()->set_state(protocol::AssistantStatus::FINISHED);
  server.Do([&] { server.Push(CRAFT, protocol::craft::MANUFACTURE_DISMANTLE_PROGRESS, news); });
  // The new state proves that the news has arrived. Without this wait the checks below could pass
  // before anything had happened.
  ASSERT_TRUE(Soon([&] { return Model().IsFinish(); }));
  EXPECT_EQ(Seen(), True());
  // The pile's own record must not have been marked as lying elsewhere either.
  EXPECT_EQ(chests->SlotType, InventorySlotType::USER);
}

TEST_F(AssistantTest, StopsWithTheAccountAndGivesBackWhatHeHas) {
  ASSERT_TRUE(helper->TryPut(Chests()));
  // Replaces the hour from SetUp on both sides, after the pile is in and before the work begins,
  // so that the account ends in the midst of it.
  Pay(std::chrono::seconds(25));
  helper->Dismantle(0);
  ASSERT_TRUE(Soon([&] { return Model().IsActive(); }));
  ASSERT_TRUE(Soon([&] { return Model().IsPause(); })) << "two of five are done";
  EXPECT_TRUE(Soon([&] { return !Model().Account(); }));
  EXPECT_EQ(Model().CheckStartDisassembleCommon(),
            ManufactureAssistModel::StartFailDisassembleReasons::ACCOUNT_EXPIRED);
  // Both still work without an account: first the rewards of the finished part, then the rest of
  // the pile. Three of the five chests come back.
  helper->TakeAll();
  helper->Take();
  EXPECT_TRUE(Soon([&] { return Chests() && Model().Drop().empty(); }));
  EXPECT_EQ(Chests()->CurrentDurability(), 3);
  EXPECT_EQ(Seen(), True());
}

TEST_F(AssistantTest, AnItemThatHasLeftStaysAway) {
  // Keeps the old object on purpose. After the server has removed the item, Chests() finds
  // nothing, but a menu opened earlier would still hold this reference, and TryPut has to refuse
  // it.
  const auto chests = Chests();
  server.Do([&] { server.Remembered<Items>().Take(chests->ArtifactId()); });
  ASSERT_TRUE(Soon([&] { return !Chests(); }));
  EXPECT_FALSE(helper->TryPut(chests)) << "its menu was open";
  EXPECT_EQ(Model().CurrentDismantledArtifact(), nullptr);
}

}  // namespace
