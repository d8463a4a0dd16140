/*
 * Checks how burst stones are counted and how used spells are told from elixirs. Short scripts
 * become the field events that a fight raises, the observer under test listens to them and raises
 * events of its own, and a recorder joins what it hears into one string to compare. No server and
 * no screen take part. The observer has to exist before the first step, since it learns the stones
 * from the events it hears.
 */
#include <sstream>

#include "combat/core/CombatEventStatisticsObserver.h"
#include "data/items/ArtifactData.h"
#include "tests/combat/ScriptedFight.h"

using namespace protocol::combat;

namespace {

// All handlers append to one string, so a comparison also checks the order of the calls and that
// none came twice.
struct Notes : Object {
  void HandleMatch(int32_t count, StonesTypes colour, bool isMine) {
    all += std::to_string(count) + " " + StonesTypes_Name(colour) + (isMine ? ", " : " by the other, ");
  }
  void HandleSpell(uint32_t id) { all += "spell " + std::to_string(id) + ", "; }
  void HandleElixir(uint32_t id) { all += "elixir " + std::to_string(id) + ", "; }
  std::string all;
};

/// What happens on the field, in words: "fill RYG CSR" sets columns from the left, each from the bottom;
/// cells are named by column and row.
class Field {
 public:
  // Splits a step at the spaces into a verb and its words and raises the matching event before it
  // returns. An unknown verb raises nothing, so a misspelt step passes silently.
  void Play(const std::string& step) {
    std::istringstream words(step);
    std::string verb;
    words >> verb;
    const std::vector<std::string> rest{std::istream_iterator<std::string>(words), {}};
    if (verb == "fill") {
      std::string cells;
      for (size_t x = 0; x < rest.size(); ++x) {
        for (size_t y = 0; y < rest[x].size(); ++y) {
          // In "fill RYG CSR" the S has x = 1 and y = 1 and becomes cell "11".
          cells += Cell(std::to_string(x) + std::to_string(y), rest[x][y]);
        }
      }
      Change("type: ADD " + cells);
    } else if (verb == "add") {
      Change("type: ADD " + Cell(rest[0], rest[1][0]));
    } else if (verb == "burst") {
      std::string cells;
      for (const auto& cell : rest) {
        cells += "points { coordinate { " + At(cell) + " } } ";
      }
      Change("type: DESTROY " + cells);
    } else if (verb == "clear") {
      Change("type: CLEAR");
    } else if (verb == "turn") {
      events->SwitchTurn(rest[0] == "mine" ? MY_TURN : RIGHT_PLAYER);
    } else if (verb == "swap") {
      // A swap travels in the item's Swap and not in its Change, so it can't go through the helper
      // below.
      const auto item = Make<CombatFieldChangesConvItem>(SWAP);
      item->Swap = Record<ProtoPlayerActionEvt>("src { " + At(rest[0]) + " } dst { " + At(rest[1]) + " }");
      events->CombatGameEvents(item);
    }
  }

  const Ref<::CombatEvents> events = Make<::CombatEvents>();

 private:
  void Change(const std::string& text) {
    const auto change = Make<FieldChange>(Record<ProtoFieldChangedEvt>(text));
    const auto item = Make<CombatFieldChangesConvItem>(change->ChangeType());
    item->Change = change;
    events->CombatGameEvents(item);
  }
  // Takes one character for each coordinate, so columns and rows end at 9: "90" is column 9, row
  // 0.
  static std::string At(const std::string& cell) { return std::string("x: ") + cell[0] + " y: " + cell[1]; }
  static std::string Cell(const std::string& cell, char colour) {
    // The id is the colour's place in the string. The leading space takes 0, so R is 1 and C is 5.
    return "points { coordinate { " + At(cell) +
           " } stone_id: " + std::to_string(std::string(" RYGSC").find(colour)) + " } ";
  }
};

TEST(Statistics, CountWhatBurst) {
  const TestEngine engine;
  // Each case has a field and an observer of its own. In the fourth, RYGSCR loses R, G and C from
  // rows 0, 2 and 4, so Y, S and R slide down to rows 0 to 2, and these are what the second burst
  // counts.
  const struct {
    std::vector<std::string> steps;
    std::string counted;
  } cases[] = {
      {{"fill RYG RYG RYG", "burst 00 10 20"}, "3 RED, "},
      // By the colours' first appearance.
      {{"fill RYG RYG RYG", "burst 01 00 11 10 20"}, "2 YELLOW, 3 RED, "},
      // Stones fall into the gaps, also several at once.
      {{"fill RYGSCR", "burst 01", "burst 01"}, "1 YELLOW, 1 GREEN, "},
      {{"fill RYGSCR", "burst 00 02 04", "burst 00 01 02"},
       "1 RED, 1 GREEN, 1 CROSS, 1 YELLOW, 1 SKULL, 1 RED, "},
      {{"fill RYG", "burst 00", "add 02 C", "burst 02"}, "1 RED, 1 CROSS, "},
      {{"fill RYG CSR", "burst 00", "burst 10"}, "1 RED, 1 CROSS, "},
      {{"fill RYG CSR", "swap 00 10", "burst 00"}, "1 CROSS, "},
      // A refused one comes a second time, back.
      {{"fill RYG CSR", "swap 00 10", "swap 10 00", "burst 00"}, "1 RED, "},
      {{"fill RYG", "turn other", "burst 00", "turn mine", "burst 00"}, "1 RED by the other, 1 YELLOW, "},
      {{"fill RYG", "clear", "burst 00 55"}, "2 EMPTY, "},
      {{"fill RYG", "clear", "fill CCC", "burst 00 01 02"}, "3 CROSS, "},
      // What doesn't fit ends the counting, not the fight.
      {{"fill RYG", "burst 06", "burst 00"}, ""},
      {{"fill RYG", "burst 00", "add 90 C", "burst 00"}, "1 RED, "},
  };
  for (const auto& [steps, counted] : cases) {
    SCOPED_TRACE(testing::PrintToString(steps));
    const auto notes = Make<Notes>();
    Field field;
    const auto observer = Make<CombatEventStatisticsObserver>(field.events);
    // Comes after the observer is made, so that it hears whose turn it is before any stone bursts.
    field.events->SwitchTurn(MY_TURN);
    observer->OnMatchStones += {notes, &Notes::HandleMatch};
    for (const auto& step : steps) {
      field.Play(step);
    }
    EXPECT_EQ(notes->all, counted);
    observer->Dispose();
    // After Dispose a further burst may change nothing. In the cases where the counting has
    // already ended this would hold anyway.
    field.Play("burst 00");
    EXPECT_EQ(notes->all, counted);
  }
}

TEST(Statistics, TellElixirsFromSpells) {
  const TestEngine engine;
  const GivenDicts dicts("artikuls { artikul_id: 51 } spells { spell_id: 3 } spell_levels { spell_id: 3 }");
  const auto events = Make<::CombatEvents>();
  const auto observer = Make<CombatEventStatisticsObserver>(events);
  const auto notes = Make<Notes>();
  observer->OnUseSpell += {notes, &Notes::HandleSpell};
  observer->OnUseElixir += {notes, &Notes::HandleElixir};
  const auto spell = Make<CombatSpellData>(dicts.D(), Record<SpellCombat>("spell_key { spell_id: 3 }"));
  events->SpellUsed(spell);
  // The same spell is used twice, the second time with an artifact. That alone makes it an elixir,
  // and it is still reported by its spell id 3, not by the 51 of the artikul.
  spell->SetArtifact(ArtifactData::Create(Record<protocol::ArtifactInfo>("artikul_id: 51"), {}, dicts));
  events->SpellUsed(spell);
  EXPECT_EQ(notes->all, "spell 3, elixir 3, ");
  observer->Dispose();
}

}  // namespace
