#include "combat/core/CombatEventStatisticsObserver.h"
#include "tests/combat/ScriptedFight.h"

using namespace protocol::combat;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Notes : Object {
  void HandleMatch(int32_t count, StonesTypes colour, bool isMine) {
    all.push_back(std::to_string(count) + " " + StonesTypes_Name(colour) + (isMine ? "" : " by the other"));
  }
  std::vector<std::string> all;
};

class Statistics : public testing::Test {
 protected:
  Statistics() {
    observer->OnMatchStones += {notes, &Notes::HandleMatch};
    events->SwitchTurn(MY_TURN);
  }
  ~Statistics() override { observer->Dispose(); }

  void Change(const std::string& text) {
    const auto change = Make<FieldChange>(Record<ProtoFieldChangedEvt>(text));
    const auto item = Make<CombatFieldChangesConvItem>(change->ChangeType());
    item->Change = change;
    events->CombatGameEvents(item);
  }
  void Swap(const std::string& text) {
    const auto item = Make<CombatFieldChangesConvItem>(SWAP);
    item->Swap = Record<ProtoPlayerActionEvt>(text);
    events->CombatGameEvents(item);
  }
  /// Columns from the left, each from the bottom: R, Y, G, S and C.
  void Fill(const std::vector<std::string>& columns) {
    std::string text = "type: ADD";
    for (size_t x = 0; x < columns.size(); ++x) {
      for (size_t y = 0; y < columns[x].size(); ++y) {
        text += " points { " + At(x, y) +
                " stone_id: " + std::to_string(std::string(" RYGSC").find(columns[x][y])) + " }";
      }
    }
    Change(text);
  }
  void Burst(const std::vector<std::pair<size_t, size_t>>& cells) {
    std::string text = "type: DESTROY";
    for (const auto& [x, y] : cells) {
      text += " points { " + At(x, y) + " }";
    }
    Change(text);
  }
  static std::string At(size_t x, size_t y) {
    return "coordinate { x: " + std::to_string(x) + " y: " + std::to_string(y) + " }";
  }

  TestEngine test;
  Ref<::CombatEvents> events = Make<::CombatEvents>();
  Ref<CombatEventStatisticsObserver> observer = Make<CombatEventStatisticsObserver>(events);
  Ref<Notes> notes = Make<Notes>();
};

TEST_F(Statistics, CountEachColourThatBurst) {
  Fill({"RYGSCR", "RYGSCR", "RRGSCY"});
  Burst({{0, 0}, {0, 1}, {1, 0}, {1, 1}, {2, 0}});
  EXPECT_THAT(notes->all, ElementsAre("3 RED", "2 YELLOW"));
}

TEST_F(Statistics, FollowStonesThatFall) {
  Fill({"RYGSCR"});
  Burst({{0, 1}, {0, 3}});  // leaves RGCR
  Burst({{0, 1}, {0, 2}});  // leaves RR
  Fill({"RRYY"});
  Burst({{0, 0}, {0, 1}, {0, 2}});
  EXPECT_THAT(notes->all, ElementsAre("1 YELLOW", "1 SKULL", "1 GREEN", "1 CROSS", "2 RED", "1 YELLOW"));
}

TEST_F(Statistics, FollowSwapsAndThoseThatWereRefused) {
  Fill({"RYG", "CSR"});
  Swap("src { x: 0 y: 0 } dst { x: 1 y: 0 }");
  Burst({{0, 0}});
  Swap("src { x: 1 y: 1 } dst { x: 1 y: 2 }");
  Swap("src { x: 1 y: 2 } dst { x: 1 y: 1 }");
  Burst({{1, 1}});
  EXPECT_THAT(notes->all, ElementsAre("1 CROSS", "1 SKULL"));
}

TEST_F(Statistics, TellWhoseTurnItWas) {
  Fill({"RYGSCR"});
  events->SwitchTurn(RIGHT_PLAYER);
  Burst({{0, 0}});
  events->SwitchTurn(MY_TURN);
  Burst({{0, 0}});
  EXPECT_THAT(notes->all, ElementsAre("1 RED by the other", "1 YELLOW"));
}

TEST_F(Statistics, KnowAnEmptyField) {
  Fill({"RYGSCR"});
  Change("type: CLEAR");
  Burst({{0, 0}, {5, 5}});
  EXPECT_THAT(notes->all, ElementsAre("2 EMPTY"));
}

/// The fight goes on, but nothing wrong is told of it.
TEST_F(Statistics, EndWithAChangeThatDoesNotFit) {
  Fill({"RYGSCR"});
  Burst({{0, 6}});
  EXPECT_TRUE(observer->LogCorrupted());
  Burst({{0, 0}});
  EXPECT_THAT(notes->all, IsEmpty());
  EXPECT_THAT(test.log.back().text, testing::HasSubstr("Gathering combat statistics failed with error: "));
}

}  // namespace
