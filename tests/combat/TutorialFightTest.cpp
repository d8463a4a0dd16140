/*
 * Plays the scripted tutorial fight without a screen. The fixture joins through a scripted server,
 * keeps a copy of the stones and alters it as the service's events tell, checking each change on
 * the way. Turns, health, steps and the end go into a list of short sentences, whose order is the
 * order of the story. Join has to come first, since it fills the copy that swaps and bursts work
 * on.
 */
#include "combat/tutorial/EmulateCombatForTutorialGameService.h"
#include "tests/combat/ScriptedFight.h"
#include "ui/guide/TutorialStepsConveyor.h"

using namespace protocol::combat;
using testing::ElementsAre;

namespace {

constexpr int SIZE = 6;

/// Plays the story on stones of its own, as the screen would.
class StoryTest : public testing::Test {
 protected:
  // Subscribes in the body, when the members declared below exist. Swaps and field changes alter
  // the copy of the stones, the other events are just noted down.
  StoryTest() {
    steps->Append<int>(1, {1, 2, 3, 4, 5},
                       [this](int step) { said.push_back("step " + std::to_string(step)); });
    story->FieldChangedEvent += [this](const Shared<ProtoFieldChangedEvt>& change) { Change(*change); };
    story->SkillsChangedEvent += [this](const Shared<ProtoSkillsChangedEvt>& change) {
      said.push_back(Name(change->user_id()) + " has " + std::to_string(change->skills(3).absolute_value()));
    };
    story->SwitchTurnEvent +=
        [this](const Shared<ProtoSwitchTurnEvt>& turn) { said.push_back(Name(turn->user_id()) + " moves"); };
    story->PlayersActionEvent += [this](const Shared<ProtoPlayerActionEvt>& move) {
      Swap({move->src().x(), move->src().y()}, {move->dst().x(), move->dst().y()});
    };
    story->CombatCompleteEvent += [this](const Shared<ProtoCombatCompleteEvt>& end) {
      said.push_back(end->is_win() && end->opponent_id() == 2 ? "won" : "lost");
    };
  }
  // Runs before the members are destroyed, so the handlers don't outlive the lists they write to.
  // In the test that disposes of the story itself this is a second call.
  ~StoryTest() override { story->Dispose(); }

  static std::string Name(uint64_t id) { return id == 1 ? "me" : "rival"; }

  void Join(const std::string& answer) {
    // The token stays open until the scripted reply settles it, so Result is read after Reply.
    const auto token = As<AnswerToken<ProtoJoinToCombatAns>>(story->JoinToCombat());
    ScriptedCombatService::Reply(server->join, answer);
    joined = token->Result();
    const auto& field = joined->answer().field().stones();
    for (int i = 0; i < field.size(); ++i) {
      // The list runs column by column, each from the bottom: entry 8 is column 1, row 2.
      stones[{i / SIZE, i % SIZE}] = field[i];
    }
  }
  // Gives the service's error code, 0 for an accepted swap and a negative one for a refused one.
  // The copy of the stones isn't touched, so the caller applies Swap to it first.
  int Move(FieldCell from, FieldCell to) {
    const auto point = [](FieldCell cell) {
      return Record<protocol::Point>("x: " + std::to_string(cell.col) + " y: " + std::to_string(cell.row));
    };
    return story->PlayerAction(SWAP_STONES, point(from), point(to), {}, {})->Result()->error_code();
  }
  void Swap(FieldCell a, FieldCell b) {
    ASSERT_EQ(std::abs(a.col - b.col) + std::abs(a.row - b.row), 1);
    std::swap(stones[{a.col, a.row}], stones[{b.col, b.row}]);
  }
  // A DESTROY must name three stones of one kind that are really there. Any other type is taken
  // for an addition, which may use free cells only and must leave all 6 by 6 filled. So the stones
  // have to fall before the gaps are refilled.
  void Change(const ProtoFieldChangedEvt& change) {
    if (change.type() == DESTROY) {
      std::set<int> kinds;
      for (const auto& cell : change.points()) {
        const auto found = stones.find({cell.coordinate().x(), cell.coordinate().y()});
        ASSERT_NE(found, stones.end());
        kinds.insert(found->second);
        stones.erase(found);
      }
      EXPECT_EQ(change.points_size(), 3);
      EXPECT_EQ(kinds.size(), 1u) << "unequal stones";
      // The others fall.
      for (int col = 0; col < SIZE; ++col) {
        int to = 0;
        for (int row = 0; row < SIZE; ++row) {
          // Extracting a missing cell gives an empty handle, and the row is passed over. As to is
          // at most row, no stone lands on one that is still to be read: with rows 0 to 2 gone,
          // the stone of row 3 goes to row 0.
          if (const auto stone = stones.extract({col, row})) {
            stones[{col, to++}] = stone.mapped();
          }
        }
      }
    } else {
      for (const auto& cell : change.points()) {
        EXPECT_TRUE(
            stones.try_emplace({cell.coordinate().x(), cell.coordinate().y()}, cell.stone_id()).second);
      }
      EXPECT_EQ(stones.size(), 36u);
    }
  }

  // One stone instead of 36, and the rival named before the player, so the story has to bring a
  // full field of its own. Skill 3, the one that the fixture writes down, begins at 101 for both.
  static inline const std::string ANSWER = R"(answer { field { stones: [RED] }
      players { user_info { user_id: 2 } user_skills: [{}, {}, {}, {absolute_value: 101}] }
      players { user_info { user_id: 1 } user_skills: [{}, {}, {}, {absolute_value: 101}] } })";

  TestEngine test;
  Ref<EventBus> bus = Make<EventBus>();
  const Ref<ScriptedCombatService> server = Make<ScriptedCombatService>();
  // The round brackets matter: five elements of value 1, not the two elements 5 and 1.
  const Ref<TutorialStepsConveyor> steps = Make<TutorialStepsConveyor>(std::vector<int32_t>(5, 1));
  const Ref<EmulateCombatForTutorialGameService> story =
      Make<EmulateCombatForTutorialGameService>(server, steps, 1);
  Shared<ProtoJoinToCombatAns> joined;
  std::map<std::pair<int, int>, int> stones;
  std::vector<std::string> said;
};

TEST_F(StoryTest, EndsWithAVictoryWhateverTheServersStones) {
  Join(ANSWER);
  EXPECT_EQ(stones.size(), 36u);
  EXPECT_EQ(joined->answer().time_out(), std::numeric_limits<int32_t>::max());
  int moves = 0;
  while (const auto* swap = story->ExpectedSwap()) {
    // Copied, because the pointer leads into the story, which moves on when the right swap is
    // accepted.
    const auto expected = *swap;
    ++moves;
    EXPECT_LT(Move({0, 0}, {0, 1}), 0) << "a wrong one";
    // Either way round.
    Swap(expected.From, expected.To);
    // The copy has been swapped already, since the move may burst stones at their new places
    // before it returns.
    EXPECT_EQ(moves == 2 ? Move(expected.To, expected.From) : Move(expected.From, expected.To), 0);
    EXPECT_LT(Move(expected.From, expected.To), 0) << "once is enough";
    test.Advance(6);
  }
  // The rival goes from 101 to 51 and 0, the player from 101 to 51, up again to 76 and down to 38.
  EXPECT_THAT(said, ElementsAre("rival has 51", "rival moves", "step 1",  //
                                "me moves", "me has 51", "step 2",        //
                                "me has 76", "rival moves", "step 3",     //
                                "me moves", "me has 38", "step 4",        //
                                "rival has 0", "me moves", "step 5", "won"));
}

TEST_F(StoryTest, EndsInTheMiddleOfAPause) {
  Join(ANSWER);
  const auto swap = *story->ExpectedSwap();
  Swap(swap.From, swap.To);
  Move(swap.From, swap.To);
  // Half a second covers the first blow and the change of turn, but not step 1. The ten seconds
  // after Dispose would bring the rest if a pause were still running.
  test.Advance(0.5);
  story->Dispose();
  test.Advance(10);
  EXPECT_THAT(said, ElementsAre("rival has 51", "rival moves"));
}

TEST_F(StoryTest, AnAnswerWithoutFightersIsARefusal) {
  // A single player without skills turns into a negative code. The story can be joined again after
  // that, and the server's own -5 comes through unchanged.
  Join("answer { players { user_info { user_id: 1 } user_skills: {} } }");
  EXPECT_LT(joined->error_code(), 0);
  EXPECT_FALSE(story->ExpectedSwap());
  Join("error_code: -5");
  EXPECT_EQ(joined->error_code(), -5);
}

}  // namespace
