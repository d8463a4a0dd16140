/*
 * Drives an inventory controller whose questions to the player and requests to the server stay
 * open until a test completes them, so that a second press, news or a refusal can fall between the
 * start of a move and its end. ToChest starts one move and steps a frame. With a free chest slot
 * the move goes on to SendMove and waits on `answers`; with a full chest it first waits in
 * `questions`, and a yes leads through BuySlots to SendMove. Slots 57 and 58 lie in the bag and
 * hold the sword and the axe, 67 and 68 are the chest's and start empty.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "tests/items/GivenInventory.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A player who thinks about each question until the test answers for him.
class OwnMiddleware final : public InventoryActionsMiddlewareBase {
 public:
  using InventoryActionsMiddlewareBase::InventoryActionsMiddlewareBase;

  // One entry for each question asked, in order, so its size tells how often the player was
  // bothered and its index picks the question to answer.
  std::vector<Ref<CompletionSource<bool>>> questions;
  int paid = 0;

 private:
  Task<bool> OfferSlots(int32_t) override {
    // The copy of the Ref keeps this question alive across the wait, even if a later one makes the
    // vector reallocate.
    const auto question = questions.emplace_back(Make<CompletionSource<bool>>());
    const bool isWanted = co_await question->Result();
    co_return isWanted;
  }
  Task<bool> BuySlots(int32_t need) override {
    paid += need;
    // The purchase shows in the model before the move goes on: with 68 as the highest slot and a
    // need of 1, slot 69 is opened empty.
    Model()->ParseSlotChanges({{Model()->HighestSlot() + need, {}, {}}});
    co_return true;
  }
};

/// A server that answers when the test says so.
class OwnController final : public InventoryBaseController {
 public:
  using InventoryBaseController::InventoryBaseController;

  std::vector<std::pair<int32_t, int32_t>> moves;
  // Shared by all moves, so one Complete answers each move that is waiting, and a later move finds
  // it already completed.
  Ref<CompletionSource<bool>> answers = Make<CompletionSource<bool>>();

 private:
  Task<std::optional<SlotChanges>> SendMove(int32_t from, int32_t to) override {
    moves.emplace_back(from, to);
    const bool isAnswered = co_await answers->Result();
    if (!isAnswered) {
      co_return std::nullopt;
    }
    // Read only after the wait, so the answer names what lies in the slot at that time. The source
    // slot must still hold an item, as the pointer is used unchecked.
    const auto moved = Model()->GetArtifactBySlotId(from);
    co_return SlotChanges{{from, {}, {}}, {to, moved->ArtifactInfo(), {}}};
  }
  Task<std::optional<SlotChanges>> SendSell(int32_t) override { co_return std::nullopt; }
  Task<std::optional<SlotChanges>> SendBuySlots(uint32_t) override { co_return std::nullopt; }
  Task<std::optional<Infos>> SendRepair(std::vector<uint32_t>) override { co_return std::nullopt; }
  Task<std::optional<Infos>> SendReforge(int32_t) override { co_return std::nullopt; }
};

/// Two things in the bag; a chest with two slots.
struct InventoryRulesTest : testing::Test {
  InventoryRulesTest() {
    controller->Run();
    inventory.model->ParseSlotChanges({inventory.Change(67, 0), inventory.Change(68, 0)});
  }
  // Ends the controller while the model, the middleware and the engine still exist, since members
  // are destroyed after this body.
  ~InventoryRulesTest() override { controller->End(); }

  void FillChest() {
    inventory.Put(67, 1);
    inventory.Put(68, 1);
  }
  // The frame lets the started routine get as far as it can without an answer. Calling this twice
  // gives two moves under way at once.
  void ToChest(const Ref<ArtifactData>& item) {
    Routine::Start(controller->MoveItemToChest(item));
    engine.StepFrame();
  }
  void Answer(size_t question, bool isWanted) {
    middleware->questions.at(question)->Complete(isWanted);
    engine.StepFrame();
  }

  // Members are built from top to bottom: the middleware and the controller need the inventory
  // above them, and the items are in the bag before the constructor's body runs.
  TestEngine engine;
  GivenInventory inventory{R"(
    artikuls { artikul_id: 1 type_id: 1 } artikul_types { type_id: 1 possible_slots: 1 }
    parameters { name: "chest_pages_count" value: "1" } parameters { name: "slots_per_chest_page" value: "5" })"};
  Ref<OwnMiddleware> middleware = Make<OwnMiddleware>(inventory.model);
  Ref<OwnController> controller = Make<OwnController>(inventory.model, inventory.Events(), middleware);
  Ref<ArtifactData> sword = inventory.Put(57, 1);
  Ref<ArtifactData> axe = inventory.Put(58, 1);
};

// No answer has come when the axe sets off, so the model still shows 67 as empty. The axe must get
// 68 because 67 is already promised to the sword.
TEST_F(InventoryRulesTest, TwoThingsOnTheirWayGoToDifferentSlots) {
  ToChest(sword);
  ToChest(axe);
  EXPECT_THAT(controller->moves, ElementsAre(std::pair(57, 67), std::pair(58, 68)));
  controller->answers->Complete(true);
  engine.StepFrame();
  EXPECT_EQ(sword->SlotId(), 67);
  EXPECT_EQ(axe->SlotId(), 68);
}

TEST_F(InventoryRulesTest, ASlotIsFreeAgainAfterALostAnswer) {
  ToChest(sword);
  controller->answers->Complete(false);
  engine.StepFrame();
  EXPECT_EQ(inventory.model->GetFirstEmptySlot(InvetoryScope::CHEST), 67);
  // The answer is already completed with false, so this move is lost too; what counts is that a
  // second request was sent at all.
  ToChest(sword);
  EXPECT_EQ(controller->moves.size(), 2u);
}

TEST_F(InventoryRulesTest, ASecondPressAsksAndPaysNothing) {
  FillChest();
  ToChest(sword);
  ToChest(sword);
  ASSERT_EQ(middleware->questions.size(), 1u);
  Answer(0, true);
  EXPECT_EQ(middleware->paid, 1);
  // The chest's two slots are taken, so the one bought slot, 69, is the target, and the sword goes
  // there once.
  EXPECT_THAT(controller->moves, ElementsAre(std::pair(57, 69)));
}

// The item is looked at again after the question: by the time of the yes, slot 57 holds a
// different one, so neither the purchase nor the move may follow.
TEST_F(InventoryRulesTest, NothingIsPaidForWhatHasLeftMeanwhile) {
  FillChest();
  ToChest(sword);
  // Another one lies in its slot now.
  inventory.Put(57, 1);
  Answer(0, true);
  EXPECT_EQ(middleware->paid, 0);
  EXPECT_THAT(controller->moves, IsEmpty());
}

TEST_F(InventoryRulesTest, WhoSaysNoIsAskedAgain) {
  FillChest();
  ToChest(sword);
  Answer(0, false);
  EXPECT_THAT(controller->moves, IsEmpty());
  ToChest(sword);
  EXPECT_EQ(middleware->questions.size(), 2u);
  // Lets the second routine finish instead of leaving it waiting when the fixture is destroyed.
  Answer(1, false);
}

TEST_F(InventoryRulesTest, WhoHearsThatAThingHasGoneReadsWhatIsLeft) {
  struct Listener : Object {
    void HandleLeft(const Ref<ArtifactData>& item) {
      // The model is read inside the handler because the rule is about the moment of the event:
      // the whole batch of changes must be in place by then.
      left.push_back(item);
      count = model->GetCount(1);
      free = model->GetFirstEmptySlot(InvetoryScope::BAG);
    }
    Ref<InventoryModel> model;
    std::vector<Ref<ArtifactData>> left;
    uint32_t count = 0;
    int32_t free = 0;
  };
  const auto listener = Make<Listener>();
  listener->model = inventory.model;
  inventory.Events()->ArtifactLeftEvent += {listener, &Listener::HandleLeft};
  // The axe comes to another place in the same news.
  controller->ParseSlotChanges({{57, {}, {}}, {59, axe->ArtifactInfo(), {}}});
  EXPECT_THAT(listener->left, ElementsAre(sword));
  // Only the axe is left. A count of 2 would mean that the sword, or the axe in its old slot, was
  // still there.
  EXPECT_EQ(listener->count, 1u);
  EXPECT_EQ(listener->free, 57);
  EXPECT_FALSE(inventory.model->GetArtifactBySlotId(58)) << "news may name only the new slot";
  EXPECT_EQ(sword->SlotType, InventorySlotType::UNKNOWN);
}

// An emptied slot makes an item UNKNOWN only while it still belongs to the player; here the owner
// changed first, so the late news must leave both owner and slot type alone.
TEST_F(InventoryRulesTest, WhatTheGolemHasByNowStaysHis) {
  const auto golem = Make<UserData>(std::make_shared<protocol::UserInfo>());
  sword->OwnerUser = golem;
  controller->ParseSlotChanges({{57, {}, {}}});
  EXPECT_EQ(sword->OwnerUser, golem);
  EXPECT_EQ(sword->SlotType, InventorySlotType::USER);
}

}  // namespace
